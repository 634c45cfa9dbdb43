// Rules under which packages are sold: more units, a limit, a track of rewards.
#pragma once
#include "platform/shop/WasRecord.h"

namespace game {

// The values count up from PLUS_N, which is 0, to ROULETTE_PURCHASE_EVENT, which is 15. One
// inserted in between would renumber all that follow it up to there.
struct EventPackageType {
    enum : int {
        PLUS_N,
        DURING_N,
        SHOW_TIME,
        DURING_PLUS_N,
        PURCHASE_HISTORY_RESTART,
        PURCHASE_PAYBACK,
        PURCHASE_BONUS,
        PURCHASE_PAYBACK_LIFE_CYCLE,
        PURCHASE_BONUS_LIFE_CYCLE,
        NEW_NOTIFY,
        PRESENT_PACKAGE_EVENT,
        PERIOD_PURCHASE_EVENT,
        PERIOD_SELLING_EVENT,
        FIRST_PURCHASE_GEM,
        WEEK_PURCHASE_EVENT,
        ROULETTE_PURCHASE_EVENT,
        // From here on the numbers are explicit. A new value placed right after this one without a
        // number would become 997, not 16.
        LIMIT_PURCHASE_STORE = 996,
        VISIBLE_SETTING = 999
    };
};
struct ExPurchaseEvent {  // one step of a track of rewards
    int RewardKind = 0, GoalValue = 0;
    std::string RewardItems;
    std::uint8_t FinalRewardFlag = 0;
    int EffectFlag = 0;
    std::string Items;
    JSON_RECORD(RewardKind, GoalValue, RewardItems, FinalRewardFlag, EffectFlag, Items)
};
// Wraps a step, which is the same for everybody, together with how far this player has come with
// it.
struct UserPurchaseEvent {
    ExPurchaseEvent PurchaseEvent;
    bool CanReward = false;
    int CanRewardCount = 0, TotalUserPoint = 0;
    JSON_RECORD(PurchaseEvent, CanReward, CanRewardCount, TotalUserPoint)
};
// ExEventPackageInfo continues the numbering after these 21 members. Adding one even at the end
// here would shift its four in MessagePack.
struct EventPackageInfo {
    // EventType holds a value of EventPackageType as an int. Its default of 0 equals PLUS_N, so an
    // unset type can't be told from that rule.
    int PackageKind = 0, EventType = 0, LimitCnt = 0, BonusCnt = 0, OrderNo = 0;
    DateTime BeginTime, EndTime;
    int PurchaseLimitCnt = 0, PurchaseEventKind = 0, AdditionalDay = 0, LifeCycle_StartDay = 0, LifeCycle_EndDay = 0;
    // Arrives as a text within the record, so reading the record doesn't check what is inside.
    std::string JsonParams;
    int LifeCycle_EventPeriod = 0, LifeCycle_RepeatTerm = 0;
    std::int16_t IsLoop = 0;
    int SpecialEventKind = 0, PresentPackageKind = 0, StartServerDay_Min = 0, StartServerDay_Max = 0,
        TotalLimitKind = 0;
    JSON_RECORD(PackageKind, EventType, LimitCnt, BonusCnt, OrderNo, BeginTime, EndTime, PurchaseLimitCnt,
                PurchaseEventKind, AdditionalDay, LifeCycle_StartDay, LifeCycle_EndDay, JsonParams,
                LifeCycle_EventPeriod, LifeCycle_RepeatTerm, IsLoop, SpecialEventKind, PresentPackageKind,
                StartServerDay_Min, StartServerDay_Max, TotalLimitKind)
};
struct ExEventPackageInfo : EventPackageInfo {  // with what the player has bought
    int DuringEventPurchaseCnt = 0;
    // A step that can't be read is left out, so a position in this list isn't a reliable step
    // number. RewardKind and GoalValue travel with each step.
    WasList<UserPurchaseEvent> PurchaseEventInfo;
    std::string SpriteImageKey;
    int TotalLimitCount = 0;
    JSON_RECORD_AFTER(EventPackageInfo, DuringEventPurchaseCnt, PurchaseEventInfo, SpriteImageKey, TotalLimitCount)
};

}  // namespace game
