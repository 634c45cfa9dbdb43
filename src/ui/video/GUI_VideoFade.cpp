/*
 * Runs two routines in turn: Cover() darkens the screen and hands over to Uncover(), which calls
 * middleCB, may wait for confirmCB, and then uncovers and closes.
 */
#include "ui/video/GUI_VideoFade.h"

#include <utility>

#include "core/scene/AnimatorExtension.h"
#include "engine/Frame.h"
#include "engine/Named.h"
#include "ui/system/GUIScene.h"

namespace game {

bool GUI_VideoFade::IsCheckOpenVideoFade() {
    const GUIScene* const scene = GUIScene::Instance();
    const auto* const fade = scene ? scene->GetDisplay<GUI_VideoFade>() : nullptr;
    return fade && (fade->IsOpened() || fade->IsOpening());
}

// Empties the callback before calling it, so a callback that leads back here doesn't run twice.
static void CallOnce(std::function<void()>& callback) {
    if (const auto call = std::exchange(callback, {})) call();
}

void GUI_VideoFade::OnRefreshed(const Param& param, bool) {
    if (!param || m_covering) return;
    m_uncovering.stop();
    m_covering = run(Cover());
}
void GUI_VideoFade::OnClosed(bool) {
    m_covering.stop();
    m_uncovering.stop();
    // Closing early still calls middleCB, since VideoManager finishes its film there.
    CallOnce(m_param.middleCB);
}

Routine GUI_VideoFade::Cover() {
    co_await Play(m_animator.get(), "gui_screenchange_start_fade");
    // From here on a refresh may start a new cover.
    m_covering = {};
    m_uncovering = run(Uncover());
}
Routine GUI_VideoFade::Uncover() {
    CallOnce(m_param.middleCB);
    m_animator->play("gui_screenchange_loop_fade");
    // Without confirmCB there is no wait at all, whatever LoopDurationMax says.
    for (double waited = 0; m_param.confirmCB && !m_param.confirmCB() && waited < m_param.LoopDurationMax;) {
        co_await nextFrame();
        waited += frame().delta;
    }
    co_await Play(m_animator.get(), "gui_screenchange_end_fade");
    CallOnce(m_param.endCB);
    Close();
}

static const Named<GUI_VideoFade> s_named;

}  // namespace game
