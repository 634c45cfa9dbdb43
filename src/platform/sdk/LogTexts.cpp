// How the platform's records look in a log: without tokens, and without who the player is.
#include "core/text/Format.h"
#include "core/text/Text.h"
#include "platform/sdk/AndroidPermission.h"
#include "platform/sdk/Auth.h"
#include "platform/sdk/Billing.h"
#include "platform/sdk/CommonInfos.h"
#include "platform/sdk/IAA.h"
#include "platform/sdk/Message.h"
#include "platform/sdk/Recommend.h"
#include "platform/sdk/Referral.h"
#include "platform/sdk/User.h"

namespace game::Corvane {

std::string Result::ToString() const {
    return *Format("[Corvane.Result : Success{0}, errorCode={1}, getErrorMessage={2}", Success,
                   ErrorCode ? std::to_string(*ErrorCode) : "", ErrorMessage);
}

std::string Message::PushToken::ToString() const {
    constexpr const char* kTypes[] = {"FCM", "ADM", "APNS"};
    return *Format("[ PushToken: Type={0} ]", kTypes[static_cast<int>(Type)]);
}
std::string Message::AdPushInfo::ToString() const {
    return *Format("[ AdPushInfo: AdType={0}, PushStatus={1}, ChangedTime={2} ]", AdType,
                   PushStatus == PUSH_STATUS::PUSH_ON ? "PUSH_ON" : "PUSH_OFF", ChangedTime);
}

std::string Auth::ExistUser::ToString() const {
    constexpr std::pair<AuthType, const char*> kNames[] = {
        {AUTO_LOGIN, "AUTO_LOGIN"}, {GUEST, "GUEST"}, {EMAIL, "EMAIL"}, {FACEBOOK, "FACEBOOK"},
        {GOOGLE, "GOOGLE"},         {JOIN, "JOIN"},   {APPLE, "APPLE"}, {FB_GAMEROOM, "FB_GAMEROOM"},
        {GAMECENTER, "GAMECENTER"}, {VTC, "VTC"},
    };
    std::string text = "ExistUserAuthType Info:";
    for (const auto& [type, name] : kNames) {
        if (IsExistUser(type)) text.append(" ").append(name);
    }
    return text;
}
std::string Auth::PGSUserInfo::ToString() const {
    return *Format("[ CollectedLoginType = {0}, PGSInfoCollectDate = {1} ]", CollectedLoginType, PGSInfoCollectDate);
}
std::string Auth::PCCInfo::ToString() const {
    return "[ RegData = " + RegData + " ]";
}

std::string Device::ToString() const {
    return *Format("\n idx={0}\n deviceType={1}", Idx, DeviceType);
}
std::string Service::ToString() const {
    return *Format("\n serviceType={0}\n serviceCode={1}\n status={2}", ServiceType, ServiceCode, Status);
}
std::string Game::ToString() const {
    return *Format(
        "\n blocked={0}\n blockedDate={1}\n gameCode={2}\n quit={3}\n quitDate={4}\n lastLoginTime={5}\n "
        "deviceType={6}",
        Blocked, BlockedDate, GameCode, Quit, QuitDate, LastLoginTime, DeviceType);
}
std::string GameGradeInfo::ToString() const {
    return *Format("\n Grade={0}\n GradeName={1}", Grade, GradeName);
}
std::string GameGrade::ToString() const {
    std::string text = *Format("\n HasInfo={0}\n LastInfoRegData={1}", HasInfo, LastInfoRegData);
    for (const GameGradeInfo& grade : GameGradeInfos) text += grade.ToString();
    return text;
}
std::string GameUserGradeInfo::ToString() const {
    return *Format("\n Grade={0}\n GradeCode={1}\n GradeName={2}", Grade, GradeCode, GradeName);
}
std::string AdInformationPolicy::ToString() const {
    return *Format("[ AdInformationPolicy: GameName={0}, WithdrawalPosition={1}, AgreeDate={2} ]", GameName,
                   WithdrawalPosition, AgreeDate);
}
std::string JLocalUser::ToString() const {
    std::string text = *Format(
        "\n ----- User Info -----\n CountryCode={0}\n EmailCert={1}\n JoinType={2}\n JoinDate={3}\n Quit={4}\n "
        "QuitDate={5}\n Blocked={6}\n BlockedDate={7}\n PolicyAgree={8}\n PhoneCert={9}",
        CountryCode, EmailCert, JoinType, JoinDate, Quit, QuitDate, Blocked, BlockedDate, PolicyAgree, PhoneCert);
    const auto add = [&](std::string_view title, const auto& records) {
        text.append("\n ----- ").append(title).append(" Info -----");
        for (const auto& record : records) text += record.ToString();
    };
    add("Devices", Devices);
    add("Services", Services);
    add("Games", Games);
    if (GameGrade) text += GameGrade->ToString();
    add("Game User Grade", GameUserGradeInfos);
    if (AdInformationPolicy) text += "\n " + AdInformationPolicy->ToString();
    return text;
}

std::string Friend::ToString() const {
    return *Format("\n idx={0}\n relativeType={1}\n joinType={2}\n joinDate={3}\n regDate={4}", Idx, RelativeType,
                   JoinType, JoinDate, RegDate);
}
std::string CharacterInfo::ToString() const {
    return *Format("\n ServerID={0}\n Job={1}\n Level={2}", ServerID, Job, Level);
}

// Writes each value on a line of its own. `names` lists their names in the same order, separated by commas.
template <class... V>
static std::string Lines(std::string_view equals, std::string_view names, const V&... values) {
    const auto parts = Split(names, ',');
    std::string text;
    std::size_t next = 0;
    ((text.append("\n ").append(parts[next++]).append(equals) += *Format("{0}", values)), ...);
    return text;
}
static std::string Listed(const std::vector<std::string>& items) {
    std::string text;
    for (const std::string& item : items) text += item + ",";
    return text;
}
template <class Record>
static std::string AllOf(const std::vector<Record>& records, std::string_view after = "") {
    std::string text;
    for (const Record& record : records) text.append(record.ToString()).append(after);
    return text;
}

// Common services

std::string MaintenanceInfo::ToString() const {
    const bool isGame = MaintenanceType == Maintenance::GameMaintenance;
    return Lines(" = ", "Index,Title,Content,Url,MaintenanceType,StartDate,EndDate,PlatformCode,GameServers", Index,
                 Title, Content, Url, isGame ? "GameMaintenance" : "CorvaneMaintenance", StartDate, EndDate,
                 PlatformCode, Listed(GameServers));
}
std::string CorvanePolicyInfo::ToString() const {
    return Lines(" = ", "Order,PolicyType,Required,Url,Comment,Company,AgreePolicyed", Order, EnumName(Type), Required,
                 Url, Comment, Company, AgreePolicyed);
}
std::string CorvaneUserPolicyInfo::ToString() const {
    return Lines(" = ", "PolicyType,Required,AgreePolicyed", EnumName(Type), Required, AgreePolicyed);
}
std::string CorvaneNoticeInfos::CommonNoticeInfo::ToString() const {
    return Lines(" = ", "Frequency,FrequencyTime,Idx,Title,Url,Content,Platform,GameServers", Frequency, FrequencyTime,
                 Idx, Title, Url, Content, Platform, Listed(GameServers));
}
std::string CorvaneNoticeInfos::ImageNoticeInfo::ToString() const {
    return Lines(" = ",
                 "Frequency,FrequencyTime,Idx,Title,Url,IsTop,Rate,Platform,Order,CurrentTime,EndTime,GameServers",
                 Frequency, FrequencyTime, Idx, Title, Url, IsTop, Rate, Platform, Order, CurrentTime, EndTime,
                 Listed(GameServers));
}
std::string CorvaneNoticeInfos::BannerNoticeInfo::ToString() const {
    return Lines(" = ", "BannerPath,Idx,Title,Url,Platform,GameServers", BannerPath, Idx, Title, Url, Platform,
                 Listed(GameServers));
}
std::string CorvaneNoticeInfos::WebviewNoticeInfo::ToString() const {
    return Lines(" = ", "Idx,Url,PromotionType", Idx, Url, PromotionType);
}
std::string CorvaneNoticeInfos::ToString() const {
    return "\n commonNoticeInfos = " + AllOf(CommonNoticeInfos) + "\n imageNoticeInfos = " + AllOf(ImageNoticeInfos) +
           "\n bannerNoticeInfos = " + AllOf(BannerNoticeInfos) +
           "\n webviewNoticeInfos = " + AllOf(WebviewNoticeInfos);
}

// Adverts, permissions and purchases

std::string IAA::CorvaneRewardItem::ToString() const {
    return "\nCorvaneRewardItem Info \n" + Lines("=", "ItemID,Count", ItemID, Count);
}
std::string IAA::CorvaneRewardedAd::ToString() const {
    return "\n CorvaneRewardedAd Info \n" +
           Lines(" = ", "IAAType,TrackingID,CorvaneAdUnitID,AdNetworkAdUnitID,Reward ItemID,Reward Count", IAAType,
                 TrackingID, CorvaneAdUnitID, AdNetworkAdUnitID, RewardItem.ItemID, RewardItem.Count);
}
std::string AndroidPermission::CorvanePermission::ToString() const {
    return *Format("[CorvanePermission: PermissionName={0}, Status={1}]", PermissionName, EnumName(Status));
}
std::string AndroidPermission::CorvanePermissionResult::ToString() const {
    return *Format("[CorvanePermissionResult: Status={0}, Permissions={1}]", EnumName(PermissionStatus),
                   AllOf(Permissions, ", "));
}
std::string Billing::CorvaneInAppItem::ToString() const {
    return Lines(" =", "Title,ProductId,IconUrl,Price,OriginalPrice,Currency,Currency_symbol,DisplayPrice,Description",
                 Title, ProductId, IconUrl, Price, OriginalPrice, Currency, Currency_symbol, DisplayPrice, Description);
}
std::string Billing::ExternalPurchase::ToString() const {
    return Lines(" = ", "ExternalPurchaseType,ProductID,Itemtype", EnumName(ExternalPurchaseType), ProductID, Itemtype);
}
std::string Billing::SubscriptionInfo::ToString() const {
    return Lines(" =", "BillingType,ProductId,IsTrial,PurchaseTimeMs,ExpiresTimeMs", static_cast<int>(BillingType),
                 ProductId, IsTrial, PurchaseTimeMs, ExpiresTimeMs);
}
std::string Billing::PaymentInfo::ToString() const {
    return Lines(" =", "PaymentUrl", PaymentUrl.substr(0, PaymentUrl.find('?')));
}

// Recommendations and referrals

std::string Recommend::RequestParam::ToString() const {
    std::string text = "\n Scope = \n";
    for (const std::string& scope : ScopeList) text += scope + ", ";
    return text + "\n SimilarItemID = " + SimilarItemID + "\n";
}
std::string Recommend::RecommendItem::ToString() const {
    constexpr const char* kTypes[] = {"ALGORITHM", "STATISTIC", "ITEM"};
    const auto type = static_cast<std::size_t>(Type);
    return *Format("[ Type = {0}, ItemID = {1}, Rank={2}, MethodType = {3}, TrackingID = {4} ]",
                   type < std::size(kTypes) ? kTypes[type] : "", ItemID, Rank, MethodType, TrackingID);
}
std::string Recommend::UserPurchasePower::ToString() const {
    return Lines(" = ", "UpdateTimeKST,UpperPrice,LowerPrice", UpdateTimeKST, UpperPrice, LowerPrice);
}
std::string Referral::ReferralCode::ToString() const {
    return "[ ReferralCode ]";  // code and address both identify the player
}
std::string Referral::RegisterCodeInfo::ToString() const {
    return "[ RegisterCodeInfo ]";
}
std::string Referral::ReferralUserInfo::ToString() const {
    return *Format("[ IsValid = {0}, IsCellPhoneVerified = {1}, IsExchange = {2}, Type = {3} ]", IsValid,
                   IsCellPhoneVerified, IsExchange, Type);
}
std::string Referral::FriendsInfo::ToString() const {
    return *Format("[ IsExchange = {0} ]", IsExchange);
}
std::string Referral::AccountDetail::ToString() const {
    return *Format(
        "[ PointType = {0}, LogType = {1}, DetailType = {2}, CreditAmount = {3}, Type = {4}, GameCode = {5}, Timestamp "
        "= {6} ]",
        PointType, LogType, DetailType, CreditAmount, Type, GameCode, Timestamp);
}
std::string Referral::CreditHistory::ToString() const {
    return *Format("Total = {0}, IsNext = {1}, IsPrev = {2} \n AccountDetails\n", Total, IsNext, IsPrev) +
           AllOf(AccountDetails, "\n\n");
}
std::string Referral::CreditInfo::ToString() const {
    return *Format("[ Type = {0}, BalanceAmount = {1} ]", Type, BalanceAmount);
}
std::string Referral::PaycoUserInfo::ToString() const {
    return *Format("[ RestMileage = {0}, AvailableMileage = {1}, UpdatedDate = {2} ]", RestMileage, AvailableMileage,
                   UpdatedDate);
}
std::string Referral::PaycoPointInfo::ToString() const {
    return *Format("[ CreditBalance = {0}, PaycoPoint = {1} ]", CreditBalance, PaycoPoint);
}

}  // namespace game::Corvane
