/*
 * Checks how the steps of a server's chronicle open contents and set their limits. The fixture
 * loads a sample table, then passes a server message to the ServerChronicle content step, which
 * must come second to give the table's steps their times. After that only the clock moves: the
 * test sets RealTimer to a day and asks ChronicleHelper for the state of both steps, the
 * requirement of one content and the highest value open.
 */
#include "core/time/RealTimer.h"
#include "data/tables/COMMON_CHRONICLE_INFO.h"
#include "model/User.h"
#include "model/base/ChronicleHelper.h"
#include "model/loading/ContentSteps.h"
#include "net/answer/INFO_BASE.h"
#include "net/messages/Protocol.h"
#include "net/proto/INFO_BASE.h"
#include "tools/TableWriter.h"

namespace game {
namespace {

constexpr std::int64_t kDay = 86'400, kStart = 1'000 * kDay;

struct ChronicleSteps : testing::Test {
    ChronicleSteps() {
        // Content 20 opens when its start step, 1, is over and closes with step 2. Content 30
        // would need step 2 to be over, so it isn't the highest on the tested days. Content 10
        // starts with step 9, which has no row, yet it counts as open and is the value to fall
        // back on.
        LoadSample<COMMON_CHRONICLE_INFO>(R"(
            [CONST]
            SPECIFIC_GUILDMEMBER_COUNT_SERVERTIME  86400000000
            SPECIFIC_GUILDMEMBER_COUNT  60
            [TABLENEW]
            KIND  Text_Title  ShowUI
            1     "Dawn"      1
            2     "Day"       1
            [CHRONICLECONTENTS]
            Category  KIND  ChronicleStartKIND  ChronicleEndKIND  TextKeyLocked
            1         20    1                   2                 "after {0}"
            1         30    2                   2                 -
            1         10    9                   2                 -
            12        70    2                   2                 -
        )");
        // Step times are offsets from StartTime, so step 2 runs from kStart + 3 days to kStart + 5
        // days.
        const auto bytes = ToBytes(
            answer::INFO_BASE{.ChronicleInfo = answer::INFO_CHRONICLE{.StartTime = kStart, .TimePer = kDay},
                              .ChronicleStep = {{.KIND = 1, .EndTimeSec = 2 * kDay},
                                                {.KIND = 2, .BeginTimeSec = 3 * kDay, .EndTimeSec = 5 * kDay}}});
        FindContentStep(EnumUserContents::ServerChronicle)->Load(*static_cast<const proto::INFO_BASE*>(Root(bytes)));
    }
    static void Day(int day) { RealTimer::Instance().Set(Util::ConvertUTCSecondsToDateTime(kStart + day * kDay)); }
};

TEST_F(ChronicleSteps, OpenAContentBetweenThem) {
    struct Case {
        int day;
        std::string steps;  // for each step: L locked, R running, O over
        bool open;
        std::int64_t highest;
    };
    // Days 2 and 5 fall exactly on the end of a step, which still runs then; day 3 is exactly the
    // beginning of step 2. Day -1 lies before the server's start.
    for (const auto& [day, steps, open, highest] : {Case{-1, "LL", false, 10},
                                                    {0, "RL", false, 10},
                                                    {2, "RL", false, 10},
                                                    {3, "OR", true, 20},
                                                    {5, "OR", true, 20},
                                                    {6, "OO", false, 10}}) {
        SCOPED_TRACE(day);
        Day(day);
        std::string state;
        for (const int step : {1, 2}) {
            state += ChronicleHelper::IsLockedChronicleStep(step)     ? 'L'
                     : ChronicleHelper::IsChroniclePeriod(step, step) ? 'R'
                     : ChronicleHelper::IsFinshedChronicleStep(step)  ? 'O'
                                                                      : '?';
        }
        EXPECT_EQ(state, steps);
        // The reason is the TextKeyLocked text with the title of the start step put in, and it's
        // the same on day 6, when the content has closed again.
        const auto [isOpen, why] = ChronicleHelper::VerifyRequirement(EnumChronicleCategory::Hero, 20);
        EXPECT_EQ(isOpen, open);
        EXPECT_EQ(why, open ? "" : "after Dawn");
        EXPECT_EQ(ChronicleHelper::TryGetMaxValue(EnumChronicleCategory::Hero).value, highest);
        // kStart is 86'400'000 and the SERVERTIME constant is 1'000 times that, so the constant 60
        // applies although content 70 isn't open; found stays false because no content gave the
        // value.
        const auto members = ChronicleHelper::TryGetMaxValue(EnumChronicleCategory::GuildMemberCount);
        EXPECT_EQ(members.value, 60) << "an early server has them from the start";
        EXPECT_FALSE(members.found);
    }
    EXPECT_EQ(ChronicleHelper::TryGetChronicleContentEndTime(EnumChronicleCategory::Hero, 20),
              Util::ConvertUTCSecondsToDateTime(kStart + 5 * kDay));
}

}  // namespace
}  // namespace game
