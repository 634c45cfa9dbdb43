// Shows a new player his territory for the first time, after the opening film and before the first tutorial.
#pragma once
#include "core/jobs/SingleJob.h"

namespace game {

// Runs after each login, and whenever the player comes home, perhaps from a tutorial's battle that he has lost. Plays
// the intro if he hasn't seen it, then goes on with the tutorials.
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
