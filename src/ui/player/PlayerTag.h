// Shows who a player is, in a row of a list: his portrait, his rank, and his name with that of his guild.
//     BoundGroup<PlayerTag> player{""};  // in the row itself
//     player->Show({.portrait = user.ImageID, .rank = user.CommanderRank, .guildNick = nick, .name = name});
#pragma once
#include "ui/controls/CustomPortrait.h"
#include "ui/slots/GUI_RankSlot.h"

namespace game {

struct PlayerTag {
    struct Player {
        std::uint64_t portrait = 0;
        std::int64_t rank = 0;
        std::string_view guildNick, name;
    };
    Bound<Sprite> m_sprUserFace{"m_sprUserFace"};
    Bound<CustomPortrait> m_customPortrait{"m_customPortrait"};
    Bound<GUI_RankSlotWrapper> wrapper_Rank{"wrapper_Rank"};
    Bound<Label> m_lblUserName{"m_lblUserName"};

    void Show(const Player& player) const;
};

}  // namespace game
