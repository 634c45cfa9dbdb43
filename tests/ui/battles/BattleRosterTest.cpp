// Windows that list who fights in a battle, and what can be won.
#include "data/tables/COMMON_PACKAGE_INFO.h"
#include "tools/TableWriter.h"
#include "ui/MessageFixture.h"
#include "ui/battles/GUI_BattleRewardInfoPopup.h"
#include "ui/battles/GUI_ReplayBattle.h"
#include "world/battle/BattleContainer.h"
#include "world/battle/BattleManager.h"

namespace game {
namespace {
using enum TeamSide;

// Checks the list of fighters in a replay and the list of rewards that a battle can bring. For the
// first, Join() fills BattleManager and BattleContainer, and the sheet is read as text while time
// passes; for the second, the rewards are handed to the window when it opens. Both singletons are
// emptied after each test, so its fighters don't turn up in the next.
struct BattleRoster : MessageFixture {
    ~BattleRoster() override {
        BattleContainer::Instance().Reset();
        BattleManager::Info() = {};
    }
    // One number serves for the player, his squad and his soldier, so RemoveUnit() with soldier 1
    // and that number takes away all he has. A waiting player is named and queued but gets no
    // unit.
    static void Join(std::uint64_t user, bool isWaiting = false) {
        const ObjID id(EnumCategory::User, 0, user), squad(EnumCategory::Squad, 0, user);
        BattleManager::Info().Teams[TEAM_SIDE_ATTACKER].users[user] = {.UserID = id, .Name = std::to_string(user)};
        auto& battle = BattleContainer::Instance();
        if (isWaiting) return battle.EnqueueWaitingPlayer(TEAM_SIDE_ATTACKER, user);
        const ObjID soldier(EnumCategory::Soldier, 1, user);
        battle.PushUnit(
            {.PlayerID = id, .TeamID = ObjID::Sector(TEAM_SIDE_ATTACKER, 0, 0), .SquadID = squad, .UnitID = soldier});
        battle.PushAliveUnit(TEAM_SIDE_ATTACKER, id, squad, soldier);
    }
    static std::string Text(const UISheet& sheet) {  // "1 2x 3 +1": player 2 is out, player 3 waits for a place
        std::string text;
        for (const auto* const row : sheet.GetAllItemDatas<GUI_ReplayBattle::Fighter>()) {
            text += std::to_string(row->user) + (row->isGone ? "x " : " ");
            if (row->waiting > 0) text += "+" + std::to_string(row->waiting);
        }
        return text;
    }
};

TEST_F(BattleRoster, LetsWhoHasLostGoAfterAMoment) {
    Join(1);
    Join(3, true);
    const auto& window = *Open<GUI_ReplayBattle>();
    step();
    EXPECT_EQ(Text(*window.m_SheetAttacker), "1 3 +1");
    // Player 1 loses his one soldier. The step after it lets the window notice this before player
    // 2 joins.
    BattleContainer::Instance().RemoveUnit(ObjID(EnumCategory::Soldier, 1, 1));
    step();
    Join(2);
    pass(0.5);
    // Player 1 keeps his row for a moment, marked as out, and player 2 isn't listed yet. By 1.2
    // after the loss, 0.5 + 0.7, the row has passed to 2.
    EXPECT_EQ(Text(*window.m_SheetAttacker), "1x 3 +1");
    pass(0.7);
    EXPECT_EQ(Text(*window.m_SheetAttacker), "2 3 +1");
}

TEST_F(BattleRoster, ListsWhatPackagesHold) {
    LoadSample<COMMON_PACKAGE_INFO>("[TABLE]\nKIND Properties\n8 (Item.7:1:3)(Resource.1:1:50)");
    using List = std::vector<ObjID>;
    const auto& popup = *Open<GUI_BattleRewardInfoPopup>(
        {{{{.rewards = List{ObjID(EnumCategory::Package, 8, 1), ObjID(EnumCategory::Item, 5, 2)}},
           {.rewards = List{}}}}});
    step();
    // Package 8 is replaced by its two contents, which together with item 5 makes three.
    EXPECT_EQ(popup.groups[0].sheet->ItemCount(), 3);
    // A group without rewards is hidden as a whole.
    EXPECT_FALSE(popup.groups.objectAt(1).active());
}

}  // namespace
}  // namespace game
