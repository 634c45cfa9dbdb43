// Shows the newest chat line at the lower edge of a full window or of a battle. Util::OpenChattingBar opens it in the
// layout that suits the phone's screen.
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
