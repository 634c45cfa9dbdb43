// Asks which kind of chat room to make: with one other player, or for a group.
#pragma once
#include "ui/buttons/UIButtonEx.h"
#include "ui/system/PopupDisplay.h"

namespace game {

struct FoundUser;

class GUI_ChatRMakePopup final : public PopupDisplay {
public:
    Bound<UIButtonEx> btn_Private{"btn_Private"}, btn_Group{"btn_Group"};

protected:
    void OnBuilt() override;

private:
    void OnClickPrivate();
    void OnClickGroup();
};

}  // namespace game
