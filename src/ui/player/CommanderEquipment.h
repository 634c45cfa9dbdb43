// The equipment page of the commander's window: the pieces that he could put on and, beside them, either the sets that
// he wears or a piece that is being upgraded with others.
#pragma once
#include <array>

#include "engine/Animator.h"
#include "ui/controls/KeptUIEffect.h"
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"

namespace game {
struct DATA_BASE_INFO_EQUIPMENT_SLOT;

// Holds the controls of the page and the rows of its sheets. The logic is in GUI_CommanderWindow,
// which builds the rows; the blocks only draw them and pass on clicks.
struct CommanderEquipment {
    struct PutOn {  // a piece that was just put on
        explicit PutOn(const DATA_BASE_INFO_EQUIPMENT_SLOT& changed);
        // place counts through all sets, as WornSet::firstPlace does, and not from 0 within the
        // set.
        std::int64_t set, place;
        bool raisesSet;
    };

    // A row of the list of unworn pieces, with all marks worked out beforehand in ShowPieces so
    // that the block needs no access to the window's state.
    struct Piece {
        ObjID id;
        ItemSlotEquipment look;
        std::int64_t place = 0;
        // Stays 0 if the equipment table has no row for the piece, which puts it behind pieces
        // with a higher key.
        std::uint64_t sortKey = 0;
        bool isSelected = false, isDimmed = false, isMaterial = false, isBetter = false, isNew = false;
        bool operator==(const Piece&) const = default;
    };
    class PieceBlock : public UISheetBlock<Piece> {
    public:
        static constexpr const char* OBJECTID = "sheetblock_equip";
        BoundGroup<ItemSlot> m_Item{"m_Item"};

    protected:
        // The slot takes no clicks itself, so they go to the cell, and the window gets them as
        // item clicks.
        void OnInitialized() override { (*m_Item)->SetCollider(false); }
        void OnUpdatedBlock(const Piece& piece) override;
    };
    struct Pieces {
        Bound<UISheet> m_sheetContents{"m_sheetContents"};
        Bound<UIButtonEx> m_btnMakeEquipment{"m_btnMakeEquipment"}, m_btnSelectAll{"m_btnSelectAll"};
        Bound<Label> m_lblSelectAll{"m_btnSelectAll/m_lblSelectAll"};
        Bound<UIButtonEx> m_btnOpenFilter{"m_btnOpenFilter"};
        Bound<SceneObject> m_objCheckPoint{"m_btnOpenFilter/m_objCheckPoint"};
    };

    static constexpr int kPlaces = 6;  // places in a set
    struct WornSet {
        struct Place {
            ObjID piece;  // empty: none
            ItemSlotEquipment look;
            bool operator==(const Place&) const = default;
        };
        // firstPlace + i is the place number of places[i]: with firstPlace 7, index 2 is place 9.
        std::int64_t set = 0, firstPlace = 0;
        std::array<Place, kPlaces> places;
        std::int64_t level = -1;  // level of the lowest piece, while the set is active
        bool isActive = false;
        bool operator==(const WornSet&) const = default;
    };
    class SetBlock : public UISheetBlock<WornSet> {
    public:
        // Equals 6, one past the last index, so it can't be mistaken for a place. Check for it
        // before using the number as an index.
        enum { kSetBuff = kPlaces };  // all other notices are places
        Bound<Label> lblSetBuffName{"lblSetBuffName"};
        Bound<Sprite> sprSetBuffIcon{"sprSetBuffIcon"};
        Bound<UIButtonEx> btnSetBuff{"btnSetBuff"};
        BoundList<UIButtonEx> listBtnSlotEmpty{"listBtnSlotEmpty", kPlaces};
        BoundGroups<ItemSlot> listSlot{"listSlot", kPlaces};
        KeptUIEffect activation{"goFXActiveSetGroupRoot"};

        // Reads firstPlace from the row that the block shows now, so the block must already have
        // been updated with its row.
        void Play(const PutOn& putOn);
        void onDisable() override;

    protected:
        void OnInitialized() override;
        void OnUpdatedBlock(const WornSet& row) override;
    };
    struct Worn {
        Bound<UISheet> sheetEquipment{"sheetEquipment"};
        Bound<UIButtonEx> btnHelp{"btnHelp"};
    };

    struct Material {
        // Serves as the key of the row. The piece couldn't, because all empty cells have the same
        // empty id.
        int cell = 0;
        ObjID piece = {};  // empty: there is room for one more
        // Set only during the effect after an upgrade; such a cell has no piece even though it
        // isn't free.
        bool isUsedUp = false;
        bool operator==(const Material&) const = default;
    };
    class MaterialBlock : public UISheetBlock<Material> {
    public:
        static constexpr const char* OBJECTID = "Sheetblock";
        BoundGroup<ItemSlot> m_ItemSlot{"m_ItemSlot"};
        KeptUIEffect effect{""};

    protected:
        void OnInitialized() override { (*m_ItemSlot)->SetCollider(false); }
        void OnUpdatedBlock(const Material& material) override;
    };
    struct Upgrade {
        static constexpr int kLevels = 5;
        Bound<Label> m_lblTitle{"m_lblTitle"}, m_lblTitleTier{"m_lblTitleTier"};
        BoundGroup<ItemSlot> m_ItemSlot{"m_ItemSlot"};
        Bound<Label> m_lblTierCurr{"m_lblTierCurr"}, m_lblTierNext{"m_lblTierNext"};
        // The first bar shows the present exp, the second the exp with the chosen materials. The
        // first goes to 0 if they bring a new level.
        Bound<ProgressBar> m_barExpOrigin{"m_barExpOrigin"}, m_barExpAdd{"m_barExpAdd"};
        BoundList<Label> m_arrTierName{"m_arrTierName", kLevels};
        BoundList<Sprite> m_arrTierBar{"m_arrTierBar", kLevels};
        BoundList<SceneObject> m_arrTierSelected{"m_arrTierSelected", kLevels};
        Bound<UISheet> m_sheetMaterials{"m_sheetMaterials"};
        Bound<UIButtonEx> m_btnCancel{"m_btnCancel"}, m_btnUpgrade{"m_btnUpgrade"};
        Bound<Animator> m_animator{"m_animator"};
    };

    BoundGroup<Pieces> pieces{"m_binder_UIEquipList"};
    // Shares its side of the page with upgrade: ShowEquipment fills one or the other, depending on
    // whether a piece is being upgraded.
    BoundGroup<Worn> worn{"m_binder_UIEquipStatus"};
    BoundGroup<Upgrade> upgrade{"m_binder_UIEquipUpgrade"};
};

}  // namespace game
