// The dark background of a film that fills the screen, with a button that ends the film.
#pragma once
#include "ui/system/WindowDisplay.h"

namespace game {

class GUI_VideoBack final : public WindowDisplay {
public:
    Bound<Button> Button_Close{"Button_Close"};

protected:
    void OnBuilt() override { BindControlEvent(Button_Close, &GUI_VideoBack::OnClickClose); }

private:
    void OnClickClose();
};

}  // namespace game
