// What a guild shows of itself, in a list or as a window's head.
//     BoundGroup<GuildCard> guild{"guild"};  // "" in a row that is nothing else
//     guild->Show(MyGuild::BaseInfo());
#pragma once
#include "engine/Bound.h"
#include "engine/Widgets.h"

namespace game {
struct GuildBaseInfoObj;

struct GuildCard {
    Bound<Sprite> spr_MarkBackground{"spr_MarkBackground"}, spr_MarkSymbol{"spr_MarkSymbol"};
    Bound<Label> m_lbl_GuildName{"m_lbl_GuildName"}, m_lbl_BattlePower{"m_lbl_BattlePower"};
    Bound<Label> m_lbl_Count{"m_lbl_Count"}, m_lbl_Language{"m_lbl_Language"};
    Bound<Label> m_lbl_Condition{"m_lbl_Condition"};  // how one joins it

    void Show(const GuildBaseInfoObj& guild);
};

}  // namespace game
