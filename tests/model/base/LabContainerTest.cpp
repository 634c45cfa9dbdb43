/*
 * Checks that learning a lab level updates the buffs, the counts and the listeners, and that the
 * advisor's notice follows the progress. Learn sends the server's update, the container swaps the
 * buff of the old level for that of the new, and Life reads the result from the buff manager. The
 * notice depends on the share learned in each category and on research that is still running.
 */
#include "core/time/GameTimer.h"
#include "data/tables/COMMON_BUFF_INFO.h"
#include "data/tables/COMMON_LAB_INFO.h"
#include "handlers/Receive.h"
#include "model/User.h"
#include "model/base/LabContainer.h"
#include "model/base/LabNotice.h"
#include "model/buffs/BuffContents.h"
#include "model/tasks/UserTimedTaskManager.h"
#include "net/answer/GS_BUILDING.h"
#include "tools/TableWriter.h"

namespace game {
namespace {

struct Labs : testing::Test {
    Labs() {
        LoadSample<COMMON_BUFF_INFO>(R"(
            [TABLE]
            KIND  Type     Recipient  BuffTarget  Properties
            10    Passive  Own        (Soldier)   (MaxLife.0:ADD:7)
            11    Passive  Own        (Soldier)   (MaxLife.0:ADD:20)
        )");
        // PostLoad must follow the loading of the rows. Labs 1 and 2 belong to category 2 and have
        // 4 levels together; lab 3 alone makes up category 1 with 3.
        LoadSample<COMMON_LAB_INFO>(R"(
            [TABLE]
            KIND  LV  Category  Skills
            1     1   2         (Buff.10)
            1     2   2         (Buff.11)
            2     1   2         -
            2     2   2         -
            3     1   1         -
            3     2   1         -
            3     3   1         -
            [ACTIVETABLE]
            KIND  Acceleration  TitleTextKey
            1     301           heroes
            2     302           battle
        )")
            .PostLoad();
    }
    static void Learn(int kind, int level) { Receive(answer::GS_BUILDING_LAB_NFY{.KIND = kind, .LV = level}); }
    // Reads the buff value that reaches a soldier, so it shows whether the container added and
    // removed the skills rightly.
    static std::int64_t Life() {
        return User::CUserBuffManager()
            .GetBuffValue({.target = ObjID::MakeContentID(EnumCategory::Soldier, 1),
                           .effect = BuffContents::EffectID(EnumBuffCategory::MaxLife)})
            .ADD;
    }
    LabContainer& labs = User::LabContainer();
};

TEST_F(Labs, ReplaceALevelByTheNext) {
    std::string heard;
    const auto listen = [&](std::string_view, const EventParam& param) {
        const auto* const event = param.As<DATA_BASE_INFO_LAB>();
        heard += std::to_string(event->KIND) + (event->hasOnlyBegun ? " begun " : " ");
    };
    GameEventHandler::Instance().Dispatcher().AttachListener(listen, eEventPriority::Normal, {DATA_BASE_INFO_LAB::ID});
    struct Step {
        int level, life, count;
    };
    // Level 2 gives 20 and not 7 + 20 = 27, because the buff of level 1 is taken away first.
    // Repeating a level changes nothing, and level 0 takes the lab back to unlearned.
    for (const auto& [level, life, count] : {Step{1, 7, 1}, {2, 20, 1}, {2, 20, 1}, {0, 0, 0}, {1, 7, 1}}) {
        Learn(1, level);
        EXPECT_EQ(Life(), life);
        EXPECT_EQ(labs.GetLearnedKindCount(eLabCategory::Battle), count);
        EXPECT_EQ(labs.IsCompleted(1), level == 2);
    }
    // One event comes for each of the five updates, the repeated level and the reset included.
    EXPECT_EQ(heard, "1 1 1 1 1 ");
    Learn(2, 2);
    // Lab 1 is at level 1 and lab 2 at level 2, which makes 3 levels, though just two kinds.
    EXPECT_EQ(labs.GetLearnedKindLevelCount(eLabCategory::Battle), 3);
    EXPECT_TRUE(labs.IsLearned(2, 2) && !labs.IsLearned(2, 3) && !labs.IsLearned(9));
    // Clearing the labs must also take their buffs away, or the 7 would stay.
    labs.Clear();
    EXPECT_EQ(Life(), 0);
}

TEST_F(Labs, LetTheAdvisorNameWhatIsResearchedLeast) {
    Learn(3, 1);  // 1 of 3 for heroes, none of 4 for battle
    // The argument is the notice shown before: passing the first one gives a different one, while
    // text that matches none starts again with the first.
    const std::string first = Util::GetLabNotice("");
    EXPECT_NE(Util::GetLabNotice(first), first);
    EXPECT_EQ(Util::GetLabNotice("another"), first);

    // 40'000 lies between the task's begin and end, so the research counts as running.
    GameTimer::Instance().Set(40'000);
    const auto bytes = ToBytes(answer::GS_BUILDING_LEARN_ACK{
        .TimedTask = {{.TaskUID = 7,
                       .GameObjID = ObjID(EnumCategory::Building, eBuildingKind::LAB, 2),
                       .BeginTime = 10'000,
                       .EndTime = 50'000,
                       .Acceleration = static_cast<std::int16_t>(EnumAcceleration::Learn_Hero)}}});
    OnRecvHandle::Find(ePACKET_ID::GS_BUILDING_LEARN_ACK)(Root(bytes), nullptr);
    EXPECT_EQ(Util::GetLabNotice(""), "BASE_UI_LABORATORY_DETAIL_DESC_27");
}

}  // namespace
}  // namespace game
