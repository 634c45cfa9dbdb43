// The bar at the top of the main screen: the commander with his level and points, the battle power, the VIP level, what
// the player has of each resource, and the hot times that run for him.
#pragma once
#include "ui/controls/CustomPortrait.h"
#include "ui/controls/KeptUIEffect.h"
#include "ui/main/IMainMenuBar.h"
#include "ui/main/ResourcePointTopMenuBar.h"

namespace game {

// The handlers take these by reference, so the names are enough here and the full definitions are
// needed only in the source file.
struct DATA_BASE_INFO_MISSION_SCHEDULE;
struct DATA_BASE_INFO_PAYMENT;
struct DATA_BASE_INFO_RESOURCEPOINT;
struct START_HOT_TIME_EVENT;
struct ZoomParam;

// The label m_lblBattlePower has two writers. ShowBattlePower writes it as long as no roll waits
// or runs, and otherwise the routine behind m_powerUp does, so new code that sets the text has to
// respect the same split.
class GUI_MainTopMenuBar final : public ResourcePointTopMenuBar, public IMainMenuBar {
public:
    // The strings are paths in the layout. An object that is renamed or moved there needs its path
    // changed here too.
    Bound<UIButtonEx> m_btnPortrait{"m_btnPortrait"};
    Bound<Sprite> m_sprPortrait{"m_btnPortrait/m_sprPortrait"};
    Bound<CustomPortrait> m_CustomPortrait{"m_btnPortrait/m_CustomPortrait"};
    Bound<SceneObject> m_goDefaultPortrait{"m_btnPortrait/m_goDefaultPortrait"};
    Bound<Label> m_lblNoticeCount{"m_btnPortrait/m_lblNoticeCount"};
    Bound<Label> m_lblLevel{"m_lblLevel"};
    Bound<ProgressBar> m_prgExpGauge{"m_prgExpGauge"}, m_prgActionPointGauge{"m_prgActionPointGauge"};
    KeptUIEffect freeBehaviorEffect{"m_goFxFreeHaviorRoot"};  // marches cost no action points

    Bound<Label> m_lblBattlePower{"m_lblBattlePower"};
    // Bound to the same object as the label above, so the number itself is what the player taps.
    Bound<UIButtonEx> m_btnBattlePower{"m_lblBattlePower"};
    Bound<Panel> m_panelBattlePowerRolling{"m_panelBattlePowerRolling"};
    // The roll places the labels half a turn apart, which fits exactly two of them; with more, the
    // spacing in BattlePowerRollingAsync has to change as well.
    BoundList<Label> m_lblBattlePowerRolling{"m_panelBattlePowerRolling/m_lblBattlePowerRolling", 2};
    Bound<SceneObject> m_goFxBattlePower{"m_goFxBattlePower"};
    Bound<Animator> m_aniFxBattlePower{"m_goFxBattlePower"};
    Bound<Label> m_lblNoticeBattlepower{"m_lblNoticeBattlepower"};

    Bound<UIButtonEx> m_btnVIP{"m_btnVIP"};
    Bound<Label> m_lblVIPLevel{"m_btnVIP/m_lblVIPLevel"}, m_lblVIPNudge{"m_btnVIP/m_lblVIPNudge"};

    Bound<UIButtonEx> m_BtnDropEvent{"m_goDropEvent"};
    Bound<Label> m_LblDropEventTime{"m_goDropEvent/m_LblDropEventTime"};
    Bound<UIButtonEx> m_btnHotTimeBubble{"m_goHotTimeBubble"};
    Bound<Label> m_LblHotTimeTitleName{"m_goHotTimeBubble/m_LblHotTimeTitleName"};

    Bound<UIButtonEx> m_BtnNanoMode{"m_BtnNanoMode"};
    Bound<Animator> m_AnimNanoEffect{"m_BtnNanoMode/m_AnimNanoEffect"};
    Bound<SceneObject> m_goGroup_RightAppear{"m_goGroup_RightAppear"};
    Bound<Animator> m_AnimAppearEffect{"m_AnimAppearEffect"};

    GUI_MainTopMenuBar() { m_closedLifeTime = -1; }  // kept when closed: it remembers the battle power that it showed

    void OnAppearMenu() override { m_AnimAppearEffect->play("gui_maintopmenubar_out"); }
    void OnDisappearMenu() override { m_AnimAppearEffect->play("gui_maintopmenubar_in"); }
    void RefreshUI_VipLevel();
    void StartBattlePowerUpAsync(std::int64_t CurBattlePower, std::int64_t NewBattlePower);  // rolls the digits
    // ShowBattlePower asks this before it writes the label, so that the new number does not appear
    // ahead of the roll.
    bool IsRunningBattlePowerUpAsync() const { return static_cast<bool>(m_powerUp); }

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    bool ConfirmToPressESC() override;
    // Empty because there is no earlier screen to return to; ConfirmToPressESC deals with the key
    // instead.
    void GoBack() override {}

private:
    void ShowLevel();
    void ShowGauges();
    void ShowFreeBehavior();
    void ShowPortrait();
    void ShowPortraitBadge();
    void ShowRightGroup();
    void OnShowLevelChanged(const ZoomParam& zoom);

    void ShowBattlePower();
    void ShowBattlePowerBadge();
    // Needs both values because m_battlePower already holds the new one, or a later one, when the
    // roll starts.
    Routine BattlePowerUpAsync(std::int64_t CurBattlePower, std::int64_t NewBattlePower);
    void ShowRolling(bool rolling);
    Routine BattlePowerRollingAsync(std::int64_t curPower, std::int64_t totalPower);

    void ShowHotTimes();
    void OpenHotTimeToolTip(const ObjID& eventID);
    void OnEventsChanged(const DATA_BASE_INFO_MISSION_SCHEDULE& changed);
    void OnHotTimeStarted(const START_HOT_TIME_EVENT& started);
    void ShowNanoNotice();

    void OnResourcesChanged(const DATA_BASE_INFO_RESOURCEPOINT& changed);
    void OnGemsChanged(const DATA_BASE_INFO_PAYMENT& changed);

    void OnClickPortrait();
    void OnClickBattlePower();
    void OnClickVIP();
    void OnClickHotTime();
    void OnClickHotTimeBubble();
    void OnClickNanoMode();

    // It can be ahead of the label during a roll, and the routine compares its target with it at
    // the end to notice a fall.
    std::int64_t m_battlePower = 0;  // as last read; 0 before the first time
    // Holds one roll at most: StartBattlePowerUpAsync stops the old one before it stores the next.
    RoutineHandle m_powerUp;
};

}  // namespace game
