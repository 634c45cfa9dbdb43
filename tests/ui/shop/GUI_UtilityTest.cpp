/*
 * Checks GUI_Utility's static helpers apart from any shop window: putting a select mark on a
 * widget, opening the list of what a package holds, and turning an ObjID into a name, an amount or
 * a sprite name. Each test first loads small tables written as text, so the rows decide the
 * outcome. A row that isn't there or an empty cell has to end in an empty string or in no popup.
 */
#include "data/tables/CLIENT_EFFECT_UI_INFO.h"
#include "data/tables/CLIENT_RESOURCE_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "data/tables/COMMON_PACKAGE_INFO.h"
#include "engine/Animator.h"
#include "engine/Named.h"
#include "tools/TableWriter.h"
#include "ui/GuiFixture.h"
#include "ui/shop/GUI_Utility.h"

namespace game {
namespace {

// An empty Animator subclass is enough here: its name serves as the AssetName that the effect
// table gives for the mark.
struct TestNudge : Animator {};
const Named<TestNudge> s_nudge;

using Openers = GuiFixture;

TEST_F(Openers, MarkAWidgetOnce) {
    LoadSample<CLIENT_EFFECT_UI_INFO>("[TABLE]\nEffectKey AssetName\nFX_UI_SELECT_GUID TestNudge");
    auto& button = *new SceneObject("button");
    GUI_Utility::CloseSelectNudge(&button);
    GUI_Utility::OpenSelectNudge(&button);
    // The second call has to find the first mark, so the button keeps one child and not two.
    GUI_Utility::OpenSelectNudge(&button);
    EXPECT_EQ(button.children().size(), 1u);
    GUI_Utility::CloseSelectNudge(&button);
    step();
    EXPECT_TRUE(button.children().empty());
}

TEST_F(Openers, ListOnlyPackagesThatHaveAList) {
    LoadSample<COMMON_PACKAGE_INFO>("[TABLE]\nKIND Name RewardPreviewType\n1 Secret 0\n2 Chest 1");
    const auto opened = [&](const ObjID& id) {
        GUI_Utility::OpenPackageItemList(id);
        const bool isOpened = scene->IsDisplayOpened("GUI_ItemListBasicPopup");
        // Closed after each probe, or the popup of one ID would be taken for that of the next.
        scene->CloseDisplay("GUI_ItemListBasicPopup");
        return isOpened;
    };
    EXPECT_FALSE(opened(ObjID(EnumCategory::Package, 1)));
    EXPECT_TRUE(opened(ObjID(EnumCategory::Package, 2)));
    // The same number as the package that opens, so only the category can make the difference.
    EXPECT_FALSE(opened(ObjID(EnumCategory::Item, 2)));
}

TEST_F(Openers, NameContents) {
    LoadSample<CLIENT_RESOURCE_INFO>("[TABLE]\nKIND Name NameDesc\n1 Food \"To eat\"");
    LoadSample<COMMON_ITEM_INFO>(
        "[TABLE]\nKIND Name Type Properties\n3 Sack RESOURCE (Resource.1:500)\n4 Bag RESOURCE -");
    const auto food = ObjID::MakeContentID(EnumCategory::Resource, EnumResourcePoint::Food);
    const auto sack = ObjID::MakeContentID(EnumCategory::Item, 3);
    EXPECT_EQ(GUI_Utility::GetItemName(food) + GUI_Utility::GetItemNameDesc(food), "FoodTo eat");
    EXPECT_EQ(GUI_Utility::GetItemName(sack) + GUI_Utility::GetItemPointCout(sack), "Sack500");
    // sack + 1 is item 4, the Bag, whose Properties cell holds no amount.
    EXPECT_EQ(GUI_Utility::GetItemPointCout(sack + 1), "");
    EXPECT_EQ(GUI_Utility::GetItemName(ObjID::MakeContentID(EnumCategory::Building, 1)), "");
    EXPECT_EQ(GUI_Utility::GetItemSpriteName(ObjID::MakeContentID(EnumCategory::Gem, 0)), "Item_icon_Diamond_01");
}

}  // namespace
}  // namespace game
