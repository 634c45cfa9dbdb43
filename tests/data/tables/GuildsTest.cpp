/*
 * Two guild tables are tested here. One turns the three numbers of a symbol colour into red, green
 * and blue. The other follows rounds from one to the next by NextKIND, from the first to the last
 * round of a tier, and adds up their rewards. The samples include chains that break off, that
 * can't start and that run in a circle.
 */
#include <gtest/gtest.h>

#include "data/tables/COMMON_GUILD_INFO.h"
#include "data/tables/COMMON_GUILD_INVADER_EVENT_INFO.h"
#include "tools/TableWriter.h"

namespace game {
namespace {

TEST(Guilds, ChooseAColour) {
    const auto& guilds = LoadSample<COMMON_GUILD_INFO>(R"(
        [SYMBOLCOLOR]
        KIND  ColorValue01  ColorValue02  ColorValue03
        1     120           100           100
        2     30            50            80
        3     0             0             50
    )");
    // The columns are hue in degrees, then saturation and value in percent. For 30, 50, 80 the
    // largest part is 0.8 and the smallest 0.8 * (1 - 0.5) = 0.4; a hue of 30 lies halfway between
    // red and yellow, so green is 0.6. Without saturation the colour is grey whatever the hue.
    const engine::Color colors[] = {{0, 1, 0}, {0.8f, 0.6f, 0.4f}, {0.5f, 0.5f, 0.5f}};
    for (const auto& row : guilds.GetSYMBOLCOLOR()) {
        SCOPED_TRACE(row.KIND);
        // The expected colours stand in the order of KIND, which starts at 1.
        const engine::Color color = row.ColorRGB(), &expected = colors[row.KIND - 1];
        EXPECT_NEAR(color.r, expected.r, 1e-5);
        EXPECT_NEAR(color.g, expected.g, 1e-5);
        EXPECT_NEAR(color.b, expected.b, 1e-5);
        EXPECT_EQ(color.a, 1);
    }
}

TEST(Guilds, DefendThemselvesInTheRoundsOfTheirTier) {
    const auto& event = LoadSample<COMMON_GUILD_INVADER_EVENT_INFO>(R"(
        [RANK]
        KIND  NextKIND  Rewards
        5     9         (Item.1:10)(Item.2:1)
        9     7         (Item.3:0)(Item.1:5)
        7     5         -
        8     99        (Item.4:1)
        [DEFENSETIER]
        KIND  BeginRANK  EndRANK  StayRequireRANK
        1     5          7        7
        2     9          9        9
        3     8          7        5
        4     99         7        5
        5     7          99       5
    )");
    struct Case {
        const char* name;
        std::int64_t tier;
        std::vector<std::int64_t> rounds;
        // Tier 1 has to reach round 7 to stay, and the round before it in the chain is 9.
        std::uint32_t falls;  // the last round after which the tier falls; 0: none
        std::vector<ObjID> rewards;
    };
    const auto item = [](int kind, int amount) { return ObjID(EnumCategory::Item, kind, amount); };
    // Merging adds the amounts of an item over all rounds: 10 and 5 of item 1 make 15. Item 3 has
    // an amount of 0 and is left out. In tier 3 the chain ends at round 8, because its next round,
    // 99, has no row.
    const Case cases[] = {
        {"a chain", 1, {5, 9, 7}, 9, {item(1, 15), item(2, 1)}},
        {"a single round", 2, {9}, 0, {item(1, 5)}},
        {"a round after it is missing", 3, {8}, 0, {item(4, 1)}},
        {"its first round is missing", 4, {}, 0, {}},
        {"unknown", 6, {}, 0, {}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        std::vector<std::int64_t> rounds;
        for (const auto* const round : event.GetDefenseTierRankList(c.tier)) rounds.push_back(round->KIND);
        EXPECT_EQ(rounds, c.rounds);
        EXPECT_EQ(event.GetDefenseTierRewardMerged(c.tier), c.rewards);
        // Tier 6 has no row to ask, so its last round isn't compared.
        if (const auto* const tier = event.GetDEFENSETIER(c.tier)) EXPECT_EQ(tier->DowngradeRequireRANK(), c.falls);
    }
    // Rounds 7, 5 and 9 lead back to 7 and the last round, 99, is never met. The walk stops at 300
    // entries instead of running on.
    EXPECT_EQ(event.GetDefenseTierRankList(5).size(), 300u) << "a chain without an end";
}

}  // namespace
}  // namespace game
