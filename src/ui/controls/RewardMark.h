// The mark over a reward in a row. It shows while the reward waits, and plays when the reward comes and when it is
// taken.
//     RewardMark mark{"mark"};
//     mark.Show(*this, row.state, {.taken = "fx_ui_passevent_end"});  // in OnUpdatedBlock
//     mark.Forget();                                                  // in OnStateAppeared and onDisable
#pragma once
#include <optional>
#include <string_view>

#include "core/EnumsFwd.h"
#include "engine/Animator.h"
#include "engine/Bound.h"
#include "engine/Routine.h"

namespace game {

struct RewardMark {
    struct Plays {  // states of the mark's animator
        std::string_view comes = {}, waits = {}, taken = {};
    };
    engine::Bound<engine::Animator> animator;

    explicit RewardMark(const char* node) : animator(node) {}
    void Show(engine::Component& row, AchievementRewardState state, const Plays& plays);  // None: not available
    void Forget();  // the next Show won't animate a change of state

private:
    std::optional<AchievementRewardState> m_shown;
    engine::RoutineHandle m_playing;
};

}  // namespace game
