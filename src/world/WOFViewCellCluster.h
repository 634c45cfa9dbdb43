// Marks the cells of the field that the player is about to choose.
#pragma once

namespace game {

class WOFViewCellCluster {
public:
    static void Remove();
};

}  // namespace game
