// The player's last line, and what has come of it so far: something to touch as soon as it can be reached, changes on
// the screen, and news. His next line begins another turn.
#pragma once
#include <optional>
#include <string>

#include "terminal/Screen.h"

namespace game {

struct SentRequests {  // to the server, by their numbers (OpenRequests.h)
    int first = 1, last = 0;
    bool Any() const { return first <= last; }
};

struct Turn {
    double at = 0;                // when the player typed the line, or when his touch got through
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
    bool isLate = false;          // has been told that the server hasn't answered the touch yet
    SentRequests asked;           // what the touch has sent
    SentRequests unanswered;      // what the touch before it had sent, if the server hadn't answered it by then

    static Turn Begin();
};

}  // namespace game
