#include "requests/Base.h"

#include "net/NetGame.h"
#include "net/request/GS_ANIMAL.h"
#include "net/request/GS_BOMB.h"
#include "net/request/GS_BUILDING.h"
#include "net/request/GS_FORGOTTENLAB.h"
#include "net/request/GS_PLUNDER.h"

namespace game {

bool SendHandle::SendGS_ANIMAL_REWARD_REQ(const ObjID& id) {
    return Send(request::GS_ANIMAL_REWARD_REQ{.ObjID = id});
}
bool SendHandle::SendGS_ANIMAL_SHOT_REQ(const ObjID& id) {
    return Send(request::GS_ANIMAL_SHOT_REQ{.ObjID = id});
}
bool SendHandle::SendGS_BOMB_REMOVAL_RESULT_REQ(const ObjID& id) {
    return Send(request::GS_BOMB_REMOVAL_RESULT_REQ{.ObjID = id});
}
bool SendHandle::SendGS_FORGOTTENLAB_DAILY_REWARD_REQ() {
    return Send(request::GS_FORGOTTENLAB_DAILY_REWARD_REQ{});
}
bool SendHandle::SendGS_FORGOTTENLAB_BUILDING_INFO_REQ() {
    return Send(request::GS_FORGOTTENLAB_BUILDING_INFO_REQ{});
}
bool SendHandle::SendGS_FORGOTTENLAB_POINT_REWARD_REQ(std::int64_t kind) {
    return Send(request::GS_FORGOTTENLAB_POINT_REWARD_REQ{.RewardKIND = kind});
}
bool SendHandle::SendGS_BUILDING_LEARN_REQ(std::int32_t learnKind, std::int32_t learnLevel,
                                           const std::vector<ObjID>& itemList, bool rightNow) {
    return Send(request::GS_BUILDING_LEARN_REQ{
        .LearnKIND = learnKind, .LearnLV = learnLevel, .NeedItemIDs = itemList, .RightNow = rightNow});
}
bool SendHandle::SendGS_BUILDING_CASTLE_REPAIR_REQ() {
    return Send(request::GS_BUILDING_CASTLE_REPAIR_REQ{});
}
bool SendHandle::SendGS_BUILDING_CASTLE_FREEREPAIR_REQ() {
    return Send(request::GS_BUILDING_CASTLE_FREEREPAIR_REQ{});
}
bool SendHandle::SendGS_BUILDING_TREASURE_BUFF_USE_REQ(const ObjID& treasureID) {
    return Send(request::GS_BUILDING_TREASURE_BUFF_USE_REQ{.TreasureID = treasureID});
}
bool SendHandle::SendGS_BUILDING_SUPPLY_REWARD_REQ(const ObjID& building) {
    return Send(request::GS_BUILDING_SUPPLY_REWARD_REQ{.BuildingID = building});
}
bool SendHandle::SendGS_BUILDING_ADVANCE_REQ(std::int64_t contentID, std::int64_t count) {
    return Send(request::GS_BUILDING_ADVANCE_REQ{.ContentID = contentID, .Count = count});
}
bool SendHandle::SendGS_PLUNDER_EXPLOIT_REQ() {
    return Send(request::GS_PLUNDER_EXPLOIT_REQ{});
}

}  // namespace game
