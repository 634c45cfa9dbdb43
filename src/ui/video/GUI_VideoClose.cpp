/*
 * The button and Escape both lead to GoBack(), which reports the stop as the player's own, but
 * does nothing once the fade is open.
 */
#include "ui/video/GUI_VideoClose.h"

#include "core/GameFlow.h"
#include "engine/Named.h"
#include "ui/video/GUI_VideoFade.h"

namespace game {

bool GUI_VideoClose::OnKeyDown(Key key) {
    if (key != Key::Escape) return false;
    GoBack();
    return true;
}
void GUI_VideoClose::GoBack() {
    if (GUI_VideoFade::IsCheckOpenVideoFade()) return;  // the film is ending already
    GameFlow::StopFilm(true);
    Close();
}

static const Named<GUI_VideoClose> s_named;

}  // namespace game
