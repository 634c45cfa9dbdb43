/*
 * Runs each pending task in a routine of its own, which checks every frame whether the task's
 * dependencies are in m_finished and then executes it. Success moves the task from m_pending to
 * m_finished, which lets dependent tasks go on, and the last one to leave m_pending calls
 * m_onFinish. A failed task is logged and stays in m_pending, where RestartTask can find it.
 */
#include "core/jobs/TaskGroup.h"

#include <algorithm>
#include <cmath>

#include "core/QDebug.h"
#include "core/jobs/CoroutineEx.h"

namespace game {

static const std::type_info& TypeOf(const TaskBase& task) {
    return typeid(task);
}
static long Milliseconds(const engine::Stopwatch& stopwatch) {
    return std::lround(stopwatch.seconds() * 1000);
}

bool TaskBase::PredecessorCompleted() const {
    // True for an empty list, so a task without dependencies starts at once. A dependency on a
    // class that never finishes in this group keeps the task waiting.
    return std::all_of(Dependencies.begin(), Dependencies.end(),
                       [&](std::type_index other) { return OwnerGroup->IsTaskCompleted(other); });
}

bool TaskGroup::Insert(Ptr<TaskBase> task) {
    if (Find(TypeOf(*task))) {
        QDebug::LogError("{0} has already been inserted.", engine::plainName(TypeOf(*task)));
        return false;
    }
    task->OwnerGroup = this;
    m_pending.push_back({std::move(task)});
    m_total = static_cast<int>(m_pending.size());
    return true;
}

TaskGroup::TaskInfo* TaskGroup::Find(const std::type_info& task) {
    const auto found = std::find_if(m_pending.begin(), m_pending.end(),
                                    [&](const TaskInfo& info) { return TypeOf(*info.Task) == task; });
    return found == m_pending.end() ? nullptr : &*found;
}

void TaskGroup::Play(engine::Callable<void()> onFinish, EnumTaskOrderType order) {
    m_stopwatch.restart();
    m_onFinish = std::move(onFinish);
    const auto tasks = GetWorkingTaskTypes();
    for (std::size_t i = 0; i < tasks.size() && order == EnumTaskOrderType::Sequential; ++i) {
        // For A, B, C this leaves A without dependencies, B waiting for A and C for B. The old
        // lists are lost, so a later Play with Dependent uses these too.
        auto& dependencies = m_pending[i].Task->Dependencies;
        dependencies.clear();
        if (i > 0) dependencies.push_back(*tasks[i - 1]);
    }
    // Goes by class and looks each one up again, because a task that finishes at once is erased
    // from m_pending during the loop.
    for (const std::type_info* task : tasks) {
        if (TaskInfo* info = Find(*task)) Start(*info);
    }
}

void TaskGroup::Start(TaskInfo& info) {
    info.Coroutine.stop();
    info.InnerCoroutine.stop();
    // Held here because the first step may finish the task and erase its entry, after which info
    // must not be used.
    const Ptr<TaskBase> task = info.Task;
    const engine::RoutineHandle started = run(PlayInternal(task));
    if (TaskInfo* pending = Find(TypeOf(*task))) pending->InnerCoroutine = started;  // else the task is done already
}

static engine::Routine Work(Ptr<TaskBase> task, bool& succeeded) {
    bool answer = true;
    co_await task->Execute(task->Param, answer);
    succeeded = answer;  // not reached if the task throws
}

engine::Routine TaskGroup::PlayInternal(Ptr<TaskBase> task) {
    while (!task->PredecessorCompleted()) co_await engine::nextFrame();
    const engine::Stopwatch stopwatch;
    // The result starts as false and is set only when Work gets to its end, so a task that throws
    // counts as failed.
    const CoroutineEx<bool> work(
        this, [task](bool& succeeded) { return Work(task, succeeded); }, false);
    if (TaskInfo* info = Find(TypeOf(*task))) info->Coroutine = work.Coroutine;
    co_await work.Coroutine.done();
    if (work.Result()) {
        OnTaskCompleted(TypeOf(*task));
    } else {
        QDebug::LogError("\t<b>Task ✖ {0}, Elapsed: {1}ms</b>", engine::plainName(TypeOf(*task)),
                         Milliseconds(stopwatch));
        QDebug::LogError("TaskGroup ✖ {0}, Elapsed: {1}ms", object().name, Milliseconds(m_stopwatch));
    }
}

void TaskGroup::OnTaskCompleted(const std::type_info& task) {
    // Entered before the callback, so that m_onFinish already sees the full count of finished
    // tasks.
    m_finished.push_back(task);
    std::erase_if(m_pending, [&](const TaskInfo& info) { return TypeOf(*info.Task) == task; });
    if (m_pending.empty()) m_onFinish();
}

bool TaskGroup::RestartTask(const std::type_info& task) {
    TaskInfo* info = Find(task);
    if (info) {
        Start(*info);
    } else {
        QDebug::LogError("The {0} doesn't exist.", engine::plainName(task));
    }
    return info != nullptr;
}

void TaskGroup::Clear() {
    // Stopped first, so no routine goes on with the emptied lists. m_onFinish isn't called.
    stopRoutines();
    m_total = 0;
    m_pending.clear();
    m_finished.clear();
}

bool TaskGroup::IsTaskCompleted(std::type_index task) const {
    return std::find(m_finished.begin(), m_finished.end(), task) != m_finished.end();
}

std::vector<const std::type_info*> TaskGroup::GetWorkingTaskTypes() const {
    std::vector<const std::type_info*> tasks;
    for (const TaskInfo& info : m_pending) tasks.push_back(&TypeOf(*info.Task));
    return tasks;
}

}  // namespace game
