/*
 * Turns calls about missions, achievements, the chronicle, first contents and tutorials into
 * requests to the server. Each function packs its arguments into one request struct, passes it to
 * Send and hands Send's result back to its caller. Nothing is remembered here between calls, and
 * no order of calls is enforced. Two functions do more than copy: the unit mission request filters
 * its list first, and the event reward rebuilds the id it was given.
 */
#include "requests/Missions.h"

#include "net/NetGame.h"
#include "net/request/GS_ACHIEVEHERO.h"
#include "net/request/GS_ACHIEVEMENT.h"
#include "net/request/GS_CHRONICLE.h"
#include "net/request/GS_FIRST.h"
#include "net/request/GS_MISSION.h"
#include "net/request/GS_TUTORIAL.h"
#include "net/request/GS_UNIT.h"

namespace game {

bool SendHandle::SendGS_ACHIEVEHERO_REWARD_REQ(std::int64_t kind) {
    // The initializers name the fields, and C++ wants them in the order in which the struct
    // declares them. A field that isn't named takes its default.
    return Send(request::GS_ACHIEVEHERO_REWARD_REQ{.KIND = kind});
}
bool SendHandle::SendGS_ACHIEVEMENT_REWARD_REQ(std::int64_t kind, bool premiumFlags) {
    return Send(request::GS_ACHIEVEMENT_REWARD_REQ{.KIND = kind, .PremiumFlags = premiumFlags});
}
bool SendHandle::SendGS_FIRST_CONTENTS_CLEAR_REQ() {
    return Send(request::GS_FIRST_CONTENTS_CLEAR_REQ{});
}
bool SendHandle::SendGS_FIRST_CONTENTS_REPORT_CLEAR_REQ(std::int64_t contentID) {
    return Send(request::GS_FIRST_CONTENTS_REPORT_CLEAR_REQ{.ContentID = contentID});
}
bool SendHandle::SendGS_CHRONICLE_WORLDMISSION_REQ() {
    return Send(request::GS_CHRONICLE_WORLDMISSION_REQ{});
}
bool SendHandle::SendGS_CHRONICLE_WORLDMISSION_REWARD_REQ(std::int32_t chronicleKIND) {
    return Send(request::GS_CHRONICLE_WORLDMISSION_REWARD_REQ{.ChronicleKIND = chronicleKIND});
}
bool SendHandle::SendGS_MISSION_REWARD_REQ(const std::vector<ObjID>& list) {
    return Send(request::GS_MISSION_REWARD_REQ{.Mission = list});
}
bool SendHandle::SendGS_MISSION_CHAPTER_UNLOCK_REQ(const ObjID& unlockID) {
    return Send(request::GS_MISSION_CHAPTER_UNLOCK_REQ{.Mission = unlockID});
}
bool SendHandle::SendGS_MISSION_CHAPTER_REWARD_SELECT_REQ(const ObjID& missionID, const ObjID& rewardID,
                                                          std::int32_t rewardChapterKind) {
    return Send(request::GS_MISSION_CHAPTER_REWARD_SELECT_REQ{
        .MissionID = missionID, .Reward = rewardID, .RewardChapterKind = rewardChapterKind});
}
// The event's id is built anew from its content id and database id, so only these two parts go
// into the request. The category is widened to the 64-bit number that the field holds.
bool SendHandle::SendGS_MISSION_EVENT_FINAL_REWARD_REQ(EnumEventCategory category, const ObjID& event) {
    return Send(request::GS_MISSION_EVENT_FINAL_REWARD_REQ{.ObjID = ObjID(event.ContentID(), event.DatabaseID()),
                                                           .EventCategory = static_cast<std::int64_t>(category)});
}
bool SendHandle::SendGS_UNIT_MISSION_REQ(std::int32_t kind, const std::vector<ObjID>& list) {
    // The caller's list is const, so the filter works on a copy.
    std::vector<ObjID> units = list;
    // A database id of 0 marks an empty id. Units with the database ids 7, 0 and 9 leave as 7 and
    // 9, in the same order.
    std::erase_if(units, [](const ObjID& unit) { return unit.DatabaseID() == 0; });
    return Send(request::GS_UNIT_MISSION_REQ{.KIND = kind, .Units = units});
}
bool SendHandle::SendGS_UNIT_MISSION_REFRESH_REQ() {
    return Send(request::GS_UNIT_MISSION_REFRESH_REQ{});
}
bool SendHandle::SendGS_UNIT_MISSION_CANCEL_REQ(const ObjID& id) {
    return Send(request::GS_UNIT_MISSION_CANCEL_REQ{.MissionObjID = id});
}
bool SendHandle::SendGS_UNIT_MISSION_REWARD_REQ(const ObjID& id) {
    return Send(request::GS_UNIT_MISSION_REWARD_REQ{.MissionObjID = id});
}
bool SendHandle::SendGS_FIRST_CONTENTS_GUIDE_COMPLETE_REQ(std::int32_t kind) {
    return Send(request::GS_FIRST_CONTENTS_GUIDE_COMPLETE_REQ{.KIND = kind});
}
bool SendHandle::SendGS_TUTORIAL_UPDATE_REQ(std::int64_t kind) {
    return Send(request::GS_TUTORIAL_UPDATE_REQ{.KIND = kind});
}
bool SendHandle::SendGS_TUTORIAL_START_REQ(std::int64_t kind, std::int64_t nextKIND) {
    return Send(request::GS_TUTORIAL_START_REQ{.KIND = kind, .NextKIND = nextKIND});
}

}  // namespace game
