// The view along a machine gun of the home base.
#pragma once

namespace game {

class MachineGunViewManager {
public:
    static bool IsOpened();
};

}  // namespace game
