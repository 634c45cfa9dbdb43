/*
 * These tests follow a building of the player's base through taps, menus, windows, upgrades,
 * unlocking and the notices that float above it. Stand puts the building into the scene, Own and
 * Build deliver the player's record of it, and Busy starts or ends a timed task on it. The results
 * are read from the menu, from open displays, from effects and from the requests sent to the
 * server. Most changes need a step or some time before they show, so the order of these calls and
 * the waiting between them are part of each test.
 */
#include "TerritoryFixture.h"
#include "events/jobs/TerritoryJobs.h"
#include "model/missions/UnitMissionContainer.h"
#include "net/proto/GS_BUILDING.h"
#include "net/proto/GS_TIMEDTASK.h"
#include "platform/servers/S3URL.h"
#include "ui/base/GUI_BuildingDetailWindow.h"
#include "ui/base/GUI_BuildingUpgradeWindow.h"
#include "ui/hud/GUI_HUDNoticeIcon.h"
#include "ui/hud/GUI_HUDTerritoryNamePlate.h"
#include "ui/hud/GUI_HUDTimedTaskNotice.h"
#include "ui/hud/GUI_HUDTimedTaskPlate.h"
#include "ui/hud/GUI_HUDVIPAssignIcon.h"

namespace game {
namespace {
using enum eBuildingKind;
using enum eWorldObjectOrder;
using Menu = std::vector<eWorldObjectOrder>;

TEST_F(TerritoryFixture, ATapOffersWhatTheBuildingCanDoNow) {
    struct Case {
        eBuildingKind kind;
        Menu idle, upgrading;
    };
    // The idle menus are compared in the order shown, while those during an upgrade are sorted
    // first and must be written here in the order of the enum. An upgrade swaps UpgradeBuilding
    // for WorkAcceleration, and the radar base also loses its search. The bar has no upgrade to
    // offer when idle.
    const Case cases[] = {
        {BARRACK,
         {BuildingInformation, UpgradeBuilding, ProductSoldier},
         {BuildingInformation, WorkAcceleration, ProductSoldier}},
        {BAR, {BuildingInformation, ProductHero}, {BuildingInformation, WorkAcceleration, ProductHero}},
        {RADARBASE, {BuildingInformation, UpgradeBuilding, RaderSearch}, {BuildingInformation, WorkAcceleration}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(EnumText(c.kind));
        BuildingCVTO& building = Stand(c.kind);
        EXPECT_EQ(MenuAfterTap(building), Menu());  // the player doesn't own the building yet
        Build(c.kind, 3);
        EXPECT_EQ(MenuAfterTap(building), c.idle);
        // The kind serves as the task's id, so the tasks of the three buildings, which are never
        // ended here, stay distinct.
        Busy(building.OID(), {.id = static_cast<std::int64_t>(c.kind)});
        auto upgrading = MenuAfterTap(building);
        std::ranges::sort(upgrading);
        EXPECT_EQ(upgrading, c.upgrading);
    }
}

TEST_F(TerritoryFixture, AnOpenMenuFollowsTheWork) {
    BuildingCVTO& barrack = Stand(BARRACK);
    Build(BARRACK, 3);
    Busy(barrack.OID(), {});
    barrack.object().send("OnClick");
    pass(2);
    ASSERT_TRUE(plates.FindObjectMenuDisplay(WorkAcceleration));
    // The menu is still open when the work ends, and its buttons must change in place without
    // another tap.
    Busy(barrack.OID(), {.ends = true});
    EXPECT_FALSE(plates.FindObjectMenuDisplay(WorkAcceleration));
    EXPECT_TRUE(plates.FindObjectMenuDisplay(UpgradeBuilding));
    plates.CloseTerritoryObjectMenu();
    Busy(barrack.OID(), {.id = 2});
    EXPECT_FALSE(plates.FindObjectMenuDisplay(BuildingInformation)) << "it opens by a tap alone";
    // This menu was opened with a list of its own, so the end of the work must leave it alone. The
    // menu opened by a tap, further up, did lose WorkAcceleration at the same moment.
    plates.OpenTerritoryObjectMenu(&barrack, {WorkAcceleration});  // as a tutorial does
    Busy(barrack.OID(), {.id = 2, .ends = true});
    EXPECT_TRUE(plates.FindObjectMenuDisplay(WorkAcceleration));
}

TEST_F(TerritoryFixture, AForgeOffersWeaponsInWhateverBuilding) {
    // The building is a barrack by kind but has the forge's component. The component decides the
    // product, so ProductMissile takes the place of ProductSoldier.
    BuildingCVTO& forge = Stand(BARRACK, "ForgeCVTO");
    Build(BARRACK, 3);
    EXPECT_EQ(MenuAfterTap(forge), (Menu{BuildingInformation, UpgradeBuilding, ProductMissile}));
}

TEST_F(TerritoryFixture, AnOrderFromTheMenuLeadsToItsWindow) {
    BuildingCVTO& barrack = Stand(BARRACK);
    Build(BARRACK, 3);
    const std::pair<eWorldObjectOrder, const char*> cases[] = {{BuildingInformation, "GUI_BuildingDetailWindow"},
                                                               {UpgradeBuilding, "GUI_BuildingUpgradeWindow"},
                                                               {ProductSoldier, "GUI_UnitProductWindow"}};
    for (const auto& [order, window] : cases) {
        SCOPED_TRACE(window);
        barrack.object().send("OnClick");
        pass(2);  // the view glides there first
        plates.FindObjectMenuDisplay(order)->GetOrderButton(order)->click();
        step();
        EXPECT_FALSE(plates.FindObjectMenuDisplay(order));
        ASSERT_TRUE(scene->IsDisplayOpened(window));
        // The window has to be closed and given time to go before the next round taps the same
        // building.
        scene->GetDisplay(window)->Close();
        pass(1);
    }
}

TEST_F(TerritoryFixture, ItsWindowsBringTheViewCloseAndBack) {
    using Cameras = GameCameraController;
    BuildingCVTO& barrack = Stand(BARRACK);
    Build(BARRACK, 3);
    Cameras::SetTargetZoom(60);
    pass(2);
    // Returns the zoom the camera aims for while the window is open, and checks on the way that
    // closing it restores 60. Each call thus leaves the camera ready for the next one.
    const auto closeUp = [&](const char* window, const Param& param) {
        GUIDisplayBase* const display = scene->OpenDisplay(window, param);
        pass(2);
        const float zoom = Cameras::Zoom().target;
        display->Close();
        pass(2);
        EXPECT_FLOAT_EQ(Cameras::Zoom().target, 60) << window;
        return zoom;
    };
    const GUI_BuildingUpgradeWindow::PARAM upgrade{.buildingPosition = static_cast<std::int32_t>(BARRACK)};
    const GUI_BuildingDetailWindow::PARAM details{.kind = BARRACK};
    EXPECT_FLOAT_EQ(closeUp("GUI_BuildingUpgradeWindow", upgrade), 60) << "without a mark it stays";
    EXPECT_FLOAT_EQ(closeUp("GUI_BuildingDetailWindow", details), Cameras::Zoom().max)
        << "or goes to the building's name";
    auto& mark = *new SceneObject("DM_Cam_Upgrade", &barrack.object());
    // The mark is 20 away from the point the camera looks at, and that distance becomes the zoom,
    // give or take 1. The same window left the zoom at 60 while the mark was missing.
    mark.setPosition(Cameras::GetTargetPos() + Vec3(0, 20, 0));
    EXPECT_NEAR(closeUp("GUI_BuildingUpgradeWindow", upgrade), 20, 1);
}

TEST_F(TerritoryFixture, ALockedBuildingIsPutUpOnceTheServerAgrees) {
    // The barrack is kind 200 and requires building 1, the headquarters, at level 5. The asset
    // names in its row come back below as children of DM_lock, and 77 as the effect on it.
    LoadSample<COMMON_BUILDING_INFO>(R"(
        [CONST]
        TERRITORY_UNLOCK_ROBOT_NAME1  robot1
        TERRITORY_UNLOCK_ROBOT_NAME2  robot2
        [DEFAULT]
        KIND  Requirements    UnlockBase  UnlockScaffolding  UnlockPrefab  UnlockEffect  Name
        1     -               -           -                  -             0             HQ
        200   (Building.1:5)  base        scaffolding        dummy         77            BARRACK
    )");
    OpenDistrict(1);
    BuildingCVTO& barrack = Stand(BARRACK);
    Own(BARRACK, eBuildingStatus::Locked);
    EXPECT_TRUE(barrack.DM_lock->find("base"));
    EXPECT_FALSE(barrack.Model->active());
    // With the requirement unmet, a tap explains what is missing instead of asking the server.
    // Leaving by the second button must start nothing, so no effect may appear.
    barrack.object().send("OnClick");
    step();
    ASSERT_TRUE(Opened<MessageBoxDisplay>());
    EXPECT_EQ(Buttons().size(), 2u);  // the way to the missing building, and the way out
    Press(Buttons()[1]);
    EXPECT_EQ(Effects(*barrack.DM_lock), "");

    // Meeting the requirement doesn't unlock the building by itself. It shows effect 77 as an
    // invitation, and the next tap sends the request.
    Build(HEAD_QUARTER, 5);
    step(), step();
    EXPECT_EQ(Effects(*barrack.DM_lock), "77");
    // This check is also the tap that sends the request looked for below, so it has to come first.
    // No menu opens, because the building is still locked.
    EXPECT_EQ(MenuAfterTap(barrack), Menu());
    const auto* const request = Asked<proto::GS_BUILDING_UNLOCK_REQ>();
    ASSERT_TRUE(request);
    EXPECT_EQ(ObjID(request->BuildingID()).KIND(), 200u);

    // The changed record is the server's consent and sets off the show. After 2 seconds the
    // scaffolding and the dummy stand beside the base, and after 6 they have all made way for the
    // model.
    Own(BARRACK, eBuildingStatus::Enable);
    pass(2);
    EXPECT_TRUE(barrack.DM_lock->find("scaffolding"));
    EXPECT_TRUE(barrack.DM_lock->find("dummy"));
    EXPECT_FALSE(barrack.DM_lock->find("base") == nullptr);
    pass(4);
    EXPECT_TRUE(barrack.DM_lock->children().empty());
    EXPECT_TRUE(barrack.Model->active());
    EXPECT_EQ(Effects(*barrack.DM_FX_Bottom), "11402");
    EXPECT_EQ(MenuAfterTap(barrack).size(), 3u);
}

TEST_F(TerritoryFixture, WhatWasLeftInTheMiddleOfItsShowStandsThereTheNextTime) {
    LoadSample<COMMON_BUILDING_INFO>("[DEFAULT]\nKIND  UnlockBase  UnlockScaffolding\n200   base        scaffolding");
    BuildingCVTO& barrack = Stand(BARRACK);
    // The show is set off by the change from Locked to Enable, so both records are needed, in this
    // order.
    Own(BARRACK, eBuildingStatus::Locked);
    Own(BARRACK, eBuildingStatus::Enable);
    pass(1.5);
    EXPECT_FALSE(barrack.Model->active());
    // Hiding the object cuts the show short at 1.5 seconds, with the model still hidden. Once
    // shown again, the building must jump to its finished state instead of resuming or staying
    // empty.
    barrack.object().setActive(false);
    step();
    barrack.object().setActive(true);
    barrack.Refresh();
    step();
    EXPECT_TRUE(barrack.Model->active());
    EXPECT_TRUE(barrack.DM_lock->children().empty());
}

TEST_F(TerritoryFixture, TheMostImportantNoticeFloatsOverABuilding) {
    BuildingCVTO& barrack = Stand(BARRACK);
    // Gives the notices over the barrack as one string in a fixed order, after waiting 0.4 seconds
    // for them to catch up. The local string hides the fixture's member of the same name, hence
    // this->plates.
    const auto shown = [&] {
        pass(0.4);
        std::string plates;
        if (this->plates.FindHUD<GUI_HUDTerritoryNamePlate>(&barrack)) plates += "name ";
        if (this->plates.FindHUD<GUI_HUDTimedTaskPlate>(&barrack)) plates += "construction ";
        if (this->plates.FindHUD<GUI_HUDTimedTaskNotice>(&barrack)) plates += "work ";
        if (this->plates.FindHUD<GUI_HUDVIPAssignIcon>(&barrack)) plates += "free ";
        const auto* const icon = this->plates.FindHUD<GUI_HUDNoticeIcon>(&barrack);
        return plates + (icon ? EnumText(icon->LastOrder()) : "");
    };
    EXPECT_EQ(shown(), "");
    // Builds the barrack's description with the given number of finished goods. None at all is a
    // valid answer too, and it takes the icon away again at the end.
    const auto goods = [](int count) {
        return ToBytes(answer::INFO_BUILDING_DESC_BARRACK{.Goods = std::vector<ObjID>(count, ObjID(1006, 3, 50))});
    };
    Own(BARRACK, eBuildingStatus::Enable);
    EXPECT_EQ(shown(), "name ");
    Busy(barrack.OID(), {.id = 1, .kind = EnumAcceleration::Product_Soldier});
    EXPECT_EQ(shown(), "name work ");
    // The soldiers' task is still running, but goods that can be collected matter more, so the
    // icon replaces the work notice.
    Own(BARRACK, eBuildingStatus::Enable, 0, goods(1));
    EXPECT_EQ(shown(), "name AssignSoldier");
    Busy(barrack.OID(), {.id = 1, .kind = EnumAcceleration::Product_Soldier, .ends = true});
    // A task of the default kind shows as construction. That plate appears beside the icon instead
    // of competing with it.
    Busy(barrack.OID(), {.id = 2});
    EXPECT_EQ(shown(), "name construction AssignSoldier");
    Own(BARRACK, eBuildingStatus::Enable, 0, goods(0));
    EXPECT_EQ(shown(), "name construction ");
}

TEST_F(TerritoryFixture, ATutorialsOwnNoticeStaysUntilItIsRemoved) {
    BuildingCVTO& barrack = Stand(BARRACK);
    for (const bool isShown : {true, false}) {
        // With true the notice is kept although no task justifies it, and the new record that
        // follows must not clear it. With false the same update leaves no notice behind.
        plates.KeepHUD<GUI_HUDTimedTaskNotice>(&barrack, isShown, {.fPercent = 0.5f, .fTime = 60.f});
        Own(BARRACK, eBuildingStatus::Enable);  // as after any change of the building
        pass(0.4);
        EXPECT_EQ(plates.FindHUD<GUI_HUDTimedTaskNotice>(&barrack) != nullptr, isShown);
    }
}

TEST_F(TerritoryFixture, ANoticeComesBackIfTheServerSaysNothing) {
    BuildingCVTO& barrack = Stand(BARRACK);
    Own(BARRACK, eBuildingStatus::Enable, 0,
        ToBytes(answer::INFO_BUILDING_DESC_BARRACK{.Goods = {ObjID(1006, 3, 50)}}));
    pass(0.4);
    ASSERT_TRUE(plates.FindHUD<GUI_HUDNoticeIcon>(&barrack));
    plates.CloseHUD<GUI_HUDNoticeIcon>(&barrack);  // as a touch does
    // The icon stays away for a while so that an answer can arrive. It is still gone after 2
    // seconds and back after 4, since the goods are still in the record.
    pass(2);
    EXPECT_FALSE(plates.FindHUD<GUI_HUDNoticeIcon>(&barrack));
    pass(2);
    EXPECT_TRUE(plates.FindHUD<GUI_HUDNoticeIcon>(&barrack));
}

TEST_F(TerritoryFixture, ATapTakesWhatIsReadyBeforeItOffersAMenu) {
    BuildingCVTO& barrack = Stand(BARRACK);
    Own(BARRACK, eBuildingStatus::Enable, 0,
        ToBytes(answer::INFO_BUILDING_DESC_BARRACK{.Goods = {ObjID(1006, 3, 50)}}));
    // The goods are ready, so the tap is spent on collecting them: a request goes out and the menu
    // stays shut.
    EXPECT_EQ(MenuAfterTap(barrack), Menu());
    const auto* const request = Asked<proto::GS_BUILDING_ASSIGN_REQ>();
    ASSERT_TRUE(request);
    EXPECT_EQ(ObjID(request->BuildingID()), barrack.OID());
}

TEST_F(TerritoryFixture, AnUpgradeHasItsScaffoldingAndEndsWithAJob) {
    BuildingCVTO& barrack = Stand(BARRACK);
    Own(BARRACK, eBuildingStatus::Enable);
    Busy(barrack.OID(), {});
    EXPECT_TRUE(barrack.DM_Upgrade_Scaffolding->active());
    EXPECT_EQ(Effects(*barrack.DM_Upgrade_Crane) + " " + Effects(*barrack.DM_Upgrade_machine_arm_02), "11201 11202");
    Busy(barrack.OID(), {.ends = true});
    EXPECT_FALSE(barrack.DM_Upgrade_Scaffolding->active());
    EXPECT_EQ(Effects(barrack.object()), "11601");  // the effect of a building at rest
    // The job is only found waiting here and doesn't run. It must remember the kind, because what
    // it does when it runs depends on that, as the next test shows.
    const auto* const job = SubSequentJobManager::Waiting<SubSequentJob_BuildingUpgradeComplete>();
    ASSERT_TRUE(job);
    EXPECT_EQ(job->BuildingKind, BARRACK);
}

TEST_F(TerritoryFixture, ANewHeadquarterLoadsTheShopAnew) {
    Stand(BARRACK);
    Stand(eBuildingKind::HEAD_QUARTER);
    S3URL::WasServerURL = "http://127.0.0.1:1";
    const auto asksTheShop = [](eBuildingKind upgraded) {
        // Empties the log first, so that lines from earlier work can't be taken for the shop's
        // request. The request is recognised by the word BillingType in a line logged while the
        // job runs.
        takeLog();
        SubSequentJob_BuildingUpgradeComplete{upgraded}.Run();
        return std::ranges::any_of(takeLog(),
                                   [](const std::string& line) { return line.find("BillingType") != line.npos; });
    };
    EXPECT_FALSE(asksTheShop(BARRACK));
    EXPECT_TRUE(asksTheShop(eBuildingKind::HEAD_QUARTER));
}

}  // namespace
}  // namespace game
