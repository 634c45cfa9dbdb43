// A tool for those who design the field map: removes the rocks and trees that stand on the borders of closed regions.
#pragma once
#include <vector>

#include "core/FieldCell.h"
#include "engine/Bound.h"

namespace game {
using namespace engine;

class FieldMapEditorLockRegionCleaner final : public Component {
public:
    Links<SceneObject> listParents{"listParents"};               // fixtures below these are checked
    Link<SceneObject> removeTargetParent{"removeTargetParent"};  // new parent of removed fixtures
    Link<SceneObject> oneTarget{"oneTarget"};                    // for ExecuteCleanUpOneTarget
    Setting<int> MapLength{"MapLength"}, UnitSize{"UnitSize"};   // width of the map in cells, and in units
    Setting<std::vector<int>> AreaSizes{"datas"};                // width of each region in units

    std::vector<CellRect> BorderAreas() const;
    bool IsInLockRegion(Vec3 place, int size) const;
    void ExecuteCleanUp();
    void ExecuteCleanUpOneTarget();
};

}  // namespace game
