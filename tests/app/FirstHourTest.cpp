// Checks the sample tables against the small game server: what they ask of a player must be possible there.
#include <map>

#include "app/Visitor.h"
#include "core/Enums.h"
#include "core/content/ObjIDAnalyzer.h"
#include "core/system/Gzip.h"
#include "data/loading/Parser.h"
#include "net/answer/INFO_BUILDING.h"
#include "net/messages/LoaderGroup.h"
#include "net/proto/GS_BASE.h"
#include "net/proto/GS_GLOBALPVP.h"
#include "net/proto/GS_MISSION.h"
#include "net/proto/GS_UNIT.h"
#include "net/proto/INFO_BASE.h"
#include "net/request/GS_BASE.h"
#include "net/request/GS_BATTLE.h"
#include "net/request/GS_BUILDING.h"
#include "net/request/GS_FIELD.h"
#include "net/request/GS_GLOBALPVP.h"
#include "net/request/GS_GUILD.h"
#include "net/request/GS_HERO.h"
#include "net/request/GS_INVEN.h"
#include "net/request/GS_MISSION.h"
#include "net/request/GS_UNIT.h"
#include "net/request/GS_USER.h"
#include "peer/SampleRows.h"
#include "peer/missions/MissionBook.h"
#include "world/battle/BattleContainer.h"

namespace game {
namespace {

using peer::SampleRow;
using peer::SampleRows;
using Levels = std::map<std::pair<EnumCategory, std::int64_t>, std::int64_t>;

// What a player owns at the start, as level by category and kind. A kind that isn't listed counts
// as missing in Allow, not as level 0.
static const Levels kFirst = {{{EnumCategory::Building, 1}, 3}, {{EnumCategory::Building, 200}, 2}};

// Tells whether the levels meet each requirement of a row; a row without requirements is always
// allowed. With kFirst, building 1 at level 3 is met, at level 4 it isn't, and a building that
// isn't in the map fails whatever level is asked.
static bool Allow(const Levels& levels, const SampleRow& row) {
    return std::ranges::all_of(row.Things("Requirements"), [&](const ObjID& needed) {
        const auto known = levels.find({needed.Category(), static_cast<std::int64_t>(needed.KIND())});
        return known != levels.end() && known->second >= ObjIDAnalyzer::GetRequirementValue(needed);
    });
}

// Plays through the tables without time or costs. Each round takes the steps that the levels allow
// so far, and these may allow others in the next round. What is left when a round takes nothing
// can't be reached, such as two steps that require each other.
TEST(SampleTables, LeadToEveryLevelOfBuildingsAndResearch) {
    struct Step {
        std::pair<EnumCategory, std::int64_t> what;
        std::int64_t level = 0;
        SampleRow row;
    };
    std::vector<Step> steps;
    for (const SampleRow& row : SampleRows("COMMON_BUILDING_INFO", "[TABLE]")) {
        steps.push_back({{EnumCategory::Building, row.Number("KIND")}, row.Number("Level"), row});
    }
    for (const SampleRow& row : SampleRows("COMMON_LAB_INFO", "[TABLE]")) {
        steps.push_back({{EnumCategory::Lab, row.Number("KIND")}, row.Number("LV"), row});
    }
    // Empty tables would leave no step over and pass, so a minimum is asked for.
    ASSERT_GT(steps.size(), 100u);
    Levels levels = kFirst;
    const auto take = [&](const Step& step) {
        // Steps up to the present level count as well. Building 1 starts at 3, so its rows 1 to 3
        // go at once, row 4 is next and row 5 has to wait. An unknown kind is added with 0, so
        // that its level 1 is next.
        const bool isNext = step.level <= levels[step.what] + 1;
        if (!isNext || !Allow(levels, step.row)) return false;
        // Without max, row 1 of building 1 would throw it back from 3 to 1.
        levels[step.what] = std::max(levels[step.what], step.level);
        return true;
    };
    // The work is done in the condition: take raises the levels while it picks the steps to erase.
    // The list shrinks in each round but the last, so the loop ends.
    while (std::erase_if(steps, take) > 0) {
    }
    for (const Step& step : steps) {
        ADD_FAILURE() << EnumText(step.what.first) << " " << step.what.second << " never gets to " << step.level;
    }
}

TEST(SampleTables, NameThePriceOfOtherSecretMissionsAtEveryLevel) {
    for (const SampleRow& row : SampleRows("COMMON_BUILDING_INFO", "[TABLE]")) {
        // The prices stand in a table of their own, which needs a row for each level that this
        // building has in the common one.
        if (row.Number("KIND") != static_cast<std::int64_t>(eBuildingKind::OPERATIONCENTER)) continue;
        const std::int64_t level = row.Number("Level");
        EXPECT_TRUE(peer::SampleRowOf("COMMON_BUILDING_OPERATIONCENTER_INFO", "[TABLE]", {{"LV", level}})) << level;
    }
}

// A player who looks in every half a minute, and spends what he has on the next upgrade that he can begin.
class Player : public Visitor {
public:
    using Visitor::Visitor;

    // Really asks for the reward, so a call changes the player's state. The answer is ignored and
    // the state read anew, so a refusal shows as false, and a mission that was finished before
    // gives true.
    bool IsRewarded(int mission) {
        Does(request::GS_MISSION_REWARD_REQ{.Mission = {ObjID(EnumCategory::Mission, mission)}});
        return Missions(mission, mission)[mission].first == EnumMissionState::MissionFinished;
    }
    // Asks the server each time instead of remembering, and keeps the kinds from first to last,
    // both included. A mission that the server doesn't tell of is absent, which tests use to see
    // that it hasn't begun.
    std::map<int, std::pair<EnumMissionState, int>> Missions(int first, int last) {  // state and progress of each
        std::map<int, std::pair<EnumMissionState, int>> missions;
        const auto data = Data(eLoaderGroup::ENUM::Mission);
        for (const auto& told : Open<proto::INFO_BASE>(data)->Mission()) {
            const int kind = static_cast<int>(ObjID(told.MissionObjID()).KIND());
            if (kind < first || kind > last) continue;
            missions[kind] = {static_cast<EnumMissionState>(told.State()), static_cast<int>(told.CurrValue())};
        }
        return missions;
    }
    std::int64_t Has(EnumResourcePoint kind) {
        const auto data = Data(eLoaderGroup::ENUM::Etc);
        for (const auto& asset : Open<proto::INFO_BASE>(data)->Asset()) {
            if (asset.KIND() == static_cast<std::int64_t>(kind)) return asset.Value();
        }
        // The server told of no such asset, which counts as having none.
        return 0;
    }
    // Reads the first entry of each list without a check, so the player must have joined a guild
    // in which somebody has work under way.
    std::int64_t WorkOfAFriend() {
        const auto data = Data(eLoaderGroup::ENUM::Guild);
        return Open<proto::INFO_BASE>(data)->Guild()[0].MemberWorkers()[0].TimedTask()[0].TaskUID();
    }
    std::pair<int, int> LevelAndRank() {
        const auto data = Data(eLoaderGroup::ENUM::Etc);
        const auto& all = *Open<proto::INFO_BASE>(data);
        return {all.Commander()[0].LV(), all.User()[0].CommanderRank()};
    }
    // One look at the game. Building and research have separate ends, so one can go on while the
    // other waits for resources.
    void LookIn() {
        Does(request::GS_USER_PING_REQ{});
        Does(request::GS_BUILDING_HARVEST_REQ{.BuildingID = IDOf(eBuildingKind::FARM, 51)});
        SendHeroes();
        TakeReward();
        if (Seconds() >= m_busyUntil) Build();
        // Stands after Build on purpose. If that began something, m_busyUntil lies ahead and the
        // negative difference changes nothing. If work ended at 100 and nothing can be begun at
        // 120 and 150, the idle time grows to 20, then 50.
        m_idle = std::max(m_idle, Seconds() - m_busyUntil);
        if (Seconds() >= m_learnsUntil) Learn();
    }
    // A kind without an entry counts as level 1 here, so that Build asks for its level 2. Allow
    // reads the same map but takes such a kind as missing.
    std::int64_t LevelOf(EnumCategory category, std::int64_t kind) const {
        const auto known = m_levels.find({category, kind});
        return known == m_levels.end() ? 1 : known->second;
    }
    // As long as m_step is still at mission 21 this is far below zero, so a player stuck there
    // can't reach the number that the test expects.
    int StepsOfBase() const { return m_step - kFirstStep; }  // missions of the base that were rewarded
    std::int64_t Idle() const { return m_idle; }             // the longest time without anything to build

private:
    static constexpr int kFarm = 21, kFirstStep = 958'600;
    static ObjID IDOf(eBuildingKind kind, int place) { return {EnumCategory::Building, kind, place}; }

    // Returns the unpacked bytes of one group of the player's data. The server has to accept the
    // request, since value() throws on a refusal.
    std::vector<std::uint8_t> Data(eLoaderGroup::ENUM group) {
        const auto answers = Does(request::GS_BASE_INFOEX_REQ{.Group = static_cast<int>(group)});
        const auto& packed = Open<proto::GS_BASE_INFOEX_ACK>(answers.value().front().message)->Data();
        return *Util::GZipHelper::Decompress({packed.begin(), packed.end()});
    }
    void SendHeroes() {  // on one mission after the other
        constexpr int kFirst = 9430, kMissions = 4;
        // A refused reward means that the heroes are still out, so nothing new is begun. The
        // mission is forgotten only after its reward was given.
        if (!m_mission.IsEmpty() && !Does(request::GS_UNIT_MISSION_REWARD_REQ{.MissionObjID = m_mission})) return;
        m_mission = {};
        for (int i = 0; i < kMissions && m_mission.IsEmpty(); ++i) {
            // m_missions keeps counting over all calls, so the kinds 9430 to 9433 take turns: a
            // count of 5 gives 9431. A refused kind is skipped, and after four refusals the next
            // look tries again.
            const auto begun = Does(request::GS_UNIT_MISSION_REQ{.KIND = kFirst + m_missions++ % kMissions,
                                                                 .Units = {ObjID(EnumCategory::Hero, 1, 1)}});
            if (!begun) continue;
            const auto* const told = Open<proto::GS_UNIT_MISSION_ACK>(begun->front().message);
            // The reward is asked for by the ID that the server gave, not by the kind that was
            // sent.
            m_mission = ObjID(told->UnitMissions()[0].MissionObjID());
        }
    }
    void TakeReward() {
        const ObjID mission(EnumCategory::Mission, m_step, m_step);
        const auto answers = Does(request::GS_MISSION_REWARD_REQ{.Mission = {mission}});
        // Even when there is no reward yet, the last answer has to be the acknowledgement. A
        // failure leaves just this function, and the look goes on.
        ASSERT_TRUE(answers && answers->back().protocol == ePACKET_ID::GS_MISSION_REWARD_ACK);
        for (const auto& told : Open<proto::GS_MISSION_REWARD_ACK>(answers->back().message)->Missions()) {
            const bool isTaken = told.State() == static_cast<int>(EnumMissionState::MissionFinished);
            // Moves on only when this very mission is told as finished; otherwise the next look
            // asks again. After 21 comes 958600, then 958601 and so on.
            if (isTaken && ObjID(told.MissionObjID()) == mission) m_step = m_step == kFarm ? kFirstStep : m_step + 1;
        }
    }
    // Begins at most one upgrade, the first in order of level that both the table and the server
    // accept. With headquarters at 3, lab at 2 and farm at 1, the farm is tried first, then the
    // lab.
    void Build() {
        std::vector<eBuildingKind> kinds = {eBuildingKind::HEAD_QUARTER, eBuildingKind::LAB,  eBuildingKind::BARRACK,
                                            eBuildingKind::INN,          eBuildingKind::FARM, eBuildingKind::DEPOT};
        const auto level = [&](eBuildingKind kind) { return LevelOf(EnumCategory::Building, int(kind)); };
        // Being stable, the sort leaves equal levels in the order of the list, so the headquarters
        // win a tie.
        std::ranges::stable_sort(kinds, {}, level);  // the lowest level comes first
        for (const eBuildingKind kind : kinds) {
            const auto number = static_cast<std::int64_t>(kind);
            const auto row =
                peer::SampleRowOf("COMMON_BUILDING_INFO", "[TABLE]", {{"KIND", number}, {"Level", level(kind) + 1}});
            const int place = kind == eBuildingKind::FARM ? 51 : static_cast<int>(kind);
            // There is no row beyond the highest level. The server has the last word, as it also
            // knows what he can pay; after a refusal the next kind gets its turn.
            if (!row || !Allow(m_levels, *row)) continue;
            if (!Does(request::GS_BUILDING_UPGRADE_REQ{.BuildingID = IDOf(kind, place)})) continue;
            // The level is noted when the upgrade begins, not when it ends. That does no harm
            // here, since Build isn't called again before m_busyUntil.
            m_levels[{EnumCategory::Building, number}] = row->Number("Level");
            m_busyUntil = Seconds() + row->Number("TimeUpgrade");
            return;
        }
    }
    // Tries the kinds in this fixed order and begins at most one, so a later kind gets its turn
    // only when the earlier ones can't go on.
    void Learn() {
        for (const std::int64_t kind : {1, 2, 958'510}) {
            // Unlike LevelOf, this adds an unknown kind with level 0, so that its level 1 is asked
            // for first. Being a reference, it lets the increment below change the map itself.
            std::int64_t& level = m_levels[{EnumCategory::Lab, kind}];
            const auto row = peer::SampleRowOf("COMMON_LAB_INFO", "[TABLE]", {{"KIND", kind}, {"LV", level + 1}});
            if (!row || !Allow(m_levels, *row)) continue;
            if (!Does(request::GS_BUILDING_LEARN_REQ{.LearnKIND = static_cast<std::int32_t>(kind),
                                                     .LearnLV = static_cast<std::int32_t>(level + 1)})) {
                continue;
            }
            ++level;
            m_learnsUntil = Seconds() + row->Value("Properties", "TimeUpgrade.203");
            return;
        }
    }

    std::int64_t m_busyUntil = 0, m_learnsUntil = 0, m_idle = 0;
    // The player's own record, which isn't read from the server but raised with each accepted
    // request. The two entries beyond kFirst are his from the start; the test of the tables has to
    // reach them by their rows.
    Levels m_levels = [] {
        Levels levels = kFirst;
        levels[{EnumCategory::Lab, 1}] = 1;
        levels[{EnumCategory::Building, 300}] = 2;
        return levels;
    }();
    ObjID m_mission;  // the one that the heroes are on
    int m_missions = 0, m_step = kFarm;
};

TEST(SampleTables, SendNoMoreHeroesThanAFightShows) {
    for (const SampleRow& row : SampleRows("COMMON_BUILDING_CASTLE_INFO", "[TABLE]")) {
        const auto heroes = static_cast<int>(row.Number("SquadSlotCount"));
        // The index counts from 0, so a castle with 5 slots needs index 4 to be valid.
        EXPECT_TRUE(BattleContainer::IsValidSquadIndex(heroes - 1)) << "headquarters " << row.Number("LV");
    }
}

TEST(SampleTables, KeepAPlayerBusyForHisFirstHour) {
    Player player(1'700'000'000);
    // 120 looks, 30 seconds apart, make 3600 seconds.
    for (int look = 0; look < 120; ++look) {
        player.LookIn();
        player.Wait(30);
    }
    const auto level = [&](eBuildingKind kind) {
        return player.LevelOf(EnumCategory::Building, static_cast<std::int64_t>(kind));
    };
    // Levels count from the beginning of an upgrade, so the sixth may still be under construction
    // when the hour ends.
    EXPECT_GE(level(eBuildingKind::HEAD_QUARTER), 6) << "new land comes with the fifth";
    EXPECT_GE(level(eBuildingKind::BARRACK), 5) << "where better soldiers are trained";
    EXPECT_GE(player.LevelOf(EnumCategory::Lab, 1), 4);
    // At least the missions 958600 to 958607 were rewarded.
    EXPECT_GE(player.StepsOfBase(), 8) << "that his missions lead him through";
    EXPECT_LE(player.Idle(), 300) << "seconds without anything that he could pay";
}

TEST(FirstDays, AskForWhatThePlayerDoesOnEachOfThem) {
    using enum EnumMissionState;
    using Missions = std::map<int, std::pair<EnumMissionState, int>>;
    // The first two belong to the first day and the last two to the second. They follow one
    // another, so one range fetches them all.
    constexpr int kLook = 940'001, kTrain = 940'002, kComeBack = 940'003, kTrainAgain = 940'004;
    const auto missions = [](Player& player) { return player.Missions(kLook, kTrainAgain); };
    Player player(1'700'000'000);  // at 22:13 UTC
    // Coming is enough to complete the first mission. Those of the second day mustn't be listed
    // yet, and comparing the whole map shows that.
    EXPECT_EQ(missions(player), (Missions{{kLook, {MissionCompleted, 1}}, {kTrain, {MissionProcessing, 0}}}));
    player.Train(2);
    EXPECT_EQ(missions(player)[kTrain], std::pair(MissionProcessing, 2));
    // Two soldiers are too few, and the other mission belongs to a day that hasn't come.
    EXPECT_FALSE(player.IsRewarded(kTrain) || player.IsRewarded(kComeBack));
    player.Train(2);
    EXPECT_TRUE(player.IsRewarded(kTrain));
    // From 22:13 this leads to 00:13, past midnight UTC.
    player.Wait(2 * 60 * 60);
    player.Come();
    // The progress stops at the 3 that were asked for, though 4 were trained. None of them counts
    // for the new day, whose training starts at 0. The first mission stays completed, as nobody
    // took its reward.
    const Missions nextDay = {{kLook, {MissionCompleted, 1}},
                              {kTrain, {MissionFinished, 3}},
                              {kComeBack, {MissionCompleted, 1}},
                              {kTrainAgain, {MissionProcessing, 0}}};
    EXPECT_EQ(missions(player), nextDay);
    player.Train(3);
    EXPECT_TRUE(player.IsRewarded(kComeBack) && player.IsRewarded(kTrainAgain));
}

// The order matters: the barracks take the builder, so the farm is refused until it is raised at
// once. Even that doesn't help a building that is already being raised.
TEST(Gold, NeedsNoFreeBuilder) {
    Player player(1'700'000'000);
    const auto raise = [&](eBuildingKind kind, int place, bool isAtOnce) {
        const ObjID building(EnumCategory::Building, kind, place);
        return player.Does(request::GS_BUILDING_UPGRADE_REQ{.BuildingID = building, .RightNow = isAtOnce}).has_value();
    };
    EXPECT_TRUE(raise(eBuildingKind::BARRACK, 200, false));
    EXPECT_FALSE(raise(eBuildingKind::FARM, 51, false));
    EXPECT_TRUE(raise(eBuildingKind::FARM, 51, true));
    EXPECT_FALSE(raise(eBuildingKind::BARRACK, 200, true)) << "it is being raised";
}

TEST(Commander, TiresOfFightsAndRisesByThem) {
    Player player(1'700'000'000);
    // Tells whether the hunt was accepted, not whether it was won. Half a minute passes in either
    // case, with a ping every 10 seconds, before the next one is tried.
    const auto hunt = [&](int monster) {
        const auto begun =
            player.Does(request::GS_FIELD_TASK_CREATE_REQ{.TargetObjID = ObjID(EnumCategory::Monster, monster, monster),
                                                          .Type = static_cast<int>(EnumFieldTaskKind::Move),
                                                          .Squads = {ObjID(EnumCategory::Squad, 0, 1)}});
        for (int i = 0; i < 3; ++i) player.Wait(10), player.Does(request::GS_USER_PING_REQ{});
        return begun.has_value();
    };
    using enum EnumResourcePoint;
    player.Train(80);  // so that no hunt costs soldiers
    player.LeadSoldiers();
    EXPECT_EQ(player.Has(CommanderHaviorPoint), 50);
    EXPECT_FALSE(hunt(4)) << "he has to beat the raiders first";
    EXPECT_TRUE(hunt(3));
    EXPECT_TRUE(hunt(4));
    // The two accepted hunts cost 7 together, and the refused one nothing.
    EXPECT_EQ(player.Has(CommanderHaviorPoint), 43);
    EXPECT_EQ(player.Has(CommanderExperiencePoint), 390);
    EXPECT_EQ(player.Has(RankExperiencePoint), 20);
    player.Wait(10 * 60);
    player.Does(request::GS_USER_PING_REQ{});
    // Ten minutes give back 5 points, one for every two minutes.
    EXPECT_EQ(player.Has(CommanderHaviorPoint), 48);

    // Starts at 1 for the hunt on this monster above. At 4 points each, 48 last for 12 more, and
    // the little that returns meanwhile hardly adds to that. The limit of 50 ends the loop if he
    // never tires.
    int hunts = 1;
    while (hunts < 50 && hunt(4)) ++hunts;
    EXPECT_LT(hunts, 20) << "he must be tired by now";
    EXPECT_EQ(player.LevelAndRank(), std::pair(5, 2));

    for (int i = 0; i < 24; ++i) player.Wait(10 * 60), player.Does(request::GS_USER_PING_REQ{});
    // Read after four hours of rest instead of written as a number, so the checks below hold
    // wherever the recovery stops.
    const std::int64_t rested = player.Has(CommanderHaviorPoint);
    EXPECT_TRUE(hunt(4));
    EXPECT_EQ(player.Has(CommanderHaviorPoint), rested - 4);
    player.Come();
    EXPECT_EQ(player.Has(CommanderHaviorPoint), rested - 4) << "as tired as he was";
}

TEST(Story, GoesOnWithAChapterOnceTheLastHasEnded) {
    using enum EnumMissionState;
    constexpr int kSecond = 960'200, kMonster = 960'201, kLearn = 960'202, kGuild = 960'203, kEnd = 960'205;
    Player player(1'700'000'000);
    const auto open = [&](int chapter) {
        return player.Does(request::GS_MISSION_CHAPTER_UNLOCK_REQ{.Mission = ObjID(EnumCategory::Mission, chapter)});
    };
    const auto stateOf = [&](int mission) { return player.Missions(mission, mission)[mission].first; };
    // Joins before the second chapter opens, to show below that its guild mission counts what was
    // done earlier.
    player.Does(request::GS_GUILD_JOIN_REQ{.GuildID = ObjID(EnumCategory::Guild, 0, 1)});
    player.Does(request::GS_USER_PING_REQ{});
    EXPECT_FALSE(open(kSecond));
    player.Train(3);
    // Taking these rewards is what ends the first chapter; the same request to open the second was
    // refused before.
    EXPECT_TRUE(player.IsRewarded(12) && player.IsRewarded(15));
    player.Does(request::GS_USER_PING_REQ{});
    ASSERT_TRUE(open(kSecond));
    EXPECT_FALSE(open(kSecond)) << "it has begun";
    EXPECT_EQ(stateOf(kGuild), MissionCompleted) << "he has joined before";
    // He has level 1 of this research from the start, so 2 is the next. The minute and the ping
    // let it end.
    player.Does(request::GS_BUILDING_LEARN_REQ{.LearnKIND = 1, .LearnLV = 2});
    player.Wait(60);
    player.Does(request::GS_USER_PING_REQ{});
    EXPECT_EQ(stateOf(kLearn), MissionCompleted);
    EXPECT_EQ(stateOf(kEnd), MissionProcessing);
    player.LeadSoldiers();
    player.Does(request::GS_FIELD_TASK_CREATE_REQ{.TargetObjID = ObjID(EnumCategory::Monster, 1, 1),
                                                  .Type = static_cast<int>(EnumFieldTaskKind::Move),
                                                  .Squads = {ObjID(EnumCategory::Squad, 0, 1)}});
    for (int i = 0; i < 5; ++i) player.Wait(30), player.Does(request::GS_USER_PING_REQ{});
    player.Come();
    EXPECT_EQ(stateOf(kMonster), MissionCompleted);
    // The three missions before it are completed, but the last one waits for their rewards. That
    // is why kEnd stands last in the loop below.
    EXPECT_EQ(stateOf(kEnd), MissionProcessing) << "he would be told of a reward that he can't take yet";
    for (const int mission : {kMonster, kLearn, kGuild, kEnd}) EXPECT_TRUE(player.IsRewarded(mission)) << mission;
}

// A mission that nobody can do would end the story for good.
TEST(Story, CanBeToldToItsEnd) {
    using enum EnumMissionCategory;
    struct Deed {  // what a mission may ask for, and the table of its possible targets
        EnumMissionCategory category;
        std::string_view targets = {};
    };
    // A category without a table has no targets to look up, just a number of times. One that is
    // missing here fails the test, so a new kind of condition in the tables needs an entry.
    static constexpr Deed kDeeds[] = {
        {SoldierProduct, "COMMON_UNIT_SOLDIER_INFO"},
        {VehicleProduct, "COMMON_UNIT_VEHICLE_INFO"},
        {KillMonster, "COMMON_MONSTER_INFO"},
        {DistrictUnlock, "COMMON_DISTRICT_INFO"},
        {KillSuppressionCount},
        {LabCompleteCount},
        {GuildJoin},
        {GuildHelpTask},
        {HeroExpUp},
        {KillArena},
        {IsleOutPostUpgrade},
    };
    peer::MissionBook book;
    std::vector<answer::INFO_BUILDING> base;
    // Does what a condition asks for and tells whether a player could do it too. In a condition
    // KIND is the target and Value2 the level or the number of times.
    const auto fulfil = [&](const ObjID& wanted) {
        const auto kind = static_cast<std::int64_t>(wanted.KIND());
        const auto category = wanted.Category<EnumMissionCategory>();
        if (category == BuildingUpgrade)
            base.push_back(
                {.BuildingID = ObjID(EnumCategory::Building, kind), .LV = static_cast<int>(wanted.Value2())});
        // Called for every condition, not just for buildings, because a condition that waits for
        // other missions is settled by it too.
        book.Build(base);  // also ends a chapter
        if (category == MissionComplete) return true;
        if (category == BuildingUpgrade) {
            return peer::SampleRowOf("COMMON_BUILDING_INFO", "[TABLE]", {{"KIND", kind}, {"Level", wanted.Value2()}}) !=
                   nullptr;
        }
        const auto deed = std::ranges::find(kDeeds, category, &Deed::category);
        if (deed == std::end(kDeeds)) return false;
        book.Do(category, wanted.KIND(), static_cast<int>(wanted.Value2()));
        const std::string_view section = category == DistrictUnlock ? "[DISTRICT]" : "[TABLE]";
        // Kind 0 names no particular target, so there is no row to look for.
        return kind == 0 || peer::SampleRowOf(deed->targets, section, {{"KIND", kind}}) != nullptr;
    };
    // Fulfils one mission and takes its reward. The mission must have a row in the table, as row
    // is used without a check.
    const auto take = [&](const ObjID& mission) {
        const auto row =
            peer::SampleRowOf("COMMON_MISSION_INFO", "[TABLE]", {{"KIND", static_cast<std::int64_t>(mission.KIND())}});
        ObjID wanted;
        // The condition is read into an ObjID whose category is an EnumMissionCategory, which is
        // why fulfil asks for that type.
        Parser::GetColumn(row->cells.at("CompleteCondition"), wanted, "EnumMissionCategory");
        EXPECT_TRUE(fulfil(wanted)) << mission.KIND();
        EXPECT_FALSE(book.Reward(mission).empty()) << mission.KIND();
    };
    const auto& chapters = SampleRows("COMMON_MISSION_GROUP_INFO", "[TABLE]");
    for (const SampleRow& chapter : chapters) {
        SCOPED_TRACE(chapter.cells.at("TitleTextKEy"));
        // Puts up the buildings that the chapter requires. Here the level stands in Value1, not in
        // Value2 as in the conditions of missions.
        for (const ObjID& needed : chapter.Things("Requirement"))
            base.push_back({.BuildingID = needed, .LV = static_cast<int>(needed.Value1())});
        // Build tells what the new buildings opened, and the last of these is the chapter to open.
        // If it tells nothing, there is nothing to open.
        if (const auto opened = book.Build(base); !opened.empty()) book.OpenChapter(opened.back().MissionObjID);
        for (const ObjID& mission : chapter.Things("Missions")) {
            if (mission.KIND() != 11) take(mission);  // 11 is finished from the start
        }
    }
    // The constant has to name the last chapter of the table, so a chapter added at the end must
    // change it too.
    EXPECT_EQ(chapters.back().Number("KIND"),
              peer::SampleConstant("COMMON_MISSION_GROUP_INFO", "CHAPTER_MISSION_FINAL_KIND"));

    for (const SampleRow& row : SampleRows("COMMON_MISSION_INFO", "[TABLE]")) {  // achievements stand in their order
        if (row.Number("MissionType") == static_cast<std::int64_t>(EnumMissionType::Achievement))
            take(ObjID(EnumCategory::Mission, row.Number("KIND"), row.Number("KIND")));
    }
}

// Does each deed while the missions that ask for it lie ahead, and reads their progress at the
// end. The deeds must have been counted from the beginning.
TEST(Story, CountsWhatItAsksForLater) {
    constexpr int kArmy = 31, kTrained = 961'001, kHeroes = 961'041, kArena = 961'051, kHelp = 961'061;
    Player player(1'700'000'000);
    player.Train(20);
    EXPECT_TRUE(player.IsRewarded(kArmy));
    const ObjID hero(EnumCategory::Hero, 1, 1);
    // Two different ways to raise a hero, which together make the 2 expected below.
    EXPECT_TRUE(player.Does(request::GS_HERO_GROWUP_REQ{.HeroID = hero}));
    EXPECT_TRUE(player.Does(request::GS_INVEN_USE_HEROLEVELUP_REQ{.HeroID = hero}));
    player.Does(request::GS_GUILD_JOIN_REQ{.GuildID = ObjID(EnumCategory::Guild, 0, 1)});
    // Helping twice with the same work counts once and unknown work not at all, so three requests
    // give a progress of 1.
    const std::int64_t work = player.WorkOfAFriend(), unknown = 1;
    for (const std::int64_t each : {work, work, unknown})
        player.Does(request::GS_GUILD_HELP_MEMBER_REQ{.TaskUIDs = {each}});
    const auto begun = player.Does(request::GS_GLOBALPVP_BATTLE_START_REQ{
        .TargetUserID = 9'001,
        .DeckSquads = {{.SquadIDs = {ObjID(EnumCategory::Squad, 0, 1), ObjID(EnumCategory::Squad, 0, 2)}}}});
    // The battle is finished under the task ID from the answer to its start, so the start has to
    // be accepted first.
    player.Does(request::GS_BATTLE_FINISH_REQ{
        .FieldWorkerID = Open<proto::GS_GLOBALPVP_BATTLE_START_ACK>(begun->front().message)->FieldTaskID()});
    player.Come();
    // The range from 961001 to 961061 takes in the two missions between them as well.
    auto missions = player.Missions(kTrained, kHelp);
    EXPECT_EQ(missions[kTrained].second, 20) << "before it began";
    EXPECT_EQ(missions[kHeroes].second, 2);
    EXPECT_EQ(missions[kArena].second, 1);
    EXPECT_EQ(missions[kHelp].second, 1);
}

}  // namespace
}  // namespace game
