// Hot times: for some hours all players, or the one who starts it, have more buffs. COMMON_MISSION_EVENT_INFO has them
// as events.
#pragma once
#include <string>
#include <vector>

#include "data/tables/base/COMMON_EVENT_HOT_TIME.h"

namespace game {

struct HotTimeBuff {
    std::string name, value;  // "Attack of soldiers", "+15%"
    std::string_view spriteKey;
    bool operator==(const HotTimeBuff&) const = default;
};

class COMMON_EVENT_HOT_TIME final : public gen::COMMON_EVENT_HOT_TIME {
public:
    static std::vector<HotTimeBuff> GetHotTimeBuffNameList(const List<ObjID>& buffs);  // what the buffs change

    // These convert between a hot time and its event; empty unless both exist.
    ObjID Convert_EventToHotTime(std::int64_t KIND) const;
    ObjID Covert_HotTimeToEvent(std::int64_t KIND) const;
};

}  // namespace game
