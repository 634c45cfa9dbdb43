// Which build this is. The answers are fixed when it is made.
#pragma once

namespace game::Util {

constexpr bool IsLIVE() {  // for the players, not for testers
    return true;
}

}  // namespace game::Util
