// Tests things in the bag, played with the whole client.
#include "app/SmallWorld.h"
#include "core/Enums.h"
#include "core/Windows.h"
#include "handlers/Receive.h"
#include "model/User.h"
#include "model/base/LabContainer.h"
#include "model/buffs/BuffContents.h"
#include "model/buffs/CUserBuffManager.h"
#include "model/field/Field.h"
#include "model/player/CShieldHelper.h"
#include "model/player/ItemUse.h"
#include "model/player/ShieldLogContainer.h"
#include "net/answer/GS_BASE.h"
#include "net/answer/GS_INVEN.h"
#include "peer/battles/BattleStandIn.h"
#include "requests/Items.h"
#include "ui/items/GUI_EquipFilterPopup.h"
#include "ui/system/GUIScene.h"

namespace game {
namespace {

// Plays with the things in the bag: using, buying, wearing and selling them. A test touches the
// bag's labels or calls Util::UseItem(), then waits for the effect in the model, such as a buff, a
// shield or an amount. Several use an item that needs to be confirmed, and check that the warning
// or refusal comes before anything is lost. Where the server's part would take too long to play,
// an answer is handed to the client with Receive().
struct SmallWorldOfItems : SmallWorld {};

TEST_F(SmallWorldOfItems, TellsWhatCoffeeBrings) {
    constexpr auto kPoints = EnumResourcePoint::CommanderHaviorPoint;
    constexpr std::int64_t kCoffee = 959'804;
    for (const char* const touch : {"Bag", "Down the list", "Coffee", "Use"}) ASSERT_TRUE(Touch(touch)) << seen;
    EXPECT_TRUE(Shows("Action points +10")) << seen;
    const std::int64_t before = AmountOf(kPoints);
    SendHandle::SendGS_INVEN_USE_RESOURCE_REQ(ObjID(EnumCategory::Item, kCoffee), 2, false);
    // Two cups at 10 points each make 20. At least that much is asked for, not exactly that much.
    EXPECT_TRUE(Until([&] { return AmountOf(kPoints) >= before + 20; })) << "he buys two more";
}

// Uses three things with different effects, a buff, a lesson and a shield, and looks at all of
// them again after he comes back.
TEST_F(SmallWorldOfItems, LetsThingsFromTheBagWork) {
    constexpr int kCry = 958'500, kTruce = 958'502, kManual = 958'503;
    // Both are noted before anything is used, since the later checks compare with them.
    const std::int64_t cries = CountOf(kCry), gold = AmountOf(EnumResourcePoint::Gold);
    const auto isAngry = [] { return Util::GetTimedTaskBuff(EnumItemBuffGroup::UnitAttack) != nullptr; };
    Util::UseItem(kCry);
    ASSERT_TRUE(Until(isAngry)) << seen;
    EXPECT_EQ(CountOf(kCry), cries - 1);
    Util::UseItem(kManual);
    ASSERT_TRUE(Until([] { return User::LabContainer().IsLearned(kManual); })) << seen;
    Util::UseItem(kTruce);
    // The truce has a price of its own, so UseItem() only asks, and this touch agrees to it.
    ASSERT_TRUE(Touch("Use")) << "the prisoners go free" << seen;
    ASSERT_TRUE(Until([] { return CShieldHelper::GetShield() != nullptr; })) << seen;
    EXPECT_EQ(AmountOf(EnumResourcePoint::Gold), gold) << "they were his";
    ComeBack();
    EXPECT_TRUE(isAngry());
    EXPECT_TRUE(User::LabContainer().IsLearned(kManual));
    EXPECT_TRUE(CShieldHelper::GetShield());
    // Counted again after coming back, so that the item is neither returned nor taken twice.
    EXPECT_EQ(CountOf(kCry), cries - 1);
    ASSERT_TRUE(Touch("To the field") && Touch("Nora") && Touch("Attack")) << seen;
    EXPECT_TRUE(Shows("This ends your shield")) << seen;
}

TEST_F(SmallWorldOfItems, GrantsWhatItsEquipmentPromises) {
    // Tells whether the buffs that hold for one target in battle include the given kind. It asks
    // the manager anew at each call, as the answer changes with what is worn.
    const auto grants = [](std::int64_t buff) {
        const auto buffs =
            User::CUserBuffManager().GetBuffs({.target = ObjID::MakeContentID(EnumCategory::Battle, 1006)});
        return std::ranges::find(buffs, buff, &IQDTBuff::GetKIND) != buffs.end();
    };
    for (const char* const touch : {"Commander", "Equipment", "Tier 1 Sentry Boots"}) {
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    }
    EXPECT_TRUE(Shows("Attack of soldiers +10%")) << seen;
    // Owning the boots is not enough. This shows that the buff comes from putting them on.
    EXPECT_FALSE(grants(935'114));
    ASSERT_TRUE(Touch("Put on") && Until([&] { return grants(935'114); })) << seen;
    ASSERT_TRUE(Touch("Tier 1 Sentry Boots | Legendary") && Touch("Awaken it")) << seen;
    EXPECT_TRUE(Shows("now +10% | then +13%")) << seen;
    for (int attempt = 0; attempt < 2; ++attempt) ASSERT_TRUE(Touch("Awaken it") && Touch("Faster") && Touch("Back"));
    EXPECT_TRUE(Shows("now +13%")) << seen;
    // Awakening replaces the buff, it does not add one. With both in force the boots would bring
    // more than the +13% they promise.
    EXPECT_TRUE(grants(935'141) && !grants(935'114));
}

TEST_F(SmallWorldOfItems, PaysForEquipmentWhatItPromises) {
    for (const char* const touch : {"Bag", "Equipment", "Tier 1 Sentry Boots", "Sell"}) {
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    }
    // The 7 offered here must be the 7 that arrive, so the offer and the payment are compared as
    // text.
    ASSERT_TRUE(Shows("Steel | 7") && Touch("Sell")) << seen;
    EXPECT_TRUE(Shows("For your bag: Steel 7")) << seen;
}

TEST_F(SmallWorldOfItems, SellsEachKindOfSupplies) {
    using enum EnumResourcePoint;
    // One row for each kind of supplies: what it fills, the item, its price in gold and what one
    // item brings. The first row trades 15 gold for 1'000 food.
    const struct {
        EnumResourcePoint resource;
        int item, price, amount;
    } cases[] = {{Food, 59301, 15, 1'000}, {Iron, 59302, 15, 500}, {Dollar, 59303, 15, 500}, {Oil, 59305, 150, 5'000}};
    for (const auto& c : cases) {
        // Taken anew for each row, because every purchase before it has lowered the gold.
        const std::int64_t held = AmountOf(c.resource), gold = AmountOf(Gold);
        SendHandle::SendGS_INVEN_USE_RESOURCE_REQ(ObjID(EnumCategory::Item, c.item), 1, false);
        // Only the resource is awaited. The gold must have gone down with the same answer, as it
        // is compared right away.
        ASSERT_TRUE(Until([&] { return AmountOf(c.resource) > held; })) << c.item;
        EXPECT_EQ(AmountOf(Gold), gold - c.price);
        EXPECT_EQ(AmountOf(c.resource), held + c.amount);
    }
}

TEST_F(SmallWorldOfItems, HiresNobodyForADayWhileABuilderStaysLonger) {
    constexpr int kForADay = 959'808, kForAWeek = 959'809;
    // The longer one goes first. A builder for a day would add nothing to it, so using that item
    // must be refused with a reason.
    Util::UseItem(kForAWeek);
    ASSERT_TRUE(Until([] { return Util::GetTimedTaskBuff(EnumItemBuffGroup::ConstructSlot) != nullptr; })) << seen;
    Util::UseItem(kForADay);
    EXPECT_TRUE(Shows("What works now lasts longer")) << seen;
    Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.LV = 1, .Labs = {{.KIND = 39'010, .LV = 1}}});  // a builder for good
    Util::UseItem(kForADay);
    // The same item is refused for another reason now, since a builder who stays for good counts
    // before one who is hired for a week.
    EXPECT_TRUE(Shows("This works for you already")) << seen;
}

TEST_F(SmallWorldOfItems, AsksOnceMoreBeforeALookIsUsedThatHeHas) {
    constexpr int kPalace = 946'001;
    // He gets two of the item, and the same answer says that he already has the look that goes
    // with it. Without that second part the item would be used with no further question.
    const std::vector<answer::INFO_ITEM> two{{.ItemID = ObjID(EnumCategory::Item, kPalace, kPalace), .Count = 2}};
    Receive(answer::GS_INVEN_USE_CUSTOMIZING_ACK{.Item = two, .Customizing = {{.KIND = 46'001}}});
    for (const char* const touch : {"Bag", "Down the list", "Palace", "Use"})
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    EXPECT_TRUE(Shows("You have this look already. Touch it once more if you want that.")) << seen;
}

// The map is open before the shield is raised, so the client has to learn of the shield while he
// looks at it. In the test with the truce above, he goes to the field only afterwards.
TEST_F(SmallWorldOfItems, WarnsOfTheShieldThatWasRaisedOnTheMap) {
    constexpr int kTruce = 958'502;
    ASSERT_TRUE(Touch("To the field map") && Shows("Nora")) << seen;
    Util::UseItem(kTruce);
    ASSERT_TRUE(Touch("Use")) << seen;
    EXPECT_TRUE(Until([] { return Field::IsProtectedByShield(User::Instance().IsleObjID); })) << seen;
    ASSERT_TRUE(Touch("Nora") && Touch("Attack")) << seen;
    EXPECT_TRUE(Shows("This ends your shield")) << seen;
}

TEST_F(SmallWorldOfItems, TellsWhichEquipmentHeWantsToSee) {
    // Opened directly, without the way through the bag. The empty function stands in for whoever
    // would want to know the choice.
    Open<GUI_EquipFilterPopup>({.onClosed = [](bool) {}});
    ASSERT_TRUE(Touch("Common")) << seen;
    EXPECT_TRUE(Shows("Common (chosen)")) << seen;
}

TEST_F(SmallWorldOfItems, KeepsALogOfShields) {
    ASSERT_TRUE(Touch("HEAD_QUARTER") && Touch("Buffs") && Touch("Use") && Touch("Use")) << seen;
    EXPECT_TRUE(Shows("since 2")) << seen;
    ComeBack();
    // One shield makes one entry, and it is still one after he comes back.
    EXPECT_EQ(User::ShieldLogContainer().Repository().size(), 1u);
}

TEST_F(SmallWorldOfItems, UsesNothingElseForWhoTouchesAgainWhatIsUsedUp) {
    for (const char* const touch : {"Bag", "Barrel of oil", "Use"}) ASSERT_TRUE(Touch(touch)) << touch << seen;
    ASSERT_TRUE(Shows("Oil +6,000")) << seen;
    Wait(5);  // long enough to read what the bag has chosen next
    // The barrel is used up and the bag has chosen another thing by itself. Press() repeats the
    // touch without looking, and that first touch must only be answered with a warning. The second
    // one, below, is meant and goes through.
    terminal->Press("Use");
    EXPECT_TRUE(Shows("is about the next thing.")) << seen;
    ASSERT_TRUE(Touch("Use") && Shows("Zoom in")) << "he wants to" << seen;
}

}  // namespace
}  // namespace game
