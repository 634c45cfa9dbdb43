/*
 * Checks the popups about builders: finishing work for gold, keeping a hired builder longer, and
 * hiring one for a time or for good. Running upgrades and hired builders both reach the game as
 * timed tasks, which differ in target and acceleration and are fed in by Work. Opening gives null
 * when a popup has nothing to offer, so the tests set up tasks and gold first, then open and
 * click. Tests that change the package shop or the country undo this at their end.
 */
#include "core/time/GameTimer.h"
#include "data/tables/CLIENT_SHOP_PACKAGE_INFO.h"
#include "data/tables/COMMON_BUFF_INFO.h"
#include "data/tables/COMMON_BUILDING_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "model/Holdings.h"
#include "model/buffs/CUserBuffManager.h"
#include "net/answer/INFO_TIMEDTASK.h"
#include "net/proto/GS_BUILDING.h"
#include "net/proto/GS_INVEN.h"
#include "net/proto/GS_TIMEDTASK.h"
#include "platform/sdk/ZQCorvaneSettings.h"
#include "platform/shop/PaymentManager.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/base/GUI_BuildingUpgradeWindow.h"
#include "ui/base/GUI_ConstructionOverTimePopup.h"
#include "ui/base/GUI_ConstructionSlotNewPopup.h"
#include "ui/base/GUI_ConstructionSlotPopup.h"
#include "ui/base/GUI_ConstructionStatusPopup.h"
#include "ui/shop/GUI_BoxPackagePopup.h"
#include "ui/shop/GUI_PurchaseConfirmationPopup.h"

namespace game {
namespace {

struct Builders : GameFixture {  // an hour of a hired builder costs 100 gold, and an hour of work 60
    // Item 9 is the longer stay: Buff.0 with 3600 seconds for 100 of resource 5, which is gold.
    // Item 10 belongs to group 90 and stands for the hired builder in the tasks below.
    Builders() {
        LoadSample<COMMON_CONST_INFO>(
            "[CONST]\nTIME_VALUE_PER_GOLD 60\nOPEN_GOLD_POPUP_USE_VALUE 999\nCONSTRUCT_SLOT_OVER_TIME_KIND 9");
        LoadSample<COMMON_BUILDING_INFO>(R"(
            [TABLE]
            KIND  Level  TimeUpgrade
            202   1      0
            202   2      7200
            [DEFAULT]
            KIND  Name  MaxLevel
            2     Lab   9
            202   Inn   3)");
        LoadSample<COMMON_ITEM_INFO>(R"(
            [TABLE]
            KIND  Group  Properties       Consumptions
            9     0      (Buff.0:3600)    (Resource.5:100)
            10    90     -                -)");
        Build(eBuildingKind::INN, 1);
        Build(eBuildingKind::LAB, 3);
    }
    static void Work(int id, const ObjID& target, EnumAcceleration kind, int milliseconds) {
        const auto now = GameTimer::Now().count();
        Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.TimedTask = {{.TaskUID = id,
                                                                .GameObjID = target,
                                                                .BeginTime = now - 60'000,
                                                                .EndTime = now + milliseconds,
                                                                .Acceleration = static_cast<std::int16_t>(kind)}}});
    }
    static void Upgrade(int id, eBuildingKind kind, int minutes) {
        // The 900 ms keep the work just under full minutes: 10 minutes become 599.1 seconds, at 60
        // seconds for a gold a little less than 10, which the popup shows as 10.
        Work(id, ObjID(EnumCategory::Building, kind, kind), EnumAcceleration::Upgrade, minutes * 60'000 - 900);
    }
};

TEST_F(Builders, AreFreedForGold) {
    Give(EnumResourcePoint::Gold, 20);
    Upgrade(1, eBuildingKind::LAB, 10);
    EXPECT_FALSE(Open<GUI_ConstructionStatusPopup>());  // a builder is free
    Upgrade(2, eBuildingKind::INN, 30);
    auto& popup = *Open<GUI_ConstructionStatusPopup>();
    EXPECT_EQ(popup.m_infoBuilding[0].lblCompleteCost->text, "10");
    EXPECT_EQ(popup.m_infoBuilding[1].lblCompleteCost->text, "30");
    popup.m_infoBuilding[1].btnComplete->click();  // the player hasn't enough gold
    EXPECT_TRUE(HasAskedNothing());
    popup.m_infoBuilding[0].btnComplete->click();
    popup.m_infoBuilding[0].btnComplete->click();
    EXPECT_EQ(Asked<proto::GS_TIMEDTASK_FINISH_REQ>()->TaskUID(), 1);
    step();
    EXPECT_FALSE(popup.IsOpened());
}

TEST_F(Builders, StayLongerForGold) {
    Give(EnumResourcePoint::Gold, 150);
    // The hired builder stays 1,800.9 seconds. Work of 1,200 fits in; work of 7,200 lacks 5,399.1,
    // which at 100 gold for 3,600 is 149.98 and shows as 150, all the gold there is. Without the
    // 900 ms, any time passing in the test would push the gap past 5,400 seconds.
    Work(3, ObjID(EnumCategory::Item, 10), EnumAcceleration::ItemBuff, 30 * 60'000 + 900);
    Open<GUI_BuildingUpgradeWindow>({.buildingPosition = 202});
    EXPECT_FALSE(Open<GUI_ConstructionOverTimePopup>({202, 1200}));  // the hired builder stays long enough
    auto& popup = *Open<GUI_ConstructionOverTimePopup>({202, 7200});
    EXPECT_EQ(popup.lbl_Cost->text, "150");
    popup.btn_Use->click();
    EXPECT_TRUE(Asked<proto::GS_BUILDING_UPGRADE_REQ>()->AcceptToUseGold());
}

TEST_F(Builders, AreSoldWhereTheyLack) {
    LoadSample<CLIENT_SHOP_PACKAGE_INFO>("[TABLE]\nKIND PackageKinds\n200 55");
    // The package shop outlives a test, so it is emptied before use and again at the end.
    PaymentManager::PackageShop().AllClear();
    ServerShopPackageInfoEx row;
    row.CASHPACK_KIND = 55;
    PaymentManager::PackageShop().Add({.row = row});
    Work(3, ObjID(EnumCategory::Item, 10), EnumAcceleration::ItemBuff, 30 * 60'000);
    Open<GUI_BuildingUpgradeWindow>({.buildingPosition = 202});
    // In this country a product is shown before it is bought.
    const std::string country = std::exchange(ZQCorvaneSettings::MCC, "450");
    auto& popup = *Open<GUI_ConstructionOverTimePopup>({202, 7200});
    popup.btn_InAppInfo->click();
    step();
    EXPECT_TRUE(Opened<GUI_BoxPackagePopup>());
    EXPECT_TRUE(popup.IsOpened());
    // The checks above are EXPECT, which goes on after a failure; an ASSERT would leave the test
    // before the country is restored.
    ZQCorvaneSettings::MCC = country;
    PaymentManager::PackageShop().AllClear();
}

TEST_F(Builders, AreHiredForAWhileOrForGood) {
    LoadSample<COMMON_CONST_INFO>(R"(
        [CONST]
        CONSTRUCTION_SLOT_ITEM_01         10
        CONSTRUCTION_SLOT_PERMENANT_KIND  55
        CAPACITY_TASK_BUILDING_MAX        2)");
    LoadSample<COMMON_ITEM_INFO>(R"(
        [TABLE]
        KIND  Type  Group  AcceptToUseWhenEmpty  Consumptions
        10    BUFF  90     true                  (Resource.5:100))");
    ServerShopPackageInfoEx row;
    row.CASHPACK_KIND = 55;
    PaymentManager::PackageShop().AllClear();
    PaymentManager::PackageShop().Add({.row = row});
    // One gold below the price of item 10, so the first attempt to buy leads to the shop box.
    Give(EnumResourcePoint::Gold, 99);

    const Ref offer = GUI_ConstructionSlotNewPopup::OpenUI();
    EXPECT_FALSE(GUI_ConstructionSlotNewPopup::OpenUI()) << "it is open";
    step();
    offer->btn_Gold->click();
    step();
    EXPECT_FALSE(offer->IsOpened());
    const auto popup = Opened<GUI_ConstructionSlotPopup>();
    const auto buy = [&] { popup->sheetItem->GetSheetBlockHandler<ItemUseRow>(0)->btn_buy->click(); };
    buy();
    EXPECT_EQ(Box(), "COMMON_UI_POPUP_MOVE_GOLD_SHOP");
    // The last button turns the shop down, so the slot popup is still there for another try.
    Press(Buttons().back());
    // Give sets the amount and doesn't add to it; 100 is exactly the price.
    Give(EnumResourcePoint::Gold, 100);
    step();
    buy();
    step();
    Opened<GUI_PurchaseConfirmationPopup>()->btn_Buy->click();
    EXPECT_EQ(Asked<proto::GS_INVEN_USE_BUFF_REQ>()->ItemKIND(), 10);
    EXPECT_TRUE(popup->IsOpened());
    LoadSample<COMMON_BUFF_INFO>(R"(
        [TABLE]
        KIND  Type     Recipient  BuffTarget  Properties
        1     Passive  Own        (Building)  (CapacityTask.101:ADD:2))");
    // The buff adds 2 to the capacity and the task below makes item 10 active, so the maximum of 2
    // is reached and the popup closes by itself within two frames.
    User::CUserBuffManager().Grant({eBuffContributor::VIP}, std::vector{ObjID(EnumCategory::Buff, 1)});
    Work(3, ObjID(EnumCategory::Item, 10), EnumAcceleration::ItemBuff, 30 * 60'000);
    step(), step();
    EXPECT_FALSE(popup->IsOpened()) << "he has as many as he can";

    // Marked as bought, the permanent builder is no longer offered, though the package is still in
    // the shop.
    PaymentManager::PackageShop().GetbyKind(55)->bBuyItem = true;
    EXPECT_FALSE(GUI_ConstructionSlotNewPopup::OpenUI()) << "he has him";
    PaymentManager::PackageShop().AllClear();
}

}  // namespace
}  // namespace game
