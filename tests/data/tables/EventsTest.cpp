/*
 * These tests follow events through several tables. Hot times are merged into the mission events
 * by PostLoad, and their buffs are turned into lines of text with the help of the buff tables and
 * the loaded texts. Explore battles are grouped into chapters, and their events run for a period
 * that is compared with the time of RealTimer. The tables find each other through shared
 * instances, so what a lookup depends on has to be loaded before it is asked.
 */
#include "core/time/RealTimer.h"
#include "data/TextFiles.h"
#include "data/tables/CLIENT_BUFF_CONTENT_INFO.h"
#include "data/tables/COMMON_BUFF_INFO.h"
#include "data/tables/COMMON_EVENT_HOT_TIME.h"
#include "data/tables/COMMON_EXPLOREBATTLE_INFO.h"
#include "data/tables/COMMON_MISSION_EVENT_INFO.h"
#include "tools/TableWriter.h"

namespace game {
namespace {

TEST(Events, HaveHotTimesAmongThem) {
    // Has to be loaded before PostLoad of the mission events, which takes its rows from here.
    LoadSample<COMMON_EVENT_HOT_TIME>(R"(
        [TABLE]
        KIND  lstBuffs
        1     (Buff.10)(Buff.11)
        2     (Buff.20)
        3     (Buff.30)
    )");
    auto& events = LoadSample<COMMON_MISSION_EVENT_INFO>(R"(
        [CONST]
        DEFAULT_SEQUENCE  9
        [TABLE]
        GroupID  KIND  ResourceKIND
        23       2     5
        18       1     7
        [MEMBERS]
        KIND  Sequence  MissionKIND  lstBuffs
        1     1         50           (Buff.1)
        3     9         51           (Buff.3)
    )");
    events.PostLoad();
    events.PostLoad();  // a second time changes nothing

    // Hot times become rows of group 23. Kinds 1 and 3 are added to kind 2, which the table
    // already has, and that makes three.
    EXPECT_EQ(events.GetContainerTABLE(23).size(), 3u);
    EXPECT_EQ(events.GetTABLE(23, 2)->ResourceKIND, 5);  // the table's own rows stay as they are
    EXPECT_EQ(events.GetTABLE(18, 1)->ResourceKIND, 7);
    EXPECT_FALSE(events.GetTABLE(18, 2));

    // Kind 1 keeps its own step at sequence 1 and gets a second one at 9, the DEFAULT_SEQUENCE,
    // with the two buffs of hot time 1.
    EXPECT_EQ(events.GetContainerMEMBERS(1).size(), 2u);
    EXPECT_EQ(events.GetMEMBERS(1, 9)->lstBuffs.size(), 2u);
    EXPECT_EQ(events.GetMEMBERS(2, 9)->lstBuffs[0].KIND(), 20u);
    EXPECT_EQ(events.GetMEMBERS(3, 9)->MissionKIND, 51u);
    EXPECT_EQ(events.GetMEMBERS(3, 9)->lstBuffs[0].KIND(), 3u);  // the hot time's buffs don't replace its own
    // Kind 3 already has a step at sequence 9, so the hot time adds none.
    EXPECT_EQ(events.GetContainerMEMBERS(3).size(), 1u);

    // Starts again with an empty table, in which the hot times alone have to supply the rows.
    COMMON_MISSION_EVENT_INFO::DestroyInstance();
    EXPECT_TRUE(COMMON_MISSION_EVENT_INFO::Instance().PostLoad());  // without a file of its own
    EXPECT_TRUE(COMMON_MISSION_EVENT_INFO::Instance().GetTABLE(23, 1));
}

struct HotTimes : TextFiles {};

// Follows a buff from its id to its line: COMMON_BUFF_INFO gives the properties,
// CLIENT_BUFF_CONTENT_INFO finds the text key for effect, target, type and recipient, and the
// loaded texts give the words.
TEST_F(HotTimes, TellWhatTheirBuffsChange) {
    LoadTexts("ATTACK\tAttack {{all}}\nLIFE\tLife of {0}\nALL\tEverything\nCOMMON_BUFF_ACTIVE\ton\n");
    LoadSample<CLIENT_BUFF_CONTENT_INFO>(R"(
        [BUFFINFO]
        KIND  BuffEffectID         BuffTarget  Type     Recipient  Textkey
        1     (BaseDamage)         (Soldier)   Passive  Own        ATTACK
        2     (MaxLife)            (Soldier)   Passive  Own        LIFE
        3     (ExistReceiveAll)    -           Passive  Own        ALL
    )")
        .PostLoad();
    LoadSample<COMMON_BUFF_INFO>(R"(
        [TABLE]
        KIND  Type     Recipient  BuffTarget  Properties
        10    Passive  Own        (Soldier)   (BaseDamage.0:MUL:1500)(BaseDamage.0:ADD:7)(MaxLife.0:ADD:5)
        11    Passive  Own        (Soldier)   (MaxLife.0:ADD:20)
        12    Passive  Own        -           (ExistReceiveAll.0:ADD:1)
        13    Passive  Own        (Vehicle)   (MaxLife.0:ADD:20)
    )");
    const auto& hotTimes = LoadSample<COMMON_EVENT_HOT_TIME>(R"(
        [TABLE]
        KIND  lstBuffs
        1     (Buff.10)(Buff.99)(Buff.10)(Buff.11)(Buff.12)(Buff.13)
        2     -
    )");
    // Unknown buff 99 is skipped and the repeated 10 counts once. Buff 13 gives no line, because
    // no content row is for vehicles. Lines of the same effect from different buffs, +5 and +20,
    // aren't added up.
    const auto buffs = hotTimes.GetHotTimeBuffNameList(hotTimes.GetTABLE(1)->lstBuffs);
    // A MUL value counts in hundredths of a percent, so 1500 becomes +15%. The ADD of 7 for the
    // same effect in the same buff gets no line of its own. Doubled braces in a text come out
    // single, while a placeholder stays as it is.
    EXPECT_EQ(buffs, (std::vector<HotTimeBuff>{{"Attack {all}", "+15%", ""},
                                               {"Life of {0}", "+5", ""},
                                               {"Life of {0}", "+20", ""},
                                               {"Everything", "on", ""}}));
    EXPECT_TRUE(hotTimes.GetHotTimeBuffNameList({}).empty());
}

// The timer is one shared instance. Destroying it after each test keeps a time set here from
// reaching the next test.
struct ExploreBattles : testing::Test {
    ~ExploreBattles() override { RealTimer::DestroyInstance(); }
};

TEST_F(ExploreBattles, HaveChaptersOfStages) {
    const auto& battles = LoadSample<COMMON_EXPLOREBATTLE_INFO>(R"(
        [STAGE]
        KIND  Type              Chapter  Stage
        1003  Suppression       1        3
        2001  SuppressionEvent  2        1
        1001  Suppression       1        1
        1002  Suppression       3        1
    )");
    std::vector<std::int64_t> kinds;
    for (const auto& stage : battles.GetStageListofChapter(EnumExploreBattleType::Suppression, 1)) {
        kinds.push_back(stage.KIND);
    }
    EXPECT_EQ(kinds, (std::vector<std::int64_t>{1003, 1001}));  // in the order of the table

    // One row asks both chapter lookups. An empty chapter has -1 as its first stage, and hasNext
    // doesn't require the chapter itself to exist.
    struct Case {
        EnumExploreBattleType type;
        int chapter;
        std::int64_t firstStage;
        bool hasNext;
    };
    // Only the chapter directly after counts, and only within the type. Suppression has chapters 1
    // and 3, so 1 has no next one, but the empty 2 has. The first stage is the first row in the
    // table: 1003, although its Stage is 3 and that of 1001 is 1.
    const Case cases[] = {
        {EnumExploreBattleType::Suppression, 1, 1003, false},
        {EnumExploreBattleType::Suppression, 2, -1, true},
        {EnumExploreBattleType::SuppressionEvent, 1, -1, true},
        {EnumExploreBattleType::SuppressionEvent, 2, 2001, false},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.firstStage);
        EXPECT_EQ(battles.GetFisrtStageOfChapter(c.type, c.chapter), c.firstStage);
        EXPECT_EQ(battles.GetNextCHAPTER(c.type, c.chapter), c.hasNext);
    }
    EXPECT_EQ(battles.GetExploreBattleType(2001), EnumExploreBattleType::SuppressionEvent);
    // Unknown kinds give None here and 0 for the stage below, not an error.
    EXPECT_EQ(battles.GetExploreBattleType(1), EnumExploreBattleType::None);
    EXPECT_EQ(battles.GetStageByExploreKind(1003), 3);
    EXPECT_EQ(battles.GetStageByExploreKind(1), 0);
}

TEST_F(ExploreBattles, HaveEventsForSomeDays) {
    const auto& battles = LoadSample<COMMON_EXPLOREBATTLE_INFO>(R"(
        [EVENT]
        KIND  periodSchedule
        1     (2026/3/1~2026/3/5)
        2     -
        3     (2026/3/3~2026/3/9)
    )");
    // Midnight at the start of event 1; the cases count their times from here.
    constexpr DateTime kMarch = std::chrono::sys_days(2026y / 3 / 1);
    struct Case {
        const char* name;
        DateTime now;
        std::vector<std::int64_t> events;
    };
    // The start is excluded and the end included. Event 1 ends at 2026/3/5 0:00, which is kMarch
    // plus four days, so one millisecond later it is over although the 5th has just begun. Event 2
    // has no period and doesn't show up at any of these times.
    const Case cases[] = {
        {"from the very start it isn't on", kMarch, {}},
        {"after the start", kMarch + 1ms, {1}},
        {"both", kMarch + 3 * 24h, {1, 3}},
        {"to the very end", kMarch + 4 * 24h, {1, 3}},
        {"on the last day", kMarch + 4 * 24h + 1ms, {3}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        // The table takes the current time from this instance, so it has to be set before each
        // question.
        RealTimer::Instance().Set(c.now);
        std::vector<std::int64_t> kinds;
        for (const auto* const event : battles.GetProgressEventList()) kinds.push_back(event->KIND);
        EXPECT_EQ(kinds, c.events);
        EXPECT_EQ(battles.IsExistProgressEvent(), !c.events.empty());
    }
}

}  // namespace
}  // namespace game
