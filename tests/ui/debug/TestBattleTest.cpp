// A developer puts a battle together and has it fought.
#include "data/local/LocalData.h"
#include "net/proto/GS_BATTLE.h"
#include "net/proto/INFO_SQUAD.h"
#include "ui/MessageFixture.h"
#include "ui/debug/GUI_DebugBattle.h"
#include "ui/debug/GUI_DebugBattleBuffPopup.h"
#include "ui/debug/GUI_DebugBattlePopup.h"
#include "world/battle/BattleFixture.h"

namespace game {
namespace {

struct TestBattles : BattleFixture, MessagePlace {
    TestBattles() {
        EnterGame();
        // The flag is static and outlives the fixture, so the destructor takes it back. Without
        // that, later tests in the same process would run with it still set.
        DebugWindow::isTestBuild = true;
    }
    ~TestBattles() override { DebugWindow::isTestBuild = false; }
    using Popup = GUI_DebugBattlePopup;
    // A step passes before the lookup, so that the popup can deal with the previous entry first.
    // The tests fetch the block anew for every entry instead of keeping the reference.
    static Popup::UnitBlock& Unit(Popup& popup, int order) {
        step();
        return *popup.sheetSquad->GetSheetBlockHandler<Popup::UnitBlock>(order);
    }
    static void Choose(PopupList& list, const char* item) {
        list.open();
        list.choose(item);
    }
    // Setting the value alone is no entry yet; submit() hands it over. The name hides
    // BattleFixture::Enter, which is why the last test has to call that one with its class.
    static void Enter(Input& input, const char* text) {
        input.value = text;
        input.submit();
    }
};

TEST_F(TestBattles, SendWhatWasEnteredAndKeepIt) {
    Login();
    Popup& popup = *Open<Popup>();
    Choose(*Unit(popup, 5).popupUnitType, "Soldier");  // the unit takes the first free place
    Enter(*Unit(popup, 0).inputUnitKind, "4");
    Enter(*Unit(popup, 0).inputUnitCount, "30");
    Enter(*Unit(popup, 0).inputUnitLevel, "0");  // a level is at least 1
    popup.btnTemplateAdd->click();
    Choose(*popup.popupTemplate, "New_01");
    popup.btnTemplateSave->click();

    auto& buffs = *Open<GUI_DebugBattleBuffPopup>();
    step();
    // 20000 goes in here and 2 is expected in UserStats()[1] below, so the field counts in
    // ten-thousandths.
    Enter(*buffs.sheetAttacker->GetSheetBlockHandler<GUI_DebugBattleBuffPopup::Block>(1)->inputBuff, "20000");
    buffs.Close();

    // One field holds both kind and level: "3,7" becomes KIND 3 and LV 7 in the request.
    Enter(*popup.inputMonsterKind, "3,7");
    popup.btnRunBattle->click();
    EXPECT_FALSE(popup.IsOpened());
    const auto* const asked = Asked<proto::GS_BATTLE_TEST_REQ>();
    ASSERT_TRUE(asked);
    ASSERT_EQ(asked->USER_TROOP().size(), 1u);
    const ObjID unit(asked->USER_TROOP()[0].Units()[0]);
    EXPECT_EQ(unit, ObjID(EnumCategory::Soldier, 4, 1, 30));
    EXPECT_EQ(asked->UserStats()[1], 2);
    EXPECT_EQ(asked->KIND(), 3);
    EXPECT_EQ(asked->LV(), 7);

    Popup& again = *Open<Popup>();
    EXPECT_EQ(*Unit(again, 0).inputUnitCount->value, "30");
    // After the reset the count is 1 again, so the 30 expected at the end has to come from the
    // template that was saved above.
    again.btnReset->click();
    EXPECT_EQ(*Unit(again, 0).inputUnitCount->value, "1");
    Choose(*again.popupTemplate, "New_01");
    again.btnTemplateLoad->click();
    EXPECT_EQ(*Unit(again, 0).inputUnitCount->value, "30");
}

TEST_F(TestBattles, NeedAUnitAndAMonster) {
    Login();
    // This is set before the popup opens, because it is the opening that mustn't overwrite it.
    LocalData::BattleDebugMonsterLevel = 7;
    Popup& popup = *Open<Popup>();
    EXPECT_EQ(LocalData::BattleDebugMonsterLevel.Value(), 7) << "to open it changes nothing";
    popup.btnRunBattle->click();
    EXPECT_TRUE(popup.IsOpened()) << "without a unit";
    Choose(*Unit(popup, 0).popupUnitType, "Soldier");
    Enter(*Unit(popup, 0).inputUnitKind, "4");
    // The unit has its type and kind by now, so the monster's kind 0 is what has to hold the
    // battle back.
    Enter(*popup.inputMonsterKind, "0");
    popup.btnRunBattle->click();
    EXPECT_TRUE(popup.IsOpened()) << "without a monster";
}

TEST_F(TestBattles, AreSteeredAndWatchedWhileTheyRun) {
    auto& overlay = *Open<GUI_DebugBattle>();
    Pass(1);
    EXPECT_EQ(overlay.sheet_Herolist->ItemCount(), 0);  // no battle runs
    BattleFixture::Enter(Data(CombatOf(EnumBattle::BATTLE_MONSTER)));
    Pass(0.6);  // the battle lasts three seconds
    EXPECT_EQ(overlay.sheet_Herolist->ItemCount(), 1);
    overlay.btnPause->click();
    EXPECT_TRUE(BattleManager::IsPauseBattle());
    EXPECT_EQ(overlay.lblSpeed->text, "0x");
    EXPECT_TRUE(overlay.sprPlayIcon->active());
    overlay.btnSpeed->click();  // ignored during a pause
    // The 1x expected after this click shows that the speed click was dropped and not kept for
    // later; otherwise 2x would stand here.
    overlay.btnPause->click();
    EXPECT_FALSE(BattleManager::IsPauseBattle());
    EXPECT_EQ(overlay.lblSpeed->text, "1x");
    overlay.btnSpeed->click();
    EXPECT_EQ(overlay.lblSpeed->text, "2x");
}

}  // namespace
}  // namespace game
