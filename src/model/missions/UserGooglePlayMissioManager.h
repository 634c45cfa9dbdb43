// Missions that are also achievements of the phone's game service: CLIENT_GOOGLEPLAY_MISSION lists them.
#pragma once
#include <cstdint>
#include <string_view>

#include "core/EnumsFwd.h"

namespace game {

class UserGooglePlayMissioManager {
public:
    // Call this for each change of any mission; missions that aren't listed are ignored.
    static void Report(std::int64_t missionKind, EnumMissionState state, std::int64_t count, std::int64_t maxCount);
    static void Process_Cheat(std::string_view command);  // for developers: "name kind percent"
};

}  // namespace game
