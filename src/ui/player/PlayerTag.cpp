/*
 * Hands each part of a player to the shared helpers for portraits, commander ranks and name tags.
 */
#include "ui/player/PlayerTag.h"

#include "data/shown/NameTag.h"

namespace game {

void PlayerTag::Show(const Player& player) const {
    Util::SetPortraitRound(m_sprUserFace, m_customPortrait, player.portrait);
    Util::SetCommanderRankUI(wrapper_Rank, player.rank);
    m_lblUserName->text = Util::MakeNameTagText("", player.guildNick, player.name);
}

}  // namespace game
