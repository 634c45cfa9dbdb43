/*
 * Answers questions about work slots by reading the player's containers and buffs, and changes
 * nothing itself. The lists of running work share the filter in Running, and slot counts start
 * from a constant that building buffs then alter.
 */
#include "model/tasks/TaskSlots.h"

#include <algorithm>

#include "data/tables/COMMON_CONST_INFO.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/base/EmotionContainer.h"
#include "model/buffs/BuffContents.h"
#include "model/missions/MachineGunModeContainer.h"
#include "model/missions/SniperModeContainer.h"
#include "model/player/NewMarkContainer.h"
#include "model/tasks/UserTimedTaskManager.h"
#include "net/RuntimeData.h"

namespace game::Util {

// `wanted` is a plain function pointer, so the lambdas passed in can't capture anything.
static std::vector<Ptr<const UserTimedTaskObj>> Running(bool (*wanted)(const UserTimedTaskObj&)) {
    auto tasks = User::UserTimedTaskManager().Of(EnumCategory::Building);
    // Erases from the vector that Of returned, not from the task container. A task that
    // acceleration has brought to its end no longer counts, even if it's still in the container.
    std::erase_if(tasks,
                  [&](const auto& task) { return task->Duration() < 0 || task->FinishedByAccel() || !wanted(*task); });
    return tasks;
}
std::vector<Ptr<const UserTimedTaskObj>> RunningUpgrades() {
    return Running([](const UserTimedTaskObj& task) { return task.Acceleration == EnumAcceleration::Upgrade; });
}
std::vector<Ptr<const UserTimedTaskObj>> RunningResearches() {
    return Running([](const UserTimedTaskObj& task) { return task.AccelerationOfLearn(); });
}

int GetBuildingSlotCount() {
    constexpr std::uint64_t kCapacity = BuffContents::EffectID(EnumBuffCategory::CapacityTask, EnumCategory::Building);
    const auto count =
        BuffContents::Building.GetBuffedQuantity(kCapacity, COMMON_CONST_INFO::DEFAULT_CAPACITY_TASK_BUILDING);
    // Compared as 64-bit numbers before the cast, so a large buffed count is cut to the maximum
    // first. Outposts below have no such limit.
    return static_cast<int>(std::min<std::int64_t>(count, COMMON_CONST_INFO::CAPACITY_TASK_BUILDING_MAX));
}
int GetOutpostSlotCount() {
    constexpr std::uint64_t kCapacity =
        BuffContents::EffectID(EnumBuffCategory::CapacityStructure, EnumCategory::IsleOutpost);
    return static_cast<int>(
        BuffContents::Building.GetBuffedQuantity(kCapacity, COMMON_CONST_INFO::OUTPOST_DEFAULT_COUNT));
}
std::vector<ObjID> OpenedSlotMarks(OpenedSlot kind) {
    std::vector<ObjID> marks;
    for (const ObjID& mark : User::NewMarkContainer().GetCollection(EnumNewMark::Operation)) {
        // The values of OpenedSlot must stay equal to the KIND of the marks: Building finds those
        // with KIND 2.
        if (mark.KIND() == static_cast<std::uint64_t>(kind)) marks.push_back(mark);
    }
    return marks;
}

int CountSecurity(SecurityType type) {
    if (RuntimeData::IsInAwayServer()) return 0;
    if (type == SecurityType::SNIPER) return static_cast<int>(User::SniperModeContainer().GetAllTargets().size());
    if (type == SecurityType::BOMB) {
        return static_cast<int>(User::EmotionContainer().GetSpawnList(EnumEmotionType::Bomb).size());
    }
    // NONE and END have nothing to count.
    if (type != SecurityType::MACHINEGUN) return 0;
    const auto gun = User::BuildingContainer().FindBuilding(eBuildingKind::MACHINEGUNMODE);
    // The mode is looked up by the level of the gun's building. Without the building or a mode for
    // its level the answer is 0, and otherwise it's at most 1.
    const auto mode = gun ? User::MachineGunModeContainer().GetData(gun->BuildingLevel) : nullptr;
    return mode && mode->State ? 1 : 0;
}

}  // namespace game::Util
