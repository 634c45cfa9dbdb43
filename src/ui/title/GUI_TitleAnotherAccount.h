// Asks how to begin on a device on which nobody has logged in yet: as a guest, or with an existing account.
#pragma once
#include "ui/system/WindowDisplay.h"

namespace game {

class GUI_TitleAnotherAccount final : public WindowDisplay {
public:
    Bound<Button> Btn_Login{"Btn_Login"}, Btn_ChangeLogin{"Btn_ChangeLogin"};

protected:
    void OnBuilt() override;

private:
    void OnLogin();
    void OnChangeLogin();
};

}  // namespace game
