// Lets the player choose which of his heroes gets the levels that an item gives, and shows how many levels that would
// be.
//     Open<GUI_HeroLevelUpPopup>({.ItemKind = item, .listClosePrefabID = {PrefabID()}});
#pragma once
#include "model/heroes/HeroGrowth.h"
#include "ui/sheets/NeedSheet.h"
#include "ui/slots/GUI_HeroSlot.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_HeroLevelUpPopup final : public PopupDisplay {
public:
    struct PARAM {
        std::int64_t ItemKind = 0;
        std::vector<std::string> listClosePrefabID = {};  // displays below, which close and come back with it
    };
    enum class Choice { Free, OverLevel, Wounded, Imprisoned };  // wounded heroes are healed first
    struct ItemData {
        ObjID id;
        ShownHero hero;
        HeroUseStateData use;
        Choice choice = Choice::Free;
        bool isSelected = false;
        bool operator==(const ItemData&) const = default;
    };
    class Block : public UISheetBlock<ItemData> {
    public:
        BoundGroup<HeroSlot> heroSlot{"heroSlot"};

    protected:
        void OnUpdatedBlock(const ItemData& item) override;
    };

    Bound<Label> lbl_Title{"lbl_Title"}, lbl_Dec{"lbl_Dec"}, lbl_CanExecDesc{"lbl_CanExecDesc"};
    Bound<UISheet> sheet_List{"sheet_List"};
    Bound<SceneObject> goRequirements{"goRequirements"};
    NeedSheet sheetRequirements{"goRequirements/sheetRequirements"};
    Bound<UIButtonEx> btn_Use{"btn_Use"}, btn_Help{"btn_Help"};

protected:
    void OnBuilt() override;
    void OnRefreshed(const Param& param, bool opening) override;

private:
    void Begin() { m_hero = {}; }
    void ShowAll();
    void ShowLevels();
    void Tick();
    void OnClickHero(ItemData& item);
    Routine Heal(ObjID hero);
    void OnClickUse();
    Ptr<const HeroObj> Hero() const;  // the chosen hero, or null
    Choice ChoiceOf(const HeroObj& hero) const;
    Util::LevelsByItem Levels() const;  // that the chosen hero would get

    PARAM m_param;
    Util::ItemLevels m_item;
    ObjID m_hero;
    RoutineHandle m_healing;
};

}  // namespace game
