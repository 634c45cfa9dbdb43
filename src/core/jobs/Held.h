// Holds something back for as long as this lives, however the routine ends that wants it: done, stopped or destroyed.
//     Routine ForgottenLab::ShowOpening() {
//         const Held held{Hold::Touches, Hold::MainMenu};
//         co_await seconds(5);
//     }
// Whoever has to rest asks Held::Is, or hears of it.
#pragma once
#include <initializer_list>
#include <vector>

#include "engine/Callable.h"

namespace game {

enum class Hold {
    Touches,   // no window and nothing in the world gets any
    MainMenu,  // hidden
    Camera,    // the player can't move it
    Battle,    // paused
};

class Held {
public:
    Held(std::initializer_list<Hold> holds);
    Held(const Held&) = delete;
    ~Held();

    static bool Is(Hold hold);
    static engine::Event<void(Hold hold, bool held)> Changed;  // the first one holds, or the last has let go

private:
    const std::vector<Hold> m_holds;
};

}  // namespace game
