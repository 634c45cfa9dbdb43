/*
 * Keeps each TaskGroup on a child object of its own, found by name. Making a group under a name in
 * use destroys the old one first, so references to that one end there.
 */
#include "core/jobs/TaskManager.h"

#include "engine/Frame.h"

namespace game {

TaskGroup& TaskManager::MakeTaskGroup(std::string_view name) {
    DestroyGroup(name);
    return (new engine::SceneObject(name, &object()))->add<TaskGroup>();
}

void TaskManager::DestroyGroup(std::string_view name) {
    if (engine::SceneObject* group = object().child(name)) engine::destroyNow(*group);
}

// Relies on destroyNow taking the child out of the list at once; otherwise the loop wouldn't end.
void TaskManager::Clear() {
    while (!object().children().empty()) engine::destroyNow(*object().children().back());
}

bool TaskManager::IsTaskCompleted(std::type_index task) const {
    const auto groups = object().getAll<TaskGroup>();
    // One group is enough, even if another still has a task of this class pending.
    return std::any_of(groups.begin(), groups.end(),
                       [&](const TaskGroup* group) { return group->IsTaskCompleted(task); });
}

std::string TaskManager::DebugString() const {
    std::string text;
    for (const TaskGroup* group : object().getAll<TaskGroup>()) {
        for (const std::type_info* task : group->GetWorkingTaskTypes()) text += engine::plainName(*task) + ", ";
    }
    return text;
}

}  // namespace game
