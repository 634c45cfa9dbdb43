// The story's beginning as a cutscene, for a player who has just come. The film in StartCoWorker takes its place now;
// how long it ran goes to the server with the start of the game.
//     SingleJobManager::Instance().Execute<IntroJob>();
#pragma once
#include "core/jobs/SingleJob.h"

namespace game {

struct IntroJob : SingleJob {
    static constexpr std::string_view introCutSceneName = "cutscene_intro";
    engine::Routine OnExecute(Ptr<JobParams> param) override;
    void OnExit() override;
};

}  // namespace game
