// What is offered beside the ordinary packages.
#pragma once
#include "platform/shop/WasRecord.h"

namespace game {

struct LimitProductInfoEx {  // limited in time and in number, for each player and for the whole server
    int PackageKind = 0, UserLimitPurchaseCount = 0, ServerLimitPurchaseCount = 0, ServerNowCount = 0;
    DateTime StartTime_UTC, EndTime_UTC;
    std::string JsonParams;
    int StartServerDay_Min = 0, StartServerDay_Max = 0;
    JSON_RECORD(PackageKind, UserLimitPurchaseCount, ServerLimitPurchaseCount, ServerNowCount, StartTime_UTC,
                EndTime_UTC, JsonParams, StartServerDay_Min, StartServerDay_Max)
};
struct ProductGuideInfoEx {  // suggests packages in a window
    int Kind = 0, UI_Kind = 0, HeroUnique = 0;
    std::string ProductKinds, NotiText;
    std::vector<int> listProductKind;
    std::vector<std::string> listNotiText;
    void Build();  // fills both lists
    JSON_RECORD(Kind, UI_Kind, HeroUnique, ProductKinds, NotiText, listProductKind, listNotiText)
};
struct UserKPIFlashSaleInfoGet {
    int EventID = 0, ProductKind = 0;
    DateTime SalesTime_UTC;
    int Duration = 0, PurchaseCount = 0, PurchaseLimitCount = 0;
    JSON_RECORD(EventID, ProductKind, SalesTime_UTC, Duration, PurchaseCount, PurchaseLimitCount)
};
struct FlashSaleRequirement {
    std::int16_t Group = 0;
    int SubKind = 0, Kind = 0;
    std::string Requirements;
    int ProductKind = 0, Duration = 0, CoolTime = 0;
    std::int16_t Rate = 0, UIType = 0;
    DateTime BeginTime, EndTime;
    JSON_RECORD(Group, SubKind, Kind, Requirements, ProductKind, Duration, CoolTime, Rate, UIType, BeginTime, EndTime)
};

}  // namespace game
