// The workshop, where the player makes equipment for the commander. He chooses a set, one of its tiers, and the place
// where the piece is worn.
//     Open<GUI_EquipmentLaboratoryWindow>();                              // at the piece that he made last
//     Open<GUI_EquipmentLaboratoryWindow>({.set = set, .place = place});  // at the highest tier that he could make
#pragma once
#include <set>

#include "model/items/Crafting.h"
#include "ui/main/GUI_WindowTitleMenuBar.h"
#include "ui/sheets/NeedSheet.h"
#include "ui/sheets/TutorialSheetItem.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"
#include "ui/system/WindowDisplay.h"

namespace game {
struct DATA_BASE_INFO_EQUIPITEM;
struct DATA_BASE_INFO_EQUIPMENT_SLOT;
struct EquipmentRow;

class GUI_EquipmentLaboratoryWindow final : public WindowDisplay, public IUseWindowTitleMenuBar {
public:
    struct Tier {  // special tiers share their number with an ordinary one
        std::int32_t number = 0;
        bool isSpecial = false;
        bool operator==(const Tier&) const = default;
    };
    struct PARAM {  // follows the player's choice, so that going back returns to it
        std::int64_t set = 0;
        Tier tier = {};
        std::int64_t place = 0;
    };

    struct SetRow : TutorialSheetItem {
        std::int64_t set = 0;
        std::string name;
        bool isSelected = false;
        bool operator==(const SetRow&) const = default;
    };
    class SetBlock : public UISheetBlock<SetRow> {
    public:
        Bound<UIButtonEx> m_btnBlockSelf{""};
        Bound<Label> m_lblSetGroupName{"m_lblSetGroupName"};
        Bound<SceneObject> m_goSelected{"m_goSelected"}, m_goLocked{"m_goLocked"};

    protected:
        void OnInitialized() override { m_btnBlockSelf->tweenTarget = nullptr; }
        void OnUpdatedBlock(const SetRow& row) override;
    };
    struct PieceRow {
        std::int64_t kind = 0, place = 0;
        std::int64_t level = -1;  // the highest that the piece can have
        std::string name, worn;   // worn: what the commander wears in this place
        std::int64_t wornLevel = -1;
        bool isSelected = false;
        bool operator==(const PieceRow&) const = default;
    };
    class PieceBlock : public UISheetBlock<PieceRow> {
    public:
        static constexpr const char* OBJECTID = "Sheetblock_ItemList";
        BoundGroup<ItemSlot> m_ItemSlot{"m_ItemSlot"};
        Bound<Label> m_lblTitle{"m_lblTitle"}, m_lblPossesion{"m_lblPossesion"};
        Bound<SceneObject> m_goSelected{"m_goSelected"};

    protected:
        void OnInitialized() override { (*m_ItemSlot)->SetCollider(false); }
        void OnUpdatedBlock(const PieceRow& row) override;
    };
    struct Material {
        ObjID item;  // Value1: how many are needed
        std::int64_t held = 0;
        bool IsLacking() const { return held < item.Value1(); }
        bool operator==(const Material&) const = default;
    };
    class MaterialBlock : public UISheetBlock<Material> {
    public:
        BoundGroup<ItemSlot> m_ItemSlot{"m_ItemSlot"};

    protected:
        void OnInitialized() override { NotifyOnClick((*m_ItemSlot)->btnItemSlot); }
        void OnUpdatedBlock(const Material& material) override;
    };

    static constexpr int kLevels = 5;
    Bound<UISheet> m_sheetSetGroup{"m_sheetSetGroup"};
    Bound<Label> m_lblItemSetGroupName{"m_lblItemSetGroupName"}, m_lblSetGroupDetailText{"m_lblSetGroupDetailText"};
    Bound<UIButtonEx> m_btnTierPrev{"m_btnTierPrev"}, m_btnTierNext{"m_btnTierNext"}, m_btnSetGroup{"m_btnSetGroup"};
    NeedSheet pieces{"m_sheetItemList"};  // below the set's requirements
    BoundList<Label> m_arrTierName{"m_arrTierName", kLevels}, m_arrTierRate{"m_arrTierRate", kLevels};
    BoundList<Sprite> m_arrTierBar{"m_arrTierBar", kLevels};
    Bound<UISheet> m_sheetTierOptions{"m_sheetTierOptions"}, m_sheetMaterialList{"m_sheetMaterialList"};
    Bound<SceneObject> m_goIsImpossible{"m_goIsImpossible"};
    Bound<UIButtonEx> m_btnProduct{"m_btnProduct"}, m_btnGotoShop{"m_btnGotoShop"};
    Bound<Sprite> m_sprProductIcon{"m_btnProduct/m_sprProductIcon"};
    Bound<Label> m_lblProductText{"m_btnProduct/m_lblProductText"};
    Bound<SceneObject> m_goProductEventPercent{"m_goProductEventPercent"},
        m_goProductEventDiscountValue{"m_goProductEventDiscountValue"};
    Bound<Label> m_lblProductEventPercent{"m_goProductEventPercent/m_lblProductEventPercent"},
        m_lblProductEventDiscountValue{"m_goProductEventDiscountValue/m_lblProductEventDiscountValue"};

    std::string MainTitle() const override;

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnRefreshed(const Param& param, bool opening) override;
    void OnClosed(bool forced) override;

private:
    void Begin();
    void Choose(std::int64_t set, const Tier& tier);  // also chooses the first piece
    std::int64_t Kind() const;                        // of the chosen piece; 0 without one

    void ShowSets();
    void ShowPiece();
    void ShowPieces();
    void ShowMaterials();
    void ShowButtons();
    void GoToPiece();
    void ShowGuides();

    void OnClickSet(SetRow& row);
    void OnClickTier(int step);
    void OnClickEffects();
    void OnClickPiece(PieceRow& row);
    void OnClickMaterial(Material& material);
    void OnClickMake();
    void OnClickShop();
    void OnPieces(const DATA_BASE_INFO_EQUIPITEM& changed);
    void OnWorn(const DATA_BASE_INFO_EQUIPMENT_SLOT& changed);

    PARAM m_param;
    Crafting m_craft;        // of the chosen piece
    std::set<ObjID> m_held;  // pieces that the player had so far; any other is new
};

}  // namespace game
