// What the small world owes a player after some time, and still when he has come back.
#include <map>
#include <ranges>
#include <set>

#include "app/Visitor.h"
#include "core/Enums.h"
#include "core/system/Gzip.h"
#include "core/text/ByteText.h"
#include "net/answer/INFO_GUILD.h"
#include "net/answer/INFO_HERO.h"
#include "net/answer/INFO_SQUAD.h"
#include "net/messages/LoaderGroup.h"
#include "net/messages/Nested.h"
#include "net/proto/BT_BATTLE.h"
#include "net/proto/GS_ACHIEVEHERO.h"
#include "net/proto/GS_ADVERTISE.h"
#include "net/proto/GS_BASE.h"
#include "net/proto/GS_BATTLE.h"
#include "net/proto/GS_BOMB.h"
#include "net/proto/GS_BUILDING.h"
#include "net/proto/GS_CHAT.h"
#include "net/proto/GS_COMMANDER.h"
#include "net/proto/GS_EXPLORE.h"
#include "net/proto/GS_FIELD.h"
#include "net/proto/GS_GLOBALPVP.h"
#include "net/proto/GS_GUILD.h"
#include "net/proto/GS_MAIL.h"
#include "net/proto/GS_PASS.h"
#include "net/proto/GS_RANK.h"
#include "net/proto/GS_SCHEDULE.h"
#include "net/proto/GS_SEASON.h"
#include "net/proto/GS_SNIPERMODE.h"
#include "net/proto/GS_SQUAD.h"
#include "net/proto/GS_TIMEDTASK.h"
#include "net/proto/GS_UNIT.h"
#include "net/proto/INFO_BASE.h"
#include "net/proto/INFO_BUILDING.h"
#include "net/proto/INFO_COLLECT.h"
#include "net/proto/INFO_COMBAT.h"
#include "net/proto/INFO_EMOTION.h"
#include "net/proto/INFO_FIELD.h"
#include "net/proto/INFO_FIRST.h"
#include "net/proto/INFO_GAMEOBJECT.h"
#include "net/proto/INFO_ITEM.h"
#include "net/proto/INFO_MISSILE.h"
#include "net/proto/INFO_SCHEDULE.h"
#include "net/proto/INFO_TRIGGEREVENT.h"
#include "net/request/GS_ACHIEVEHERO.h"
#include "net/request/GS_ACHIEVEMENT.h"
#include "net/request/GS_ADVERTISE.h"
#include "net/request/GS_ALLIANCE.h"
#include "net/request/GS_ANIMAL.h"
#include "net/request/GS_BASE.h"
#include "net/request/GS_BATTLE.h"
#include "net/request/GS_BOMB.h"
#include "net/request/GS_BUILDING.h"
#include "net/request/GS_CHAT.h"
#include "net/request/GS_CHRONICLE.h"
#include "net/request/GS_COMMANDER.h"
#include "net/request/GS_DISTRICT.h"
#include "net/request/GS_EXCHANGE.h"
#include "net/request/GS_EXPLORE.h"
#include "net/request/GS_FIELD.h"
#include "net/request/GS_FIRST.h"
#include "net/request/GS_FORGOTTENLAB.h"
#include "net/request/GS_GLOBALPVP.h"
#include "net/request/GS_GUILD.h"
#include "net/request/GS_INVEN.h"
#include "net/request/GS_MACHINEGUN.h"
#include "net/request/GS_MAIL.h"
#include "net/request/GS_MISSION.h"
#include "net/request/GS_PASS.h"
#include "net/request/GS_PLUNDER.h"
#include "net/request/GS_POINT.h"
#include "net/request/GS_RANK.h"
#include "net/request/GS_SEASON.h"
#include "net/request/GS_SERVER.h"
#include "net/request/GS_SNIPERMODE.h"
#include "net/request/GS_SQUAD.h"
#include "net/request/GS_SUPPRESSION.h"
#include "net/request/GS_TIMEDTASK.h"
#include "net/request/GS_TRIGGEREVENT.h"
#include "net/request/GS_UNIT.h"
#include "net/request/GS_USER.h"
#include "peer/Answer.h"
#include "peer/Diary.h"
#include "peer/People.h"
#include "peer/SampleRows.h"
#include "peer/base/ShootingRange.h"
#include "peer/battles/Campaign.h"
#include "peer/battles/SampleBattle.h"
#include "peer/field/Siege.h"
#include "peer/guild/GuildHall.h"
#include "peer/guild/GuildYard.h"
#include "peer/heroes/HeroCamp.h"
#include "peer/player/Career.h"
#include "peer/player/Tactics.h"

namespace game {
namespace {

// The shared stage of these tests: a Test that is also a Visitor, so a test can send requests with
// Does, let seconds pass with Wait and come back with Come. Most helpers here wrap one request and
// hand back the part of the answer that is compared. An empty result of Does stands for a refusal,
// which is why so many checks are simply true or false.
struct SmallWorldTimes : testing::Test, Visitor {
    // A fixed start makes every run the same. Waits that must cross a boundary, such as the two
    // days after which a week has ended in RewardEachWeekOfTheGreatWar, are counted from this
    // second, so another value here can break tests far below.
    SmallWorldTimes() : Visitor(1'700'000'000) {}

    // Takes him into guild 1, which the siege tests see as "Open Door". A refusal fails the test
    // but doesn't stop it. It may be called again later, as LeaveARaidToItsGuild does to come back
    // from another guild.
    void JoinGuild() { EXPECT_TRUE(Does(request::GS_GUILD_JOIN_REQ{.GuildID = ObjID(EnumCategory::Guild, 0, 1)})); }
    // Ten seconds pass first and the ping follows, so what fell due in between can be handled by
    // that ping. LookIn(3) is thus 30 seconds and three pings. Their answers are thrown away: a
    // test that wants to read the news has to run a loop of its own.
    void LookIn(int times) {  // every ten seconds
        for (; times > 0; --times) Wait(10), Does(request::GS_USER_PING_REQ{});
    }
    // Asks by a ping of its own, without any time passing, and so uses up the news: where
    // something is told once, a second call directly afterwards gives false. Several tests rely on
    // just that pair of calls.
    bool IsTold(ePACKET_ID notice) {
        const auto answers = Does(request::GS_USER_PING_REQ{});
        return std::ranges::count(*answers, notice, &peer::Answer::protocol) > 0;
    }
    // Sends a march against the base of user 1. Just an attack takes the first squad along; a
    // scout goes with an empty list and so leaves the squads free. True means that the march was
    // accepted, not that it has arrived.
    bool Marches(EnumFieldTaskKind kind, EnumFieldTaskRally rally = EnumFieldTaskRally::Single) {
        const bool isFight = kind == EnumFieldTaskKind::Move;
        return Does(request::GS_FIELD_TASK_CREATE_REQ{
                        .TargetObjID = ObjID(EnumCategory::IsleUser, 1, 1),
                        .Type = static_cast<int>(kind),
                        .RallyType = static_cast<int>(rally),
                        .Squads = isFight ? std::vector{ObjID(EnumCategory::Squad, 0, 1)} : std::vector<ObjID>(),
                        .RallyWaitTime = 1})
            .has_value();
    }
    // The types of up to ten letters of one category, in the order of the page, so a test can
    // compare both number and order. A refused request gives an empty list as well; where that
    // matters, a test has to look at something else, too.
    std::vector<EnumMail> Mails(EnumMailCategory category) {
        std::vector<EnumMail> types;
        const auto answers = Does(request::GS_MAIL_INFO_REQ{.Category = static_cast<int>(category), .MailCount = 10});
        if (!answers) return types;
        const auto* const page = Open<proto::GS_MAIL_INFO_ACK>(answers->front().message);
        for (const auto& mail : page->Mail()) types.push_back(static_cast<EnumMail>(mail.Type()));
        return types;
    }
    // Like Marches, but against a target of choice and with the first squad whatever the kind.
    // That squad must be at home: a second call while it is still out is refused, so tests look in
    // a few times between two calls.
    bool Sends(EnumFieldTaskKind kind, const ObjID& target,
               EnumFieldTaskRally rally = EnumFieldTaskRally::Single) {  // the first squad
        return Does(request::GS_FIELD_TASK_CREATE_REQ{.TargetObjID = target,
                                                      .Type = static_cast<int>(kind),
                                                      .RallyType = static_cast<int>(rally),
                                                      .Squads = {ObjID(EnumCategory::Squad, 0, 1)},
                                                      .RallyWaitTime = 1})
            .has_value();
    }
    // Where the first squad is stationed: its own base at first, an outpost after it has been sent
    // to support one. Tests remember the first value and compare later ones with it.
    ObjID HostOfTheFirst() {
        const auto answers = Does(request::GS_SQUAD_DEFENCE_REQ{});
        return ObjID(Open<proto::GS_SQUAD_DEFENCE_ACK>(answers->front().message)->Squads()[0].HostID());
    }
    // Reads the same as HostOfTheFirst, but from news that has been told already, without a new
    // request. Asset updates that name no squads are passed over, and the first one that does
    // decides.
    static ObjID HostToldIn(const std::vector<peer::Answer>& answers) {  // of the first; empty: nothing is told of it
        for (const peer::Answer& each : answers) {
            if (each.protocol != ePACKET_ID::GS_BASE_ASSET_UPDATE_NFY) continue;
            const auto& squads = Open<proto::GS_BASE_ASSET_UPDATE_NFY>(each.message)->Squads();
            if (!squads.empty()) return ObjID(squads[0].HostID());
        }
        return {};
    }
    // Founds an outpost at a fixed place. Its acknowledgement is read from the end of the answers,
    // since other news may stand before it. When the request is refused the id is empty.
    ObjID Outpost() {
        const auto built = Does(request::GS_FIELD_CREATE_OUTPOST_REQ{.PosX = 124, .PosY = 76, .Name = "Plum"});
        return built ? ObjID(Open<proto::GS_FIELD_CREATE_OUTPOST_ACK>(built->back().message)->OutpostID()) : ObjID();
    }
    // Fetches one group of the player's data and unpacks it. The callers keep the returned bytes
    // in a local for as long as they read what Open finds in them; opening the result of a call
    // directly and keeping a pointer into it would leave that pointer without its bytes.
    std::vector<std::uint8_t> Data(eLoaderGroup::ENUM group) {  // an INFO_BASE
        const auto answers = Does(request::GS_BASE_INFOEX_REQ{.Group = static_cast<int>(group)});
        const auto& packed = Open<proto::GS_BASE_INFOEX_ACK>(answers->front().message)->Data();
        return *Util::GZipHelper::Decompress({packed.begin(), packed.end()});
    }
    // The marches of the player himself, with their ids and states. The list in the data holds
    // those of others as well, such as a friend who gathers people for an attack, so it is
    // narrowed down to owner 1001.
    std::vector<std::pair<ObjID, EnumFieldTaskState>> OwnMarches() {
        std::vector<std::pair<ObjID, EnumFieldTaskState>> all;
        const auto data = Data(eLoaderGroup::ENUM::Etc);
        for (const auto& march : Open<proto::INFO_BASE>(data)->FieldTask()) {
            if (ObjID(march.OwnerID()).DatabaseID() != 1001) continue;
            all.emplace_back(march.GameObjID(), static_cast<EnumFieldTaskState>(march.State()));
        }
        return all;
    }
    // A snapshot of what he has, by kind of resource. Each call sends a request, so two calls show
    // two moments. As the map is returned by value, Assets()[kind] gives 0 for a kind that isn't
    // listed.
    std::map<std::int64_t, std::int64_t> Assets() {
        const auto data = Data(eLoaderGroup::ENUM::Etc);
        std::map<std::int64_t, std::int64_t> assets;
        for (const auto& asset : Open<proto::INFO_BASE>(data)->Asset()) assets[asset.KIND()] = asset.Value();
        return assets;
    }
    // Adds up the counts of one thing over ordinary items and equipment. Ids are compared by their
    // content alone, so it doesn't matter whether the caller has put an amount into the id, and
    // several stacks of the same thing are summed.
    std::int64_t Held(const ObjID& thing) {
        const auto data = Data(eLoaderGroup::ENUM::Inventory);
        std::int64_t count = 0;
        const auto& all = *Open<proto::INFO_BASE>(data);
        // One loop for both lists; the braces need them to have the same type.
        for (const auto& items : {all.Item(), all.EquipItem()}) {
            for (const auto& item : items) {
                if (ObjID(item.ItemID()).ContentID() == thing.ContentID()) count += item.Count();
            }
        }
        return count;
    }
    // Counts the works with which guild members want help, and notes their ids in m_works for a
    // request that helps with them. He must be in a guild, as the first guild of the data is read
    // without a check, and each worker must have a task.
    std::size_t WorksToHelp() {
        const auto data = Data(eLoaderGroup::ENUM::Guild);
        m_works.clear();
        for (const auto& worker : Open<proto::INFO_BASE>(data)->Guild()[0].MemberWorkers()) {
            m_works.push_back(worker.TimedTask()[0].TaskUID());
        }
        return m_works.size();
    }
    // Filled anew by each call of WorksToHelp and empty before the first; a help request that uses
    // it has to come after such a call.
    std::vector<std::int64_t> m_works;
};

// Three searches are free, the fourth costs gold, and five minutes bring back one of the three.
TEST_F(SmallWorldTimes, GiveSearchesBackOneByOne) {
    // Tells by the first thing paid whether a search was free. It does search, though, so each
    // call uses up a free one if there is any, and the number of calls in this test is part of
    // what is tested.
    const auto isFree = [this] {
        const auto answers = Does(request::GS_FIELD_SEARCH_REQ{
            .Category = static_cast<int>(EnumCategory::Monster), .Kind = 1, .Level = 1, .IsNewSearch = true});
        const auto& paid = Open<proto::GS_FIELD_SEARCH_ACK>(answers->front().message)->Asset();
        return paid[0].KIND() == static_cast<int>(EnumResourcePoint::CommanderSearchPoint);
    };
    EXPECT_TRUE(isFree() && isFree() && isFree());
    EXPECT_FALSE(isFree());  // for gold
    // Five minutes give back one search and not all three: of the next two calls the first is free
    // and the second costs again.
    Wait(5 * 60);
    EXPECT_TRUE(isFree());
    EXPECT_FALSE(isFree());
}

// Soldiers can be drilled once per half hour, provided that the barrack is large enough.
TEST_F(SmallWorldTimes, LetSoldiersLoafAboutUntilTheyAreDrilled) {
    const ObjID barrack(EnumCategory::Building, 200, 200);
    const auto drill = [&] { return Does(request::GS_BUILDING_REWARD_REQ{.BuildingID = barrack}).has_value(); };
    // Longer than the half hour that is needed later, so the refusal below can't come from too
    // short a wait.
    Wait(31 * 60);
    EXPECT_FALSE(drill());  // a small barrack has no time for that
    EXPECT_TRUE(Does(request::GS_BUILDING_UPGRADE_REQ{.BuildingID = barrack, .RightNow = true}));
    EXPECT_TRUE(drill());
    EXPECT_FALSE(drill());
    // 29 minutes, then his return, then one more: refused after the first part and granted after
    // the second. The half hour therefore counts on across his coming back and isn't begun anew by
    // it.
    Wait(29 * 60);
    Come();
    EXPECT_FALSE(drill());
    Wait(60);
    EXPECT_TRUE(drill());
}

// One long timeline: something appears after 20 minutes, the next after 50, and another one is
// there at 80. The second is left alone to see it vanish, and the third is removed as a bomb.
TEST_F(SmallWorldTimes, BringDeerAndBombsThatGoAgain) {
    constexpr auto kFood = static_cast<std::int64_t>(EnumResourcePoint::Food);
    // Gives the first thing that lies about, whatever it is; the test decides by the request that
    // it sends whether it is caught or defused.
    const auto found = [this] {  // empty: nothing
        const auto data = Data(eLoaderGroup::ENUM::Etc);
        const auto& all = Open<proto::INFO_BASE>(data)->Emotion();
        return all.empty() ? ObjID() : ObjID(all[0].ObjID());
    };
    const auto isCaught = [this](const ObjID& deer) {
        return Does(request::GS_ANIMAL_REWARD_REQ{.ObjID = deer}).has_value();
    };
    Wait(19 * 60);
    EXPECT_TRUE(found().IsEmpty());
    Wait(60);
    const ObjID first = found();
    // Read before the catch, so that the 500 food below can be compared after his return, which
    // shows that the reward was stored.
    const std::int64_t food = Assets()[kFood];
    EXPECT_TRUE(isCaught(first));
    EXPECT_FALSE(isCaught(first));
    Come();
    EXPECT_TRUE(found().IsEmpty());
    EXPECT_EQ(Assets()[kFood], food + 500);
    // Minute 50 by now. The second thing is meant to be left until minute 60.
    Wait(30 * 60);
    const ObjID second = found();
    EXPECT_FALSE(second.IsEmpty());
    // Within these ten minutes the second one goes, so its id is refused although it was right
    // when it was read.
    Wait(10 * 60);
    EXPECT_FALSE(isCaught(second)) << "it has gone";
    // Minute 80: a new one must lie there, or an empty id would be sent and the ASSERT would stop
    // the test.
    Wait(20 * 60);
    const auto removed = Does(request::GS_BOMB_REMOVAL_RESULT_REQ{.ObjID = found()});
    ASSERT_TRUE(removed);
    const auto& told = *Open<proto::GS_BOMB_REMOVAL_RESULT_ACK>(removed->front().message);
    EXPECT_TRUE(told.Result());
    EXPECT_TRUE(told.Emotion().size() == 1 && told.Emotion()[0].RemoveFlag()) << "else the client still counts it";
}

// Districts open with the level of the headquarters, can be freed once each, and a table must
// leave room for all that can be built in them.
TEST_F(SmallWorldTimes, FreeOneDistrictAfterTheOther) {
    const auto isFreed = [this](int district) {
        return Does(request::GS_DISTRICT_BATTLE_COMPLETE_REQ{.KIND = district, .Win = true}).has_value();
    };
    EXPECT_FALSE(isFreed(3)) << "the second isn't open";
    const ObjID headquarters(EnumCategory::Building, 1, 1);
    // The level isn't sent, it just counts two upgrades: the headquarters begin at level 3 and
    // stand at 5 afterwards.
    for (int level = 4; level <= 5; ++level)
        Does(request::GS_BUILDING_UPGRADE_REQ{.BuildingID = headquarters, .RightNow = true});
    EXPECT_TRUE(isFreed(3));
    EXPECT_FALSE(isFreed(3));
    EXPECT_FALSE(isFreed(4)) << "there is none";

    // Sums over all rows of the districts how many of their things are places to build on. With
    // the headquarters at level 5 the limit in the building table has to match this sum, so a
    // change to either table needs one to the other.
    std::int64_t plots = 0;  // that are open now
    for (const auto& row : peer::SampleRows("COMMON_DISTRICT_INFO", "[DISTRICT]")) {
        // Compares by category, through the projection, so other things in the same list aren't
        // counted.
        plots += std::ranges::count(row.Things("ConstructBuilding"), EnumCategory::Position,
                                    [](const ObjID& place) { return place.Category(); });
    }
    const auto row = peer::SampleRowOf("COMMON_BUILDING_INFO", "[TABLE]", {{"KIND", 1}, {"Level", 5}});
    EXPECT_EQ(row->Number("ResourceBuildingLimit"), plots) << "he can build on all of them";
}

// The first step of the chronicle ends after 40 minutes: refused at 39, granted at 40, and refused
// again after his return. The second step isn't over yet, and step 99 checks that an unknown
// number is refused rather than paid.
TEST_F(SmallWorldTimes, RewardEachStepOfTheChronicleOnceItIsOver) {
    const auto takes = [this](int step) {
        return Does(request::GS_CHRONICLE_WORLDMISSION_REWARD_REQ{.ChronicleKIND = step}).has_value();
    };
    Wait(39 * 60);
    EXPECT_FALSE(takes(1));
    Wait(60);
    EXPECT_TRUE(takes(1));
    Come();
    EXPECT_FALSE(takes(1));
    EXPECT_FALSE(takes(2));
    EXPECT_FALSE(takes(99));
}

// Upgrades begun between the 25th and the 85th minute show an hour in which building goes faster;
// one begun before and one after it take the time of the table.
TEST_F(SmallWorldTimes, HaveAnHourInWhichBuildersAreQuicker) {
    // Begins an upgrade and gives the seconds that it will take, from begin and end in
    // milliseconds. A refusal gives 0, which no expected value here equals.
    const auto upgrade = [this](int kind) {  // its seconds
        const auto begun =
            Does(request::GS_BUILDING_UPGRADE_REQ{.BuildingID = ObjID(EnumCategory::Building, kind, kind)});
        if (!begun) return std::int64_t{0};
        const auto& work = Open<proto::GS_BUILDING_UPGRADE_ACK>(begun->front().message)->TimedTask()[0];
        return (work.EndTime() - work.BeginTime()) / 1'000;
    };
    EXPECT_EQ(upgrade(200), 60);  // a barrack to its third level
    // Does two things at once: the first upgrade of 60 seconds is finished, so that the builder is
    // free, and the quicker hour has begun.
    Wait(25 * 60);
    // Quicker by 20% means divided by 1.2, so 120 seconds become 100; taking 20% off would give
    // 96.
    EXPECT_EQ(upgrade(200), 100);  // to its fourth, 20% quicker than in 120
    Wait(60 * 60);
    // The row of level 4 is the one to compare with, as the headquarters go from 3 to 4: a row
    // holds the time for reaching its level.
    const auto headquarters = peer::SampleRowOf("COMMON_BUILDING_INFO", "[TABLE]", {{"KIND", 1}, {"Level", 4}});
    EXPECT_EQ(upgrade(1), headquarters->Number("TimeUpgrade"));
}

// A story stays in the list after it has been heard. Its state changes from completed to finished,
// and that is what survives his return, so it isn't told a second time.
TEST_F(SmallWorldTimes, TellAStoryUntilItIsHeard) {
    const auto states = [this] {
        const auto data = Data(eLoaderGroup::ENUM::Mission);
        std::vector<int> all;
        for (const auto& story : Open<proto::INFO_BASE>(data)->TriggerEvent()) all.push_back(story.State());
        return all;
    };
    const auto hear = [this](int story) {
        return Does(request::GS_TRIGGEREVENT_REWARD_REQ{.TriggerEvent = ObjID(EnumCategory::TriggerEvent, story)})
            .has_value();
    };
    // Refused, since the headquarters haven't reached the level yet that the two upgrades below
    // bring.
    EXPECT_FALSE(hear(1));
    for (int level = 4; level <= 5; ++level) {
        const ObjID headquarters(EnumCategory::Building, 1, 1);
        EXPECT_TRUE(Does(request::GS_BUILDING_UPGRADE_REQ{.BuildingID = headquarters, .RightNow = true}));
    }
    Come();
    // One entry and no more: the comparison covers the number of stories as well as the state.
    EXPECT_EQ(states(), std::vector{static_cast<int>(EnumMissionState::MissionCompleted)});
    EXPECT_TRUE(hear(1));
    EXPECT_FALSE(hear(1));
    Come();
    EXPECT_EQ(states(), std::vector{static_cast<int>(EnumMissionState::MissionFinished)});
}

// A raid's reward outlasts the raid, blocks the start of the next one while it waits, and is paid
// once.
TEST_F(SmallWorldTimes, KeepARaidsRewardForADay) {
    static constexpr auto kRaid = static_cast<int>(EnumGuildInvaderEventKind::Raid);
    const auto start = [this] { return Does(request::GS_GUILD_INVADER_EVENT_START_REQ{.EventKIND = kRaid}); };
    const auto reward = [this] { return Does(request::GS_GUILD_INVADER_EVENT_REWARD_REQ{.EventKIND = kRaid}); };
    LeadSoldiers();
    JoinGuild();
    const auto started = start();
    ASSERT_TRUE(started);
    const auto isSummons = [](const peer::Answer& each) {
        return each.protocol == ePACKET_ID::GS_GUILD_RAID_SUMMON_NFY;
    };
    // The answer to the start carries the summons among other things, so it has to be searched.
    // The check against the end has to come before the first monster is read.
    const auto summons = std::ranges::find_if(*started, isSummons);
    ASSERT_NE(summons, started->end());
    const ObjID monster(Open<proto::GS_GUILD_RAID_SUMMON_NFY>(summons->message)->MonsterID()[0]);
    // He goes as the leader of a rally, which waits for friends before it marches. Only one of the
    // summoned monsters is attacked, so the raid isn't over when the reward is first asked for.
    ASSERT_TRUE(Sends(EnumFieldTaskKind::Move, monster, EnumFieldTaskRally::RallyLeader));
    LookIn(4);
    EXPECT_FALSE(Sends(EnumFieldTaskKind::Move, monster)) << "it is beaten: nobody waits until it has gone";
    EXPECT_FALSE(reward()) << "the raid goes on";
    // The raid has run out by now, but less than a day has passed. The return in between shows
    // that the claim is kept.
    Wait(20 * 60 * 60);
    Come();
    // Must be asked before the reward is taken: after that, the same request is granted two checks
    // below.
    EXPECT_FALSE(start()) << "he would lose the reward";
    EXPECT_TRUE(reward());
    EXPECT_FALSE(reward());
    EXPECT_TRUE(start());
    Wait(25 * 60 * 60);
    // In this second raid nobody was beaten, so there is nothing to be paid for.
    EXPECT_FALSE(reward()) << "for nothing";
}

// Beating everyone ends a raid early: the reward is there after a second instead of many hours.
TEST_F(SmallWorldTimes, EndARaidOnceAllAreBeaten) {
    constexpr auto kRaid = static_cast<int>(EnumGuildInvaderEventKind::Raid);
    LeadSoldiers();
    JoinGuild();
    const auto started = Does(request::GS_GUILD_INVADER_EVENT_START_REQ{.EventKIND = kRaid});
    ASSERT_TRUE(started);
    for (const peer::Answer& each : *started) {
        if (each.protocol != ePACKET_ID::GS_GUILD_RAID_SUMMON_NFY) continue;
        for (const auto& monster : Open<proto::GS_GUILD_RAID_SUMMON_NFY>(each.message)->MonsterID()) {
            ASSERT_TRUE(Sends(EnumFieldTaskKind::Move, ObjID(monster)));
            // The same first squad fights all of them, so it needs these 30 seconds to fight and
            // come home before the next order, or Sends would be refused and the ASSERT would end
            // the test.
            LookIn(3);
        }
    }
    Wait(1);
    EXPECT_TRUE(Does(request::GS_GUILD_INVADER_EVENT_REWARD_REQ{.EventKIND = kRaid}));
}

// A raid belongs to the guild that started it. After a change of guild neither its monsters nor
// its reward can be had, and both the claim and the raid are still there when he comes back.
TEST_F(SmallWorldTimes, LeaveARaidToItsGuild) {
    static constexpr auto kRaid = static_cast<int>(EnumGuildInvaderEventKind::Raid);
    const auto reward = [this] { return Does(request::GS_GUILD_INVADER_EVENT_REWARD_REQ{.EventKIND = kRaid}); };
    LeadSoldiers();
    JoinGuild();
    const auto started = Does(request::GS_GUILD_INVADER_EVENT_START_REQ{.EventKIND = kRaid});
    ASSERT_TRUE(started);
    ObjID beaten, left;
    for (const peer::Answer& each : *started) {
        if (each.protocol != ePACKET_ID::GS_GUILD_RAID_SUMMON_NFY) continue;
        const auto& monsters = Open<proto::GS_GUILD_RAID_SUMMON_NFY>(each.message)->MonsterID();
        // Needs two monsters in one summons: the first is beaten, the second is left over on
        // purpose.
        beaten = ObjID(monsters[0]), left = ObjID(monsters[1]);
    }
    ASSERT_TRUE(Sends(EnumFieldTaskKind::Move, beaten));
    LookIn(3);
    ASSERT_TRUE(Does(request::GS_GUILD_JOIN_REQ{.GuildID = ObjID(EnumCategory::Guild, 0, 2)}));
    // Squads of a member of guild 2 may not go against a monster that was summoned for guild 1.
    EXPECT_FALSE(Sends(EnumFieldTaskKind::Move, left)) << "else it would stay for good";
    Wait(3 * 60);
    EXPECT_FALSE(reward()) << "for the raid of another guild";
    JoinGuild();
    // Granted 210 seconds after the first attack although one monster was left alone, so a raid
    // also ends without all of them being beaten.
    EXPECT_TRUE(reward());
}

// A squad that supports an outpost is stationed there, also after his return, until it is called
// back.
TEST_F(SmallWorldTimes, LetSquadsStayAtAnOutpost) {
    // The order counts: the base is noted before the outpost exists and before anything is sent.
    const ObjID base = HostOfTheFirst(), outpost = Outpost();
    ASSERT_TRUE(Sends(EnumFieldTaskKind::SquadSupport, outpost));
    LookIn(1);
    EXPECT_EQ(HostOfTheFirst(), outpost);
    Come();
    EXPECT_EQ(HostOfTheFirst(), outpost);
    // The order to return names the outpost that the squad leaves, not the base to which it goes.
    ASSERT_TRUE(Sends(EnumFieldTaskKind::SquadReturn, outpost));
    LookIn(1);
    EXPECT_EQ(HostOfTheFirst(), base);
}
// Giving up an outpost sends the squads home, whether they have arrived or not.
TEST_F(SmallWorldTimes, BringSquadsHomeFromAnOutpostThatIsGivenUp) {
    const ObjID base = HostOfTheFirst();
    // With 1 they have had ten seconds and stand there; with 0 the outpost is destroyed directly
    // after they set out. The second round founds an outpost at the same place again, which needs
    // the first to be gone.
    for (const int times : {1, 0}) {  // they are there, or on their way
        const ObjID outpost = Outpost();
        ASSERT_TRUE(Sends(EnumFieldTaskKind::SquadSupport, outpost));
        LookIn(times);
        const auto answers = Does(request::GS_FIELD_OUTPOST_DESTROY_REQ{.OutpostID = outpost});
        ASSERT_TRUE(answers);
        // The very answer to the destruction has to name the base already; the later check shows
        // that it stays so.
        EXPECT_EQ(HostToldIn(*answers), base);
        LookIn(2);
        EXPECT_EQ(HostOfTheFirst(), base);
    }
}

// Compares what the running game is told with the reports, both of which must show the same 290
// food.
TEST_F(SmallWorldTimes, BringWhatSquadsCanCarryFromAField) {
    // Collects news for 50 seconds and keeps the last amount of food in it. If none is told the
    // result is 0, so something has to happen in the meantime for the number to mean anything.
    const auto food = [this] {  // as it is told last
        std::int64_t amount = 0;
        for (int i = 0; i < 5; ++i) {
            Wait(10);
            const auto answers = Does(request::GS_USER_PING_REQ{});
            for (const peer::Answer& answer : *answers) {
                if (answer.protocol != ePACKET_ID::GS_BASE_ASSET_UPDATE_NFY) continue;
                for (const auto& asset : Open<proto::GS_BASE_ASSET_UPDATE_NFY>(answer.message)->Assets()) {
                    if (asset.KIND() == static_cast<std::int64_t>(EnumResourcePoint::Food)) amount = asset.Value();
                }
            }
        }
        return amount;
    };
    // A march against which the first amount can be read: it leads to news about his resources
    // without using a squad that is needed next.
    ASSERT_TRUE(Marches(EnumFieldTaskKind::Scout));
    const std::int64_t before = food();
    ASSERT_TRUE(Sends(EnumFieldTaskKind::Move, ObjID(EnumCategory::IsleResource, 1, 1)));
    EXPECT_EQ(food(), before + 290);

    // Adds up the reports. Each description is opened as one of gathering, so nothing else may
    // have been recorded in this test before.
    const auto reports = [this] {  // that he hasn't read
        const auto data = Data(eLoaderGroup::ENUM::Etc);
        std::int64_t gathered = 0;
        for (const auto& content : Open<proto::INFO_BASE>(data)->FirstContents())
            gathered += Open<proto::INFO_COLLECT_REPORT_DESC>(content.Description())->Collected();
        return gathered;
    };
    EXPECT_EQ(reports(), 290);
    // With no content named, the whole list is cleared; in a test of Revenge the same request
    // names missiles alone.
    Does(request::GS_FIRST_CONTENTS_REPORT_CLEAR_REQ{});
    EXPECT_EQ(reports(), 0);
}

// An attack takes his shield away and forbids a new one for five minutes. The first use is needed
// to show that the refusal comes from the attack and not from the item.
TEST_F(SmallWorldTimes, LeaveWhoBreaksHisShieldWithoutOneForAWhile) {
    const auto isSafe = [this] { return Does(request::GS_INVEN_USE_SHIELD_REQ{.ItemKIND = 958'502}).has_value(); };
    ASSERT_TRUE(isSafe());
    ASSERT_TRUE(Marches(EnumFieldTaskKind::Move));
    EXPECT_FALSE(isSafe());
    Wait(5 * 60);
    EXPECT_TRUE(isSafe());
}

// Attendance is paid per day. The wait stands at the end of each round, so step 2 is asked for a
// full day after step 1, and two rations more show that neither day was lost or paid twice.
TEST_F(SmallWorldTimes, BringWhatTheTableNamesToWhoComesEachDay) {
    const ObjID rations(EnumCategory::Item, 958'501);
    const std::int64_t before = Held(rations);
    for (const int day : {1, 2}) {
        ASSERT_TRUE(Does(request::GS_COMMANDER_ATTENDANCE_REWARD_REQ{.KIND = 1, .CurStep = day, .RewardIndex = 1}));
        Wait(24 * 60 * 60);
    }
    EXPECT_EQ(Held(rations), before + 2);
}

// Three sources of food, with the expected amount carried along: 1,000 for the sack, 4,000 for two
// barters, which makes 2,000 each, and 2,000 from the gift box, so 7,000 more at the end.
TEST_F(SmallWorldTimes, BringFoodFromTheGuildAndTheTrader) {
    constexpr auto kFood = static_cast<std::int64_t>(EnumResourcePoint::Food);
    const std::int64_t sack = static_cast<std::int64_t>(ObjID(EnumCategory::Item, 59'301).ContentID());
    JoinGuild();
    std::int64_t food = Assets()[kFood];
    EXPECT_TRUE(Does(request::GS_BUILDING_GUILD_MARKET_PURCHASE_REQ{.ItemIndex = 0, .ItemContentID = sack}));
    // The expected value is raised inside the check, which works because EXPECT_EQ evaluates each
    // of its arguments once.
    EXPECT_EQ(Assets()[kFood], food += 1'000);
    EXPECT_TRUE(Does(request::GS_EXCHANGE_REQ{.ExChangResourceType = 20'003, .Count = 2}));
    EXPECT_EQ(Assets()[kFood], food += 4'000);
    EXPECT_TRUE(Does(request::GS_GUILD_GIFTBOX_REWARD_REQ{}));
    EXPECT_EQ(Assets()[kFood], food += 2'000);
    Come();
    EXPECT_EQ(Assets()[kFood], food);
    const auto barrels = static_cast<std::int64_t>(ObjID(EnumCategory::Item, 201).ContentID());
    // The index and the thing have to belong together: an order that names barrels at a place
    // where something else stands is refused rather than filled with whatever is there.
    EXPECT_FALSE(Does(request::GS_BUILDING_GUILD_MARKET_PURCHASE_REQ{.ItemIndex = 2, .ItemContentID = barrels}))
        << "others stand there";
}

// When the gift box grows to a larger one, what was still missing stays the same. At first 300 of
// 400 are done, so 100 are missing; afterwards 500 of 600 are, and it is 100 again.
TEST_F(SmallWorldTimes, AskForNoMoreHitsWhenABegunBoxGrows) {
    using enum EnumGuildGiftKind;
    // Spends points on the box and gives how far it is now. With 0 it spends nothing and just
    // reads.
    const auto hits = [this](std::int64_t points) {
        const auto answers = Does(request::GS_GUILD_USE_BULLET_POINT_REQ{.BulletPoint = points});
        return std::int64_t{
            Open<proto::GS_GUILD_USE_BULLET_POINT_ACK>(answers->front().message)->GiftBox()->DamagePoint()};
    };
    JoinGuild();
    EXPECT_EQ(hits(300), 300) << "of 400";
    // The three gifts are what lets the box grow; they are taken in one request, between the two
    // readings.
    EXPECT_TRUE(Does(request::GS_GUILD_GIFT_REWARD_REQ{.GiftID = {ObjID(EnumCategory::GuildGift, FirstJoin, 1),
                                                                  ObjID(EnumCategory::GuildGift, Kill_Monster, 2),
                                                                  ObjID(EnumCategory::GuildGift, Kill_Monster, 3)}}));
    EXPECT_EQ(hits(0), 500) << "of 600";
}

// A defence runs for some rounds of looking in. Its notices must come in order, and each letter
// that arrives on the way adds its rewards, so the test checks the order of both lists.
TEST_F(SmallWorldTimes, TellHowAGuildsDefenceGoes) {
    constexpr auto kDefense = static_cast<int>(EnumGuildInvaderEventKind::Defense);
    JoinGuild();
    ASSERT_TRUE(Does(request::GS_GUILD_INVADER_EVENT_START_REQ{.EventKIND = kDefense}));
    std::vector<EnumGuildInvaderEventNoticeType> told;
    std::vector<ObjID> rewards;
    // Forty seconds in steps of ten. LookIn would throw away the answers that are needed here,
    // hence the loop.
    for (int i = 0; i < 4; ++i) {
        Wait(10);
        const auto answers = Does(request::GS_USER_PING_REQ{});
        for (const auto& answer : *answers) {
            if (answer.protocol == ePACKET_ID::GS_MAIL_INFO_NFY) {
                const auto* const mails = Open<proto::GS_MAIL_INFO_NFY>(answer.message);
                for (const auto& reward : mails->Mail()[0].Rewards()) rewards.emplace_back(reward);
            }
            if (answer.protocol != ePACKET_ID::GS_GUILD_INVADER_EVENT_ROUND_RESULT_NFY) continue;
            const auto& news = *Open<proto::GS_GUILD_INVADER_EVENT_ROUND_RESULT_NFY>(answer.message);
            told.push_back(static_cast<EnumGuildInvaderEventNoticeType>(news.NoticeType()));
        }
    }
    using enum EnumGuildInvaderEventNoticeType;
    EXPECT_EQ(told, (std::vector{RoundResult, RoundResult, EventEnd}));
    // Order matters here, too: the 200 food come before the 50 dollars.
    EXPECT_EQ(rewards, (std::vector{ObjID(EnumCategory::Resource, EnumResourcePoint::Food, 200),
                                    ObjID(EnumCategory::Resource, EnumResourcePoint::Dollar, 50)}))
        << "for the last wave, and for his own points";
}

// An application is answered after a while: nothing is counted until 20 seconds have passed, and
// in the next 20 one letter comes.
TEST_F(SmallWorldTimes, TakeHimIntoAGuildThatHasReadHisLetter) {
    ASSERT_TRUE(Does(request::GS_GUILD_APPLY_REQ{.GuildID = ObjID(EnumCategory::Guild, 0, 2), .Message = "Hello"}));
    LookIn(2);
    const std::size_t before = Mails(EnumMailCategory::Notice).size();
    LookIn(2);
    EXPECT_EQ(Mails(EnumMailCategory::Notice).size(), before + 1);
    Come();
    // Reading the works needs a guild in his data, so this also shows that he is still a member
    // after his return.
    EXPECT_EQ(WorksToHelp(), 2u) << "of its members";
}

// The market takes the price at once and delivers after a minute. The ping after the wait is
// needed, since the finished work is handed over when he is heard again.
TEST_F(SmallWorldTimes, BringTheBookThatHisMarketHasMade) {
    // The recipe is what is ordered, while the book is what is counted; they have different
    // numbers.
    constexpr int kRecipe = 939003, kBook = 934013, kPrice = 800, kSeconds = 60;
    const auto books = [this] { return Held({EnumCategory::Item, kBook}); };
    const auto dollars = [this] { return Assets()[static_cast<int>(EnumResourcePoint::Dollar)]; };
    const std::int64_t before = books(), paid = dollars();
    ASSERT_TRUE(Does(request::GS_BUILDING_PRODUCT_REQ{
        .BuildingID = ObjID(EnumCategory::Building, eBuildingKind::MARKET, eBuildingKind::MARKET),
        .ProductID = ObjID::MakeContentID(EnumCategory::Item, kRecipe),
        .ProductCount = 1}));
    EXPECT_EQ(dollars(), paid - kPrice);
    Wait(kSeconds);
    Does(request::GS_USER_PING_REQ{});
    EXPECT_EQ(books(), before + 1);
}

// Whatever somebody answers to an invitation, one letter comes; the number of members grows just
// for the one who agrees.
TEST_F(SmallWorldTimes, AnswerEachInvitationIntoAGuild) {
    const ObjID guild(EnumCategory::Guild, 0, 1);
    const auto members = [&] {
        const auto answers = Does(request::GS_GUILD_MEMBER_REQ{.GuildID = guild});
        return Open<proto::GS_GUILD_MEMBER_ACK>(answers->front().message)->GuildMemberInfo().size();
    };
    JoinGuild();
    const struct {
        const char* name;
        int user;
        // By how many members the guild grows in this case.
        std::size_t more;
    } cases[] = {{"comes", 2, 1}, {"has other plans", 1, 0}, {"is a member already", 501, 0}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        const auto before = members();
        const auto mails = Mails(EnumMailCategory::Message).size();
        ASSERT_TRUE(Does(request::GS_GUILD_INVITE_SEND_REQ{.InviteUserID = ObjID(EnumCategory::User, 0, c.user)}));
        // Thirty seconds for the answer. Each case is measured against its own numbers from
        // before, so the earlier ones don't disturb it.
        LookIn(3);
        EXPECT_EQ(members(), before + c.more);
        EXPECT_EQ(Mails(EnumMailCategory::Message).size(), mails + 1);
    }
}

// An invited friend belongs to the guild into which he was invited. Kim must neither follow the
// player when he goes elsewhere nor be drawn into the second guild by another invitation.
TEST_F(SmallWorldTimes, LeaveWhomHeHasInvitedInThatGuild) {
    constexpr int kFirst = peer::kOpenDoor, kSecond = peer::kOldGuard;
    const auto goesTo = [this](int guild) {
        // The answer is ignored, because on the first call he is in no guild and has none to
        // leave.
        Does(request::GS_GUILD_QUIT_REQ{});
        return Does(request::GS_GUILD_JOIN_REQ{.GuildID = ObjID(EnumCategory::Guild, 0, guild)}).has_value();
    };
    const auto invite = [this] {
        Does(request::GS_GUILD_INVITE_SEND_REQ{.InviteUserID = ObjID(EnumCategory::User, 0, peer::kKim)});
        LookIn(2);
    };
    // Counts from the list of all guilds, so it works for one to which he doesn't belong. The
    // guild must be in that list, as the result of the search is read without a check.
    const auto members = [this](int guild) {  // as the list of all guilds has it
        const auto answers = Does(request::GS_GUILD_LIST_REQ{});
        const auto& guilds = Open<proto::GS_GUILD_LIST_ACK>(answers->front().message)->Guilds();
        const auto isIt = [&](const auto& each) {
            return ObjID(each.GuildID()) == ObjID(EnumCategory::Guild, 0, guild);
        };
        return (*std::ranges::find_if(guilds, isIt)).MemberCount();
    };
    const int first = members(kFirst), second = members(kSecond);
    ASSERT_TRUE(goesTo(kFirst));
    invite();
    ASSERT_TRUE(goesTo(kSecond));
    invite();
    // He stands in the second guild now and Kim in the first, so each has one more. The second
    // invitation hasn't changed that.
    EXPECT_EQ(std::pair(members(kFirst), members(kSecond)), std::pair(first + 1, second + 1)) << "Kim, and he himself";
    ASSERT_TRUE(goesTo(kFirst));
    // Kim has stayed and he has joined her: two more than at the beginning.
    EXPECT_EQ(members(kFirst), first + 2);
}

// The same notice is posted twice. Without the wish for mail the count stays as it was, and with
// it one letter comes.
TEST_F(SmallWorldTimes, BringANoticeOfHisGuildByMailIfHeWantsThat) {
    JoinGuild();
    const auto mails = [this] { return Mails(EnumMailCategory::Message).size(); };
    const auto before = mails();
    ASSERT_TRUE(Does(request::GS_GUILD_NOTICE_CREATE_REQ{.Notice = "Hello"}));
    EXPECT_EQ(mails(), before);
    ASSERT_TRUE(Does(request::GS_GUILD_NOTICE_CREATE_REQ{.Notice = "Hello", .SendMail = true}));
    EXPECT_EQ(mails(), before + 1);
}

// When the heroes are back, the news shows the operation center once. Before the 20 seconds are
// over nothing may be told, or the client would take them for home.
TEST_F(SmallWorldTimes, TellOnceThatHeroesAreBackFromASecretMission) {
    // Looks through the asset updates for a building of the right kind. As it pings itself, it
    // uses up the news, which is what the last check relies on.
    const auto isTold = [this] {
        const auto answers = Does(request::GS_USER_PING_REQ{});
        return std::ranges::any_of(*answers, [](const peer::Answer& answer) {
            if (answer.protocol != ePACKET_ID::GS_BASE_ASSET_UPDATE_NFY) return false;
            const auto& buildings = Open<proto::GS_BASE_ASSET_UPDATE_NFY>(answer.message)->Buildings();
            return std::ranges::any_of(buildings, [](const proto::INFO_BUILDING& building) {
                return ObjID(building.BuildingID()).KIND() ==
                       static_cast<std::uint64_t>(eBuildingKind::OPERATIONCENTER);
            });
        });
    };
    constexpr int kShort = 9430, kSeconds = 20;
    ASSERT_TRUE(Does(request::GS_UNIT_MISSION_REQ{.KIND = kShort, .Units = {ObjID(EnumCategory::Hero, 1, 1)}}));
    EXPECT_FALSE(isTold());
    Wait(kSeconds);
    EXPECT_TRUE(isTold());
    EXPECT_FALSE(isTold());
}

// Three missions bring three parts of one weapon, though the last two are of the same kind: a part
// that is there already mustn't be given again.
TEST_F(SmallWorldTimes, FindAnotherPartOfTheWeaponThatHoldsItNeverBack) {
    constexpr int kDepot = 9430, kConvoy = 9431, kSeconds = 44;  // his clock may be one ahead
    std::vector<std::uint8_t> weapon;
    // Numbers the missions in the order in which they were begun, whatever their kind: the rewards
    // are asked for as 1, 2 and 3.
    int missions = 0;
    for (const int kind : {kConvoy, kDepot, kDepot}) {
        ASSERT_TRUE(Does(request::GS_UNIT_MISSION_REQ{
            .KIND = kind, .Units = {ObjID(EnumCategory::Hero, 1, 1), ObjID(EnumCategory::Hero, 2, 2)}}));
        // The reward can be asked for only once the heroes are back, and they must be back before
        // they can leave again in the next round.
        Wait(kSeconds);
        const auto brought = Does(
            request::GS_UNIT_MISSION_REWARD_REQ{.MissionObjID = ObjID(EnumCategory::UnitMission, kind, ++missions)});
        ASSERT_TRUE(brought);
        const auto& told = Open<proto::GS_UNIT_MISSION_REWARD_ACK>(brought->front().message)->Item()[0].Description();
        // Copied, because the answer ends with this round and just the last state of the weapon is
        // read after the loop.
        weapon.assign(told.begin(), told.end());
    }
    EXPECT_EQ(Open<proto::INFO_ITEM_DESC_TREASURE>(weapon)->Elements().size(), 3);
    EXPECT_EQ(Open<proto::INFO_ITEM_DESC_TREASURE>(weapon)->LV(), 2);
}

// Marches leave letters of the right type in the right order. The scout is reported within 30
// seconds, while a rally first waits for friends: no new report after 50 seconds, one after 300
// more. Coming back may add none.
TEST_F(SmallWorldTimes, ReportEachMarchToAPlayer) {
    using enum EnumFieldTaskKind;
    JoinGuild();
    ASSERT_TRUE(Marches(Scout));
    LookIn(3);
    EXPECT_EQ(Mails(EnumMailCategory::Report), std::vector{EnumMail::ScoutUser});
    ASSERT_TRUE(Marches(Move, EnumFieldTaskRally::RallyLeader));
    LookIn(5);
    EXPECT_EQ(Mails(EnumMailCategory::Report).size(), 1u) << "friends may still join";
    LookIn(30);
    const std::vector told{EnumMail::ScoutUser, EnumMail::BattleUser};
    EXPECT_EQ(Mails(EnumMailCategory::Report), told);
    Come();
    EXPECT_EQ(Mails(EnumMailCategory::Report), told);
}

// Two sieges in a row. In both, Old Guard holds the city at first and Open Door takes it and keeps
// it once the siege is over; in between the city goes back to Old Guard.
TEST_F(SmallWorldTimes, LeaveACityToWhoHasTakenItUntilTheNextSiege) {
    const ObjID city = peer::Siege::kCity;
    // The name of the guild that holds the city, together with the state of the siege, so one
    // comparison checks both.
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
    std::vector<bool> falls;  // whether each was the first in its siege
    // Takes the place of the fixture's LookIn because it has to note each taking of the city that
    // is told on the way.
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
    // The city needs more soldiers than he begins with. Each call trains at most a part of them,
    // so two are made before the squads are filled.
    for (int i = 0; i < 2; ++i) Train(59);
    LeadSoldiers();
    JoinGuild();
    for (const std::string_view siege : {"first", "second"}) {
        SCOPED_TRACE(siege);
        EXPECT_EQ(holder(), std::pair(std::string("Old Guard"), Run));
        ASSERT_TRUE(Sends(EnumFieldTaskKind::City, city));
        lookIn(5);
        EXPECT_EQ(holder(), std::pair(std::string("Open Door"), Run));
        EXPECT_FALSE(takesReward()) << "others may still take it back";
        // Five minutes, in which the siege ends. The state read after his return is None, and from
        // then on the reward can be had.
        lookIn(30);
        Come();
        EXPECT_EQ(holder(), std::pair(std::string("Open Door"), None));
        // One round takes 215 looks of ten seconds, about 36 minutes, so both sieges fall within a
        // day and just the first one pays.
        EXPECT_EQ(takesReward(), siege == "first") << "it comes once a day";
        // Half an hour, until Old Guard holds the city in a new siege, as the first check of the
        // next round needs it.
        lookIn(180);
    }
    EXPECT_EQ(Mails(EnumMailCategory::Report), std::vector(2, EnumMail::BattleCity));
    // Four takings have been told, and just the first of them is marked as the first in its siege.
    EXPECT_EQ(falls, std::vector({true, false, false, false})) << "Old Guard begins the second siege";
}

// With fewer soldiers than in the siege before, 59 and 30 trained instead of twice 59, the city
// falls because the tower's attack is used first. Afterwards the squad stands guard there until
// the siege ends.
TEST_F(SmallWorldTimes, TakeATowerWhichHelpsAgainstItsCity) {
    using peer::Siege;
    // Exactly one march of his own, and it waits at its target. An extra or forgotten march fails
    // this as well.
    const auto standGuard = [&] {
        const auto all = OwnMarches();
        return all.size() == 1 && all[0].second == EnumFieldTaskState::CityWait;
    };
    const auto fires = [this] {
        return Does(request::GS_FIELD_CITYTOWER_SIEGEWAR_SKILL_USE_REQ{
                        .GameObjID = Siege::kTower, .UseSkill = static_cast<int>(EnumCityTowerSkill::Attack)})
            .has_value();
    };
    // Attacks with the first squad and looks 30 seconds later who holds the city. The squad is
    // home again by then, since the next order needs it.
    const auto takesCity = [&] {
        EXPECT_TRUE(Sends(EnumFieldTaskKind::City, Siege::kCity));
        LookIn(3);
        const auto answers = Does(request::GS_FIELD_OBJECT_DETAIL_REQ{.GameObjIDs = {Siege::kCity}});
        const auto& city = *Open<proto::GS_FIELD_OBJECT_DETAIL_ACK>(answers->front().message)->GameObjects().begin();
        return Util::GetString(city.Description<proto::INFO_GAMEOBJECT_DESC_CITY>()->GuildName()) == "Open Door";
    };
    JoinGuild();
    for (const int soldiers : {59, 30}) Train(soldiers);  // a little too few for the city alone
    LeadSoldiers();
    EXPECT_FALSE(fires()) << "it isn't theirs yet";
    EXPECT_TRUE(Sends(EnumFieldTaskKind::City, Siege::kTower));
    LookIn(2);
    Come();
    ASSERT_TRUE(standGuard()) << "they stay there";
    EXPECT_TRUE(fires());
    EXPECT_FALSE(fires()) << "it does so already";
    // The id of the march is read while it still stands there and kept in the request, so the same
    // order can be given twice: the second must be refused.
    const request::GS_FIELD_TASK_CITY_DEFENSE_RETURN_REQ home{.FieldTaskID = OwnMarches()[0].first};
    EXPECT_TRUE(Does(home));
    EXPECT_FALSE(Does(home));
    LookIn(2);

    // A member's march goes to help those who hold a place. It is refused while Old Guard has the
    // city and granted once his own guild does, with the same request both times.
    const request::GS_FIELD_TASK_CREATE_REQ toTheCity{.TargetObjID = Siege::kCity,
                                                      .Type = static_cast<int>(EnumFieldTaskKind::Move),
                                                      .RallyType = static_cast<int>(EnumFieldTaskRally::RallyMember),
                                                      .Squads = {ObjID(EnumCategory::Squad, 0, 1)}};
    EXPECT_FALSE(Does(toTheCity)) << "they would have to fight for it alone";
    EXPECT_TRUE(takesCity());
    EXPECT_TRUE(Does(toTheCity));
    LookIn(2);
    EXPECT_TRUE(standGuard());
    // Together with the 20 seconds before, 200 seconds at the city. After 120 more they have gone
    // home by themselves, as the siege is over.
    LookIn(18);
    EXPECT_TRUE(standGuard()) << "nobody has called them home";
    LookIn(12);
    EXPECT_TRUE(OwnMarches().empty()) << "the siege is over";
}

// Ten minutes are more than the whole siege lasts in the test above, and still his squad stands in
// the city of his own guild: nothing but his order brings it home.
TEST_F(SmallWorldTimes, KeepGuardsInACityUntilTheyAreCalledHome) {
    EXPECT_TRUE(Does(request::GS_GUILD_JOIN_REQ{.GuildID = ObjID(EnumCategory::Guild, 0, peer::kOldGuard)}));
    EXPECT_TRUE(Sends(EnumFieldTaskKind::Move, peer::Siege::kCity, EnumFieldTaskRally::RallyMember));
    LookIn(60);
    EXPECT_EQ(OwnMarches().size(), 1U);
}

// Old Guard holds city and tower from the beginning, so a new member can use the tower and send
// help at once, without having fought for either.
TEST_F(SmallWorldTimes, LetHimHelpWhereHisGuildHeldTheCityBeforeHeCame) {
    Train(59);
    LeadSoldiers();
    EXPECT_TRUE(Does(request::GS_GUILD_JOIN_REQ{.GuildID = ObjID(EnumCategory::Guild, 0, peer::kOldGuard)}));
    EXPECT_TRUE(Does(request::GS_FIELD_CITYTOWER_SIEGEWAR_SKILL_USE_REQ{
        .GameObjID = peer::Siege::kTower, .UseSkill = static_cast<int>(EnumCityTowerSkill::Defence)}));
    // Squad 1 goes to the city and squad 2 to the tower. They need different squads, since one
    // that is out can't be sent again.
    for (const auto& [squad, place] : {std::pair(1, peer::Siege::kCity), {2, peer::Siege::kTower}}) {
        EXPECT_TRUE(
            Does(request::GS_FIELD_TASK_CREATE_REQ{.TargetObjID = place,
                                                   .Type = static_cast<int>(EnumFieldTaskKind::Move),
                                                   .RallyType = static_cast<int>(EnumFieldTaskRally::RallyMember),
                                                   .Squads = {ObjID(EnumCategory::Squad, 0, squad)}}))
            << place.KIND();
    }
}

// The guild counts when the squad arrives, not when it leaves: he quits while it is on its way,
// and the city stays with Old Guard.
TEST_F(SmallWorldTimes, TakeNoCityForAGuildThatHeHasLeft) {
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

// A stage for guilds that the player has founded himself. Everything happens in the constructor,
// so each test begins with the siege over, the city taken and an alliance made.
struct OwnGuild : SmallWorldTimes {  // it keeps a city, and Open Door follows it
    OwnGuild() {
        // Checks in a constructor have to be EXPECT: the ASSERT macros return from the function,
        // which a constructor doesn't allow.
        for (int i = 0; i < 2; ++i) Train(59);
        LeadSoldiers();
        EXPECT_TRUE(Does(request::GS_GUILD_CREATE_REQ{.Name = "Wolves", .NickName = "WLV"}));
        EXPECT_TRUE(Does(request::GS_ALLIANCE_APPLY_ASSIGN_REQ{.SendID = kOther}));
        EXPECT_TRUE(Sends(EnumFieldTaskKind::City, peer::Siege::kCity));
        // 400 seconds, in which the squad takes the city and the siege runs out.
        LookIn(40);
    }
    // Quits first and ignores the answer, so it also works for somebody who has no guild at the
    // moment; the result is that of joining.
    bool GoesTo(const ObjID& guild) {
        Does(request::GS_GUILD_QUIT_REQ{});
        return Does(request::GS_GUILD_JOIN_REQ{.GuildID = guild}).has_value();
    }
    std::string HolderOfTheCity() {
        const auto answers = Does(request::GS_FIELD_OBJECT_DETAIL_REQ{.GameObjIDs = {peer::Siege::kCity}});
        const auto& city = *Open<proto::GS_FIELD_OBJECT_DETAIL_ACK>(answers->front().message)->GameObjects().begin();
        return Util::GetString(city.Description<proto::INFO_GAMEOBJECT_DESC_CITY>()->GuildName());
    }
    // How many guilds follow the one in which he is now; 0 when it has no alliance. He must be in
    // a guild, as the first one in the data is read.
    std::size_t Followers() {
        const auto data = Data(eLoaderGroup::ENUM::Guild);
        const auto* const alliance = Open<proto::INFO_BASE>(data)->Guild()[0].AllianceGroup();
        return alliance ? alliance->ChildID().size() : 0;
    }
    // The own guild gets number 3 when it is founded. Tests use this number to come back to it, so
    // it has to change if guilds are added before it.
    static constexpr ObjID kOther{EnumCategory::Guild, 0, peer::kOpenDoor}, kOwn{EnumCategory::Guild, 0, 3};
};

// With Kim in it, the guild lives on without its founder: it keeps city and follower while he is
// with others, and even while he founds another one.
TEST_F(OwnGuild, KeepsWhatItHasWhenItsFounderLeaves) {
    // She has to be in the guild before he leaves, otherwise it would end with him as in the next
    // test.
    Does(request::GS_GUILD_INVITE_SEND_REQ{.InviteUserID = ObjID(EnumCategory::User, 0, peer::kKim)});
    LookIn(1);
    ASSERT_TRUE(GoesTo(kOther));
    EXPECT_EQ(HolderOfTheCity(), "Wolves");
    EXPECT_FALSE(Does(request::GS_FIELD_CITY_SIEGEWAR_DAILY_REWARD_REQ{.GameObjID = peer::Siege::kCity}))
        << "it is for its members";
    Does(request::GS_GUILD_QUIT_REQ{});
    // A second guild of his own, which gets another number; kOwn still means the Wolves, to which
    // he goes back in the next step.
    ASSERT_TRUE(Does(request::GS_GUILD_CREATE_REQ{.Name = "Foxes", .NickName = "FOX"}));
    ASSERT_TRUE(GoesTo(kOwn));
    Come();
    EXPECT_EQ(HolderOfTheCity(), "Wolves");
    EXPECT_EQ(Followers(), 1u);
}
// Nobody was invited here, so his leaving empties the guild, and the city falls back to Old Guard
// at once.
TEST_F(OwnGuild, EndsWithItsLastMember) {
    ASSERT_TRUE(GoesTo(kOther));
    EXPECT_EQ(HolderOfTheCity(), "Old Guard");
}

// He begins at level 3, whose reward is there from the start; that of level 4 isn't, and the
// premium one needs a pass.
TEST_F(SmallWorldTimes, RewardEachLevelOfTheHeadquartersOnce) {
    const auto takes = [this](std::int64_t level, bool isPremium = false) {
        return Does(request::GS_ACHIEVEMENT_REWARD_REQ{.KIND = level, .PremiumFlags = isPremium}).has_value();
    };
    const std::int64_t oil = Assets()[static_cast<int>(EnumResourcePoint::Oil)];
    EXPECT_FALSE(takes(4)) << "he hasn't got there";
    EXPECT_FALSE(takes(3, true)) << "he has no pass";
    EXPECT_TRUE(takes(3));
    Come();
    EXPECT_FALSE(takes(3));
    // 200 oil just once, although the same level was asked for twice and he has come back in
    // between.
    EXPECT_EQ(Assets()[static_cast<int>(EnumResourcePoint::Oil)], oil + 200);
}

// Ines joins for a letter that takes two deeds: three expeditions and five victories over
// monsters. After the first deed alone she can't be had.
TEST_F(SmallWorldTimes, BringInesForTwoDeeds) {
    // Asks for the reward and gives the number of letters he has after that; 0 when the answer
    // lists none. The return value is needed just at the end, where calling it is enough
    // elsewhere.
    const auto claim = [this] {  // the letters that he has then
        const auto told = Does(request::GS_ACHIEVEHERO_REWARD_REQ{.KIND = 9});
        for (const auto& item : Open<proto::GS_ACHIEVEHERO_REWARD_ACK>(told->front().message)->Items()) {
            if (ObjID(item.ItemID()).KIND() == 934'014) return static_cast<int>(item.Count());
        }
        return 0;
    };
    const auto joins = [this] {
        const auto ines = static_cast<std::int64_t>(ObjID::MakeContentID(EnumCategory::Hero, 9));
        return Does(request::GS_BUILDING_PRODUCT_ASSIGN_REQ{.ProductID = ines}).has_value();
    };
    LeadSoldiers();
    const std::vector both{ObjID(EnumCategory::Squad, 0, 1), ObjID(EnumCategory::Squad, 0, 2)};
    for (int i = 0; i < 3; ++i) {
        Does(request::GS_EXPLORE_BATTLE_START_REQ{.KIND = 942'001, .SquadIDs = both});
        Does(request::GS_BATTLE_FINISH_REQ{.FieldWorkerID = peer::Campaign::kBattle});
    }
    claim();
    EXPECT_FALSE(joins()) << "there are monsters to beat";
    for (int i = 0; i < 5; ++i) {
        ASSERT_TRUE(Sends(EnumFieldTaskKind::Move, ObjID(EnumCategory::Monster, 1, 1)));
        LookIn(3);
    }
    claim();
    // His return lies between the reward and her joining, so the letter must have been stored.
    Come();
    EXPECT_TRUE(joins());
    // Claiming once more after she has come gives nothing, neither a new letter nor the one that
    // was spent.
    EXPECT_EQ(claim(), 0) << "there is no second letter";
}

// Two kinds of rewards for newcomers, one for expeditions and one for hunts, of which the second
// ends after a week.
TEST_F(SmallWorldTimes, RewardExpeditionsAndHuntsOfTheFirstWeek) {
    const auto takesStep = [this](int step) {
        return Does(request::GS_POINT_REWARD_REQ{.RewardGroup = 940'301, .SerialID = step}).has_value();
    };
    const auto takesTier = [this](int tier, bool isPremium = false) {
        const auto pass = static_cast<std::int64_t>(ObjID::MakeContentID(EnumPassCategory::Newbie, 2'001));
        return Does(request::GS_PASS_REWARD_REQ{.ContentID = pass, .PassTier = tier, .IsPremium = isPremium})
            .has_value();
    };
    LeadSoldiers();
    Does(request::GS_EXPLORE_BATTLE_START_REQ{
        .KIND = 942'001, .SquadIDs = {ObjID(EnumCategory::Squad, 0, 1), ObjID(EnumCategory::Squad, 0, 2)}});
    Does(request::GS_BATTLE_FINISH_REQ{.FieldWorkerID = peer::Campaign::kBattle});
    // Points come from rewards of missions that are taken. The second mission isn't done after one
    // fight, so asking for both brings those of the first alone.
    Does(request::GS_MISSION_REWARD_REQ{
        .Mission = {ObjID(EnumCategory::Mission, 940'301), ObjID(EnumCategory::Mission, 940'302)}});
    EXPECT_TRUE(takesStep(1));
    EXPECT_FALSE(takesStep(2)) << "the second mission asks for more fights";
    // Two more fights at once on a stage that he has beaten, which makes three and finishes the
    // second mission.
    ASSERT_TRUE(Does(request::GS_SUPPRESSION_SWEEP_REQ{.Count = 2, .Stage = 942'001}));
    Does(request::GS_MISSION_REWARD_REQ{.Mission = {ObjID(EnumCategory::Mission, 940'302)}});
    EXPECT_TRUE(takesStep(2));
    EXPECT_FALSE(takesStep(2)) << "he has it";

    // One hunt isn't enough for the first tier and the second one is: the expected answer changes
    // with the round.
    for (const bool isEnough : {false, true}) {
        ASSERT_TRUE(Sends(EnumFieldTaskKind::Move, ObjID(EnumCategory::Monster, 1, 1)));
        LookIn(3);
        EXPECT_EQ(takesTier(1), isEnough);
    }
    EXPECT_FALSE(takesTier(1)) << "he has it";
    EXPECT_FALSE(takesTier(1, true)) << "he hasn't bought the pass";
    // Four more, six hunts in all, so a refusal of the second tier afterwards isn't for want of
    // hunts but because the week is over.
    for (int i = 0; i < 4; ++i) {
        ASSERT_TRUE(Sends(EnumFieldTaskKind::Move, ObjID(EnumCategory::Monster, 1, 1)));
        LookIn(3);
    }
    Wait(7 * 24 * 60 * 60);
    EXPECT_FALSE(takesTier(2)) << "it is over";
}

// Two days with the same missions. All that was taken on the first can be taken again on the
// second, except the bonus, which comes every other day.
TEST_F(SmallWorldTimes, HaveMissionsForEachDay) {
    constexpr int kPoints = static_cast<int>(EnumResourcePoint::MissionDailyPoint), kRewards = 948'001;
    const auto takes = [=, this](int step) {
        return Does(request::GS_POINT_REWARD_REQ{.KIND = kPoints, .RewardGroup = kRewards, .SerialID = step})
            .has_value();
    };
    const auto takesBonus = [=, this](int step) {
        return Does(request::GS_POINT_BONUS_REWARD_REQ{.KIND = kPoints, .RewardGroup = kRewards, .SerialID = step})
            .has_value();
    };
    LeadSoldiers();
    Does(request::GS_EXPLORE_BATTLE_START_REQ{
        .KIND = 942'001, .SquadIDs = {ObjID(EnumCategory::Squad, 0, 1), ObjID(EnumCategory::Squad, 0, 2)}});
    Does(request::GS_BATTLE_FINISH_REQ{.FieldWorkerID = peer::Campaign::kBattle});
    for (const bool hasBonus : {true, false}) {  // every other day
        ASSERT_TRUE(Does(request::GS_SUPPRESSION_SWEEP_REQ{.Count = 2, .Stage = 942'001}));
        // The missions are done, but their points come just when the reward of the mission is
        // taken, so the first step is refused before that.
        EXPECT_FALSE(takes(1));
        Does(request::GS_MISSION_REWARD_REQ{.Mission = {ObjID(EnumCategory::Mission, 948'003)}});
        EXPECT_TRUE(takes(1) && takes(2));
        EXPECT_FALSE(takes(2)) << "he has it";
        EXPECT_FALSE(takes(3)) << "for all missions";
        EXPECT_EQ(takesBonus(4), hasBonus);
        Come();
        // Taken rewards stay taken when he comes back on the same day; both requests must be
        // refused, as the condition is an or.
        EXPECT_FALSE(takes(1) || takesBonus(4)) << "he has them";
        // Ends the day, and the ping lets the new one begin before the next round checks it.
        Wait(24 * 60 * 60);
        Does(request::GS_USER_PING_REQ{});
    }
}

// Works on a Campaign directly, without requests through the Visitor, since all six stages of a
// chapter have to be won, each for the first time.
TEST_F(SmallWorldTimes, RewardStarsWithWhatTheTableNames) {
    std::vector<answer::INFO_SQUAD> squads;
    for (int i = 1; i <= 4; ++i) {
        // Four squads, each led by a hero of level 30, so that they are strong enough for the last
        // stage as well.
        squads.push_back({.GameObjID = ObjID(EnumCategory::Squad, 0, i), .Heroes = {{.LV = 30}}});
    }
    peer::Campaign campaign;
    for (int stage = 942'001; stage <= 942'006; ++stage) {
        // The bytes are kept in a local because the opened request is read while the battle
        // begins.
        const auto asked = ToBytes(request::GS_EXPLORE_BATTLE_START_REQ{
            .KIND = stage,
            .SquadIDs = {squads[0].GameObjID, squads[1].GameObjID, squads[2].GameObjID, squads[3].GameObjID}});
        campaign.Begin(*Open<proto::GS_EXPLORE_BATTLE_START_REQ>(asked), squads, {});
        ASSERT_TRUE(campaign.Finish(campaign.IsStronger()).isFirst) << stage;
    }
    constexpr ObjID kGoldenTicket(EnumCategory::Item, 934'012, 1);
    // The fourth reward must be the golden ticket that the table names, and a second call must
    // give an empty list.
    EXPECT_EQ(campaign.TakeReward(4), std::vector{kGoldenTicket});
    EXPECT_TRUE(campaign.TakeReward(4).empty()) << "he has it";
}

// When oil is short, an order can name barrels that are opened for it. First nearly all the oil
// has to be used up, so that the order fails without them.
TEST_F(SmallWorldTimes, OpenBarrelsForTheOilThatAnOrderTakes) {
    const auto oil = [this] { return Assets()[static_cast<int>(EnumResourcePoint::Oil)]; };
    const ObjID barrel(EnumCategory::Item, 201, 1);
    LeadSoldiers();
    Does(request::GS_EXPLORE_BATTLE_START_REQ{
        .KIND = 942'001, .SquadIDs = {ObjID(EnumCategory::Squad, 0, 1), ObjID(EnumCategory::Squad, 0, 2)}});
    Does(request::GS_BATTLE_FINISH_REQ{.FieldWorkerID = peer::Campaign::kBattle});
    constexpr int kOilForOne = 20, kMostAtOnce = 99;
    // Each sweep costs 20 oil and at most 99 are made in one order. With 2,500 oil the loop would
    // order 99, which leaves 520, and then 26, which leaves none. It ends with less than 20, too
    // little for a missile that costs 100.
    while (oil() >= kOilForOne) {
        const std::int64_t count = std::min<std::int64_t>(oil() / kOilForOne, kMostAtOnce);
        ASSERT_TRUE(Does(request::GS_SUPPRESSION_SWEEP_REQ{.Count = count, .Stage = 942'001}));
    }
    request::GS_BUILDING_PRODUCT_REQ missile{
        .BuildingID = ObjID(EnumCategory::Building, eBuildingKind::MISSILE_CENTER, eBuildingKind::MISSILE_CENTER),
        .ProductID = static_cast<std::int64_t>(ObjID(EnumCategory::Missile, 939'001).ContentID()),
        .ProductCount = 1};
    EXPECT_FALSE(Does(missile));
    const std::int64_t barrels = Held(barrel), before = oil();
    // The same order as before, now with a barrel to open.
    missile.NeedItemIDs = {barrel};
    EXPECT_TRUE(Does(missile));
    // One barrel gives 500 oil and the missile takes 100 of it; the other 400 stay with him.
    EXPECT_EQ(oil(), before + 500 - 100);
    EXPECT_EQ(Held(barrel), barrels - 1);
}

// The points of one mission reach the first step and not the second. They count just after that
// mission's reward has been taken, so the first request is refused.
TEST_F(SmallWorldTimes, RewardAchievementsAsFarAsTheirPointsGo) {
    const auto step = [](int number) {
        return request::GS_POINT_REWARD_REQ{
            .KIND = static_cast<int>(EnumResourcePoint::MissionAchievementPoint), .RewardGroup = 1, .SerialID = number};
    };
    EXPECT_FALSE(Does(step(1)));
    Does(request::GS_MISSION_REWARD_REQ{.Mission = {ObjID(EnumCategory::Mission, 31)}});
    EXPECT_TRUE(Does(step(1)));
    EXPECT_FALSE(Does(step(2)));
}

// The event goes by weeks: rewards and points are of one week, and when it ends a letter brings
// the reward for his place.
TEST_F(SmallWorldTimes, RewardEachWeekOfTheGreatWar) {
    const auto takes = [this](int step) {
        return Does(request::GS_POINT_REWARD_REQ{
                        .KIND = static_cast<int>(EnumResourcePoint::MissionEventPoint_ServerLife), .SerialID = step})
            .has_value();
    };
    const auto rewards = [this] {
        return std::ranges::count(Mails(EnumMailCategory::Alarm), EnumMail::SpecialEventReward);
    };
    constexpr std::int64_t kDay = 24 * 60 * 60;
    LeadSoldiers();
    // As with the hunts of newcomers, it takes two victories for the first step.
    for (const bool isEnough : {false, true}) {
        ASSERT_TRUE(Sends(EnumFieldTaskKind::Move, ObjID(EnumCategory::Monster, 1, 1)));
        LookIn(3);
        EXPECT_EQ(takes(1), isEnough);
    }
    Come();
    EXPECT_FALSE(takes(1)) << "he has it";
    const auto before = rewards();
    // Long enough to cross the end of the week from the fixed start of these tests.
    Wait(2 * kDay);  // the week ends with Wednesday
    Does(request::GS_USER_PING_REQ{});
    EXPECT_EQ(rewards(), before + 1) << "for his place";
    // The step is open again in the new week but can't be reached: the points of the last one
    // don't count.
    EXPECT_FALSE(takes(1)) << "he has no points in this one";
    Come();
    EXPECT_EQ(rewards(), before + 1);
    JoinGuild();
    ASSERT_TRUE(Marches(EnumFieldTaskKind::Scout));
    LookIn(3);
    // The first report has the number 100,001 here, too, just as in KeepAReportThatHeHasShared
    // where no such letter came before it.
    EXPECT_TRUE(Does(request::GS_MAIL_SHARE_REQ{.MailID = 100'001})) << "as in games from before there was one";
}

// The first victory over a kind of monster is recorded with all that it has brought. The data must
// be kept in a local, as the opened description lies inside it.
TEST_F(SmallWorldTimes, ReportWhatTheFirstVictoryOverAMonsterBrings) {
    LeadSoldiers();
    ASSERT_TRUE(Sends(EnumFieldTaskKind::Move, ObjID(EnumCategory::Monster, 1, 1)));
    LookIn(3);
    Come();
    const auto data = Data(eLoaderGroup::ENUM::Etc);
    const auto* const hunt =
        Open<proto::INFO_FIRST_CONTENT_DESC>(Open<proto::INFO_BASE>(data)->FirstContents()[0].Description());
    // As a set, so that neither the order nor anything else that was won matters to the check.
    std::set<ObjID> brought;
    for (const auto& thing : hunt->AccRewards()) brought.insert(ObjID(thing));
    EXPECT_TRUE(brought.contains(ObjID(EnumCategory::Resource, EnumResourcePoint::Food, 500)));
}

// Monsters have to be beaten in their order: number 4 is refused until number 3 has been defeated.
TEST_F(SmallWorldTimes, LetHimFightAColossusOnceHeHasBeatenRaiders) {
    const ObjID raiders(EnumCategory::Monster, 3, 3), colossus(EnumCategory::Monster, 4, 4);
    for (int i = 0; i < 3; ++i) Train(100);
    LeadSoldiers();
    EXPECT_FALSE(Sends(EnumFieldTaskKind::Move, colossus));
    ASSERT_TRUE(Sends(EnumFieldTaskKind::Move, raiders));
    // A minute, for the fight and the way home, as the same squad is needed for the next order.
    LookIn(6);
    EXPECT_TRUE(Sends(EnumFieldTaskKind::Move, colossus));
}

// A mission that was finished by watching an advert keeps its choice of rewards in the data, so
// that the client can tell that this chapter is done.
TEST_F(SmallWorldTimes, OfferNothingAgainThatAChaptersAdvertBrought) {
    Train(3);
    for (const int mission : {11, 12}) {
        ASSERT_TRUE(Does(request::GS_MISSION_REWARD_REQ{.Mission = {ObjID(EnumCategory::Mission, mission)}}));
    }
    constexpr int kLast = 15;
    ASSERT_TRUE(Does(request::GS_ADVERTISE_MISSION_REWARD_REQ{
        .Command = static_cast<int>(EnumAdCommand::Complete),
        .MissionID = static_cast<std::int64_t>(ObjID::MakeContentID(EnumCategory::Mission, kLast))}));
    const auto data = Data(eLoaderGroup::ENUM::Mission);
    const auto& missions = Open<proto::INFO_BASE>(data)->Mission();
    // Looks for the mission by its number alone, taken out of the whole id by the projection.
    const auto last = std::ranges::find(
        missions, kLast, [](const auto& each) { return static_cast<int>(ObjID(each.MissionObjID()).KIND()); });
    ASSERT_NE(last, missions.end());
    EXPECT_EQ((*last).SelectRewards().size(), 2u) << "by which the next chapter knows";
}

// Tanks need a larger factory than he has at first, and are built in a place of their own, so they
// don't wait for soldiers.
TEST_F(SmallWorldTimes, BuildTanksBesideSoldiers) {
    const ObjID tank(EnumCategory::Vehicle, 1), rifleman(EnumCategory::Soldier, 1);
    // Names no building: which one does the work follows from the unit.
    const auto begins = [this](const ObjID& unit) {
        return Does(request::GS_BUILDING_PRODUCT_REQ{.ProductID = static_cast<std::int64_t>(unit.ContentID()),
                                                     .ProductCount = 2})
            .has_value();
    };
    const auto raise = [this](eBuildingKind kind) {
        const ObjID building(EnumCategory::Building, kind, kind);
        return Does(request::GS_BUILDING_UPGRADE_REQ{.BuildingID = building, .RightNow = true}).has_value();
    };
    EXPECT_FALSE(begins(tank)) << "his factory is too small";
    // The order counts, and the second isn't tried if the first fails: the factory is raised after
    // the headquarters.
    EXPECT_TRUE(raise(eBuildingKind::HEAD_QUARTER) && raise(eBuildingKind::VEHICLE_FACTORY));
    EXPECT_TRUE(begins(tank) && begins(rifleman));
    EXPECT_FALSE(begins(tank)) << "it is busy";
    // Two tanks at five seconds each.
    Wait(10);
    Does(request::GS_USER_PING_REQ{});
    Come();
    const auto data = Data(eLoaderGroup::ENUM::Building);
    std::map<std::uint64_t, int> units;
    for (const auto& unit : Open<proto::INFO_BASE>(data)->Unit())
        units[static_cast<std::uint64_t>(unit.ContentID())] = unit.Count();
    // 60 riflemen from the beginning and two new ones; the comparison of the whole map also shows
    // that no other unit has appeared.
    EXPECT_EQ(units, (std::map<std::uint64_t, int>{{rifleman.ContentID(), 62}, {tank.ContentID(), 2}}));
    // The headquarters stand at level 4 after the one upgrade above, so this level's reward can be
    // had, and with it the letter that the hero needs.
    Does(request::GS_ACHIEVEMENT_REWARD_REQ{.KIND = 4});
    const ObjID esra(EnumCategory::Hero, 5);
    EXPECT_TRUE(Does(request::GS_BUILDING_PRODUCT_ASSIGN_REQ{.ProductID = static_cast<std::int64_t>(esra.ContentID())}))
        << "who leads them comes for the letter among the rewards";
}

// What the factory adds to tanks decides a fight that they would lose by their own strength.
TEST_F(SmallWorldTimes, LetTanksWinByWhatTheirFactoryAdds) {
    const ObjID tank(EnumCategory::Vehicle, 1);
    for (const auto kind : {eBuildingKind::HEAD_QUARTER, eBuildingKind::VEHICLE_FACTORY}) {
        const ObjID building(EnumCategory::Building, kind, kind);
        ASSERT_TRUE(Does(request::GS_BUILDING_UPGRADE_REQ{.BuildingID = building, .RightNow = true}));
    }
    constexpr int kTanks = 23;  // a little weaker than those whom they attack
    ASSERT_TRUE(Does(request::GS_BUILDING_PRODUCT_REQ{.ProductID = static_cast<std::int64_t>(tank.ContentID()),
                                                      .ProductCount = kTanks}));
    // Five seconds for each, 115 in all; the ping afterwards hands them over.
    Wait(5 * kTanks);
    Does(request::GS_USER_PING_REQ{});
    // Puts all tanks into the first squad instead of soldiers. ModValue1 writes the number into
    // the id of the unit.
    Does(request::GS_SQUAD_AUTO_REQ{
        .RegisterSquads = {{.SquadID = ObjID(EnumCategory::Squad, 0, 1), .SquadUnits = {tank.ModValue1(kTanks)}}}});
    const auto iron = [this] { return Assets()[static_cast<int>(EnumResourcePoint::Iron)]; };
    const std::int64_t before = iron();
    EXPECT_TRUE(Marches(EnumFieldTaskKind::Move));
    LookIn(6);
    // Read as the sign of victory: 200 iron is what a won attack on a player brings in the tests
    // below as well.
    EXPECT_EQ(iron() - before, 200);
}

// The first ten attacks bring 200 iron and ten points each, the eleventh nothing at all: neither
// iron nor points, and a report without plunder.
TEST_F(SmallWorldTimes, RewardAttacksOnPlayersForPointsAlone) {
    Train(100);
    LeadSoldiers();
    // Attacks once and gives what has been gained: iron, points of his career, and the number of
    // plunders in the last report. The two amounts are read before the march.
    const auto earns = [this] {
        const auto has = [this](EnumResourcePoint kind) { return Assets()[static_cast<int>(kind)]; };
        const std::int64_t iron = has(EnumResourcePoint::Iron), career = has(EnumResourcePoint::RankExperiencePoint);
        EXPECT_TRUE(Marches(EnumFieldTaskKind::Move));
        LookIn(3);  // so that all is over before Nora takes her revenge
        const auto page = Does(request::GS_MAIL_INFO_REQ{.Category = static_cast<int>(EnumMailCategory::Report)});
        const auto& reports = Open<proto::GS_MAIL_INFO_ACK>(page->front().message)->Mail();
        return std::tuple(has(EnumResourcePoint::Iron) - iron, has(EnumResourcePoint::RankExperiencePoint) - career,
                          reports[reports.size() - 1].Plunders().size());
    };
    // Counts down from ten; on a failure the trace shows how many attacks were still to be paid.
    for (int points = 10; points > 0; --points) EXPECT_EQ(earns(), std::tuple(200, 10, 1u)) << points;
    EXPECT_EQ(earns(), std::tuple(0, 0, 0u));
}

// Adds what all tests about Nora's revenge need: a way to provoke it, to see it come and to
// measure it in iron.
struct Revenge : SmallWorldTimes {
    std::int64_t Iron() { return Assets()[static_cast<int>(EnumResourcePoint::Iron)]; }
    // Any march in the data counts, his own ones as well, so his squads must be at home for the
    // answer to be about her.
    bool IsComing() {
        const auto data = Data(eLoaderGroup::ENUM::Etc);
        return !Open<proto::INFO_BASE>(data)->FieldTask().empty();
    }
    // Two plunders of 30 seconds each. The check before either makes sure that nobody is on the
    // way, neither she nor his own squad, which has to be home again for the second one.
    void PlunderTwice() {  // she leaves 100 seconds later, and is there after another 300
        LeadSoldiers();
        for (int times = 2; times > 0; --times) {
            EXPECT_FALSE(IsComing());
            EXPECT_TRUE(Sends(EnumFieldTaskKind::Move, ObjID(EnumCategory::IsleOutpost, 1, 1)));
            LookIn(3);
        }
    }
};
// Seven ways in which her visit can go, each on a day of its own: the iron that he wins or loses,
// the soldiers who fall, and which letters come.
TEST_F(Revenge, ComesOnceADayToWhoPlundersTwice) {
    enum Deed { Stays, UsesShield, Moves, GathersEarly, GathersLate };
    struct Case {
        const char* name;
        int defenders;
        Deed deed;
        // When true, nothing is asked between the plunders and his return, as if the game were
        // closed, so all has to be worked out afterwards.
        bool hasClosed;
        // Gained when positive and lost when negative; 0 stands for a day without a fight, which
        // decides below whether a report or a notice is expected.
        int iron, fallen;
    };
    // Ten points of power for each soldier, so the power divided by ten is their number.
    const auto total = [this] { return Assets()[static_cast<int>(EnumResourcePoint::BattlePowerUnit)] / 10; };
    const auto mails = [this] {
        return std::tuple(Mails(EnumMailCategory::Message).size(), Mails(EnumMailCategory::Report).size(),
                          Mails(EnumMailCategory::Notice).size());
    };
    const auto gathers = [this] {
        EXPECT_TRUE(Sends(EnumFieldTaskKind::Move, ObjID(EnumCategory::IsleResource, 1, 1)));
    };
    // Sixty defenders beat her, eight don't and lose two of their own. A shield or a move avoids
    // the fight. Squads that gather count by whether they are home at the moment she arrives, not
    // by whether they were sent.
    for (const Case& c : {Case{"all at home", 60, Stays, false, 200, 0},
                          {"too few", 8, Stays, false, -200, 2},
                          {"a shield", 8, UsesShield, false, 0, 0},
                          {"the game is closed", 8, Stays, true, -200, 2},
                          {"closed before they were home", 60, GathersEarly, true, 200, 0},
                          {"still out", 60, GathersLate, true, -200, 0},
                          {"has moved", 8, Moves, false, 0, 0}}) {
        SCOPED_TRACE(c.name);
        // She comes once a day, so each case needs a new one.
        Wait(24 * 60 * 60);
        PlunderTwice();
        // Empties the second squad first, so that just the soldiers named in the case defend the
        // base.
        Does(request::GS_SQUAD_AUTO_REQ{
            .RegisterSquads = {{.SquadID = ObjID(EnumCategory::Squad, 0, 2)},
                               {.SquadID = ObjID(EnumCategory::Squad, 0, 1),
                                .SquadUnits = {ObjID(EnumCategory::Soldier, 1, c.defenders)}}}});
        const std::int64_t before = Iron(), soldiers = total();
        const auto [letters, reports, notices] = mails();
        if (c.deed == GathersEarly) gathers();
        if (!c.hasClosed) {
            // 120 seconds are past the 100 after which she sets out, so she must be seen on her
            // way.
            Wait(2 * 60);
            EXPECT_TRUE(IsComing());
        }
        if (c.deed == UsesShield) EXPECT_TRUE(Does(request::GS_INVEN_USE_SHIELD_REQ{.ItemKIND = 958'502}));
        if (c.deed == Moves) EXPECT_TRUE(Does(request::GS_FIELD_TASK_ISLE_MOVE_REQ{.TargetX = 120, .TargetY = 82}));
        if (c.deed == GathersLate) {
            // She arrives 400 seconds after the plunders. Squads that leave at 395 are still out
            // five seconds later, and the base has no defenders.
            Wait(395);
            gathers();
        }
        // With the two minutes above, 420 seconds for a game that is open, which is just past her
        // arrival; a closed one is left alone for twenty minutes.
        Wait(c.hasClosed ? 20 * 60 : 5 * 60);
        Come();
        EXPECT_EQ(Iron() - before, c.iron);
        EXPECT_EQ(soldiers - total(), c.fallen);
        const bool isFight = c.iron != 0;
        // One message comes in any case, and then either a report of the fight or a notice that
        // there was none.
        EXPECT_EQ(mails(), std::tuple(letters + 1, reports + (isFight ? 1 : 0), notices + (isFight ? 0 : 1)));
        // Time for all marches to end, since PlunderTwice begins by checking that nobody is on the
        // way.
        Wait(10 * 60);
        Does(request::GS_USER_PING_REQ{});
        LookIn(3);
        // A second pair of plunders on the same day stays unanswered, even at a time when she
        // would be on her way.
        PlunderTwice();
        Wait(2 * 60);
        EXPECT_FALSE(IsComing()) << "twice a day";
    }
}
// The same eight defenders win with a friend's squad beside them and lose when it has been sent
// home.
TEST_F(Revenge, IsHarderWhereAFriendHelps) {
    // Without naming anybody; refused while no helper is there, which the first check after the
    // plunders uses.
    const request::GS_FIELD_TASK_MEMBER_SQUAD_RETURN_REQ sendHome;
    for (const bool isHelped : {true, false}) {
        JoinGuild();
        Wait(24 * 60 * 60);
        PlunderTwice();
        Does(request::GS_SQUAD_AUTO_REQ{.RegisterSquads = {{.SquadID = ObjID(EnumCategory::Squad, 0, 2)},
                                                           {.SquadID = ObjID(EnumCategory::Squad, 0, 1),
                                                            .SquadUnits = {ObjID(EnumCategory::Soldier, 1, 8)}}}});
        const std::int64_t before = Iron();
        EXPECT_FALSE(Does(sendHome)) << "nobody is there";
        // After three minutes the friend's squad has arrived, while Nora is still on her way. Five
        // more take the time to 480 seconds, past her arrival at 400.
        Wait(3 * 60);
        if (!isHelped) EXPECT_TRUE(Does(sendHome));
        Wait(5 * 60);
        Come();
        EXPECT_EQ(Iron() - before, isHelped ? 200 : -200);
        Wait(10 * 60);
        LookIn(1);
    }
}
// Squads that guard a tower can't defend the base. It makes no difference whether the game was
// closed while they were marching or while they stood there, except when the siege ends in time
// and sends them home.
TEST_F(Revenge, MeetsNobodyWhoIsOnGuardElsewhere) {
    struct Case {
        const char* name;
        int leaves;  // seconds after his plunders; she is there after 400
        bool isThere;
        int iron;
    };
    Train(59);
    // kBeforeItsEnd is chosen for the third case. The plunders take 60 seconds, the march is sent
    // after 150 more and looked at for 20, so the guards stand there 40 seconds before the siege's
    // end. Nora arrives 460 seconds after the beginning, which is 190 after that end, and meets
    // them at home.
    constexpr int kDay = 24 * 60 * 60, kSiege = 7 * kDay, kBeforeItsEnd = 270;
    for (const Case& c : {Case{"closed while they were on their way", 300, false, -200},
                          {"closed while they were there", 150, true, -200},
                          {"closed while they were there, but the siege has ended", 150, true, 200}}) {
        SCOPED_TRACE(c.name);
        // A positive result marks the case in which the siege has to end in between; the others
        // just need a new day. The cases before it must take less than a week together, or this
        // wait would be negative.
        Wait(c.iron < 0 ? kDay : kSiege - Seconds() - kBeforeItsEnd);
        PlunderTwice();
        Does(request::GS_SQUAD_AUTO_REQ{.RegisterSquads = {{.SquadID = ObjID(EnumCategory::Squad, 0, 2)}}});
        const std::int64_t before = Iron();
        Wait(c.leaves);
        // Joining this late leaves friends no time to send help, which would spoil the result. He
        // has to be of Old Guard because that guild holds the tower.
        EXPECT_TRUE(Does(request::GS_GUILD_JOIN_REQ{.GuildID = ObjID(EnumCategory::Guild, 0, peer::kOldGuard)}))
            << "too late for friends to help";
        EXPECT_TRUE(Sends(EnumFieldTaskKind::Move, peer::Siege::kTower, EnumFieldTaskRally::RallyMember));
        if (c.isThere) LookIn(2);
        // Takes the time since the plunders to 402 seconds when the march was sent last, two after
        // her arrival, and to 422 where the 20 seconds at the tower are added.
        Wait(402 - c.leaves);
        Come();
        EXPECT_EQ(Iron() - before, c.iron);
        LookIn(1);
        // Leaving the guild sends the guards home. The attack two lines below needs the first
        // squad and so shows that it is there again.
        EXPECT_TRUE(Does(request::GS_GUILD_QUIT_REQ{}));
        LookIn(2);
        EXPECT_TRUE(Sends(EnumFieldTaskKind::Move, ObjID(EnumCategory::Monster, 1, 1))) << "they have come home";
        Wait(10 * 60);
        LookIn(3);
    }
}
// Missiles fly on both sides: his answer her attack, hers answer his. The list of strikes has to
// name who was hit and what each missile has cost.
TEST_F(Revenge, IsAnsweredByMissilesOfBothSides) {
    // For each person who was hit, one number per missile: the soldiers who fell, or 0 where it
    // harmed nobody. Reports of other kinds are passed over by the category of their content.
    const auto reads = [this] {  // of each strike: who was hit, and the soldiers whom each missile has cost him
        std::map<std::int64_t, std::vector<std::uint64_t>> strikes;
        const auto data = Data(eLoaderGroup::ENUM::Etc);
        for (const auto& content : Open<proto::INFO_BASE>(data)->FirstContents()) {
            if (ObjID(static_cast<std::uint64_t>(content.ContentID())).Category() != EnumCategory::Missile) continue;
            // The strike is packed inside the description of the report and has to be opened by
            // itself.
            const Nested<proto::INFO_MISSILE_REPORT_DESC> strike(content.Description());
            for (const auto& shot : strike->MissileAttacks()) {
                strikes[strike->TargetUserID()].push_back(
                    shot.DamagedUnits().empty() ? 0 : ObjID(shot.DamagedUnits()[0]).Value1());
            }
        }
        return strikes;
    };
    using Strikes = std::map<std::int64_t, std::vector<std::uint64_t>>;
    constexpr std::int64_t kNora = 1, kMe = 1001;
    const auto build = [this](int missiles) {
        EXPECT_TRUE(Does(request::GS_BUILDING_PRODUCT_REQ{
            .BuildingID = ObjID(EnumCategory::Building, eBuildingKind::MISSILE_CENTER, eBuildingKind::MISSILE_CENTER),
            .ProductID = static_cast<std::int64_t>(ObjID(EnumCategory::Missile, 939'001).ContentID()),
            .ProductCount = missiles}));
    };
    PlunderTwice();
    // Two, so that the later check can see that one attack uses up just one of them.
    build(2);
    const auto attacks = [this] {
        EXPECT_TRUE(Sends(EnumFieldTaskKind::Move, ObjID(EnumCategory::IsleUser, 1, kNora)));
        LookIn(3);
    };
    attacks();
    // He has attacked her, but she hasn't taken her revenge yet, so there is no strike of hers to
    // be read.
    EXPECT_EQ(reads(), Strikes()) << "she isn't wary yet";
    const std::size_t letters = Mails(EnumMailCategory::Notice).size();
    // 420 seconds, past the 400 after which she arrives; his missile has hit her by then and cost
    // five soldiers.
    Wait(7 * 60);
    EXPECT_EQ(reads(), (Strikes{{kNora, {5}}})) << "one at a time";
    EXPECT_EQ(Mails(EnumMailCategory::Notice).size(), letters + 1);
    // Read between her attack and his next one, so that the loss below is that of her missile and
    // of this attack.
    const std::int64_t power = Assets()[static_cast<int>(EnumResourcePoint::BattlePowerUnit)];
    attacks();
    EXPECT_EQ(reads(), (Strikes{{kNora, {5}}, {kMe, {5}}}));
    EXPECT_EQ(Mails(EnumMailCategory::Notice).size(), letters + 2);
    Come();
    EXPECT_EQ(reads(), (Strikes{{kNora, {5}}, {kMe, {5}}}));
    // Five soldiers of ten points each are the least that he must have lost. More may have fallen
    // in the attack itself, hence no equality.
    EXPECT_LE(Assets()[static_cast<int>(EnumResourcePoint::BattlePowerUnit)], power - 50);
    // Clears just the reports of missiles, by a content id that names their category.
    Does(request::GS_FIRST_CONTENTS_REPORT_CLEAR_REQ{
        .ContentID = static_cast<std::int64_t>(ObjID(EnumCategory::Missile, 0).ContentID())});
    EXPECT_EQ(reads(), Strikes());
}
// Eight days are longer than the week after which letters end in ForgetMailsThatHaveEnded, yet the
// report of her attack has to be in the box when he comes back.
TEST_F(Revenge, IsStillToldToWhoWasAwayForAWeek) {
    PlunderTwice();
    Wait(8 * 24 * 60 * 60);
    Come();
    EXPECT_EQ(Mails(EnumMailCategory::Report).size(), 1) << "that of her attack; his own have ended";
}
// The answers to an order can carry the loss from her attack as well as the price of the order, so
// the client must be left with the right amount.
TEST_F(Revenge, TellsTheIronThatIsLeftAfterAnOrder) {
    PlunderTwice();
    Wait(7 * 60);
    const auto answers = Does(request::GS_FIELD_CREATE_OUTPOST_REQ{.PosX = 124, .PosY = 76, .Name = "Plum"});
    ASSERT_TRUE(answers);
    // Overwritten by each update, so the last one told is compared: that is what the client shows
    // in the end.
    std::int64_t told = 0;
    for (const auto& [protocol, message] : *answers) {
        if (protocol != ePACKET_ID::GS_BASE_ASSET_UPDATE_NFY) continue;
        for (const auto& asset : Open<proto::GS_BASE_ASSET_UPDATE_NFY>(message)->Assets()) {
            if (asset.KIND() == static_cast<int>(EnumResourcePoint::Iron)) told = asset.Value();
        }
    }
    EXPECT_EQ(told, Iron());
}

// The answer names just the squads that were asked for, in the order of the request, with the
// soldiers that each has now.
TEST_F(SmallWorldTimes, TellOnlyOfTheSquadsThatHeFills) {  // the client sends all of which it is told
    const ObjID rifleman(EnumCategory::Soldier, 1);
    // Gives pairs of squad and soldiers as they are told; 0 stands for a squad without any.
    const auto fill = [&](std::vector<std::pair<int, int>> squads) {
        request::GS_SQUAD_AUTO_REQ asked;
        for (const auto& [squad, soldiers] : squads) {
            asked.RegisterSquads.push_back(
                {.SquadID = ObjID(EnumCategory::Squad, 0, squad), .SquadUnits = {rifleman.ModValue1(soldiers)}});
        }
        const auto answers = Does(asked);
        std::vector<std::pair<int, int>> told;
        for (const auto& squad : Open<proto::GS_SQUAD_AUTO_ACK>(answers->front().message)->Squads())
            told.emplace_back(ObjID(squad.GameObjID()).DatabaseID(),
                              squad.Units().empty() ? 0 : squad.Units()[0].Count());
        return told;
    };
    using Squads = std::vector<std::pair<int, int>>;
    EXPECT_EQ(fill({{2, 20}}), (Squads{{2, 20}}));
    // All of his 60 soldiers are placed now, so the exchange in the next line can't be made with
    // spare ones: both squads have to be emptied before they are filled.
    EXPECT_EQ(fill({{1, 40}, {2, 20}}), (Squads{{1, 40}, {2, 20}}));
    EXPECT_EQ(fill({{2, 40}, {1, 20}}), (Squads{{2, 40}, {1, 20}})) << "they exchange soldiers";
    ASSERT_TRUE(Sends(EnumFieldTaskKind::Move, ObjID(EnumCategory::Monster, 1, 1)));
    // The first was sent away with 20 and keeps them, although 40 were asked for; the second is at
    // home and gives up half of its own or more.
    EXPECT_EQ(fill({{1, 40}, {2, 10}}), (Squads{{1, 20}, {2, 10}})) << "the first is out";
}

// Damaged tanks aren't dead. They come back after a repair, so a fight reports losses but no
// fallen units.
TEST_F(SmallWorldTimes, RepairTanksAndCountThemAmongNoLosses) {
    const ObjID tank(EnumCategory::Vehicle, 1);
    for (const auto kind : {eBuildingKind::HEAD_QUARTER, eBuildingKind::VEHICLE_FACTORY}) {
        const ObjID building(EnumCategory::Building, kind, kind);
        ASSERT_TRUE(Does(request::GS_BUILDING_UPGRADE_REQ{.BuildingID = building, .RightNow = true}));
    }
    constexpr int kTanks = 4;  // for each of two squads
    for (const int squad : {1, 2}) {
        ASSERT_TRUE(Does(request::GS_BUILDING_PRODUCT_REQ{.ProductID = static_cast<std::int64_t>(tank.ContentID()),
                                                          .ProductCount = kTanks}));
        // 30 seconds, more than the 20 that four tanks take, and the next order needs the factory
        // to be free.
        LookIn(3);
        Does(request::GS_SQUAD_AUTO_REQ{.RegisterSquads = {{.SquadID = ObjID(EnumCategory::Squad, 0, squad),
                                                            .SquadUnits = {tank.ModValue1(kTanks)}}}});
    }
    const auto sends = [this](int squad) {
        return Does(request::GS_FIELD_TASK_CREATE_REQ{.TargetObjID = ObjID(EnumCategory::Monster, 3, 3),
                                                      .Type = static_cast<int>(EnumFieldTaskKind::Move),
                                                      .Squads = {ObjID(EnumCategory::Squad, 0, squad)}})
            .has_value();
    };
    // Tanks that are in the base and ready; those in the squads aren't among them, as the expected
    // numbers show.
    const auto atHome = [&] {
        const auto data = Data(eLoaderGroup::ENUM::Building);
        int count = 0;
        for (const auto& unit : Open<proto::INFO_BASE>(data)->Unit())
            count += unit.ContentID() == static_cast<std::int64_t>(tank.ContentID()) ? unit.Count() : 0;
        return count;
    };
    ASSERT_TRUE(sends(1));
    LookIn(2);
    // Sent 20 seconds after the first, so its repair ends later, too. That leaves a moment in
    // which the one is finished and the other isn't.
    ASSERT_TRUE(sends(2));
    // He is away for an hour. What the first fight left to repair must be done by then, whatever
    // the second one has added meanwhile.
    Wait(60 * 60);
    Come();
    Does(request::GS_USER_PING_REQ{});
    EXPECT_EQ(atHome(), 1) << "the first is ready, whatever has happened since";
    LookIn(4);
    EXPECT_EQ(atHome(), 2);
    const auto data = Data(eLoaderGroup::ENUM::Etc);
    const auto* const hunt =
        Open<proto::INFO_FIRST_CONTENT_DESC>(Open<proto::INFO_BASE>(data)->FirstContents()[0].Description());
    EXPECT_GT(hunt->LoseCount(), 0);
    EXPECT_TRUE(hunt->UnitDead().empty());
}

// Drills raise a figure of the soldiers step by step. A step can fail, and at the highest one
// nothing more is accepted.
TEST_F(SmallWorldTimes, ImproveSoldiersForGood) {
    // Both have to hold: the request was answered, and the attempt succeeded.
    const auto improves = [this](std::uint64_t figure) {  // false: refused, or it has failed
        const auto told = Does(
            request::GS_UNIT_STAT_ENHANCE_REQ{.QDTContentID = {ObjID::MakeContentID(EnumCategory::UnitStat, figure)}});
        return told && Open<proto::GS_UNIT_STAT_ENHANCE_ACK>(told->front().message)->IsSucceed();
    };
    EXPECT_FALSE(improves(10)) << "his headquarters are too small";
    Does(request::GS_BUILDING_UPGRADE_REQ{.BuildingID = ObjID(EnumCategory::Building, 1, 1), .RightNow = true});
    // The first step of either figure succeeds. For the second step of figure 10 it takes two
    // attempts.
    EXPECT_TRUE(improves(10) && improves(11));
    EXPECT_FALSE(improves(10)) << "what is harder fails now and then";
    EXPECT_TRUE(improves(10));
    EXPECT_FALSE(improves(10)) << "it is as good as it gets";
    Come();
    const auto data = Data(eLoaderGroup::ENUM::Building);
    std::vector<std::uint32_t> steps;
    for (const auto& stat : Open<proto::INFO_BASE>(data)->UnitStat()) steps.push_back(stat.UnitEnhanceLv());
    // Two steps for the figure that was improved twice and one for the other; the failed attempt
    // has left no trace, and his return has changed nothing.
    EXPECT_EQ(steps, (std::vector<std::uint32_t>{2, 1}));
    EXPECT_EQ(Open<proto::INFO_BASE>(data)->UnitSocket().size(), 1u);
}

// The points of the fight must be in the ranking as soon as the report is there, not when the
// squads are home.
TEST_F(SmallWorldTimes, ReportAFightForACity) {
    for (int i = 0; i < 2; ++i) Train(59);
    LeadSoldiers();
    JoinGuild();
    // The sum over all guilds, so it doesn't matter which of them the fight has served.
    const auto points = [this] {  // of all guilds
        const auto ranks = Does(request::GS_FIELD_CITY_SIEGEWAR_RANK_INFO_REQ{});
        std::int64_t all = 0;
        for (const auto& rank : Open<proto::GS_FIELD_CITY_SIEGEWAR_RANK_INFO_ACK>(ranks->front().message)->RankInfo())
            all += rank.Point();
        return all;
    };
    const std::int64_t before = points();
    ASSERT_TRUE(Sends(EnumFieldTaskKind::City, ObjID(EnumCategory::City, 945, 1)));
    // Stops at the first look at which the report has come, at most after 50 seconds. Looking in
    // longer would let the squads get home and hide what is tested.
    for (int i = 0; i < 5 && Mails(EnumMailCategory::Report).empty(); ++i) LookIn(1);
    EXPECT_EQ(Mails(EnumMailCategory::Report), std::vector{EnumMail::BattleCity});
    EXPECT_EQ(points(), before + 100) << "as the report says, though they aren't home yet";
}

// Several marches at the same time, each with a squad of its own, and a scout without any. A squad
// that is out is refused, the others aren't held up by it.
TEST_F(SmallWorldTimes, LetEachSquadMarchByItself) {
    using enum EnumFieldTaskKind;
    const auto attack = [this](int monster, int squad) {
        return Does(request::GS_FIELD_TASK_CREATE_REQ{.TargetObjID = ObjID(EnumCategory::Monster, monster, monster),
                                                      .Type = static_cast<int>(Move),
                                                      .Squads = {ObjID(EnumCategory::Squad, 0, squad)}});
    };
    // Reads the iron from the answer to a harvest, which brings in what has been produced as well.
    const auto iron = [this] {
        const auto answers = Does(request::GS_BUILDING_HARVEST_REQ{});
        for (const auto& asset : Open<proto::GS_BUILDING_HARVEST_ACK>(answers->front().message)->Asset()) {
            if (asset.KIND() == static_cast<int>(EnumResourcePoint::Iron)) return std::int64_t{asset.Value()};
        }
        return std::int64_t{0};
    };
    LeadSoldiers();
    const std::int64_t before = iron();
    ASSERT_TRUE(attack(3, 1));
    EXPECT_FALSE(attack(1, 1)) << "it is out already";
    EXPECT_TRUE(attack(1, 2));
    EXPECT_TRUE(Marches(Scout));
    LookIn(1);
    // He comes back while all three are under way; they must go on as if he had stayed.
    Come();
    LookIn(8);
    // 900 iron for monster 3 and 300 for monster 1: both squads have brought their own.
    EXPECT_EQ(iron(), before + 900 + 300);
    // Fights against monsters send no report, so the letter of the scout is the only one.
    EXPECT_EQ(Mails(EnumMailCategory::Report), std::vector{EnumMail::ScoutUser});
    EXPECT_TRUE(attack(1, 1));
}

// Every fight that is won is told, and just the first over a kind is marked as such. A rally that
// nobody joins ends without a fight, so nothing is told of it.
TEST_F(SmallWorldTimes, TellOfEachVictoryButOfNoneWithoutAFight) {
    // Sends the first squad and notes for 400 seconds what is told, which is long enough for a
    // rally to wait in vain and go home. Both sides must agree in each result, as he is expected
    // to win.
    const auto victories = [this](EnumFieldTaskRally rally) {  // true: over a kind that he had never beaten
        const bool isGone = Does(request::GS_FIELD_TASK_CREATE_REQ{.TargetObjID = ObjID(EnumCategory::Monster, 1, 1),
                                                                   .Type = static_cast<int>(EnumFieldTaskKind::Move),
                                                                   .RallyType = static_cast<int>(rally),
                                                                   .Squads = {ObjID(EnumCategory::Squad, 0, 1)},
                                                                   .RallyWaitTime = 1})
                                .has_value();
        EXPECT_TRUE(isGone);
        std::vector<bool> told;
        for (int i = 0; i < 40; ++i) {
            Wait(10);
            const auto answers = Does(request::GS_USER_PING_REQ{});
            for (const auto& answer : *answers) {
                if (answer.protocol != ePACKET_ID::GS_BATTLE_FINISH_NFY) continue;
                const auto& result = *Open<proto::GS_BATTLE_FINISH_NFY>(answer.message)->BattleResult();
                EXPECT_EQ(result.WinSide(), result.TeamSide());
                told.push_back(result.IsFirstKill());
            }
        }
        return told;
    };
    LeadSoldiers();
    using enum EnumFieldTaskRally;
    EXPECT_EQ(victories(RallyLeader), std::vector<bool>()) << "nobody has come along";
    // Still the first victory, so the rally before it can't have counted as one.
    EXPECT_EQ(victories(Single), std::vector{true});
    EXPECT_EQ(victories(Single), std::vector{false});
}

// A hideout stays where it was found, also when he comes back or searches for the same kind again.
TEST_F(SmallWorldTimes, KeepAHideoutWhereHeHasFoundIt) {
    const auto find = [this](int kind = 1) {
        const auto found = Does(request::GS_EXPLORE_MONSTER_CREATE_REQ{.KIND = kind});
        const auto& lair = *Open<proto::GS_EXPLORE_MONSTER_CREATE_ACK>(found->front().message)->Pawns().begin();
        return std::pair(lair.PosX(), lair.PosY());
    };
    const auto place = find();
    // Two kinds must lie at different places; on the same one a touch would reach just one of
    // them.
    EXPECT_NE(find(2), place) << "a touch would open only one of them";
    Come();
    const auto started = Does(request::GS_BASE_GAMESTART_REQ{});
    // One notice at the start of the game, though he has found two kinds: they are told together.
    EXPECT_EQ(std::ranges::count(*started, ePACKET_ID::GS_EXPLORE_MONSTER_UPDATE_NFY, &peer::Answer::protocol), 1);
    EXPECT_EQ(find(), place);
    EXPECT_FALSE(Does(request::GS_EXPLORE_MONSTER_CREATE_REQ{.KIND = 99}));
    const ObjID lair(EnumCategory::IsleExploreMonster, 1, 1);
    // Destroying works once. An id that is known no more is refused, like the unknown kind above.
    EXPECT_TRUE(Does(request::GS_EXPLORE_MONSTER_DESTROY_REQ{.ID = lair}));
    EXPECT_FALSE(Does(request::GS_EXPLORE_MONSTER_DESTROY_REQ{.ID = lair}));
}

// WhyNot gives the error with which a request is refused. The client chooses its words by it, so
// the right one matters, and a refusal mustn't cost anything.
TEST_F(SmallWorldTimes, SayWhyTheyRefuseWhatHasBeenOffered) {
    constexpr std::uint64_t kGold = 959'800;
    const auto gold = [this] { return Assets()[static_cast<int>(EnumResourcePoint::Gold)]; };
    const auto begun = Does(request::GS_BUILDING_UPGRADE_REQ{
        .BuildingID = ObjID(EnumCategory::Building, eBuildingKind::BARRACK, eBuildingKind::BARRACK)});
    ASSERT_TRUE(begun);
    const std::int64_t work = Open<proto::GS_BUILDING_UPGRADE_ACK>(begun->front().message)->TimedTask()[0].TaskUID();
    // The upgrade of the barrack is long over after an hour, but its number is still known to the
    // client, which may send it.
    Wait(60 * 60);
    Does(request::GS_USER_PING_REQ{});
    const auto before = gold();
    EXPECT_EQ(WhyNot(request::GS_TIMEDTASK_ACCELERATION_REQ{.TaskUID = work,
                                                            .AccelItem = {ObjID(EnumCategory::Item, kGold, 5)}}),
              proto::Error::E_TIMEDTASK_NOT_CHANGED);
    EXPECT_EQ(gold(), before) << "it was over";

    EXPECT_TRUE(Does(request::GS_COMMANDER_RANK_REWARD_REQ{}));
    EXPECT_EQ(WhyNot(request::GS_COMMANDER_RANK_REWARD_REQ{}), proto::Error::E_CITY_EMPTY_REWARD);
    // Repairs until one is refused. The loop ends because each repair uses up something that he
    // has; the refusal must then name exactly that as its reason.
    while (Does(request::GS_BUILDING_CASTLE_REPAIR_REQ{})) {
    }
    EXPECT_EQ(WhyNot(request::GS_BUILDING_CASTLE_REPAIR_REQ{}), proto::Error::E_BUILDING_CONSUMPTIONS);
}

// Two works run at the same time, and the one whose number is sent must be shortened, not the one
// that was begun first.
TEST_F(SmallWorldTimes, SpeedUpNothingButTheWorkThatHeMeans) {
    const auto trains = [this] {
        const auto begun = Does(request::GS_BUILDING_PRODUCT_REQ{
            .BuildingID = ObjID(EnumCategory::Building, eBuildingKind::BARRACK, eBuildingKind::BARRACK),
            .ProductID = static_cast<std::int64_t>(kRifleman.ContentID()),
            .ProductCount = 1});
        return Open<proto::GS_BUILDING_PRODUCT_ACK>(begun->front().message)->TimedTask()[0].TaskUID();
    };
    // Begun before the soldiers, so that it is the older work and would be hit if the number were
    // ignored.
    const auto learned = Does(request::GS_BUILDING_LEARN_REQ{.LearnKIND = 1, .LearnLV = 2});
    ASSERT_TRUE(learned);
    const std::int64_t research =
        Open<proto::GS_BUILDING_LEARN_ACK>(learned->front().message)->TimedTask()[0].TaskUID();
    const auto finishes = [](std::int64_t work) {
        return request::GS_TIMEDTASK_ACCELERATION_REQ{.TaskUID = work,
                                                      .AccelItem = {ObjID(EnumCategory::Item, 959'800, 20)}};
    };
    const auto sped = Does(finishes(trains()));
    ASSERT_TRUE(sped);
    const auto* const done = Open<proto::GS_TIMEDTASK_ACCELERATION_ACK>(sped->front().message);
    // The answer must be about the barrack. The research is finished afterwards by its own number,
    // which also shows that it was untouched until then.
    EXPECT_EQ(ObjID(done->TimedTask()[0].GameObjID()).KIND(), static_cast<std::uint64_t>(eBuildingKind::BARRACK));
    EXPECT_TRUE(Does(finishes(research)));
    EXPECT_FALSE(Does(finishes(research)));
}

// Bases aren't put on top of others: a move to a taken place is accepted, but he ends up somewhere
// else.
TEST_F(SmallWorldTimes, LetNobodySettleWhereSomebodyElseLives) {
    const auto placeOf = [this](const ObjID& id) {
        const auto answers = Does(request::GS_FIELD_OBJECT_DETAIL_REQ{.GameObjIDs = {id}});
        const auto& object = Open<proto::GS_FIELD_OBJECT_DETAIL_ACK>(answers->front().message)->GameObjects()[0];
        return std::pair(object.Pos_X(), object.Pos_Y());
    };
    // Moves his base and gives the place at which it really stands afterwards, which needs the id
    // of the base that hosts the first squad.
    const auto moves = [&](const std::pair<int, int>& place) {
        EXPECT_TRUE(Does(request::GS_FIELD_TASK_ISLE_MOVE_REQ{.TargetX = place.first, .TargetY = place.second}));
        return placeOf(HostOfTheFirst());
    };
    const ObjID friends(EnumCategory::IsleUser, 1, peer::kBen), mammoth(EnumCategory::Monster, 7, 7);
    const auto first = moves({116, 79});
    // Friends appear with the guild. He has settled before they come, so they are the ones who
    // must find another place.
    JoinGuild();
    EXPECT_NE(placeOf(friends), first);
    // Once onto a friend and once onto a monster; both stand still, so their places can be read
    // again for the comparison.
    for (const ObjID& there : {friends, mammoth}) EXPECT_NE(moves(placeOf(there)), placeOf(there));
}

// Fights against strong monsters wait for him to lead them. If he doesn't come they are decided
// without him, and if he does the result must be told once.
TEST_F(SmallWorldTimes, LetHimLeadAHardFight) {
    static constexpr ObjID kMammoth(EnumCategory::Monster, 7, 7);
    // Pings every second and notes each result, since the moment at which the waiting ends is what
    // is tested.
    const auto outcomes = [this](int seconds) {  // of his fights: who won
        std::vector<int> winners;
        for (; seconds > 0; --seconds) {
            Wait(1);
            const auto answers = Does(request::GS_USER_PING_REQ{});
            for (const auto& answer : *answers) {
                if (answer.protocol == ePACKET_ID::GS_BATTLE_FINISH_NFY)
                    winners.push_back(Open<proto::GS_BATTLE_FINISH_NFY>(answer.message)->BattleResult()->WinSide());
            }
        }
        return winners;
    };
    // Enters the fight and lets 90 seconds pass before he ends it; calling the squads back in
    // between is refused. Gives how often the result is told in the answer.
    const auto leads = [this](int march) {
        const ObjID id(EnumCategory::FieldTask, EnumFieldTaskKind::Move, march);
        EXPECT_TRUE(Does(request::GS_BATTLE_ENTER_REQ{.FieldWorkerID = id}));
        EXPECT_FALSE(Does(request::GS_FIELD_TASK_CANCEL_REQ{.FieldTaskID = id})) << "nobody would fall";
        Wait(90);
        const auto answers = Does(request::GS_BATTLE_FINISH_REQ{.FieldWorkerID = id});
        return std::ranges::count(*answers, ePACKET_ID::GS_BATTLE_FINISH_NFY, &peer::Answer::protocol);
    };
    constexpr int kEnemies = 2;
    LeadSoldiers();
    ASSERT_TRUE(Sends(EnumFieldTaskKind::Move, kMammoth));
    // Nothing for a minute, then within ten seconds a defeat: side 2 is the enemy's.
    EXPECT_EQ(outcomes(60), std::vector<int>()) << "they wait for him";
    EXPECT_EQ(outcomes(10), std::vector{kEnemies}) << "but not for long";
    ASSERT_TRUE(Sends(EnumFieldTaskKind::Move, kMammoth));
    EXPECT_EQ(outcomes(10), std::vector<int>());
    // The number of the march counts on: this is the second one of the test.
    EXPECT_EQ(leads(2), 1);
    Come();
    EXPECT_EQ(outcomes(10), std::vector<int>()) << "he has seen how it ended";
    // A second end of the same fight is refused, also after his return, when just the stored state
    // can tell that it is over.
    EXPECT_FALSE(Does(
        request::GS_BATTLE_FINISH_REQ{.FieldWorkerID = ObjID(EnumCategory::FieldTask, EnumFieldTaskKind::Move, 2)}))
        << "he would be told that he has won";
    EXPECT_TRUE(Sends(EnumFieldTaskKind::Move, kMammoth)) << "they are home again";
}

// What a fight costs depends on how close it was: 30 soldiers lose it and 7 of them, 40 win and
// lose 4, 60 win without a loss.
TEST_F(SmallWorldTimes, CostSoldiersInDefeatsAndInNarrowWins) {
    const auto total = [this] { return Assets()[static_cast<int>(EnumResourcePoint::BattlePowerUnit)] / 10; };
    constexpr int kThreeFights = 1;  // a row of COMMON_FIELD_BUILDING_INFO
    // Fills the first squad with this many soldiers, lets it fight and gives the number that he
    // has fewer afterwards. The second squad is emptied, so it takes none away.
    const auto losses = [&](int soldiers, int fights = 0) {
        Does(request::GS_SQUAD_AUTO_REQ{.RegisterSquads = {{.SquadID = ObjID(EnumCategory::Squad, 0, 2)},
                                                           {.SquadID = ObjID(EnumCategory::Squad, 0, 1),
                                                            .SquadUnits = {kRifleman.ModValue1(soldiers)}}}});
        const std::int64_t before = total();
        EXPECT_TRUE(Does(request::GS_FIELD_TASK_CREATE_REQ{.TargetObjID = ObjID(EnumCategory::Monster, 3, 3),
                                                           .Type = static_cast<int>(EnumFieldTaskKind::Move),
                                                           .Squads = {ObjID(EnumCategory::Squad, 0, 1)},
                                                           .RelayActionKIND = fights}));
        LookIn(3);
        return before - total();
    };
    Train(100);
    // The calls change his army, so their order matters; braces guarantee that they run from left
    // to right. Three fights in a row cost 4, 3 and 3 soldiers, as fewer are left for the later
    // ones.
    EXPECT_EQ((std::vector{losses(30), losses(40), losses(40, kThreeFights), losses(60)}),
              (std::vector<std::int64_t>{7, 4, 4 + 3 + 3, 0}));
    const auto data = Data(eLoaderGroup::ENUM::Etc);
    // The record adds up the fallen of all these fights: 7, 4 and 10 make 21.
    std::int64_t told = 0;
    for (const ObjID dead :
         Open<proto::INFO_FIRST_CONTENT_DESC>(Open<proto::INFO_BASE>(data)->FirstContents()[0].Description())
             ->UnitDead())
        told += dead.Value1();
    EXPECT_EQ(told, 7 + 4 + 10);
}

// He enters a fight and does nothing for two minutes. It is then decided without him, his squads
// go home, and his late attempt to leave has to bring him the result.
TEST_F(SmallWorldTimes, TellWhoLeavesAFightTooLateHowItHasEnded) {
    const ObjID march(EnumCategory::FieldTask, EnumFieldTaskKind::Move, 1);
    // Enough soldiers to win against the strong monster, so that the result differs from that of
    // the test before.
    for (int i = 0; i < 5; ++i) Train(100);
    LeadSoldiers();
    ASSERT_TRUE(Sends(EnumFieldTaskKind::Move, ObjID(EnumCategory::Monster, 7, 7)));
    LookIn(2);
    ASSERT_TRUE(Does(request::GS_BATTLE_ENTER_REQ{.FieldWorkerID = march}));
    Wait(2 * 60);
    LookIn(3);
    EXPECT_TRUE(Sends(EnumFieldTaskKind::Move, ObjID(EnumCategory::Monster, 1, 1))) << "they don't stay there for him";
    const auto answers = Does(request::GS_BATTLE_CANCEL_REQ{.FieldWorkerID = march});
    // The size is checked first because the result is the second answer, after the one to the
    // request itself.
    ASSERT_TRUE(answers && answers->size() > 1);
    EXPECT_EQ(Open<proto::GS_BATTLE_FINISH_NFY>((*answers)[1].message)->BattleResult()->WinSide(), 1);
}

// The result names the reward before the squads have brought it. What is promised there must be
// the same as what he has later.
TEST_F(SmallWorldTimes, SayWhatAFightThatHeLedWillBring) {
    const ObjID march(EnumCategory::FieldTask, EnumFieldTaskKind::Move, 1);
    Train(100);
    LeadSoldiers();
    ASSERT_TRUE(Sends(EnumFieldTaskKind::Move, ObjID(EnumCategory::Monster, 7, 7)));
    LookIn(1);
    ASSERT_TRUE(Does(request::GS_BATTLE_ENTER_REQ{.FieldWorkerID = march}));
    Wait(90);
    const auto has = [this] { return Assets()[static_cast<int>(EnumResourcePoint::CommanderOfficerExpPoint)]; };
    const std::int64_t before = has();
    // Sums the experience of officers over all rewards of the result; other things are left out.
    std::int64_t told = 0;
    const auto answers = Does(request::GS_BATTLE_FINISH_REQ{.FieldWorkerID = march});
    for (const auto& answer : *answers) {
        if (answer.protocol != ePACKET_ID::GS_BATTLE_FINISH_NFY) continue;
        for (const ObjID reward : Open<proto::GS_BATTLE_FINISH_NFY>(answer.message)->BattleResult()->RepeatReward())
            if (reward.KIND() == static_cast<std::uint64_t>(EnumResourcePoint::CommanderOfficerExpPoint))
                told += static_cast<std::int64_t>(reward.Value1());
    }
    // Time for the squads to come home, as the reward arrives with them.
    LookIn(3);
    EXPECT_GT(told, 0);
    EXPECT_EQ(told, has() - before);
}

// A friend from the guild calls others to an attack, and the player may take part. The constructor
// fills his squads before he joins, so he can go along as soon as he is called.
struct FriendsAttack : Revenge {
    FriendsAttack() {
        LeadSoldiers();
        JoinGuild();
    }
    // The state of a user's last march, and its id in m_march as a side effect. When there is
    // none, m_march keeps its former value, so the result has to be checked before the id is used.
    std::optional<EnumFieldTaskState> March(std::int64_t user) {  // the last one of his; none: he is at home
        const auto data = Data(eLoaderGroup::ENUM::Etc);
        std::optional<EnumFieldTaskState> state;
        for (const auto& march : Open<proto::INFO_BASE>(data)->FieldTask()) {
            if (march.OwnerID()->DatabaseID() != user) continue;
            state = static_cast<EnumFieldTaskState>(march.State());
            m_march = ObjID(march.GameObjID());
        }
        return state;
    }
    // Joins the friend's attack if he is gathering people at the moment, and gives false
    // otherwise. It leaves the id of the friend's march in m_march, and makes sure that nobody can
    // join twice.
    bool Joins() {
        if (March(peer::kBen) != EnumFieldTaskState::WaitRally) return false;
        const request::GS_FIELD_TASK_RALLY_JOIN_REQ join{.LeaderFieldTaskID = m_march,
                                                         .Squads = {ObjID(EnumCategory::Squad, 0, 1)}};
        const bool isDone = Does(join).has_value();
        EXPECT_FALSE(Does(join)) << "he takes part already";
        return isDone;
    }
    // Set by March, so it is the march of whoever was asked about last.
    ObjID m_march;
};

// The friend's first call comes between 170 and 190 seconds after they have met. It ends with
// 1,200 iron and no report, and the next ones come only a few times a day.
TEST_F(FriendsAttack, IsWonWithThePlayer) {
    LookIn(17);
    EXPECT_FALSE(Joins()) << "so soon after they have met";
    LookIn(2);
    ASSERT_TRUE(Joins());
    // Uses the second squad, while the first is with the friend. It must not matter to one rally
    // that the other is under way.
    EXPECT_TRUE(Does(request::GS_FIELD_TASK_CREATE_REQ{.TargetObjID = ObjID(EnumCategory::Monster, 1, 1),
                                                       .Type = static_cast<int>(EnumFieldTaskKind::Move),
                                                       .RallyType = static_cast<int>(EnumFieldTaskRally::RallyLeader),
                                                       .Squads = {ObjID(EnumCategory::Squad, 0, 2)},
                                                       .RallyWaitTime = 4}))
        << "he may call others, too";
    LookIn(1);
    Come();
    const std::int64_t before = Iron();
    LookIn(4);
    // His last march is his own rally, so m_march names that one now and the cancellation doesn't
    // touch the friend's.
    EXPECT_EQ(March(1001), EnumFieldTaskState::WaitRally);
    EXPECT_TRUE(Does(request::GS_FIELD_TASK_CANCEL_REQ{.FieldTaskID = m_march}));
    LookIn(1);
    EXPECT_EQ(March(1001), std::nullopt);
    EXPECT_EQ(March(peer::kBen), std::nullopt);
    // Just the friend's attack has brought something, as his own rally was called off.
    EXPECT_EQ(Iron(), before + 1'200);
    EXPECT_EQ(Mails(EnumMailCategory::Report), std::vector<EnumMail>());
    // An hour without another call; five hours later there is one again.
    LookIn(6 * 60);
    EXPECT_FALSE(Joins()) << "he calls only a few times a day";
    Wait(5 * 60 * 60);
    EXPECT_TRUE(Joins());
}

// He calls his squads back twice, once on their way and once from the place of meeting. The friend
// goes on waiting, and in the end gives up.
TEST_F(FriendsAttack, IsGivenUpWithoutHim) {
    Wait(4 * 60);
    ASSERT_TRUE(Joins());
    // A single second: long enough for the march to exist, too short for it to arrive.
    Wait(1);
    ASSERT_EQ(March(1001), EnumFieldTaskState::GoToRallyPoint);
    EXPECT_TRUE(Does(request::GS_FIELD_TASK_CANCEL_REQ{.FieldTaskID = m_march}));
    LookIn(1);
    EXPECT_EQ(March(1001), std::nullopt);
    EXPECT_TRUE(Joins()) << "he may have called them back by mistake";
    Wait(3);
    // Only the ping inside matters here. It lets the squads arrive, and its result isn't looked
    // at.
    IsTold({});
    ASSERT_EQ(March(1001), EnumFieldTaskState::WaitRally);
    EXPECT_TRUE(Does(request::GS_FIELD_TASK_CANCEL_REQ{.FieldTaskID = m_march}));
    LookIn(1);
    EXPECT_EQ(March(1001), std::nullopt);
    EXPECT_EQ(March(peer::kBen), EnumFieldTaskState::WaitRally);
    Wait(10 * 60);
    const auto news = Does(request::GS_USER_PING_REQ{});
    // Within ten minutes the rally has run out. The friend's march has to be told once as ended,
    // as nobody was with him.
    EXPECT_EQ(std::ranges::count(*news, ePACKET_ID::GS_FIELD_TASK_UPDATE_NFY, &peer::Answer::protocol), 1)
        << "he doesn't leave alone";
    Come();
    EXPECT_EQ(March(peer::kBen), std::nullopt);
}

// Squads may help to defend a friend's base as long as both are in the guild. When he leaves it
// they are sent home at once, and no others are let in.
TEST_F(FriendsAttack, ComesFromABaseThatHeMayDefend) {
    const ObjID base = HostOfTheFirst(), friends(EnumCategory::IsleUser, 1, peer::kBen);
    EXPECT_FALSE(Sends(EnumFieldTaskKind::Move, friends)) << "nobody attacks his friends";
    // One number for two facts: 1 for a squad that stands there, -1 for one that is still on its
    // way, which is known by an end that lies ahead.
    const auto helpers = [&] {  // the squads; a minus for those that are on their way
        const auto answers = Does(request::GS_FIELD_TASK_DEFENSE_SUPPORT_INFO_REQ{.GameObjID = friends});
        int count = 0;
        for (const auto& each :
             Open<proto::GS_FIELD_TASK_DEFENSE_SUPPORT_INFO_ACK>(answers->front().message)->Members())
            count += (each.EndTime() > 0 ? -1 : 1) * static_cast<int>(each.SquadDatas().size());
        return count;
    };
    const request::GS_INVEN_USE_SHIELD_REQ shield{.ItemKIND = 958'502};
    EXPECT_TRUE(Does(shield));
    ASSERT_TRUE(Sends(EnumFieldTaskKind::SquadSupport, friends));
    EXPECT_TRUE(Does(shield)) << "only attacks break it, and forbid another one";
    EXPECT_EQ(helpers(), -1);
    LookIn(1);
    EXPECT_EQ(helpers(), 1);
    const auto left = Does(request::GS_GUILD_QUIT_REQ{});
    ASSERT_TRUE(left);
    EXPECT_EQ(HostToldIn(*left), base) << "he would never see them again";
    EXPECT_FALSE(Sends(EnumFieldTaskKind::SquadSupport, friends));
}

// His squads go along with the friend, and they must be home before Nora arrives.
TEST_F(FriendsAttack, IsOverBeforeNoraComes) {
    PlunderTwice();
    Does(request::GS_SQUAD_AUTO_REQ{
        .RegisterSquads = {{.SquadID = ObjID(EnumCategory::Squad, 0, 2)},
                           {.SquadID = ObjID(EnumCategory::Squad, 0, 1), .SquadUnits = {kRifleman.ModValue1(60)}}}});
    // With the 60 seconds of the plunders, 180 since the friends have met, so the friend has
    // called by now.
    Wait(2 * 60);
    ASSERT_TRUE(Joins());
    const std::int64_t before = Iron();
    Wait(20 * 60);
    Come();
    // 200 iron is what a defence that is won brings in ComesOnceADayToWhoPlundersTwice; without
    // soldiers at home he would have lost as much.
    EXPECT_EQ(Iron(), before + 200) << "they were there to defend his base";
}

// Somebody who comes into the guild while a friend gathers people mustn't end the attack: it
// brings the same 1,200 iron.
TEST_F(FriendsAttack, GoesOnWhenOthersJoinTheGuild) {
    ASSERT_TRUE(Does(request::GS_GUILD_INVITE_SEND_REQ{.InviteUserID = ObjID(EnumCategory::User, 0, peer::kKim)}));
    Wait(4 * 60);
    const std::int64_t before = Iron();
    ASSERT_TRUE(Joins());
    Does(request::GS_USER_PING_REQ{});  // Kim comes while they gather
    LookIn(10);
    EXPECT_EQ(Iron(), before + 1'200);
}

// Leaving the guild turns his squads round. He no longer sees the friend's march, which is one of
// the guild's, and his own must be home after his return.
TEST_F(FriendsAttack, GoesOnWithoutWhoLeavesTheGuild) {
    Wait(4 * 60);
    ASSERT_TRUE(Joins());
    Wait(1);
    ASSERT_TRUE(Does(request::GS_GUILD_QUIT_REQ{}));
    EXPECT_EQ(March(1001), EnumFieldTaskState::ComebackHome);
    EXPECT_EQ(March(peer::kBen), std::nullopt);
    Come();
    LookIn(1);
    EXPECT_EQ(March(1001), std::nullopt);
}

// A report that is shared is copied for the guild: it can be read after he has deleted his own
// letter and come back.
TEST_F(SmallWorldTimes, KeepAReportThatHeHasShared) {
    static constexpr std::int64_t kReport = 100'001;
    const auto look = [this] { return Does(request::GS_MAIL_SHARE_GET_REQ{.HostID = 1001, .MailID = kReport}); };
    ASSERT_TRUE(Marches(EnumFieldTaskKind::Scout));
    LookIn(3);
    // Refused without a guild, and inside it the report can't be opened until it is shared; both
    // checks have to come before the sharing.
    EXPECT_FALSE(Does(request::GS_MAIL_SHARE_REQ{.MailID = kReport})) << "he has no guild";
    JoinGuild();
    EXPECT_FALSE(look());
    EXPECT_TRUE(Does(request::GS_MAIL_SHARE_REQ{.MailID = kReport}));
    EXPECT_TRUE(Does(request::GS_MAIL_DELETE_REQ{.MailIDs = {kReport}}));
    Come();
    const auto shared = look();
    ASSERT_TRUE(shared);
    EXPECT_TRUE(Open<proto::GS_MAIL_SHARE_GET_ACK>(shared->front().message)->MailDescription());
}

// Opening a shared report puts a new letter on top of the box that refers to the old report.
TEST_F(SmallWorldTimes, LayASharedReportOnTopOfNewerOnes) {
    // The letter with the highest number, and the report to which it refers. The pairs are sorted
    // by the number first, so the last one of the set is the newest; there must be at least one
    // letter.
    const auto newest = [this] {
        const auto answers =
            Does(request::GS_MAIL_INFO_REQ{.Category = static_cast<int>(EnumMailCategory::Report), .MailCount = 10});
        std::set<std::pair<std::int64_t, std::int64_t>> reports;
        for (const auto& mail : Open<proto::GS_MAIL_INFO_ACK>(answers->front().message)->Mail())
            reports.emplace(mail.MailID(), mail.ReferenceID());
        return *reports.rbegin();
    };
    JoinGuild();
    ASSERT_TRUE(Marches(EnumFieldTaskKind::Scout));
    LookIn(3);
    const auto [first, itsReport] = newest();
    ASSERT_TRUE(Does(request::GS_MAIL_SHARE_REQ{.MailID = first}));
    ASSERT_TRUE(Marches(EnumFieldTaskKind::Scout));
    LookIn(3);
    // The second scout has brought another report, so the first one isn't on top any more when it
    // is opened again.
    ASSERT_NE(newest().second, itsReport);
    // Twice, since each opening has to lift it: the letter that is shown must be the newest one
    // every time.
    for (int looks = 0; looks < 2; ++looks) {
        const auto shared = Does(request::GS_MAIL_SHARE_GET_REQ{.HostID = 1001, .MailID = first});
        const std::int64_t shown = Open<proto::GS_MAIL_SHARE_GET_ACK>(shared->front().message)->Mail()->MailID();
        EXPECT_EQ(newest(), std::pair(shown, itsReport));
    }
}

// One letter for attending per day, and another when enough others have come.
TEST_F(SmallWorldTimes, PayWhoAttendsHisGuildOnceADay) {
    // Sends the request and gives the number of such letters in all, so an unchanged number means
    // that nothing was paid.
    const auto attend = [this](EnumAttendance how = EnumAttendance::Attend) {
        Does(request::GS_GUILD_MEMBER_ATTENDANCE_REQ{.Request = static_cast<int>(how)});
        return std::ranges::count(Mails(EnumMailCategory::Alarm), EnumMail::GuildAttendanceReward);
    };
    JoinGuild();
    EXPECT_EQ(attend(), 1);
    EXPECT_EQ(attend(), 1);
    EXPECT_EQ(attend(EnumAttendance::Request), 2) << "more have come";
    Wait(24 * 60 * 60);
    EXPECT_EQ(attend(), 3);
}

// Harvested gems are counted per day. The count survives his return and is 0 on the next day.
TEST_F(SmallWorldTimes, CountTheGemsOfADaysHarvest) {
    JoinGuild();
    const auto gems = [this] {
        return Assets()[static_cast<std::int64_t>(EnumResourcePoint::GuildGemMineDailyHarvest)];
    };
    Wait(60 * 60);
    ASSERT_TRUE(Does(request::GS_GUILD_MINE_HARVEST_REQ{.MineID = peer::GuildYard::kMine}));
    // Refused directly after the first harvest; otherwise the count below would be twice as high.
    EXPECT_FALSE(Does(request::GS_GUILD_MINE_HARVEST_REQ{.MineID = peer::GuildYard::kMine}));
    Come();
    EXPECT_EQ(gems(), peer::GuildYard::kGems);
    Wait(24 * 60 * 60);
    EXPECT_EQ(gems(), 0);
}

// When he has helped with everything, new work comes after an hour, and that is told once, also if
// he has played all the time.
TEST_F(SmallWorldTimes, HaveNewWorkForFriendsEachHour) {
    JoinGuild();
    // Also fills m_works, which the next request sends.
    ASSERT_EQ(WorksToHelp(), 2u);
    EXPECT_TRUE(Does(request::GS_GUILD_HELP_MEMBER_REQ{.TaskUIDs = m_works}));
    Come();
    EXPECT_EQ(WorksToHelp(), 0u);
    EXPECT_FALSE(IsTold(ePACKET_ID::GS_GUILD_MEMBER_WORKERS_NFY));
    Wait(60 * 60);
    EXPECT_TRUE(IsTold(ePACKET_ID::GS_GUILD_MEMBER_WORKERS_NFY)) << "while he plays";
    EXPECT_FALSE(IsTold(ePACKET_ID::GS_GUILD_MEMBER_WORKERS_NFY)) << "once";
    EXPECT_EQ(WorksToHelp(), 2u);
}

// His own upgrade appears among the works of the guild once he has asked for help, and goes away
// when it is finished.
TEST_F(SmallWorldTimes, LetMembersHelpWithHisWorkOnceHeAsks) {
    JoinGuild();
    const auto begun = Does(
        request::GS_BUILDING_UPGRADE_REQ{.BuildingID = ObjID(EnumCategory::Building, eBuildingKind::HEAD_QUARTER, 1)});
    ASSERT_TRUE(begun);
    // Refers into the answer above, which has to live as long as the task is read.
    const auto& work = Open<proto::GS_BUILDING_UPGRADE_ACK>(begun->front().message)->TimedTask()[0];
    const request::GS_GUILD_HELP_MEMBER_REQUEST_REQ asks{.TaskUIDs = {work.TaskUID()}};
    ASSERT_TRUE(Does(asks));
    EXPECT_FALSE(Does(asks)) << "they know it";
    EXPECT_EQ(WorksToHelp(), 3u) << "his own stands among theirs";
    // Directly after he has asked nobody has helped yet; ten seconds later somebody has.
    EXPECT_FALSE(IsTold(ePACKET_ID::GS_GUILD_HELP_MEMBER_NFY)) << "nobody is that quick";
    Wait(10);
    EXPECT_TRUE(IsTold(ePACKET_ID::GS_GUILD_HELP_MEMBER_NFY));
    // Ten seconds before and twenty now are the 30 that are left of 90 after a member has taken
    // off 60. With the work the entry has to go, which is told here.
    Wait(20);  // of 90 seconds, of which one member took 60 off
    EXPECT_TRUE(IsTold(ePACKET_ID::GS_GUILD_MEMBER_WORKERS_DELETE_NFY));
    Come();
    EXPECT_EQ(WorksToHelp(), 2u);
}

// A building of the guild takes food while it is being raised. Before that the gift is refused,
// and it mustn't cost him anything either.
TEST_F(SmallWorldTimes, TakeNoFoodForABuildingThatNeedsNone) {
    const ObjID headquarters(EnumCategory::GuildBuilding, EnumGuildBuildingKind::Headquarters, 1);
    const auto give = [&](std::int64_t food) {
        return Does(request::GS_GUILD_BUILDING_CONTRIBUTE_REQ{
            .BuildingID = headquarters, .Kind = static_cast<int>(EnumResourcePoint::Food), .Amount = food});
    };
    JoinGuild();
    EXPECT_FALSE(give(200));
    ASSERT_TRUE(Does(request::GS_GUILD_BUILDING_UPGRADE_REQ{.GameObjID = headquarters}));
    // This works just when none of his 12,000 food was taken by the refused gift above.
    EXPECT_TRUE(give(12'000)) << "all that he had";
}

// Helping with a wall is noted in the log of the guild. The wall is number 5, after the buildings
// that the guild has already.
TEST_F(SmallWorldTimes, RememberWhoHasBuiltAWall) {
    JoinGuild();
    const int kind = static_cast<int>(EnumGuildBuildingKind::Wall);
    ASSERT_TRUE(Does(request::GS_GUILD_BUILDING_CONSTRUCT_REQ{.Kind = kind, .PosX = 119, .PosY = 72}));
    const auto given = Does(request::GS_GUILD_BUILDING_CONTRIBUTE_REQ{
        .BuildingID = ObjID(EnumCategory::GuildBuilding, EnumGuildBuildingKind::Wall, 5),
        .Kind = static_cast<int>(EnumResourcePoint::Food),
        .Amount = 200});
    ASSERT_TRUE(given);
    EXPECT_EQ(std::ranges::count(*given, ePACKET_ID::GS_GUILD_LOG_NFY, &peer::Answer::protocol), 1);
}

// The end of the season is a point in time, not a time from now on: a minute later it has to be
// the same.
TEST_F(SmallWorldTimes, MoveNoEndOfTheArenasSeason) {
    const auto end = [this] {
        const auto answers = Does(request::GS_GLOBALPVP_ENTER_MAIN_REQ{});
        return Open<proto::GS_GLOBALPVP_ENTER_MAIN_ACK>(answers->front().message)->SeasonInfo()->CompleteTime();
    };
    const std::int64_t first = end();
    Wait(60);
    EXPECT_EQ(end(), first);
}

// The reward belongs to the last season in which he fought. It can be taken once, and a season
// without a fight brings no new one.
TEST_F(SmallWorldTimes, RewardEachSeasonOfTheArenaOnce) {
    constexpr std::int64_t kWeek = 7 * 24 * 60 * 60;
    // What the arena says of the seasons: the present one, the last one in which he has a place,
    // and whether that was paid. Both numbers are 0 when there is nothing to tell.
    struct Season {
        int number = 0, last = 0;
        bool isRewarded = false;
        bool operator==(const Season&) const = default;
    };
    const auto season = [this] {
        const auto answers = Does(request::GS_GLOBALPVP_ENTER_MAIN_REQ{});
        const auto* const arena = Open<proto::GS_GLOBALPVP_ENTER_MAIN_ACK>(answers->front().message);
        Season now{.number = arena->SeasonInfo()->Season()};
        for (const auto& last : arena->UserInfo()->SeasonRanking())
            now.last = last.Season(), now.isRewarded = last.Rewareded() != 0;
        return now;
    };
    const auto gold = [this] { return Assets()[static_cast<int>(EnumResourcePoint::Gold)]; };
    // The first season ends without a fight of his, so there is no last one to be paid.
    Wait(kWeek);
    EXPECT_EQ(season(), Season(2)) << "he hasn't fought";
    const auto begun = Does(request::GS_GLOBALPVP_BATTLE_START_REQ{
        .TargetUserID = 9'001, .DeckSquads = {{.SquadIDs = {ObjID(EnumCategory::Squad, 0, 1)}}}});
    const ObjID battle(Open<proto::GS_GLOBALPVP_BATTLE_START_ACK>(begun->front().message)->FieldTaskID());
    ASSERT_TRUE(Does(request::GS_BATTLE_FINISH_REQ{.FieldWorkerID = battle}));
    Wait(kWeek);
    EXPECT_EQ(season(), Season(3, 2));
    const std::int64_t before = gold();
    for (int i = 0; i < 2; ++i) Does(request::GS_GLOBALPVP_SEASONREWARD_GET_REQ{.UserID = 1001});
    const std::int64_t gained = gold() - before;
    // The amount depends on his place, but it has to be one of three. Taking it twice would give
    // 200, 600 or 1,000, none of which is allowed here.
    EXPECT_TRUE(gained == 100 || gained == 300 || gained == 500) << gained;
    Come();
    EXPECT_EQ(season(), Season(3, 2, true));
    Wait(kWeek);
    // Another season has begun, and the last one with a place is still the second.
    EXPECT_EQ(season(), Season(4, 2, true)) << "he hasn't fought again";
}

// A reward that he doesn't take in the arena is sent by letter, but not before another season has
// passed.
TEST_F(SmallWorldTimes, SendWhatHeHasNotTakenForTheArena) {
    constexpr std::int64_t kWeek = 7 * 24 * 60 * 60;
    const auto letters = [this] {
        return std::ranges::count(Mails(EnumMailCategory::Alarm), EnumMail::SeasonRankingGlobalPvpBattle);
    };
    // The winners of the seasons that are over, as pairs of season and user; none while the first
    // one goes on.
    const auto winners = [this] {
        std::vector<std::pair<int, std::int64_t>> all;
        const auto answers = Does(request::GS_GLOBALPVP_ENTER_HALL_OF_FAME_REQ{});
        for (const auto& each :
             Open<proto::GS_GLOBALPVP_ENTER_HALL_OF_FAME_ACK>(answers->front().message)->UserInfoExt())
            all.emplace_back(each.Season(), each.BaseInfo()->UserID());
        return all;
    };
    EXPECT_TRUE(winners().empty()) << "the first season goes on";
    Does(request::GS_GLOBALPVP_BATTLE_START_REQ{.TargetUserID = 9'001});
    Wait(kWeek);
    Does(request::GS_USER_PING_REQ{});
    // One week later the first season is over and its reward still waits in the arena, so there
    // must be no letter yet.
    EXPECT_EQ(letters(), 0) << "he can take it in the arena";
    Wait(kWeek);
    Come();
    EXPECT_EQ(letters(), 1);
    EXPECT_EQ(winners(), (std::vector<std::pair<int, std::int64_t>>{{1, 9'004}, {2, 9'004}}));
}

// Everybody in the arena has a rank of his own, even when two have equal points.
TEST_F(SmallWorldTimes, RankNoTwoInTheArenaAlike) {
    // Collects the ranks from whatever names them: the player's own and those of the opponents who
    // are offered. It is a multiset so that two equal ranks would show.
    const auto ranks = [](const std::vector<peer::Answer>& answers) {
        std::multiset<int> all;
        for (const auto& [protocol, message] : answers) {
            if (protocol == ePACKET_ID::GS_GLOBALPVP_ENTER_MAIN_ACK)
                all.insert(Open<proto::GS_GLOBALPVP_ENTER_MAIN_ACK>(message)->UserInfo()->BaseInfo()->PVP_Rank());
            if (protocol == ePACKET_ID::GS_GLOBALPVP_BATTLE_RESULT_NFY)
                all.insert(Open<proto::GS_GLOBALPVP_BATTLE_RESULT_NFY>(message)->AttackerPVPUser()->PVP_Rank());
            if (protocol != ePACKET_ID::GS_GLOBALPVP_MATCH_REFRESH_NFY) continue;
            for (const auto& other : Open<proto::GS_GLOBALPVP_MATCH_REFRESH_NFY>(message)->MatchList())
                all.insert(other.BaseInfo()->PVP_Rank());
        }
        return all;
    };
    // The player and four opponents: five ranks without a gap.
    EXPECT_EQ(ranks(*Does(request::GS_GLOBALPVP_ENTER_MAIN_REQ{})), (std::multiset{1, 2, 3, 4, 5}));
    const std::vector both{ObjID(EnumCategory::Squad, 0, 1), ObjID(EnumCategory::Squad, 0, 2)};
    // Without squads he loses and with both he wins. Whom he beats isn't offered again directly,
    // so four ranks are left, and the tie at 1,000 points mustn't make two of them alike.
    for (const auto& squads : {std::vector<ObjID>(), both}) {  // to 990 points, and to 1,000, which the second has, too
        const auto begun =
            Does(request::GS_GLOBALPVP_BATTLE_START_REQ{.TargetUserID = 9'001, .DeckSquads = {{.SquadIDs = squads}}});
        const ObjID battle(Open<proto::GS_GLOBALPVP_BATTLE_START_ACK>(begun->front().message)->FieldTaskID());
        const auto fought = ranks(*Does(request::GS_BATTLE_FINISH_REQ{.FieldWorkerID = battle}));
        EXPECT_EQ(fought, squads.empty() ? std::multiset({1, 2, 3, 4, 5}) : std::multiset({1, 2, 3, 4}))
            << "without the beaten";
    }
}

// The closer a fight, the more soldiers the winner loses.
TEST_F(SmallWorldTimes, CostTheWinnerInTheArenaMoreTheCloserItIs) {
    const std::vector both{ObjID(EnumCategory::Squad, 0, 1), ObjID(EnumCategory::Squad, 0, 2)};
    // Looks at the side that has won, which may be the opponent's, and gives its dead in percent,
    // rounded down.
    const auto lostByWinner = [&](std::int64_t opponent) {  // percent
        const auto begun =
            Does(request::GS_GLOBALPVP_BATTLE_START_REQ{.TargetUserID = opponent, .DeckSquads = {{.SquadIDs = both}}});
        const ObjID battle(Open<proto::GS_GLOBALPVP_BATTLE_START_ACK>(begun->front().message)->FieldTaskID());
        const auto ended = Does(request::GS_BATTLE_FINISH_REQ{.FieldWorkerID = battle});
        const auto told =
            std::ranges::find(*ended, ePACKET_ID::GS_GLOBALPVP_BATTLE_RESULT_NFY, &peer::Answer::protocol);
        const auto* const result = Open<proto::GS_GLOBALPVP_BATTLE_RESULT_NFY>(told->message);
        const auto& losses = *result->UnitResult();
        const auto& winner = result->WinSide() == 1 ? losses.AttackerResult()[0] : losses.DefenderResult()[0];
        return 100 * winner.SoldierDead() / winner.SoldierCount();
    };
    // The fights run from left to right, as in any braced list. Opponent 9'002 is the closest one,
    // with 68 percent.
    EXPECT_EQ((std::vector{lostByWinner(9'001), lostByWinner(9'002), lostByWinner(9'004)}), (std::vector{47, 68, 22}));
}

// A fight that was given up stands in the records, but with 0 instead of a number by which it
// could be shown again.
TEST_F(SmallWorldTimes, KeepNoFightInTheArenaThatHeGaveUp) {
    const auto begun = Does(request::GS_GLOBALPVP_BATTLE_START_REQ{
        .TargetUserID = 9'001, .DeckSquads = {{.SquadIDs = {ObjID(EnumCategory::Squad, 0, 1)}}}});
    const ObjID battle(Open<proto::GS_GLOBALPVP_BATTLE_START_ACK>(begun->front().message)->FieldTaskID());
    ASSERT_TRUE(Does(request::GS_BATTLE_CANCEL_REQ{.FieldWorkerID = battle}));
    const auto records = Does(request::GS_GLOBALPVP_ENTER_REPLAY_REQ{.IsAttack = true});
    EXPECT_EQ(Open<proto::GS_GLOBALPVP_ENTER_REPLAY_ACK>(records->front().message)->BattleLog()[0].ReplayID(), 0);
}

// The number of a replay holds what is needed to show the fight again: who fought, with how much
// power, and where. The test reads it back from there and then opens the file that is made of it.
TEST_F(SmallWorldTimes, ShowAFightInTheArenaAgainWithWhoFoughtThere) {
    const auto begun = Does(request::GS_GLOBALPVP_BATTLE_START_REQ{
        .TargetUserID = 9'001,
        .DeckSquads = {{.SquadIDs = {ObjID(EnumCategory::Squad, 0, 2), ObjID(EnumCategory::Squad, 0, 1)}}}});
    const ObjID battle(Open<proto::GS_GLOBALPVP_BATTLE_START_ACK>(begun->front().message)->FieldTaskID());
    ASSERT_TRUE(Does(request::GS_BATTLE_FINISH_REQ{.FieldWorkerID = battle}));
    const auto records = Does(request::GS_GLOBALPVP_ENTER_REPLAY_REQ{.IsAttack = true});
    const auto& logs = Open<proto::GS_GLOBALPVP_ENTER_REPLAY_ACK>(records->front().message)->BattleLog();
    const auto fight = peer::ShownFight::Of(static_cast<std::uint64_t>(logs[0].ReplayID()));
    EXPECT_EQ(fight.player, 1001u);
    EXPECT_EQ(fight.power, 1'520u);
    EXPECT_EQ(fight.opponent, peer::ShownFight::kArena);

    peer::Diary diary;
    // The replay takes the player's name from the diary, so he is given one there.
    diary.Add(1001, {0, ePACKET_ID::GS_USER_NAME_UPDATE_REQ, ToBytes(request::GS_USER_NAME_UPDATE_REQ{.Name = "Ida"})});
    const auto file =
        Util::GZipHelper::Decompress(peer::ReplayFile(std::to_string(logs[0].ReplayID()) + ".rplbattle", diary));
    const auto& replay = *Open<proto::INFO_COMBAT_REPLAY_DATA>(*file);
    EXPECT_EQ(Util::GetString(replay.TeamBaseData()[0].LeaderData()->Name()), "Ida");
    // The data lies inside other data: the replay holds that for entering, which holds that for
    // the beginning. Each is opened from the one before, which has to be kept meanwhile.
    const auto enter = replay.BattleEnterData();
    const auto init = Open<proto::BT_BATTLE_ENTER_DATA>(enter)->InitData();
    const auto& shown = *Open<proto::BT_BATTLE_INIT_DATA>(init)->InitData();
    EXPECT_EQ(ObjID(shown.CombatID()).Sx(), static_cast<std::uint64_t>(EnumBattle::BATTLE_GLOBAL_PVP))
        << "where heroes use their skills by themselves";
    std::vector<std::uint64_t> fighters;
    for (const auto& unit : shown.Attacker()[0].SquardData()[0].EngagedUnits())
        fighters.push_back(ObjID(unit.UnitID()).ContentID());
    // The order inside the squad counts as well: the soldiers first, then the hero.
    EXPECT_EQ(fighters, (std::vector{kRifleman.ContentID(), ObjID(EnumCategory::Hero, 2).ContentID()}))
        << "the first squad, and who leads it";
}

// A hero appears in an expedition even when his squad has no soldiers, alone as well as beside a
// full one.
TEST_F(SmallWorldTimes, ShowHeroesOnExpeditionsAlsoWithoutSoldiers) {
    LeadSoldiers();
    Does(request::GS_SQUAD_AUTO_REQ{.RegisterSquads = {{.SquadID = ObjID(EnumCategory::Squad, 0, 2)}}});
    // Starts an expedition with these squads and gives the heroes whom the client is told to show.
    // It ends the fight before it returns, so that the next call can start one.
    const auto heroes = [this](const std::vector<ObjID>& squads) {
        const auto begun = Does(request::GS_EXPLORE_BATTLE_START_REQ{.KIND = 942'001, .SquadIDs = squads});
        const auto told = std::ranges::find(*begun, ePACKET_ID::BT_BATTLE_ENTER_NFY, &peer::Answer::protocol);
        const auto enter = Open<proto::BT_BATTLE_ENTER_NFY>(told->message)->EnterData();
        const auto init = Open<proto::BT_BATTLE_ENTER_DATA>(enter)->InitData();
        std::vector<std::uint64_t> kinds;
        for (const auto& squad : Open<proto::BT_BATTLE_INIT_DATA>(init)->InitData()->Attacker()[0].SquardData()) {
            for (const auto& unit : squad.EngagedUnits()) {
                if (const ObjID id(unit.UnitID()); id.Category() == EnumCategory::Hero) kinds.push_back(id.KIND());
            }
        }
        Does(request::GS_BATTLE_FINISH_REQ{.FieldWorkerID = peer::Campaign::kBattle});
        return kinds;
    };
    const ObjID first(EnumCategory::Squad, 0, 1), bare(EnumCategory::Squad, 0, 2);
    EXPECT_EQ(heroes({bare}), (std::vector<std::uint64_t>{2}));
    EXPECT_EQ(heroes({first, bare}), (std::vector<std::uint64_t>{1, 2}));
}

// The same two squads lose to opponent 9'002 and win after two items have helped them. By their
// number alone these would not suffice, so the heroes' skills must count, too.
TEST_F(SmallWorldTimes, CountSkillsOfHeroesInTheArena) {
    const auto wins = [this] {
        const std::vector both{ObjID(EnumCategory::Squad, 0, 1), ObjID(EnumCategory::Squad, 0, 2)};
        const auto begun =
            Does(request::GS_GLOBALPVP_BATTLE_START_REQ{.TargetUserID = 9'002, .DeckSquads = {{.SquadIDs = both}}});
        const ObjID battle(Open<proto::GS_GLOBALPVP_BATTLE_START_ACK>(begun->front().message)->FieldTaskID());
        const auto ended = Does(request::GS_BATTLE_FINISH_REQ{.FieldWorkerID = battle});
        const auto told =
            std::ranges::find(*ended, ePACKET_ID::GS_GLOBALPVP_BATTLE_RESULT_NFY, &peer::Answer::protocol);
        return Open<proto::GS_GLOBALPVP_BATTLE_RESULT_NFY>(told->message)->WinSide() == 1;
    };
    EXPECT_FALSE(wins());
    for (const int help : {958'500, 958'501}) EXPECT_TRUE(Does(request::GS_INVEN_USE_BUFF_REQ{.ItemKIND = help}));
    EXPECT_TRUE(wins()) << "these alone wouldn't do";
}

// A name that another guild has is refused, for the long name and the short one, and nothing is
// paid for it.
TEST_F(SmallWorldTimes, LeaveOtherGuildsTheirNames) {
    ASSERT_TRUE(Does(request::GS_GUILD_CREATE_REQ{.Name = "Mine", .NickName = "MIN"}));
    // Written in small letters, though the guild is called "Old Guard": capitals don't make a name
    // a new one.
    for (const char* const name : {"old guard", "opn"}) {
        SCOPED_TRACE(name);
        const auto before = Assets();
        EXPECT_FALSE(Does(request::GS_GUILD_CHANGE_NAME_REQ{.Name = name}));
        EXPECT_FALSE(Does(request::GS_GUILD_CHANGE_NICKNAME_REQ{.NickName = name}));
        EXPECT_EQ(Assets(), before);
    }
    // Just the whole name counts, so one letter more is enough for it to be free.
    EXPECT_TRUE(Does(request::GS_GUILD_CHANGE_NAME_REQ{.Name = "Old Guards"}));
}

// All his hits are added up, 8 and 33 make 41, and his rise in the ranking is measured against his
// former place.
TEST_F(SmallWorldTimes, RankHimByAllThatHisMachineGunHasHit) {
    constexpr std::int32_t kMachineGun = 46'062, kHeroes = 46'211;
    // His points, and by how many places he has risen. A better rank is a smaller number, so the
    // old one minus the new one is positive when he rises.
    const auto hitsAndRise = [this](std::int32_t ranking = kMachineGun) {
        const auto ranks = Does(request::GS_RANK_SIMPLE_REQ{.RankKIND = {ranking}});
        const auto& own = Open<proto::GS_RANK_SIMPLE_ACK>(ranks->back().message)->RankInfos()[0];
        return std::pair(int(own.MyRankingPoint()), own.MyOldRank() - own.MyRank());
    };
    EXPECT_EQ(hitsAndRise(), std::pair(0, 0));
    // The other ranking is checked for the rise alone, as he has points there from the beginning.
    EXPECT_EQ(hitsAndRise(kHeroes).second, 0) << "all begin with them";
    for (const int match : {8, 33})
        EXPECT_TRUE(Does(request::GS_MACHINEGUN_MODE_REWARD_REQ{.KIND = 1, .KillCnt = match}));
    EXPECT_EQ(hitsAndRise(), std::pair(41, 7)) << "past all of level 3, and of level 4";
    Come();
    EXPECT_EQ(hitsAndRise(), std::pair(41, 7));
}

// The details of the first building of a kind, or null when it isn't among them. The pointer leads
// into the bytes of the list, so whoever calls this has to keep them.
template <class Details>
static const Details* Find(eBuildingKind kind, const proto::List<proto::INFO_BUILDING>& buildings) {
    for (const proto::INFO_BUILDING& building : buildings) {
        if (ObjID(building.BuildingID()).KIND() == static_cast<std::uint64_t>(kind))
            return Open<Details>(building.Description());
    }
    return nullptr;
}
// The same for news: looks through all asset updates and gives the last one that names the
// building, as that is what the client shows in the end. Null means that nothing was told of it.
template <class Details>
static const Details* FindNews(eBuildingKind kind, const std::vector<peer::Answer>& answers) {
    const Details* last = nullptr;
    for (const peer::Answer& answer : answers) {
        if (answer.protocol != ePACKET_ID::GS_BASE_ASSET_UPDATE_NFY) continue;
        const auto& buildings = Open<proto::GS_BASE_ASSET_UPDATE_NFY>(answer.message)->Buildings();
        if (const auto* const found = Find<Details>(kind, buildings)) last = found;
    }
    return last;
}

// Whoever plays on over midnight must be told the new goods without asking for them. The old data
// is kept in a local, as both states are compared at the end.
TEST_F(SmallWorldTimes, TellWhoPlaysPastMidnightWhatTheMarketSellsThen) {
    using Market = proto::INFO_BUILDING_DESC_MARKETEX;
    const auto data = Data(eLoaderGroup::ENUM::Building);
    const auto* const before = Find<Market>(eBuildingKind::MARKET, Open<proto::INFO_BASE>(data)->Building());
    Wait(24 * 60 * 60);
    const auto answers = Does(request::GS_USER_PING_REQ{});
    const auto* const now = FindNews<Market>(eBuildingKind::MARKET, *answers);
    ASSERT_TRUE(now);
    EXPECT_GT(now->NextRefreshTime(), before->NextRefreshTime());
    EXPECT_NE(ObjID(now->SalesList()[0]), ObjID(before->SalesList()[0]));
}

// When an hour is over new opponents come with a ping, and just with one of them.
TEST_F(SmallWorldTimes, BringNewOpponentsToWhoWaitsForThemInTheArena) {
    using Opponents = proto::GS_GLOBALPVP_MATCH_REFRESH_NFY;
    // Until when the offered opponents stay, in seconds, or 0 when the answers hold no offer. It
    // takes any request, as they come with entering the arena and also with a ping.
    const auto offered = [&](const auto& request) -> std::int64_t {  // until when
        const auto answers = Does(request);
        const auto offer =
            std::ranges::find(*answers, ePACKET_ID::GS_GLOBALPVP_MATCH_REFRESH_NFY, &peer::Answer::protocol);
        return offer == answers->end() ? 0 : Open<Opponents>(offer->message)->NextRefreshTime();
    };
    const std::int64_t first = offered(request::GS_GLOBALPVP_ENTER_MAIN_REQ{});
    EXPECT_EQ(offered(request::GS_USER_PING_REQ{}), 0);
    Wait(60 * 60);
    EXPECT_EQ(offered(request::GS_USER_PING_REQ{}), first + 60 * 60);
    EXPECT_EQ(offered(request::GS_USER_PING_REQ{}), 0) << "once";
}

// The goods of the market change each day, and each can be bought once. An offer that he still
// sees from the day before is refused.
TEST_F(SmallWorldTimes, SellInTheMarketWhatThatDayOffers) {
    constexpr std::int64_t kDay = 24 * 60 * 60;
    // The first thing that is on sale now, read anew from the data each time.
    const auto bargain = [this] {
        const auto data = Data(eLoaderGroup::ENUM::Building);
        const auto* const market =
            Find<proto::INFO_BUILDING_DESC_MARKETEX>(eBuildingKind::MARKET, Open<proto::INFO_BASE>(data)->Building());
        return ObjID(market->SalesList()[0]);
    };
    const request::GS_BUILDING_MARKET_PURCHASE_REQ first{.SlotItemID = bargain()};
    Wait(kDay);
    // Yesterday's offer is sent on the next day, as a client would do that hasn't been told of the
    // change.
    EXPECT_FALSE(Does(first)) << "yesterday's";
    const request::GS_BUILDING_MARKET_PURCHASE_REQ today{.SlotItemID = bargain()};
    EXPECT_TRUE(Does(today));
    Come();
    EXPECT_FALSE(Does(today)) << "he has it already";
}

// Each change of goods that he pays for has to show something else, and the first one of a new day
// is free.
TEST_F(SmallWorldTimes, ShowNewGoodsInTheArenaForEachPriceThatRises) {
    // Collects the goods of four changes; the insertion fails for any that has been seen before,
    // and with it the test.
    std::set<std::uint64_t> seen;
    for (int changes = 0; changes < 4; ++changes) {
        const auto answers = Does(request::GS_GLOBALPVP_MARKET_REFRESH_REQ{});
        for (const auto& slot : Open<proto::GS_GLOBALPVP_MARKET_REFRESH_ACK>(answers->front().message)->Goods())
            EXPECT_TRUE(seen.insert(ObjID(slot).Value1()).second);
    }
    // One change more, after which a thing that may have been offered earlier is gone and can't be
    // bought.
    Does(request::GS_GLOBALPVP_MARKET_REFRESH_REQ{});
    const request::GS_GLOBALPVP_MARKET_PURCHASE_REQ first{.SlotItem = ObjID(EnumSlotCategory::Normal, 1, 9'460)};
    EXPECT_FALSE(Does(first)) << "it isn't offered";

    constexpr auto kGold = static_cast<std::int64_t>(EnumResourcePoint::Gold);
    // Read before the day passes, so that the free change can be seen by the unchanged gold.
    const std::int64_t gold = Assets()[kGold];
    Wait(24 * 60 * 60);
    EXPECT_TRUE(Does(request::GS_GLOBALPVP_MARKET_REFRESH_REQ{}));
    EXPECT_EQ(Assets()[kGold], gold) << "the first one of a day costs nothing";
}

// A practice fight tells how far he has got among the monsters: after the third it is grade 3.
TEST_F(SmallWorldTimes, RememberInPracticeWhomHeHasBeaten) {
    LeadSoldiers();
    ASSERT_TRUE(Sends(EnumFieldTaskKind::Move, ObjID(EnumCategory::Monster, 3, 3)));
    LookIn(8);
    const auto ended = Does(request::GS_BATTLE_FINISH_REQ{.FieldWorkerID = ObjID(EnumCategory::FieldTask, 0, 99)});
    const auto told = std::ranges::find(*ended, ePACKET_ID::GS_BATTLE_FINISH_NFY, &peer::Answer::protocol);
    const auto& result = *Open<proto::GS_BATTLE_FINISH_NFY>(told->message)->BattleResult();
    EXPECT_EQ(result.FirstContents()->Grade(), 3);
}

// 37 soldiers lose just barely against the raiders. After a practice fight the same number wins,
// so what he has learned there must count in the field.
TEST_F(SmallWorldTimes, FightBetterOnceHeHasStudiedTheRaiders) {
    constexpr int kNearlyEnough = 37;
    // Fills the squads, attacks and gives whether the result told last was a victory. The squads
    // are filled anew each time, since the first fight costs soldiers.
    const auto wins = [this](std::uint64_t soldiers) {
        Does(request::GS_SQUAD_AUTO_REQ{
            .RegisterSquads = {
                {.SquadID = ObjID(EnumCategory::Squad, 0, 2), .SquadUnits = {kRifleman.ModValue1(1)}},
                {.SquadID = ObjID(EnumCategory::Squad, 0, 1), .SquadUnits = {kRifleman.ModValue1(soldiers)}}}});
        EXPECT_TRUE(Sends(EnumFieldTaskKind::Move, ObjID(EnumCategory::Monster, 3, 3)));
        bool hasWon = false;
        for (int i = 0; i < 8; ++i) {
            Wait(10);
            const auto news = Does(request::GS_USER_PING_REQ{});
            for (const peer::Answer& answer : *news) {
                if (answer.protocol == ePACKET_ID::GS_BATTLE_FINISH_NFY)
                    hasWon = Open<proto::GS_BATTLE_FINISH_NFY>(answer.message)->BattleResult()->WinSide() == 1;
            }
        }
        return hasWon;
    };
    EXPECT_FALSE(wins(kNearlyEnough));
    Does(request::GS_BATTLE_FINISH_REQ{.FieldWorkerID = ObjID(EnumCategory::FieldTask, 0, 99)});
    EXPECT_TRUE(wins(kNearlyEnough));
}

// After five matches the machine gun is empty, which is told once, and half an hour later it is
// loaded again.
TEST_F(SmallWorldTimes, LoadTheMachineGunAgainAfterItsLastMatch) {
    // Three answers in one: it can be used, it can't, or nothing was said. The checks depend on
    // telling the last two apart.
    const auto tells = [](const std::vector<peer::Answer>& answers) {  // whether it can be manned; none: nothing of it
        const auto* const gun = FindNews<proto::INFO_BUILDING_DESC_NANOMODE>(eBuildingKind::MACHINEGUNMODE, answers);
        return gun ? std::optional(static_cast<bool>(gun->State())) : std::nullopt;
    };
    const request::GS_MACHINEGUN_MODE_REWARD_REQ match{.KIND = 1, .KillCnt = 1};
    Data(eLoaderGroup::ENUM::Etc);
    Wait(1);  // since the server's first second
    for (int i = 0; i < 4; ++i) EXPECT_EQ(tells(*Does(match)), std::nullopt);
    EXPECT_EQ(tells(*Does(match)), false);
    Wait(30 * 60);
    EXPECT_EQ(tells(*Does(request::GS_USER_PING_REQ{})), true);
}

// An advert that was watched is counted for its day: once right after it, still once after his
// return, and not at all on the next day.
TEST_F(SmallWorldTimes, CountTheAdvertsOfEachDay) {
    const ObjID barrack(EnumCategory::Building, 200, 200);
    const auto begun = Does(request::GS_BUILDING_UPGRADE_REQ{.BuildingID = barrack});
    const std::int64_t task = Open<proto::GS_BUILDING_UPGRADE_ACK>(begun->front().message)->TimedTask()[0].TaskUID();
    ASSERT_TRUE(Does(request::GS_ADVERTISE_ACCEL_REWARD_REQ{
        .Command = static_cast<int>(EnumAdCommand::Complete), .KIND = 1, .TaskUID = task}));
    const auto watched = [this] {
        const auto answers = Does(request::GS_ADVERTISE_REFRESH_REQ{});
        return Open<proto::GS_ADVERTISE_REFRESH_ACK>(answers->front().message)->AdvertiseReward().size();
    };
    EXPECT_EQ(watched(), 1u);
    Come();
    EXPECT_EQ(watched(), 1u);
    Wait(24 * 60 * 60);
    EXPECT_EQ(watched(), 0u);
}

// The same advert pays one barrel per day. Its second part asks for the reward, and his return
// afterwards must not bring it again.
TEST_F(SmallWorldTimes, PayForTheSameAdvertOnEachDay) {
    const auto barrels = [this] { return Held({EnumCategory::Item, 201}); };
    const auto watch = [this] {
        // Both steps belong to one advert and have to come in this order: it is watched to its end
        // and then paid.
        for (const auto command : {EnumAdCommand::Complete, EnumAdCommand::Reward})
            EXPECT_TRUE(Does(request::GS_ADVERTISE_REWARD_REQ{.Command = static_cast<int>(command), .KIND = 1}));
    };
    const std::int64_t first = barrels();
    watch();
    Wait(24 * 60 * 60);
    Come();
    watch();
    EXPECT_EQ(barrels(), first + 2);
    Come();
    EXPECT_EQ(barrels(), first + 2);
}

// The offer lasts a day, but whoever has begun to watch in time still gets the piece.
TEST_F(SmallWorldTimes, OfferEquipmentForAnAdvertOnce) {
    const auto watches = [this](EnumAdCommand command, bool isPlayed) {
        return Does(request::GS_ADVERTISE_LIMITED_REWARD_REQ{
                        .Command = static_cast<int>(command), .KIND = 960'501, .AdViewState = isPlayed})
            .has_value();
    };
    constexpr std::int64_t kDay = 24 * 60 * 60;
    const ObjID piece(EnumCategory::Equipment, 9'350);
    EXPECT_TRUE(watches(EnumAdCommand::Start, false));
    // Ten seconds before the end he begins once more, now with the advert playing. The 30 that
    // follow take him 20 past the end.
    Wait(kDay - 10);
    EXPECT_TRUE(watches(EnumAdCommand::Start, true));
    EXPECT_EQ(Held(piece), 0);
    Wait(30);
    EXPECT_TRUE(watches(EnumAdCommand::Complete, true)) << "he began in time";
    EXPECT_EQ(Held(piece), 1);
    Come();
    EXPECT_FALSE(watches(EnumAdCommand::Complete, true));
    // The second request is refused after his return, and the piece is there once.
    EXPECT_EQ(Held(piece), 1);
}
// Here he doesn't begin to play the advert, he just looks at the offer. A second after the day it
// is gone.
TEST_F(SmallWorldTimes, EndAnOfferAfterADay) {
    const auto watches = [this](EnumAdCommand command) {
        return Does(request::GS_ADVERTISE_LIMITED_REWARD_REQ{.Command = static_cast<int>(command), .KIND = 960'501})
            .has_value();
    };
    EXPECT_TRUE(watches(EnumAdCommand::Start));
    Wait(24 * 60 * 60 + 1);
    EXPECT_FALSE(watches(EnumAdCommand::Complete));
}

// Opening a parcel takes it away and puts in its place all that it holds, and this is still so
// after his return.
TEST_F(SmallWorldTimes, KeepWhatAParcelHolds) {
    const ObjID parcel(EnumCategory::Package, 960'501);
    // By how much each thing must change: one parcel fewer, and what was in it more.
    const std::pair<ObjID, int> kThings[] = {{parcel, -1},
                                             {{EnumCategory::Item, 201}, 2},
                                             {{EnumCategory::Item, 935'001}, 10},
                                             {{EnumCategory::Item, 935'003}, 3}};
    std::vector<std::int64_t> before;
    for (const auto& [thing, count] : kThings) before.push_back(Held(thing));
    ASSERT_TRUE(Does(request::GS_INVEN_USE_PACKAGE_REQ{.ItemID = parcel, .Count = 1}));
    // The same comparison twice, before and after he has come back.
    for (const bool isBack : {false, true}) {
        if (isBack) Come();
        for (std::size_t i = 0; i < std::size(kThings); ++i)
            EXPECT_EQ(Held(kThings[i].first), before[i] + kThings[i].second) << kThings[i].first.KIND() << isBack;
    }
}

// He may lose the connection, or end the game.
TEST_F(SmallWorldTimes, LetFightsGoOnUntilTheirEnd) {
    // Comes back and makes sure that this alone changes nothing of what he has: a fight may be
    // neither paid nor charged for again.
    const auto come = [this] {
        const auto before = Assets();
        Come();
        EXPECT_EQ(Assets(), before);
    };
    // Each kind of fight has a fixed number, so that it can be found again after the return
    // without having been told its id.
    const ObjID expedition(EnumCategory::FieldTask, 0, 98), laboratory(EnumCategory::FieldTask, 0, 97);
    const auto first = Assets();
    ASSERT_TRUE(Does(request::GS_EXPLORE_BATTLE_START_REQ{.KIND = 942'001}));
    come();
    EXPECT_TRUE(Does(request::GS_EXPLORE_BATTLE_CONTINUE_REQ{.FieldWorkerID = expedition}));
    ASSERT_TRUE(Does(request::GS_FORGOTTENLAB_BATTLE_START_REQ{.KIND = 957'101}));
    come();
    // Starting has cost something, which is why the comparison inside the helper has a meaning.
    EXPECT_NE(Assets(), first);
    for (const ObjID& battle : {expedition, laboratory}) {
        EXPECT_TRUE(Does(request::GS_BATTLE_FINISH_REQ{.FieldWorkerID = battle}));
        come();
        // The end of a fight can be sent once; after that the number is known to no fight that is
        // going on.
        EXPECT_FALSE(Does(request::GS_BATTLE_FINISH_REQ{.FieldWorkerID = battle})) << "it would pay twice";
    }
    ASSERT_TRUE(Does(request::GS_EXPLORE_BATTLE_START_REQ{.KIND = 942'001}));
    ASSERT_TRUE(Does(request::GS_BATTLE_CANCEL_REQ{.FieldWorkerID = expedition}));
    come();
    EXPECT_FALSE(Does(request::GS_EXPLORE_BATTLE_CONTINUE_REQ{.FieldWorkerID = expedition}));
}

// A floor of the laboratory pays the first time. When he fights it again, both entry and victory
// leave his goods as they were.
TEST_F(SmallWorldTimes, LetHimRepeatAFloorForNothing) {
    // An ASSERT inside leaves just this helper and not the test; it needs a lambda that returns
    // nothing.
    const auto fight = [this] {
        ASSERT_TRUE(Does(request::GS_FORGOTTENLAB_BATTLE_START_REQ{.KIND = 957'101}));
        ASSERT_TRUE(Does(request::GS_BATTLE_FINISH_REQ{.FieldWorkerID = ObjID(EnumCategory::FieldTask, 0, 97)}));
    };
    fight();
    const auto cleared = Assets();
    fight();
    EXPECT_EQ(Assets(), cleared);
}

// The result must name the units that he has sent, not some that were chosen for him.
TEST_F(SmallWorldTimes, LetHisOwnTroopsFightInTheForgottenLaboratory) {
    const auto fight = [this] {
        Does(request::GS_FORGOTTENLAB_BATTLE_START_REQ{
            .KIND = 957'101, .Squads = {ObjID(EnumCategory::Squad, 0, 1), ObjID(EnumCategory::Squad, 0, 2)}});
        const auto answers =
            Does(request::GS_BATTLE_FINISH_REQ{.FieldWorkerID = ObjID(EnumCategory::FieldTask, 0, 97)});
        std::vector<std::pair<int, int>> fought;  // kinds, and how many
        // The result is the second answer. at checks its place, so a missing one ends the test
        // with an error instead of reading past the end.
        const auto& result = *Open<proto::GS_BATTLE_FINISH_NFY>(answers->at(1).message)->BattleResult();
        for (const auto& squad : result.Squads())
            fought.emplace_back(ObjID(squad.Units()[0].ContentID()).KIND(), squad.Units()[0].Count());
        return fought;
    };
    using Fought = std::vector<std::pair<int, int>>;
    constexpr int kRiflemen = 1, kGrenadiers = 2;
    ASSERT_TRUE(Does(request::GS_BUILDING_UPGRADE_REQ{
        .BuildingID = ObjID(EnumCategory::Building, eBuildingKind::BARRACK, 200), .RightNow = true}));
    Does(request::GS_SQUAD_AUTO_REQ{
        .RegisterSquads = {{.SquadID = ObjID(EnumCategory::Squad, 0, 1), .SquadUnits = {kRifleman.ModValue1(12)}}}});
    EXPECT_EQ(fight(), (Fought{{kRiflemen, 24}, {kGrenadiers, 13}})) << "the second has none";
}

// After a new connection the old one counts for nothing: the same end of the fight is refused
// there and accepted on the new one, and it is paid once.
TEST_F(SmallWorldTimes, HearNothingMoreFromALostConnection) {
    ASSERT_TRUE(Does(request::GS_EXPLORE_BATTLE_START_REQ{.KIND = 942'001}));
    Come();
    const request::GS_BATTLE_FINISH_REQ finish{.FieldWorkerID = ObjID(EnumCategory::FieldTask, 0, 98)};
    EXPECT_FALSE(DidBefore(finish));
    EXPECT_TRUE(Does(finish)) << "which he tells again";
    const auto assets = Assets();
    Come();
    EXPECT_EQ(Assets(), assets);
}

// Works within a day of the capture, also after his return, and no more after 25 hours.
TEST_F(SmallWorldTimes, HoldAPrisonerForADay) {
    const auto works = [this] { return Does(request::GS_PLUNDER_LABOR_REQ{}).has_value(); };
    EXPECT_TRUE(works());
    Wait(20 * 60 * 60);
    Come();
    EXPECT_TRUE(works());
    Wait(5 * 60 * 60);
    EXPECT_FALSE(works());
}

// The pass of the season and that of the challenge end at different times, and when they begin
// anew, points and taken tiers are gone.
TEST_F(SmallWorldTimes, BeginSeasonsAndChallengesAnew) {
    constexpr std::int64_t kDay = 24 * 60 * 60;
    // Takes the day's reward and gives the points of the season; a second time on the same day the
    // number stays as it was.
    const auto come = [this] {  // his points, after the day's reward
        const auto answers = Does(
            request::GS_SEASON_PASS_MISSION_REWARD_REQ{.Mission = {ObjID(EnumCategory::Mission, 936'001, 936'001)}});
        return std::int64_t{
            Open<proto::GS_SEASON_PASS_MISSION_REWARD_ACK>(answers->front().message)->Asset()[0].Value()};
    };
    const auto take = [this](EnumPassCategory pass, int kind, int tier = 1) {  // how many he has taken
        const auto answers = Does(request::GS_PASS_REWARD_REQ{
            .ContentID = static_cast<std::int64_t>(ObjID::MakeContentID(pass, kind)), .PassTier = tier});
        return Open<proto::GS_PASS_REWARD_ACK>(answers->front().message)->PassReward()->Rewards().size();
    };
    const std::int64_t first = come();
    EXPECT_EQ(come(), first) << "once a day";
    Wait(kDay);
    EXPECT_EQ(come(), first + 60);
    EXPECT_EQ(take(EnumPassCategory::Season, 1), 1u);
    EXPECT_EQ(take(EnumPassCategory::Battle, 9'400), 1u);
    Come();
    EXPECT_EQ(come(), first + 60);
    // Beyond the end of the season. Tier 1 can't be taken as the new points aren't enough yet,
    // while the new challenge counts just the tier that is taken now.
    Wait(31 * kDay);
    EXPECT_EQ(take(EnumPassCategory::Season, 1), 0u) << "it isn't reached yet";
    EXPECT_EQ(take(EnumPassCategory::Battle, 9'400, 2), 1u) << "that of the last challenge counts no more";
    // 60 are those of this one day; nothing is left of the points from the last season.
    EXPECT_EQ(come(), 60);
    Come();
    EXPECT_EQ(come(), 60);
}

// Whoever plays on is told the new times when the trader or the festival begins anew, so the
// client needn't be started again.
TEST_F(SmallWorldTimes, TellWhoPlaysOnWhatBeginsAnew) {
    constexpr std::int64_t kDay = 24 * 60 * 60;
    JoinGuild();
    std::int64_t trader = 0, festival = 0;  // their ends
    // One ping, from which the ends are noted. A time that isn't told keeps its former value, so
    // the later checks fail if the news doesn't come.
    const auto look = [&] {
        const auto answers = Does(request::GS_USER_PING_REQ{});
        for (const auto& [protocol, message] : *answers) {
            if (protocol == ePACKET_ID::GS_GUILD_FESTIVAL_NFY)
                festival = Open<proto::GS_GUILD_FESTIVAL_NFY>(message)->Base()->EndTime();
            if (protocol != ePACKET_ID::GS_BASE_ASSET_UPDATE_NFY) continue;
            for (const auto& event : Open<proto::GS_BASE_ASSET_UPDATE_NFY>(message)->MissionSchedule()) {
                if (event.GroupID() == static_cast<int>(EnumEventCategory::Event_Item_Exchange))
                    trader = event.EndTime();
            }
        }
    };
    Wait(kDay);
    look();
    const std::int64_t tomorrow = trader, first = festival;
    EXPECT_GT(tomorrow, 0);
    Wait(2 * kDay);
    look();
    // The trader comes anew each day, so two days later his end has moved by two. The festival has
    // a longer round, and its end moves by three.
    EXPECT_EQ(trader, tomorrow + 2 * kDay);
    EXPECT_EQ(festival, first + 3 * kDay);
}

// A mission that is done is paid even when he chooses another one before he has looked at it. One
// that is given up too early pays nothing.
TEST_F(SmallWorldTimes, PayForAMissionOfTheFestivalAlsoWhenAnotherIsBegun) {
    constexpr int kPoints = static_cast<int>(EnumResourcePoint::GuildFestivalPoint);
    const auto begin = [this](int slot, bool givesUp) {
        Does(request::GS_GUILD_FESTIVAL_MISSION_SELECT_REQ{.SlotNumber = slot, .IsAcceptAbandon = givesUp});
        return Assets()[kPoints];
    };
    JoinGuild();
    EXPECT_EQ(begin(1, false), 0);
    EXPECT_EQ(begin(2, true), 0) << "the first wasn't done yet";
    // 30 seconds, in which the second mission is done. The next choice then brings its 60 points.
    LookIn(3);
    EXPECT_EQ(begin(3, true), 60);
    Come();
    EXPECT_EQ(Assets()[kPoints], 60);
}

// All that a new day brings must be told with the first ping after it: tickets, adverts, the days
// of the newcomer and a letter about his place in the arena.
TEST_F(SmallWorldTimes, TellWhoPlaysOnThatADayHasBegun) {
    constexpr std::int64_t kDay = 24 * 60 * 60;
    const auto begun = Does(request::GS_GLOBALPVP_BATTLE_START_REQ{
        .TargetUserID = 9'001,
        .DeckSquads = {{.SquadIDs = {ObjID(EnumCategory::Squad, 0, 1), ObjID(EnumCategory::Squad, 0, 2)}}}});
    const ObjID battle(Open<proto::GS_GLOBALPVP_BATTLE_START_ACK>(begun->front().message)->FieldTaskID());
    // The fight uses a ticket and gives him a place, so that the new day has something to fill up
    // and something to pay.
    ASSERT_TRUE(Does(request::GS_BATTLE_FINISH_REQ{.FieldWorkerID = battle}));
    Wait(kDay);
    std::int64_t tickets = 0, daysOfNewcomer = 0;
    bool areAdvertsNew = false;
    const auto told = Does(request::GS_USER_PING_REQ{});
    for (const auto& [protocol, message] : *told) {
        if (protocol == ePACKET_ID::GS_ADVERTISE_REFRESH_NFY)
            areAdvertsNew = Open<proto::GS_ADVERTISE_REFRESH_NFY>(message)->NeedRefresh();
        if (protocol == ePACKET_ID::GS_SCHEDULE_UPDATE_NFY) {
            // Counts the schedules of one group through a projection, over all notices of that
            // kind.
            daysOfNewcomer += std::ranges::count(
                Open<proto::GS_SCHEDULE_UPDATE_NFY>(message)->Schedules(),
                static_cast<std::uint64_t>(EnumUserScheduleEvent::NewbieSpecial),
                [](const proto::INFO_SCHEDULE& schedule) { return std::uint64_t{schedule.GroupID()}; });
        }
        if (protocol != ePACKET_ID::GS_BASE_ASSET_UPDATE_NFY) continue;
        for (const auto& asset : Open<proto::GS_BASE_ASSET_UPDATE_NFY>(message)->Assets()) {
            if (asset.KIND() == static_cast<int>(EnumResourcePoint::GlobalPVPTicket)) tickets = asset.Value();
        }
    }
    // Full again, though one was used the day before.
    EXPECT_EQ(tickets, 5);
    EXPECT_TRUE(areAdvertsNew);
    EXPECT_EQ(daysOfNewcomer, 2);
    const auto ofLeague = [this] {
        return std::ranges::count(Mails(EnumMailCategory::Alarm), EnumMail::DailyRankingGlobalPvpBattle);
    };
    EXPECT_EQ(ofLeague(), 1);
    Come();
    // The letter for the day is sent once, not anew at each return.
    EXPECT_EQ(ofLeague(), 1);
    const auto box = Does(request::GS_MAIL_INFO_REQ{.Category = static_cast<int>(EnumMailCategory::Alarm)});
    const auto& mails = Open<proto::GS_MAIL_INFO_ACK>(box->front().message)->Mail();
    const ObjID reward(mails[mails.size() - 1].Rewards()[0]);
    EXPECT_EQ(reward.Value1(), 10) << "gold for one day";
}

// Letters of different origin share one numbering: a later one has a higher number, whatever it is
// about.
TEST_F(SmallWorldTimes, NumberLaterLettersHigherWhateverTheyAreAbout) {  // which is how the client sorts them
    Does(request::GS_GUILD_APPLY_REQ{.GuildID = ObjID(EnumCategory::Guild, 0, 2), .Message = "Hello"});
    LookIn(4);
    // A letter of another kind, after that of the guild, so that both kinds are in the box.
    Buy("builder");
    const auto box = Does(request::GS_MAIL_INFO_REQ{.Category = static_cast<int>(EnumMailCategory::Notice)});
    std::map<std::int64_t, std::int64_t> times;  // by their ids
    for (const auto& mail : Open<proto::GS_MAIL_INFO_ACK>(box->front().message)->Mail())
        times[mail.MailID()] = mail.BeginTime();
    EXPECT_EQ(times.size(), 3u);
    // The map is ordered by number, so the times have to rise when one goes through it.
    EXPECT_TRUE(std::ranges::is_sorted(times | std::views::values));
}

// Once a hero needs no more shards of his own, those that are left, and later ones, become
// ordinary shards.
TEST_F(SmallWorldTimes, MakeUseOfDanesShardsWhenHeNeedsNoMore) {
    constexpr std::uint64_t kShard = 101, kOfDane = 934'004;
    peer::HeroCamp camp;
    const auto count = [&](std::uint64_t kind) {
        std::int64_t held = 0;
        for (const auto& item : camp.Items()) held += ObjID(item.ItemID).KIND() == kind ? std::int64_t{item.Count} : 0;
        return held;
    };
    answer::INFO_HERO dane{.HeroID = ObjID(EnumCategory::Hero, 4), .LV = 1, .AwakenLV = 1};
    camp.Add(ObjID(EnumCategory::Item, kOfDane, 50));
    const std::int64_t others = count(kShard), his = count(kOfDane);
    for (int raised = 0; raised < 3; ++raised) EXPECT_FALSE(camp.Raise(&dane).Hero.empty());
    // Three steps take 30 of the 50, and the other 20 turn into ordinary ones.
    EXPECT_EQ(count(kShard), others + his - 30) << "the next grade takes notes";
    camp.Add(ObjID(EnumCategory::Item, kOfDane, 5));
    // Five more come in and are changed at once: 25 in all, or 50 less 25. None of his own may be
    // left.
    EXPECT_EQ(count(kShard), others + his - 25);
    EXPECT_EQ(count(kOfDane), 0);
}

// Hard challenges last three days of a week. When they end, whoever has points gets a prize by
// letter, and after seven days all begins anew.
TEST_F(SmallWorldTimes, EndHardChallengesAndRewardWhoTookPart) {
    constexpr std::int64_t kDay = 24 * 60 * 60;
    constexpr auto kPass = static_cast<std::int64_t>(ObjID::MakeContentID(EnumPassCategory::Battle, 9'400));
    // What one ping has told. The optional fields keep "not told" apart from "off" and from "none
    // taken", which the checks need.
    struct Seen {
        std::optional<bool> isHardOn;
        std::optional<std::size_t> takenTiers;
        std::int64_t prize = 0, hardPoints = 0;
    };
    const auto look = [&] {
        Seen seen;
        const auto answers = Does(request::GS_USER_PING_REQ{});
        for (const auto& [protocol, message] : *answers) {
            if (protocol == ePACKET_ID::GS_PASS_REWARD_ACK) {
                const auto* const pass = Open<proto::GS_PASS_REWARD_ACK>(message)->PassReward();
                if (pass->ContentID() == kPass) seen.takenTiers = pass->Rewards().size();
            } else if (protocol == ePACKET_ID::GS_MAIL_INFO_NFY) {
                for (const auto& reward : Open<proto::GS_MAIL_INFO_NFY>(message)->Mail()[0].Rewards())
                    seen.prize = ObjID(reward).Value1();
            } else if (protocol == ePACKET_ID::GS_BASE_ASSET_UPDATE_NFY) {
                const auto* const changed = Open<proto::GS_BASE_ASSET_UPDATE_NFY>(message);
                for (const auto& event : changed->MissionSchedule()) {
                    if (event.GroupID() == static_cast<int>(EnumEventCategory::EventExtreame))
                        seen.isHardOn = event.DataBaseID() > 0;
                }
                for (const auto& asset : changed->Assets()) {
                    if (asset.KIND() == static_cast<std::int64_t>(EnumResourcePoint::MissionEventExtreamePoint))
                        seen.hardPoints = asset.Value();
                }
            }
        }
        return seen;
    };
    LeadSoldiers();
    ASSERT_TRUE(Does(request::GS_PASS_REWARD_REQ{.ContentID = kPass, .PassTier = 1}));
    std::int64_t points = 0;
    for (const std::uint64_t monster : {1u, 3u}) {
        ASSERT_TRUE(Sends(EnumFieldTaskKind::Move, ObjID(EnumCategory::Monster, monster, monster)));
        // Keeps the highest number of points, since a ping without such news gives 0 and would
        // wipe out what was seen before.
        for (int i = 0; i < 6; ++i) Wait(10), points = std::max(points, look().hardPoints);
        EXPECT_EQ(points, monster == 3 ? 100 : 0) << "only strong ones count";
    }
    Wait(3 * kDay);
    const Seen afterThreeDays = look();
    EXPECT_EQ(afterThreeDays.isHardOn, false);
    EXPECT_EQ(afterThreeDays.prize, 200);
    Come();
    EXPECT_EQ(look().prize, 0) << "once";
    // With the three days before, a full week: the challenge is on again, and the new pass has no
    // taken tier.
    Wait(4 * kDay);
    const Seen nextWeek = look();
    EXPECT_EQ(nextWeek.isHardOn, true);
    EXPECT_EQ(nextWeek.takenTiers, 0u) << "of the new pass";
}

// A guild can research walls and armour at the same time as they are of different types. Gifts to
// them take turns here, and three for each finish it.
TEST_F(SmallWorldTimes, ResearchOneThingOfEachKindAtATime) {
    constexpr std::int64_t kWalls = 947'001, kArmour = 947'003;
    JoinGuild();
    for (const auto& [type, kind] : {std::pair(20, kWalls), {21, kArmour}}) {
        ASSERT_TRUE(Does(request::GS_GUILD_RESEARCH_OPEN_REQ{.Type = type, .Kind = kind, .LV = 1}));
    }
    for (const std::int64_t kind : {kWalls, kArmour, kWalls, kArmour, kWalls, kArmour}) {
        const auto given = Does(request::GS_GUILD_RESEARCH_CONTRIBUTE_REQ{
            .Kind = kind, .AssetKind = static_cast<std::int64_t>(EnumResourcePoint::Food), .AssetAmount = 200});
        ASSERT_TRUE(given) << "neither puts an end to the other";
    }
    // The fourth gift for the walls; it is refused since the level was reached with 600 food.
    EXPECT_FALSE(Does(request::GS_GUILD_RESEARCH_CONTRIBUTE_REQ{
        .Kind = kWalls, .AssetKind = static_cast<std::int64_t>(EnumResourcePoint::Food), .AssetAmount = 200}))
        << "it is learned";
}

// Coins from gifts are counted per day, apart from the coins that he has. The count begins at 0
// the next day and the coins stay.
TEST_F(SmallWorldTimes, CountTheGuildCoinsOfADay) {
    constexpr std::int64_t kWalls = 947'001, kFood = 200;
    const auto counted = [this] { return Assets()[static_cast<int>(EnumResourcePoint::GuildCoinAmountLab)]; };
    const auto coins = [this] { return Assets()[static_cast<int>(EnumResourcePoint::GuildCoin)]; };
    const std::int64_t before = coins();
    JoinGuild();
    Does(request::GS_GUILD_RESEARCH_OPEN_REQ{.Type = 20, .Kind = kWalls, .LV = 1});
    ASSERT_TRUE(Does(request::GS_GUILD_RESEARCH_CONTRIBUTE_REQ{
        .Kind = kWalls, .AssetKind = static_cast<std::int64_t>(EnumResourcePoint::Food), .AssetAmount = kFood}));
    EXPECT_GT(coins(), before);
    EXPECT_EQ(counted(), coins() - before);
    Wait(24 * 60 * 60);
    EXPECT_EQ(counted(), 0);
    EXPECT_GT(coins(), before) << "he keeps them";
}

// With one builder the second work is refused. After buying another it is granted, while the first
// still goes on, also across his return.
TEST_F(SmallWorldTimes, RaiseTwoBuildingsWithASecondBuilder) {
    const auto begins = [this](eBuildingKind kind, int place) {
        return Does(request::GS_BUILDING_UPGRADE_REQ{.BuildingID = ObjID(EnumCategory::Building, kind, place)})
            .has_value();
    };
    EXPECT_TRUE(begins(eBuildingKind::HEAD_QUARTER, 1));
    EXPECT_FALSE(begins(eBuildingKind::BARRACK, 200));
    Buy("builder");
    Come();
    EXPECT_TRUE(begins(eBuildingKind::BARRACK, 200));
}

// After an hour without a guild one is recommended to him, once each time that he plays, until he
// has answered.
TEST_F(SmallWorldTimes, RecommendAGuildToWhoIsLongAlone) {
    const auto isTold = [this] { return IsTold(ePACKET_ID::GS_USER_RECOMMEND_GUILD_NFY); };
    EXPECT_FALSE(isTold());
    Wait(60 * 60);
    EXPECT_TRUE(isTold());
    EXPECT_FALSE(isTold());
    Come();
    EXPECT_TRUE(isTold()) << "he hasn't answered";
    Does(request::GS_USER_CONFIRM_RECOMMEND_GUILD_REQ{});
    Come();
    EXPECT_FALSE(isTold());
}

// The hour is full as above, but he has been in a guild and has left it, so he gets no
// recommendation.
TEST_F(SmallWorldTimes, RecommendNoGuildToWhoHasLeftOne) {
    JoinGuild();
    Wait(60 * 60);
    ASSERT_TRUE(Does(request::GS_GUILD_QUIT_REQ{}));
    EXPECT_FALSE(IsTold(ePACKET_ID::GS_USER_RECOMMEND_GUILD_NFY));
}

// News of members who come is for those who were there to see it. After his return, someone who
// has come while he was away isn't told as just arriving.
TEST_F(SmallWorldTimes, TellOfNobodyWhoHasComeBeforeHim) {
    const auto comes = [this] { return IsTold(ePACKET_ID::GS_GUILD_MEMBER_LOGIN_NFY); };
    JoinGuild();
    // Waits minute by minute, for an hour at most, until a member has left. The news is asked for
    // before each minute, so it stops without waiting longer than needed.
    const auto waitUntilOneIsAway = [this] {
        for (int minutes = 0; minutes < 60 && !IsTold(ePACKET_ID::GS_GUILD_MEMBER_LOGOUT_NFY); ++minutes) Wait(60);
    };
    waitUntilOneIsAway();
    Wait(10 * 60);
    EXPECT_TRUE(comes());
    waitUntilOneIsAway();
    Wait(10 * 60);
    Come();
    // Reads the guild first, as a client does on its start; who is there by then is known and
    // needs no news.
    Data(eLoaderGroup::ENUM::Guild);
    EXPECT_FALSE(comes());
}

// Members who write to him must be shown as present at that same moment. Half an hour of tries,
// every two minutes for an hour in all, covers their coming and going.
TEST_F(SmallWorldTimes, LetOnlyWhoIsThereSpeakInTheGuild) {
    Wait(38 * 60);  // so that Ben calls him to an attack in minutes that he else takes off
    JoinGuild();
    for (int minute = 0; minute < 60; minute += 2, Wait(2 * 60)) {
        std::set<std::int64_t> speakers;
        const auto said = Does(request::GS_CHAT_GUILD_SET_REQ{.Message = "Hello"});
        for (const peer::Answer& each : *said) {
            if (each.protocol == ePACKET_ID::GS_CHAT_GUILD_SET_ACK)
                speakers.insert(Open<proto::GS_CHAT_GUILD_SET_ACK>(each.message)->ChatInfo()->SenderUID());
        }
        // He himself and at least one other: somebody has to answer him each time.
        EXPECT_GT(speakers.size(), 1u) << minute;
        const auto known = Does(request::GS_GUILD_MEMBER_REQ{.GuildID = ObjID(EnumCategory::Guild, 0, 1)});
        const auto list = Open<proto::GS_GUILD_MEMBER_ACK>(known->front().message);
        for (const auto& member : list->GuildMemberInfo()) {
            if (speakers.contains(member.UserInfo()->UserID())) EXPECT_TRUE(member.LoginStatus()) << minute;
        }
    }
}

// Letters end after a week. Those that have ended may be neither listed nor counted as unread.
TEST_F(SmallWorldTimes, ForgetMailsThatHaveEnded) {
    const auto unread = [this] {
        const auto answers = Does(request::GS_MAIL_NEWFLAGS_GET_REQ{});
        return Open<proto::GS_MAIL_NEWFLAGS_GET_ACK>(answers->front().message)->MailIDs().size();
    };
    EXPECT_GT(unread(), 0);
    EXPECT_FALSE(Mails(EnumMailCategory::Alarm).empty());
    Wait(7 * 24 * 60 * 60);
    EXPECT_EQ(unread(), 0) << "he couldn't open them";
    EXPECT_TRUE(Mails(EnumMailCategory::Alarm).empty());
}

// Kim answers his letters until he blocks her. The block holds after his return, is told at the
// start of the game, and ends when he takes it back.
TEST_F(SmallWorldTimes, BringNoLettersFromWhomHeHasBlocked) {
    // Writes to her and gives the number of messages after that; an unchanged number means that no
    // answer has come.
    const auto lettersOnceHeWrites = [this] {
        EXPECT_TRUE(Does(request::GS_MAIL_INDIVIDUAL_SEND_REQ{.UserID = peer::kKim}));
        return Mails(EnumMailCategory::Message).size();
    };
    const auto before = lettersOnceHeWrites();
    ASSERT_TRUE(Does(request::GS_CHAT_BLOCK_SET_REQ{.BlockUID = peer::kKim}));
    EXPECT_EQ(lettersOnceHeWrites(), before);
    Come();
    EXPECT_EQ(lettersOnceHeWrites(), before);
    const auto started = Does(request::GS_BASE_GAMESTART_REQ{});
    const auto list = std::ranges::find(*started, ePACKET_ID::GS_CHAT_BLOCK_LIST_GET_ACK, &peer::Answer::protocol);
    ASSERT_NE(list, started->end());
    EXPECT_EQ(Open<proto::GS_CHAT_BLOCK_LIST_GET_ACK>(list->message)->BlockUserInfo().size(), 1);
    ASSERT_TRUE(Does(request::GS_CHAT_BLOCK_DELETE_REQ{.BlockUserID = {peer::kKim}}));
    // Just one more than at first: the answers that she would have given while she was blocked
    // don't come later.
    EXPECT_EQ(lettersOnceHeWrites(), before + 1);
}

// At war on another server the guild has a research of its own, and the one at home waits
// meanwhile and goes on after his return.
TEST_F(SmallWorldTimes, ResearchAtWarWithoutAnEndToWhatGoesOnAtHome) {
    constexpr std::int64_t kWalls = 947'001, kPioneers = 947'005;
    JoinGuild();
    const auto begins = [this](std::int64_t kind) {
        return Does(request::GS_GUILD_RESEARCH_OPEN_REQ{.Type = 20, .Kind = kind, .LV = 1}).has_value();
    };
    const auto gives = [this](std::int64_t kind) {
        const auto food = static_cast<std::int64_t>(EnumResourcePoint::Food);
        return Does(request::GS_GUILD_RESEARCH_CONTRIBUTE_REQ{.Kind = kind, .AssetKind = food, .AssetAmount = 200})
            .has_value();
    };
    // The kind that is being researched, or 0 unless there is exactly one: the two places must not
    // be mixed in the list.
    const auto goesOn = [this] {
        const auto data = Data(eLoaderGroup::ENUM::Guild);
        const auto& open = Open<proto::INFO_BASE>(data)->Guild()[0].Research()->OpenedResearch();
        return open.size() == 1 ? std::int64_t{open[0].KIND()} : 0;
    };
    // Two of three gifts at home. The third is given after the war and finishes it, so the first
    // two must have been kept.
    EXPECT_TRUE(begins(kWalls) && gives(kWalls) && gives(kWalls));
    Does(request::GS_SERVER_INVASION_MOVE_REQ{.TargetServerID = 2});
    EXPECT_TRUE(begins(kPioneers) && gives(kPioneers));
    EXPECT_EQ(goesOn(), kPioneers);
    Does(request::GS_SERVER_INVASION_MOVE_REQ{.TargetServerID = 1});
    EXPECT_EQ(goesOn(), kWalls);
    EXPECT_TRUE(gives(kWalls));
    EXPECT_FALSE(gives(kWalls)) << "it is learned";
}

// A guild that its master leaves goes on under somebody else if there is anybody, and ends if
// there isn't. Works on the hall directly, without requests.
TEST(GuildHall, LetsAnotherLeadWhenItsMasterLeaves) {
    const ObjID open(EnumCategory::Guild, 0, 1);
    constexpr std::int64_t kPlayer = 1001, kOther = 503;
    peer::GuildHall hall;
    // Founds a guild of the same name and gives its id. It can be used twice just because the
    // first one ends when he leaves it.
    const auto found = [&] {
        const auto asked = ToBytes(request::GS_GUILD_CREATE_REQ{.Name = "Mine", .NickName = "MIN"});
        hall.Found(*Open<proto::GS_GUILD_CREATE_REQ>(asked), kPlayer);
        return hall.OfPlayer();
    };
    found();
    hall.Leave();
    EXPECT_TRUE(hall.List("mine").empty()) << "nobody was left";

    const ObjID own = found();
    hall.TakeIn({.UserID = kOther});
    hall.Leave();
    hall.Join(open, kPlayer);
    ASSERT_EQ(hall.List("mine").size(), 1u);
    const auto onTheMap = hall.Find("mine", 0);
    // On the map, too, the guild has to stand among its alliance once, not twice and not left out.
    EXPECT_EQ(
        std::ranges::count(onTheMap.AllianceList, onTheMap.TargetGuildID, &answer::INFO_GUILD_ALLIANCE_LIST::GuildID),
        1);
    EXPECT_EQ(hall.Of(kOther)->rank, static_cast<int>(EnumGuildMemberRank::R5));
    EXPECT_EQ(hall.Members(own).size(), 1u);

    hall.Join(own, kPlayer);
    EXPECT_EQ(hall.Members(own).size(), 2u);
    // He comes back as an ordinary member: the one who has led it meanwhile keeps the highest
    // rank.
    EXPECT_LT(int{hall.Player().Rank}, static_cast<int>(EnumGuildMemberRank::R5));
}

// Members can be put out and taken in again without being doubled or lost, those of the guild as
// well as somebody from outside.
TEST(GuildHall, TakesInAgainWhomItHasPutOut) {
    peer::GuildHall hall;
    hall.Join(ObjID(EnumCategory::Guild, 0, 1), 1001);
    const std::int64_t member = hall.Members().front().UserInfo.Get()->UserID;
    const std::size_t count = hall.Members().size();
    // One who was there from the beginning, and user 777, who is taken in first. He alone makes
    // the guild larger.
    for (const std::int64_t userID : {member, std::int64_t{777}}) {
        if (userID != member) hall.TakeIn({.UserID = userID});
        for (int i = 0; i < 2; ++i) {
            EXPECT_TRUE(hall.PutOut(userID));
            EXPECT_EQ(hall.TakeIn({.UserID = userID}).UserInfo.Get()->UserID, userID);
        }
    }
    EXPECT_EQ(hall.Members().size(), count + 1) << "each is there once";
}

// What a guild has earned stays with it. The second doesn't get the 100 points of the first, and
// the first still has them when he is back.
TEST(GuildHall, KeepsAGuildsLevelWhileHeIsElsewhere) {
    const ObjID first(EnumCategory::Guild, 0, 1), second(EnumCategory::Guild, 0, 2);
    peer::GuildHall hall;
    // Joining is part of the reading, as the hall tells of the guild in which the player is.
    const auto experience = [&hall](const ObjID& guild) {
        hall.Join(guild, 1001);
        return std::int64_t{hall.Guild().GuildBase.Get()->Exp};
    };
    EXPECT_EQ(experience(first), 0);
    hall.Earn(100);
    EXPECT_EQ(experience(second), 0);
    EXPECT_EQ(experience(first), 100);
}

// Experience brings points that can be spent on tactics; the first entry of the points holds them.
TEST(Career, BringsPointsForTactics) {
    peer::Career career;
    const auto points = [&career] { return std::int64_t{career.Points().front().Value}; };
    const std::int64_t before = points();
    career.Learn(700, 0);
    EXPECT_GT(points(), before);
}
// Each level of a tactic costs a point, and higher levels of the commander bring more. The limits
// are tried one after the other with the same tactics, so the order of the calls counts.
TEST(Career, PaysForTactics) {
    peer::Tactics tactics;
    constexpr std::int32_t kFirst = 957'000, kNext = 957'003;
    const auto learns = [&](std::int32_t level, int commanderLevel, std::int32_t kind = kFirst) {
        const auto asked =
            ToBytes(request::GS_COMMANDER_PRESET_LEARN_REQ{.SlotNumb = 1, .LearnKIND = kind, .LearnLV = level});
        return tactics.Learn(*Open<proto::GS_COMMANDER_PRESET_LEARN_REQ>(asked), commanderLevel).has_value();
    };
    EXPECT_TRUE(learns(1, 1));
    EXPECT_FALSE(learns(2, 1));
    EXPECT_TRUE(learns(2, 4)) << "which has brought another point";
    EXPECT_FALSE(learns(1, 4, kNext)) << "there is none left";
    EXPECT_TRUE(learns(1, 5, kNext));
    tactics.Forget(1);
    // Forgetting gives the points back, so the refusal comes from the tactic that has to be
    // learned before this one.
    EXPECT_FALSE(learns(1, 5, kNext)) << "it needs the first";
}

// Kills enough targets to pass all levels and checks that each row of the table was paid once,
// neither left out nor doubled.
TEST(ShootingRange, PaysOnceForEachLevel) {
    peer::ShootingRange range;
    // Fifty rounds of two shots need exactly these hundred bullets.
    range.AddBullets(100);
    std::size_t rewards = 0;
    for (std::int64_t now = 0; now < 50; ++now) {
        constexpr std::int64_t kRest = 5 * 60 * 1'000;
        // Targets are there again after a rest of five minutes, so each round lies that much later
        // than the one before.
        range.Renew(now * kRest);
        constexpr auto kWays = static_cast<EnumCategory>(1);
        const auto shot = range.Shoot(*Open<proto::GS_SNIPERMODE_SHOT_REQ>(ToBytes(request::GS_SNIPERMODE_SHOT_REQ{
                                          .TargetUnit = ObjID(ObjID::MakeContentID(kWays, 1), 0, 0)})),
                                      now * kRest);
        const auto other = range.Shoot(*Open<proto::GS_SNIPERMODE_SHOT_REQ>(ToBytes(request::GS_SNIPERMODE_SHOT_REQ{
                                           .TargetUnit = ObjID(ObjID::MakeContentID(kWays, 2), 0, 1)})),
                                       now * kRest);
        rewards += shot.won.size() + other.won.size();
    }
    EXPECT_EQ(rewards, peer::SampleRows("COMMON_SNIPER_LV_INFO", "[TABLE]").size());
}

// Kills in a row bring more than those with a miss between them. A hit that doesn't kill neither
// counts nor breaks the row.
TEST(ShootingRange, PaysMoreForKillsWithoutAMissBetweenThem) {
    struct Hit {
        // What is left of the target after the hit: 0 for a kill. For a miss the first number is
        // 0, so an empty id is sent.
        int target, left;  // 0: a miss
    };
    const auto pointsFor = [](std::initializer_list<Hit> hits, int combo) {
        peer::ShootingRange range;
        range.AddBullets(10);
        std::int64_t points = 0;
        for (const auto& [target, left] : hits) {
            const ObjID unit(ObjID::MakeContentID(static_cast<EnumCategory>(1), target), left, target - 1);
            const auto asked = ToBytes(request::GS_SNIPERMODE_SHOT_REQ{.TargetUnit = target ? unit : ObjID()});
            const auto shot = range.Shoot(*Open<proto::GS_SNIPERMODE_SHOT_REQ>(asked), 0);
            // Overwritten by each shot: the total after the last one is what is compared.
            points = shot.answer.Asset[1].Value;
            // A hit that leaves something keeps the 1 from the kill before, a miss sets 0, the
            // first target makes 1, and the second gives what the caller expects.
            EXPECT_EQ(shot.answer.ComboCnt, left > 0 ? 1 : target == 0 ? 0 : target == 1 ? 1 : combo);
        }
        return points;
    };
    // Kill, hit, kill reaches a row of 2; kill, miss, kill begins again at 1. The difference is
    // ten points.
    EXPECT_EQ(pointsFor({{1, 0}, {2, 2}, {2, 0}}, 2), pointsFor({{1, 0}, {0, 0}, {2, 0}}, 1) + 10);
}

// What the guild says comes in the language that the phone named at the start of the game, and it
// must be the same after his return.
TEST_F(SmallWorldTimes, KeepTheLanguageOfHisPhoneInWhatTheyLiveAgain) {
    Does(request::GS_BASE_GAMESTART_REQ{.LanguageType = static_cast<std::uint8_t>(eLANGUAGE_CODE::GER)});
    JoinGuild();
    const auto notice = [&] {
        const auto answers = Does(request::GS_GUILD_NOTICE_INFO_REQ{});
        return Util::GetString(Open<proto::GS_GUILD_NOTICE_INFO_ACK>(answers->front().message)->Notice()[0].Notice());
    };
    const std::string before = notice();
    EXPECT_TRUE(before.starts_with("Seid nett")) << before;
    const auto said = Does(request::GS_CHAT_GUILD_SET_REQ{.Message = "Hallo"});
    // The last answer is that of the other member; what he himself has written comes before it.
    const auto answer = Open<proto::GS_CHAT_GUILD_SET_ACK>(said->back().message);
    EXPECT_EQ(Util::GetString(answer->ChatInfo()->Message()), "Schön, von dir zu hören!");
    Come();
    EXPECT_EQ(notice(), before);
}

}  // namespace
}  // namespace game
