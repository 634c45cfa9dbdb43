// Above a battle: who leads either side and how much is left of it, the time, and what has to be done.
// Explore battles have GUI_BattleSuppressionTop instead.
#pragma once
#include "ui/battles/BattleBar.h"
#include "ui/battles/BattleClock.h"
#include "ui/controls/CustomPortrait.h"
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_RankSlot.h"

namespace game {
struct BATTLE_MISSION_NOTIFY;

class GUI_BattleTopMenu final : public BattleBar {
public:
    struct Side {
        Bound<Label> lblName{"lblName"}, lblLevel{"lblLevel"}, lblGaugeNum{"lblGaugeNum"};
        Bound<Sprite> sprPortrait{"sprPortrait"}, sprBG{"sprBG"}, sprLevelBack{"sprLevelBack"}, sprGauge{"sprGauge"};
        Bound<CustomPortrait> customPortrait{"customPortrait"};
        Bound<GUI_RankSlotWrapper> wrapper_Rank{"wrapper_Rank"};
        Bound<ProgressBar> progGauge{"progGauge"};
    };
    struct Mission {
        std::string textKey;
        std::int64_t trigger = 0;
        bool isDone = false;
    };
    class MissionBlock final : public UISheetBlock<Mission> {
    public:
        Bound<Label> lblMission{"lblMission"};
        Bound<Animator> aniMission{""};

    protected:
        void OnUpdatedBlock(const Mission& mission) override;
    };

    BoundGroup<Side> attacker{"attacker"}, defender{"defender"};
    BattleClock clock{"lblTimer_Minute", "lblTimer_Second", "fx_ui_battletimer_label_start"};
    Bound<SceneObject> goWarRing{"goWarRing"};  // instead of the clock, when there is no end
    Bound<SceneObject> goFXEmergencyFirst{"goFXEmergencyFirst"}, goFXEmergencySecond{"goFXEmergencySecond"};
    Bound<SceneObject> goMission{"goMission"};
    Bound<UISheet> sheetMission{"goMission/sheetMission"};
    Bound<Animator> aniBattleStart{"goBattleStart"};

    GUI_BattleTopMenu() : BattleBar("gui_battletopmenu_in", "gui_battletopmenu_out") {}
    static Wait ShowStart();  // the fight begins; for the end of that, if somebody awaits it

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnLoop() override;

private:
    void OnMission(const BATTLE_MISSION_NOTIFY& notice);
    Routine RemoveDone();
};

}  // namespace game
