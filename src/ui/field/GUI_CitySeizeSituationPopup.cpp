/*
 * Asks the server for the guild ranking of one siege and turns the answer into a sheet sorted by
 * points, a line for the player's own guild and two server totals. The chosen city or tower is
 * kept in m_param, and later steps look the city up from it again instead of holding on to it.
 * Begin empties the old figures, ShowCity draws what the client already knows, and AskForRanking
 * sends the request that OnRanking answers. Beside this, one timer repeats the request during a
 * siege, and another moves the clock and closes the popup.
 */
#include "ui/field/GUI_CitySeizeSituationPopup.h"

#include <algorithm>

#include "core/FieldMove.h"
#include "core/text/ByteText.h"
#include "data/rows/IQDT.h"
#include "data/shown/Amount.h"
#include "data/shown/CityText.h"
#include "data/shown/GuildMark.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/NameTag.h"
#include "data/tables/CLIENT_HELP_POPUP_INFO.h"
#include "data/tables/COMMON_SIEGE_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/battles/ServerInvasionManager.h"
#include "model/field/Cities.h"
#include "model/field/FODCity.h"
#include "model/guild/GuildBaseInfo.h"
#include "model/guild/MyGuild.h"
#include "net/RuntimeData.h"
#include "net/proto/GS_FIELD.h"
#include "requests/Field.h"
#include "ui/field/CityUI.h"
#include "ui/system/GUIScene.h"

namespace game {

static const ServerInvasionManager& Invasion() {
    return ServerInvasionManager::Instance();
}

// ShowCity takes a GuildDBID of 0 as having no guild, so for such a player no guild with a nonzero
// ID matches.
static bool IsMine(const GUI_CitySeizeSituationPopup::ItemData& guild) {
    return static_cast<std::int64_t>(guild.id.DatabaseID()) == User::GuildDBID();
}

void GUI_CitySeizeSituationPopup::OpenFor(const ObjID& cityOrTower) {
    // The lambda holds its own copy of the ID, so it doesn't depend on the caller's reference if
    // it runs later.
    Util::WhenSeen(cityOrTower, [cityOrTower] { Open<GUI_CitySeizeSituationPopup>({.cityOrTower = cityOrTower}); });
}

void GUI_CitySeizeSituationPopup::OnBuilt() {
    using Me = GUI_CitySeizeSituationPopup;
    TakeParam(m_param, &Me::Begin);
    Draws(&Me::ShowCity);
    Asks(&Me::AskForRanking);
    BindHelp(btn_Guide, CLIENT_HELP_POPUP_INFO::KIND_CITY_INFO);
    BindControlEvent(btn_Coord, &Me::OnClickGo);
    ReceiveAnswer(&Me::OnRanking);
    // The interval from the table is in milliseconds and is raised to at least one second: 300
    // gives 1 s, 5000 stays 5 s. A zero or tiny value therefore can't flood the server with
    // requests.
    Every(
        std::max(std::chrono::milliseconds(COMMON_SIEGE_INFO::REQUEST_SEIZE_SITUATION_REFRESH_INTERVAL), TimeSpan(1s)),
        &Me::AskAgain);
    Every(1s, &Me::PassTime);
}

void GUI_CitySeizeSituationPopup::Begin() {  // the answer about this city is still to come
    // Without this, rows and totals from an earlier city would stay on screen until the new
    // ranking arrives.
    sheet_JoinGuilds->ShowItems<Block>({}, &ItemData::id);
    ownServer->lbl_Score->text = otherServer->lbl_Score->text = "";
}
void GUI_CitySeizeSituationPopup::ShowCity() {
    const auto city = Util::FindCity(m_param.cityOrTower);
    // Either lookup can fail; the title is then left blank instead of reading from a null row.
    const auto* const row = city ? Util::CityRowOf(city->MyObjID) : nullptr;
    lbl_Title->text = row ? Util::TextFormat("COMMON_UI_OCCUPATION_CITY_STATE", Util::TextCityGrade(*row),
                                             Util::Text(row->GetNameKey()))
                          : "";
    const bool isMatched = Invasion().eMatchStatus == EnumServerMatchStatus::Processing && Invasion().IsShown();
    // The two panels exclude each other. On a world war server a running match still shows
    // go_Info, not the server scores.
    const bool isInvasion = isMatched && !RuntimeData::IsServerType(EnumGameServerType::WorldWar);
    Show(go_ServerScore, isInvasion);
    Show(go_Info, !isInvasion);
    ownServer->lbl_Server->text = "#" + std::to_string(Invasion().GetHomeServerID());
    otherServer->lbl_Server->text = "#" + std::to_string(Invasion().GetAwayServerID());
    const GuildBaseInfoObj& mine = MyGuild::BaseInfo();
    myGuild.object().setActive(User::GuildDBID() != 0);
    // No points are given here, so each redraw puts the guild back to a zero amount until
    // OnRanking fills in the real one.
    myGuild->Show({.mark = mine.GuildMark, .name = Util::MakeNameTagText("", mine.GuildNick, mine.GuildName)});
}
void GUI_CitySeizeSituationPopup::AskForRanking() {
    const auto city = Util::FindCity(m_param.cityOrTower);
    // Outside a siege and an invasion nothing is sent, so the sheet stays as Begin left it.
    if (!city || (!city->IsDuringSiegeWar() && !Invasion().InProgressInvasion())) return;
    // m_param may name a tower, so the request carries the ID of the city that was found for it.
    AskOnce<proto::GS_FIELD_CITY_SIEGEWAR_RANK_INFO_ACK>(SendHandle::SendGS_FIELD_CITY_SIEGEWAR_RANK_INFO_REQ,
                                                         city->MyObjID);
}
void GUI_CitySeizeSituationPopup::AskAgain() {  // points change only while the city is under siege
    const auto city = Util::FindCity(m_param.cityOrTower);
    // During an invasion without a siege of this city, the timer sends nothing and the ranking
    // already received stays.
    if (city && city->IsDuringSiegeWar()) AskForRanking();
}
void GUI_CitySeizeSituationPopup::PassTime() {
    const auto city = Util::FindCity(m_param.cityOrTower);
    const bool isOn = city && city->IsDuringSiegeWar();
    // An unknown city counts as not under siege, so it keeps the popup open only while an invasion
    // is in progress.
    if (!isOn && !Invasion().InProgressInvasion()) return Close();
    siege.Show(m_param.cityOrTower);
    // In an invasion without a siege the popup stays open, but there is no siege time to show.
    Show(siege.label, isOn);
}

void GUI_CitySeizeSituationPopup::OnRanking(const proto::GS_FIELD_CITY_SIEGEWAR_RANK_INFO_ACK& told) {
    constexpr std::int64_t kOfHomeServer = 0, kOfAwayServer = 2;
    myGuild->lbl_Point->text = "0";  // unless the player's guild is in the ranking
    std::vector<ItemData> guilds;
    std::int64_t ofHome = 0, ofAway = 0;
    for (const auto& guild : told.RankInfo()) {
        const std::string nick = Util::GetString(guild.GuildNick()), name = Util::GetString(guild.GuildName());
        guilds.push_back({.id = guild.GuildID(),
                          .rank = guild.Rank(),
                          .mark = guild.GuildMark(),
                          .points = guild.Point(),
                          .name = Util::MakeNameTagText("", nick, name),
                          .holdsCity = guild.SeizeCity(),
                          .holdsTower = guild.SeizeTower()});
        // Guilds of another type count for neither server. With types 0, 2 and 1 and points 500,
        // 300 and 200, the totals are 500 and 300, and the last guild appears only in the sheet.
        if (guild.GuildType() == kOfHomeServer) ofHome += guild.Point();
        if (guild.GuildType() == kOfAwayServer) ofAway += guild.Point();
        // Has to follow the push_back, as it reads the entry just added; it replaces the "0" set
        // above.
        if (IsMine(guilds.back())) myGuild->Show(guilds.back());
    }
    // In the away server the totals change sides: 500 for type 0 and 300 for type 2 show as 300
    // for ownServer and 500 for otherServer.
    if (RuntimeData::IsInAwayServer()) std::swap(ofHome, ofAway);
    ownServer->lbl_Score->text = Util::MakeAmountString(ofHome, {.fullset = true});
    otherServer->lbl_Score->text = Util::MakeAmountString(ofAway, {.fullset = true});
    // Most points come first, and guilds with equal points keep the order of the answer. The rank
    // on each row is the one the server sent, not the position after this sort.
    std::ranges::stable_sort(guilds, std::greater(), &ItemData::points);
    sheet_JoinGuilds->ShowItems<Block>(std::move(guilds), &ItemData::id);
}

void GUI_CitySeizeSituationPopup::Guild::Show(const ItemData& guild) const {
    using enum Util::SpriteSize;
    Util::SpriteTo(spr_MarkSymbol, Util::GetGuildMarkSymbolSpriteKey(guild.mark, Big));
    Util::SpriteTo(spr_MarkBack, Util::GetGuildMarkBackGroundSpriteKey(guild.mark, Big));
    lbl_Name->text = guild.name;
    lbl_Point->text = Util::MakeAmountString(guild.points, {.fullset = true});
}
void GUI_CitySeizeSituationPopup::Block::OnUpdatedBlock(const ItemData& item) {
    constexpr int kTopRanks = 3;
    constexpr float kNameWithoutMark = 2;
    const bool isTop = item.rank <= kTopRanks;
    // Must come before the colouring below: it writes both texts afresh, so a block that is
    // updated again doesn't collect one colour code after another.
    guild->Show(item);
    // The player's own guild keeps its colour even in the top three: at rank 2 it gets [A6CF45],
    // not [FFB700].
    const std::string color = IsMine(item) ? "[A6CF45]" : isTop ? "[FFB700]" : "[FFFFFF]";
    for (Label* const label : {guild->lbl_Name.get(), guild->lbl_Point.get()}) label->text = color + label->text;
    Show(guild->spr_MarkSymbol, isTop);
    Show(guild->spr_MarkBack, isTop);
    // Without a mark the name moves into the free space. Both cases set the position, because a
    // block may show a top guild now and a lower one later; m_nameBesideMark was read before any
    // such move.
    guild->lbl_Name->object().localPosition.x = isTop ? m_nameBesideMark : kNameWithoutMark;
    Show(spr_TopRank, isTop);
    Show(lbl_Rank, !isTop);
    // Rank 2, for example, gives SPR_SEIZE_RANK_ICON_02. Only ranks up to kTopRanks get here, so
    // one digit after the 0 is enough.
    if (isTop) Util::SpriteTo(spr_TopRank, "SPR_SEIZE_RANK_ICON_0" + std::to_string(item.rank));
    lbl_Rank->text = std::to_string(item.rank);
    // Icons fill the sprites from the front without gaps: a guild that holds only the tower shows
    // its icon in the first sprite, and the second is hidden.
    std::vector<std::string_view> held;
    if (item.holdsCity) held.push_back("SPR_SEIZE_CITY_ICON");
    if (item.holdsTower) held.push_back("SPR_SEIZE_TOWER_ICON");
    for (std::size_t i = 0; i < spr_Seizes.size(); ++i) {
        Show(spr_Seizes[i], i < held.size());
        if (i < held.size()) Util::SpriteTo(spr_Seizes[i], held[i]);
    }
}

void GUI_CitySeizeSituationPopup::OnClickGo() {
    const auto city = Util::FindCity(m_param.cityOrTower);
    if (!city) return;
    Close();
    Util::ShowOnField({.cell = city->Cell(), .target = city->MyObjID});
}

static const Named<GUI_CitySeizeSituationPopup> s_named;

}  // namespace game
