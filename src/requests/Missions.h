// Requests about missions, achievements, the chronicle and tutorials.
#pragma once
#include <cstdint>
#include <string_view>
#include <vector>

#include "core/EnumsFwd.h"
#include "core/ObjID.h"

namespace game::SendHandle {

// Declares the calls that ask the server for mission, achievement, chronicle and tutorial actions.
// They are free functions without shared state, and the bool they return is the result of Send,
// not the server's answer.
bool SendGS_ACHIEVEHERO_REWARD_REQ(std::int64_t kind);
bool SendGS_ACHIEVEMENT_REWARD_REQ(std::int64_t kind, bool premiumFlags);
bool SendGS_FIRST_CONTENTS_CLEAR_REQ();  // clears the list of fights against monsters
bool SendGS_FIRST_CONTENTS_REPORT_CLEAR_REQ(std::int64_t contentID);
bool SendGS_CHRONICLE_WORLDMISSION_REQ();
bool SendGS_CHRONICLE_WORLDMISSION_REWARD_REQ(std::int32_t chronicleKIND);
bool SendGS_MISSION_REWARD_REQ(const std::vector<ObjID>& list);
bool SendGS_MISSION_CHAPTER_UNLOCK_REQ(const ObjID& unlockID);
bool SendGS_MISSION_CHAPTER_REWARD_SELECT_REQ(const ObjID& missionID, const ObjID& rewardID,
                                              std::int32_t rewardChapterKind);
// Only the content id and database id of the event are passed on.
bool SendGS_MISSION_EVENT_FINAL_REWARD_REQ(EnumEventCategory category, const ObjID& event);
// An empty list, or one with nothing but empty ids, doesn't stop the request: it goes out without
// units.
bool SendGS_UNIT_MISSION_REQ(std::int32_t kind,
                             const std::vector<ObjID>& list);  // empty ids are skipped
bool SendGS_UNIT_MISSION_REFRESH_REQ();
bool SendGS_UNIT_MISSION_CANCEL_REQ(const ObjID& id);
bool SendGS_UNIT_MISSION_REWARD_REQ(const ObjID& id);
bool SendGS_FIRST_CONTENTS_GUIDE_COMPLETE_REQ(std::int32_t kind);
bool SendGS_TUTORIAL_UPDATE_REQ(std::int64_t kind);
bool SendGS_TUTORIAL_START_REQ(std::int64_t kind, std::int64_t nextKIND);

}  // namespace game::SendHandle
