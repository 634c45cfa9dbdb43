/*
 * Measures the frame rate over spans of at least a second and writes it with the screen's sizes
 * into the label. The method update counts and makes the text, and lateUpdate shows it. FPSCounter
 * creates the component when first enabled and later only switches its setting.
 */
#include "ui/debug/GUIFPS.h"

#include "core/text/Format.h"
#include "engine/Frame.h"
#include "ui/system/GUIScene.h"
#include "ui/system/GUIScreenInfo.h"

namespace game {

void GUIFPS::ResetFPS() {
    m_frames = 0;
    m_seconds = 0;
    m_text.clear();
    s_fps = 0;
    if (m_FPSText) m_FPSText->object().setActive(m_showFPS);
    m_onFPS = m_showFPS;
}
void GUIFPS::update() {
    // A changed setting takes effect here, with fresh counts.
    if (m_showFPS != m_onFPS) ResetFPS();
    if (!m_onFPS) return;
    ++m_frames;
    m_seconds += engine::frame().realDelta;
    if (m_seconds < 1) return;
    // Divides by the real span: 61 frames in 1.02 s give 59.80.
    s_fps = m_frames / m_seconds;
    m_text = *Format("{0:F2} fps", s_fps);
    m_frames = 0;
    m_seconds = 0;
}
void GUIFPS::lateUpdate() {
    if (!m_onFPS || !m_FPSText) return;
    std::string text = m_text;
    const auto add = [&text](std::string_view title, ScreenSize size) {
        text += *Format("\n[{0}]\nx: {1}, y: {2}", title, size.width, size.height);
    };
    add("System Resolution", GUIScreenInfo::DisplayResolution);
    add("Full Region", GUIScreenInfo::LogicalScreenSize);
    add("Workspace Region", GUIScreenInfo::WorkspaceScreenSize);
    m_FPSText->text = text + "\n";
}

void FPSCounter::SetEnable(bool enable) {
    GUIScene* const scene = GUIScene::Instance();
    if (!counter && enable && scene) {
        auto& place = *new SceneObject("FPSCounter", &scene->object());
        counter = place.add<GUIFPS>();
        counter->m_FPSText = Ref<Label>((new SceneObject("text", &place))->add<Label>());
    }
    if (counter) counter->m_showFPS = enable;
}

}  // namespace game
