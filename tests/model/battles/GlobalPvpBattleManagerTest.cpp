/*
 * Checks the arena's data, from the opponents' decks and the list of matches to tiers, the
 * player's own defence deck and the market. Server answers go through Receive into the manager's
 * members, which the tests then read. The manager is a singleton, so the Arena fixture rebuilds it
 * for each test.
 */
#include <gtest/gtest.h>

#include "core/system/Gzip.h"
#include "data/tables/COMMON_GLOBAL_PVP_INFO.h"
#include "handlers/Receive.h"
#include "model/battles/GlobalPvpBattleManager.h"
#include "net/answer/GS_GLOBALPVP.h"
#include "net/answer/INFO_PVP.h"
#include "net/messages/Protocol.h"
#include "net/proto/INFO_PVP.h"
#include "tools/TableWriter.h"

namespace game {
namespace {

TEST(OpponentsDeck, GathersAPartThatComesInPieces) {
    // Part 1 comes twice: its squads are joined, which gives 2, but its power stays the 10 of the
    // first piece, neither 99 nor 109. Part 2 has no squads and still gets an empty entry, so
    // at(2) finds it.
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

struct Arena : testing::Test {
    ~Arena() override { GlobalPvpBattleManager::DestroyInstance(); }
    // The comma operator destroys an instance left from before, so that the reference is bound to
    // a new one.
    GlobalPvpBattleManager& arena = (GlobalPvpBattleManager::DestroyInstance(), GlobalPvpBattleManager::Instance());
};

TEST_F(Arena, GivesTiersByPointsAndTheBestByRanking) {
    // The rows are out of order on purpose of the check: tiers must follow the points and not the
    // place in the table.
    LoadSample<COMMON_GLOBAL_PVP_INFO>(R"(
        [BASEPOINT]
        KIND  UpgradePoint
        601   1000
        100   10
        501   2000
        101   100
    )");
    struct Case {
        std::int64_t point;
        std::int32_t ranking;
        std::int64_t tier;
    };
    // Below 2000 points a ranking of 1 changes nothing: 999 points give 101, as 1000 are needed
    // for 601. With 2000 points the ranking decides: 10 gives 100, 100 gives 101 and 500 gives
    // 501. A ranking of 0 isn't treated as the best but gives 501 too.
    const Case cases[] = {{9, 1, 0},        {10, 1, 100},     {999, 1, 101},   {1000, 1, 601},
                          {2000, 500, 501}, {2000, 100, 101}, {2000, 10, 100}, {2000, 0, 501}};
    for (const Case& c : cases) {
        EXPECT_EQ(GlobalPvpBattleManager::GetTireByBASEPOINT(c.point, c.ranking), c.tier)
            << c.point << ' ' << c.ranking;
    }
    // Tier 699 has no row but gets a colour, so the colour goes by a range of numbers; 99 and 700
    // lie outside and give 0.
    EXPECT_EQ(GlobalPvpBattleManager::GetTierColor(699), 0xC8A191FFu);
    EXPECT_EQ(GlobalPvpBattleManager::GetTierColor(99), 0u);
    EXPECT_EQ(GlobalPvpBattleManager::GetTierColor(700), 0u);
}

TEST_F(Arena, ShowsTheWeakestFirstAndRemembersWhoWon) {
    Receive(answer::GS_GLOBALPVP_MATCH_REFRESH_NFY{
        .NextRefreshTime = 5,
        .MatchList = {{.BaseInfo = answer::INFO_PVP_USER{.ServerID = 1, .UserID = 1, .BattlePower = 90}},
                      {.BaseInfo = answer::INFO_PVP_USER{.ServerID = 1, .UserID = 2, .BattlePower = 50}},
                      {.BaseInfo = answer::INFO_PVP_USER{.ServerID = 2, .UserID = 3, .BattlePower = 50}}}});
    PvpMatchList& matches = arena.matches;
    std::vector<std::int64_t> users;
    for (const auto& opponent : matches.GetSortedList()) users.push_back(opponent.userID);
    // The order is by rising power; of the two with 50, user 3 comes first though sent last.
    EXPECT_EQ(users, (std::vector<std::int64_t>{3, 2, 1}));
    matches.AddDefeatedUser(2, 40, 7);
    // A second win over the same user raises the count and replaces the ranking 40 by 41.
    matches.AddDefeatedUser(2, 41, 8);
    EXPECT_EQ(matches.GetRetryCount(2), 2);
    EXPECT_EQ(matches.GetDefeatUserRanking(2), 41);
    // User 3 wasn't beaten, and 3000 is the answer for such a user.
    EXPECT_EQ(matches.GetDefeatUserRanking(3), 3000);
    // This answer has no opponents, so the list and the wins are emptied, but the refresh time
    // from the earlier message stays.
    Receive(answer::GS_GLOBALPVP_MATCH_REFRESH_ACK{.RefreshCount = 1});
    EXPECT_TRUE(matches.GetSortedList().empty());
    EXPECT_FALSE(matches.CheckDefeatedUser(2));
    EXPECT_EQ(matches.nextRefreshTime, 5);
}

TEST_F(Arena, KeepsTheDeckThatItCouldRead) {
    const auto deck = ToBytes(answer::INFO_PVP_DEF_DECK{
        .BattlePower = 9, .HeroParts = {{.PartNum = 1, .Squads = {{.SquadID = ObjID(1000)}}}}});
    const auto packed = Util::GZipHelper::Compress(deck);
    const auto size = static_cast<std::int32_t>(deck.size());
    Receive(answer::GS_GLOBALPVP_DECK_GET_ACK{.BattleData = packed, .OriginalSize = size});
    EXPECT_EQ(arena.myDefenceDeck.at(1).size(), 1u);
    // The size doesn't match the unpacked data here, and the next answer has no data at all.
    // Neither may overwrite the deck and its power of 9.
    Receive(answer::GS_GLOBALPVP_DECK_GET_ACK{.BattleData = packed, .OriginalSize = size + 1});
    Receive(answer::GS_GLOBALPVP_DECK_GET_ACK{});
    EXPECT_EQ(arena.myDefenceDeckBattlePower, 9);
    EXPECT_EQ(arena.myDefenceDeck.size(), 1u);
    EXPECT_TRUE(arena.IsMyDefenceDeckEmpty()) << "no hero leads that squad";
}

TEST_F(Arena, SellsOneThingInEachSlot) {
    const auto Slot = [](int number, int goods) { return ObjID(EnumCategory::Item, number, goods); };
    Receive(answer::GS_GLOBALPVP_MARKET_REFRESH_ACK{.Goods = {Slot(2, 20), Slot(1, 10)}});
    // The purchase puts goods 21 in slot 2 in place of 20, and the list comes out by slot although
    // slot 2 was sent first.
    Receive(answer::GS_GLOBALPVP_MARKET_PURCHASE_ACK{.SlotItem = Slot(2, 21)});
    EXPECT_EQ(arena.market.GetItemList(), (std::vector{Slot(1, 10), Slot(2, 21)}));
}

}  // namespace
}  // namespace game
