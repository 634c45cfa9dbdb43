// Tells what kind of build this is. The answers are fixed at compile time.
#pragma once

namespace game::Util {

constexpr bool IsLIVE() {  // for the players, not for testers
    return true;
}

}  // namespace game::Util
