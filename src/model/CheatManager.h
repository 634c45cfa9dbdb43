// Switches that developers use for trials, mostly of what windows show. For players they keep these values.
#pragma once
#include <string_view>

namespace game {

class CheatManager {
public:
    static inline bool EraseChatRoomOnLeave = false;  // leaving a chat room by its title bar also deletes it
    static inline bool ShowCitySchedule = false;      // the city list shows when each city's next siege begins
    static inline bool IsOnOffTouched = false;        // a touch outside the recommended guild's window closes it
    static inline bool ShowNational = false;          // lists of an alliance show the guilds' national flags
    static inline bool AllowTutorials = true;
    static inline bool InvasionScoreErr = false;  // the server was told to fail when asked for invasion scores

    // Runs a developer's command in the client. Only an invalid command is sent to the server.
    enum class eResult { OK, Failed, Invalid };
    static eResult Execute(std::string_view /*command*/) { return eResult::Invalid; }
};

}  // namespace game
