/*
 * Fades the logos in and out in a single routine and then notifies the opener. A refresh with
 * splashStart set begins again at the first logo, and closing stops the routine without the
 * notification.
 */
#include "ui/video/GUI_IntroCIScreen.h"

#include "engine/Named.h"

namespace game {

void GUI_IntroCIScreen::OnOpened(const Param&) {
    ShowSplash(nullptr);
}
void GUI_IntroCIScreen::OnRefreshed(const Param& param, bool) {
    m_texBG->color = m_param.backgroundColor;
    if (!param || !m_param.splashStart) return;
    m_showing.stop();
    m_showing = run(ShowAll());
}

void GUI_IntroCIScreen::ShowSplash(const SceneObject* splash) {
    for (SceneObject* const each : m_splashTweener->object().children()) each->setActive(each == splash);
}
Routine GUI_IntroCIScreen::ShowAll() {
    constexpr double kBeforeFadeIn = 0.1, kBeforeFadeOut = 1;
    TweenAlpha& fade = *m_splashTweener;
    fade.from = 0;
    fade.to = 1;
    // Walks over a copy of the list, as the routine is suspended many times within the loop.
    for (const SceneObject* const splash : std::vector(fade.object().children())) {
        ShowSplash(splash);
        for (const bool in : {true, false}) {
            // Fades in from 0 after 0.1 seconds, then backwards from 1 after a full second.
            fade.delay = in ? kBeforeFadeIn : kBeforeFadeOut;
            fade.sample(in ? 0.0f : 1.0f);
            fade.play(in);
            co_await until([&] { return !fade.enabled(); });
        }
    }
    InvokeNotifyEvent({});
}

static const Named<GUI_IntroCIScreen> s_named;

}  // namespace game
