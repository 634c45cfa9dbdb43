/*
 * Starts, restarts and stops jobs, keeping the current run of each class in m_jobs. Each run has
 * its own number, by which Work can tell after waiting whether its entry is still there or has
 * been removed or replaced.
 */
#include "core/jobs/SingleJobManager.h"

namespace game {

engine::RoutineHandle SingleJob::StartCoroutine(engine::Routine routine) {
    std::erase_if(m_coroutines, [](const engine::RoutineHandle& running) { return !running; });
    return m_coroutines.emplace_back(SingleJobManager::Instance().run(std::move(routine)));
}

void SingleJob::StopAllCoroutine() {
    for (engine::RoutineHandle& routine : std::exchange(m_coroutines, {})) routine.stop();
}

SingleJobManager::Run* SingleJobManager::Find(std::type_index kind, int number) {
    const auto found = m_jobs.find(kind);
    return found == m_jobs.end() || found->second.number != number ? nullptr : &found->second;
}

void SingleJobManager::Execute(std::type_index kind, std::shared_ptr<SingleJob> job, Ptr<JobParams> param) {
    Stop(kind);
    const Run started{std::move(job), ++m_lastRun};
    // Entered before run, because the first step may happen inside run, and Work looks the entry
    // up by its number.
    m_jobs[kind] = started;
    engine::RoutineHandle routine = run(Work(kind, started, std::move(param)));
    if (Run* running = Find(kind, started.number)) {
        running->routine = routine;
    } else {
        routine.stop();  // its own first step has ended or replaced it
    }
}

engine::Routine SingleJobManager::Work(std::type_index kind, Run own, Ptr<JobParams> param) {
    std::exception_ptr failure;
    try {
        co_await own.job->OnExecute(std::move(param));
        if (Find(kind, own.number)) own.job->OnExit();
    } catch (...) {
        // Kept until the entry is removed, so a job that throws also frees its class, though
        // without OnExit.
        failure = std::current_exception();
    }
    if (Find(kind, own.number)) Stop(kind);  // it may have been stopped or executed again meanwhile
    if (failure) std::rethrow_exception(failure);
}

// The key is taken by value, because Clear passes the one inside the entry that is erased here.
void SingleJobManager::Stop(std::type_index kind) {
    const auto found = m_jobs.find(kind);
    if (found == m_jobs.end()) return;
    Run stopped = found->second;
    m_jobs.erase(found);
    stopped.job->StopAllCoroutine();
    stopped.routine.stop();
}

void SingleJobManager::Clear() {
    while (!m_jobs.empty()) Stop(m_jobs.begin()->first);
}

}  // namespace game
