// Missions that are achievements of the phone's game service, too: CLIENT_GOOGLEPLAY_MISSION lists them.
#pragma once
#include <cstdint>
#include <string_view>

#include "core/EnumsFwd.h"

namespace game {

class UserGooglePlayMissioManager {
public:
    // To be told of each change of a mission; others than those listed are none of its business.
    static void Report(std::int64_t missionKind, EnumMissionState state, std::int64_t count, std::int64_t maxCount);
    static void Process_Cheat(std::string_view command);  // for developers: "name kind percent"
};

}  // namespace game
