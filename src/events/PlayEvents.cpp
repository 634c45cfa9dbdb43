/*
 * Collects the unit counts before and after an assignment, as a container update reports its
 * steps.
 */
#include "events/PlayEvents.h"

#include <algorithm>

#include "core/objects/TDefaultObjContainer.h"

namespace game {

void UNIT_ASSIGN_DIRECT::AddData(eObjContainerProcess step, const ObjID& unit, std::int32_t count) {
    if (unit.IsEmpty()) return;
    // The entry is created with zeros at first use, whatever the step.
    AssignPack& pack = AssignPacks[{unit.Category(), unit.KIND()}];
    if (step == eObjContainerProcess::PreProcess) pack.prevCount = std::max(count, 0);
    if (step == eObjContainerProcess::PostUpserted) pack.curCount = std::max(count, 0);
}

}  // namespace game
