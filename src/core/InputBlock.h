// Blocks the player's touches while something runs that they must not disturb. Each caller has a key of its own, and
// must unblock as often as it has blocked:
//     Util::BlockInput("Portrait", true);
// BlockScreen.h has screens that also show the player why. Without a window system, nothing is blocked.
#pragma once
#include <string>
#include <string_view>

namespace game::Util {

bool IsBlockedInput();
void BlockInput(bool block);  // all callers of this one share a key
// `forceUnblock` frees the key at once, however often it was blocked.
void BlockInput(std::string_view blockKey, bool block, bool forceUnblock = false);

// These block only touches on the world behind the windows. A single call unblocks them again.
bool IsBlockedInputToWorld();
void BlockInputToWorld(bool block);

}  // namespace game::Util

namespace game {

// Blocks touches for as long as it lives. In a routine, that is until the routine ends, by itself or with its window.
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
