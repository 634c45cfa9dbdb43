/*
 * Checks the list of radar search results: the order in which targets are popped, what is
 * remembered for the battle screen, and how often a new search may be asked for. Targets come from
 * a parsed server message and leave the list by being popped or removed. The interval test sets
 * the game timer by hand, so it does not wait.
 */
#include <gtest/gtest.h>

#include "core/time/GameTimer.h"
#include "model/field/RaderSearchContainer.h"
#include "net/answer/GS_FIELD.h"
#include "net/messages/Protocol.h"
#include "net/proto/GS_FIELD.h"

namespace game {
namespace {

TEST(RaderSearch, ShowsTheNearestFirst) {
    const auto search = RaderSearchContainer::New();
    const auto found = [](int kind) { return ObjID(EnumCategory::Monster, kind); };
    // The distances from 0, 0 are 10, 3 and 50, so the expected order differs from the order sent.
    const auto bytes = ToBytes(answer::GS_FIELD_SEARCH_ACK{.SearchTarget = {{.GameObjID = found(1), .PosX = 10},
                                                                            {.GameObjID = found(2), .PosY = 3},
                                                                            {.GameObjID = found(3), .PosY = 50}}});
    search->SetTargets(static_cast<const proto::GS_FIELD_SEARCH_ACK*>(Root(bytes))->SearchTarget(), 2, 0, 0);
    search->selected.startObjID = found(9);
    EXPECT_EQ(search->PopClosestSearchTarget(true)->MyObjID, found(2));
    EXPECT_EQ(search->popDataForBattleReady.startID, found(9));
    search->Remove(found(1));  // another player was quicker
    EXPECT_EQ(search->PopClosestSearchTarget(false)->MyObjID, found(3));
    // Popping with false leaves the remembered data alone: it still names found(2), although
    // found(3) was popped since.
    EXPECT_EQ(search->popDataForBattleReady.targetID, found(2));
    EXPECT_EQ(search->PopClosestSearchTarget(false), nullptr);
}

TEST(RaderSearch, IsAskedTwiceASecondAtMost) {
    const auto search = RaderSearchContainer::New();
    GameTimer::Instance().Set(100);
    EXPECT_TRUE(search->CheckRequestInterval());
    search->NoteRequest();
    // The request was noted at 100, so 599 is 499 ms later and too early, while 600 completes the
    // 500 ms.
    GameTimer::Instance().Set(599);
    EXPECT_FALSE(search->CheckRequestInterval());
    GameTimer::Instance().Set(600);
    EXPECT_TRUE(search->CheckRequestInterval());
}

}  // namespace
}  // namespace game
