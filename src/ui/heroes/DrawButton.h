// A button that makes a draw for tickets. It shows how many tickets the player has, and how many the draw takes.
//     BoundGroups<DrawButton> listButton{"listButton", 2};
//     listButton[0].Show({.kind = COMMON_GACHA_INFO::CONST_BASIC_GACHA_KIND});
#pragma once
#include "ui/buttons/UIButtonEx.h"
#include "ui/system/GUIDisplay.h"

namespace game {

struct Draw {
    std::int64_t kind = 0;  // of COMMON_GACHA_INFO
    std::int32_t count = 1;
    static Draw Of(std::int64_t kind, std::size_t button);  // button 0 draws once, button 1 several times

    std::int64_t Price() const;    // in tickets; 0: this draw isn't possible
    std::int64_t Tickets() const;  // that the player has
    bool CanPay() const { return Price() > 0 && Tickets() >= Price(); }
};

struct DrawButton {
    Bound<UIButtonEx> btnGacha{""};
    Bound<Sprite> sprIcon{"sprIcon"};
    Bound<Label> lblConsum{"lblConsum"};
    void Show(const Draw& draw) const;
};

}  // namespace game
