// A job that takes several frames. Only one job of each class runs at a time.
//     struct ShowIntro : SingleJob { engine::Routine OnExecute(Ptr<JobParams>) override { … } };
//     SingleJobManager::Instance().Execute<ShowIntro>();
#pragma once
#include <vector>

#include "core/Ptr.h"
#include "engine/Routine.h"

namespace game {

struct JobParams {
    virtual ~JobParams() = default;
};

class SingleJob {
public:
    virtual ~SingleJob() = default;
    virtual engine::Routine OnExecute(Ptr<JobParams> param) = 0;
    virtual void OnExit() {}  // only called when the job has come to its end

    // Starts further work, which is stopped together with the job.
    engine::RoutineHandle StartCoroutine(engine::Routine routine);
    void StopAllCoroutine();

private:
    std::vector<engine::RoutineHandle> m_coroutines;
};

}  // namespace game
