// The newest line of the chat along the lower edge of a full window, or of a battle. The bar with the window's title
// opens it, in the look that the phone's screen asks for.
#pragma once
#include "ui/main/BottomMenuBarBase.h"

namespace game {

class GUI_WindowChattingBar final : public BottomMenuBarBase {
public:
    Bound<Label> m_lblLevel{"m_ChatUI/m_lblLevel"}, m_lblName{"m_ChatUI/m_lblName"}, m_lblText{"m_ChatUI/m_lblText"};

protected:
    void OnBuilt() override;
    void RefreshUI_ChatLine() override;
};

}  // namespace game
