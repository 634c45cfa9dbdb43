// Research in the player's laboratory.
#include "core/time/GameTimer.h"
#include "data/tables/CLIENT_LAB_UI_TECHTREE_BATTLE_INFO.h"
#include "data/tables/COMMON_BUFF_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "data/tables/COMMON_LAB_INFO.h"
#include "model/Holdings.h"
#include "model/base/LabContainer.h"
#include "model/buffs/CUserBuffManager.h"
#include "model/tasks/UserTimedTaskManager.h"
#include "net/answer/GS_BUILDING.h"
#include "net/answer/GS_TIMEDTASK.h"
#include "net/answer/INFO_TIMEDTASK.h"
#include "net/proto/GS_BUILDING.h"
#include "net/proto/GS_TIMEDTASK.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/base/GUI_TacticsLabTechTreeWindow.h"
#include "ui/base/GUI_TacticsLabWindow.h"
#include "ui/base/GUI_TacticsLaboratoryCompletePopup.h"
#include "ui/base/GUI_TacticsLaboratoryReserchPopup.h"
#include "ui/base/GUI_TimedTaskAccelerationPopup.h"

namespace game {
namespace {

using Popup = GUI_TacticsLaboratoryInfoPopup;

struct Researching : GameFixture {  // guns of two levels, each for 100 food and a minute, then tanks
    Researching() {
        // One gold stands for 60 seconds or for 10 food. The prices expected further down follow
        // from these two numbers.
        LoadSample<COMMON_CONST_INFO>(R"(
            [CONST]
            TIME_VALUE_PER_GOLD           60
            RESOURCE_VALUE_FOOD_PER_GOLD  10
            DEFAULT_CAPACITY_TASK_LAB     1)");
        // The second row places Tanks in another slot and names Guns as its parent. PostLoad is
        // called by hand once the rows are in.
        LoadSample<CLIENT_LAB_UI_TECHTREE_BATTLE_INFO>(R"(
            [TABLE]
            INDEX  Slot01   Slot02
            1      (Lab.1)  -
            2      -        (Lab.2),(Parent.1:1))")
            .PostLoad();
        // Two levels of Guns and one of Tanks make the 3 in the count of the battle branch. Tanks
        // cost nothing and only need Guns at level 1. Just one branch is active, so the laboratory
        // window lists a single row.
        LoadSample<COMMON_LAB_INFO>(R"(
            [TABLE]
            KIND  LV  Category  Acceleration  Requirements            Consumptions      Properties
            1     1   2         Learn_Battle  (Building.2:3)          (Resource.1:100)  (TimeUpgrade.203:BASE:60)
            1     2   2         Learn_Battle  -                       (Resource.1:100)  (TimeUpgrade.203:BASE:60)
            2     1   2         Learn_Battle  (Lab.1:1)               -                 (TimeUpgrade.203:BASE:60)
            [DEFAULT]
            KIND  Name
            1     Guns
            2     Tanks
            [ACTIVETABLE]
            KIND  Acceleration  Active  TitleTextKey
            1     Learn_Hero    false   Heroes
            2     Learn_Battle  true    Battle)");
        // A box holds 100 food, exactly the price of one level of Guns, so a single box covers a
        // complete lack of food.
        LoadSample<COMMON_ITEM_INFO>(
            "[TABLE]\nKIND  Name  Type      Properties\n7     Box   RESOURCE  (Resource.1:100)");
        // Level 3 is just what the first level of Guns requires. A test that wants the branch
        // locked builds a lower one over it.
        Build(eBuildingKind::LAB, 3);
    }
    // Sets the number of boxes instead of adding to it: a test that had 2 can call this with 0 and
    // has none left.
    void HaveBoxes(int count) { Give(ObjID(EnumCategory::Item, 7, 7), count); }
};

TEST_F(Researching, IsReachedFromTheLaboratoryAndLeadsBackThere) {
    auto* const lab = Open<GUI_TacticsLabWindow>();
    ASSERT_EQ(lab->m_sheetLabCategory->ItemCount(), 1) << "the active branches";
    auto* const branch = lab->m_sheetLabCategory->GetSheetBlockHandler<GUI_TacticsLabWindow::Block>(0);
    EXPECT_EQ(branch->m_lblCompleteCount->text, "0 / 3");
    EXPECT_TRUE(tap(branch->object()));
    // The tap takes effect in the next step. Only then is the tree open and the laboratory window
    // closed.
    step();
    auto* const tree = scene->GetDisplay<GUI_TacticsLabTechTreeWindow>();
    ASSERT_TRUE(tree && tree->IsOpened());
    EXPECT_FALSE(lab->IsOpened());
    // Moving to kind 1 with true also opens its info popup, which has to be closed before the way
    // back is tried.
    tree->tree.MoveTo(1, true);
    ASSERT_TRUE(scene->IsDisplayOpened("GUI_TacticsLaboratoryInfoPopup"));
    scene->CloseDisplay("GUI_TacticsLaboratoryInfoPopup");
    // The tree is opened once more with other parameters, as if from a popup. Going back must lead
    // to the laboratory window all the same.
    Open<GUI_TacticsLabTechTreeWindow>({.timedTaskHeroAutoSelect = true});  // a research in the popup leads there
    tree->OnGoBackFromTitleMenu();
    EXPECT_TRUE(scene->IsDisplayOpened("GUI_TacticsLabWindow"));
}

TEST_F(Researching, IsGreyedUntilTheLaboratoryHasTheLevel) {
    const Ref lab = Open<GUI_TacticsLabWindow>();
    // Steps and finds the row anew at each call, so it can be used both before and after the
    // window is reopened. The return type is a reference, because the checks need the row itself.
    const auto branch = [&]() -> auto& {
        step();
        return *lab->m_sheetLabCategory->GetSheetBlockHandler<GUI_TacticsLabWindow::Block>(0);
    };
    EXPECT_FALSE(branch().m_goLock->active() || branch().m_sprCategory->grayscale);
    // The laboratory falls below the level that Guns require. The window is closed and reopened so
    // that the row is filled from the new level.
    Build(eBuildingKind::LAB, 2);
    lab->Close();
    Open<GUI_TacticsLabWindow>();
    EXPECT_TRUE(branch().m_goLock->active() && branch().m_sprCategory->grayscale);
    EXPECT_EQ(branch().m_lblLock->text, "Lv.3");
}

TEST_F(Researching, TellsOnceThatBoxesAreSpent) {
    HaveBoxes(2);
    const Ref popup = Open<Popup>({.kind = 1});
    EXPECT_TRUE(popup->boxHint->active());
    // The hint has run out after these seconds. The iron that comes in then makes the popup
    // refresh while it is open, and this must not bring the hint back. Only a new opening may show
    // it again.
    pass(6);
    Give(EnumResourcePoint::Iron, 1);  // mines bring some all the time
    step();
    EXPECT_FALSE(popup->boxHint->active());
    popup->Close();
    Open<Popup>({.kind = 1});
    EXPECT_TRUE(popup->boxHint->active());
}

TEST_F(Researching, IsTakenByATouchOnceItsTimeIsUp) {
    // An end time of 1 is long past, so the research counts as done as soon as it arrives.
    const auto beDone = [] {
        Receive(answer::GS_BASE_ASSET_UPDATE_NFY{
            .TimedTask = {{.TaskUID = 5,
                           .GameObjID = ObjID(EnumCategory::Building, eBuildingKind::LAB, eBuildingKind::LAB),
                           .EndTime = 1,
                           .Acceleration = static_cast<std::int16_t>(EnumAcceleration::Learn_Battle),
                           .KIND = 1}}});
    };
    beDone();
    // The result is dropped on purpose: requests made up to here are not to count in the check
    // after the window has opened.
    CountAsked(ePACKET_ID::GS_TIMEDTASK_FINISH_REQ);
    auto* const window = Open<GUI_TacticsLabTechTreeWindow>({.targetLabKind = 1});
    step();
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_TIMEDTASK_FINISH_REQ), 0) << "he is only led there";
    const auto about = scene->FindDisplay<PopupDisplay>([](const PopupDisplay& popup) { return popup.IsOpened(); });
    if (about) about->Close();  // it may have closed already, since the work is over
    pass(1);
    // The finished research is put in once more, so that the tap surely finds one to take.
    beDone();
    EXPECT_TRUE(tap(window->tree.sheet->GetSheetBlockHandler<TechTreeSheet::Block>(0)->object()));
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_TIMEDTASK_FINISH_REQ), 1);
}

TEST_F(Researching, IsSpedUpWhereItIsTouchedThoughAnotherGoesOn) {
    // At this rate the minute that is left costs nothing, so the test needs no gold to press the
    // button.
    LoadSample<COMMON_CONST_INFO>("[CONST]\nTIME_VALUE_PER_GOLD 99999999");  // the popup ends it for free
    // Two researches run side by side, each with a minute left. The task UID equals the kind, so
    // the request tells which of the two was sped up.
    for (const std::int32_t kind : {1, 2}) {
        Receive(answer::GS_BASE_ASSET_UPDATE_NFY{
            .TimedTask = {{.TaskUID = kind,
                           .GameObjID = ObjID(EnumCategory::Building, eBuildingKind::LAB, eBuildingKind::LAB),
                           .EndTime = GameTimer::Now().count() + 60'000,
                           .Acceleration = static_cast<std::int16_t>(EnumAcceleration::Learn_Battle),
                           .KIND = kind}}});
    }
    // Opening the tree for a kind has to bring up the popup of that kind's own task and not of
    // whichever comes first. Each request is answered before the next kind is tried.
    for (const std::int32_t kind : {1, 2}) {
        Open<GUI_TacticsLabTechTreeWindow>({.targetLabKind = kind, .timedTaskHeroAutoSelect = true});
        step();
        Opened<GUI_TimedTaskAccelerationPopup>()->m_btnAcceleration->click();
        EXPECT_EQ(Asked<proto::GS_TIMEDTASK_FINISH_REQ>()->TaskUID(), kind);
        Answer(answer::GS_TIMEDTASK_FINISH_ACK{});
    }
}

TEST_F(Researching, IsHadAtOnceForGold) {
    const std::int64_t now = GameTimer::Now().count();
    Receive(answer::GS_BASE_ASSET_UPDATE_NFY{
        .TimedTask = {{.TaskUID = 5,
                       .GameObjID = ObjID(EnumCategory::Building, eBuildingKind::LAB, eBuildingKind::LAB),
                       .BeginTime = now,
                       .EndTime = now + 599'000,
                       .Acceleration = static_cast<std::int16_t>(EnumAcceleration::Learn_Battle),
                       .KIND = 1}}});
    using Popup = GUI_TacticsLaboratoryReserchPopup;
    // Popup here is the type named by the alias just above, which hides the one at the top of the
    // file. The research has 599 seconds left, and a begun minute costs a full gold: 599 / 60 is
    // 9.98, which gives 10.
    const Ref popup = Open<Popup>({.kind = 1, .title = "Guns"});
    EXPECT_EQ(popup->_Label_LeftBtnValue->text, "10") << "one for each minute";
    // One gold short of the price, so the click must open a box and send no request.
    Give(EnumResourcePoint::Gold, 9);
    step();
    popup->_Button_Left->click();
    EXPECT_NE(Box(), "") << "where more is to be had";
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_TIMEDTASK_FINISH_REQ), 0);
    // The box has to go before the button beneath it is tried again, this time with exactly the
    // price in hand.
    Escape();
    Give(EnumResourcePoint::Gold, 10);
    step();
    popup->_Button_Left->click();
    EXPECT_EQ(Asked<proto::GS_TIMEDTASK_FINISH_REQ>()->TaskUID(), 5);
    // The popup may be gone entirely after closing, so the Ref is tested before it is used.
    EXPECT_FALSE(popup && popup->IsOpened());
    const Ref again = Open<Popup>({.kind = 1, .title = "Guns"});
    // The task disappears while the popup is open, as when the work ends elsewhere. The popup has
    // to notice this in the next step and close itself.
    User::UserTimedTaskManager().Remove(5);
    step();
    EXPECT_FALSE(again && again->IsOpened()) << "nothing is left to be had sooner";
}

TEST_F(Researching, GoesOnOnlyOnceTheLevelHasRisen) {
    // Food and gold are more than enough for several levels, so a click that sends nothing can't
    // be blamed on the price.
    Give(EnumResourcePoint::Food, 1'000);
    Give(EnumResourcePoint::Gold, 100);
    const Ref popup = Open<Popup>({.kind = 1});
    popup->_Button_Left->click();
    ASSERT_TRUE(Asked<proto::GS_BUILDING_LEARN_REQ>());
    popup->Close();
    // Reopening gives the same popup object, so popup stays usable. The request is still pending,
    // and closing in between must not allow a second one.
    ASSERT_EQ(Open<Popup>({.kind = 1}), popup.get());
    popup->_Button_Left->click();
    EXPECT_TRUE(HasAskedNothing()) << "the answer is late";
    const auto now = GameTimer::Now().count();
    // The answer brings a task that begins and ends at the same moment, but no message that the
    // level has risen. Until that comes, another click would pay for level 1 a second time.
    Answer(answer::GS_BUILDING_LEARN_ACK{
        .LearnKIND = 1,
        .LearnLV = 1,
        .RightNow = true,
        .TimedTask = {{.TaskUID = 5,
                       .GameObjID = ObjID(EnumCategory::Building, eBuildingKind::LAB, eBuildingKind::LAB),
                       .BeginTime = now,
                       .EndTime = now,
                       .Acceleration = static_cast<std::int16_t>(EnumAcceleration::Learn_Battle),
                       .KIND = 1}}});
    popup->_Button_Left->click();  // it still shows the price of the level that is already paid for
    EXPECT_TRUE(HasAskedNothing());
}

TEST_F(Researching, SpendsBoxesForWhatLacksAndNoOthers) {
    // A level costs 100 food. With none in hand, one of the two boxes is enough and the other must
    // stay closed. With 100 in hand, no box may be opened at all.
    const struct {
        const char* name;
        int food, boxes;
        bool canLearn;
        std::size_t opened;
    } cases[] = {
        {"he lacks food, and has a box", 0, 2, true, 1},
        {"he has all", 100, 2, true, 0},
        {"he has neither", 0, 0, false, 0},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        // Both amounts replace what the case before left behind, so the last case really starts
        // with nothing.
        Give(EnumResourcePoint::Food, c.food);
        HaveBoxes(c.boxes);
        Popup& popup = *Open<Popup>({.kind = 1});
        EXPECT_EQ(popup._Button_Right->isEnabled(), c.canLearn);
        // The food is the last row of the needs, after the required building.
        const auto* const food = popup.needs.sheet->GetSheetBlockHandler<NeedBlock>(popup.needs.sheet->ItemCount() - 1);
        EXPECT_EQ(food->btnRequirement->active() && food->sprGoto->active(), !c.canLearn) << "the row says so, too";
        popup._Button_Right->click();
        if (c.canLearn) {
            const auto* const request = Asked<proto::GS_BUILDING_LEARN_REQ>();
            EXPECT_EQ(request->LearnLV(), 1);
            // The request lists the boxes to open, so its length shows how many would be spent.
            EXPECT_EQ(request->NeedItemIDs().size(), c.opened);
            // The answer closes the popup but doesn't raise the level, which is why the second
            // case asks for level 1 again.
            Answer(answer::GS_BUILDING_LEARN_ACK{.LearnKIND = 1, .LearnLV = 1});
            EXPECT_FALSE(popup.IsOpened()) << "it goes on by itself";
        }
        popup.Close();
        pass(2);
    }
}

TEST_F(Researching, TakesFewerItemsThanksToBuffs) {
    // This replaces the price in food with 100 items of kind 7 and drops the required building, so
    // the item is row 0 of the needs.
    LoadSample<COMMON_LAB_INFO>("[TABLE]\nKIND LV Consumptions\n1 1 (Item.7:100)\n[DEFAULT]\nKIND Name\n1 Guns");
    LoadSample<COMMON_BUFF_INFO>(R"(
        [TABLE]
        KIND  Type     Recipient  BuffTarget  Properties
        1     Passive  Own        (Item)      (ConsumeItem.203:DIS:8000))");
    const ObjID buff(EnumCategory::Buff, 1);
    // The braces pass a pointer and a length of 1, a list holding just this buff. The 8000 acts as
    // the share that is still to be paid, in ten-thousandths: 100 * 8000 / 10000 = 80.
    User::CUserBuffManager().Grant({eBuffContributor::VIP}, {&buff, 1});
    EXPECT_EQ(Open<Popup>({.kind = 1})->needs.sheet->GetItemData<Need>(0)->needed, 80);
}

TEST_F(Researching, LeadsToTheOneBefore) {
    auto* const tree = Open<GUI_TacticsLabTechTreeWindow>({.targetLabKind = 2});
    Popup& popup = *Open<Popup>({.kind = 2, .title = "Tanks"});
    // The first need of Tanks is Guns at level 1. Its button must turn this same popup over to
    // Guns, with the tree still open, so the reference taken above goes on being valid.
    popup.needs.sheet->GetSheetBlockHandler<NeedBlock>(0)->btnRequirement->click();
    step();
    EXPECT_TRUE(tree->IsOpened());
    ASSERT_TRUE(popup.IsOpened());
    EXPECT_EQ(popup.card._Label_TechName->text, "Guns");
}

TEST_F(Researching, WaitsForTheOneBefore) {
    const ObjID lab(EnumCategory::Building, eBuildingKind::LAB, eBuildingKind::LAB);
    // Guns are under way for another minute. The popup for Tanks must hide its own offer and name
    // the research that occupies the laboratory.
    Receive(answer::GS_BASE_ASSET_UPDATE_NFY{
        .TimedTask = {{.TaskUID = 5,
                       .GameObjID = lab,
                       .EndTime = GameTimer::Now().count() + 60'000,
                       .Acceleration = static_cast<std::int16_t>(EnumAcceleration::Learn_Battle),
                       .KIND = 1}}});
    Popup& popup = *Open<Popup>({.kind = 2});
    EXPECT_FALSE(popup._Root_Available->active());
    EXPECT_EQ(popup._Label_ttSkillName->text, "Guns");

    // The end of the work comes in two messages: one removes the task, which frees the laboratory,
    // the other raises the level, which meets the need of Tanks. Level 2 is also the last one of
    // Guns, so opening the popup for them leads to the one for completed research.
    Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.DeletedTaskUID = {5}});
    Receive(answer::GS_BUILDING_LAB_NFY{.KIND = 1, .LV = 2});
    step();
    EXPECT_TRUE(popup._Root_Available->active());
    EXPECT_TRUE(popup.needs.Met());
    Open<Popup>({.kind = 1});
    EXPECT_TRUE(scene->IsDisplayOpened("GUI_TacticsLaboratoryCompletePopup"));
}

}  // namespace
}  // namespace game
