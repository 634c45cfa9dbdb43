/*
 * Brings rewards, invitations and shop offers to the player as queued jobs. IsReady says whether a
 * job may leave the queue now; Run then checks what can rule the news out, opens a window and in
 * many cases waits until it has closed, which holds back the jobs behind it. Conditions that may
 * change during a job's own delay are asked again inside Run. A job whose conditions fail inside
 * Run ends without showing anything and isn't put back into the queue. The jobs share no state of
 * their own: they read the user's containers, the tables and the open displays.
 */
#include "events/jobs/RewardJobs.h"

#include "core/time/RealTimer.h"
#include "core/time/Ticks.h"
#include "data/local/LocalData.h"
#include "data/tables/CLIENT_VVIP_POPUP_INFO.h"
#include "data/tables/COMMON_ADVERTISE_INFO.h"
#include "data/tables/COMMON_TRIGGEREVENT_INFO.h"
#include "engine/Frame.h"
#include "events/jobs/StoryJobs.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/base/BuildingKinds.h"
#include "model/missions/TriggerEventContainer.h"
#include "model/player/AdHistoryContainer.h"
#include "model/player/NewMarkContainer.h"
#include "platform/shop/PaymentManager.h"
#include "platform/shop/ShopRules.h"
#include "requests/FunnelLog.h"
#include "requests/Player.h"
#include "ui/base/GUI_AccelPopup.h"
#include "ui/base/GUI_SecretsafeGet.h"
#include "ui/events/GUI_EventNoticePopup.h"
#include "ui/events/GUI_EventWeekPopup.h"
#include "ui/events/GUI_WriteinfoPopup.h"
#include "ui/heroes/GUI_HeroCampWindow2.h"
#include "ui/items/GUI_RewardItemDirector.h"
#include "ui/items/GUI_SpecialItemPopup.h"
#include "ui/main/GUI_VVIPnoticePopup.h"
#include "ui/missions/GUI_SecretOperationRewardPopup.h"
#include "ui/shop/GUI_FlashSalePopup.h"
#include "ui/shop/GUI_LimitedShopPopup.h"
#include "ui/shop/GUI_S1Shop.h"
#include "ui/shop/OpenShop.h"
#include "ui/system/Closed.h"
#include "ui/system/GUIScene.h"

namespace game {
using engine::Routine;

static GUIDisplayBase* OpenByName(std::string_view id) {
    return GUIScene::Instance()->OpenDisplay(id);
}
// For use inside Run, where IsReady no longer helps: a popup may have opened since the job left
// the queue.
static Wait NoPopupOpen() {
    return until([] { return !IsPopupOpen(); });
}

// Rewards

Routine SubSequentJob_RewardItem::Run() const {
    co_await nextFrame();
    // The director is started here in either case. bWaitEndDirector decides whether its end is
    // awaited too, in which case fWaitEndDirectorTime is added after that end instead of counting
    // from the start.
    Wait flown = Closed(GUI_RewardItemDirector::ReserveResourceDirector(RewardItems));
    if (bWaitEndDirector) co_await flown;
    co_await seconds(fWaitEndDirectorTime);
}
Routine SubSequentJob_SecretOperationReward::Run() const {
    co_await Closed(Open<GUI_SecretOperationRewardPopup>({nKIND, listReward, bonusRewards, listJoinUnit}));
}
Routine SubSequentJob_SecretSafeFirstGet::Run() const {
    co_await Closed(Open<GUI_SecretsafeGet>());
}
Routine SubSequentJob_GrittingCard::Run() const {
    co_await Closed(Open<GUI_SpecialItemPopup>({Kind}));
}

bool SubSequentJob_Attendance::IsReady() const {
    return !IsAnyOpen({"GUI_ChapterMissionPopup", "GUI_ChatPopup"});
}
Routine SubSequentJob_Attendance::Run() const {
    for (const AttendanceToShow& run : runs) {
        // Runs of type 0 are skipped. The others follow one another, as each popup must close
        // before the loop goes on.
        if (run.AttendanceTYPE == 0) continue;
        // Inside the loop, so that windows opened since the previous run's popup are closed as
        // well.
        GUIScene::Instance()->CloseAllWindowExceptMainScreenWindows();
        co_await Closed(Open<GUI_EventWeekPopup>({run}));
    }
}

// Invitations

bool SubSequentJob_Advertise::IsReady() const {
    return !IsAnyOpen({"GUI_EventWeekPopup", "GUI_FlashSalePopup"});
}
Routine SubSequentJob_Advertise::Run() const {
    const auto* const row = COMMON_ADVERTISE_INFO::Instance().GetItemTypeTable(AdvertiseType);
    // SpecialReward is the one type that leads to a popup here. The row is tested along with it,
    // since its KIND is needed for the history below.
    if (AdvertiseType != EnumAdvertiseType::SpecialReward || !row) co_return;
    const auto seen = User::AdHistoryContainer().GetData(AdvertiseType, static_cast<std::uint64_t>(row->KIND));
    const auto trigger = User::TriggerEventContainer().GetData(
        static_cast<std::uint64_t>(int{COMMON_TRIGGEREVENT_INFO::TRIGGER_ADPOPUP_KIND}));
    // A trigger event the player doesn't have counts as not due, just like one that is still under
    // way.
    const bool isDue = trigger && (trigger->State == EnumMissionState::MissionFinished ||
                                   trigger->State == EnumMissionState::MissionCompleted);
    // A history entry with BeginTime 0 counts as not seen, so it lets the popup open just as a
    // missing entry does.
    if ((seen && seen->BeginTime != 0) || !isDue) co_return;
    // The window is opened first and awaited last, so the log goes out while it is on screen and
    // not after the player has closed it.
    Wait closed = Closed(OpenByName("GUI_AdItemPopup"));
    Util::SendFunnelLog(std::int64_t{301070});
    co_await closed;
}

// A waiting free tutorial goes first, even if this job stands ahead of it in the queue.
bool SubSequentJob_EventNotice::IsReady() const {
    return !SubSequentJobManager::Waiting<SubSequentJob_FreeTutorail>() && !IsAnyOpen({"GUI_ChapterMissionPopup"});
}
Routine SubSequentJob_EventNotice::Run() const {
    co_await Closed(Open<GUI_EventNoticePopup>({banners, isForcesOpen}));
}

bool SubSequentJob_MissionEventProduction::IsReady() const {
    return !IsAnyOpen({"GUI_Talk"});
}
Routine SubSequentJob_MissionEventProduction::Run() const {
    constexpr std::uint64_t kHeroAchievements = 20;
    constexpr std::int64_t kPicture = 9;
    // Without this menu bar the job ends before it touches the new marks, so they stay as they
    // are.
    if (!GUIScene::Instance()->GetDisplay("GUI_MainRightMenuBar")) co_return;
    // At most one delete request goes out, for the first mark that matches.
    for (const ObjID& mark : User::NewMarkContainer().GetCollection(EnumNewMark::Operation)) {
        if (mark.KIND() != kHeroAchievements) continue;
        SendHandle::SendGS_USER_NEWMARK_DELETE_REQ(mark);
        break;
    }
    co_await seconds(fDelay);
    Open<GUI_AccelPopup>({kPicture, GUI_AccelPopup::PARAM::UIType::AchieveHero, EnumAcceleration::AchieveHero});
}
Routine SubSequentJob_ShowReview::Run() const {
    co_await Closed(GUI_WriteinfoPopup::OpenReview(static_cast<GUI_WriteinfoPopup::CONDITION_TYPE>(Step)));
}

// The shop

// Whether the player is on another server, where no shop opens. Asked as SHOPICON, which shows no toast: this runs in
// each frame.
static bool IsAway() {
    return Util::BlockWasforInvasion(Util::WASBlockType::SHOPICON);
}
// Offers only appear while nothing else is going on. The hero camp is the one full-screen window that lets them in.
static bool IsQuietForOffers() {
    const GUIScene& scene = *GUIScene::Instance();
    const auto* const camp = scene.GetDisplay<GUI_HeroCampWindow2>();
    // In full-screen mode the hero camp must be open and no longer rising. While it rises the
    // offer stays in the queue and is asked again later.
    if (scene.FullScreenMode() && !(camp && camp->IsOpened() && !camp->IsRising())) return false;
    return !IsPopupOpen() && !IsAnyOpen({"GUI_ChapterMissionPopup", "GUI_EventNewPopup", "GUI_AccelPopup"});
}
bool SubSequentJob_LimitedShop::IsReady() const {
    return IsQuietForOffers();
}
Routine SubSequentJob_LimitedShop::Run() const {
    co_await NoPopupOpen();
    co_await nextFrame();
    // Not awaited: the job ends once the shop has been asked to open, and the queue can go on.
    GUI_LimitedShopPopup::OpenUI();
}

bool SubSequentJob_ShopFlashSale::IsReady() const {
    // The purchase window holds back the ShopProductBuy group by name; for the other groups the
    // general checks decide alone.
    return IsQuietForOffers() && !IsAway() &&
           (eGroup != EnumUserShopFlashSaleGroup::ShopProductBuy || !IsAnyOpen({"GUI_ShopPurchaseCompletePopup"}));
}
Routine SubSequentJob_ShopFlashSale::Run() const {
    // The job has already left the queue when this delay runs, so a popup may open meanwhile. The
    // popup check therefore has to come after it.
    co_await seconds(Interval);
    co_await NoPopupOpen();
    co_await Closed(Open<GUI_FlashSalePopup>({eGroup, MainProductKIND}));
}

bool SubSequentJob_S1Shop::IsReady() const {
    return PaymentManager::ReadyStore() && !IsAway();
}
Routine SubSequentJob_S1Shop::Run() const {
    // Asked when the job runs, not when it is queued. If the answer is no, the job is used up
    // without a window.
    if (Util::CanOpenS1Shop()) co_await Closed(OpenShop<GUI_S1Shop>({.IsBackgroudLoading = true}));
}

Routine SubSequentJob_ShopToastMessage::Run() const {
    Wait closed = Closed(OpenByName("GUI_ShopToastMessageGadget"));
    // The time is stored while the toast is up, without waiting for it to close. If there is no
    // market, the old value stays.
    if (const auto market = User::BuildingContainer().Market())
        LocalData::LastMarketRefreshAlarmTime = market->nextTime;
    co_await closed;
}

bool SubSequentjob_VVIPnotice::IsReady() const {
    return !SubSequentJobManager::Waiting<SubSequentJob_FreeTutorail>() &&
           !IsAnyOpen({"GUI_EventWeekPopup", "GUI_EventNoticePopup", "GUI_ChapterMissionPopup"});
}
// The player has ticked today that he wants to see the popup only once a day.
static bool WasShownToday() {
    using std::chrono::days, std::chrono::floor;
    // Whole days are compared, not a span of 24 hours. With 23:50 stored and 00:10 on the next day
    // as the present time, the popup may come again after 20 minutes. A stored day later than
    // today also counts as shown.
    return floor<days>(FromTicks(LocalData::VIPLastActiveTime)) >= floor<days>(RealTimer::UtcNow());
}
Routine SubSequentjob_VVIPnotice::Run() const {
    const auto* const row = CLIENT_VVIP_POPUP_INFO::Instance().GetTABLE(UserGrade);
    if (!row || !row->ActivePopup || WasShownToday()) co_return;
    // A reference, so notices that arrive during the wait below are seen. If some are there
    // already, the wait passes at once; if none have come by the deadline, the job ends without a
    // popup.
    const Corvane::CorvaneNoticeInfos& notices = PaymentManager::Instance().userCorvaneNoticeInfos;
    const double end = engine::frame().time + CLIENT_VVIP_POPUP_INFO::CONST_IMAGE_CHECK_MAXTIME;
    co_await until([&] { return !notices.ImageNoticeInfos.empty() || engine::frame().time >= end; });
    if (notices.ImageNoticeInfos.empty()) co_return;
    co_await Closed(Open<GUI_VVIPnoticePopup>({static_cast<EnumVIPUserGrade>(UserGrade), notices}));
}

}  // namespace game
