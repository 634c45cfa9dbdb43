/*
 * Stops the film with isByPlayer set to false, then closes the background.
 */
#include "ui/video/GUI_VideoBack.h"

#include "core/GameFlow.h"
#include "engine/Named.h"

namespace game {

void GUI_VideoBack::OnClickClose() {
    GameFlow::StopFilm(false);
    Close();
}

static const Named<GUI_VideoBack> s_named;

}  // namespace game
