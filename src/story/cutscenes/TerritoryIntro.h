// A new player's first look at his territory, after the film of the start and before the first tutorial.
#pragma once
#include "core/jobs/SingleJob.h"

namespace game {

// Begun with the game: shows it to whom it is due, and leads everybody into the tutorials.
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
