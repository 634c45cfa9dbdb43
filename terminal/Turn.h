// What the player has typed last, and what comes of it: his finger waits until it reaches a thing, the screen shows
// what has changed, and he hears the rest. His next line begins another turn.
#pragma once
#include <optional>
#include <string>

#include "core/time/Time.h"
#include "terminal/Screen.h"

namespace game {

struct Turn {
    double at = 0;                // when he typed it, or has touched what he meant
    TimeSpan sentBefore{};        // the last request till then
    double toastEnd = 0;          // of what was told till then
    std::string sought;           // words that nothing has yet
    std::optional<Thing> wanted;  // what he touches, until it can be reached
    std::optional<Thing> again;   // what he has touched, as long as nothing came of it
    std::string whyNothing;       // comes of it, if nothing else does
    bool isSoon = false;          // after the last time that he touched the same
    bool isAwaited = true;        // he wants to see what comes of it
    bool hasHeard = false;        // of something since then
    bool isToldToWait = false;    // until there is something to touch again
    bool isNumbered = false;      // what he sees since then

    static Turn Begin();
};

}  // namespace game
