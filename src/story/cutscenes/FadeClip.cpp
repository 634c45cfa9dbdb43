/*
 * Tints a cutscene's whole picture for the length of a clip, in a window that the clip opens as it
 * begins and closes as it ends.
 */
#include "engine/Cutscene.h"
#include "engine/Named.h"
#include "story/cutscenes/GUI_CutSceneFade.h"
#include "ui/system/GUIScene.h"

namespace game {

static const Named<GUI_CutSceneFade> s_window;

struct UIFadeClip final : Clip {
    Setting<Color> _FadeColor{"_FadeColor", {0, 0, 0, 1}};
    void enter() override {
        m_window = Open<GUI_CutSceneFade>();
        play(0);
    }
    void play(float time) override {
        if (!m_window) return;
        m_window->m_Sprite_Fade->color = _FadeColor;
        // With an alpha of 0.8 and a weight of 0.5, the sprite gets 0.4.
        m_window->m_Sprite_Fade->alpha = _FadeColor->a * weight(time);
    }
    void leave() override {
        if (m_window) m_window->Close();
    }
    Ref<GUI_CutSceneFade> m_window;
};
static const Named<UIFadeClip> s_fade;

}  // namespace game
