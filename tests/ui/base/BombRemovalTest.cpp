/*
 * Cuts the wires in the bomb window and checks that a single request goes to the server and that
 * its reply closes the window. The fixture hands the window a callback that appends to outcomes,
 * so a test opens, clicks, feeds in a reply and then reads what the window told.
 */
#include "handlers/Receive.h"
#include "net/answer/GS_BOMB.h"
#include "net/proto/GS_BOMB.h"
#include "ui/GameFixture.h"
#include "ui/base/GUI_BombRemoval.h"

namespace game {
namespace {

struct BombRemoval : GameFixture {
    const ObjID bomb{EnumCategory::Emotion, 2, 5};
    std::vector<GUI_BombRemoval::Outcome> outcomes;
    GUI_BombRemoval& Open() {
        return *GameFixture::Open<GUI_BombRemoval>(
            {.UnitID = bomb, .onRemoved = [&](const auto& outcome) { outcomes.push_back(outcome); }});
    }
};

TEST_F(BombRemoval, AsksTheServerOnceAndTellsItsAnswer) {
    for (const bool success : {true, false}) {  // the second bomb has both wires whole again
        auto& window = Open();
        EXPECT_TRUE(scene->HiddenHUDs());
        window.btn_RedLine->click();
        window.btn_YellowLine->click();
        EXPECT_EQ(Asked<proto::GS_BOMB_REMOVAL_RESULT_REQ>()->ObjID(), bomb);
        // Asked takes the request off the list, so a second one from the other wire would still be
        // found.
        EXPECT_TRUE(HasAskedNothing());
        Receive(answer::GS_BOMB_REMOVAL_RESULT_ACK{.ObjID = bomb, .Result = success});
        pass(1);
        ASSERT_FALSE(outcomes.empty());
        EXPECT_EQ(outcomes.back().result, success);
        EXPECT_FALSE(window.IsOpened());
        EXPECT_FALSE(scene->HiddenHUDs());
        EXPECT_FALSE(Held::Is(Hold::Camera));
    }
    EXPECT_EQ(outcomes.size(), 2u);
}

TEST_F(BombRemoval, EndsWithoutAnOutcomeWhenTheServerRefuses) {
    auto& window = Open();
    window.btn_RedLine->click();
    Refuse(ePACKET_ID::GS_BOMB_REMOVAL_RESULT_ACK, 5);
    EXPECT_FALSE(window.IsOpened());
    ASSERT_EQ(outcomes.size(), 1u);
    // The callback runs here too, with an ID left empty instead of the bomb's.
    EXPECT_TRUE(outcomes[0].objID.IsEmpty());
}

}  // namespace
}  // namespace game
