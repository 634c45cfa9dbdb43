/*
 * Checks the rules around city sieges: when the next one starts, which cities a guild may attack,
 * whether a city is open to attack, and who may use a tower's skill. The start times are computed
 * from plain numbers. The other rules read the sample table, the player's guild and the objects on
 * the field, so the fixture loads the table and sets the guild, and each test puts its cities or
 * towers in place through server records.
 */
#include "core/Enums.h"
#include "data/tables/COMMON_SIEGE_INFO.h"
#include "model/User.h"
#include "model/field/Cities.h"
#include "model/field/FODCity.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "model/guild/GuildPlayer.h"
#include "net/answer/INFO_GAMEOBJECT.h"
#include "net/answer/INFO_SIMPLE.h"
#include "net/messages/Nested.h"
#include "net/proto/INFO_GAMEOBJECT.h"
#include "net/proto/INFO_SIMPLE.h"
#include "tools/TableWriter.h"
#include "ui/MessageFixture.h"

namespace game {
namespace {

using std::chrono::days;

// Days count from 1 January 1970, a Thursday, so day 35 is a Thursday too and the next Saturday is
// day 37. The siege starts there at 12h.
TEST(Sieges, ComeEveryFewWeeks) {
    const struct {
        const char* name;
        int now, lastEnd, delay, cycle, cycleDelay;  // the first three in days, the others in weeks
        std::optional<TimeSpan> next;
    } cases[] = {
        {"this week's", 35, 0, 0, 1, 0, days(37) + 12h},
        {"the week after, so soon after the last one", 35, 37, 0, 1, 0, days(44) + 12h},
        {"never without a cycle", 35, 0, 0, 0, 0, {}},
        {"every second week", 35, 0, 0, 2, 0, days(37) + 12h},
        {"every other second week", 35, 0, 0, 2, 1, days(44) + 12h},
        {"not before the server is old enough", 35, 0, 50, 1, 0, days(51) + 12h},
        {"not within the next weeks", 35, 0, 500, 1, 0, {}},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        const SiegeSchedule schedule{
            c.delay, c.cycle, c.cycleDelay, {EnumDayOfWeek::SAT, EnumDayOfWeek::SUN}, {12h, 12h}};
        const auto next =
            Util::CalcNextStartRealTime_BySchedule(DateTime(days(c.now)), schedule, DateTime(days(c.lastEnd)));
        // A missing start becomes an empty optional, so that the cases without a siege compare
        // like the others.
        EXPECT_EQ(next ? std::optional(next->time_since_epoch()) : std::nullopt, c.next);
    }
}

struct CityAttacks : MessageFixture {
    CityAttacks() {
        // Cities 1 and 2 are towns, of which a guild may hold one. City 3 is of grade 2, whose
        // ConditionGrade asks for a city of grade 1 first.
        LoadSample<COMMON_SIEGE_INFO>(R"(
            [CONST]
            CITY_SIEGE_LIMIT_COUNT  2
            [TABLE]
            KIND  Grade  NameKey
            1     1      ROMA
            2     1      PISA
            3     2      BARI
            [CITYGRADE]
            KIND  NameKey  SeizeLimit  ConditionGrade
            1     TOWN     1           0
            2     CAPITAL  9           1)");
        User::Instance().GuildID = kMine;
    }
    const ObjID kMine = ObjID(EnumCategory::Guild, 0, 50), kOther = ObjID(EnumCategory::Guild, 0, 60);

    static ObjID City(int kind) { return ObjID(EnumCategory::City, kind); }
    // Sets the guild as both the present and the previous holder, so that the result doesn't
    // depend on which of the two a rule reads. Calling it again for the same kind updates that
    // city.
    static void Stand(int kind, const ObjID& holder, EnumSiegeWarStatus status = EnumSiegeWarStatus::Run,
                      int sieges = 0) {
        const auto bytes = ToBytes(answer::INFO_GAMEOBJECT{
            .GameObjID = City(kind),
            .Description = answer::INFO_GAMEOBJECT_DESC_CITY{.ScheduleStatus = static_cast<int>(status),
                                                             .SiezeGuildID = holder,
                                                             .PreSiezeGuildID = holder,
                                                             .SiegeWarCnt = sieges}});
        Field::FieldObjectContainer().Upsert(*Nested<proto::INFO_GAMEOBJECT>(bytes));
    }
};

TEST_F(CityAttacks, AreForGuildsThatMayHoldOneMore) {
    Stand(1, kOther);
    Stand(3, kOther);
    EXPECT_FALSE(Util::VerifyCityAttack(City(3)));
    EXPECT_EQ(Toast(), "COMMON_OCCUPATION_CITY_ER_RULE_01");  // the guild needs a town first
    EXPECT_TRUE(Util::VerifyCityAttack(City(1)));
    // Holding town 2 changes both answers from above: it meets the condition for city 3 and uses
    // up the limit of one town, which closes city 1.
    Stand(2, kMine);
    EXPECT_TRUE(Util::VerifyCityAttack(City(2)));  // to win it back
    EXPECT_TRUE(Util::VerifyCityAttack(City(3)));
    EXPECT_FALSE(Util::VerifyCityAttack(City(1)));  // one town is enough
    EXPECT_EQ(Util::GetGuildCitys(kMine), std::vector{City(2)});
    // City 1 comes first of the three running cities, whoever holds it.
    EXPECT_EQ(Util::GetFirstRunCity(), City(1));
    EXPECT_TRUE(Util::GetFirstRunCity({}).IsEmpty());  // without kinds, no city
    // A city that isn't running is refused with a message box, not with the toast that the guild
    // rule uses.
    Stand(3, kOther, EnumSiegeWarStatus::Wait);
    EXPECT_FALSE(Util::VerifyCityAttack(City(3)));
    EXPECT_EQ(Box(), "E_FIELD_EVENT_CITY_NOT_RUN");
}

// The sample table sets the limit to 2. A running city with one siege behind it is open, one with
// two is not, and a waiting city is closed even at 0.
TEST_F(CityAttacks, WaitForTheirTurnFromTheSecondSiegeOn) {
    for (const auto& [status, sieges, runs] : {std::tuple{EnumSiegeWarStatus::Wait, 0, false},
                                               {EnumSiegeWarStatus::Run, 1, true},
                                               {EnumSiegeWarStatus::Run, 2, false}}) {
        Stand(1, kOther, status, sieges);
        EXPECT_EQ(Util::IsRunningWorldCity(City(1)), runs) << sieges;
    }
}

TEST_F(CityAttacks, AreHelpedByTowersThatLeadersFire) {
    const ObjID ours(EnumCategory::CityTower, 1), theirs(EnumCategory::CityTower, 2);
    // The short record names the guild by its plain number: 50 is the player's guild and 60
    // another.
    for (const auto& [tower, guild] : {std::pair(ours, 50), {theirs, 60}}) {
        const auto bytes = ToBytes(answer::INFO_SIMPLE_GAMEOBJECT{
            .GameObjID = tower, .Description = answer::INFO_SIMPLE_DESC_CITY_TOWER{.GuildID = guild}});
        Field::FieldObjectContainer().Upsert(*Nested<proto::INFO_SIMPLE_GAMEOBJECT>(bytes));
    }
    // The same member is checked before and after the promotion from R3 to R4, so the rank makes
    // the difference. Even R4 gives no right to a tower of another guild.
    JoinGuild(50, {Member(7, Rank::R3)});
    EXPECT_FALSE(Util::IsAuthorityTowerSkillUser(ours));
    MyGuild::GuildMemberContainer().ModifyRank(7, Rank::R4);
    EXPECT_TRUE(Util::IsAuthorityTowerSkillUser(ours));
    EXPECT_FALSE(Util::IsAuthorityTowerSkillUser(theirs));
}

}  // namespace
}  // namespace game
