// Shows a commander as other players see him: his name, level and guild, his equipment set by set, and his heroes.
//     CommanderCard card;
//     card.Bind(*this);                       // in OnBuilt
//     card.tabs.Bind(this, &GUI_X::OnTab);
//     card.Show(*commander);
#pragma once
#include <array>

#include "ui/controls/Controls.h"
#include "ui/controls/CustomPortrait.h"
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_HeroSlot.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"
#include "ui/slots/GUI_RankSlot.h"

namespace game {
struct CommanderShowObj;

class CommanderCard : WindowPart {
public:
    static constexpr int kPlaces = 6;  // places in a set
    // A row of the equipment sheet. The index in places is the position within the set, 0 to 5,
    // not the position counted through all sets.
    struct WornSet {
        std::int64_t set = 0;
        std::array<ItemSlotEquipment, kPlaces> places;  // kind 0: the place is empty
    };
    class SetBlock : public UISheetBlock<WornSet> {
    public:
        Bound<Label> lblSetBuffName{"lblSetBuffName"};
        Bound<Sprite> sprSetBuffIcon{"sprSetBuffIcon"};
        BoundList<Sprite> listSprSlotEmpty{"listSprSlotEmpty", kPlaces};
        // Lies over listSprSlotEmpty place by place; OnUpdatedBlock shows exactly one of the two
        // for each index.
        BoundGroups<ItemSlot> listSlot{"listSlot", kPlaces};

    protected:
        void OnInitialized() override;
        void OnUpdatedBlock(const WornSet& row) override;
    };
    // A row of the hero sheet. userID is the database id of the commander, which the hero's detail
    // window needs along with the hero's own id.
    struct Hero {
        std::int64_t userID = 0;
        ObjID id;
        ShownHero look;
        // The sort key of the sheet, highest first.
        std::int64_t power = 0;
    };
    class HeroBlock : public UISheetBlock<Hero> {
    public:
        static constexpr const char* OBJECTID = "hero_block";
        BoundGroup<HeroSlot> heroSlot{"HeroSlot"};

    protected:
        // The block has a single button, so its notice needs no number, and the listener in Bind
        // takes just the hero.
        void OnInitialized() override { NotifyOnClick((*heroSlot)->btn_slotButton); }
        void OnUpdatedBlock(const Hero& hero) override { heroSlot->Show(hero.look); }
    };

    // Needed once before clicks have an effect; it also sets the hero sheet to four columns.
    void Bind(GUIDisplay& window);
    void Show(const CommanderShowObj& commander);

    Bound<TextureWidget> m_sprCommanderModel{"m_sprCommanderModel"};
    Bound<Sprite> m_SprCustomIcon{"m_SprCustomIcon"};
    Bound<CustomPortrait> m_customPortrait{"m_customPortrait"};
    Bound<GUI_RankSlotWrapper> wrapper_Rank{"wrapper_Rank"};
    Bound<Label> m_lblName{"m_lblName"}, m_lblGuild{"m_lblGuild"}, m_lblCommanderLV{"m_lblCommanderLV"};
    Bound<Label> m_lblVIP_LV{"m_lblVIP_LV"}, m_lblBattlePoint{"m_lblBattlePoint"}, m_lblHeadQuarter{"m_lblHeadQuarter"};
    Bound<UIButtonEx> m_BtnNickNameCopy{"m_BtnNickNameCopy"};
    Tabs tabs{"m_BtnTap", "m_goTap", 2};  // equipment, heroes
    // The paths contain the tab's number, so each sheet must stay under the root of its own tab.
    Bound<UISheet> m_SheetEquipset{"m_goTap0/m_SheetEquipset"}, m_SheetTroops{"m_goTap1/m_SheetTroops"};
};

}  // namespace game
