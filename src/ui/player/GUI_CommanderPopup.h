// Shows the player's own commander as other players see him. Util::OpenCommanderDetailInfo opens it.
#pragma once
#include "ui/player/CommanderCard.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_CommanderPopup final : public PopupDisplay {
public:
    BoundGroup<CommanderCard> card{"card"};
    Bound<UIButtonEx> m_BtnClose{"m_BtnClose"};

protected:
    void OnBuilt() override;
    void OnOpened(const Param&) override { card->tabs.Select(0); }

private:
    void ShowAll();
    void OnTab(int) {}
};

}  // namespace game
