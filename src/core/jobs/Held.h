// Holds something back, such as touches, for as long as it lives. In a routine, that is until the routine ends in any
// way: done, stopped or destroyed.
//     Routine ForgottenLab::ShowOpening() {
//         const Held held{Hold::Touches, Hold::MainMenu};
//         co_await seconds(5);
//     }
// Code that has to pause meanwhile asks Held::Is, or listens to Held::Changed.
#pragma once
#include <initializer_list>
#include <vector>

#include "engine/Callable.h"

namespace game {

enum class Hold {
    Touches,   // neither windows nor the world get any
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
    static engine::Event<void(Hold hold, bool held)> Changed;  // raised for the first holder and after the last

private:
    const std::vector<Hold> m_holds;
};

}  // namespace game
