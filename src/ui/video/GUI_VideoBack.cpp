#include "ui/video/GUI_VideoBack.h"

#include "app/VideoManager.h"
#include "engine/Named.h"

namespace game {

void GUI_VideoBack::OnClickClose() {
    VideoManager::Instance().Stop(false);
    Close();
}

static const Named<GUI_VideoBack> s_named;

}  // namespace game
