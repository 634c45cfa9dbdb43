/*
 * Fills a row from its guild's data; the mark consists of two sprites, background and symbol, both
 * looked up at the same icon size.
 */
#include "ui/guild/AlliedGuilds.h"

#include "data/shown/GuildMark.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/NameTag.h"

namespace game {

void AlliedGuildBlock::OnUpdatedBlock(const Data& guild) {
    using enum Util::SpriteSize;
    Util::SpriteTo(spr_MarkBackground, Util::GetGuildMarkBackGroundSpriteKey(guild.Mark, Icon));
    Util::SpriteTo(spr_MarkSymbol, Util::GetGuildMarkSymbolSpriteKey(guild.Mark, Icon));
    lbl_NickName->text = Util::MakeTextGuildNickTagOnly(guild.NickName);
}

}  // namespace game
