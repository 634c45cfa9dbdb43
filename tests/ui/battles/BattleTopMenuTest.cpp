#include "events/BattleEvents.h"
#include "ui/MessageFixture.h"
#include "ui/battles/GUI_BattleTopMenu.h"
#include "world/battle/BattleFixture.h"

namespace game {
namespace {

struct BattleTop : BattleFixture, MessagePlace {};

TEST_F(BattleTop, TellsHowLongItLastsAndHowMuchIsLeft) {
    StandIn::Instance().onStep = [] {};
    StandIn::Instance().gameOverFrame = 20 * 125;  // 125 seconds
    Enter(Data(CombatOf(EnumBattle::BATTLE_MONSTER)));
    const auto& bar = *Opened<GUI_BattleTopMenu>();
    StandIn::NotifyHPSum(1, player, squad, 996, 1000);
    StandIn::NotifyHPSum(2, monster, monsters, 1, 1000);
    const auto shownWith = [&](int secondsLeft) {
        while (BattleManager::GetRemainBattleTime() > secondsLeft) Pass(0.05);
        return bar.clock.Text() + (bar.goFXEmergencyFirst->active() ? " red " : " ") + bar.attacker->lblGaugeNum->text +
               " : " + bar.defender->lblGaugeNum->text;
    };
    EXPECT_EQ(shownWith(65), "01:05 100% : 1%");
    EXPECT_EQ(shownWith(31), "00:31 100% : 1%");
    EXPECT_EQ(shownWith(30), "00:30 red 100% : 1%");
}

TEST_F(BattleTop, ListsWhatHasToBeDoneUntilItIs) {
    using Notice = BATTLE_MISSION_NOTIFY;
    using enum Notice::EnumNotifyType;
    StandIn::Instance().onStep = [] {};
    Enter(Data(CombatOf(EnumBattle::BATTLE_TEST)));
    const auto& bar = *Opened<GUI_BattleTopMenu>();
    const auto tell = [](Notice::EnumNotifyType type, std::vector<std::string> keys, std::int64_t trigger) {
        GameEventHandler::Instance().InvokeDispatchedEvent(Notice{{}, type, std::move(keys), trigger});
        step();
    };
    tell(Show, {"A", "B"}, 1);
    tell(Show, {"C"}, 2);
    EXPECT_EQ(bar.sheetMission->ItemCount(), 3);
    tell(Complete, {}, 1);
    EXPECT_EQ(bar.sheetMission->ItemCount(), 3);
    Pass(1.1);
    ASSERT_EQ(bar.sheetMission->ItemCount(), 1);
    EXPECT_EQ(bar.sheetMission->GetItemData<GUI_BattleTopMenu::Mission>(0)->textKey, "C");
    tell(Clear, {}, 0);
    EXPECT_FALSE(bar.goMission->active());
}

}  // namespace
}  // namespace game
