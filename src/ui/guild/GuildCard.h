// Shows a guild's mark, name and main data, in a row of a list or at the head of a window.
//     BoundGroup<GuildCard> guild{"guild"};  // "" if the card fills the whole row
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
    Bound<Label> m_lbl_Condition{"m_lbl_Condition"};  // how players can join the guild

    void Show(const GuildBaseInfoObj& guild);
};

}  // namespace game
