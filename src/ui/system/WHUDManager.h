// The plates that the field map's objects have by the hundred, below all other displays. So far only their place.
#pragma once
#include "ui/system/GUIManager.h"

namespace game {

class WHUDManager final : public GUIManager {
public:
    enum eGUIDisplayLayer { World = 2, HUD = 3 };
    WHUDManager() : GUIManager({CONST_MANAGER_TOTAL_COUNT_BIT, 2, 3, 11}) {}
    int ManagerID() const override { return 0; }

protected:
    std::vector<int> ReturnRegisteredDisplayLayerIDs() const override { return {World, HUD}; }
};

}  // namespace game
