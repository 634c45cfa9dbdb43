// The smaller calls to the web application server. A call that fails is logged and changes nothing.
#include <algorithm>

#include "core/Enums.h"
#include "core/PlayerMessage.h"
#include "core/QDebug.h"
#include "core/Windows.h"
#include "core/events/Raise.h"
#include "core/text/Number.h"
#include "data/local/LocalData.h"
#include "data/local/TodayTimeChecker.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "events/jobs/RewardJobs.h"
#include "model/User.h"
#include "model/mail/MailContainer.h"
#include "model/missions/MissionContainer.h"
#include "platform/login/LoginMarks.h"
#include "platform/sdk/Common.h"
#include "platform/sdk/ZQCorvaneSettings.h"
#include "platform/servers/S3URL.h"
#include "platform/shop/PaymentManager.h"
#include "platform/shop/ShopBlock.h"
#include "platform/shop/WasCall.h"
#include "platform/shop/records/PortraitUpload.h"
#include "platform/shop/records/Promotions.h"
#include "platform/shop/records/Rewards.h"
#include "platform/web/CustomPortraitManager.h"
#include "requests/Mail.h"
#include "ui/main/GUI_WindowTitleMenuBar.h"
#include "ui/shop/PurchasePrompts.h"

namespace game {

// Both parameters are taken by value because the routine outlives the function that started it.
// When the call fails, the handler is dropped without notice to whoever passed it.
template <class Answer>
static engine::Routine Answered(WasCall<Answer> call, std::function<void(const Answer&)> then) {
    co_await call.Send();
    if (call) then(*call);
}
// Returns at once; the handler runs later, when the answer has come. Code that needs the answer
// therefore belongs in the handler, not after Call. Answer has to be named by the caller, while
// Request is deduced.
template <class Answer, class Request>
static void Call(const char* api, Request request, std::function<void(const Answer&)> then) {
    PaymentManager::Instance().run(Answered(WasCall<Answer>(api, std::move(request)), std::move(then)));
}

// Coins, coupons and payments

void PaymentManager::RequestCurCoin() {
    Call<CurCoinResponse>("CurCoin", CurCoinRequest{}, [](const auto& answer) { UpdateGemCount(answer.CurCoin); });
}
void PaymentManager::GetCouponList() {
    // Coupons are asked for only once both a server and a user are known. Until then the stored
    // list stays as it is.
    if (LocalData::ServerID == 0 || LocalData::UserID == 0) return;
    Call<GetCouponListResponse>("CouponList", GetCouponListRequest{}, [](const auto& answer) {
        // The list is stored before the event is raised, so that listeners read the new coupons.
        Instance().CouponInfos = answer.CouponInfos;
        Raise(GameEvent::ID::UPDATE_DATA_BASE_INFO_SHOP_COUPON);
        if (auto* const bar = ResourcePointTopMenuBar::GetActiveResourceTopMenuBar())
            bar->UpdateResourcePointGroupPosition();
    });
}
void PaymentManager::RequestCumulativePayment() {
    if (!Instance().Settings.ShowTotalPriceEnable) return;
    Call<CumulativePaymentResponse>("CumulativePayment", CumulativePaymentRequest{}, [](const auto& answer) {
        // The total is kept even if nobody is looking at the shop. The windows are checked here
        // and not before the call, since the player may have closed them while it was under way.
        Instance().CurCumulativePayment = answer.TotalPrice;
        auto* const bar = Windows::Find<GUI_WindowTitleMenuBar>();
        if (!bar || !Windows::IsOpen("GUI_ShopWindow")) return;
        bar->SetCumulative_amount(true);
        bar->SetLabelCumulative_amount(answer.TotalPrice);
    });
}

// Rewards

static void AskForAlarmMails() {
    // Shared by the monthly bonus and the promotions, which fetch the mails of the Alarm category
    // after their own call has succeeded.
    SendHandle::SendGS_MAIL_INFO_REQ(0, EnumMailCategory::Alarm, 10);
}
void PaymentManager::RequestGiveMonthlyBonus() {
    Call<GiveMonthlyBonusResponse>("giveMonthlyInfo", GiveMonthlyBonusRequest{}, [](const auto& answer) {
        UpdateGemCount(answer.CurCoin);
        AskForAlarmMails();
    });
}
void PaymentManager::RequestGivePurchaseEventReward(const GivePurchaseEventPackageRewardRequest& step) {
    Call<GivePurchaseEventPackageRewardResponse>("GivePurchaseEventReward", step, [](const auto& answer) {
        PlayerMessage::Toast(Util::Text("SHOP_DP_REWARD_GET_NOTIFY"));
        UpdateGemCount(answer.CurCoin);
    });
}
// Works like the reward for a single step, but without the toast.
void PaymentManager::RequestGiveAllPurchaseEventReward(int eventType) {
    GiveAllPurchaseEventPackageRewardRequest request;
    request.EventType = eventType;
    Call<GiveAllPurchaseEventPackageRewardResponse>("GiveAllPurchaseEventReward", request,
                                                    [](const auto& answer) { UpdateGemCount(answer.CurCoin); });
}

// Knows three outcomes. Without an answer nothing happens, not even the callback. An answer that
// reports a failure runs just the callback. A success first shows its message and marks the mails,
// then runs the callback, which so finds the mails already flagged.
static engine::Routine Participate(PlatformPromotionRequest request, std::function<void()> callback) {
    WasCall<PlatformPromotionResponse> call("PromotionParticipation", std::move(request));
    co_await call.Send();
    if (!call.HasAnswer()) co_return;
    if (call) {
        Util::ShowPromotionMessage(call->status);
        // The flags are set before UI_MAIL_NEWMARK_RELOAD is raised, or the reload would miss the
        // new mails. A promotion without mails skips both the event and the request.
        for (const std::uint64_t mail : call->mailList)
            User::MailContainer().AddMailNewFlag(static_cast<std::int64_t>(mail), EnumMailCategory::Alarm);
        if (!call->mailList.empty()) {
            Raise(GameEvent::ID::UI_MAIL_NEWMARK_RELOAD);
            AskForAlarmMails();
        }
    }
    if (callback) callback();
}
// An account that isn't a number, such as "abc", is read as 0 and ends the method, as does a login
// in the background. The callback isn't run in these cases, so a caller must not rely on it to
// release anything.
void PaymentManager::PromotionParticipation(int promotionType, std::string coupon, std::function<void()> callback) {
    const std::string account = LocalData::AccountID;
    if (ParseNumber<std::int64_t>(account).value_or(0) == 0 || LoginMarks::IsSet(LoginMark::Background)) return;
    PlatformPromotionRequest request;
    request.PromotionType = promotionType;
    request.Mcc = ZQCorvaneSettings::MCC;
    request.Coupon = std::move(coupon);
    Instance().run(Participate(std::move(request), std::move(callback)));
}

// Banners

void PaymentManager::RequestShortcutBannerInfo() {
    Call<ShortcutBannerInfoResponse>("ShortcutBannerInfo", ShortcutBannerInfoRequest{}, [](const auto& answer) {
        Instance().ShortcutBannerInfos = answer.UserShortcutBannerInfos;
        // An empty answer still empties the stored list, but raises no event.
        if (answer.UserShortcutBannerInfos.empty()) return;
        Raise(GameEvent::ID::UI_SHORTCUT_BANNER_SUCCESS);
    });
}

// The banners for the event notice. The e-mail promotion is left out while the publisher has no page for it.
static std::vector<UserEventBannerInfo> BannersToNotice(bool showAllBanner) {
    const auto seen = TodayTimeChecker::ForNotices(User::UserID());
    std::vector<UserEventBannerInfo> banners;
    // Each banner is copied, because its click address may be replaced below and the stored
    // BannerInfos should keep the original.
    for (UserEventBannerInfo banner : PaymentManager::Instance().BannerInfos) {
        // showAllBanner brings back the banners already seen today, but not the advertisements.
        if (banner.BannerType == BannerType::ADVERTISEMENT || (!showAllBanner && seen.Contains(banner.BannerID)))
            continue;
        if (banner.BannerType == BannerType::CORVANE_EMAIL_PROMOTION_BANNER) {
            const auto& notices = PaymentManager::Instance().userCorvaneNoticeInfos.WebviewNoticeInfos;
            // The page is found by matching the notice's PromotionType with the type of the
            // banner, and its Url then becomes the target of the click.
            const auto notice = std::ranges::find(notices, banner.BannerType,
                                                  &Corvane::CorvaneNoticeInfos::WebviewNoticeInfo::PromotionType);
            if (notice == notices.end()) continue;
            banner.BannerInfo.m_nBanner_ClickURL = notice->Url;
        }
        banners.push_back(std::move(banner));
    }
    return banners;
}
// The mission named by the constant has to be a chapter mission that is finished or completed. A
// player who doesn't have it at all counts as too new.
static bool IsOldEnoughForNotices() {
    const auto mission = User::MissionContainer().GetMission(
        static_cast<std::uint64_t>(COMMON_CONST_INFO::CONST_EVENT_NOTICE_FIRST_EXPOSURE_CHAPTER_MISSION_KIND));
    return mission && mission->MissionType == EnumMissionType::CharpterMission &&
           (mission->State == EnumMissionState::MissionFinished ||
            mission->State == EnumMissionState::MissionCompleted);
}
// Answered can't be used here, because it drops an answer that reports a failure. Handlers passed
// to this routine must check ResultCode themselves, as the default one in GetEventBanner does.
static engine::Routine AskForBanners(PaymentManager::BannerAnswer then) {
    WasCall<EventBannerInfoResponse> call("EventBannerInfo", EventBannerInfoRequest{});
    co_await call.Send();
    if (call.HasAnswer()) then(*call);  // whatever its ResultCode
}
// Starts two requests that don't wait for each other: one for the publisher's notices, one for the
// banners. BannersToNotice works with the notices stored at the moment the banners arrive.
void PaymentManager::GetEventBanner(bool showAllBanner, BannerAnswer onSuccess, bool forceOpen) {
    if (S3URL::WasServerURL.empty()) return;  // this early, the platform isn't ready either
    Corvane::Common::RequestNoticeInfos([](const Corvane::Result& result, const Corvane::CorvaneNoticeInfos& notices) {
        // A failed request keeps the earlier notices, but the event is raised either way.
        if (result.Success) Instance().userCorvaneNoticeInfos = notices;
        Raise(CORVANE_NOTICES_CHANGED{});
    });
    // A handler given by the caller replaces this one entirely: BannerInfos is then not stored
    // here and no notice is queued.
    if (!onSuccess) {
        // Captures by copy, since the handler runs after GetEventBanner has returned.
        onSuccess = [=](const EventBannerInfoResponse& answer) {
            if (answer.ResultCode != ErrorCode::Success) return;
            Instance().BannerInfos = answer.UserEventBannerInfos;
            auto banners = BannersToNotice(showAllBanner);
            // A notice that is already waiting keeps a second one from being queued, even with
            // forceOpen. That flag lifts just the condition on the chapter mission.
            const bool isWaiting = SubSequentJobManager::Waiting<SubSequentJob_EventNotice>();
            if (banners.empty() || isWaiting || (!forceOpen && !IsOldEnoughForNotices())) return;
            SubSequentJobManager::Push(SubSequentJob_EventNotice{std::move(banners), forceOpen});
        };
    }
    Instance().run(AskForBanners(std::move(onSuccess)));
}

void PaymentManager::RequestPortraitUrl() {
    // Built by hand instead of through Call, which has no way to pass WasCaller::Anyone.
    WasCall<GetPortraitUrlResponse> call("GetPortaitUrl", GetPortraitUrlRequest{}, WasCaller::Anyone);
    Instance().run(Answered<GetPortraitUrlResponse>(std::move(call), [](const auto& answer) {
        // The address is held in two places, here and in LoadBillingType, and both have to be set
        // together.
        CustomPortraitManager::PortraitUrl = Instance().Settings.PortraitUrl = answer.PortraitUrl;
        Instance().Settings.PortraitImageUploadFolder = answer.PortraitImageUploadFolder;
    }));
}

// Loading parts of the shop anew. The player waits for all but the first.

void PaymentManager::Request_MailPackageInfo(int PackageKind) {
    // Adds the package to those already loaded, without clearing a group and without a ShopBlock.
    MailPackageInfoRequest request;
    request.CashPackKind = PackageKind;
    Call<MailPackageInfoResponse>("MailPackageInfo", request, [](const auto& answer) { SetPackageInfo(answer); });
}

// The block lives in this routine's frame, so it lasts until the answer has been handled. Starting
// Answered with run instead of awaiting it would end the block at once.
template <class Answer>
static engine::Routine Blocked(WasCall<Answer> call, std::function<void(const Answer&)> then) {
    const ShopBlock block;
    co_await Answered(std::move(call), std::move(then));
}
template <class Answer, class Request>
static void BlockedCall(const char* api, Request request, std::function<void(const Answer&)> then) {
    PaymentManager::Instance().run(Blocked(WasCall<Answer>(api, std::move(request)), std::move(then)));
}
// Clearing comes first so that offers that have ended disappear. If groups 3 and 5 are loaded anew
// and the answer has packages for 5 alone, group 3 ends up empty.
static void Replace(const std::vector<int>& groups, const PackageInfoResponse& packages) {
    for (const int group : groups) PaymentManager::PackageShop().Clear(group);
    PaymentManager::SetPackageInfo(packages);
}
// The tabs are stored first because GetTabInfoByKind searches the stored ones. If the selected tab
// isn't among them, its groups are unknown, so the packages are left alone and the case is logged.
static void ReplaceTab(const TabPackageInfoResponse& answer) {
    PaymentManager::SetTabInfo(answer.ShopTabInfos, answer.SelectTabKind);
    if (const ShopTabInfoEx* const tab = PaymentManager::GetTabInfoByKind(answer.SelectTabKind))
        return Replace(tab->_groups, answer);
    QDebug::LogError("RequestTabShopPackageInfoFail : SelectTab Null!!!");
}

void PaymentManager::RequestMonthlyInfo() {
    BlockedCall<ShopMonthlyInfoResponse>("MonthlyInfo", ShopMonthlyInfoRequest{}, [](const auto& answer) {
        SetTabInfo(answer.ShopTabInfos, answer.SelectTabKind);
        // Add alone would leave products in the list that are no longer offered.
        MonthlyShop().Clear();
        for (const UserMonthlyInfo& product : answer.Info1) MonthlyShop().Add(product, answer.ShopUrl);
        UpdateGemCount(answer.CurCoin);
    });
}
void PaymentManager::RequestShopPackageInfoByGroup(std::vector<int> groups) {
    GroupPackageInfoRequest request;
    request.Groups = std::move(groups);
    // Clears the groups named in the answer, which need not be the ones that were requested.
    BlockedCall<GroupPackageInfoResponse>("groupPackageInfo", std::move(request),
                                          [](const auto& answer) { Replace(answer.GroupCodes, answer); });
}
// Nothing is cleared here: the answer covers one subgroup, and clearing its group would drop the
// other subgroups too.
void PaymentManager::RequestShopPackageInfoBySubGroup(int group, int subGroup) {
    SubGroupPackageInfoRequest request;
    request.Group = group;
    request.SubGroup = subGroup;
    BlockedCall<SubGroupPackageInfoResponse>("subgroupPackageInfo", request,
                                             [](const auto& answer) { SetPackageInfo(answer); });
}
void PaymentManager::RequestShopPackageInfoByTabKind(int tabKind) {
    TabPackageInfoRequest request;
    request.SelectTabKind = tabKind;
    BlockedCall<TabPackageInfoResponse>("TabPackageInfo", request, &ReplaceTab);
}
// The caller knows a group but not its tab. ReplaceTab takes the tab's kind from the answer, so it
// serves this call and the one by tab kind alike.
void PaymentManager::RequestShopTabPackageInfoByGroup(int group) {
    TabPackageInfoByGroupRequest request;
    request.SelectGroup = group;
    BlockedCall<TabPackageInfoByGroupResponse>("TabPackageInfoByGroup", request, &ReplaceTab);
}

}  // namespace game
