/*
 * Turns changes of a reward's state into animations of one mark. Show swaps in the new state and
 * restarts the routine with both the old and the new one.
 */
#include "ui/controls/RewardMark.h"

#include <utility>

#include "core/Enums.h"
#include "core/scene/AnimatorExtension.h"
#include "ui/controls/Controls.h"

namespace game {
using enum AchievementRewardState;

static Routine PlayMark(Ref<Animator> mark, AchievementRewardState state, std::optional<AchievementRewardState> before,
                        RewardMark::Plays plays) {
    // An empty `before` equals no state, so a reward first seen as Finished hides its mark without
    // the taken animation.
    const bool isTaken = before == Completed && state == Finished;
    Show(mark, state == Completed || isTaken);
    if (isTaken) {
        co_await Play(mark, plays.taken);
        Show(mark, false);
    } else if (state == Completed) {
        if (before) co_await Play(mark, plays.comes);
        AnimatorExtension::Play(mark, plays.waits, false);
    }
}
void RewardMark::Show(Component& row, AchievementRewardState state, const Plays& plays) {
    const auto before = std::exchange(m_shown, state);
    if (before == state) return;  // a running animation goes on
    m_playing.stop();
    m_playing = row.run(PlayMark(animator, state, before, plays));
}
void RewardMark::Forget() {
    m_shown.reset();
    m_playing.stop();
}

}  // namespace game
