// Plays the story's opening as a cutscene for a new player. The film in StartCoWorker has taken its place; how long the
// cutscene ran is sent to the server when the game starts.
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
