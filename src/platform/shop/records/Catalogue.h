// The calls that fill the shop.
#pragma once
#include "core/Enums.h"
#include "platform/shop/records/Banners.h"
#include "platform/shop/records/CouponInfo.h"
#include "platform/shop/records/Monthly.h"
#include "platform/shop/records/Offers.h"
#include "platform/shop/records/Packages.h"
#include "platform/shop/records/Tabs.h"

namespace game {

// An empty type of its own gives the request its class name in JSON, as with the other requests
// here that add nothing.
struct ShopBillingTypeRequest : WasRequest {};
// WasCallBase looks up flags called KeepAliveEnable and UseBson in the PaymentManager's settings:
// the first adds headers to each request, the second lets WasCall::Packed choose the binary form.
// Both are off by default here.
struct ShopBillingTypeResponse : WasResponse {  // how the shop works
    bool CorvaneBillingEnable = false, MultiPurchaseEnable = false, ShowTotalPriceEnable = false,
         KeepAliveEnable = false;
    std::string PortraitUrl, PortraitImageUploadFolder;
    bool UseBson = false;
    JSON_RECORD_AFTER(WasResponse, CorvaneBillingEnable, MultiPurchaseEnable, ShowTotalPriceEnable, KeepAliveEnable,
                      PortraitUrl, PortraitImageUploadFolder, UseBson)
};
struct ShopPackageInfoRequest : WasRequest {
    int Region = 0;
    JSON_RECORD_AFTER(WasRequest, Region)
};
// A product that can't be read is left out of Info, so the list may be shorter than the one the
// server sent.
struct ShopPackageInfoResponse : WasResponse {
    bool RealModePurchase = false;
    WasList<MarketProductInfo> Info;
    JSON_RECORD_AFTER(WasResponse, RealModePurchase, Info)
};
// Loading some of the packages anew.
struct GroupPackageInfoRequest : WasRequest {
    std::vector<int> Groups;
    JSON_RECORD_AFTER(WasRequest, Groups)
};
// The two members come after all those of PackageInfoResponse. A member added to that base, even
// at its end, moves their numbers in MessagePack, and the same goes for every answer here that
// extends it.
struct GroupPackageInfoResponse : PackageInfoResponse {
    bool IsShowSpecialPackageIcon = false;
    std::vector<int> GroupCodes;
    JSON_RECORD_AFTER(PackageInfoResponse, IsShowSpecialPackageIcon, GroupCodes)
};
// Names a single subgroup within one group, where GroupPackageInfoRequest takes a list of whole
// groups.
struct SubGroupPackageInfoRequest : WasRequest {
    int Group = 0, SubGroup = 0;
    JSON_RECORD_AFTER(WasRequest, Group, SubGroup)
};
struct SubGroupPackageInfoResponse : PackageInfoResponse {};
struct TabPackageInfoRequest : WasRequest {
    int SelectTabKind = 0;
    JSON_RECORD_AFTER(WasRequest, SelectTabKind)
};
// SelectTabKind is in both the request and the answer, so the packages can be matched to their tab
// without the request at hand.
struct TabPackageInfoResponse : PackageInfoResponse {
    bool IsShowSpecialPackageIcon = false;
    int SelectTabKind = 0;
    WasList<ShopTabInfoEx> ShopTabInfos;
    JSON_RECORD_AFTER(PackageInfoResponse, IsShowSpecialPackageIcon, SelectTabKind, ShopTabInfos)
};
struct TabPackageInfoByGroupRequest : WasRequest {
    int SelectGroup = 0;
    JSON_RECORD_AFTER(WasRequest, SelectGroup)
};
// Asked for by group instead of by tab, but the answer has the same members, so a change to
// TabPackageInfoResponse reaches both calls.
struct TabPackageInfoByGroupResponse : TabPackageInfoResponse {};
struct PopupStoreRequest : WasRequest {
    int Group = 0;
    JSON_RECORD_AFTER(WasRequest, Group)
};
struct PopupStoreResponse : PackageInfoResponse {};

// The whole shop at once.
struct BackgroundLoadingRequest : WasRequest {
    bool ForceReload = false;
    // Unless the caller narrows it, all product types are asked for.
    ProductType productType = ProductType::ALL;
    // The kJsonType below replaces the type's own name when WasCall writes JSON. The binary form
    // carries no class name, so there it plays no part.
    JSON_RECORD_AFTER(WasRequest, ForceReload, productType)
    static constexpr std::string_view kJsonType = "JsonBackgroundLoadingRequest";
};
// Each part is a WasList, so one unreadable tab, banner or coupon is dropped without losing the
// rest of the shop.
struct BackgroundLoadingResponse : PackageInfoResponse {
    WasList<ShopTabInfoEx> ShopTabInfos;
    WasList<UserMonthlyInfo> MonthlyInfo;
    WasList<UserEventBannerInfo> UserEventBannerInfos;
    WasList<ProductGuideInfoEx> ProductGuideInfos;
    WasList<CouponInfo> CouponInfos;
    // WasRequest has an optional member of the same name, in which a later request can send such a
    // hash along.
    std::string ProductListHashCode;
    bool UseBson = false;
    // Both lists have the same element type, so swapping them would compile and go unnoticed; in
    // MessagePack only their order tells them apart.
    WasList<LimitProductInfoEx> LimitProductInfos, NotStartLimitProductInfos;
    JSON_RECORD_AFTER(PackageInfoResponse, ShopTabInfos, MonthlyInfo, UserEventBannerInfos, ProductGuideInfos,
                      CouponInfos, ProductListHashCode, UseBson, LimitProductInfos, NotStartLimitProductInfos)
};

}  // namespace game
