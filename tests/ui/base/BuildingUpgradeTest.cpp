/*
 * Drives the upgrade window of a building from opening to request: what it shows, when its two
 * buttons work, what they send and which other windows they lead to. The fixture sets up an inn
 * with tables, resources and a lab; a test then changes some of these, before or after the window
 * opens. An order that waits for its answer blocks others for the same building, so the sequence
 * of taps, answers and level changes decides what may be sent. The last tests read the list of all
 * levels and the detail window.
 */
#include "core/time/GameTimer.h"
#include "data/shown/FontColor.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_BUFF_INFO.h"
#include "data/tables/COMMON_BUILDING_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "data/tables/COMMON_LAB_INFO.h"
#include "model/Holdings.h"
#include "model/buffs/CUserBuffManager.h"
#include "net/answer/GS_BUILDING.h"
#include "net/answer/INFO_TIMEDTASK.h"
#include "net/proto/GS_BUILDING.h"
#include "platform/shop/FilledShop.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/base/BuildingLevelRows.h"
#include "ui/base/GUI_BuildingDetailWindow.h"
#include "ui/base/GUI_BuildingUpgradeWindow.h"
#include "ui/base/GUI_ConstructionSlotPopup.h"
#include "ui/base/GUI_ConstructionStatusPopup.h"
#include "ui/items/GUI_ItemUseWindow.h"
#include "ui/system/HistoryManager.h"

namespace game {
namespace {

using Window = GUI_BuildingUpgradeWindow;

struct BuildingUpgrade : GameFixture {  // an inn of level 1; its next level takes an hour, 500 food and a lab
    // The amounts are tuned to each other. An hour is 3600 / 60 = 60 gold, missing food costs 1
    // gold for 10, and the 99 gold pays for this while the limit for a confirmation, 100, stays
    // out of reach. 600 food and a lab of level 3 meet all that level 2 asks, so a test begins
    // with nothing lacking.
    BuildingUpgrade() {
        LoadSample<COMMON_CONST_INFO>(R"(
            [CONST]
            TIME_VALUE_PER_GOLD             60
            RESOURCE_VALUE_FOOD_PER_GOLD    10
            OPEN_GOLD_POPUP_USE_VALUE       100
            DEFAULT_CAPACITY_TASK_BUILDING  1
            CAPACITY_TASK_BUILDING_MAX      2)");
        LoadSample<COMMON_BUILDING_INFO>(R"(
            [TABLE]
            KIND  Level  SubLevel  Food  TimeUpgrade  Requirements    Properties
            202   1      0         0     0            -               (Capacity.1006:BASE:100)
            202   2      0         500   3600         (Building.2:3)  (Capacity.1006:BASE:150)
            202   3      0         500   0            -               (Capacity.1006:BASE:150)
            [DEFAULT]
            KIND  Name  NameDesc       MaxLevel
            2     Lab   "They think."  9
            202   Inn   "They sleep."  3
            [CONST]
            DEFAULT_SUBLEVEL  0)");
        LoadSample<COMMON_ITEM_INFO>("[TABLE]\nKIND Type Properties\n8 RESOURCE (Resource.1:1000)");
        Build(eBuildingKind::INN, 1);
        Build(eBuildingKind::LAB, 3);
        Give(EnumResourcePoint::Food, 600);
        Give(EnumResourcePoint::Gold, 99);
    }
    // Opening again must give the same window object, since some tests call this a second time and
    // go on with the reference from the first.
    Window& OpenWindow() { return *Open<Window>({.buildingPosition = 202}); }
    // Required buildings come before resources, so with the fixture's tables row 0 is the lab and
    // row 1 the food.
    static Window::RequirementBlock& Row(Window& window, int index) {
        return *window.m_sheetRequirements->GetSheetBlockHandler<Window::RequirementBlock>(index);
    }
};

TEST_F(BuildingUpgrade, TellsWhatTheNextStepTakesAndBrings) {
    Window& window = OpenWindow();
    EXPECT_EQ(window.BuildingNameTitle(), "Inn");
    EXPECT_EQ(window.m_lblNextLevelValue->text, "2");
    EXPECT_EQ(window.m_lblUpgradeTime->text, "01:00:00");
    EXPECT_EQ(window.m_lblCompleteGold->text, "60");
    EXPECT_EQ(Row(window, 0).m_lblBuildingName->text, "Lab");
    EXPECT_EQ(Row(window, 1).m_lblContents->text, "600/ 500");
    EXPECT_EQ(window.GetRequirementFailObject(), nullptr);
    const auto* const line = window.m_sheetDetailNextLevelInfo.sheet->GetSheetBlockHandler<BuildingLineBlock>(0);
    ASSERT_TRUE(line);
    EXPECT_EQ(line->lblValue->text, "100");
    EXPECT_EQ(line->lblAfterValue->text, "(+50)");

    // The lab falls below the required level 3 while the window is open. Its row is then the fail
    // object, and both buttons go off, the gold one too: gold doesn't replace a required building.
    Build(eBuildingKind::LAB, 2);
    step();
    EXPECT_EQ(window.GetRequirementFailObject(), &Row(window, 0).object());
    EXPECT_FALSE(window.m_btnUpgrade->isEnabled() || window.m_btnCompleteNow->isEnabled());
}

TEST_F(BuildingUpgrade, LeadsToTheResearchThatItTakes) {
    LoadSample<COMMON_BUILDING_INFO>(R"(
        [TABLE]
        KIND  Level  Requirements
        202   1      -
        202   2      (Lab.1:2)
        [DEFAULT]
        KIND  Name  MaxLevel
        2     Lab   9
        202   Inn   3)");
    LoadSample<COMMON_LAB_INFO>(
        "[TABLE]\nKIND LV Category Acceleration\n1 1 2 Learn_Battle\n1 2 2 Learn_Battle\n[DEFAULT]\nKIND Name\n1 Guns");
    Window& window = OpenWindow();
    EXPECT_NE(Row(window, 0).m_lblBuildingName->text.find("Guns"), std::string::npos);
    EXPECT_FALSE(window.m_btnUpgrade->isEnabled());
    EXPECT_TRUE(tap(Row(window, 0).object()));
    step();
    EXPECT_TRUE(scene->IsDisplayOpened("GUI_TacticsLabTechTreeWindow"));

    OpenWindow();
    // Nothing reopens the window between this message and the check, so it must refresh its rows
    // by itself.
    Receive(answer::GS_BUILDING_LAB_NFY{.KIND = 1, .LV = 2});
    step();
    EXPECT_TRUE(window.m_btnUpgrade->isEnabled()) << "the research has ended while the window was open";
}

TEST_F(BuildingUpgrade, BeginsOnceHoweverOftenItIsTapped) {
    Window& window = OpenWindow();
    window.m_btnCompleteNow->click();  // 60 gold is too little to ask for a confirmation
    window.m_btnCompleteNow->click();
    const auto* const now = Asked<proto::GS_BUILDING_UPGRADE_REQ>();
    ASSERT_TRUE(now);
    EXPECT_TRUE(now->RightNow());
    EXPECT_TRUE(HasAskedNothing());
    Answer(answer::GS_BUILDING_UPGRADE_ACK{});
    EXPECT_TRUE(window.IsOpened());  // it stays open for the next level
    // The answer has to come before this tap, since an order still waiting would block it. The
    // ordinary upgrade closes the window at once, without waiting for its own answer.
    window.m_btnUpgrade->click();
    EXPECT_FALSE(Asked<proto::GS_BUILDING_UPGRADE_REQ>()->RightNow());
    EXPECT_FALSE(window.IsOpened());
}

TEST_F(BuildingUpgrade, BeginsAtTwoBuildingsThoughTheFirstAnswerIsLate) {
    LoadSample<COMMON_BUILDING_INFO>(R"(
        [TABLE]
        KIND  Level  SubLevel  TimeUpgrade
        2     3      0         0
        2     4      0         60
        202   1      0         0
        202   2      0         60
        [DEFAULT]
        KIND  MaxLevel
        2     9
        202   3
        [CONST]
        DEFAULT_SUBLEVEL  0)");
    // No answer comes during the loop. The inn's second tap is therefore held back by the first
    // order, while the lab, another building, may still be ordered; and as no task has arrived,
    // the single builder counts as free for it.
    for (const int position : {202, 202, 2}) {  // at the inn, the window has closed before the second tap
        Open<Window>({.buildingPosition = position})->m_btnUpgrade->click();
        step();
    }
    EXPECT_EQ(ObjID(Asked<proto::GS_BUILDING_UPGRADE_REQ>()->BuildingID()).KIND(), 202u);
    EXPECT_EQ(ObjID(Asked<proto::GS_BUILDING_UPGRADE_REQ>()->BuildingID()).KIND(), 2u);
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_BUILDING_UPGRADE_REQ), 0);
}

TEST_F(BuildingUpgrade, TakesNoOtherOrderForABuildingWhileTheFirstWaits) {
    OpenWindow().m_btnCompleteNow->click();
    OpenWindow().Close();
    step();
    OpenWindow().m_btnUpgrade->click();  // at the price of the level that is being paid for
    step();
    EXPECT_TRUE(Asked<proto::GS_BUILDING_UPGRADE_REQ>()->RightNow());
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_BUILDING_UPGRADE_REQ), 0);
}

TEST_F(BuildingUpgrade, GoesOnOnlyOnceTheLevelHasRisen) {
    Window& window = OpenWindow();
    window.m_btnCompleteNow->click();
    ASSERT_TRUE(Asked<proto::GS_BUILDING_UPGRADE_REQ>());
    const auto now = GameTimer::Now().count();
    // The answer alone doesn't raise the inn's level; in these tests Build does that. Its task
    // ends in the moment it begins, so it keeps no builder busy, and the window still stands at
    // level 1 with the old price. Both buttons have to stay silent until the level changes.
    Answer(answer::GS_BUILDING_UPGRADE_ACK{
        .RightNow = true,
        .TimedTask = {{.TaskUID = 3,
                       .GameObjID = ObjID(EnumCategory::Building, eBuildingKind::INN, eBuildingKind::INN),
                       .BeginTime = now,
                       .EndTime = now,
                       .Acceleration = static_cast<std::int16_t>(EnumAcceleration::Upgrade)}}});
    window.m_btnCompleteNow->click();  // it still shows the price of the level that is already paid for
    window.m_btnUpgrade->click();
    step();
    EXPECT_TRUE(HasAskedNothing());
    EXPECT_FALSE(Opened<GUI_ConstructionSlotPopup>()) << "no builder is at work";
}

TEST_F(BuildingUpgrade, LeadsToTheBoxesForAllThatTheNextLevelLacks) {
    const struct {
        const char* name;
        std::string_view step;  // between the levels
        bool isOilMarked;
    } cases[] = {{"the next level", "", true}, {"a step before it", "202 1 1 700 700", false}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        // The fixture gives 600 food and no oil, against 700 of each. With the extra row the next
        // step is 1.1 and goNotEnough[1] stays off; without it the next step is 2.0 and the oil is
        // marked too. An empty step leaves a blank line in the table text.
        LoadSample<COMMON_BUILDING_INFO>("[TABLE]\nKIND Level SubLevel Food Oil\n202 1 0 0 0\n202 2 0 700 700\n" +
                                         std::string(c.step) +
                                         "\n[DEFAULT]\nKIND MaxLevel\n202 3\n[CONST]\nDEFAULT_SUBLEVEL 0");
        EXPECT_TRUE(tap(Row(OpenWindow(), 0).object()));
        step();
        EXPECT_TRUE(Opened<GUI_ItemUseWindow>()->goNotEnough[0]->active());
        EXPECT_EQ(Opened<GUI_ItemUseWindow>()->goNotEnough[1]->active(), c.isOilMarked);
    }
}

TEST_F(BuildingUpgrade, OpensBoxesForWhatIsLacking) {
    Give(EnumResourcePoint::Food, 400);
    Window& window = OpenWindow();
    EXPECT_FALSE(window.m_btnUpgrade->isEnabled());
    // 100 food are missing, so 60 for the hour and 100 / 10 for the food make 70.
    EXPECT_EQ(window.m_lblCompleteGold->text, "70");  // includes gold for the missing food
    Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.Items = {{.ItemID = ObjID(EnumCategory::Item, 8, 1), .Count = 3}}});
    step();
    EXPECT_TRUE(window.m_btnUpgrade->isEnabled());
    EXPECT_TRUE(window.boxHint->active());
    // One box of 1000 is enough for the missing 100, so the row counts one of the three: 400 +
    // 1000 = 1.4K, not 3.4K.
    EXPECT_EQ(Row(window, 1).m_lblContents->text,
              Util::MakeLabelColorBBCodeText("1.4K", FONT_COLOR::ORANGE_1) + "/ 500");
    pass(6);
    // Oil is no part of the price. The update changes nothing that the inn needs, and it must not
    // bring the hint back after the six seconds.
    Give(EnumResourcePoint::Oil, 1);
    step();
    EXPECT_FALSE(window.boxHint->active()) << "the player has read it";
    window.m_btnUpgrade->click();
    const auto* const request = Asked<proto::GS_BUILDING_UPGRADE_REQ>();
    ASSERT_EQ(request->NeedItemIDs().size(), 1u);
    EXPECT_EQ(ObjID(request->NeedItemIDs()[0]).Value1(), 1);
}

TEST_F(BuildingUpgrade, KeepsTheBoxesIfGoldPaysForWhatIsLacking) {
    Give(EnumResourcePoint::Food, 400);
    Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.Items = {{.ItemID = ObjID(EnumCategory::Item, 8, 1), .Count = 3}}});
    // The 99 gold covers the hour and the missing food, 60 + 10 = 70, so the order names no box
    // even though one would do.
    OpenWindow().m_btnCompleteNow->click();
    const auto* const request = Asked<proto::GS_BUILDING_UPGRADE_REQ>();
    ASSERT_TRUE(request);
    EXPECT_TRUE(request->RightNow());
    EXPECT_EQ(request->NeedItemIDs().size(), 0u);
}

TEST_F(BuildingUpgrade, TakesBoxesAndNoGoldForWhatIsFree) {
    // Level 3 takes 500 food but 0 seconds. The button then says free, which means the time alone:
    // the food still comes from a box, and the order is an ordinary one, not RightNow.
    Build(eBuildingKind::INN, 2);  // the next step takes no time
    Give(EnumResourcePoint::Food, 400);
    Give(EnumResourcePoint::Gold, 0);
    Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.Items = {{.ItemID = ObjID(EnumCategory::Item, 8, 1), .Count = 3}}});
    Window& window = OpenWindow();
    EXPECT_EQ(window.m_lblUpgradeBtn->text, "COMMON_UI_TEXT_ACCELERATOR_FREE");
    window.m_btnUpgrade->click();
    const auto* const request = Asked<proto::GS_BUILDING_UPGRADE_REQ>();
    ASSERT_TRUE(request);
    EXPECT_FALSE(request->RightNow());
    EXPECT_EQ(request->NeedItemIDs().size(), 1u);
}

TEST_F(BuildingUpgrade, AsksBeforeMuchGoldIsSpent) {
    LoadSample<COMMON_CONST_INFO>("[CONST]\nTIME_VALUE_PER_GOLD 60\nOPEN_GOLD_POPUP_USE_VALUE 50");
    Window& window = OpenWindow();
    window.m_btnCompleteNow->click();
    EXPECT_NE(Box(), "");
    EXPECT_TRUE(HasAskedNothing());
    Press(Buttons().front());
    EXPECT_TRUE(Asked<proto::GS_BUILDING_UPGRADE_REQ>()->RightNow());
}

TEST_F(BuildingUpgrade, SellsOnlyTheStepThatThePlayerWasAskedAbout) {
    LoadSample<COMMON_CONST_INFO>("[CONST]\nTIME_VALUE_PER_GOLD 60\nOPEN_GOLD_POPUP_USE_VALUE 50");
    OpenWindow().m_btnCompleteNow->click();
    EXPECT_NE(Box(), "");
    // The box asked about level 2. With the inn at 2 the next step would be level 3, to which the
    // player has not agreed, so the confirmation lapses without a request.
    Build(eBuildingKind::INN, 2);  // the answer to his first tap
    Press(Buttons().front());
    EXPECT_TRUE(HasAskedNothing());
}

TEST_F(BuildingUpgrade, LeadsToTheShopWithoutGoldAndBack) {
    Give(EnumResourcePoint::Gold, 9);
    Window& window = OpenWindow();
    window.m_btnCompleteNow->click();
    EXPECT_NE(Box(), "");
    EXPECT_TRUE(HasAskedNothing());
    const FilledShop shop;
    Press(Buttons().front());
    EXPECT_TRUE(LedTo("GUI_ShopWindow"));
    EXPECT_FALSE(window.IsOpened());
    HistoryManager::Instance().UndoUIHistory();
    step();
    EXPECT_EQ(Opened<Window>()->BuildingNameTitle(), "Inn");
}

TEST_F(BuildingUpgrade, NeedsAFreeBuilder) {
    // Upgrade tasks are what keeps builders busy. The end lies 99,000 ms ahead, well beyond the
    // seconds that this test lets pass, so a builder stays busy until the task is deleted.
    const auto work = [](int id, eBuildingKind building) {
        const auto now = GameTimer::Now().count();
        Receive(answer::GS_BASE_ASSET_UPDATE_NFY{
            .TimedTask = {{.TaskUID = id,
                           .GameObjID = ObjID(EnumCategory::Building, building, building),
                           .BeginTime = now,
                           .EndTime = now + 99'000,
                           .Acceleration = static_cast<std::int16_t>(EnumAcceleration::Upgrade)}}});
    };
    work(3, eBuildingKind::LAB);
    Window& window = OpenWindow();
    // The one builder is busy, but CAPACITY_TASK_BUILDING_MAX is 2, so a second can still be hired
    // and the slot popup opens.
    window.m_btnUpgrade->click();
    step();
    EXPECT_TRUE(Opened<GUI_ConstructionSlotPopup>()) << "where he is hired";
    EXPECT_TRUE(HasAskedNothing());
    EXPECT_TRUE(window.IsOpened());
    scene->CloseDisplay<GUI_ConstructionSlotPopup>();

    LoadSample<COMMON_BUFF_INFO>(R"(
        [TABLE]
        KIND  Type     Recipient  BuffTarget  Properties
        1     Passive  Own        (Building)  (CapacityTask.101:ADD:1))");
    // The buff makes 1 + 1 = 2 builders, the maximum. Once both have tasks nobody can be hired,
    // and the window shows their work instead.
    User::CUserBuffManager().Grant({eBuffContributor::VIP}, std::vector{ObjID(EnumCategory::Buff, 1)});
    pass(1);
    work(4, eBuildingKind::MARKET);
    window.m_btnUpgrade->click();
    step();
    EXPECT_TRUE(Opened<GUI_ConstructionStatusPopup>()) << "both are busy";
    EXPECT_TRUE(HasAskedNothing());

    Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.DeletedTaskUID = {4}});
    pass(1);
    window.m_btnUpgrade->click();
    EXPECT_TRUE(Asked<proto::GS_BUILDING_UPGRADE_REQ>()) << "whoever has sent him a second one";
}

TEST_F(BuildingUpgrade, EndsAtTheHighestLevel) {
    Build(eBuildingKind::INN, 3);
    Window& window = OpenWindow();
    EXPECT_TRUE(window.m_lblMaxLevelText->active());
    EXPECT_EQ(window.m_sheetDetailNextLevelInfo.text->text, "BASE_UI_COMMON_MAX_LEVEL_DESC");
    EXPECT_FALSE(window.m_btnUpgrade->isEnabled() || window.m_btnCompleteNow->isEnabled());
}

TEST_F(BuildingUpgrade, AllLevelsStandInOneList) {
    LoadSample<COMMON_BUILDING_INFO>(R"(
        [TABLE]
        KIND  Level  SubLevel  Properties                                    Products
        200   1      0         -                                             (Soldier.1)
        200   2      0         -                                             (Soldier.1)
        200   3      0         -                                             (Soldier.1),(Soldier.2)
        203   1      0         (Capacity.0:BASE:9),(CapacityInjure.0:BASE:5) -
        [CONST]
        DEFAULT_SUBLEVEL  0)");
    // Each level gives one entry that tells what it adds: level 2 of the barrack repeats Soldier.1
    // and reads as no change, level 3 names Soldier.2 but not Soldier.1. The hospital tells
    // CapacityInjure, 5, and not Capacity, 9. A kind without rows gives an empty list.
    const auto text = [](eBuildingKind kind) {
        std::string all;
        for (const BuildingLevel& row : BuildingLevelRows(kind, 1)) all += row.contents + "|";
        return all;
    };
    const std::string isNew = " BASE_UI_VEHICLE_FACTORY_DETAIL_DESC_14\n|";
    EXPECT_EQ(text(eBuildingKind::BARRACK), "(Soldier.1)" + isNew + "COMMON_UI_NO_CHANGE_INFO|(Soldier.2)" + isNew);
    EXPECT_EQ(text(eBuildingKind::HOSPITAL), Util::TextFormat("BASE_UI_HOSPITAL_DETAIL_DESC_01", 5) + "|");
    EXPECT_EQ(text(eBuildingKind::FARM), "");
}

TEST_F(BuildingUpgrade, TheDetailsGoThroughAllLevels) {
    auto& window = *Open<GUI_BuildingDetailWindow>({.kind = eBuildingKind::INN, .position = 202});
    EXPECT_EQ(window.lbl_text->text, "They sleep.");
    EXPECT_FALSE(window.btn_levelLeft->active());
    // Two clicks reach the highest level; the other three must not go past it.
    for (int i = 0; i < 5; ++i) window.btn_levelRight->click();
    EXPECT_EQ(window.lbl_level->text, "Lv.3");
    EXPECT_FALSE(window.btn_levelRight->active());
    step();
    EXPECT_EQ(window.sheet_buildingInfoMultiLine.sheet->GetSheetBlockHandler<BuildingLineBlock>(0)->lblValue->text,
              "150");
    // Browsing changes the level shown but not this title, which keeps the building's own level.
    EXPECT_EQ(window.BuildingLevelTitle(), "1");
}

}  // namespace
}  // namespace game
