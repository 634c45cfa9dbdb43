/*
 * Feeds a tutorial table and server updates to the user's tutorial container and checks which
 * forced tutorial it names as current and which as next. States reach it only through Receive, and
 * the container is then just read, so each expectation rests on the updates sent before it.
 */
#include <gtest/gtest.h>

#include "data/tables/COMMON_TUTORIAL_INFO.h"
#include "handlers/Receive.h"
#include "model/User.h"
#include "model/missions/TutorialContainer.h"
#include "net/answer/GS_TUTORIAL.h"
#include "tools/TableWriter.h"

namespace game {
namespace {

TEST(Tutorials, TheFirstUnfinishedForcedOneIsNext) {
    const auto set = [](int kind, EnumTutorialState state) {
        const auto id = static_cast<std::int64_t>(ObjID::MakeContentID(EnumCategory::Tutorial, kind));
        Receive(answer::GS_TUTORIAL_UPDATE_ACK{
            .Tutorial = {{.ContentsID = id, .State = static_cast<std::int32_t>(state)}}});
    };
    const auto& tutorials = User::TutorialContainer();
    // With no table loaded there is nothing forced left to finish, so all count as complete, yet
    // the first doesn't.
    EXPECT_TRUE(tutorials.IsCompleteAllForcedTutorial());
    EXPECT_FALSE(tutorials.IsCompleteFirstTutorial());
    LoadSample<COMMON_TUTORIAL_INFO>(R"(
        [TABLE]
        KIND  Order  NextContent
        5     0      -
        30    3      -
        10    1      -
        20    2      (District.7)
    )")
        .PostLoad();
    // KIND 5 is passed over with its Order 0; the others go by Order, not by row: 10, 20, 30.
    EXPECT_EQ(tutorials.FindCurrentTutorial()->KIND, 10);
    EXPECT_EQ(tutorials.FindCurrentNextTutorial()->KIND, 20);
    set(20, EnumTutorialState::TutorialCompleted);
    // Finishing 20 out of turn leaves 10 current and moves only the next one on.
    EXPECT_EQ(tutorials.FindCurrentNextTutorial()->KIND, 30);
    set(10, EnumTutorialState::TutorialCompleted);
    EXPECT_TRUE(tutorials.IsCompleteFirstTutorial());
    EXPECT_EQ(tutorials.FindCurrentTutorial()->KIND, 30);
    EXPECT_FALSE(tutorials.FindCurrentNextTutorial());
    set(30, EnumTutorialState::TutorialCompleted);
    EXPECT_TRUE(tutorials.IsCompleteAllForcedTutorial());
    set(10, EnumTutorialState::TutorialProcessing);
    // A finished tutorial can be opened again, and it then comes first once more.
    EXPECT_EQ(tutorials.FindCurrentTutorial()->KIND, 10);

    // KIND 10 names no NextContent, which counts as completed; 20 waits for District.7.
    EXPECT_TRUE(tutorials.IsNextContentCompleted(10));
    EXPECT_FALSE(tutorials.IsNextContentCompleted(20));
}

}  // namespace
}  // namespace game
