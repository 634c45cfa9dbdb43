/*
 * Runs the window of the season's pass: a page with the rewards of its tiers and three with
 * missions by day, week and season. Changed game data leads to ShowAll, which redraws the tier
 * bar, the buttons and the page in view, while taps mostly send requests. Tick watches the clock
 * and, once the season is over, leads back to the rewards. Points of a mission just taken are held
 * back from the bar in m_flying until they land. After a purchase the premium rewards stay locked
 * until Unlock has broken the lock.
 */
#include "ui/shop/GUI_SeasonPassWindow.h"

#include <algorithm>

#include "core/InputBlock.h"
#include "core/QDebug.h"
#include "core/content/Defines.h"
#include "core/events/Raise.h"
#include "data/local/LocalData.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/TimeText.h"
#include "data/tables/CLIENT_HELP_POPUP_INFO.h"
#include "data/tables/COMMON_PASS_SEASON_INFO.h"
#include "data/tables/COMMON_POINT_REWARD_INFO.h"
#include "engine/Named.h"
#include "events/ClientEvents.h"
#include "events/UIEvents.h"
#include "model/User.h"
#include "model/events/MissionEventManager.h"
#include "model/events/PassRewardContainer.h"
#include "model/events/PointRewardContainer.h"
#include "model/events/SeasonPassHistoryContainer.h"
#include "model/missions/MissionContainer.h"
#include "model/missions/MissionWays.h"
#include "model/player/ResourcePointContainer.h"
#include "net/proto/GS_PASS.h"
#include "net/proto/GS_POINT.h"
#include "net/proto/GS_SEASON.h"
#include "platform/shop/PaymentManager.h"
#include "requests/Events.h"
#include "ui/controls/UIEffect.h"
#include "ui/controls/WebPicture.h"
#include "ui/items/GUI_RewardItemDirector.h"
#include "ui/main/GUI_ResourceDirector.h"
#include "ui/messages/ToastMessage.h"
#include "ui/shop/GUI_SPTierLevelupPopup.h"
#include "ui/system/HistoryManager.h"
#include "world/sound/SoundManager.h"

namespace game {

// The season

static const SeasonPassHistoryContainer& Season() {
    return User::SeasonPassHistoryContainer();
}
static const COMMON_PASS_SEASON_INFO::tagSEASONINFO* SeasonRow() {
    // Null if the table has no row for the season, so callers check before they read it.
    return COMMON_PASS_SEASON_INFO::Instance().GetSEASONINFO(Season().CurrentSeason());
}
static bool IsRunning() {  // false: its rewards can still be taken, but nothing else
    return Season().CalcRemainedTime().first == EnumSeasonPassState::Progress;
}
// True means that the season is over and the player has been told, so the caller just returns.
static bool RefuseWhenOver() {
    if (!IsRunning()) ToastMessage::Show(Util::Text("COMMON_UI_SEASON_END"));
    return !IsRunning();
}

std::string GUI_SeasonPassWindow::MainTitle() const {
    return Util::TextFormat("COMMON_UI_SEASON_PASS_TITLE", Season().CurrentSeason());
}
void GUI_SeasonPassWindow::OnBuilt() {
    using Me = GUI_SeasonPassWindow;
    Draws(&Me::ShowAll,
          {ID::DATA_BASE_INFO_MISSION, ID::DATA_BASE_INFO_MISSION_SCHEDULE, ID::DATA_BASE_INFO_SEASON_PASS_HISTORY,
           ID::DATA_BASE_INFO_PASS_EVENT, ID::DATA_BASE_INFO_POINTREWARD, ID::DATA_BASE_INFO_RESOURCEPOINT,
           ID::SHOP_CATALOGUE_CHANGED, ID::UI_SEASON_PASS_PURCHASE});
    SetBlockOtherBGM(true);
    displayBGMData = BGMSound(Defines::BGM_SECRET_AGENT, 0.3f, 0.3f, 0.5f, true);
    tabs.Bind(this, &Me::OnTab);
    tabs.onTap = {this, &Me::OnTapTab};
    weeks.Bind(this, &Me::OnWeek);
    for (int week = 0; week < kWeeks; ++week)
        BindControlToOnPlaySfx(Ref(weeks.Tab(week)), Defines::SFX_UI_SEASONPASS_CLICK);
    for (const auto& button : {m_btnPointPlus, m_btnPurchasePass, m_btnReceiveAllReward})
        button->allowOnClickEventWhenDisabled = true;  // a tap then tells why they don't work
    BindControlEvent(m_btnPointPlus, &Me::OnClickPointPlus);
    BindControlEvent(m_btnPurchasePass, &Me::OnClickPurchase);
    BindControlEvent(m_btnEllite, &Me::OnClickPurchase);
    BindControlEvent(m_btnReceiveAllReward, &Me::OnClickReceiveAll);
    BindHelp(m_btnHelp, CLIENT_HELP_POPUP_INFO::KIND_SEASON_PASS);
    BindSheetEvent(pages[Rewards].list, eSheetEvent::ItemNotify, &Me::OnTakeTier);
    // The next big reward depends on the rows in view, so it is looked up again when scrolling
    // stops.
    BindSheetEvent(pages[Rewards].list, eSheetEvent::StopViewMoving, &Me::ShowNextTarget);
    BindSheetEvent(steps.sheet, eSheetEvent::ItemNotify, &Me::OnTakeStep);
    for (const int page : {Daily, Weekly, WholeSeason})
        BindSheetEvent(pages[static_cast<std::size_t>(page)].list, eSheetEvent::ItemNotify, &Me::OnMission);
    ReceiveGameEvent(&Me::OnMissionsChanged);
    ReceiveGameEvent(&Me::OnStepTaken);
    Every(1s, &Me::Tick);
}
void GUI_SeasonPassWindow::OnOpened(const Param& param) {
    const Pass pass = FindSeasonPass();
    const auto package = pass.Package();
    // Both packages must be in the shop; if one is missing, the window closes again instead of
    // selecting a page.
    if (!package || !pass.PlusPackage()) {
        const int season = Season().CurrentSeason();
        if (season > 0)
            QDebug::LogError("{0}: the shop lacks a package of season {1}, {2} or {3}.", PrefabID(), season,
                             pass.package, pass.plusPackage);
        if (season > 0 && PaymentManager::CanOpenShop()) {  // otherwise the player has been told why
            ToastMessage::Show(Util::Text("SHOP_RECONNECT_MESSAGE3"));
            PaymentManager::BackgroundUpdateShop();
        }
        return Close();
    }
    Raise(ID::GUI_OPEN, USE_BGM_EVENT{displayBGMData});
    Open<GUI_WindowTitleMenuBar>({.targetDisplay = *this});
    SoundManager::Play_SFX(Defines::SFX_UI_BUTTON_EVENT);
    LocalData::LastStartedSeasonpass = Season().CurrentSeason();
    Util::TextureFromPackageShopData(m_texMainBanner, nullptr, *package, 1);
    const bool isJustBought = param.Get<PARAM>().PurchaseEffectOn;
    premiumLock.Reset();
    // Shut before the tab is selected, as the selection draws the tiers: they must appear locked
    // first, so that Unlock has something to break.
    if (isJustBought) premiumLock.Shut();
    tabs.Select(Rewards);
    if (isJustBought) run(Unlock());
}
void GUI_SeasonPassWindow::OnClosed(bool) {
    Raise(ID::GUI_CLOSE, USE_BGM_EVENT{BGMSound("", 0.3f, 0.3f, 0.5f, true)});
}

// What all pages share

UISheet& GUI_SeasonPassWindow::List() const {
    return *pages[static_cast<std::size_t>(tabs.Selected())].list;
}
void GUI_SeasonPassWindow::ShowAll() {
    ShowTier();
    ShowButtons();
    if (const auto missions = ShownMissions())
        List().ShowItems<SeasonMissionRow>(SeasonMissions(missions->type, missions->number), &SeasonMission::kind);
    if (tabs.Selected() == Rewards) ShowRewards();
    if (tabs.Selected() == Daily) ShowDailySteps();
    if (tabs.Selected() == Weekly) ShowWeeks();
}
void GUI_SeasonPassWindow::ShowTier() {
    Pass pass = FindSeasonPass();
    // The search below takes the first tier above the points and the one before it, so the tiers
    // must be in rising order.
    std::ranges::sort(pass.tiers, {}, &PassTier::number);
    // Points still in flight are in the account already but not yet on the bar.
    const std::int64_t points = User::ResourcePointContainer().GetAmount(pass.points) - m_flying;
    const auto next =
        std::ranges::find_if(pass.tiers, [points](const PassTier& tier) { return tier.needPoint > points; });
    // With tiers at 100 and 250 and 180 points, the first is reached and the bar shows 80/150.
    // Below the first tier a default PassTier stands in as the one reached. Past the last one, or
    // without tiers, the bar is full at 100/100, which also keeps `next` from being read at the
    // end.
    const PassTier reached = next == pass.tiers.begin() ? PassTier() : *std::prev(next);
    const bool isLast = next == pass.tiers.end();
    const std::int64_t has = isLast ? 100 : points - reached.needPoint;
    const std::int64_t needs = isLast ? 100 : next->needPoint - reached.needPoint;
    m_lblCurTire->text = std::to_string(reached.number);
    m_lblCurPointPerNextPoint->text = std::to_string(has) + "/" + std::to_string(needs);
    m_prgTire->value = static_cast<float>(has) / static_cast<float>(needs);
}
void GUI_SeasonPassWindow::ShowButtons() {
    const bool isBought = FindSeasonPass().IsBought();
    const auto* const season = SeasonRow();
    const int steps = season ? User::PointRewardContainer().GetAllCompletePointRewardCount(
                                   static_cast<EnumResourcePoint>(season->DailyResourceKIND),
                                   static_cast<std::int64_t>(season->DailyRewardKIND))
                             : 0;
    // Missions can't be taken after the end, so they count as 0 then; rewards of the tiers still
    // count.
    const auto waiting = [&](EnumSeasonPassMissionType type) {
        return IsRunning() ? static_cast<int>(Season().Get_ComplateMissions(type, isBought).size()) : 0;
    };
    // In the order of the tabs, as the tab's number is the index.
    const int counts[] = {User::PassRewardContainer().Get_AvailableRewardCount_seasonpass(),
                          waiting(EnumSeasonPassMissionType::Daily) + (IsRunning() ? steps : 0),
                          waiting(EnumSeasonPassMissionType::Weekly), waiting(EnumSeasonPassMissionType::Seaosn)};
    for (std::size_t tab = 0; tab < kPages; ++tab)
        ShowText(lbl_Nudge[tab], counts[tab] > 0 ? std::to_string(counts[tab]) : "");
    const bool isWeek = tabs.Selected() == Weekly;
    // The badge of the weekly tab isn't tied to one week, but the button takes the missions of the
    // week in view: with 3 waiting in week 2, none in week 1 and week 1 open, the badge says 3 and
    // the button is off.
    SetUsable(m_btnReceiveAllReward,
              isWeek ? !WaitingMissions().empty() : counts[static_cast<std::size_t>(tabs.Selected())] > 0);
    SetUsable(m_btnPointPlus, IsRunning() && !Season().SeasonPointisMax());
    SetUsable(m_btnPurchasePass, IsRunning() && !isBought);
    Show(m_goPurchaseFx, !isBought);
    m_lblPurchasePass->text =
        Util::Text(isBought ? "COMMON_UI_SEASON_PASS_BUY_BUTTON_1" : "COMMON_UI_SEASON_PASS_BUY_BUTTON");
    m_lblInfo->text = Util::Text(Season().BuffState() ? "COMMON_UI_SEASON_PASS_PAGE_DESC_1"  //
                                                      : "COMMON_UI_SEASON_PASS_PAGE_DESC");
    m_lblItemName->text = Util::TextFormat("COMMON_UI_SEASON_PASS_BANNER", Season().CurrentSeason());
}
// Once the season is over, only the page with the rewards is left.
void GUI_SeasonPassWindow::Tick() {
    const TimeSpan left = Season().CalcRemainedTime().second;
    const std::string time = Util::TimeSpanToDigitalString(left, {.absolutely = true});
    // Three cases, each with its own text: no time left at all, the season running, and the time
    // after it in which rewards can still be taken.
    m_lblScheduleTime->text = left.count() <= 0 ? Util::Text("COMMON_PASS_TIME")
                              : IsRunning()     ? Util::TextFormat("COMMON_PASS_SEASONEND_TIME", time)
                                                : Util::TextFormat("COMMON_PASS_SEASONEND_TIME_1", time);
    pages[Daily].lbl_RemainedTime->text =
        Util::TextFormat("MISSION_DAILY_TIME_LIMIT", Util::DigitalStringRemainTimeToTomorrow());
    const TimeSpan untilWeek = Season().CalcRemainedTimeWeek(weeks.Selected() + 1);
    pages[Weekly].lbl_RemainedTime->text =
        Util::TextFormat("COMMON_UI_MISSION_OPEN_TIME", Util::TimeSpanToDigitalString(untilWeek, {.absolutely = true}));
    if (IsRunning()) return;
    if (tabs.Selected() != Rewards) tabs.Select(Rewards);
    // The season ends by the clock and not by a change of data, so the buttons are refreshed here.
    ShowButtons();
}

void GUI_SeasonPassWindow::OnTapTab(int tab) {
    if (RefuseWhenOver()) return;
    SoundManager::Play_SFX(Defines::SFX_UI_SEASONPASS_CLICK);
    if (tab != tabs.Selected()) tabs.Select(tab);
}
void GUI_SeasonPassWindow::OnTab(int tab) {
    static constexpr std::string_view kTitles[] = {"COMMON_UI_RESULT_TEXT_2", "MISSION_UI_TAB_DAILY",
                                                   "COMMON_UI_WEEKLY", "COMMON_UI_SEASON"};
    m_lblTitle->text = Util::Text(kTitles[tab]);
    if (tab == Weekly) {  // opens the last week in which a reward waits, else the current week
        // Later weeks overwrite earlier ones: in week 5 with rewards waiting in weeks 2 and 3,
        // week 3 opens, which is tab 2. The clamp keeps the tab valid if the current week is 0 or
        // beyond the last tab.
        int week = Season().CurrentWeeks();
        for (int each = 1; each <= Season().CurrentWeeks(); ++each) {
            if (!Season()
                     .Get_ComplateMissions(EnumSeasonPassMissionType::Weekly, each, FindSeasonPass().IsBought())
                     .empty())
                week = each;
        }
        // Selecting the week runs OnWeek, which draws the page, so ShowAll isn't needed here.
        return weeks.Select(std::clamp(week, 1, kWeeks) - 1);
    }
    ShowAll();
    // A negative result is raised to 0, the top of the list.
    List().SetViewPositionToItemAt(std::max(FirstOpenTier(List()), 0));
    if (tab == Rewards) ShowNextTarget();  // for the tiers that are in view now
    if (tab == Daily) steps.GoToWaiting();
}

// Rewards of the tiers

void GUI_SeasonPassWindow::ShowRewards() {
    const Pass pass = FindSeasonPass();
    // Drawn by the state of the lock and not by the purchase alone, so a pass just bought still
    // shows locked rewards until the lock breaks.
    List().ShowItems<PassTierRow>(StatesOf(pass, premiumLock.IsOpenFor(pass)), &PassTierState::number);
    premiumLock.Show(pass.IsBought());
    ShowNextTarget();
}
void GUI_SeasonPassWindow::ShowNextTarget() {
    const auto next = NextBigReward(*pages[Rewards].list, FindSeasonPass());
    // Without a next big reward the slots keep the last one.
    if (!next) return;
    m_lblNextTargetTier->text = next->label;
    FillTierSlots(nextTarget, *next);
}
void GUI_SeasonPassWindow::OnTakeTier(PassTierState& tier, int isPremium) {
    // The request is keyed by the reward's number, so the premium reward of a tier and the other
    // one are told apart.
    AskOnceFor<proto::GS_PASS_REWARD_ACK, proto::GS_SEASON_PASS_REWARD_ALL_ACK>(NumberOfReward(tier, isPremium != 0),
                                                                                SendTakeRequest, tier, isPremium != 0);
}

// The rewards that the pass brings stay locked until the lock has broken.
Routine GUI_SeasonPassWindow::Unlock() {
    // Lives until the coroutine ends, so input is held through all the waits below.
    const InputHold hold("SeasonPass");
    co_await seconds(0.1);
    GuiScene()->CloseDisplay<GUI_SPTierLevelupPopup>();
    const Pass pass = FindSeasonPass();
    const auto& packages = PaymentManager::PackageShop();
    // Either package unlocks the pass. If the first wasn't bought, the plus one is taken as the
    // one bought, and the toast shows its name.
    const std::uint64_t bought =
        packages.IsBought(static_cast<std::int64_t>(pass.package)) ? pass.package : pass.plusPackage;
    const auto package = packages.GetbyKind(static_cast<std::int64_t>(bought));
    ToastMessage::Show(
        Util::TextFormat("COMMON_UI_SEASON_PASS_PURCHASE_COMPLETED", package ? package->GetPackageName() : ""),
        ToastMessage::PASS_UNLOCK_TOAST, ToastMessage::EVENT_PASS_SEASON_UNLOCK);
    co_await seconds(2.5);
    // ShowAll is handed over as `draw`, so that the tiers can be redrawn in the course of the
    // break.
    co_await premiumLock.Break(
        {.list = *pages[Rewards].list, .effect = "FX_UI_SEASON_PASS_UNLOCK_IOCN", .seconds = 2, .draw = [this] {
             ShowAll();
         }});
    premiumLock.effect.Show("");
    co_await seconds(2);
}

// Missions

std::optional<GUI_SeasonPassWindow::Missions> GUI_SeasonPassWindow::ShownMissions() const {
    // The number is the day, the week or, for the whole season, a fixed 1. The rewards page gives
    // nothing, and callers use that to tell it from the mission pages.
    switch (tabs.Selected()) {
        case Daily:
            return Missions{EnumSeasonPassMissionType::Daily, Season().CurrentDays()};
        case Weekly:
            return Missions{EnumSeasonPassMissionType::Weekly, weeks.Selected() + 1};
        case WholeSeason:
            return Missions{EnumSeasonPassMissionType::Seaosn, 1};
        default:
            return std::nullopt;
    }
}
std::vector<ObjID> GUI_SeasonPassWindow::WaitingMissions() const {
    const auto shown = ShownMissions();
    return shown ? Season().Get_ComplateMissions(shown->type, shown->number, FindSeasonPass().IsBought())
                 : std::vector<ObjID>();
}
void GUI_SeasonPassWindow::OnMission(SeasonMission& mission) {
    if (mission.isLocked) ToastMessage::Show(Util::Text("COMMON_UI_SEASON_PASS_LOCKED"));
    if (mission.state == EnumMissionState::MissionProcessing) {
        // Copied before Close(), as the mission belongs to the window's list.
        const std::int64_t kind = mission.kind;
        Close();
        Util::GotoMissionCompleteCondition(kind);
    } else if (mission.Waits()) {
        const std::vector ids{User::MissionContainer().GetMission(static_cast<std::uint64_t>(mission.kind))->MyObjID};
        AskOnceFor<proto::GS_SEASON_PASS_MISSION_REWARD_ACK>(
            static_cast<std::uint64_t>(mission.kind), SendHandle::SendGS_SEASON_PASS_MISSION_REWARD_REQ,
            Season().CurrentSeason(), mission.type, mission.number, ids);
    }
}

// The points of a mission fly to the bar, which counts them once they land.
void GUI_SeasonPassWindow::OnMissionsChanged(const DATA_BASE_INFO_MISSION& changed) {
    if (!ShownMissions()) return;
    const UISheet& list = List();
    for (int i = 0; i < list.ItemCount(); ++i) {
        const auto& mission = *list.GetItemData<SeasonMission>(i);
        const auto kind = static_cast<std::uint64_t>(mission.kind);
        // A mission has just been taken if the change carries it as completed and the container
        // already has it as finished.
        const bool isTaken = changed.SeekState(kind) == EnumMissionState::MissionCompleted &&
                             User::MissionContainer().GetState(kind) == EnumMissionState::MissionFinished;
        if (!isTaken) continue;
        // A row that is out of view has no handler and so no place to fly from. Its points didn't
        // enter m_flying, so the bar doesn't hold them back, and just the landing is played.
        if (const auto* const row = list.GetSheetBlockHandler<SeasonMissionRow>(i)) {
            run(PlayUIEffect(row->go_FXRoot, "FX_UI_NEWPLAYER_EVENT_GET_REWARD", "fx_ui_sheetMission"));
            FlyPoints(row->btn_receive->object(), mission.Points());
        } else {
            PlayLanding();
        }
    }
}
void GUI_SeasonPassWindow::PlayLanding() {
    landed.Show("");
    landed.Show("FX_SEASON_PASS_PROGRESSBAR");
}
void GUI_SeasonPassWindow::FlyPoints(const SceneObject& from, std::int64_t points) {
    if (points < 1) return;
    // Held back by ShowTier until the flight ends. If 30 points bring the account from 200 to 230,
    // the bar counts 200 first and 230 after the landing.
    m_flying += points;
    // The window may be gone by the time of the landing, hence the reference that is checked
    // before use.
    const auto land = [window = Ref(this), points](void*) {
        if (!window) return;
        window->m_flying -= points;
        window->ShowTier();
        window->PlayLanding();
    };
    // A shared_ptr calls its deleter even for a null pointer, once the last copy goes. The copy
    // held by `landed` keeps it alive beyond this method, so the points are given back once, when
    // the flight drops its callback, and m_flying can't stay too high.
    const std::shared_ptr<void> flight(nullptr, land);  // runs `land` even if the flight is cancelled
    GUI_ResourceDirector::Fly(from, *spr_Point,
                              {.content = ObjID(EnumCategory::Resource, FindSeasonPass().points, points),
                               .icons = 1,
                               .shrinks = true,
                               .landed = [flight] {}});
}

// The steps of the day

void GUI_SeasonPassWindow::ShowDailySteps() {
    const auto* const season = SeasonRow();
    if (!season) return;
    const auto points = static_cast<EnumResourcePoint>(season->DailyResourceKIND);
    std::vector<PointStep> rows;
    for (const auto& step :
         COMMON_POINT_REWARD_INFO::Instance().GetCollectREWARD(static_cast<std::int64_t>(season->DailyRewardKIND))) {
        // A step shows its first reward, so one without rewards has nothing to show, and front()
        // would be invalid for it.
        if (step.Rewards.empty()) continue;
        const auto state = User::PointRewardContainer().GetRewardState(step.KIND, step.Step, points);
        rows.push_back(
            {step.KIND, step.Step, step.Point, step.Rewards.front(), state.value_or(AchievementRewardState::None)});
    }
    steps.Show<DailyStep>(std::move(rows), User::ResourcePointContainer().GetAmount(points));
}
// On top of the shared mark, the slot is selected while its reward waits to be taken.
void GUI_SeasonPassWindow::DailyStep::ShowMark(const PointStep& step) {
    GlowingStep::ShowMark(step);
    (*itemSlot)->SetSelected(step.state == AchievementRewardState::Completed);
}
void GUI_SeasonPassWindow::OnTakeStep(PointStep& step) {
    SoundManager::Play_SFX(kClickSound);
    const auto* const season = SeasonRow();
    if (!season) return;
    AskOnceFor<proto::GS_POINT_REWARD_ACK, proto::GS_POINT_REWARD_ALL_ACK>(
        static_cast<std::uint64_t>(step.step), SendHandle::SendGS_POINT_REWARD_REQ,
        static_cast<std::int32_t>(season->DailyResourceKIND), static_cast<std::int32_t>(step.group),
        static_cast<std::int32_t>(step.step));
}
void GUI_SeasonPassWindow::OnStepTaken(const UI_POINT_REWARD_RECEIVE_NOTICE& taken) {
    if (tabs.Selected() != Daily) return;
    // The reward is found through the step in the list, matched by group and number.
    for (const PointStep* const step : steps.sheet->GetAllItemDatas<PointStep>()) {
        if (step->group == taken.groupID && step->step == taken.serialID)
            GUI_RewardItemDirector::ReserveResourceDirector({step->reward});
    }
}

// The weeks

void GUI_SeasonPassWindow::OnWeek(int) {
    ShowAll();
    // Sets the time of the new week at once instead of at the next second.
    Tick();
    pages[Weekly].list->SetViewPosition(0, 0);
}
void GUI_SeasonPassWindow::ShowWeeks() {
    const bool isBought = FindSeasonPass().IsBought();
    for (int week = 1; week <= kWeeks; ++week) {
        const auto tab = static_cast<std::size_t>(week - 1);
        const auto waiting = Season().Get_ComplateMissions(EnumSeasonPassMissionType::Weekly, week, isBought);
        weeks.Tab(week - 1)->SetTitleText(Util::TextFormat("COMMON_UI_WEEKLY_1", week));
        ShowText(m_weekNotice[tab], waiting.empty() ? "" : std::to_string(waiting.size()));
        Show(m_weekLock[tab], week > Season().CurrentWeeks());
    }
    // A past week has no time to wait for, so the label shows for the current week and later ones.
    Show(pages[Weekly].lbl_RemainedTime, weeks.Selected() >= Season().CurrentWeeks());
}

// The buttons that all pages share

void GUI_SeasonPassWindow::OnClickPointPlus() {
    if (Season().SeasonPointisMax() || RefuseWhenOver()) return;
    GuiScene()->OpenDisplay("GUI_TierPurchasePopup");
}
void GUI_SeasonPassWindow::OnClickPurchase() {
    if (RefuseWhenOver()) return;
    // Entered in the history before closing, so that the way back from the purchase can lead here.
    HistoryManager::Instance().Push_History<GUI_SeasonPassWindow>();
    Close();
    GuiScene()->OpenDisplay("GUI_SeasonPurchaseWindow");
    SoundManager::Play_SFX(Defines::SFX_UI_SEASONPASS_CLICK);
}
// Each daily mission that is taken brings a point, and these points may complete another step.
void GUI_SeasonPassWindow::OnClickReceiveAll() {
    const auto shown = ShownMissions();
    if (!shown) {
        const auto events = MissionEventManager::Get_PassEventList(EnumPassCategory::Season);
        // Without a reward or an event of the season the player is told so; otherwise one request
        // asks for the tiers' rewards together, with the first event in the list.
        if (User::PassRewardContainer().Get_AvailableRewardCount_seasonpass() < 1 || events.empty())
            return void(ToastMessage::Show(Util::Text("COMMON_FORGOTTEN_LAB_NOT_ENOUGH_REWARD")));
        AskOnce<proto::GS_SEASON_PASS_REWARD_ALL_ACK, proto::GS_PASS_REWARD_ACK>(
            SendHandle::SendGS_SEASON_PASS_REWARD_ALL_REQ, events.front(), Season().CurrentSeason());
        return;
    }
    const std::vector<ObjID> missions = WaitingMissions();
    // The missions go first, as their points count for the steps below. If that request isn't
    // made, the steps aren't asked for either.
    if (!missions.empty() && !AskOnce<proto::GS_SEASON_PASS_MISSION_REWARD_ACK>(
                                 SendHandle::SendGS_SEASON_PASS_MISSION_REWARD_REQ, Season().CurrentSeason(),
                                 shown->type, shown->number, missions))
        return;
    const auto* const season = SeasonRow();
    if (tabs.Selected() != Daily || !season) return;
    const auto kind = static_cast<EnumResourcePoint>(season->DailyResourceKIND);
    // With 3 points and 2 missions just asked for, the count is 5, so a step that needs 5 passes
    // although its state still says Processing.
    const std::int64_t points = User::ResourcePointContainer().GetAmount(kind) + std::ssize(missions);
    const bool waits = std::ranges::any_of(steps.sheet->GetAllItemDatas<PointStep>(), [points](const PointStep* step) {
        return step->state == AchievementRewardState::Completed ||
               (step->state == AchievementRewardState::Processing && step->points <= points);
    });
    if (!waits) return;
    // Sent straight after the missions, without waiting for their reply, so it relies on the two
    // requests being handled in order.
    AskOnce<proto::GS_POINT_REWARD_ALL_ACK, proto::GS_POINT_REWARD_ACK>(
        SendHandle::SendGS_POINT_REWARD_ALL_REQ, static_cast<std::int32_t>(season->DailyResourceKIND),
        static_cast<std::int32_t>(season->DailyRewardKIND));
}

static const Named<GUI_SeasonPassWindow> s_named;

}  // namespace game
