/*
 * Each ShowZoom restarts a two-second period at full opacity; after it, OnLoop fades the bar and
 * closes it.
 */
#include "ui/field/GUI_FieldZoomBar.h"

#include "engine/Frame.h"
#include "engine/Named.h"
#include "world/camera/CamComponent_Seamless.h"
#include "world/camera/GameCameraController.h"
#include "world/field/SeamlessManager.h"

namespace game {

void GUI_FieldZoomBar::ShowZoom() {
    Open<GUI_FieldZoomBar>();
}
void GUI_FieldZoomBar::OnRefreshed(const Param&, bool) {
    constexpr double kSeconds = 2;
    m_shownUntil = frame().time + kSeconds;
    m_widget->alpha = 1;
}
void GUI_FieldZoomBar::OnLoop() {
    constexpr float kFade = 0.016f;  // per frame
    const auto* const view = dynamic_cast<CamComponent_Seamless*>(GameCameraController::CurCamComponet());
    const bool isFar = view && SeamlessManager::ObjectShowLevel() > 0;
    // Without a seamless camera, or at show level 0, the bar stays empty.
    m_prgZoom->value = isFar ? view->CurZoom() / SeamlessManager::ZoomMax : 0;
    if (frame().time < m_shownUntil) return;
    // From 1 down in steps of 0.016, the fade takes about 63 frames.
    m_widget->alpha = m_widget->alpha - kFade;
    if (m_widget->alpha <= 0) Close();
}

static const Named<GUI_FieldZoomBar> s_named;

}  // namespace game
