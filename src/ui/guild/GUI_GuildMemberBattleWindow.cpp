/*
 * Sorts the marches of the guild's battles into three tabs and lets the player act on each.
 * ShowAll gathers all marches anew, counts them for the badges and shows the list of the selected
 * tab. A timer redraws the visible rows every second, because times, states and distances are read
 * from the live march and not stored in the row. WayTo decides what a row offers, and both the
 * drawing and the tap handler use it, so they follow the same rule.
 */
#include "ui/guild/GUI_GuildMemberBattleWindow.h"

#include <cmath>

#include "core/Enums.h"
#include "data/shown/Amount.h"
#include "data/shown/LocalizedText.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/field/BattleLists.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "requests/Field.h"
#include "ui/system/HistoryManager.h"

namespace game {
std::string GUI_GuildMemberBattleWindow::MainTitle() const {
    return Util::Text("COMMON_UI_GUILD_BUTTON_NEWS");
}

void GUI_GuildMemberBattleWindow::OnBuilt() {
    using Me = GUI_GuildMemberBattleWindow;
    TakeParam(m_param, &Me::ChooseTab);
    Draws(&Me::ShowAll, {ID::DATA_BASE_INFO_FIELDTASK});
    tabs.Bind(this, &Me::OnTab);
    BindSheetEvent(sheetMemberBattle, eSheetEvent::ItemNotify, &Me::OnClickRow);
    Every(1s, &Me::PassTime);
    CloseOn({ID::UI_GUILD_KICK_MEMBER, ID::UPDATE_DATA_BASE_INFO_GUILD_QUIT});
}
void GUI_GuildMemberBattleWindow::OnOpened(const Param&) {
    // A player without a guild has nothing to see here, so the window closes before the title bar
    // is opened.
    if (User::GuildDBID() == 0) return Close();
    Open<GUI_WindowTitleMenuBar>({.targetDisplay = *this, .style = eWindowTitleMenuBarStyle::None});
}
void GUI_GuildMemberBattleWindow::ChooseTab() {
    tabs.Select(static_cast<int>(m_param.tab));
}
void GUI_GuildMemberBattleWindow::OnTab(int) {
    ShowAll();
    // Only a change of tab goes back to the top. ShowAll alone, as run for changed marches, does
    // not ask for that, so the player isn't thrown out of his place.
    sheetMemberBattle->SetViewPositionToItemAt(0);
}

// Lists of marches

void GUI_GuildMemberBattleWindow::ShowAll() {
    // One list per tab, indexed by the value of Tab; the enum, the tabs and the badges must keep
    // the same order and number.
    std::vector<ItemData> lists[3];
    const auto add = [&](std::int64_t attackers, const FieldTaskContainer::Task& march) {
        // The test against 0 keeps attackers without a guild from matching a player whose own
        // guild ID is 0.
        const bool isOurs = attackers != 0 && attackers == User::GuildDBID();
        const Tab tab = !isOurs ? Tab::Defence : march->IsRallyType() ? Tab::Rallies : Tab::Attacks;
        lists[static_cast<int>(tab)].push_back({march, isOurs});
    };
    Util::ForEachInGuildBattleData(EnumFieldTaskKind::None, add);
    // The badges have to be counted before the selected list is moved into the sheet below, which
    // would leave it without its rows.
    for (std::size_t tab = 0; tab < marks.size(); ++tab) {
        Util::SetCountIconUI(marks[tab].go_Badge, marks[tab].lbl_Badge, std::ssize(lists[tab]));
    }
    sheetMemberBattle->ShowItems<Block>(std::move(lists[tabs.Selected()]),
                                        [](const ItemData& item) { return item.march->MyObjID; });
    PassTime();  // marches change in place, so all rows are drawn again
}

// Rows

void GUI_GuildMemberBattleWindow::Block::OnInitialized() {
    NotifyOnClick(ally->btn_Position, kGoToAlly);
    NotifyOnClick(enemy->btn_Position, kGoToEnemy);
    NotifyOnClick(btn_Go, kGo);
    NotifyOnClick(btn_TroopInfo, kTroops);
}
// The first match wins, so a scout still on its way is shown as moving. What fits none of the
// tests is shown as assembling.
static std::string_view StateText(const FieldTaskObj& march) {
    if (march.IsGotoTarget()) return "COMMON_UI_BOARD_TROOP_MOVE";
    if (march.IsScout()) return "COMMON_POPUP_OBSERVE_SITUATION_TITLE_01";
    if (march.IsBattleState()) return "COMMON_UI_BOARD_TROOP_BATTLE";
    return "COMMON_UI_BOARD_TROOP_ASSEMBLE";
}
static GUI_GuildMemberBattleWindow::Block::Way WayTo(const FieldTaskObj& march) {
    using enum GUI_GuildMemberBattleWindow::Block::Way;
    if (march.IsAllyRally()) {
        // The leader of a rally counts as having joined. For others, joining is offered just while
        // the rally waits; after that the row merely says that they take no part.
        const bool hasJoined = march.OwnerID == User::ObjID() ||
                               Field::FieldTaskContainer().IsJoinStateRallyMember(User::ObjID(), march.MyObjID);
        return hasJoined ? Participating : march.IsRallyWait() ? Join : NonParticipation;
    }
    const bool isMine = march.IsAllyTask() || Field::FieldObjectContainer().IsMyFieldObject(march.DefenderID);
    return isMine ? Move : Support;
}
void GUI_GuildMemberBattleWindow::Block::OnUpdatedBlock(const ItemData& item) {
    const FieldTaskObj& march = *item.march;
    lbl_Title->text = Util::Text(StateText(march));
    if (march.IsBattleState()) {
        // The remaining time to a moment in the past is negative, so the sign is turned: a battle
        // begun 90 seconds ago gives -90 and is shown as 90.
        timer.ShowLeft(-Util::GetRemainedTime(march.BeginTime));  // time since the battle began
    } else {
        timer.Update(march.BeginTime, march.EndTime);
    }
    timer.ShowText(lbl_Title->text + " " + timer.Text(), timer.Part());
    const bool isRally = item.isOurs && march.IsRallyType();
    // The squad count is read just for the guild's own rallies. Any other march, including a rally
    // against the guild, is shown as 1.
    label_unitInfo->text = Util::TextFormat("GUILD_UI_SQUAD_LIST_INFO", isRally ? march.RallyInfo.SquadCount : 1);
    label_distanceInfo->text = Util::TextFormat("COMMON_UI_FIELD_SQUAD_DISTANCE_IFNO",
                                                static_cast<int>(std::nearbyint(march.GetPathDistance())));
    ally->Show(march, !item.isOurs, false);
    enemy->Show(march, item.isOurs, true);
    go_Arrow->localRotation = fromEuler({0, 0, item.isOurs ? 0 : 180});
    game::Show(go_Warning, !item.isOurs);
    game::Show(btn_TroopInfo, march.IsAllyTask());
    const Way way = WayTo(march);
    ways->SetTurnon(static_cast<int>(way));
    // The two participation states are for information only and offer no button.
    game::Show(btn_Go, way == Way::Move || way == Way::Join || way == Way::Support);
}
void GUI_GuildMemberBattleWindow::OnClickRow(ItemData& item, int button) {
    const FieldTaskObj& march = *item.march;
    if (button == Block::kTroops) return void(SendHandle::SendGS_FIELD_TASK_INFO_REQ(march.MyObjID));
    // To join or to help, the button leads to the ally's side, otherwise to the enemy's.
    const bool toEnemy =
        button == Block::kGoToEnemy || (button == Block::kGo && item.isOurs && WayTo(march) == Block::Way::Move);
    // Turns ally or enemy into start or target of the march. The enemy is the target when the
    // guild attacks, the ally when it is attacked. Helping on a defence row gives toEnemy false
    // and isOurs false, so toTarget is true and the view goes to the attacked ally.
    const bool toTarget = toEnemy == item.isOurs;
    HistoryManager::Instance().ClearUIStack();
    Close();
    GoToSide(march, toTarget, true);
}

static const Named<GUI_GuildMemberBattleWindow> s_named;

}  // namespace game
