/*
 * Keeps the top bar of the main screen in step with the player's data. OnBuilt ties the drawing
 * methods to the data events that call for a redraw and starts the timers for what changes with
 * time alone; the drawing methods then read the model afresh and hold almost no state. The
 * exception is battle power: ShowBattlePower compares the new value with the remembered
 * m_battlePower and hands a gain to a queued job, and StartBattlePowerUpAsync plays the roll as a
 * routine. While such a job waits or the routine runs, the routine owns the battle power label and
 * ShowBattlePower leaves its text alone.
 */
#include "ui/main/GUI_MainTopMenuBar.h"

#include <algorithm>

#include "core/GameFlow.h"
#include "core/math/Random.h"
#include "data/local/LocalData.h"
#include "data/shown/Amount.h"
#include "data/shown/LevelPlate.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/TimeText.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_MACHINEGUNMODE.h"
#include "data/tables/COMMON_MISSION_EVENT_INFO.h"
#include "engine/Frame.h"
#include "engine/Named.h"
#include "events/ClientEvents.h"
#include "events/PlayEvents.h"
#include "events/jobs/HeroJobs.h"
#include "events/jobs/SubSequentJobManager.h"
#include "events/jobs/TerritoryJobs.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/buffs/BuffContents.h"
#include "model/events/HotTimes.h"
#include "model/events/MissionScheduleContainer.h"
#include "model/events/PointRewardContainer.h"
#include "model/heroes/CommanderPresetContainer.h"
#include "model/heroes/HeroContainer.h"
#include "model/missions/MachineGunModeContainer.h"
#include "model/missions/MissionContainer.h"
#include "model/missions/TutorialContainer.h"
#include "model/player/CUserBattlePower.h"
#include "model/player/MainUICondition.h"
#include "model/player/NewMarkContainer.h"
#include "model/player/ResourcePointContainer.h"
#include "model/player/UserBaseData.h"
#include "model/player/UserVIPData.h"
#include "net/RuntimeData.h"
#include "platform/shop/PaymentManager.h"
#include "platform/shop/ShopRules.h"
#include "ui/controls/Controls.h"
#include "ui/main/GUI_BattlePowerNotice.h"
#include "ui/main/GUI_BurningTimePopup.h"
#include "ui/main/GUI_MainRightMenuBar.h"
#include "ui/main/ResourceEffectManager.h"
#include "ui/messages/GUI_ToastMessageNanoActive.h"
#include "ui/messages/MessageBox.h"
#include "ui/system/GUIScene.h"
#include "world/camera/GameCameraController.h"
#include "world/field/SeamlessManager.h"
#include "world/modes/MachineGunViewManager.h"
#include "world/modes/SniperViewManager.h"

namespace game {

void GUI_MainTopMenuBar::OnBuilt() {
    using Me = GUI_MainTopMenuBar;
    Draws(&Me::UpdateTitleMenuBar, {ID::DATA_BASE_INFO_RESOURCEPOINT, ID::DATA_BASE_INFO_BUILDING});
    // No data event is listed here because ShowHotTimes is also run by the one-second timer and by
    // the two hot time handlers below.
    Draws(&Me::ShowHotTimes);
    Draws(&Me::ShowLevel, {ID::DATA_BASE_INFO_USER});
    Draws(&Me::ShowGauges, {ID::DATA_BASE_INFO_RESOURCEPOINT, ID::DATA_BASE_INFO_USER, ID::UPDATE_USER_BUFF});
    Draws(&Me::ShowBattlePower, {ID::DATA_BASE_INFO_RESOURCEPOINT});
    Draws(&Me::ShowBattlePowerBadge,
          {ID::DATA_BASE_INFO_MISSION, ID::DATA_BASE_INFO_RESOURCEPOINT, ID::DATA_BASE_INFO_POINTREWARD,
           ID::DATA_BASE_INFO_BUILDING, ID::UI_POINT_REWARD_RECEIVE_NOTICE});
    Draws(&Me::RefreshUI_VipLevel,
          {ID::DATA_BASE_INFO_MISSION, ID::DATA_BASE_INFO_BUILDING, ID::DISPATCH_SHOP_REFRESH_DATA,
           ID::DATA_BASE_INFO_VIP, ID::DATA_BASE_INFO_VIP_DAILY_REWARD});
    Draws(&Me::ShowPortrait, {ID::UPDATE_COMMANDER_PORTRAIT});
    Draws(&Me::ShowFreeBehavior, {ID::UPDATE_USER_BUFF});
    Draws(&Me::ShowPortraitBadge,
          {ID::DATA_BASE_INFO_MISSION, ID::DATA_BASE_INFO_NEWMARK, ID::DATA_BASE_INFO_RESOURCEPOINT,
           ID::DATA_BASE_INFO_BUILDING, ID::UPDATE_COMMANDER_RECVED_TODAY_SALARY});
    Draws(&Me::ShowNanoNotice, {ID::STAGE_ENTER_TERRITORY, ID::UI_MACHINEGUN_OPEN_STATE, ID::DATA_BASE_INFO_NANOMODE});
    Draws(&Me::ShowRightGroup);
    BindTitleMenuBarControls();
    BindControlEvent(m_btnPortrait, &Me::OnClickPortrait);
    BindControlEvent(m_btnBattlePower, &Me::OnClickBattlePower);
    BindControlEvent(m_btnVIP, &Me::OnClickVIP);
    BindControlEvent(m_BtnDropEvent, &Me::OnClickHotTime);
    BindControlEvent(m_btnHotTimeBubble, &Me::OnClickHotTimeBubble);
    BindControlEvent(m_BtnNanoMode, &Me::OnClickNanoMode);

    RefreshOn({ID::DATA_BASE_INFO_MISSION, ID::USE_ITEM_EVENT}, &Me::UpdateResourcePointGroupPosition);
    // These handlers are told apart by their parameter type alone, so changing the type in a
    // signature also changes which event arrives.
    ReceiveGameEvent(&Me::OnEventsChanged);
    ReceiveGameEvent(&Me::OnHotTimeStarted);
    ReceiveGameEvent(&Me::OnResourcesChanged);
    ReceiveGameEvent(&Me::OnGemsChanged);
    SeamlessManager::ShowLevelChanged.add({this, &Me::OnShowLevelChanged});
    // The time left is worked out anew at each tick and nothing is counted down, so a late tick
    // does not make the clock drift.
    Every(1s, &Me::ShowHotTimes);
    Every(60s, &Me::RefreshUI_VipLevel);  // a new day brings new rewards
    Every(60s, &Me::ShowPortraitBadge);
    // The bubble has no text until OpenHotTimeToolTip fills it, so it starts hidden.
    Show(m_btnHotTimeBubble, false);
}

void GUI_MainTopMenuBar::OnOpened(const Param&) {  // the digits may have been rolling when the bar closed
    // The roll swaps the labels back and hides the effect only at its end. One that was cut short
    // leaves them as they were, and the kept bar would show them so when it opens again.
    ShowRolling(false);
    Show(m_goFxBattlePower, false);
}

static bool IsTerritory() {
    return GameFlow::IsAt(StageType::StageTerritory);
}
void GUI_MainTopMenuBar::ShowRightGroup() {
    // In the territory the group is there at any zoom; elsewhere it depends on whether models are
    // shown at the current zoom, which is why a zoom change has to call this again.
    Show(m_goGroup_RightAppear, IsTerritory() || SeamlessManager::ShowsModels());
}
void GUI_MainTopMenuBar::OnShowLevelChanged(const ZoomParam&) {
    // The bar is kept after closing and stays subscribed, so zoom changes also arrive while it is
    // closed.
    if (IsOpened()) ShowRightGroup();
}

// 0 until the player has unlocked this part of the screen.
static int CountFor(EnumMainUICategory part, int count) {
    // A locked part gives 0 and ShowCount hides a badge at 0, so three waiting rewards in a locked
    // part show nothing.
    return Util::MainUIConditionCheck(part) ? count : 0;
}
static void ShowCount(Label* badge, int count) {
    Show(badge, count > 0);
    badge->text = std::to_string(count);
}

// The commander

void GUI_MainTopMenuBar::ShowLevel() {
    Util::SetLevelUI(m_lblLevel, nullptr, User::UserLevel());
}
void GUI_MainTopMenuBar::ShowGauges() {  // both gauges are half circles
    // The visible half of the bar runs from 0.5 to 1, so 30 of 120 points give 0.5 + 0.5 * 0.25 =
    // 0.625. A maximum below 1 gives the empty position instead of a division by zero.
    const auto gauge = [](std::int64_t points, std::int64_t most) {
        return most < 1 ? 0.5f
                        : static_cast<float>(0.5 + 0.5 * static_cast<double>(points) / static_cast<double>(most));
    };
    m_prgExpGauge->value = gauge(User::UserExp(), User::UserMaxExp());
    m_prgActionPointGauge->value = gauge(User::UserHaviorPoint(), User::UserMaxHaviorPoint());
}
void GUI_MainTopMenuBar::ShowFreeBehavior() {
    constexpr auto kFree = BuffContents::EffectID(EnumBuffCategory::ExistFreeCommanderHavoir);
    freeBehaviorEffect.Show(BuffContents::Commander.ExistsBuff(kFree) ? "FX_UI_TOPMENU_FREEHAVIOR" : "");
}
void GUI_MainTopMenuBar::ShowPortrait() {
    const std::uint64_t image = User::UserBaseData().GetUsingPortraitID();
    Util::SetPortraitRound(m_sprPortrait, m_CustomPortrait, image);
    Show(m_goDefaultPortrait, image == static_cast<std::uint64_t>(COMMON_CONST_INFO::COMMANDER_DEFAULT_IMAGEID));
}

static std::int64_t CountUnspentPoints() {
    // Spent points are those of the selected preset slot; what the other presets use does not
    // count. With 10, 4 and 2 points owned and 7, 4 and 0 spent in the selected slot, the result
    // is 3 + 0 + 2 = 5.
    const auto& presets = User::CommanderPresetContainer();
    std::int64_t count = 0;
    for (const EnumResourcePoint kind :
         {EnumResourcePoint::CommanderBattleAttribute, EnumResourcePoint::CommanderGrowthAttribute,
          EnumResourcePoint::CommanderControlAttribute}) {
        count += User::ResourcePointContainer().GetAmount(kind) -
                 presets.GetSlotConsumePoint(presets.SelectedSlotNo(), kind);
    }
    return count;
}
// Adds up all that waits behind the portrait. The two conditions count as 0 or 1, so 3 unspent
// points, an uncollected salary and 2 new marks make 6.
void GUI_MainTopMenuBar::ShowPortraitBadge() {
    const auto& commander = User::UserBaseData();
    const auto portraitMission = static_cast<std::uint64_t>(COMMON_CONST_INFO::COMMANDER_CHANGE_PORTRAIT_MISSION);
    const bool hasSalary = commander.Rank > 0 && !commander.IsRecvedTodaySalary();
    // Once the local flag is set, the portrait no longer counts, even though its mission is still
    // completed.
    const bool mayChangePortrait =
        !LocalData::NotifyCommanderCustomPortrait &&
        User::MissionContainer().GetState(portraitMission) == EnumMissionState::MissionCompleted;
    const std::int64_t count = CountUnspentPoints() + hasSalary + mayChangePortrait +
                               User::NewMarkContainer().GetMarkCount(EnumNewMark::CommanderEquipment);
    // CountFor takes an int, so its rule is written out here for the 64-bit count.
    Util::SetCountIconUI(&m_lblNoticeCount->object(), m_lblNoticeCount,
                         Util::MainUIConditionCheck(EnumMainUICategory::Portrait) ? count : 0);
}

// The level text is drawn whether or not the honor part is unlocked; the unlock check touches the
// nudge alone. The daily reward adds at most 1 to the number of new packages.
void GUI_MainTopMenuBar::RefreshUI_VipLevel() {
    const auto& vip = User::UserVIPData();
    m_lblVIPLevel->text = Util::TextFormat("UI_MAINPAGE_HONOR_ENTER", vip.LV);
    const int count = Util::GetCountNewVIPPackage() + vip.CheckAvailabilityDailyReward();
    ShowCount(m_lblVIPNudge, CountFor(EnumMainUICategory::CommanderHonor, count));
}

// Battle power

static std::string PowerText(std::int64_t power) {
    // The still label and the rolling ones both get their text here, so a number keeps its format
    // when one replaces the other.
    return Util::MakeAmountString(power, {.fullset = true});
}

void GUI_MainTopMenuBar::ShowBattlePower() {
    // The remembered value moves on at once, even if the label still shows the old one. On the
    // first read before is 0, so the player's whole power is not announced as a gain.
    const std::int64_t before = std::exchange(m_battlePower, CUserBattlePower::GetBattlePower());
    if (before > 0 && m_battlePower > before) SubSequentJob_BattlePowerUp::TryShow(before, m_battlePower);
    // This must come after TryShow, so that a job queued just now is seen. If none waits and no
    // roll runs, the text is written directly, as it is when the power falls, say from 1,000 to
    // 900.
    const bool rollsSoon = SubSequentJobManager::Waiting<SubSequentJob_BattlePowerUp>() != nullptr;
    if (!rollsSoon && !IsRunningBattlePowerUpAsync()) m_lblBattlePower->text = PowerText(m_battlePower);
}
void GUI_MainTopMenuBar::ShowBattlePowerBadge() {
    int count = 0;
    // Sums the completed rewards over every reward entry of the default battle power group. They
    // are looked up under BattlePowerMax, which is a resource point and not the m_battlePower
    // drawn on the bar.
    for (const auto& reward : COMMON_MISSION_EVENT_INFO::Instance().GetCollectREWARD(
             COMMON_MISSION_EVENT_INFO::DEFAULT_BATTLE_POWER_GROUPID)) {
        count += User::PointRewardContainer().GetAllCompletePointRewardCount(EnumResourcePoint::BattlePowerMax,
                                                                             reward.RewardKIND);
    }
    ShowCount(m_lblNoticeBattlepower, CountFor(EnumMainUICategory::BattlePower, count));
}

void GUI_MainTopMenuBar::StartBattlePowerUpAsync(std::int64_t CurBattlePower, std::int64_t NewBattlePower) {
    // The old routine has to end before the new one starts, or both would move the same labels and
    // write the same text.
    m_powerUp.stop();
    m_powerUp = run(BattlePowerUpAsync(CurBattlePower, NewBattlePower));
}
// Plays a gain in order: notice, roll, effect, then a wait until the notice has finished. If the
// new value is not higher, all of this is skipped and just the last line runs, which sets the
// text.
Routine GUI_MainTopMenuBar::BattlePowerUpAsync(std::int64_t CurBattlePower, std::int64_t NewBattlePower) {
    if (NewBattlePower > CurBattlePower) {
        GuiScene()->CloseDisplay<GUI_BattlePowerNotice>();  // of the last gain
        co_await nextFrame();
        // The destructor runs at the end of the if block too, so the normal path needs no closing
        // call of its own. The window may already be gone by then, hence the test.
        const struct Notice {  // closes the notice even if the bar closes first
            ~Notice() {
                if (window) window->Close();
            }
            Ref<GUI_BattlePowerNotice> window;
        } notice{Open<GUI_BattlePowerNotice>({.AddPower = NewBattlePower - CurBattlePower})};
        co_await BattlePowerRollingAsync(CurBattlePower, NewBattlePower);
        // The roll ends by showing the still label again, which kept its old text all the while,
        // so the new value has to follow directly.
        m_lblBattlePower->text = PowerText(NewBattlePower);
        Show(m_goFxBattlePower, true);
        m_aniFxBattlePower->play("fx_ui_battlepower");
        // The wait is taken from the clip, so a clip of another length needs no change here.
        co_await realSeconds(m_aniFxBattlePower->clipLength("fx_ui_battlepower"));
        Show(m_goFxBattlePower, false);
        while (notice.window && notice.window->IsOpened() && !notice.window->IsFinished()) co_await nextFrame();
    }
    // If a roll to 1,250 ends when the power is down to 1,100, the label says 1,100. If the power
    // has risen to 1,400, it says 1,250, since ShowBattlePower has offered that further gain as a
    // job of its own that starts from 1,250.
    m_lblBattlePower->text = PowerText(std::min(NewBattlePower, m_battlePower));  // the power may have fallen meanwhile
}

// A random number with as many digits as `total`, so that the digits stay in their places.
static std::string RandomPower(std::int64_t total) {
    // The first digit is 1 to 9, so there is no leading zero. For a total of 4,321 the loop runs
    // at 4321, 432 and 43 and adds three digits, which makes four.
    std::int64_t power = 1 + static_cast<std::int64_t>(RandomBelow(9));
    for (; total >= 10; total /= 10) power = power * 10 + static_cast<std::int64_t>(RandomBelow(10));
    return PowerText(power);
}

void GUI_MainTopMenuBar::ShowRolling(bool rolling) {
    // One of the two is visible at any time, never both and never neither.
    Show(m_panelBattlePowerRolling, rolling);
    Show(m_lblBattlePower, !rolling);
}
// The labels turn upwards like a wheel, faster and then slower again. The first label starts with the old value, gets
// the new one at its last turn, and comes to rest with it.
Routine GUI_MainTopMenuBar::BattlePowerRollingAsync(std::int64_t curPower, std::int64_t totalPower) {
    constexpr double kDelay = 1, kTime = 1.5;
    constexpr int kTurns = 5;
    const auto& labels = m_lblBattlePowerRolling;
    co_await seconds(kDelay);
    ShowRolling(true);
    // A label centred half a turn above or below the middle lies just outside the view, so its
    // jump from top to bottom is not seen. With a view of 40 and a label of 30, a turn is 70 and
    // the limits are 35 and -35.
    const float turn = m_panelBattlePowerRolling->viewSize().y + static_cast<float>(labels[0]->height);
    for (std::size_t i = 0; i < labels.size(); ++i) {
        // The first label starts in the middle and the second half a turn below it, so one comes
        // into view as the other leaves.
        labels[i]->object().localPosition = {0, -0.5f * turn * static_cast<float>(i), 0};
        labels[i]->text = i == 0 ? PowerText(curPower) : RandomPower(totalPower);
    }
    int turns = 0;
    for (double elapsed = 0; elapsed < kTime; co_await nextFrame()) {
        elapsed += frame().delta;
        // Runs from 0.5 at the start to 0 at half time and back to 0.5. Past the end the ratio is
        // held at 1, so the last frame adds no movement.
        const double slowness = std::abs(std::min(elapsed / kTime, 1.0) - 0.5);
        // The factor in brackets averages 0.25 over the whole time, and the 4 makes up for that,
        // so the way covered comes to about kTurns turns. With a turn of 70 that is 350 in 1.5
        // seconds, fastest at half time.
        const double move = 4 * turn * kTurns / kTime * (0.5 - slowness) * frame().delta;
        for (std::size_t i = 0; i < labels.size(); ++i) {
            float& y = labels[i]->object().localPosition.y;
            y += static_cast<float>(move);
            if (y <= turn / 2) continue;
            y -= turn;
            // The first label wraps after 0.5, 1.5, 2.5, 3.5 and 4.5 turns. At the fifth wrap it
            // takes the final number and then has half a turn left to reach the middle. The order
            // of the conditions matters: turns must grow for the first label only.
            labels[i]->text = i == 0 && ++turns == kTurns ? PowerText(totalPower) : RandomPower(totalPower);
        }
    }
    ShowRolling(false);
}

// Hot times

void GUI_MainTopMenuBar::ShowHotTimes() {  // with the time until the first of them ends
    const std::vector<HotTime> hotTimes = GetHotTimes();
    std::optional<TimeSpan> left;
    for (const HotTime& hotTime : hotTimes) {
        const auto own = hotTime.Left();
        // With 0, 300 and 90 seconds left, the result is 90. If all the listed ones are over, the
        // button stays but has no time on it.
        if (own > TimeSpan() && (!left || own < left)) left = own;  // the server may still list what is over
    }
    Show(m_BtnDropEvent, !hotTimes.empty());
    m_LblDropEventTime->text = left ? Util::TimeSpanToDigitalString(*left) : "";
}

// Fills the single bubble, so a later hot time replaces the text of an earlier one. Nothing opens
// if the event is not among the hot times or has no table row. Two buffs are joined as in "Attack
// 10, Speed 5".
void GUI_MainTopMenuBar::OpenHotTimeToolTip(const ObjID& eventID) {
    const auto hotTime = FindHotTime(eventID);
    if (!hotTime || !COMMON_EVENT_HOT_TIME::Instance().GetTABLE(static_cast<std::int64_t>(eventID.KIND()))) return;
    std::string buffs;
    for (const HotTimeBuff& buff : hotTime->Buffs())
        buffs += (buffs.empty() ? "" : ", ") + buff.name + " " + buff.value;
    m_LblHotTimeTitleName->text = Util::TextFormat("COMMON_HOT_TIME_BUBBLE_TEXT", hotTime->Title(), buffs);
    Show(m_btnHotTimeBubble, true);
}
void GUI_MainTopMenuBar::OnEventsChanged(const DATA_BASE_INFO_MISSION_SCHEDULE& changed) {
    ShowHotTimes();
    for (const auto& [event, removed] : changed.updatedItemDic) {
        // The flag marks an event that was taken away; the bubble is meant for those that were
        // added or changed. If several qualify, the last one stays in the bubble.
        if (!removed) OpenHotTimeToolTip(event);
    }
}
void GUI_MainTopMenuBar::OnHotTimeStarted(const START_HOT_TIME_EVENT& started) {
    ShowHotTimes();
    OpenHotTimeToolTip(started.HotTime_EventID);
}

// Tells the player that the machine gun can be manned, once each time.
void GUI_MainTopMenuBar::ShowNanoNotice() {
    const auto gun = User::BuildingContainer().FindBuilding(eBuildingKind::MACHINEGUNMODE);
    const auto mode = gun ? User::MachineGunModeContainer().GetData(gun->BuildingLevel) : nullptr;
    // The order guards the pointers: mode is null without a gun, and State is read only after mode
    // has been tested. So once shown is true, gun is valid for the job below.
    const bool shown = !RuntimeData::IsInAwayServer() && IsTerritory() && mode && mode->State &&
                       User::TutorialContainer().IsCompleted(COMMON_MACHINEGUNMODE::TUTORIAL_END_KIND) &&
                       User::HeroContainer().FindHeroByKind(COMMON_MACHINEGUNMODE::MACINEGUN_BUFF_HERO) &&
                       LocalData::NanoModeActiveNotice;
    Show(m_BtnNanoMode, shown);
    if (!shown) return;
    m_AnimNanoEffect->play("fx_ui_siren_start");
    // From now on shown is false, so the next redraw hides the button. Nothing in this class sets
    // the flag back to true.
    LocalData::NanoModeActiveNotice = false;
    SubSequentJobManager::Push(SubSequentJob_NanoModeNotice{static_cast<std::uint64_t>(gun->BuildingLevel)});
}

// Resources

void GUI_MainTopMenuBar::OnResourcesChanged(const DATA_BASE_INFO_RESOURCEPOINT& changed) {
    InvokeResourceChangeEvent(changed.m_diffamount);
}
void GUI_MainTopMenuBar::OnGemsChanged(const DATA_BASE_INFO_PAYMENT& changed) {
    InvokeResourceChangeEvent(PointType::Gem, changed.m_ChangeGemValue);
    // OnBuilt redraws the resource row for resource point and building events but not for this
    // payment event, so it is done by hand.
    UpdateTitleMenuBar();
    ResourceEffectManager::PlayResserv();
    PaymentManager::GetCouponList();
}

// Taps

void GUI_MainTopMenuBar::OnClickPortrait() {
    // The window opens from the callback given to CloseMenu. The callback captures nothing and
    // goes through GUIScene::Instance(), so it does not need this bar to be alive.
    GUI_MainRightMenuBar::CloseMenu([] { GUIScene::Instance()->OpenDisplay("GUI_CommanderWindow"); });
}
void GUI_MainTopMenuBar::OnClickBattlePower() {
    GuiScene()->OpenDisplay("GUI_BattlePowerPopup");
}
void GUI_MainTopMenuBar::OnClickVIP() {
    GuiScene()->OpenDisplay("GUI_CommanderHonorMainPopup");
}
void GUI_MainTopMenuBar::OnClickHotTime() {
    Open<GUI_BurningTimePopup>();
}
void GUI_MainTopMenuBar::OnClickHotTimeBubble() {
    Show(m_btnHotTimeBubble, false);
}
void GUI_MainTopMenuBar::OnClickNanoMode() {
    constexpr Vec3 kMachineGun{-1132, 41, 234};  // its place in the territory
    // The button and the toast announce the same thing, so both go once the player follows the
    // call. The camera then takes one second to reach the gun, and the windows that would cover it
    // are closed.
    Show(m_BtnNanoMode, false);
    GuiScene()->DestroyDisplay<GUI_ToastMessageNanoActive>();
    GameCameraController::SetTargetPos(kMachineGun, {.seconds = 1});
    GuiScene()->CloseAllWindowExceptMainScreenWindows();
}

// Nothing lies behind the main screen: the game itself ends, if the player agrees.
bool GUI_MainTopMenuBar::ConfirmToPressESC() {
    // During a cutscene, a film or one of the two shooting views the key does not bring up the
    // question. The answer is false either way.
    if (!GameFlow::IsInCutscene() && !GameFlow::IsInFilm() && !MachineGunViewManager::IsOpened() &&
        !SniperViewManager::IS_SNIPER_VIEW) {
        MessageBox::ShowShutDownConfirm();
    }
    return false;
}

static const Named<GUI_MainTopMenuBar> s_named;

}  // namespace game
