// Tests the small game server's rules for sieges of cities.
#include "core/Enums.h"
#include "core/text/ByteText.h"
#include "net/proto/GS_FIELD.h"
#include "net/proto/INFO_GAMEOBJECT.h"
#include "net/request/GS_FIELD.h"
#include "net/request/GS_GUILD.h"
#include "net/request/GS_USER.h"
#include "peer/GameRules.h"
#include "peer/People.h"
#include "peer/field/FieldMap.h"
#include "peer/field/Siege.h"

namespace game {
namespace {

struct GameRulesOfSiege : GameRules {};

TEST_F(GameRulesOfSiege, LeaveACityToWhoHasTakenItUntilTheNextSiege) {
    const ObjID city = peer::Siege::kCity;
    // Asks the server anew at each call and returns the guild that holds the city together with
    // the state of its siege.
    const auto holder = [&] {
        const auto answers = Does(request::GS_FIELD_OBJECT_DETAIL_REQ{.GameObjIDs = {city}});
        const auto& told = *Open<proto::GS_FIELD_OBJECT_DETAIL_ACK>(answers->front().message)->GameObjects().begin();
        const auto* const described = told.Description<proto::INFO_GAMEOBJECT_DESC_CITY>();
        return std::pair(Util::GetString(described->GuildName()),
                         static_cast<EnumSiegeWarStatus>(described->ScheduleStatus()));
    };
    const auto takesReward = [&] {
        return Does(request::GS_FIELD_CITY_SIEGEWAR_DAILY_REWARD_REQ{.GameObjID = city}).has_value();
    };
    std::vector<bool> falls;  // for each fall of the city, whether it was the first in its siege
    // Asks every ten seconds, so 5 looks are 50 seconds, 30 are five minutes and 180 are half an
    // hour. It gathers the falls from the answers to its own pings, so waiting in another way
    // would miss some.
    const auto lookIn = [&](int times) {
        for (; times > 0; --times) {
            Wait(10);
            const auto answers = Does(request::GS_USER_PING_REQ{});
            for (const auto& told : *answers) {
                if (told.protocol == ePACKET_ID::GS_FIELD_CITY_SIEGEWAR_OCCUPATION_CITY_NFY)
                    falls.push_back(
                        Open<proto::GS_FIELD_CITY_SIEGEWAR_OCCUPATION_CITY_NFY>(told.message)->FirstSeize());
            }
        }
    };
    using enum EnumSiegeWarStatus;
    // Trains 118 soldiers in two rounds, enough to take the city without help from the tower. A
    // later test trains just 89 to stay below that.
    for (int i = 0; i < 2; ++i) Train(59);
    LeadSoldiers();
    JoinGuild();
    for (const std::string_view siege : {"first", "second"}) {
        SCOPED_TRACE(siege);
        // On the second lap Old Guard must hold the city again, although Open Door held it at the
        // end of the first. The 180 looks that close a lap must therefore reach into the next
        // siege.
        EXPECT_EQ(holder(), std::pair(std::string("Old Guard"), Run));
        ASSERT_TRUE(Sends(EnumFieldTaskKind::City, city));
        lookIn(5);
        EXPECT_EQ(holder(), std::pair(std::string("Open Door"), Run));
        EXPECT_FALSE(takesReward()) << "others may still take it back";
        lookIn(30);
        Come();
        EXPECT_EQ(holder(), std::pair(std::string("Open Door"), None));
        // The reward is refused while the siege runs and given once it has ended. Both sieges fall
        // on one day, so the second brings none.
        EXPECT_EQ(takesReward(), siege == "first") << "it comes once a day";
        lookIn(180);
    }
    EXPECT_EQ(Mails(EnumMailCategory::Report), std::vector(2, EnumMail::BattleCity));
    EXPECT_EQ(falls, std::vector({true, false, false, false})) << "Old Guard begins the second siege";
}

// Follows one squad from the tower to the city. The tower must be taken before it fires, its shot
// makes up for the missing soldiers, and the guards must stay through a new start of the game
// until they are called or the siege ends.
TEST_F(GameRulesOfSiege, TakeATowerWhichHelpsAgainstItsCity) {
    using peer::Siege;
    // True only if the player has a single march and it is waiting at a place of the siege; a
    // second squad on the road makes it false.
    const auto standGuard = [&] {
        const auto all = OwnMarches();
        return all.size() == 1 && all[0].second == EnumFieldTaskState::CityWait;
    };
    const auto fires = [this] {
        return Does(request::GS_FIELD_CITYTOWER_SIEGEWAR_SKILL_USE_REQ{
                        .GameObjID = Siege::kTower, .UseSkill = static_cast<int>(EnumCityTowerSkill::Attack)})
            .has_value();
    };
    const auto takesCity = [&] {
        EXPECT_TRUE(Sends(EnumFieldTaskKind::City, Siege::kCity));
        LookIn(3);
        const auto answers = Does(request::GS_FIELD_OBJECT_DETAIL_REQ{.GameObjIDs = {Siege::kCity}});
        const auto& city = *Open<proto::GS_FIELD_OBJECT_DETAIL_ACK>(answers->front().message)->GameObjects().begin();
        return Util::GetString(city.Description<proto::INFO_GAMEOBJECT_DESC_CITY>()->GuildName()) == "Open Door";
    };
    JoinGuild();
    for (const int soldiers : {59, 30}) Train(soldiers);  // a little too few to take the city without the tower
    LeadSoldiers();
    EXPECT_FALSE(fires()) << "it isn't theirs yet";
    EXPECT_TRUE(Sends(EnumFieldTaskKind::City, Siege::kTower));
    LookIn(2);
    Come();
    ASSERT_TRUE(standGuard()) << "they stay there";
    EXPECT_TRUE(fires());
    EXPECT_FALSE(fires()) << "it does so already";
    // The march's ID is read while the squad still stands there. The same order is refused the
    // second time, because the squad is already on its way.
    const request::GS_FIELD_TASK_CITY_DEFENSE_RETURN_REQ home{.FieldTaskID = OwnMarches()[0].first};
    EXPECT_TRUE(Does(home));
    EXPECT_FALSE(Does(home));
    LookIn(2);

    // This sends the squad as a guard, not as an attacker. It is refused while another guild holds
    // the city, and the very same request is accepted once the city has been taken.
    const request::GS_FIELD_TASK_CREATE_REQ toTheCity{.TargetObjID = Siege::kCity,
                                                      .Type = static_cast<int>(EnumFieldTaskKind::Move),
                                                      .RallyType = static_cast<int>(EnumFieldTaskRally::RallyMember),
                                                      .Squads = {ObjID(EnumCategory::Squad, 0, 1)}};
    EXPECT_FALSE(Does(toTheCity)) << "they would have to fight for it alone";
    EXPECT_TRUE(takesCity());
    EXPECT_TRUE(Does(toTheCity));
    LookIn(2);
    EXPECT_TRUE(standGuard());
    LookIn(18);
    EXPECT_TRUE(standGuard()) << "nobody has called them home";
    LookIn(12);
    EXPECT_TRUE(OwnMarches().empty()) << "the siege is over";
}

// The guild that he joins holds the city already, so his squad may go there as a guard without a
// fight. After 60 looks the march must still be there.
TEST_F(GameRulesOfSiege, KeepGuardsInACityUntilTheyAreCalledHome) {
    EXPECT_TRUE(Does(request::GS_GUILD_JOIN_REQ{.GuildID = ObjID(EnumCategory::Guild, 0, peer::kOldGuard)}));
    EXPECT_TRUE(Sends(EnumFieldTaskKind::Move, peer::Siege::kCity, EnumFieldTaskRally::RallyMember));
    LookIn(60);
    EXPECT_EQ(OwnMarches().size(), 1U);
}

// He has taken part in no fight for the city or the tower. Belonging to the guild that holds them
// must be enough to use the tower's skill and to send a squad to each place.
TEST_F(GameRulesOfSiege, LetHimHelpWhereHisGuildHeldTheCityBeforeHeCame) {
    Train(59);
    LeadSoldiers();
    EXPECT_TRUE(Does(request::GS_GUILD_JOIN_REQ{.GuildID = ObjID(EnumCategory::Guild, 0, peer::kOldGuard)}));
    EXPECT_TRUE(Does(request::GS_FIELD_CITYTOWER_SIEGEWAR_SKILL_USE_REQ{
        .GameObjID = peer::Siege::kTower, .UseSkill = static_cast<int>(EnumCityTowerSkill::Defence)}));
    for (const auto& [squad, place] : {std::pair(1, peer::Siege::kCity), {2, peer::Siege::kTower}}) {
        EXPECT_TRUE(
            Does(request::GS_FIELD_TASK_CREATE_REQ{.TargetObjID = place,
                                                   .Type = static_cast<int>(EnumFieldTaskKind::Move),
                                                   .RallyType = static_cast<int>(EnumFieldTaskRally::RallyMember),
                                                   .Squads = {ObjID(EnumCategory::Squad, 0, squad)}}))
            << place.KIND();
    }
}

// The attack has the strength that takes the city within five looks in the first test. Because he
// leaves the guild during the march, the city must stay with Old Guard after the same time.
TEST_F(GameRulesOfSiege, TakeNoCityForAGuildThatHeHasLeft) {
    for (int i = 0; i < 2; ++i) Train(59);
    LeadSoldiers();
    JoinGuild();
    ASSERT_TRUE(Sends(EnumFieldTaskKind::City, peer::Siege::kCity));
    EXPECT_TRUE(Does(request::GS_GUILD_QUIT_REQ{}));
    LookIn(5);
    const auto answers = Does(request::GS_FIELD_OBJECT_DETAIL_REQ{.GameObjIDs = {peer::Siege::kCity}});
    const auto& city = *Open<proto::GS_FIELD_OBJECT_DETAIL_ACK>(answers->front().message)->GameObjects().begin();
    EXPECT_EQ(Util::GetString(city.Description<proto::INFO_GAMEOBJECT_DESC_CITY>()->GuildName()), "Old Guard");
}

TEST_F(GameRulesOfSiege, ReportAFightForACity) {
    for (int i = 0; i < 2; ++i) Train(59);
    LeadSoldiers();
    JoinGuild();
    // The sum over all guilds shows that points were given, whichever guild got them.
    const auto points = [this] {  // of all guilds
        const auto ranks = Does(request::GS_FIELD_CITY_SIEGEWAR_RANK_INFO_REQ{});
        std::int64_t all = 0;
        for (const auto& rank : Open<proto::GS_FIELD_CITY_SIEGEWAR_RANK_INFO_ACK>(ranks->front().message)->RankInfo())
            all += rank.Point();
        return all;
    };
    const std::int64_t before = points();
    ASSERT_TRUE(Sends(EnumFieldTaskKind::City, ObjID(EnumCategory::City, 945, 1)));
    // Stops at the first look that brings the report, within five at most. The points are then
    // compared while the squad is still away, so they must be given with the fight and not with
    // the return.
    for (int i = 0; i < 5 && Mails(EnumMailCategory::Report).empty(); ++i) LookIn(1);
    EXPECT_EQ(Mails(EnumMailCategory::Report), std::vector{EnumMail::BattleCity});
    EXPECT_EQ(points(), before + 100) << "as the report says, though they aren't home yet";
}

// The next start must move by exactly one week when a week has passed, and the server must tell of
// the changed object by itself before the test asks for its details.
TEST_F(GameRulesOfSiege, BeginAtTheHarbourWithEachWeek) {
    const auto next = [this] {
        const auto answers = Does(request::GS_FIELD_OBJECT_DETAIL_REQ{.GameObjIDs = {peer::FieldMap::kHarbour}});
        const auto& told = *Open<proto::GS_FIELD_OBJECT_DETAIL_ACK>(answers->front().message)->GameObjects().begin();
        return told.Description<proto::INFO_GAMEOBJECT_DESC_CITY>()->NextStartRealTime();
    };
    const std::int64_t before = next();
    Wait(peer::kWeekSeconds);
    EXPECT_TRUE(IsTold(ePACKET_ID::GS_FIELD_OBJECT_NFY));
    EXPECT_EQ(next(), before + peer::kWeekSeconds);
}

}  // namespace
}  // namespace game
