/*
 * Shows the player's standing in the arena and the opponents he can challenge, both read from the
 * shared arena manager. Answers from the server reach the screen through that manager: update
 * events make the matching Show methods draw again. A paid refresh empties the sheet and waits for
 * its answer, while a click on an opponent opens the ready window in place of this one.
 */
#include "ui/battles/GUI_GlobalPvpBattleListWindow.h"

#include "data/shown/Amount.h"
#include "data/shown/ContentLook.h"
#include "data/shown/LocalizedText.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/player/ResourcePointContainer.h"
#include "net/proto/GS_GLOBALPVP.h"
#include "requests/Battles.h"
#include "ui/battles/GUI_GlobalPvpBattleReadyWindow.h"
#include "ui/battles/PvpResultPanels.h"
#include "ui/messages/MessageBox.h"
#include "ui/system/HistoryManager.h"

namespace game {

using Others = proto::GS_GLOBALPVP_MATCH_REFRESH_ACK;

static GlobalPvpBattleManager& Arena() {
    return GlobalPvpBattleManager::Instance();
}

std::string GUI_GlobalPvpBattleListWindow::MainTitle() const {
    return Util::Text("UI_MAINPAGE_COMBAT");
}
void GUI_GlobalPvpBattleListWindow::OnBuilt() {
    using Me = GUI_GlobalPvpBattleListWindow;
    Asks(&Me::AskForOpponents);
    Draws(&Me::ShowPlayer, {ID::UI_UPDATE_GLOBAL_PVP_BATTLE_MAIN, ID::UPDATE_DATA_BASE_INFO_RANKING});
    Draws(&Me::ShowOpponents, {ID::UI_UPDATE_GLOBAL_PVP_BATTLE_MATCHING_LIST});
    // The price comes from the match list, so a new list can change it; the second event covers
    // changes to the player's resources.
    Draws(&Me::ShowPrice, {ID::UI_UPDATE_GLOBAL_PVP_BATTLE_MATCHING_LIST, ID::DATA_BASE_INFO_RESOURCEPOINT});
    tickets.Bind(*this);
    BindControlEvent(btn_refreshList, &Me::OnClickRefresh);
    BindSheetEvent(sheet_userList, eSheetEvent::ItemNotify, &Me::OnClickBattle);
    // Two passes a second keep the shown remaining time no more than about half a second behind.
    Every(500ms, &Me::PassTime);
}
void GUI_GlobalPvpBattleListWindow::OnOpened(const Param& param) {
    Open<GUI_WindowTitleMenuBar>({.targetDisplay = *this, .baseParam = param});
}

// After a restart in the middle of a battle, the client only knows the opponent of that battle. And each battle may
// change the player's place in the ranking, on which his tier depends.
void GUI_GlobalPvpBattleListWindow::AskForOpponents() {
    SendHandle::SendGS_GLOBALPVP_ENTER_MAIN_REQ();
    SendHandle::SendGS_RANK_SIMPLE_REQ({static_cast<std::int32_t>(Arena().RankingKind())});
}
void GUI_GlobalPvpBattleListWindow::ShowPlayer() {
    me->Show();
    me->lbl_myPoint->text = std::to_string(Arena().me.user.winningPoint);
}
void GUI_GlobalPvpBattleListWindow::ShowOpponents() {
    auto opponents = Arena().matches.GetSortedList();
    // Works on a copy, so the manager keeps its full list. Filtering comes before the two Show
    // calls: if each opponent left is invisible, the notice for an empty list appears instead of a
    // blank sheet.
    std::erase_if(opponents, [](const auto& each) { return Arena().matches.CheckInvisibleUser(each.userID); });
    Show(sheet_userList, !opponents.empty());
    Show(obj_sheetEmptyNotice, opponents.empty());
    sheet_userList->ShowItems<Block>(std::move(opponents), &PvpMatchList::Opponent::userID);
}
void GUI_GlobalPvpBattleListWindow::ShowPrice() {
    // One id carries the whole price: Value1 is the amount, and the id itself selects the icon.
    const ObjID price = Arena().matches.RefreshPrice();
    ShowCost(lbl_btnRefreshCost, price.Value1(), EnumResourcePoint::Gold);
    Util::SetIcon(spr_btnRefreshCostCategory, price);
}
void GUI_GlobalPvpBattleListWindow::PassTime() {
    tickets.Show();
    lbl_refreshListRemainTime->text = Arena().matches.GetRefreshRemainTimeString();
}

void GUI_GlobalPvpBattleListWindow::Block::OnUpdatedBlock(const PvpMatchList::Opponent& opponent) {
    constexpr std::int32_t kRanked = 3000;
    user->Show(opponent);
    lbl_winningPoint->text = Util::MakeAmountString(opponent.winningPoint, {.fullset = true});
    // Place 2999 is shown as it is. From 3000 on, each place gets the other text with 3000 in it,
    // so the exact number is no longer visible.
    lbl_ranking->text = opponent.pvpRanking < kRanked
                            ? Util::TextFormat("COMMON_RANKING_LIST_TYPE_3", opponent.pvpRanking)
                            : Util::TextFormat("COMMON_RANKING_OVER", kRanked);
    btn_gotoBattle->SetTitleText(Util::Text(opponent.userRetryCount > 0 ? "COMMON_UI_BUTTON_COMBAT_BATTLE_AGAIN"
                                                                        : "COMMON_UI_BUTTON_COMBAT_BATTLE_START"));
    // The tier depends on points and place together, so both are taken from the opponent and not
    // from the player's own data.
    const std::int64_t tier = Arena().GetTireByBASEPOINT(opponent.winningPoint, opponent.pvpRanking);
    Util::SetTire(*spr_IconTier, *spr_IconTierNum, nullptr, tier);
}

void GUI_GlobalPvpBattleListWindow::OnClickRefresh() {
    if (!CheckPvpIsOn()) return;
    if (!User::ResourcePointContainer().IsEnough(EnumResourcePoint::Gold, Arena().matches.RefreshPrice().Value1())) {
        return MessageBox::ShowGotoResourceRequirement<GUI_GlobalPvpBattleListWindow>(EnumResourcePoint::Gold);
    }
    // The routine starts only if the request was accepted. Otherwise the sheet would be emptied
    // with no new opponents on the way.
    if (AskOnce<Others>(SendHandle::SendGS_GLOBALPVP_MATCH_REFRESH_REQ)) run(WaitForOthers());
}
Routine GUI_GlobalPvpBattleListWindow::WaitForOthers() {  // if the server refuses, the old opponents are shown again
    // Empties the sheet at once, then checks each frame whether the request is still open. The
    // explicit redraw at the end doesn't rely on an update event, which a refusal need not bring.
    sheet_userList->ClearAllItems();
    while (IsAsking<Others>()) co_await nextFrame();
    ShowOpponents();
}
void GUI_GlobalPvpBattleListWindow::OnClickBattle(PvpMatchList::Opponent& opponent) {
    // Tickets are checked only once the arena is known to be on. If either check fails, the window
    // stays open and the history is unchanged.
    if (!CheckPvpIsOn() || !PvpTickets::Check()) return;
    // This window is put into the history before it closes, so that the way back from the ready
    // window can lead here. The opponent is an item of this window's sheet, so it is handed over
    // before Close as well.
    HistoryManager::Instance().Push_History<GUI_GlobalPvpBattleListWindow>();
    Open<GUI_GlobalPvpBattleReadyWindow>({.opponent = opponent});
    Close();
}

static const Named<GUI_GlobalPvpBattleListWindow> s_named;

}  // namespace game
