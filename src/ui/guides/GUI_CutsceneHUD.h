// A line of text that follows a place in a cutscene.
//     window->Show("STORY_PLACE");
//     window->SetHUDPosition(ship, {0, 20});  // in each frame
#pragma once
#include "ui/system/WindowDisplay.h"

namespace game {

class GUI_CutsceneHUD final : public WindowDisplay {
public:
    Bound<SceneObject> Root{"Root"};
    Bound<Label> lbl_SubName{"Root/lbl_SubName"};

    void Show(std::string_view textKey);
    void SetHUDPosition(const SceneObject& place, Vec2 offset);

protected:
    void OnOpened(const Param&) override { Root->setActive(false); }
};

}  // namespace game
