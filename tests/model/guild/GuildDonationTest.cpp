/*
 * Checks how many donation steps gold may buy, as the missing amounts, the gold held and the cap
 * of one purchase each set the limit in turn.
 */
#include <gtest/gtest.h>

#include "core/Enums.h"
#include "model/guild/GuildDonation.h"

namespace game {
namespace {
using enum EnumResourcePoint;

TEST(GuildDonation, GoldBuysWhatIsLeftAndCanBePaid) {
    const struct {
        const char* name;
        std::vector<GuildDonation> donations;
        std::int64_t held, steps;
    } cases[] = {
        {"the most at once", {{Food, 1000, 0, 100}, {Iron, 1000, 0, 100}}, 1000, 5},
        {"what he has", {{Food, 1000, 0, 100}, {Iron, 1000, 0, 100}}, 35, 3},
        {"less than one costs", {{Food, 1000, 0, 100}}, 0, 1},  // the player is sent to the shop
        {"the last step isn't whole", {{Food, 250, 0, 100}}, 1000, 3},
        {"nothing is left", {{Food, 100, 100, 100}, {Iron, 100, 150, 100}}, 1000, 0},
        {"oil isn't sold", {{Food, 300, 0, 100}, {Oil, 200, 0, 100}}, 1000, 3},
        {"but one step of it, if it lacks the most", {{Food, 100, 0, 100}, {Oil, 900, 0, 100}}, 1000, 2},
        {"no step of it is known", {{Food, 100, 0, 0}}, 1000, 0},
    };
    for (const auto& c : cases) {
        // At 10 gold a step the cap of 50 gives 50 / 10 = 5 steps, and 35 gold held gives 3. A
        // missing 250 in steps of 100 rounds up to 3.
        EXPECT_EQ(StepsForGold({.donations = c.donations, .goldPerStep = 10}, c.held, 50), c.steps) << c.name;
    }
}

}  // namespace
}  // namespace game
