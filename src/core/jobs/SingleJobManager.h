// Runs jobs, one of each class. Executing a running job again restarts the same object.
#pragma once
#include <typeindex>

#include "core/TMonoSingleton.h"
#include "core/containers/HashMap.h"
#include "core/jobs/SingleJob.h"

namespace game {

// Keeps one entry per job class, keyed by typeid. The public templates turn T into that key and
// the private methods work with the key alone. Execute hands a job that is still entered back to
// the new run, so its fields keep their values.
class SingleJobManager : public TMonoSingleton<SingleJobManager> {
public:
    template <class T>
    void Execute(Ptr<JobParams> param = nullptr) {
        Ptr<SingleJob> job = FindJob<T>();
        Execute(typeid(T), job ? job : std::make_shared<T>(), std::move(param));
    }
    template <class T>
    void StopJob() {
        Stop(typeid(T));
    }
    template <class T>
    Ptr<T> FindJob() const {
        const auto found = m_jobs.find(typeid(T));
        // The cast holds because Execute<T> is what enters a job under typeid(T), and it creates
        // exactly a T.
        return found == m_jobs.end() ? nullptr : std::static_pointer_cast<T>(found->second.job);
    }
    template <class T>
    bool HasJob() const {  // true until its OnExit is done
        return m_jobs.contains(typeid(T));
    }
    void Clear();

private:
    struct Run {
        std::shared_ptr<SingleJob> job;
        int number = 0;
        // Stays empty while the first step runs inside Execute.
        engine::RoutineHandle routine = {};
    };
    void Execute(std::type_index kind, std::shared_ptr<SingleJob> job, Ptr<JobParams> param);
    engine::Routine Work(std::type_index kind, Run own, Ptr<JobParams> param);
    void Stop(std::type_index kind);
    Run* Find(std::type_index kind, int number);

    HashMap<std::type_index, Run> m_jobs;
    int m_lastRun = 0;
};

}  // namespace game
