// The player's last line, and what has come of it so far: something to touch as soon as it can be reached, changes on
// the screen, and news. His next line begins another turn.
#pragma once
#include <optional>
#include <string>

#include "core/time/Time.h"
#include "terminal/Screen.h"

namespace game {

struct Turn {
    double at = 0;                // when the player typed the line, or when his touch got through
    TimeSpan sentBefore{};        // time of the last request to the server before that
    double toastEnd = 0;          // end of the last tip that was shown before the line
    std::string sought;           // the player's words, while nothing has them
    bool isUnderCover = false;    // the words mean something below a cover, and wait until it has gone
    std::optional<Thing> wanted;  // what to touch as soon as it can be reached
    std::optional<Thing> again;   // what was touched, while nothing has come of it
    std::string whyNothing;       // what to tell if nothing comes of it
    bool isSoon = false;          // the same thing was touched a moment before
    bool isAwaited = true;        // the player waits for the result
    bool hasHeard = false;        // has been told something since then
    bool isToldToWait = false;    // has been told to wait; once is enough
    bool isNumbered = false;      // the things on the screen have got new numbers since then
    bool hasAsked = false;        // the touch has sent a request to the server
    int firstRequest = 0;         // the number of the first request that the touch has sent (OpenRequests.h)
    int lastRequest = 0;          // the number of the latest request that the touch has sent
    int unanswered = 0;   // firstRequest of the previous touch, if the server hadn't answered that touch yet; else 0
    bool isLate = false;  // has been told that the server hasn't answered it yet

    static Turn Begin();
};

}  // namespace game
