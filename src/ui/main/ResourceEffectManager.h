// Lets what the player has got fly to its counter.
#pragma once

namespace game {

class ResourceEffectManager {
public:
    static void PlayResserv();  // what was put off until the counters know the new amount
};

}  // namespace game
