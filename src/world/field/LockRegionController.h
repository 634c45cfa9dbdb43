// The walls around regions of the field map that are still closed, and how one opens.
//     co_await LockRegionController::ShowOpening(region);  // over at once where it can't be shown
#pragma once
#include <optional>
#include <utility>
#include <vector>

#include "core/FieldCell.h"
#include "core/Ptr.h"
#include "core/containers/HashMap.h"
#include "engine/Routine.h"
#include "engine/SceneObject.h"

namespace game {
using namespace engine;
struct LockRegionObj;

class LockRegionController final : public Component {
public:
    static Routine ShowOpening(ObjID region);
    static void MoveToCloseUnlockRegion();                        // to the region that opens next
    static std::optional<FieldCell> CloseUnlockRegionPosition();  // where the next region is nearest to the view

    // How an opening is shown: the place of the wall nearest to the player's base, and the places where smoke rises,
    // each with its direction along the wall.
    struct Opening {
        FieldCell wall;
        std::vector<std::pair<FieldCell, Vec3>> smoke;
    };
    static Opening PlanOpening(const CellRect& area, FieldCell base);

    void awake() override;
    void onEnable() override;

private:
    Routine Open(Ptr<const LockRegionObj> region);
    void Refresh();

    HashMap<std::uint64_t, Ref<SceneObject>> m_walls;  // by the region's kind
    std::uint64_t m_opening = 0;
    RoutineHandle m_showing;
    static inline Ref<LockRegionController> s_instance;
};

}  // namespace game
