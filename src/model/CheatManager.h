// Switches for trials, which change what windows show. Developers flip them; in the game they stay as they are.
#pragma once
#include <string_view>

namespace game {

class CheatManager {
public:
    static inline bool EraseChatRoomOnLeave = false;  // who leaves a chat room by its title bar deletes it, too
    static inline bool ShowCitySchedule = false;      // cities tell when they are fought for next
    static inline bool IsOnOffTouched = false;        // a touch beside the recommended guilds closes them
    static inline bool ShowNational = false;          // lists of an alliance show the guilds' flags
    static inline bool AllowTutorials = true;
    static inline bool InvasionScoreErr = false;  // the server was told to fail with the scores of invasions

    // What the client does with a developer's command itself. Only an invalid one goes to the server.
    enum class eResult { OK, Failed, Invalid };
    static eResult Execute(std::string_view /*command*/) { return eResult::Invalid; }
};

}  // namespace game
