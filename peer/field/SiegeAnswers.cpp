/*
 * Answers the client's requests about the city's siege, its tower, the guild's reservations and
 * the invasion, and sends news when a siege has ended or the city is lost. The handlers keep no
 * state of their own: they read or change the player's siege, trips, guild hall and map, and build
 * their answers from the result. Where a handler changes something, the change comes first, so
 * that the places and supplies in the answer show the new state. Several requests that don't fit
 * the present state get an empty list. What happens beside an answer, such as marches turning
 * home, goes out through me.news.
 */
#include "peer/field/SiegeAnswers.h"

#include <algorithm>

#include "core/Enums.h"
#include "net/Error.h"
#include "net/answer/GS_FIELD.h"
#include "net/answer/GS_GUILD.h"
#include "net/answer/GS_SERVER.h"
#include "net/answer/INFO_CITY.h"
#include "net/proto/GS_FIELD.h"
#include "net/proto/GS_GUILD.h"
#include "net/proto/GS_RANK.h"
#include "net/proto/GS_SERVER.h"
#include "peer/Clock.h"
#include "peer/OnRequest.h"
#include "peer/Player.h"
#include "peer/SampleRows.h"
#include "peer/field/FieldMap.h"
#include "peer/field/FieldNews.h"
#include "peer/field/Invasion.h"
#include "peer/field/Siege.h"
#include "peer/field/Trips.h"
#include "peer/guild/GuildBoard.h"
#include "peer/guild/GuildHall.h"
#include "peer/guild/Membership.h"
#include "peer/items/Purse.h"
#include "peer/mail/Mailbox.h"
#include "peer/player/Accounts.h"
#include "peer/player/Rankings.h"

namespace peer {

using namespace game;

// The holder is read from the siege as it stands, so this has to be called after the city has
// changed hands. FirstSeize is true for siege number 1 and false from number 2 on.
Answer TellFall(const Siege& siege) {
    return Make(answer::GS_FIELD_CITY_SIEGEWAR_OCCUPATION_CITY_NFY{.CityKind = static_cast<int>(Siege::kCity.KIND()),
                                                                   .OccupyInfo = siege.Holder(Siege::kCity),
                                                                   .FirstSeize = siege.Number() == 1});
}

// Squads that stand guard are sent home, and the news carries their changed marches. Squads still
// on their way aren't in CityWait, so LeaveCity passes them by; Trips::Act asks on their arrival
// whether the guild holds the place. The empty ID tells the guild hall that it has no city. Siege
// times are in seconds, but marches need GameTimeMS.
void GiveUpCity(Player& me) {
    me.siege->GiveUp();
    for (const auto& march : me.trips->LeaveCity(GameTimeMS(me))) me.news.push_back(Tell(march));
    me.guilds->HoldCity({});
}

void TellOfCity(Player& me, Siege::News news) {
    const Siege& siege = *me.siege;
    // Keeper is empty while a siege goes on, so this call also takes the city from the guild hall
    // once the next siege has begun.
    me.guilds->HoldCity(siege.Keeper());
    if (news == Siege::News::Lost) {
        me.news.push_back(TellFall(siege));
    } else if (siege.IsKept()) {
        // If the sample row is missing, the mail still goes out, but without rewards.
        const auto row =
            SampleRowOf("COMMON_SIEGE_INFO", "[TABLE]", {{"KIND", static_cast<std::int64_t>(Siege::kCity.KIND())}});
        // Sieges 1, 2 and 3 bring the first reward; from the fourth on, the mail comes with an
        // empty list.
        constexpr int kRewarded = 3;  // FIRST_REWARD_LIMIT_COUNT
        me.news.push_back(Make(me.mail->Bring(
            {.category = EnumMailCategory::Alarm,
             .type = EnumMail::SiegeWarWin,
             .title = "MAIL_CITY_KEPT",
             .contents = "MAIL_CITY_KEPT_TEXT",
             .rewards = row && siege.Number() <= kRewarded ? row->Things("FirstReward") : std::vector<ObjID>()},
            NowMS() / 1000)));
        me.news.push_back(Make(answer::GS_FIELD_CITY_SIEGEWAR_INFO_NFY{
            .CityKind = static_cast<int>(Siege::kCity.KIND()), .SeizeInfo = siege.Holder(Siege::kCity)}));
    }
    // Both places are told after either news, even if the siege ended without the player's guild
    // keeping the city and no mail was sent.
    me.news.push_back(TellPlace(me, Siege::kCity));
    me.news.push_back(TellPlace(me, Siege::kTower));
}

Answers OnRequest::GS_FIELD_CITY_SIEGEWAR_RESERVE_REQ(Player& me,
                                                      const proto::GS_FIELD_CITY_SIEGEWAR_RESERVE_REQ& asked) {
    const auto& cities = asked.CityList();
    // The board takes seconds, hence the division. Its entry goes out as a second answer beside
    // the acknowledgement, which carries what Reserve returns.
    const auto log = me.board->Log(GuildBoard::kReserved, {Name(me, me.id)}, NowMS() / 1000);
    return {Make(answer::GS_FIELD_CITY_SIEGEWAR_RESERVE_ACK{me.guilds->Reserve({cities.begin(), cities.end()})}),
            Make(answer::GS_GUILD_LOG_NFY{.Log = log})};
}

Answers OnRequest::GS_FIELD_CITY_SIEGEWAR_CANCEL_REQ(Player& me,
                                                     const proto::GS_FIELD_CITY_SIEGEWAR_CANCEL_REQ& asked) {
    const auto& cities = asked.CityList();
    return {Make(answer::GS_FIELD_CITY_SIEGEWAR_CANCEL_ACK{me.guilds->Cancel({cities.begin(), cities.end()})})};
}

Answers OnRequest::GS_FIELD_CITY_SIEGEWAR_RESERVE_NEWMARK_REQ(
    Player&, const proto::GS_FIELD_CITY_SIEGEWAR_RESERVE_NEWMARK_REQ&) {
    return {Make(answer::GS_FIELD_CITY_SIEGEWAR_RESERVE_NEWMARK_ACK{})};
}

Answers OnRequest::GS_FIELD_CITY_SIEGEWAR_RANK_INFO_REQ(Player& me,
                                                        const proto::GS_FIELD_CITY_SIEGEWAR_RANK_INFO_REQ&) {
    return {Make(me.siege->Ranking())};
}

Answers OnRequest::GS_FIELD_CITY_SIEGEWAR_REWARD_VERIFY_REQ(Player& me,
                                                            const proto::GS_FIELD_CITY_SIEGEWAR_REWARD_VERIFY_REQ&) {
    // The next reset is the start of the following day: if Today() is 20,000, it is 20,001 times
    // kDaySeconds.
    return {Make(answer::GS_FIELD_CITY_SIEGEWAR_REWARD_VERIFY_ACK{
        .Infos = {{.CityID = Siege::kCity, .CanDailyReward = me.siege->HasReward()}},
        .NextDailyResetRealTime = (Today() + 1) * kDaySeconds})};
}

Answers OnRequest::GS_FIELD_CITY_SIEGEWAR_DAILY_REWARD_REQ(
    Player& me, const proto::GS_FIELD_CITY_SIEGEWAR_DAILY_REWARD_REQ& asked) {
    const ObjID city(asked.GameObjID());
    const auto row = SampleRowOf("COMMON_SIEGE_INFO", "[TABLE]", {{"KIND", static_cast<std::int64_t>(city.KIND())}});
    // The row belongs to this check, so that the day's reward isn't used up when there is no table
    // row to pay it from.
    if (city != Siege::kCity || !me.siege->HasReward() || !row) return {};
    // From here on a repeated request ends at HasReward, which keeps the reward to one a day.
    me.siege->TakeReward();
    const auto rewards = row->Things("DailyReward");
    for (const ObjID& reward : rewards) Give(me, reward);
    // Read after the rewards are given, so that the amounts include them. Items are matched by
    // ContentID, not by their whole ID, since an owned item and the reward's table entry needn't
    // have the same ID.
    auto items = Belongings(me);
    std::erase_if(items, [&](const auto& item) {  // the client shows all items in the answer as won
        return std::ranges::count(rewards, item.ItemID.ContentID(), &ObjID::ContentID) == 0;
    });
    return {
        Make(answer::GS_FIELD_CITY_SIEGEWAR_DAILY_REWARD_ACK{.CityID = city,
                                                             .Asset = Supplies(me),
                                                             .Item = std::move(items),
                                                             .RewardInfo = answer::INFO_CITY_REWARD{.CityID = city}})};
}

Answers OnRequest::GS_FIELD_CITYTOWER_SIEGEWAR_SKILL_USE_REQ(
    Player& me, const proto::GS_FIELD_CITYTOWER_SIEGEWAR_SKILL_USE_REQ& asked) {
    const auto skill = static_cast<EnumCityTowerSkill>(asked.UseSkill());
    // The target is checked before Use, because Use changes the siege: a request for another
    // object must not start the skill.
    if (ObjID(asked.GameObjID()) != Siege::kTower || !me.siege->Use(skill)) return {};
    Answers answers{Make(answer::GS_FIELD_CITYTOWER_SIEGEWAR_SKILL_USE_ACK{}), TellPlace(me, Siege::kTower),
                    Make(answer::GS_FIELD_CITYTOWER_SIEGEWAR_SKILL_USE_NFY{.UseSkill = asked.UseSkill()})};
    // Of the skills, Attack alone also brings the missile notice. Its damage of 1,000 in 10,000 is
    // a tenth of the power.
    if (me.siege->IsUnderFire())
        answers.push_back(
            Make(answer::GS_FIELD_CITYTOWER_MISSILE_ATTACK_NFY{.TowerID = Siege::kTower, .Damage = Siege::kDamage}));
    return answers;
}

Answers OnRequest::GS_GUILD_ABANDON_CITY_REQ(Player& me, const proto::GS_GUILD_ABANDON_CITY_REQ& asked) {
    const ObjID city(asked.GameObjID());
    // IsKept is true between a siege that the guild has won and the next one, so the city can't be
    // abandoned while it is being fought for.
    if (city != Siege::kCity || !me.siege->IsKept()) return {};
    // Has to come before the two TellPlace calls below, which would otherwise describe the city
    // and tower as still held.
    GiveUpCity(me);
    return {Make(answer::GS_GUILD_ABANDON_CITY_ACK{.GameObjID = city}), TellPlace(me, city),
            TellPlace(me, Siege::kTower)};
}

Answers OnRequest::GS_RANK_GUILD_CITY_REQ(Player& me, const proto::GS_RANK_GUILD_CITY_REQ&) {
    auto ranking = me.guilds->RankByCities();
    // Ranks count from 1, so rank 1 is entry 0. The master's name is taken from the guild as it is
    // now.
    if (ranking.MyGuildRank == 1) ranking.RankInfos[0].MasterName = GuildNow(me).GuildBase.Get()->MasterName;
    return {Make(ranking)};
}

Answers OnRequest::GS_FIELD_INVASION_SIEGEWAR_INFO_REQ(Player& me, const proto::GS_FIELD_INVASION_SIEGEWAR_INFO_REQ&) {
    return {Make(Invasion::Sieges(me.siege->Points()))};
}

Answers OnRequest::GS_SERVER_INVASION_SCORE_INFO_REQ(Player&, const proto::GS_SERVER_INVASION_SCORE_INFO_REQ&) {
    return {Make(Invasion::Score())};
}

Answers OnRequest::GS_SERVER_INVASION_RANK_LIST_REQ(Player&, const proto::GS_SERVER_INVASION_RANK_LIST_REQ&) {
    return {Make(Invasion::Ranking())};
}

Answers OnRequest::GS_SERVER_INVASION_USER_LIST_REQ(Player&, const proto::GS_SERVER_INVASION_USER_LIST_REQ&) {
    return {Make(Invasion::Invaders())};
}

Answers OnRequest::GS_SERVER_INVASION_SIEGEWAR_HISTORY_REQ(Player& me,
                                                           const proto::GS_SERVER_INVASION_SIEGEWAR_HISTORY_REQ&) {
    // Built from the same points as the answer to the siege info request, so both show the same
    // sieges.
    const auto sieges = Invasion::Sieges(me.siege->Points());
    return {Make(answer::GS_SERVER_INVASION_SIEGEWAR_HISTORY_ACK{.HomeSeigeWar = sieges.HomeSeigeWar,
                                                                 .AwaySeigeWar = sieges.AwaySeigeWar})};
}

// A player at the war can only go home, whichever server the request names.
Answers OnRequest::GS_SERVER_INVASION_MOVE_REQ(Player& me, const proto::GS_SERVER_INVASION_MOVE_REQ& asked) {
    const int server = asked.TargetServerID();
    if (!me.map->IsAtWar() && server != Accounts::kWarServer)  // the neighbouring server doesn't exist here
        return {Refusal(ePACKET_ID::GS_SERVER_INVASION_MOVE_NFY,
                        static_cast<int>(proto::Error::E_SERVER_INVASION_MOVE_TARGET_SERVER_INACTIVE))};
    // One request serves both ways: a player at home who names kWarServer goes to war, and his
    // next request brings him home.
    me.map->GoToWar(!me.map->IsAtWar());
    return {Make(answer::GS_SERVER_INVASION_MOVE_NFY{})};
}

}  // namespace peer
