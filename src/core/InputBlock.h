// Holds the player's touches back while something runs that he must not disturb. Whoever needs that has a key of his
// own and lets go as often as he has held:
//     Util::BlockInput("Portrait", true);
// Screens that also show why they hold him up are in BlockScreen.h. Without a window system nothing is held.
#pragma once
#include <string>
#include <string_view>

namespace game::Util {

bool IsBlockedInput();
void BlockInput(bool block);  // under a key that all such callers share
void BlockInput(std::string_view blockKey, bool block, bool forceUnblock = false);  // forced: however often it is held

// Only the world behind the windows: on or off, without counting.
bool IsBlockedInputToWorld();
void BlockInputToWorld(bool block);

}  // namespace game::Util

namespace game {

// For as long as it lives. In a routine that is until it ends, also with its window.
//     const InputHold hold("SeasonPass");
class InputHold {
public:
    explicit InputHold(std::string key) : m_key(std::move(key)) { Util::BlockInput(m_key, true); }
    InputHold(const InputHold&) = delete;
    ~InputHold() { Util::BlockInput(m_key, false); }

private:
    const std::string m_key;
};

}  // namespace game
