/*
 * Fills the labels and the two sprites of a guild card from one guild's base data. Show sets every
 * widget on each call, so a card can be given another guild without being cleared first.
 */
#include "ui/guild/GuildCard.h"

#include "core/Enums.h"
#include "data/shown/Amount.h"
#include "data/shown/FontColor.h"
#include "data/shown/GuildMark.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/NameTag.h"
#include "model/guild/GuildBaseInfo.h"
#include "model/guild/GuildManager.h"

namespace game {

// Gives the condition in its own colour, green for open, orange for by permission and red for
// closed. A join type without a case gives an empty label.
static std::string JoinCondition(EnumGuildJoinType type) {
    const auto text = [](std::string_view key, FONT_COLOR color) {
        return Util::MakeLabelColorBBCodeText(Util::Text(key), color);
    };
    switch (type) {
        case EnumGuildJoinType::Free:
            return text("GUILD_UI_JOIN_CONDITION_FREE", FONT_COLOR::GREEN_1);
        case EnumGuildJoinType::Confirm:
            return text("GUILD_UI_JOIN_CONDITION_PERMISSION", FONT_COLOR::ORANGE_1);
        case EnumGuildJoinType::Disabled:
            return text("GUILD_UI_JOIN_CONDITION_BLOCK", FONT_COLOR::RED_1);
        default:
            return {};
    }
}

void GuildCard::Show(const GuildBaseInfoObj& guild) {
    using enum Util::SpriteSize;
    // The mark consists of two sprites, and both keys are derived from the same GuildMark value.
    Util::SpriteTo(spr_MarkBackground, Util::GetGuildMarkBackGroundSpriteKey(guild.GuildMark, Icon));
    Util::SpriteTo(spr_MarkSymbol, Util::GetGuildMarkSymbolSpriteKey(guild.GuildMark, Icon));
    m_lbl_GuildName->text = Util::MakeNameTagText("", guild.GuildNick, guild.GuildName);
    m_lbl_BattlePower->text = Util::MakeAmountString(guild.BattlePower, {.fullset = true});
    // Members and limit share one label, so 30 members with a limit of 50 read 30/50.
    m_lbl_Count->text = *Format("{0}/{1}", GuildManager::GetMemberCount(guild), GuildManager::GetMemberCap(guild));
    m_lbl_Language->text = guild.LanguageUIText();
    m_lbl_Condition->text = JoinCondition(guild.JoinType);
}

}  // namespace game
