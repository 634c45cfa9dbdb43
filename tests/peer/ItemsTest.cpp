// Tests the small game server's rules for things in the bag.
#include "core/Enums.h"
#include "net/request/GS_INVEN.h"
#include "peer/GameRules.h"

namespace game {
namespace {

// Checks what using a thing from the bag brings, costs or is refused for. The tests send use
// requests through the fixture and look at the answer, the error or the holdings. Two of them look
// again after Come, since the effect has to last. A request that succeeds changes the player's
// state, and later steps count on that.
struct GameRulesOfItems : GameRules {};

TEST_F(GameRulesOfItems, LeaveWhoBreaksHisShieldWithoutOneForAWhile) {
    // Asks by using a shield, so a true answer also changes the player's state.
    const auto isSafe = [this] { return Does(request::GS_INVEN_USE_SHIELD_REQ{.ItemKIND = 958'502}).has_value(); };
    ASSERT_TRUE(isSafe());
    ASSERT_TRUE(Marches(EnumFieldTaskKind::Move));
    EXPECT_FALSE(isSafe());
    // The march bars him for no longer than these 300 seconds.
    Wait(5 * 60);
    EXPECT_TRUE(isSafe());
}

TEST_F(GameRulesOfItems, CostNoGoldIfHeUsesOnlyWhatHeHas) {
    struct Case {
        int item, more;  // more: one more than he has
    };
    // A count of 9 means that he holds 8, and a count of 1 that he holds none.
    for (const auto& [item, more] : {Case{938'001, 9}, Case{959'807, 2}, Case{59'301, 1}}) {
        SCOPED_TRACE(item);
        request::GS_INVEN_USE_RESOURCE_REQ use{
            .ItemID = ObjID(EnumCategory::Item, item, item), .Count = more, .UseOnlyInPossession = true};
        EXPECT_EQ(WhyNot(use), proto::Error::E_INVEN_LACK_ITEM);
        // The same count goes through without the flag, so the flag alone made the shortage an
        // error.
        use.UseOnlyInPossession = false;
        EXPECT_TRUE(Does(use));
    }
    const auto gold = [this] { return Assets()[static_cast<std::int64_t>(EnumResourcePoint::Gold)]; };
    // Read after the loop, so that what the loop spent isn't taken for a fall.
    const std::int64_t before = gold();
    DidOnce(request::GS_INVEN_USE_RESOURCE_REQ{
        .ItemID = ObjID(EnumCategory::Item, 59'301, 1), .Count = 1, .UseOnlyInPossession = true});
    Come();
    EXPECT_LT(gold(), before) << "what he bought earlier he keeps";
}

TEST_F(GameRulesOfItems, KeepWhatAParcelHolds) {
    const ObjID parcel(EnumCategory::Package, 960'501);
    // Each number is the change that opening brings: the parcel itself goes, its contents are
    // added to what he held.
    const std::pair<ObjID, int> kThings[] = {{parcel, -1},
                                             {{EnumCategory::Item, 201}, 2},
                                             {{EnumCategory::Item, 935'001}, 10},
                                             {{EnumCategory::Item, 935'003}, 3}};
    std::vector<std::int64_t> before;
    for (const auto& [thing, count] : kThings) before.push_back(Held(thing));
    ASSERT_TRUE(Does(request::GS_INVEN_USE_PACKAGE_REQ{.ItemID = parcel, .Count = 1}));
    for (const bool isBack : {false, true}) {
        if (isBack) Come();
        for (std::size_t i = 0; i < std::size(kThings); ++i)
            EXPECT_EQ(Held(kThings[i].first), before[i] + kThings[i].second) << kThings[i].first.KIND() << isBack;
    }
}

}  // namespace
}  // namespace game
