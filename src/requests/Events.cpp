#include "requests/Events.h"

#include "net/NetGame.h"
#include "net/request/GS_ADVERTISE.h"
#include "net/request/GS_BATTLE.h"
#include "net/request/GS_EXCHANGE.h"
#include "net/request/GS_GACHA.h"
#include "net/request/GS_PASS.h"
#include "net/request/GS_POINT.h"
#include "net/request/GS_SEASON.h"
#include "net/request/GS_TRIGGEREVENT.h"

namespace game {

bool SendHandle::SendGS_ADVERTISE_REFRESH_REQ() {
    return Send(request::GS_ADVERTISE_REFRESH_REQ{});
}
bool SendHandle::SendGS_ADVERTISE_REWARD_NEWMARK_REQ(std::int64_t confirmDataID) {
    return Send(request::GS_ADVERTISE_REWARD_NEWMARK_REQ{.ConfirmedID = confirmDataID});
}
bool SendHandle::SendGS_EXCHANGE_REQ(std::int64_t eventDatabaseID, std::int32_t resourceKind, std::int32_t count) {
    return Send(
        request::GS_EXCHANGE_REQ{.DatabaseID = eventDatabaseID, .ExChangResourceType = resourceKind, .Count = count});
}
bool SendHandle::SendGS_POINT_REWARD_REQ(std::int32_t kind, std::int32_t groupId, std::int32_t serialID) {
    return Send(request::GS_POINT_REWARD_REQ{.KIND = kind, .RewardGroup = groupId, .SerialID = serialID});
}
bool SendHandle::SendGS_POINT_REWARD_ALL_REQ(std::int32_t kind, std::int32_t groupId) {
    return Send(request::GS_POINT_REWARD_ALL_REQ{.KIND = kind, .RewardGroup = groupId});
}
bool SendHandle::SendGS_POINT_BONUS_REWARD_REQ(std::int32_t kind, std::int32_t groupId, std::int32_t serialID,
                                               std::int32_t stepPoint) {
    return Send(request::GS_POINT_BONUS_REWARD_REQ{
        .KIND = kind, .RewardGroup = groupId, .SerialID = serialID, .StepPoint = stepPoint});
}
bool SendHandle::SendGS_PASS_EXP_PURCHASE_REQ(std::int32_t missionKIND, std::int32_t purchaseEXP) {
    return Send(request::GS_PASS_EXP_PURCHASE_REQ{.MissionKIND = missionKIND, .PurchaseExp = purchaseEXP});
}
bool SendHandle::SendGS_PASS_REWARD_REQ(std::int64_t contentID, std::int32_t passTire, bool isPremium) {
    return Send(request::GS_PASS_REWARD_REQ{.ContentID = contentID, .PassTier = passTire, .IsPremium = isPremium});
}
bool SendHandle::SendGS_PASS_REWARD_ALL_REQ(const ObjID& eventID) {
    return Send(request::GS_PASS_REWARD_ALL_REQ{.EventID = eventID});
}
bool SendHandle::SendGS_BATTLE_PASS_REWARD_ALL_REQ(const ObjID& eventID) {
    return Send(request::GS_BATTLE_PASS_REWARD_ALL_REQ{.EventID = eventID});
}
bool SendHandle::SendGS_SEASON_PASS_REWARD_ALL_REQ(const ObjID& eventID, std::int32_t season) {
    return Send(request::GS_SEASON_PASS_REWARD_ALL_REQ{.EventID = eventID, .Season = season});
}
bool SendHandle::SendGS_SEASON_PASS_TIER_PURCHASE_REQ(std::int32_t tierCount) {
    return Send(request::GS_SEASON_PASS_TIER_PURCHASE_REQ{.TierCount = tierCount});
}
bool SendHandle::SendGS_GACHA_TICKET_PURCHASE_REQ(std::int64_t gachaKind, std::int64_t productKind) {
    return Send(request::GS_GACHA_TICKET_PURCHASE_REQ{.GachaKIND = gachaKind, .ProductKind = productKind});
}
bool SendHandle::SendGS_TRIGGEREVENT_REWARD_REQ(const ObjID& id) {
    return Send(request::GS_TRIGGEREVENT_REWARD_REQ{.TriggerEvent = id});
}

}  // namespace game
