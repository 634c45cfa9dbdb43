// Lets a routine wait until a window has closed. It continues at once when the window never opened.
//     co_await Closed(Open<GUI_CommanderRankup>({.prev = 3, .curr = 4}));
#pragma once
#include "ui/system/GUIDisplayBase.h"

namespace game {

inline Wait Closed(GUIDisplayBase* display) {
    return until([display = Ref(display)] { return !display || display->IsClosed(); });
}

}  // namespace game
