// Calls besides those for packages: bonuses, rewards for purchases, and the total that the player has paid.
#pragma once
#include "platform/shop/records/Monthly.h"
#include "platform/shop/records/Packages.h"
#include "platform/shop/records/Tabs.h"

namespace game {

// Defines the calls for monthly products, event rewards, the total paid and packages sent by mail.
// Requests that add no fields rely on what WasRequest holds. Calls that change or show packages
// answer with a PackageInfoResponse, so one handler can take in the new package data.
struct ShopMonthlyInfoRequest : WasRequest {};
struct ShopMonthlyInfoResponse : WasResponse {
    WasList<UserMonthlyInfo> Info1;
    std::string ShopUrl;
    WasList<ShopTabInfoEx> ShopTabInfos;
    // A single kind beside the list of tabs, 0 unless the server sets it.
    int SelectTabKind = 0;
    JSON_RECORD_AFTER(WasResponse, Info1, ShopUrl, ShopTabInfos, SelectTabKind)
};
struct GiveMonthlyBonusRequest : WasRequest {};
struct GiveMonthlyBonusResponse : WasResponse {
    std::vector<std::uint64_t> mailList;
    JSON_RECORD_AFTER(WasResponse, mailList)
};

// The step is named by its GoalValue and RewardKind, the track by PackageKind and EventType.
struct GivePurchaseEventPackageRewardRequest : WasRequest {  // asks for the reward of one step of a track
    int PackageKind = 0, RewardKind = 0, GoalValue = 0;
    std::uint8_t FinalFlag = 0;
    int EventType = 0;
    JSON_RECORD_AFTER(WasRequest, PackageKind, RewardKind, GoalValue, FinalFlag, EventType)
};
struct GivePurchaseEventPackageRewardResponse : PackageInfoResponse {};
// Has no goal or reward kind, because it asks for the whole track at once.
struct GiveAllPurchaseEventPackageRewardRequest : WasRequest {
    int PackageKind = 0, EventType = 0;
    JSON_RECORD_AFTER(WasRequest, PackageKind, EventType)
};
struct GiveAllPurchaseEventPackageRewardResponse : PackageInfoResponse {};
struct CumulativePaymentRequest : WasRequest {};
struct CumulativePaymentResponse : WasResponse {
    // 64 bits wide, while single prices are int: a sum can outgrow an int.
    std::int64_t TotalPrice = 0;
    JSON_RECORD_AFTER(WasResponse, TotalPrice)
};

struct MailPackageInfoRequest : WasRequest {
    int CashPackKind = 0;
    JSON_RECORD_AFTER(WasRequest, CashPackKind)
};
struct MailPackageInfoResponse : PackageInfoResponse {};

}  // namespace game
