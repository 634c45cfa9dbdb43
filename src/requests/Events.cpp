/*
 * Builds the requests for advertisement rewards, exchanges, points, passes, gacha and trigger
 * events and hands them to Send, whose result the caller gets. Advertisement rewards take a longer
 * path: a general function picks the specific one by type, and that one records the advertisement
 * in LocalData before it sends its request. A gacha draw works the other way round and changes
 * client state only after a successful send. The remaining functions just copy their arguments
 * into the request's fields.
 */
#include "requests/Events.h"

#include "core/ObjID.h"
#include "data/local/LocalData.h"
#include "model/User.h"
#include "model/heroes/HeroContainer.h"
#include "net/NetGame.h"
#include "net/request/GS_ADVERTISE.h"
#include "net/request/GS_BATTLE.h"
#include "net/request/GS_EXCHANGE.h"
#include "net/request/GS_GACHA.h"
#include "net/request/GS_PASS.h"
#include "net/request/GS_POINT.h"
#include "net/request/GS_SEASON.h"
#include "net/request/GS_TRIGGEREVENT.h"
#include "story/cutscenes/CutSceneManager.h"

namespace game {

bool SendHandle::SendGS_ADVERTISE_REFRESH_REQ() {
    return Send(request::GS_ADVERTISE_REFRESH_REQ{});
}

// Each reward function calls this before Send, so the record is made even if the send then fails.
// Ids that an advertisement type doesn't have are passed on as 0.
static void Note(std::int32_t command, EnumAdvertiseType type, std::int64_t kind, std::int64_t ownerContentID = 0,
                 std::int64_t subContentID = 0) {
    LocalData::SetAdInfo(command, static_cast<int>(type), kind, ownerContentID, subContentID);
}
// The two content ids change their meaning with the type. subContentID is a task for Accelerator,
// a mission for ChapterMissionReward and a yes or no for SpecialReward; the other types ignore it.
// A new type needs its own case here, or its requests are dropped.
bool SendHandle::SendGS_ADVERTISE_REQ(std::int32_t command, EnumAdvertiseType type, std::int64_t kind,
                                      std::int64_t ownerContentID, std::int64_t subContentID, enumAdViewType viewType) {
    // Only DailyReward passes on the caller's viewType. The other types get this fixed value or
    // have no such field in their request.
    constexpr auto kAnyView = enumAdViewType::ADXType;
    switch (type) {
        case EnumAdvertiseType::DailyReward:
            return SendGS_ADVERTISE_REWARD_REQ(command, kind, viewType);
        case EnumAdvertiseType::Accelerator:
            return SendGS_ADVERTISE_ACCEL_REWARD_REQ(command, kind, ownerContentID, subContentID, kAnyView);
        case EnumAdvertiseType::HaviorPoint:
        case EnumAdvertiseType::SniperBullet:
            // Two types share this request, so the type goes along to tell them apart. The same is
            // true of the double reward below.
            return SendGS_ADVERTISE_ITEM_REWARD_REQ(command, type, kind, ownerContentID);
        case EnumAdvertiseType::FirstKillReward:
        case EnumAdvertiseType::ResourceBuildingReward:
            return SendGS_ADVERTISE_DOUBLE_REWARD_REQ(command, type, kind, ownerContentID);
        case EnumAdvertiseType::ChapterMissionReward:
            // The caller's kind is left out on purpose of the signature: the function called
            // derives it from the mission id in subContentID.
            return SendGS_ADVERTISE_MISSION_REWARD_REQ(command, ownerContentID, subContentID, kAnyView);
        case EnumAdvertiseType::SpecialReward:
            // The number becomes a flag: 5 gives true, while 0 and -1 give false.
            return SendGS_ADVERTISE_LIMITED_REWARD_REQ(command, kind, ownerContentID, subContentID > 0, kAnyView);
        default:
            // For other types nothing is recorded and nothing is sent.
            return false;
    }
}
bool SendHandle::SendGS_ADVERTISE_REWARD_REQ(std::int32_t command, std::int64_t kind, enumAdViewType viewType) {
    // A daily reward belongs to no content, so both ids are recorded as 0.
    Note(command, EnumAdvertiseType::DailyReward, kind);
    return Send(request::GS_ADVERTISE_REWARD_REQ{
        .Command = command, .KIND = kind, .AdViewType = static_cast<std::int32_t>(viewType)});
}
bool SendHandle::SendGS_ADVERTISE_ITEM_REWARD_REQ(std::int32_t command, EnumAdvertiseType type, std::int64_t kind,
                                                  std::int64_t ownerContentID) {
    Note(command, type, kind, ownerContentID);
    return Send(request::GS_ADVERTISE_ITEM_REWARD_REQ{
        .Command = command, .Type = static_cast<std::int32_t>(type), .KIND = kind, .OwnerContentID = ownerContentID});
}
bool SendHandle::SendGS_ADVERTISE_DOUBLE_REWARD_REQ(std::int32_t command, EnumAdvertiseType type, std::int64_t kind,
                                                    std::int64_t ownerContentID) {
    Note(command, type, kind, ownerContentID);
    return Send(request::GS_ADVERTISE_DOUBLE_REWARD_REQ{
        .Command = command, .Type = static_cast<std::int32_t>(type), .KIND = kind, .OwnerContentID = ownerContentID});
}
bool SendHandle::SendGS_ADVERTISE_ACCEL_REWARD_REQ(std::int32_t command, std::int64_t kind, std::int64_t ownerContentID,
                                                   std::int64_t taskID, enumAdViewType viewType) {
    // The task takes the place of the sub-content id in the record, which matches how the general
    // function passes it in.
    Note(command, EnumAdvertiseType::Accelerator, kind, ownerContentID, taskID);
    return Send(request::GS_ADVERTISE_ACCEL_REWARD_REQ{.Command = command,
                                                       .KIND = kind,
                                                       .OwnerContentID = ownerContentID,
                                                       .TaskUID = taskID,
                                                       .AdViewType = static_cast<std::int32_t>(viewType)});
}
bool SendHandle::SendGS_ADVERTISE_LIMITED_REWARD_REQ(std::int32_t command, std::int64_t kind,
                                                     std::int64_t ownerContentID, bool adViewState,
                                                     enumAdViewType viewType) {
    // The flag is recorded as a number, 1 or 0. A subContentID of 5 given to the general function
    // is therefore recorded as 1, not as 5.
    Note(command, EnumAdvertiseType::SpecialReward, kind, ownerContentID, adViewState);
    return Send(request::GS_ADVERTISE_LIMITED_REWARD_REQ{.Command = command,
                                                         .KIND = kind,
                                                         .OwnerContentID = ownerContentID,
                                                         .AdViewState = adViewState,
                                                         .AdViewType = static_cast<std::int32_t>(viewType)});
}
bool SendHandle::SendGS_ADVERTISE_MISSION_REWARD_REQ(std::int32_t command, std::int64_t ownerContentID,
                                                     std::int64_t missionCID, enumAdViewType viewType) {
    // The kind is part of the mission's id, so the caller needn't supply it. It is used only for
    // the record; the request carries the whole id. The casts are there because the id is signed
    // here but unsigned in the call to GetKIND.
    const auto kind = ObjID::GetKIND(static_cast<std::uint64_t>(missionCID));
    Note(command, EnumAdvertiseType::ChapterMissionReward, static_cast<std::int64_t>(kind), ownerContentID, missionCID);
    return Send(request::GS_ADVERTISE_MISSION_REWARD_REQ{.Command = command,
                                                         .MissionID = missionCID,
                                                         .OwnerContentID = ownerContentID,
                                                         .AdViewType = static_cast<std::int32_t>(viewType)});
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
    // There is no serial number, unlike in the single reward request: the kind and group alone say
    // what is claimed.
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
    // The battle pass function below takes the same argument but sends a different request, so a
    // wrong choice between the two compiles without an error.
    return Send(request::GS_PASS_REWARD_ALL_REQ{.EventID = eventID});
}
bool SendHandle::SendGS_BATTLE_PASS_REWARD_ALL_REQ(const ObjID& eventID) {
    return Send(request::GS_BATTLE_PASS_REWARD_ALL_REQ{.EventID = eventID});
}
bool SendHandle::SendGS_SEASON_PASS_MISSION_REWARD_REQ(std::int32_t season, EnumSeasonPassMissionType type,
                                                       std::int32_t historyNum, const std::vector<ObjID>& missions) {
    // All missions go in one request, so they must belong to the same season, mission type and
    // history number.
    return Send(request::GS_SEASON_PASS_MISSION_REWARD_REQ{.Season = season,
                                                           .SeasonMissionType = static_cast<std::int32_t>(type),
                                                           .HistoryNum = historyNum,
                                                           .Mission = missions});
}
bool SendHandle::SendGS_SEASON_PASS_REWARD_ALL_REQ(const ObjID& eventID, std::int32_t season) {
    return Send(request::GS_SEASON_PASS_REWARD_ALL_REQ{.EventID = eventID, .Season = season});
}
bool SendHandle::SendGS_SEASON_PASS_TIER_PURCHASE_REQ(std::int32_t tierCount) {
    return Send(request::GS_SEASON_PASS_TIER_PURCHASE_REQ{.TierCount = tierCount});
}
bool SendHandle::SendGS_GACHA_PLAY_REQ(std::int64_t gachaKind, bool useCutScene, std::int32_t count) {
    // The send comes first, so that a failed one leaves the cutscene choice and the recruit flag
    // untouched. Otherwise recruiting would be blocked for a draw that never took place.
    if (!Send(request::GS_GACHA_PLAY_REQ{.GachaKIND = gachaKind, .Count = count})) return false;
    // The choice isn't part of the request; it is left in a static member for the time when the
    // draw is shown.
    CutSceneManager::bWillCutscene = useCutScene;
    // This function only clears the flag and doesn't set it back, so recruiting stays off after it
    // returns.
    User::HeroContainer().canRecruit = false;  // the drawn heroes are shown first
    return true;
}
bool SendHandle::SendGS_GACHA_TICKET_PURCHASE_REQ(std::int64_t gachaKind, std::int64_t productKind) {
    return Send(request::GS_GACHA_TICKET_PURCHASE_REQ{.GachaKIND = gachaKind, .ProductKind = productKind});
}
bool SendHandle::SendGS_TRIGGEREVENT_REWARD_REQ(const ObjID& id) {
    return Send(request::GS_TRIGGEREVENT_REWARD_REQ{.TriggerEvent = id});
}

}  // namespace game
