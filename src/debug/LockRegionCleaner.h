// For whoever furnishes the field map: takes away the rocks and trees that stand on the borders of closed regions.
#pragma once
#include <vector>

#include "core/FieldCell.h"
#include "engine/Bound.h"

namespace game {
using namespace engine;

class FieldMapEditorLockRegionCleaner final : public Component {
public:
    Links<SceneObject> listParents{"listParents"};               // whose fixtures are looked at
    Link<SceneObject> removeTargetParent{"removeTargetParent"};  // to which they are moved
    Link<SceneObject> oneTarget{"oneTarget"};                    // or one fixture alone
    Setting<int> MapLength{"MapLength"}, UnitSize{"UnitSize"};   // cells; regions along the map
    Setting<std::vector<int>> AreaSizes{"datas"};                // how many units each region is wide

    std::vector<CellRect> BorderAreas() const;
    bool IsInLockRegion(Vec3 place, int size) const;
    void ExecuteCleanUp();
    void ExecuteCleanUpOneTarget();
};

}  // namespace game
