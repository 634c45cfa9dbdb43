/*
 * Plays one of three animation states, whose names are put together from the step and the look of
 * the subclass: "start" with "fade" gives "gui_screenchange_start_fade".
 */
#include "ui/video/GUI_ScreenChange.h"

#include "engine/Named.h"

namespace game {

std::string GUI_ScreenChange::StateName(std::string_view step) const {
    return std::string("gui_screenchange_").append(step).append("_").append(m_look);
}
void GUI_ScreenChange::PlayFromStart(std::string_view step, PlayDone EndCb) {
    AnimatorExtension::PlayInFixedTime(_Animator.get(), StateName(step), 0, 0, true, std::move(EndCb));
}
void GUI_ScreenChange::PlayAnimation_Run() {
    _Animator->play(StateName("loop"));
    // Advances by no time, so that the loop state takes effect now.
    _Animator->advance(0);
}

static const Named<GUI_ScreenChange_Fade> s_fade;
static const Named<GUI_ScreenChange_Logo> s_logo;

}  // namespace game
