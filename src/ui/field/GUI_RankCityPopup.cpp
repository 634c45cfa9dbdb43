/*
 * Shows a ranking of guilds by their cities, with the player's own guild apart from the list.
 * OnRanking takes the server's answer, stores the own rank, redraws the own guild and fills the
 * sorted list. ShowMine needs only local guild data and m_myRank, so it can run before the answer
 * is there. Guild::Show draws both the own guild and the guild part of each list row.
 */
#include "ui/field/GUI_RankCityPopup.h"

#include <algorithm>

#include "core/text/ByteText.h"
#include "data/shown/FontColor.h"
#include "data/shown/GuildMark.h"
#include "data/shown/Icons.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/NameTag.h"
#include "engine/Named.h"
#include "model/field/Cities.h"
#include "model/guild/GuildBaseInfo.h"
#include "model/guild/MyGuild.h"
#include "net/proto/GS_RANK.h"
#include "requests/Battles.h"
#include "ui/controls/Controls.h"

namespace game {

void GUI_RankCityPopup::OnBuilt() {
    using Me = GUI_RankCityPopup;
    Asks(&Me::AskForRanking);
    Draws(&Me::ShowMine);
    m_sheetList->m_selectStyle = UISheet::eStyle::SingleSelect;
    ReceivePacket(&Me::OnRanking);
}
void GUI_RankCityPopup::OnOpened(const Param&) {
    // Otherwise a popup opened again would show the rank from last time until the new answer
    // comes.
    m_myRank = 0;
}
void GUI_RankCityPopup::AskForRanking() {
    AskOnce<proto::GS_RANK_GUILD_CITY_ACK>(SendHandle::SendGS_RANK_GUILD_CITY_REQ);
}

void GUI_RankCityPopup::ShowMine() {
    const GuildBaseInfoObj& mine = MyGuild::BaseInfo();
    // Without a guild the whole entry is hidden, though its fields are still filled below.
    myGuild.object().setActive(MyGuild::Exists());
    const std::string tag =
        Util::MakeLabelColorBBCodeText(Util::MakeTextGuildNickTagOnly(mine.GuildNick), FONT_COLOR::ORANGE_1);
    myGuild->Show({.mark = mine.GuildMark,
                   .name = tag + Util::MakeTextNameTagOnly(mine.GuildName),
                   .master = Util::MakeTextNameTagOnly(mine.MasterName),
                   .cities = static_cast<int>(Util::GetGuildCitys(MyGuild::GuildID()).size())});
    // Rank 3 is shown as 3, and rank 0 as a dash.
    m_lblRank->text =
        Util::TextFormat("GUILD_UI_SIEGEWAR_RANKING", m_myRank > 0 ? std::to_string(m_myRank) : std::string("-"));
}
void GUI_RankCityPopup::OnRanking(const proto::GS_RANK_GUILD_CITY_ACK& answer) {
    // Stored before ShowMine, which reads it for the rank label.
    m_myRank = answer.MyGuildRank();
    ShowMine();
    std::vector<ItemData> guilds;
    for (const auto& guild : answer.RankInfos()) {
        guilds.push_back(
            {.rank = guild.Rank(),
             .mark = guild.GuildMark(),
             .name = Util::MakeNameTagText("", Util::GetString(guild.NickName()), Util::GetString(guild.Name())),
             .master = Util::MakeTextNameTagOnly(Util::GetString(guild.MasterName())),
             .cities = guild.CityCount()});
    }
    // Lowest rank first. Guilds with an equal rank keep the order of the answer.
    std::ranges::stable_sort(guilds, {}, &ItemData::rank);
    m_sheetList->SetItems<Block>(std::move(guilds));
    m_sheetList->SelectItemAt(0);
}

void GUI_RankCityPopup::Guild::Show(const ItemData& guild) const {
    using enum Util::SpriteSize;
    Util::SpriteTo(m_sprMarkSymbol, Util::GetGuildMarkSymbolSpriteKey(guild.mark, Big));
    Util::SpriteTo(m_sprMarkBackground, Util::GetGuildMarkBackGroundSpriteKey(guild.mark, Big));
    m_lblGuildName->text = guild.name;
    m_lblMasterName->text = guild.master;
    m_lblCityCnt->text = Util::TextFormat("GUILD_UI_SIEGEWAR_GETCITY", guild.cities);
}
void GUI_RankCityPopup::Block::OnUpdatedBlock(const ItemData& item) {
    guild->Show(item);
    Util::SetTopRankingSprite(m_sprRank, item.rank);
    for (std::size_t place = 0; place < m_goBackground.size(); ++place) {
        // Places count from 0 and ranks from 1, so rank 2 shows only the background at place 1,
        // and rank 4 shows none.
        game::Show(m_goBackground[place], static_cast<int>(place) + 1 == item.rank);
    }
}

static const Named<GUI_RankCityPopup> s_named;

}  // namespace game
