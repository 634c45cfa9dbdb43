// The window for a player who can't pay for something: how much is lacking, what makes up for it, and the way back.
#include "data/tables/CLIENT_RESOURCE_CHARGE_INFO.h"
#include "data/tables/COMMON_BUFF_INFO.h"
#include "data/tables/COMMON_BUILDING_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "data/tables/COMMON_LAB_INFO.h"
#include "data/tables/COMMON_UNIT_SOLDIER_INFO.h"
#include "model/Holdings.h"
#include "model/buffs/CUserBuffManager.h"
#include "model/player/ResourceNeeds.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/controls/ResourceLack.h"
#include "ui/items/GUI_InventoryWindow.h"
#include "ui/items/GUI_ItemUsePopup.h"
#include "ui/items/GUI_ItemUseWindow.h"
#include "ui/messages/GUI_NoticePopup.h"

namespace game {
namespace {

using Window = GUI_ItemUseWindow;
using enum EnumResourcePoint;

// The Inn at level 1 needs 500 food and 70 oil for level 2. With 380 and 70 in hand the player
// lacks 120 food and has exactly enough oil, which the tests below build on.
struct ItemUseWindow : GameFixture {
    ItemUseWindow() {
        LoadSample<COMMON_BUILDING_INFO>(R"(
            [TABLE]
            KIND  Level  SubLevel  Food  Oil
            202   1      0         100   0
            202   2      0         500   70
            [DEFAULT]
            KIND  MaxLevel
            202   2
            [CONST]
            DEFAULT_SUBLEVEL  0)");
        LoadSample<COMMON_ITEM_INFO>(R"(
            [TABLE]
            KIND  Type      Name    Properties       Consumptions
            1     RESOURCE  Bread   (Resource.1:50)  (Resource.5:10)
            2     RESOURCE  Cake    (Resource.1:90)  (Resource.5:20)
            3     RESOURCE  Barrel  (Resource.2:50)  (Resource.5:10))");
        // ShowType true lists an item even if the player has none, false once he owns some: Bread
        // shows from the start, Cake after he gets 5.
        LoadSample<CLIENT_RESOURCE_CHARGE_INFO>("[TABLE]\nTabGroup ItemList ShowType\n1 1 true\n1 2 false\n2 3 true");
        Give(Food, 380);
        Give(Oil, 70);
        Give(Gold, 10);
    }
    std::string Names() const {
        std::string names;
        for (int row = 0; row < Opened<Window>()->m_Sheet->ItemCount(); ++row) {
            names += Opened<Window>()->m_Sheet->GetSheetBlockHandler<Window::Block>(row)->lbl_Title->text + " ";
        }
        return names;
    }
    static constexpr ObjID kInn{EnumCategory::Building, eBuildingKind::INN, 1};
};

// A building asks for the price of the next level, but at MaxLevel, where there is no next one,
// for its own; both give 500 and 70 here. A resource asks for its amount times the count, 40 * 3 =
// 120. An unknown kind needs 0 and is no error.
TEST_F(ItemUseWindow, KnowsWhatAThingTakes) {
    const struct {
        const char* name;
        ObjID thing;
        std::int64_t food, oil;
    } cases[] = {
        {"the next level", kInn, 500, 70},
        {"the last one's own price", kInn.ModValue1(2), 500, 70},
        {"so much food", ObjID(EnumCategory::Resource, Food, 40), 40, 0},
        {"three times as much", ObjID(EnumCategory::Resource, Food, 40, 3), 120, 0},
        {"nothing known", ObjID(EnumCategory::Building, 999, 1), 0, 0},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        auto needs = Util::ResourceNeeds(c.thing);
        EXPECT_EQ(needs[Food], c.food);
        EXPECT_EQ(needs[Oil], c.oil);
    }
}

// A DIS value of 8000 leaves 80 percent: research falls from 1000 to 800. For units the fraction
// is kept until the count is applied, 4 * 0.8 * 10 = 32; rounding 3.2 down first would give 30.
TEST_F(ItemUseWindow, KnowsTheDiscountsOfResearchAndUnits) {
    LoadSample<COMMON_BUFF_INFO>(R"(
        [TABLE]
        KIND  Type     Recipient  BuffTarget  Properties
        1     Passive  Own        (Building)  (ConsumeResource.203:DIS:8000)
        2     Passive  Own        (Unit)      (ConsumeResourceProduct.1006:DIS:8000))");
    LoadSample<COMMON_LAB_INFO>("[TABLE]\nKIND LV Consumptions\n1 1 (Resource.1:1000)");
    LoadSample<COMMON_UNIT_SOLDIER_INFO>("[TABLE]\nKIND Tier Consumptions\n1 1 (Resource.1:4)");
    User::CUserBuffManager().Grant({eBuffContributor::VIP},
                                   std::vector{ObjID(EnumCategory::Buff, 1), ObjID(EnumCategory::Buff, 2)});
    EXPECT_EQ(Util::ResourceNeeds({EnumCategory::Lab, 1, 1})[Food], 800);
    EXPECT_EQ(Util::ResourceNeeds({EnumCategory::Soldier, 1, 1, 10})[Food], 32) << "ten for 3.2 each";
}

TEST_F(ItemUseWindow, LeadsFromALackToItsItemsAndBack) {
    // The last argument lists the windows, with their parameters, that going back opens again. The
    // lack isn't passed in but follows from the next level of the Inn.
    Util::GotoResourceRequirement(
        Food, kInn, {{"GUI_InventoryWindow", {}}, {"GUI_NoticePopup", GUI_NoticePopup::PARAM{"Inn", "Upgrade"}}});
    step();
    const Window& window = *Opened<Window>();
    EXPECT_EQ(Names(), "Bread ") << "of the others only what he has";
    // Index 0 stands for food, 1 for oil. 70 oil against a need of 70 is enough, so it isn't
    // marked.
    EXPECT_TRUE(window.goNotEnough[0]->active());
    EXPECT_FALSE(window.goNotEnough[1]->active());
    EXPECT_TRUE(window.m_Root_SpriteType_2->active()) << "so much of what he needs";

    Give(ObjID(EnumCategory::Item, 2, 9), 5);
    step();
    ASSERT_EQ(Names(), "Bread Cake ");
    // Row 1 is Cake at 90 food. 120 / 90 is rounded up, so the popup starts with 2 of the 5 owned.
    window.m_Sheet->GetSheetBlockHandler<Window::Block>(1)->btn_UseContinue->click();
    step();
    EXPECT_EQ(Opened<GUI_ItemUsePopup>()->m_lbl_Count->text, "2 / 5") << "for the 120 that he lacks";
    scene->CloseDisplay<GUI_ItemUsePopup>();
    // The window follows the holdings while it is open: at 500 food the mark goes without opening
    // it anew.
    Give(Food, 500);
    step();
    EXPECT_FALSE(window.goNotEnough[0]->active());

    Opened<Window>()->OnGoBackFromTitleMenu();
    step();
    EXPECT_FALSE(scene->IsDisplayOpened<Window>());
    EXPECT_TRUE(scene->IsDisplayOpened<GUI_InventoryWindow>() && scene->IsDisplayOpened<GUI_NoticePopup>());
}

// An empty requirement leaves no amount to compare, so the resource asked for is marked although
// he holds 70 oil. Sprite type 1 goes with that, type 2 with a known amount.
TEST_F(ItemUseWindow, MarksWhatHeLacksThoughNobodySaysHowMuch) {
    Util::GotoResourceRequirement(Oil, {}, {{"GUI_NoticePopup", GUI_NoticePopup::PARAM{"Heal", "Heal"}}});
    step();
    const Window& window = *Opened<Window>();
    EXPECT_TRUE(window.goNotEnough[1]->active());
    EXPECT_FALSE(window.goNotEnough[0]->active());
    EXPECT_TRUE(window.m_Root_SpriteType_1->active());
    const ObjID oil(EnumCategory::Resource, Oil);
    // The tab is food but the requirement names oil, so food must not be marked.
    Open<Window>({.eOpenType = Window::OpenType::RESOURCE_LACK, .eTabCategory = Food, .requirement = oil});
    EXPECT_FALSE(window.goNotEnough[0]->active()) << "back from the shop, to which he went from another tab";
}

}  // namespace
}  // namespace game
