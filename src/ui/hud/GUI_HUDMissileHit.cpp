/*
 * Each refresh with a parameter sets the text and restarts the animation, whose end closes the
 * plate.
 */
#include "ui/hud/GUI_HUDMissileHit.h"

#include "core/scene/AnimatorExtension.h"
#include "data/shown/LocalizedText.h"
#include "engine/Named.h"

namespace game {

void GUI_HUDMissileHit::OnRefreshed(const Param& param, bool) {
    if (!param) return;
    Text->text = Util::TextFormat(m_param.strTextKey, m_param.nValue);
    // The earlier run would otherwise close the plate during the new animation.
    m_playing.stop();
    m_playing = run(PlayOnce());
}
Routine GUI_HUDMissileHit::PlayOnce() {
    co_await Play(anim, "gui_hudmissilehit");
    Close();
}

static const Named<GUI_HUDMissileHit> s_named;

}  // namespace game
