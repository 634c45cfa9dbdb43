// Hot times: for some hours all players, or the one who starts it, have more buffs. COMMON_MISSION_EVENT_INFO has them
// as events.
#pragma once
#include <string>
#include <utility>
#include <vector>

#include "data/tables/base/COMMON_EVENT_HOT_TIME.h"

namespace game {

class COMMON_EVENT_HOT_TIME final : public gen::COMMON_EVENT_HOT_TIME {
public:
    // What its buffs change, and by how much: {"Attack of soldiers", "+15%"}.
    std::vector<std::pair<std::string, std::string>> GetHotTimeBuffNameList(std::int64_t KIND) const;

    // The event of a hot time, and back; empty unless there are both.
    ObjID Convert_EventToHotTime(std::int64_t KIND) const;
    ObjID Covert_HotTimeToEvent(std::int64_t KIND) const;
};

}  // namespace game
