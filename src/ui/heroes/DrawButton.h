// A button that draws for tickets: it tells how many the player has, and how many he needs.
//     BoundGroups<DrawButton> listButton{"listButton", 2};
//     listButton[0].Show({.kind = COMMON_GACHA_INFO::CONST_BASIC_GACHA_KIND});
#pragma once
#include "ui/buttons/UIButtonEx.h"
#include "ui/system/GUIDisplay.h"

namespace game {

struct Draw {
    std::int64_t kind = 0;  // of COMMON_GACHA_INFO
    std::int32_t count = 1;
    static Draw Of(std::int64_t kind, std::size_t button);  // the first draws once, the second several times

    std::int64_t Price() const;    // in tickets; 0 for what can't be drawn
    std::int64_t Tickets() const;  // that he has
    bool CanPay() const { return Price() > 0 && Tickets() >= Price(); }
};

struct DrawButton {
    Bound<UIButtonEx> btnGacha{""};
    Bound<Sprite> sprIcon{"sprIcon"};
    Bound<Label> lblConsum{"lblConsum"};
    void Show(const Draw& draw) const;
};

}  // namespace game
