// Shows how an explore battle has ended: stars, heroes and rewards, or what another try costs. From here the way leads
// back to the map of stages, and after a first victory to the next stage.
#pragma once
#include "engine/Animator.h"
#include "events/BattleEvents.h"
#include "ui/battles/ClearGradeStars.h"
#include "ui/battles/ResultPanel.h"
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_HeroSlot.h"

namespace game {

class GUI_SuppressionBattleResult final : public WindowDisplay {
public:
    struct PARAM {
        BATTLE_FINISHI_RESULT resultData;
    };
    struct FoughtHero {
        ShownHero hero;
        float health = 0;  // what is left of it, from 0 to 1
    };
    class HeroBlock final : public UISheetBlock<FoughtHero> {
    public:
        BoundGroup<HeroSlot> slotHero{"slotHero"};
        Bound<ProgressBar> progHP{"progHP"};

    protected:
        void OnUpdatedBlock(const FoughtHero& hero) override;
    };
    struct ResultButton {
        Bound<UIButtonEx> button{""};
        Bound<Animator> animator{""};
    };

    ResultPanel panel;
    Bound<SceneObject> go_WinTitle{"go_WinTitle"}, go_LoseTitle{"go_LoseTitle"};
    Bound<Label> lbl_Title{"lbl_Title"}, lbl_Reward{"lbl_Reward"};
    ClearGradeStars ClearGrade{"ClearGrade"};
    Bound<UISheet> sheet_Heroes{"sheet_Heroes"}, sheet_Reward{"sheet_Reward"};
    BoundGroup<ResultButton> btn_Ok{"btn_Ok"};                            // after a victory
    BoundGroup<ResultButton> btn_Ok2{"btn_Ok2"}, btn_Retry{"btn_Retry"};  // after a defeat
    Bound<Label> lbl_RetryCost{"btn_Retry/lbl_RetryCost"};
    Bound<UIButtonEx> btn_Report{"btn_Report"};

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnClosed(bool forced) override;

private:
    void ShowAll();
    void ShowRetry();
    void OnClickOK();
    void OnClickRetry();
    void OnClickReport();
    Routine ShowRetryAgain();  // points a new player to the button

    PARAM m_param;
};

}  // namespace game
