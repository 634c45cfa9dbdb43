/*
 * Draws one finished arena battle and handles the taps for its replay, its losses and a revenge.
 * The popup keeps only the battle's id and looks the record up through Battle() whenever it draws
 * or handles one of these taps, because the list in GlobalPvpBattleManager can change while the
 * popup is open. ShowAll fills everything and ends with ShowLosses, which m_isDetailed switches
 * between totals and parts. A tap on the detail button flips that flag and redraws the losses
 * alone.
 */
#include "ui/battles/GUI_GlobalPvpBattleLog.h"

#include <algorithm>

#include "data/shown/LocalizedText.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/battles/GlobalPvpBattleManager.h"
#include "net/messages/Nested.h"
#include "net/proto/INFO_PVP.h"
#include "ui/battles/GUI_GlobalPvpBattleReadyWindow.h"
#include "ui/battles/GUI_GlobalPvpBattleWindow.h"
#include "ui/battles/PvpTickets.h"
#include "ui/messages/ToastMessage.h"
#include "ui/system/GUIScene.h"
#include "ui/system/HistoryManager.h"
#include "world/battle/BattleAPI.h"
#include "world/battle/BattleManager.h"
#include "world/battle/BattleReplay.h"

namespace game {

// Both changes must be zero. A victory that brings 0 points while the loser drops 8 is therefore
// no draw.
static bool IsDraw(const PvpReplay& battle) {
    return battle.MyAddPoint == 0 && battle.TargetAddPoint == 0;
}

void GUI_GlobalPvpBattleLog::OnBuilt() {
    using Me = GUI_GlobalPvpBattleLog;
    TakeParam(m_param);
    Draws(&Me::ShowAll);
    m_closeButtons = {btn_Ok};
    BindControlEvent(btn_Ok, [] { CheckPvpIsOn(); });  // the popup closes in any case
    BindControlEvent(btn_Replay, &Me::OnClickReplay);
    BindControlEvent(btn_Detail, &Me::OnClickDetail);
    BindControlEvent(btn_Revenge, &Me::OnClickRevenge);
    // Since taps still arrive at the disabled buttons, OnClickReplay and OnClickDetail must test
    // for a draw themselves.
    for (const auto& button : {btn_Replay, btn_Detail}) button->allowOnClickEventWhenDisabled = true;  // a tap says why
    ClearGrade.Bind(*this);
}
void GUI_GlobalPvpBattleLog::OnOpened(const Param&) {
    m_isDetailed = false;
    if (!Battle()) Close();
}
// The result points into the manager's list, so use it within the current call and don't store it.
const PvpReplay* GUI_GlobalPvpBattleLog::Battle() const {
    const auto& battles = GlobalPvpBattleManager::Instance().replays;
    const auto found = std::ranges::find(battles, m_param.battle, &PvpReplay::MyObjID);
    return found == battles.end() ? nullptr : &*found;
}

void GUI_GlobalPvpBattleLog::ShowAll() {
    const PvpReplay* const battle = Battle();
    if (!battle) return;
    // Beating the same player again may bring no points, but the loser still loses some.
    const bool isDraw = IsDraw(*battle), isWon = battle->MyAddPoint > battle->TargetAddPoint;
    // The first value marks a winner, and in a draw both sides get it. With 0 points for the
    // player and -8 for the other, 0 > -8 makes the player the winner.
    const PVP_USER::Result mine{isDraw || isWon, battle->MyWinningPoint, battle->MyAddPoint, isDraw};
    const PVP_USER::Result others{isDraw || !isWon, battle->TargetWinningPoint, battle->TargetAddPoint, isDraw};
    // The panels belong to attacker and defender, not to the player and the other, so a battle
    // that the player defended puts his own data into the defender's panel.
    PVP_USER& me = battle->IsAttack ? *AttackerPVPUser : *DefenderPVPUser;
    PVP_USER& other = battle->IsAttack ? *DefenderPVPUser : *AttackerPVPUser;
    me.SetMyUserData();
    me.SetResult(mine);
    other.SetPVPUser(battle->Target);
    other.SetResult(others);

    Show(go_WinTitle, isDraw || isWon);
    Show(go_LoseTitle, !isDraw && !isWon);
    Show(lbl_DrawLogo, isDraw);
    lbl_Wintitle->text = Util::Text(isDraw ? "BATTLE_UI_COMBAT_DRAW" : "BATTLE_UI_RESULT_WIN");
    // Stars rate an attack, so a successful defence shows none.
    ClearGrade.Show(battle->IsAttack && isWon, battle->ClearGrade, Util::Text("COMMON_BATTLE_END_STAR_NOTICE_01"));
    SetUsable(btn_Replay, !isDraw && battle->replayID > 0);
    // A draw keeps the usual title on its disabled button. A decided battle without a replay id
    // gets the other text instead.
    btn_Replay->SetTitleText(
        Util::Text(isDraw || battle->replayID > 0 ? "COMMON_BUTTON_REPLAY" : "COMMON_COMBAT_GIVEUP"));
    SetUsable(btn_Detail, !isDraw);
    Show(btn_Revenge, battle->CanAvenge());
    ShowLosses();
}
// Needs a battle that still exists, because the record is read without a test. Both callers check
// Battle() first.
void GUI_GlobalPvpBattleLog::ShowLosses() {
    Show(go_Simple, !m_isDetailed);
    Show(go_Detail, m_isDetailed);
    btn_Detail->SetTitleText(
        Util::Text(m_isDetailed ? "BATTLE_UI_COMBAT_RESULT_SIMPLE" : "BATTLE_UI_COMBAT_RESULT_DETAIL"));
    const PvpReplay* const battle = Battle();
    const Nested<proto::INFO_PVP_UNIT_RESULT> result(battle->BattleUnitResult);
    // Both views are emptied, so that no figures from an earlier drawing remain.
    if (!result) {  // a draw, or a battle without a record of its losses
        AttackerUnitResult->Show({});
        DefenderUnitResult->Show({});
        return sheetDetailResult->ClearAllItems();
    }
    AttackerUnitResult->Set(result->AttackerResult());
    DefenderUnitResult->Set(result->DefenderResult());
    sheetDetailResult->SetItems<PvpPartLossBlock>(PvpPartLoss::Of(*result));
}

void GUI_GlobalPvpBattleLog::OnClickDetail() {
    const PvpReplay* const battle = Battle();
    if (!CheckPvpIsOn() || !battle) return Close();
    if (IsDraw(*battle)) return void(ToastMessage::Show(Util::Text("BATTLE_UI_COMBAT_DRAW_NO_INFORMATION")));
    m_isDetailed = !m_isDetailed;
    ShowLosses();
}
void GUI_GlobalPvpBattleLog::OnClickReplay() {
    const PvpReplay* const battle = Battle();
    if (!CheckPvpIsOn() || !battle) return Close();
    if (IsDraw(*battle)) return void(ToastMessage::Show(Util::Text("BATTLE_UI_COMBAT_DRAW_NO_INFORMATION")));
    if (battle->replayID < 1) return;
    // A replay made by another engine version is refused before anything is downloaded or any
    // shared state changes.
    if (battle->replayVersion != BattleAPI::EngineVersion()) {
        return void(ToastMessage::Show(Util::Text("BATTLE_UI_REPLAY_VERSION_ERROR")));
    }
    // StartDownload gets only two ids. The host, the mail id and the watched battle are left in
    // shared objects, and must be set before it starts.
    BattleManager::Info().ReplayHostUserID = User::UserID();
    BattleManager::Info().ReplayMailID = 0;
    GlobalPvpBattleManager::Instance().watchedReplay = m_param.battle;
    BattleReplayManager::StartDownload(battle->replayID, battle->qdtID);
}
void GUI_GlobalPvpBattleLog::OnClickRevenge() {
    const PvpReplay* const battle = Battle();
    // The tickets are checked last, so only when the arena is on and the battle is still known. If
    // one of the tests fails, the popup closes.
    if (!CheckPvpIsOn() || !battle || !PvpTickets::Check()) return Close();
    // PARAM holds its own copy of the opponent, so the next window doesn't depend on the replay
    // list.
    const GUI_GlobalPvpBattleReadyWindow::PARAM revenge{battle->Target, true, battle->replayID};
    using Arena = GUI_GlobalPvpBattleWindow;
    // The history entry names the replay tab, so that the way back leads to the battles and not to
    // the arena's default tab.
    HistoryManager::Instance().Push_History<Arena>(Arena::PARAM{.tab = Arena::REPLAY});
    Open<GUI_GlobalPvpBattleReadyWindow>(revenge);
    GuiScene()->CloseDisplay<Arena>();
    Close();
}

static const Named<GUI_GlobalPvpBattleLog> s_named;

}  // namespace game
