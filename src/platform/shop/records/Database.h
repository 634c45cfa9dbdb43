// Rows from the database behind the web application server, each named after the query that returns it.
#pragma once
#include "platform/shop/WasRecord.h"

namespace game {

struct AuthServerListGet {
    std::string IP;
    int Port = 0;
    JSON_RECORD(IP, Port)
};
// The outcome is spelled result here, Result in BillingPaymentStatusSetResultSet and RESULT in
// MailUpdateEach. JSON uses the members' names, so the spellings can't be made alike.
struct BillingCoinSetResultSet {
    int result = 0;
    std::int64_t BillingID = 0;
    int Count_After = 0;
    JSON_RECORD(result, BillingID, Count_After)
};
struct BillingPaymentDeleteResult {
    int result = 0;
    JSON_RECORD(result)
};
// It has the same members as BillingCoinSetResultSet, but stays a type of its own because each row
// is named after its query.
struct BillingPaymentKeySetResultSet {
    int result = 0;
    std::int64_t BillingID = 0;
    int Count_After = 0;
    JSON_RECORD(result, BillingID, Count_After)
};
struct BillingPaymentStatusSetResultSet {
    int Result = 0, PaymentStatus = 0;
    JSON_RECORD(Result, PaymentStatus)
};
// Five of the members also occur in CouponInfo, but in another order, and ItemKind is an int here
// and 64 bits wide there. The two records can't replace each other.
struct CouponAddLogSet {
    std::int64_t UserID = 0;
    int ServerID = 0;
    std::int64_t UniqueID = 0;
    std::int16_t isActive = 0;
    int ItemKind = 0;
    DateTime BeginTime, EndTime;
    int DiscountRate = 0;
    JSON_RECORD(UserID, ServerID, UniqueID, isActive, ItemKind, BeginTime, EndTime, DiscountRate)
};
// One wide row whose layout depends on position: 14 members come first, then the 28 numbers P0 to
// P27, then the 10 texts C0 to C9. Counted from 0, P0 is therefore member 14 and C0 is member 42,
// and the list in JSON_RECORD has to keep this order.
struct DB_Log {
    std::int64_t Reason = 0, Command = 0, WorldID = 0, CountryID = 0, SN = 0, UserID = 0;
    std::string UserName, UserName_Target;
    std::int64_t UserLevel = 0, CharLevel = 0, UserMoney_Before = 0, UserMoney_Amount = 0, UserMoney_After = 0;
    // Kept as text, unlike the DateTime members of other rows, so reading the row doesn't
    // interpret the date.
    std::string LogDate_Svr;
    std::int64_t P0 = 0, P1 = 0, P2 = 0, P3 = 0, P4 = 0, P5 = 0, P6 = 0, P7 = 0, P8 = 0, P9 = 0, P10 = 0, P11 = 0,
                 P12 = 0, P13 = 0, P14 = 0, P15 = 0, P16 = 0, P17 = 0, P18 = 0, P19 = 0, P20 = 0, P21 = 0, P22 = 0,
                 P23 = 0, P24 = 0, P25 = 0, P26 = 0, P27 = 0;
    std::string C0, C1, C2, C3, C4, C5, C6, C7, C8, C9;
    JSON_RECORD(Reason, Command, WorldID, CountryID, SN, UserID, UserName, UserName_Target, UserLevel, CharLevel,
                UserMoney_Before, UserMoney_Amount, UserMoney_After, LogDate_Svr, P0, P1, P2, P3, P4, P5, P6, P7, P8,
                P9, P10, P11, P12, P13, P14, P15, P16, P17, P18, P19, P20, P21, P22, P23, P24, P25, P26, P27, C0, C1,
                C2, C3, C4, C5, C6, C7, C8, C9)
};
// Holds two separate counts for one item, one of them limited to the event.
// ExPurchaseInAppGetResultSet makes the same distinction.
struct EventPackageCountInfo {
    int ItemKind = 0, DuringEventPackageCount = 0, PurchaseCount = 0;
    JSON_RECORD(ItemKind, DuringEventPackageCount, PurchaseCount)
};
struct EventPackageTable {
    int PackageKind = 0, LimitCnt = 0, BonusCnt = 0;
    DateTime BeginTime, EndTime;
    JSON_RECORD(PackageKind, LimitCnt, BonusCnt, BeginTime, EndTime)
};
// CoolTime is a 64-bit number here but a DateTime in PurchaseInappGet, so the two can't be
// compared directly.
struct PurchaseInAppGetResultSet {
    int PackageKind = 0, PurchaseCount = 0;
    std::int64_t CoolTime = 0;
    JSON_RECORD(PackageKind, PurchaseCount, CoolTime)
};
// The count during the event is numbered after the three inherited members, so the base can't grow
// without moving it.
struct ExPurchaseInAppGetResultSet : PurchaseInAppGetResultSet {
    int DuringEventPurchaseCount = 0;
    JSON_RECORD_AFTER(PurchaseInAppGetResultSet, DuringEventPurchaseCount)
};
// ServerID is 64 bits wide here, while WasRequest carries 16-bit ids. Birthday is a plain number,
// not a DateTime.
struct ServerListGet {
    std::int64_t ServerID = 0;
    std::string IP;
    int Port = 0, Status = 0, National = 0;
    std::string DataBasePrivateIP;
    std::int64_t Birthday = 0;
    std::string PublicIP;
    std::uint8_t LeadServer = 0;
    JSON_RECORD(ServerID, IP, Port, Status, National, DataBasePrivateIP, Birthday, PublicIP, LeadServer)
};
// Adds a calculation but no members, so it is read exactly like ServerListGet.
struct ExServerListGet : ServerListGet {
    int GetServerMaturity(DateTime time) const;  // whole days since the start of its first day
};
// The odd spellings, CurrntCnt among them, are part of the server's format and have to stay.
struct GameUserCustomizedShopBuyInfoSetResuletSet {
    int result = 0;
    std::int64_t PurchaseID = 0;
    int CurrntCnt = 0, UserLevel = 0;
    JSON_RECORD(result, PurchaseID, CurrntCnt, UserLevel)
};
struct GuildMemberGet {
    std::int64_t MemberID = 0;
    int Language = 0;
    JSON_RECORD(MemberID, Language)
};
struct HeroInfoGet {
    int HeroKind = 0, Rank = 0, SubRank = 0;
    JSON_RECORD(HeroKind, Rank, SubRank)
};
struct ItemRewardAdd {
    // Within this struct the name hides the enum ErrorCode. The member is a plain int, so it can
    // hold numbers that the enum doesn't list.
    int ErrorCode = 0;
    JSON_RECORD(ErrorCode)
};
struct MailUpdateEach {
    int RESULT = 0;
    JSON_RECORD(RESULT)
};
struct MonthlyItemInfoGet {
    int MonthlyKind = 0, Day = 0;
    std::string Value;
    JSON_RECORD(MonthlyKind, Day, Value)
};
// StartTime and EndTime are 64-bit numbers here, whereas EventPackageTable and CouponAddLogSet
// have DateTime members for their periods.
struct PurchaseMonthlyInfo {
    int ShopMonthlyKind = 0, ShopMonthlyGroup = 0;
    std::int64_t StartTime = 0, EndTime = 0;
    int RemainDay = 0, PurchaseCount = 0;
    JSON_RECORD(ShopMonthlyKind, ShopMonthlyGroup, StartTime, EndTime, RemainDay, PurchaseCount)
};
struct RewardMonthlyInfo {
    int ShopMonthlyKind = 0, RewardDay = 0;
    JSON_RECORD(ShopMonthlyKind, RewardDay)
};
// Joins one purchase with the rewards belonging to it. A reward that can't be read is skipped, so
// the size of RewardInfo may be below the number of rows sent.
struct MonthlyListGet {
    int Result = 0;
    PurchaseMonthlyInfo PurchaseInfo;
    WasList<RewardMonthlyInfo> RewardInfo;
    JSON_RECORD(Result, PurchaseInfo, RewardInfo)
};
struct MonthlyRewardPurchase {
    int Result = 0;
    std::int64_t PurchaseID = 0;
    JSON_RECORD(Result, PurchaseID)
};
struct PackagePriceLimitInfoIsleLevel {
    int IsleLevel = 0, PackageKind = 0;
    JSON_RECORD(IsleLevel, PackageKind)
};
struct PayingLvStandardDay {
    std::int64_t StandardDay = 0;
    JSON_RECORD(StandardDay)
};
// Both flags are bytes rather than bool, so they take numbers from 0 to 255. RewardItems stays
// unparsed text.
struct PurchaseEventRewardGet {
    std::int64_t UID = 0;
    int PackageKind = 0, RewardKind = 0, GoalValue = 0;
    std::string RewardItems;
    std::uint8_t RewardFlag = 0, FinalRewardFlag = 0;
    int EventType = 0;
    JSON_RECORD(UID, PackageKind, RewardKind, GoalValue, RewardItems, RewardFlag, FinalRewardFlag, EventType)
};
struct PurchaseInappGet {
    int ItemKind = 0;
    DateTime CoolTime;
    JSON_RECORD(ItemKind, CoolTime)
};
// Differs from PurchaseInappGet only in which date it brings, and in JSON that date's name is what
// sets the rows apart.
struct PurchaseInappTotalGet {
    int ItemKind = 0;
    DateTime RegDate;
    JSON_RECORD(ItemKind, RegDate)
};
struct RuckyBoxItemCount {
    int ItemCount = 0;
    JSON_RECORD(ItemCount)
};
// Like RuckyBoxItemCount it brings a single number, but under the name Cnt.
struct RuckyBoxNotiFiagCount {
    int Cnt = 0;
    JSON_RECORD(Cnt)
};
// The balance afterwards comes with the amounts used, split into two kinds of coins. All three are
// 64 bits wide, unlike the int Count_After of BillingCoinSetResultSet.
struct UseCoin {
    int Result = 0;
    std::int64_t Coin_After = 0, VC_Coin_Use = 0, Free_Coin_Use = 0;
    JSON_RECORD(Result, Coin_After, VC_Coin_Use, Free_Coin_Use)
};
struct UserCustomizedShopTable {
    int OrderNum = 0, PackageKind = 0;
    JSON_RECORD(OrderNum, PackageKind)
};
struct UserShopPointReservedSet {
    int result = 0;
    JSON_RECORD(result)
};
struct UserShopPointSub {
    int result = 0;
    std::int64_t UsedPoint = 0;
    JSON_RECORD(result, UsedPoint)
};
// Each row pairs one server with one address, so several addresses for a server take several rows.
struct WhiteIPList {
    std::int64_t ServerID = 0;
    std::string IP;
    JSON_RECORD(ServerID, IP)
};

}  // namespace game
