/*
 * Checks how UI_PACKAGE_OPEN splits the contents of a package: the lucky rewards are kept as given
 * and taken off the full list, which leaves the ordinary ones.
 */
#include <gtest/gtest.h>

#include "events/UIEvents.h"

namespace game {
namespace {

ObjID Reward(std::uint64_t item, int amount) {
    return ObjID(EnumCategory::Item, item, amount);
}

TEST(PackageOpened, TellsLuckyRewardsFromOrdinaryOnes) {
    using IDs = std::vector<ObjID>;
    struct Case {
        const char* name;
        IDs all, lucky, ordinary;
    };
    const ObjID helmet(EnumCategory::Equipment, 1, 11), another(EnumCategory::Equipment, 1, 12);
    // Amounts of one item are summed before the lucky part is taken off: 4 + 5 - 1 = 8. An item
    // with nothing left disappears, and a lucky one that isn't in the full list changes nothing
    // there. The helmets differ in their third number and stay two entries.
    const Case cases[] = {
        {"no luck", {Reward(2, 5), Reward(1, 3)}, {}, {Reward(2, 5), Reward(1, 3)}},
        {"some more of one", {Reward(2, 10), Reward(1, 5)}, {Reward(2, 4), Reward(3, 2)}, {Reward(2, 6), Reward(1, 5)}},
        {"all of one", {Reward(2, 4), Reward(1, 5)}, {Reward(2, 4)}, {Reward(1, 5)}},
        {"one in two parts", {Reward(2, 4), Reward(2, 5)}, {Reward(2, 1)}, {Reward(2, 8)}},
        {"two pieces of a kind", {helmet, another, Reward(2, 4)}, {Reward(3, 1)}, {helmet, another, Reward(2, 4)}},
    };
    for (const Case& c : cases) {
        const UI_PACKAGE_OPEN opened(c.all, c.lucky);
        EXPECT_EQ(opened.rewards, c.ordinary) << c.name;
        EXPECT_EQ(opened.luckyRewards, c.lucky) << c.name;
    }
}

}  // namespace
}  // namespace game
