// Units are made, enhanced and turned into better ones.
#include "core/time/GameTimer.h"
#include "data/local/LocalData.h"
#include "data/shown/FontColor.h"
#include "data/tables/CLIENT_CONST_INFO.h"
#include "data/tables/COMMON_BATTLE_ATTACK_INFO.h"
#include "data/tables/COMMON_BATTLE_PUBLIC_INFO.h"
#include "data/tables/COMMON_BUILDING_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "data/tables/COMMON_UNIT_BUFF_INFO.h"
#include "data/tables/COMMON_UNIT_PUBLIC_INFO.h"
#include "data/tables/COMMON_UNIT_SOCKET_INFO.h"
#include "data/tables/COMMON_UNIT_SOLDIER_INFO.h"
#include "model/Holdings.h"
#include "model/tasks/UserTimedTaskManager.h"
#include "net/answer/GS_BUILDING.h"
#include "net/answer/GS_UNIT.h"
#include "net/answer/INFO_TIMEDTASK.h"
#include "net/proto/GS_BUILDING.h"
#include "net/proto/GS_UNIT.h"
#include "net/proto/GS_USER.h"
#include "platform/shop/FilledShop.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/base/GUI_AccelerationInfoPopup.h"
#include "ui/base/GUI_TimedTaskAccelerationPopup.h"
#include "ui/models/GUI_ModelViewManager.h"
#include "ui/system/HistoryManager.h"
#include "ui/troops/GUI_BuildinginfoPopup.h"
#include "ui/troops/GUI_BuildinginfoSelectPopup.h"
#include "ui/troops/GUI_BuildinginfoWindow22.h"
#include "ui/troops/GUI_DetailInfoToolTip.h"
#include "ui/troops/GUI_UnitBuffPopup.h"
#include "ui/troops/GUI_UnitMixPopup.h"
#include "ui/troops/GUI_UnitProductWindow.h"
#include "ui/troops/GUI_UnitReinforcePopup.h"
#include "ui/troops/GUI_UnitReinforceResultPopup.h"

namespace game {
namespace {

using Window = GUI_UnitProductWindow;

// Sets up tables, a barrack, an inn, food and gold for tests that click through the windows in
// which units are made, enhanced, advanced and dismissed. A test changes what the player holds,
// clicks, checks which request went out, and then plays the server by answering or refusing it.
// Amounts given to the helpers are new totals and not additions. Many results show up after a
// step, so a check that follows a click or a message often needs one first.
struct UnitProduction : GameFixture {  // a barrack that makes up to 22 at once, each for 10 food and a minute
    UnitProduction() {
        // One gold stands for 60 seconds or 10 food. A price of 13 gold stays below the 100 from
        // which the player is asked first, so most tests buy without a question.
        LoadSample<COMMON_CONST_INFO>(R"(
            [CONST]
            TIME_VALUE_PER_GOLD           60
            RESOURCE_VALUE_FOOD_PER_GOLD  10
            OPEN_GOLD_POPUP_USE_VALUE     100
            ACCELERATOR_ALL_OVER_TIME     600)");
        // Level 2 of the barrack adds the second soldier and leaves the limit of 22 as it is. The
        // inn has room for 100 units, which can lower an order below that limit.
        LoadSample<COMMON_BUILDING_INFO>(R"(
            [TABLE]
            KIND  Level  SubLevel  Products                 Properties
            200   1      0         (Soldier.1)              (QuantityProduct.1006:BASE:22)
            200   2      0         (Soldier.1),(Soldier.2)  (QuantityProduct.1006:BASE:22)
            202   1      0         -                        (Capacity.1006:BASE:100)
            [DEFAULT]
            KIND  Name     MaxLevel
            200   Barrack  2
            202   Inn      1
            [CONST]
            DEFAULT_SUBLEVEL  0)");
        // Soldier 2 needs a barrack of level 2, which also holds back the advance from soldier 1.
        // That advance costs 3 of resource 5 for each unit.
        LoadSample<COMMON_UNIT_SOLDIER_INFO>(R"(
            [TABLE]
            KIND  PublicInfoKIND  Tier  MaxLife  Defense  Consumptions     Requirements      Properties
            1     1               1     100      20       (Resource.1:10)  -                 (TimeProduct.1006:BASE:60)
            2     2               2     200      40       (Resource.1:20)  (Building.200:2)  (TimeProduct.1006:BASE:60)
            [ADVANCE]
            KIND  Consumptions
            1     (Resource.5:3))");
        LoadSample<COMMON_UNIT_PUBLIC_INFO>("[TABLE]\nKIND Name AssetName\n1 Recruit soldier_1\n2 Veteran soldier_2");
        // A box holds 100 food, enough for ten recruits. The accelerator takes off 1320 seconds,
        // which is exactly the time of a full order: 22 recruits at 60 seconds.
        LoadSample<COMMON_ITEM_INFO>(R"(
            [TABLE]
            KIND  Name  Type         Properties
            7     Box   RESOURCE     (Resource.1:100)
            8     Hour  ACCELERATOR  (Accelerator.1:ADD:-1320))");
        Build(eBuildingKind::BARRACK, 1);
        Build(eBuildingKind::INN, 1);
        Give(EnumResourcePoint::Food, 130);
        Give(EnumResourcePoint::Gold, 99);
    }
    Window& OpenWindow() { return *Open<Window>({.buildingKind = eBuildingKind::BARRACK}); }
    static void Have(int item, int count) {
        // The item number serves as kind and as identity, so a second call changes the same entry
        // instead of adding another.
        Receive(answer::GS_BASE_ASSET_UPDATE_NFY{
            .Items = {{.ItemID = ObjID(EnumCategory::Item, item, item), .Count = count}}});
    }
    static void Own(int soldiers) {
        // The count replaces the earlier one: after Own(20), Own(25) leaves 25 recruits and not
        // 45.
        Receive(answer::GS_BASE_ASSET_UPDATE_NFY{
            .Units = {{.ContentID = static_cast<std::int64_t>(kRecruit.ContentID()), .Count = soldiers}}});
    }
    static inline const ObjID kRecruit{EnumCategory::Soldier, 1};
    static constexpr std::uint64_t kSocket = ObjID::MakeContentID(EnumCategory::UnitSocket, 1);
};

TEST_F(UnitProduction, OrdersWhatCanBePaidAndHoused) {
    const struct {
        const char* name;
        int food, boxes, owned;
        const char* count;
        bool canOrder;
    } cases[] = {
        {"as his food allows", 130, 0, 0, "13/22", true},
        {"boxes fill the rest", 130, 1, 0, "22/22", true},
        {"the inn is nearly full", 500, 0, 95, "5/22", true},
        {"nothing", 0, 0, 0, "1/22", false},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        Give(EnumResourcePoint::Food, c.food);
        Have(7, c.boxes);
        Own(c.owned);
        Window& window = OpenWindow();
        EXPECT_EQ(window.lblProductCount->text, c.count);
        EXPECT_EQ(window.btnProduct->isEnabled(), c.canOrder);
        // Each case needs a window opened afresh, which proposes a number from the new amounts.
        window.Close();
    }
}

TEST_F(UnitProduction, AsksOnceAndNamesTheBoxes) {
    Have(7, 5);
    Window& window = OpenWindow();
    // Goes from 22 down to 21, which cost 210 food. He has 130, so one box of 100 covers the
    // missing 80 and the other four are kept.
    window.btnMinus->click();
    window.btnProduct->click();
    window.btnProduct->click();
    const auto* const request = Asked<proto::GS_BUILDING_PRODUCT_REQ>();
    EXPECT_EQ(request->ProductCount(), 21);
    ASSERT_EQ(request->NeedItemIDs().size(), 1u);
    // Value1 of the identity carries how many boxes are to be opened, while its kind tells which.
    EXPECT_EQ(ObjID(request->NeedItemIDs()[0]).Value1(), 1) << "80 food are missing";
    EXPECT_FALSE(window.IsOpened());
    // The second click came before any answer and must not order twice.
    EXPECT_FALSE(Next<proto::GS_BUILDING_PRODUCT_REQ>());
}

TEST_F(UnitProduction, LeadsToTheInnWhenItIsFull) {
    Own(100);
    // With no room left the click does not order: it opens a box whose first button offers the
    // upgrade.
    OpenWindow().btnProduct->click();
    EXPECT_NE(Box(), "");
    EXPECT_EQ(Buttons()[0], "BASE_UI_COMMON_UPGRADE");
    EXPECT_TRUE(HasAskedNothing());
}

TEST_F(UnitProduction, SpendsAcceleratorsAlongWithFullOrders) {
    Give(EnumResourcePoint::Food, 500);
    // With this set, the order below goes out straight from the button. The test that clears it
    // has to pass GUI_AccelerationInfoPopup first.
    LocalData::NotUse_AccelerationList = true;
    Window& window = OpenWindow();
    window.m_btnAutoAcceleration->click();
    EXPECT_FALSE(window.m_goAutoAccelerationCheck->active()) << "he has none";
    Have(8, 1);
    window.m_btnAutoAcceleration->click();
    EXPECT_TRUE(window.m_goAutoAccelerationCheck->active());
    // The button is a switch that is on by now, so the first click turns it off and the second one
    // on again.
    for (const bool on : {false, true}) {
        window.m_btnAutoAcceleration->click();
        pass(1);
        EXPECT_EQ(window.m_aniEffect->active(), on);
    }
    EXPECT_EQ(window.m_aniEffect->state().name, "") << "its beginning, and not the end that it played last";
    window.btnProduct->click();
    // 500 food allows the full 22, which take 1320 seconds, so one accelerator covers them exactly
    // and nothing is wasted that he would have to be asked about.
    EXPECT_EQ(Asked<proto::GS_BUILDING_PRODUCT_ASSIGN_BY_ACCELERATION_REQ>()->AccelItem().size(), 1u);
}

TEST_F(UnitProduction, TellsThatBoxesGoAlongWithEachOrder) {
    engine::setAssetsFolder(oldAssets);  // this folder has the colours
    LoadSample<CLIENT_CONST_INFO>("[CONST]\nTOOLTIP_PASS_LEVEL 9");
    Have(7, 5);
    Window& window = OpenWindow();
    const auto* const held = window.needs.sheet->GetItemData<Need>(0);
    // The amount held counts the boxes that the order would open and not all five: 130 and one box
    // of 100 make 230, against 220 for 22 recruits.
    EXPECT_EQ(held->name, Util::MakeLabelColorBBCodeText("230", FONT_COLOR::ORANGE_1) + "/ 220");
    // The hint shows when the window opens and again after the count changes, and each time it
    // goes away by itself. 21 recruits cost 210, which still needs a box.
    for (const char* const count : {"22/22", "21/22"}) {
        EXPECT_EQ(window.lblProductCount->text, count);
        EXPECT_TRUE(window.m_goAutoResourceUse_Tooltip->active());
        pass(6);
        EXPECT_FALSE(window.m_goAutoResourceUse_Tooltip->active());
        window.btnMinus->click();
    }
    window.count.Select(5);  // the player has enough food for five
    // Five recruits cost 50 of his 130 food, so no box is opened and there is nothing to hint at.
    EXPECT_FALSE(window.m_goAutoResourceUse_Tooltip->active());
}

TEST_F(UnitProduction, AsksBeforeItWastesAccelerators) {
    Give(EnumResourcePoint::Food, 500);
    LocalData::NotUse_AccelerationList = false;
    Have(8, 2);
    Window& window = OpenWindow();
    window.m_btnAutoAcceleration->click();
    // Ten recruits take 600 seconds and the accelerator takes off 1320. The 720 left over exceed
    // the 600 of ACCELERATOR_ALL_OVER_TIME, which brings up the question.
    window.count.Select(10);  // takes twelve minutes less than one accelerator takes off
    window.btnProduct->click();
    step();
    Opened<GUI_AccelerationInfoPopup>()->m_btnUse->click();
    EXPECT_NE(Box(), "");
    // Choosing the accelerators is not yet the order. The request goes out after the second
    // question is confirmed.
    EXPECT_TRUE(HasAskedNothing());
    Press(Buttons()[0]);
    step();
    EXPECT_EQ(Asked<proto::GS_BUILDING_PRODUCT_ASSIGN_BY_ACCELERATION_REQ>()->ProductCount(), 10);
}

TEST_F(UnitProduction, SellsThemAtOnceForGold) {
    Window& window = OpenWindow();
    // 13 recruits take 13 minutes at one gold a minute. The food is at hand and adds nothing to
    // the price.
    EXPECT_EQ(window.lblImmediateProductPrice->text, "13");
    window.btnImmediateProduct->click();
    window.btnImmediateProduct->click();
    EXPECT_EQ(Asked<proto::GS_BUILDING_PRODUCT_ASSIGN_REQ>()->ProductCount(), 13);
    // The second click found the window waiting for its answer, so there is one request for two
    // clicks.
    EXPECT_TRUE(HasAskedNothing());
    Answer(answer::GS_BUILDING_PRODUCT_ASSIGN_ACK{});
    EXPECT_TRUE(window.m_aniEffect_Model->active());
    // One gold less than the price of 13, so the click leads to the shop instead of asking the
    // server.
    Give(EnumResourcePoint::Gold, 12);
    window.btnImmediateProduct->click();
    EXPECT_EQ(Box(), "COMMON_UI_POPUP_MOVE_GOLD_SHOP");
    Give(EnumResourcePoint::Food, 20);
    Own(13);
    step();
    EXPECT_EQ(window.lblProductCount->text, "2/22") << "what is left buys no more";
    Give(EnumResourcePoint::Food, 130);
    Own(14);
    step();
    // The number follows the food down and up again, because the window proposed it and the player
    // did not choose it.
    EXPECT_EQ(window.lblProductCount->text, "13/22");
}

TEST_F(UnitProduction, KeepsTheNumberThatThePlayerHasChosen) {
    Window& window = OpenWindow();
    window.btnMinus->click();
    // A click on the button makes the number his own. Later updates must leave it alone, although
    // his food would still pay for 13.
    EXPECT_EQ(window.lblProductCount->text, "12/22");
    Own(1);
    step();
    EXPECT_EQ(window.lblProductCount->text, "12/22");
    scene->RefreshAll();  // as after each login
    EXPECT_EQ(window.lblProductCount->text, "12/22");
}

TEST_F(UnitProduction, SellsOnlyWhatThePlayerWasAskedAbout) {
    // The price of 13 now reaches the limit of 10, so the player is asked before he buys.
    LoadSample<COMMON_CONST_INFO>(
        "[CONST]\nTIME_VALUE_PER_GOLD 60\nRESOURCE_VALUE_FOOD_PER_GOLD 10\nOPEN_GOLD_POPUP_USE_VALUE 10");
    Window& window = OpenWindow();
    window.btnImmediateProduct->click();
    EXPECT_NE(Box(), "");
    Give(EnumResourcePoint::Food, 500);
    Own(1);  // the window now proposes all 22
    step();
    EXPECT_EQ(window.lblProductCount->text, "22/22");
    Press(Buttons().front());
    // The order keeps the 13 that the question was about, although the window shows 22 by the time
    // he confirms.
    EXPECT_EQ(Asked<proto::GS_BUILDING_PRODUCT_ASSIGN_REQ>()->ProductCount(), 13);
}

TEST_F(UnitProduction, ExplainsTheUnitBesideIt) {
    // The second round has to work with a window built anew, after the first one was destroyed, so
    // nothing may hold on to the old one.
    for (int i = 0; i < 2; ++i) {
        Window& window = OpenWindow();
        window.btn_abilityDetailInfo->click();
        EXPECT_TRUE(Opened<GUI_DetailInfoToolTip>()->active());
        window.btn_abilityDetailInfo->click();
        EXPECT_FALSE(Opened<GUI_DetailInfoToolTip>());
        window.btn_abilityDetailInfo->click();
        // The tooltip is open again here, and closing the window must take it along.
        window.Close();
        EXPECT_FALSE(Opened<GUI_DetailInfoToolTip>());
        destroy(window.object());  // as the scene does with windows that stay closed for long
        step();
    }
}

TEST_F(UnitProduction, ShowsWhatIsBeingMade) {
    const auto now = GameTimer::Now().count();
    // A task of two and a half minutes, of which one has passed. KIND is the soldier being made,
    // and GameObjID is the barrack that makes him.
    const auto work = answer::INFO_TIMEDTASK{.TaskUID = 3,
                                             .GameObjID = ObjID(EnumCategory::Building, 200, 200),
                                             .BeginTime = now - 60'000,
                                             .EndTime = now + 90'000,
                                             .Acceleration = static_cast<std::int16_t>(EnumAcceleration::Product),
                                             .KIND = 1};
    Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.TimedTask = {work}});
    Window& window = OpenWindow();
    EXPECT_TRUE(window.btnProductAcceleration->active());
    EXPECT_FALSE(window.btnProduct->active());
    // 90 seconds are left, which at 60 per gold makes 1.5 and is rounded up to 2.
    EXPECT_EQ(window.lblImmediateProductPrice->text, "2");
    EXPECT_FALSE(window.btnPlus->isEnabled());
    EXPECT_TRUE(window.btnMinus->isEnabled());
    window.btnProductAcceleration->click();
    step();
    EXPECT_TRUE(Opened<GUI_TimedTaskAccelerationPopup>());
    auto done = work;
    // The same TaskUID comes again with an end that lies a second back, so EndTimedOut finds the
    // task over and the window closes.
    done.EndTime = now - 1000;
    Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.TimedTask = {done}});
    User::UserTimedTaskManager().EndTimedOut();
    step();
    EXPECT_FALSE(Opened<Window>()) << "they are ready";
}

TEST_F(UnitProduction, BeginsWithTheUnitThatIsWanted) {
    // At level 1 the barrack does not offer the second soldier, so he could not be chosen.
    Build(eBuildingKind::BARRACK, 2);
    const auto shown = [&](std::int64_t asked) {
        Window& window = *Open<Window>({.buildingKind = eBuildingKind::BARRACK, .selectItemKind = asked});
        const std::string name = window.lblBottomDetailTitle->text;
        EXPECT_TRUE(GUI_ModelViewManager::Find(window)) << "it stands beside its figures ";
        window.Close();
        return name;
    };
    EXPECT_EQ(shown(0), "Recruit");
    EXPECT_EQ(shown(2), "Veteran");
    // The wish is static and outlives the window. The next opening uses it up, which is why the
    // order of the last two calls matters.
    Window::reserveSelectKINDSoldier = 2;
    EXPECT_EQ(shown(0), "Veteran");
    EXPECT_EQ(shown(0), "Recruit") << "the guide asks once";
}

// Adds one stat of the recruit that can be enhanced twice: defence rises by 0, 5 and 8 at grades
// 0, 1 and 2, and each step costs 40 food. Grade 2 is the last row and so the highest grade.
struct Reinforcing : UnitProduction {
    Reinforcing() {
        LoadSample<COMMON_UNIT_BUFF_INFO>(R"(
            [TABLE]
            Key  EnhanceLv  Target       StatKind  EnhanceValue  Rate  Consumptions
            9    0          (Soldier.1)  Defense   0             0     -
            9    1          (Soldier.1)  Defense   5             3350  (Resource.1:40)
            9    2          (Soldier.1)  Defense   8             100   (Resource.1:40))")
            .PostLoad();
    }
    GUI_UnitReinforcePopup& OpenPopup() {
        return *Open<GUI_UnitReinforcePopup>({.unit = kRecruit, .stat = EnumBuffCategory::Defense});
    }
    // Plays one whole try, from the popup through its question to the step after it. The server's
    // answer is left to the test.
    void Reinforce() {
        OpenPopup().btn_Reinforce->click();
        Press("UI_COMMON_CONFIRM_YES");
        step();
    }
};

TEST_F(Reinforcing, TellsWhatAGradeTakesAndBrings) {
    auto& popup = OpenPopup();
    EXPECT_TRUE(popup.list_unitBuffInfo.objectAt(0).active());
    EXPECT_FALSE(popup.list_unitBuffInfo.objectAt(1).active());
    EXPECT_EQ(popup.costs.sheet->GetItemData<Need>(0)->name, "130/40");
    EXPECT_TRUE(popup.btn_Reinforce->isEnabled());
    // One food less than the grade costs, and the open popup has to notice it.
    Give(EnumResourcePoint::Food, 39);
    step();
    EXPECT_FALSE(popup.btn_Reinforce->isEnabled());
}
TEST_F(Reinforcing, AsksOnceAndShowsHowItWent) {
    Reinforce();
    // The request names the grade that the unit has now, not the one it should reach.
    EXPECT_EQ(Asked<proto::GS_UNIT_STAT_ENHANCE_REQ>()->UnitEnhanceLv(), 0u);
    Answer(answer::GS_UNIT_STAT_ENHANCE_ACK{.IsSucceed = false});
    step();
    EXPECT_FALSE(Opened<GUI_UnitReinforcePopup>());
    const auto result = Opened<GUI_UnitReinforceResultPopup>();
    result->btn_btnConfirm->click();
    // A click must not skip the show. The 40 steps of 0.1 below let it end, and then the same
    // button works.
    EXPECT_TRUE(result->IsOpened()) << "it still plays";
    for (int i = 0; i < 40; ++i) step(0.1f);
    EXPECT_FALSE(result->list_unitBuffInfo[0].go_BuffArrow->active()) << "nothing has changed";
    result->btn_btnConfirm->click();
    step();
    EXPECT_TRUE(Opened<GUI_UnitReinforcePopup>()) << "for the next try";
}
TEST_F(Reinforcing, GoesOnToTheHighestGrade) {
    Reinforce();
    // The answer says which grade was reached, and here it goes from 0 straight to 2. The identity
    // 9 is the Key of the buff table.
    Answer(answer::GS_UNIT_STAT_ENHANCE_ACK{
        .UnitStat = {{.ContentID = ObjID::MakeContentID(EnumCategory::UnitStat, 9),
                      .UnitContentID = kRecruit.ContentID(),
                      .TargetContentID = kRecruit.ContentID(),
                      .TargetStatKind = static_cast<std::uint32_t>(EnumBuffCategory::Defense),
                      .UnitEnhanceLv = 2}},
        .IsSucceed = true});
    step();
    const auto result = Opened<GUI_UnitReinforceResultPopup>();
    for (int i = 0; i < 40; ++i) step(0.1f);
    EXPECT_TRUE(result->list_unitBuffInfo[0].go_BuffArrow->active()) << "from the old value to the new one";
    result->btn_btnConfirm->click();
    step();
    EXPECT_FALSE(Opened<GUI_UnitReinforcePopup>()) << "nothing is left to enhance";
    // The result popup comes back in another state in place of the one for the next try. The
    // assertion guards the access in the line after it.
    ASSERT_TRUE(Opened<GUI_UnitReinforceResultPopup>()) << "which says so";
    EXPECT_TRUE(Opened<GUI_UnitReinforceResultPopup>()->go_groupMaxEnhanceUnit->active());
}
TEST_F(Reinforcing, CanBeTriedAgainAfterARefusal) {
    Reinforce();
    EXPECT_FALSE(Next<proto::GS_BUILDING_PRODUCT_REQ>());
    // A refusal must end the waiting just as an answer does, or the second try would send nothing.
    Refuse(ePACKET_ID::GS_UNIT_STAT_ENHANCE_ACK, 1);
    step();
    Escape();
    Reinforce();
    EXPECT_TRUE(Asked<proto::GS_UNIT_STAT_ENHANCE_REQ>());
}

TEST_F(UnitProduction, UnlocksANewSocketOnceAndNotWhileHeEnhances) {
    LoadSample<COMMON_UNIT_SOCKET_INFO>("[SLOTTABLE]\nKIND UnitType SlotNum EnhanceCount\n1 Soldier 1 5");
    Window& window = OpenWindow();
    // This popup stands over the window, and the socket must not open behind it, where the player
    // would miss it.
    Open<GUI_UnitReinforceResultPopup>({GUI_UnitReinforceResultPopup::State::AlreadyMax, kRecruit});
    Receive(
        answer::GS_UNIT_SOCKET_SLOT_NFY{.UnitSocket = {{.ContentID = kSocket}},
                                        .NewMarks = {{.NewMarkID = ObjID(EnumNewMark::Operation, 30, 1), .Value = 1}}});
    step();
    EXPECT_FALSE(window.lst_Socket[0].IsOpen());
    Opened<GUI_UnitReinforceResultPopup>()->Close();
    // Grade 5 reaches the EnhanceCount of the socket, which the label then shows as 5/5.
    Receive(answer::GS_UNIT_STAT_ENHANCE_ACK{.UnitStat = {{.ContentID = ObjID::MakeContentID(EnumCategory::UnitStat, 9),
                                                           .UnitContentID = kRecruit.ContentID(),
                                                           .UnitEnhanceLv = 5}}});
    step();
    EXPECT_FALSE(window.lst_Socket[0].IsOpen()) << "its lock breaks first";
    EXPECT_EQ(window.lst_Socket[0].lbl_Enhance->text, "5/5");
    // 22 steps of 0.1 give the lock time to break. The mark of the new socket is deleted on the
    // server after that.
    for (int i = 0; i < 22; ++i) step(0.1f);
    EXPECT_TRUE(window.lst_Socket[0].IsOpen());
    EXPECT_EQ(Asked<proto::GS_USER_NEWMARK_DELETE_REQ>()->NewMarkID().size(), 1u);
    // The same socket comes again without a new mark, so it is not unlocked a second time and no
    // mark is deleted.
    Receive(answer::GS_UNIT_SOCKET_SLOT_NFY{.UnitSocket = {{.ContentID = kSocket}}});
    step();
    EXPECT_TRUE(HasAskedNothing());
}

TEST_F(UnitProduction, SetsNewBuffsForAPrice) {
    LoadSample<COMMON_UNIT_SOCKET_INFO>(R"(
        [SLOTTABLE]
        KIND  UnitType  SlotNum  EnhanceCount
        1     Soldier   1        0
        2     Soldier   2        5
        [GRADETABLE]
        Grade  EnhanceCount  Consumptions
        1      0             (Resource.1:50))");
    // Two rows for soldiers fill two places, and the third stays hidden. The second socket needs 5
    // enhancements and he has none, hence 0/5.
    auto& popup = *Open<GUI_UnitBuffPopup>({.unit = kRecruit});
    EXPECT_TRUE(popup.lst_Socket.objectAt(1).active());
    EXPECT_FALSE(popup.lst_Socket.objectAt(2).active());
    EXPECT_EQ(popup.lst_Socket[1].lbl_Enhance->text, "0/5");
    popup.btn_Change->click();
    EXPECT_EQ(Box(), "") << "no socket is open";
    // Opens the first socket without a request, so that there is something to change.
    Receive(answer::GS_UNIT_SOCKET_CHANGE_ACK{.UnitSocket = {{.ContentID = kSocket}}});
    // The change costs 50 food, so 49 is just too little and 50 just enough.
    for (const int food : {49, 50}) {
        Give(EnumResourcePoint::Food, food);
        step();
        EXPECT_EQ(popup.btn_Change->isEnabled(), food == 50);
    }
    popup.btn_Change->click();
    EXPECT_NE(Box(), "");
    Press(Buttons()[0]);
    step();
    EXPECT_TRUE(Asked<proto::GS_UNIT_SOCKET_CHANGE_REQ>());
    Answer(answer::GS_UNIT_SOCKET_CHANGE_ACK{.UnitSocket = {{.ContentID = kSocket}}});
    // The button stays off until the effect is over. His 50 food is untouched in this test, so it
    // can come on again after the ten steps.
    EXPECT_FALSE(popup.btn_Change->isEnabled()) << "while they change";
    EXPECT_TRUE(popup.lst_Socket[0].go_Effect->active());
    for (int i = 0; i < 10; ++i) step(0.1f);
    EXPECT_TRUE(popup.btn_Change->isEnabled());
    EXPECT_FALSE(popup.lst_Socket[0].go_Effect->active());
}

TEST_F(UnitProduction, TurnsUnitsIntoBetterOnes) {
    Own(20);
    auto& popup = *Open<GUI_UnitMixPopup>({.buildingKind = eBuildingKind::INN, .kind = 1});
    // He has units and gold enough, but the better soldier needs a barrack of level 2.
    EXPECT_FALSE(popup.btnCreate->isEnabled());
    Build(eBuildingKind::BARRACK, 2);
    step();
    EXPECT_TRUE(popup.btnCreate->isEnabled()) << "the barrack has got better meanwhile";
    EXPECT_EQ(popup.lblTotalCount->text, "20 / 20");
    // All 20 are proposed, at 3 gold each.
    EXPECT_EQ(popup.lblValue->text, "60");
    Input& field = *popup.object().find("inputCount")->get<Input>();
    field.value = "0";
    popup.btnCreate->click();
    EXPECT_TRUE(HasAskedNothing());
    field.value = "12";
    // A number above what he has is turned down as a whole, and the field keeps the 12 instead of
    // going to the limit.
    field.value = "120";  // more than the player has
    EXPECT_EQ(*field.value, "12");
    Own(25);
    step();
    EXPECT_EQ(popup.lblTotalCount->text, "12 / 25") << "he has chosen twelve";
    field.value = "20";
    popup.btnCreate->click();
    popup.btnCreate->click();
    EXPECT_EQ(Asked<proto::GS_BUILDING_ADVANCE_REQ>()->Count(), 20);
    EXPECT_TRUE(HasAskedNothing());
    const auto held = [](int kind, int count) {
        return answer::INFO_UNIT{
            .ContentID = static_cast<std::int64_t>(ObjID::MakeContentID(EnumCategory::Soldier, kind)), .Count = count};
    };
    // The answer carries new totals: 20 of the 25 recruits became veterans and 5 are left.
    Answer(answer::GS_BUILDING_ADVANCE_ACK{.Units = {held(1, 5), held(2, 20)}});
    EXPECT_FALSE(popup.btnCreate->isEnabled()) << "it is about to close";
    step(1);
    EXPECT_FALSE(Opened<GUI_UnitMixPopup>());

    const FilledShop shop;
    // The 5 recruits left would cost 15 gold, one more than he has.
    Give(EnumResourcePoint::Gold, 14);
    Open<GUI_UnitMixPopup>({.buildingKind = eBuildingKind::INN, .kind = 1})->btnCreate->click();
    EXPECT_EQ(Box(), "COMMON_UI_POPUP_MOVE_GOLD_SHOP");
    Press("UI_COMMON_CONFIRM_CHECK");
    EXPECT_FALSE(Opened<GUI_UnitMixPopup>());
    EXPECT_TRUE(HistoryManager::Instance().CheckPreviousWindow<GUI_BuildinginfoWindow22>()) << "from the shop";
    // The history is shared by the whole program, so what the shop left in it would reach the next
    // test.
    HistoryManager::Instance().ClearUIStack();
}

TEST_F(UnitProduction, ListsThoseAtHomeAndDismissesSome) {
    Own(30);
    const ObjID foreign(EnumCategory::Soldier, 9);  // no barrack makes this kind
    Receive(answer::GS_BASE_ASSET_UPDATE_NFY{
        .Squads = {{.GameObjID = ObjID(EnumCategory::Squad, 1, 1),
                    .Units = {{.ContentID = static_cast<std::int64_t>(foreign.ContentID()), .Count = 4}}}}});
    const Ref window = Open<GUI_BuildinginfoWindow22>({.buildingKind = eBuildingKind::INN});
    step();
    // Units in squads take up room too: 30 at home and 4 away make 34. The kind that no barrack
    // makes is counted as well.
    EXPECT_EQ(window->lblPossesionValue->text, "34 / 100");
    EXPECT_EQ(window->lblSquadUnitValue->text + " " + window->lblWaitingValue->text, "4 30");
    const auto* const later = window->sheetUnit->GetItemData<GUI_BuildinginfoWindow22::ItemData>(1);
    // The veteran is listed but locked, since the barrack is still at level 1.
    EXPECT_FALSE(later->isOpen);
    const Ref locked = Open<GUI_BuildinginfoPopup>({.unit = ObjID(EnumCategory::Soldier, 2)});
    EXPECT_TRUE(locked->goInfo->active());
    EXPECT_FALSE(locked->btnProduce->active());
    // The dismissal below uses the same type of popup, so this one has to be gone before Opened
    // looks for it.
    locked->Close();

    const Ref own = Open<GUI_BuildinginfoSelectPopup>({.unit = kRecruit});
    // The way to the advance is open even at this level. The create button of GUI_UnitMixPopup is
    // what holds it back.
    EXPECT_TRUE(own->btnAdvancement->isEnabled());
    own->btnKick->click();
    step();
    const Ref popup = Opened<GUI_BuildinginfoPopup>();
    Input& field = *popup->object().find("goSlider/inptCount")->get<Input>();
    field.value = "12";
    field.value = "120";  // more than the player has
    EXPECT_EQ(*field.value, "12");
    popup->btnProduce->click();
    // This button sends the dismissal here, and two clicks must still make one request.
    popup->btnProduce->click();
    EXPECT_EQ(Asked<proto::GS_BUILDING_FIRE_REQ>()->Count(), 12);
    EXPECT_TRUE(HasAskedNothing());
    Refuse(ePACKET_ID::GS_BUILDING_FIRE_ACK, 31006);
    // After a refusal the popup stays and its button works again, so he can repeat the request at
    // once.
    EXPECT_TRUE(popup->IsOpened());
    popup->btnProduce->click();
    EXPECT_TRUE(Asked<proto::GS_BUILDING_FIRE_REQ>());
    Answer(answer::GS_BUILDING_FIRE_ACK{
        .Units = {{.ContentID = static_cast<std::int64_t>(kRecruit.ContentID()), .Count = 18}}});
    step();
    EXPECT_FALSE(Opened<GUI_BuildinginfoPopup>() || Opened<GUI_BuildinginfoSelectPopup>());
    // 12 of the 30 recruits are gone, so 18 at home and the 4 in the squad make 22.
    EXPECT_EQ(window->lblPossesionValue->text, "22 / 100");
}

}  // namespace
}  // namespace game
