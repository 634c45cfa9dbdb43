/*
 * Checks what is remembered about earlier departures: the heroes sent to a target and how often a
 * battle was to be fought. Both are kept as text in LocalData, and the tests look at that text as
 * well as at what is read back after Restart.
 */
#include "data/LocalStore.h"
#include "data/local/LocalData.h"
#include "model/troops/DepartureMemory.h"

namespace game {
namespace {

struct DepartureMemory : LocalStore {};

TEST_F(DepartureMemory, KnowsTheHeroesThatWereSent) {
    using Heroes = std::vector<std::int32_t>;
    // A record holds player, category, content and then heroes, and ends with a semicolon. The
    // empty one and the one with x are passed over, 77 is another player, a short list is filled
    // with zeros to eight, and a ninth hero is dropped.
    LocalData::BattleAutoSquadRegist = "0,212,3001,101;;x,1,2,3;77,212,3001,5;0,2,7,9,9,9,9,9,9,9,9,8;";
    EXPECT_EQ(SquadAutoRegist::Get(EnumCategory::ForgottenLab, 3001), (Heroes{101, 0, 0, 0, 0, 0, 0, 0}));
    EXPECT_EQ(SquadAutoRegist::Get(EnumCategory::Monster, 7), Heroes(8, 9));
    EXPECT_TRUE(SquadAutoRegist::Get(EnumCategory::Monster, 8).empty());

    SquadAutoRegist::Set(EnumCategory::ForgottenLab, 3001, {101, 205});
    SquadAutoRegist::Set(EnumCategory::GlobalPVP, 0, {1});
    Restart();
    EXPECT_EQ(SquadAutoRegist::Get(EnumCategory::ForgottenLab, 3001)[1], 205);
    EXPECT_EQ(SquadAutoRegist::Get(EnumCategory::GlobalPVP, 0)[0], 1);
    EXPECT_NE(LocalData::BattleAutoSquadRegist.Value().find("77,212,3001,5,"), std::string::npos) << "another player's";
}

TEST_F(DepartureMemory, KnowsHowOftenATroopFought) {
    constexpr std::uint64_t kTarget = ObjID::MakeContentID(EnumCategory::ForgottenLab, 3001);
    DepartureLocalRegist::Set({kTarget, 0, 0});
    EXPECT_TRUE(LocalData::DepartureLocalRegist01.Value().empty()) << "he chose nothing";
    DepartureLocalRegist::Set({kTarget, 2, 1});
    DepartureLocalRegist::Set({kTarget + 3, 1, 0});
    // Each record is a JSON object closed by @.
    EXPECT_EQ(LocalData::DepartureLocalRegist01.Value(),
              R"({"ID":212000000000003001,"MultiBattle":2,"MultiBattleKIND":1}@)"
              R"({"ID":212000000000003004,"MultiBattle":1,"MultiBattleKIND":0}@)");
    Restart();
    EXPECT_EQ(DepartureLocalRegist::Get(kTarget), (DepartureLocalProperty{kTarget, 2, 1}));
    EXPECT_EQ(DepartureLocalRegist::Get(kTarget + 6).MultiBattle, 0);
}

}  // namespace
}  // namespace game
