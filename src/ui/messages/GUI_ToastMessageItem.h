// Tells the player what he has just got, in a toast of its own beside those of ToastMessage.
#pragma once
#include "ui/system/WindowDisplay.h"

namespace game {

class GUI_ToastMessageItem final : public WindowDisplay {
public:
    struct PARAM {
        std::string strTitle, strContent;  // texts or their keys
    };
    Bound<Label> lblTitle{"lblTitle"}, lblContent{"lblContent"};
    Setting<float> m_keepAliveSec{"m_keepAliveSec", 2};

    int DisplayLayerID() const override { return MainGUIManager::TopMost; }

protected:
    void OnBuilt() override;

private:
    void ShowAll();
    PARAM m_param;
};

}  // namespace game
