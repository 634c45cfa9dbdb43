// Tells the player for a moment that the market has new goods.
#pragma once
#include "ui/system/WindowDisplay.h"

namespace game {

class GUI_ShopToastMessageGadget final : public WindowDisplay {
public:
    Bound<Label> m_contentText{"m_contentText"};
    Setting<float> m_keepAliveSec{"m_keepAliveSec", 2};

protected:
    void OnOpened(const Param& param) override;
};

}  // namespace game
