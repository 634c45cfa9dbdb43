// Runs tasks side by side on one component, each as soon as the tasks that it depends on are done. A task is identified
// by its class, so a group holds one of each class.
//     group.AddTask<LoadMap>();
//     group.AddTask<ShowMap>({typeid(LoadMap)});
//     group.Play({this, &Stage::OnLoaded});
#pragma once
#include <memory>
#include <typeindex>
#include <vector>

#include "core/Ptr.h"
#include "engine/Callable.h"
#include "engine/Clock.h"
#include "engine/SceneObject.h"

namespace game {

class TaskGroup;

struct ITaskParam {
    virtual ~ITaskParam() = default;
};

class TaskBase {
public:
    virtual ~TaskBase() = default;
    virtual engine::Routine Execute(Ptr<ITaskParam> param, bool& succeeded) = 0;  // succeeds unless it sets false
    bool PredecessorCompleted() const;

    std::vector<std::type_index> Dependencies;
    TaskGroup* OwnerGroup = nullptr;
    Ptr<ITaskParam> Param;
};

enum class EnumTaskOrderType { Dependent, Sequential };

class TaskGroup : public engine::Component {
public:
    template <class T>
    bool AddTask(Ptr<ITaskParam> param, std::vector<std::type_index> dependencies = {}) {
        auto task = std::make_shared<T>();
        task->Param = std::move(param);
        task->Dependencies = std::move(dependencies);
        return Insert(std::move(task));
    }
    template <class T>
    bool AddTask(std::vector<std::type_index> dependencies = {}) {
        return AddTask<T>(nullptr, std::move(dependencies));
    }

    // With Sequential, each task waits for the one added before it, whatever its own dependencies were. A task that
    // fails stays pending until it is restarted, so the group doesn't finish.
    void Play(engine::Callable<void()> onFinish, EnumTaskOrderType order = EnumTaskOrderType::Dependent);
    bool RestartTask(const std::type_info& task);
    void Clear();

    bool IsTaskCompleted(std::type_index task) const;
    bool IsAllCompleted() const { return m_pending.empty(); }
    int CompleteTaskCount() const { return static_cast<int>(m_finished.size()); }
    int TotalTaskCount() const { return m_total; }  // how many were pending when the last one was added
    std::vector<const std::type_info*> GetWorkingTaskTypes() const;

private:
    struct TaskInfo {
        Ptr<TaskBase> Task;
        engine::RoutineHandle InnerCoroutine = {};  // waits for the others, then for the task
        engine::RoutineHandle Coroutine = {};       // the task's own work
    };
    bool Insert(Ptr<TaskBase> task);
    TaskInfo* Find(const std::type_info& task);
    void Start(TaskInfo& info);
    engine::Routine PlayInternal(Ptr<TaskBase> task);
    void OnTaskCompleted(const std::type_info& task);

    std::vector<TaskInfo> m_pending;
    std::vector<std::type_index> m_finished;
    engine::Callable<void()> m_onFinish;
    engine::Stopwatch m_stopwatch;
    int m_total = 0;
};

}  // namespace game
