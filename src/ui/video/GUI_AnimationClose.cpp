/*
 * Ends the cutscene and then closes the window, for the button and Escape alike; OnKeyDown()
 * returns true for Escape alone.
 */
#include "ui/video/GUI_AnimationClose.h"

#include "engine/Named.h"
#include "story/cutscenes/TerritoryIntro.h"

namespace game {

bool GUI_AnimationClose::OnKeyDown(Key key) {
    if (key == Key::Escape) CloseAnimation();
    return key == Key::Escape;
}
void GUI_AnimationClose::CloseAnimation() {
    TerritoryCutSceneJob::EndAnimation();
    Close();
}

static const Named<GUI_AnimationClose> s_named;

}  // namespace game
