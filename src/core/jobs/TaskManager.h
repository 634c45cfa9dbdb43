// Keeps the task groups of the game by name, each on a scene object of its own below the manager's.
#pragma once
#include <string>
#include <string_view>

#include "core/TMonoSingleton.h"
#include "core/jobs/TaskGroup.h"

namespace game {

class TaskManager : public TMonoSingleton<TaskManager> {
public:
    TaskGroup& MakeTaskGroup(std::string_view name);  // replaces a group of the same name
    void DestroyGroup(std::string_view name);
    void Clear();
    bool IsTaskCompleted(std::type_index task) const;  // in any group
    std::string DebugString() const;                   // what is still pending
};

}  // namespace game
