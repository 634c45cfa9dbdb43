// The player's heroes.
#pragma once

namespace game {

class HeroContainer {
public:
    static int Count();
};

}  // namespace game
