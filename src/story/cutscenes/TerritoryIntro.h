// Shows a new player his territory for the first time, after the opening film and before the first tutorial.
#pragma once
#include "core/jobs/SingleJob.h"

namespace game {

// Runs whenever the game has started on the server: plays the intro if the player hasn't seen it, then starts the
// tutorials.
class TerritoryCutSceneJob final : public SingleJob {
public:
    static bool IsPlaying() { return s_isPlaying; }
    static void EndAnimation() { s_isSkipped = true; }

    engine::Routine OnExecute(Ptr<JobParams> param) override;

private:
    static engine::Routine PlayIntro();
    static inline bool s_isPlaying = false, s_isSkipped = false;
};

}  // namespace game
