// Work over several frames of which one of each class runs at a time.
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
    virtual void OnExit() {}  // only when the work has come to its end

    // Further work that is stopped with the job.
    engine::RoutineHandle StartCoroutine(engine::Routine routine);
    void StopAllCoroutine();

private:
    std::vector<engine::RoutineHandle> m_coroutines;
};

}  // namespace game
