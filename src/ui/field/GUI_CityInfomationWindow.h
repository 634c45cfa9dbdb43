// Shows a city: who holds it, when its next siege begins, and what it brings to the guild that holds it. Also shows a
// city's tower, for which the guild that holds it chooses one of two skills during a siege.
//     GUI_CityInfomationWindow::OpenFor(cityOrTower);
#pragma once
#include "core/Enums.h"
#include "ui/controls/KeptUIEffect.h"
#include "ui/controls/RollingText.h"
#include "ui/field/CityMap.h"
#include "ui/field/SiegeClock.h"
#include "ui/main/GUI_WindowTitleMenuBar.h"
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"

namespace game {

struct DATA_BASE_INFO_FIELD_OBJECT;

class GUI_CityInfomationWindow final : public WindowDisplay, public IUseWindowTitleMenuBar {
public:
    struct PARAM {
        ObjID cityOrTower;
    };
    static void OpenFor(const ObjID& cityOrTower);  // a city out of sight is first shown on the map

    struct Benefit {
        enum Kind { First, Daily, Buff };  // for each of the first sieges; every day; all the time
        ObjID content;
        Kind kind = First;
        std::string title, desc;
        bool isLost = false;                     // the city is destroyed
        bool isForHim = false, isReady = false;  // the player's guild has earned it; it can be taken now
        bool operator==(const Benefit&) const = default;
    };
    class BenefitBlock : public UISheetBlock<Benefit> {
    public:
        static constexpr const char* OBJECTID = "BenefitBlock";
        Bound<Label> lbl_title{"lbl_title"}, lbl_Desc{"panel_RewardDesc/lbl_Desc"};
        Bound<RollingText> rolling{"panel_RewardDesc/lbl_Desc"};
        Bound<SceneObject> go_Reward{"go_Reward"};
        BoundGroup<ItemSlot> itemSlot_Reward{"go_Reward/itemSlot_Reward"};
        Bound<UIButtonEx> btn_Receive{"go_Reward/btn_Receive"};
        Bound<Sprite> spr_BuffIcon{"spr_BuffIcon"};

    protected:
        void OnInitialized() override { NotifyOnClick(btn_Receive); }
        void OnUpdatedBlock(const Benefit& benefit) override;
    };
    struct TowerSkill {
        EnumCityTowerSkill type{};
        ObjID buff;
        bool isUsed = false, canBeChosen = false;
        bool operator==(const TowerSkill&) const = default;
    };
    class TowerSkillBlock : public UISheetBlock<TowerSkill> {
    public:
        static constexpr const char* OBJECTID = "TowerSkillBlock";
        Bound<Label> lbl_title{"lbl_title"}, lbl_BuffDesc{"lbl_BuffDesc"};
        Bound<Sprite> spr_BuffIcon{"spr_BuffIcon"}, spr_Use{"spr_Use"};
        Bound<UIButtonEx> btn_Use{"btn_Use"};
        KeptUIEffect effect{"tr_FxRoot"};

    protected:
        void OnInitialized() override { NotifyOnClick(btn_Use); }
        void OnUpdatedBlock(const TowerSkill& skill) override;
    };
    struct Tower {  // beside the city, in the order of EnumCityTowerPos
        Bound<Sprite> sprTower{"sprTower"}, sprLine{"sprLine"};
        KeptUIEffect pointer{"goTowerFXNode"};
    };
    Bound<Label> lbl_Name{"lbl_Name"}, lbl_ListTitle{"lbl_ListTitle"};
    Bound<Button> btn_Guide{"btn_Guide"};
    Bound<SceneObject> go_FlagRoot{"go_FlagRoot"};
    Bound<Sprite> spr_FlagSymbol{"go_FlagRoot/spr_FlagSymbol"}, spr_FlagBack{"go_FlagRoot/spr_FlagBack"};
    Bound<Label> lbl_Owner{"lbl_Owner"};
    SiegeClock siege{"lbl_SeizeWarRemainTime", "prog_SeizeWarRemainTime"};

    Bound<SceneObject> goCityMap{"goCityMap"}, goTowerMap{"goTowerMap"};
    CityMap map;
    Bound<UISheet> sheet_CityBenefit{"sheet_CityBenefit"};
    Bound<Sprite> sprLinkCity{"goTowerMap/sprLinkCity"};
    BoundGroups<Tower> towers{"goTowerMap/towers", 4};
    Bound<UISheet> sheet_TowerSkill{"sheet_TowerSkill"};

    std::string MainTitle() const override;
    const ObjID& CityOrTower() const { return m_param.cityOrTower; }

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;

private:
    bool IsTower() const { return m_param.cityOrTower.Category() == EnumCategory::CityTower; }
    void ShowAll();
    void ShowOwner();
    void ShowCity();
    void ShowTower();
    void PassTime() { siege.Show(m_param.cityOrTower); }
    void OnReceive(Benefit& benefit);
    void OnChooseSkill(TowerSkill& skill);

    PARAM m_param;
};

}  // namespace game
