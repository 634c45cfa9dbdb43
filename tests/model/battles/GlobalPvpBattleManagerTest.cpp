#include <gtest/gtest.h>

#include "model/battles/GlobalPvpBattleManager.h"
#include "net/answer/INFO_PVP.h"
#include "net/messages/Protocol.h"
#include "net/proto/INFO_PVP.h"

namespace game {
namespace {

TEST(OpponentsDeck, GathersAPartThatComesInPieces) {
    const auto bytes = ToBytes(answer::INFO_PVP_DEF_DECK{
        .HeroParts = {{.PartNum = 1, .BattlePower = 10, .Squads = {{.HeroID = ObjID(7), .GradeLV = 3, .LV = 20}}},
                      {.PartNum = 2, .BattlePower = 5},
                      {.PartNum = 1, .BattlePower = 99, .Squads = {{.HeroID = ObjID(8)}}}}});
    const DATA_GLOBAL_PVP_BATTLE_TARGET_USER_DECK event(*static_cast<const proto::INFO_PVP_DEF_DECK*>(Root(bytes)));
    EXPECT_EQ(event.battlePower, (std::map<std::int32_t, std::int64_t>{{1, 10}, {2, 5}}));
    ASSERT_EQ(event.deck.at(1).size(), 2u);
    EXPECT_EQ(event.deck.at(1)[0].level, 20);
    EXPECT_EQ(event.deck.at(1)[0].gradeLevel, 3);
    EXPECT_TRUE(event.deck.at(2).empty());
}

}  // namespace
}  // namespace game
