#include "app/StageStart.h"

#include <algorithm>

#include "app/StageManager.h"
#include "app/StartCoWorker.h"
#include "platform/reports/CorvaneTrackerManager.h"

namespace game {

// The login goes on in the next stage, which waits for it.
Routine StageStart::OnEnter(Param) {
    using enum StartCoWorker::eWork_Type;
    const auto works = {NetCorvaneService, RscLoadQDT, StaticManagerInitialize, CheckExistUserWithVXID};
    do {
        co_await nextFrame();
    } while (std::ranges::any_of(works, &StartCoWorker::IsWorking));
    CorvaneTrackerManager::TrackerEventFunnelInitializeEnd();
    StageManager::GotoNextStage();
}

}  // namespace game
