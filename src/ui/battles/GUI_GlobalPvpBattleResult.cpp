/*
 * Shows how an attack has ended, using figures that PARAM takes from the server's notice when it
 * is constructed. OnOpened starts the title's animation, and ShowAll fills in the texts, panels
 * and rows. A tap on the detail button flips m_isDetailed and runs TurnDetails, whose handle
 * m_turning holds off further taps until the animation is over. OK hands PushWayBack to the return
 * from the battle, which needs the season, tier and revenge state in GlobalPvpBattleManager.
 */
#include "ui/battles/GUI_GlobalPvpBattleResult.h"

#include <algorithm>

#include "core/scene/AnimatorExtension.h"
#include "data/shown/LocalizedText.h"
#include "engine/Named.h"
#include "net/proto/GS_GLOBALPVP.h"
#include "net/proto/INFO_PVP.h"
#include "ui/battles/GUI_GlobalPvpBattleListWindow.h"
#include "ui/battles/GUI_GlobalPvpBattleWindow.h"
#include "ui/battles/GUI_GlobalPvpTierLevelupPopup.h"
#include "ui/system/HistoryManager.h"
#include "ui/tooltips/ToolTip.h"

namespace game {

// The player is the attacker here: WinSide 1 is his victory, the A delta his points, and the D
// delta those of the opponent.
GUI_GlobalPvpBattleResult::PARAM::PARAM(const proto::GS_GLOBALPVP_BATTLE_RESULT_NFY& told)
    : isTold(true),
      isWon(told.WinSide() == 1),
      grade(told.ClearGrade()),
      opponent(told.DefenderPVPUser()),
      points(PvpUser(told.AttackerPVPUser()).winningPoint),
      gained(told.ADeltaPoint()),
      coins(told.ResultCoin()),
      opponentsGain(told.DDeltaPoint()),
      clientSum(told.ClientCheckSum()),
      serverSum(told.ServerCheckSum()) {
    // Without unit results the totals keep their defaults and the list of parts stays empty.
    if (!told.UnitResult()) return;
    // The totals aren't sent as such, but added up from the lines of each side.
    for (const auto& line : told.UnitResult()->AttackerResult()) loss += line;
    for (const auto& line : told.UnitResult()->DefenderResult()) opponentsLoss += line;
    parts = PvpPartLoss::Of(*told.UnitResult());
}

void GUI_GlobalPvpBattleResult::OnBuilt() {
    using Me = GUI_GlobalPvpBattleResult;
    TakeParam(m_param);
    Draws(&Me::ShowAll);
    ClearGrade.Bind(*this);
    BindControlEvent(btn_Ok, &Me::OnClickOK);
    BindControlEvent(btn_Detail, &Me::OnClickDetail);
}
void GUI_GlobalPvpBattleResult::OnOpened(const Param&) {
    m_isDetailed = false;
    // A default PARAM carries no result, so nothing is compared or played; ShowAll has the same
    // test.
    if (!m_param.isTold) return;
    panel->Begin(*this, m_param.isWon || m_param.IsDraw());
    panel->Compare(m_param.clientSum, m_param.serverSum);
    run(PlayResult());
}
void GUI_GlobalPvpBattleResult::OnClosed(bool) {
    // A tooltip that is still open would otherwise outlast the window.
    Util::CloseToolTip();
}

void GUI_GlobalPvpBattleResult::ShowAll() {
    if (!m_param.isTold) return;
    // Victory comes from WinSide and a draw from the points, so both can be true. The draw then
    // wins: with 0 and 0 points the draw text appears under the win title, without stars.
    const bool isDraw = m_param.IsDraw(), isWon = m_param.isWon;
    Show(go_WinTitle, isWon || isDraw);
    Show(go_LoseTitle, !isWon && !isDraw);
    Show(lbl_DrawInfo, isDraw);
    lbl_WinTitle->text = Util::Text(isDraw ? "BATTLE_UI_COMBAT_DRAW" : "BATTLE_UI_RESULT_WIN");
    ClearGrade.Show(isWon && !isDraw, m_param.grade, Util::Text("COMMON_BATTLE_END_STAR_NOTICE_01"));
    AttackerPVPUser->SetMyUserData();
    AttackerPVPUser->SetResult({isWon || isDraw, m_param.points, m_param.gained, isDraw, m_param.coins});
    DefenderPVPUser->SetPVPUser(m_param.opponent);
    DefenderPVPUser->SetResult({!isWon || isDraw, m_param.opponent.winningPoint, m_param.opponentsGain, isDraw});
    AttackerUnitResult->Show(m_param.loss);
    DefenderUnitResult->Show(m_param.opponentsLoss);
    sheetDetailResult->SetItems<PvpPartLossBlock>(m_param.parts);
    // A redraw during the animation must not enable the button early, hence the look at m_turning.
    SetUsable(btn_Detail, !isDraw && !m_turning);
    NameDetails();
}
// Names the view that the next tap leads to, not the one on screen.
void GUI_GlobalPvpBattleResult::NameDetails() {
    lbl_Detail->text = Util::Text(m_isDetailed ? "BATTLE_UI_COMBAT_RESULT_SIMPLE" : "BATTLE_UI_COMBAT_RESULT_DETAIL");
}

// The buttons' animations start only after that of the title has ended.
Routine GUI_GlobalPvpBattleResult::PlayResult() {
    co_await Play(anim, m_param.isWon ? "fx_ui_battleresult_win_pvp" : "fx_ui_battleresult_lose_pvp");
    anim_OK->play("fx_ui_battleresult_button_ok_active");
    anim_Detail->play("fx_ui_battleresult_button_nextstage_active");
}

// Losses: in total, or for each part of the battle

void GUI_GlobalPvpBattleResult::OnClickDetail() {
    if (!m_param.isTold || m_turning) return;
    m_isDetailed = !m_isDetailed;
    // The flag is flipped first, because TurnDetails reads it to choose the direction.
    m_turning = run(TurnDetails());
}
// Starts the clip on all rows at once and doesn't wait. Rows without a block are skipped; the
// length is that of the last row played, or 0 if there was none.
double GUI_GlobalPvpBattleResult::PlayRows(std::string_view state) {
    double length = 0;
    for (int row = 0; row < sheetDetailResult->ItemCount(); ++row) {
        auto* const block = sheetDetailResult->GetSheetBlockHandler<PvpPartLossBlock>(row);
        if (!block) continue;
        block->anim->play(state);
        length = block->anim->clipLength(state);
    }
    return length;
}
Routine GUI_GlobalPvpBattleResult::TurnDetails() {
    constexpr double kStill = 1;  // seconds at the end of each animation in which nothing moves
    SetUsable(btn_Detail, false);
    if (m_isDetailed) {
        co_await Play(anim,
                      m_param.isWon ? "fx_ui_battleresult_win_detail_start" : "fx_ui_battleresult_lose_detail_start");
        // A clip of 2.5 seconds is waited for 1.5 seconds; one of 0.6 would give a negative time,
        // which max turns into 0.
        co_await seconds(std::max(PlayRows("fx_ui_pvp_reslut_details_in") - kStill, 0.0));
    } else {
        const char* const end =
            m_param.isWon ? "fx_ui_battleresult_win_detail_end" : "fx_ui_battleresult_lose_detail_end";
        // The way back runs in reverse order: the rows leave first, then the window folds up. The
        // second clip is started by hand, so that its still end needn't be waited for.
        co_await seconds(PlayRows("fx_ui_pvp_reslut_details_out"));
        anim->play(end);
        co_await seconds(std::max(anim->clipLength(end) - kStill, 0.0));
    }
    // Title and button change only now, so that they don't offer the next view while this one is
    // still moving.
    NameDetails();
    SetUsable(btn_Detail, true);
}

// Leads back to the opponents, or after a revenge to the lost battles. A popup tells if the player's tier has changed.

static void PushWayBack() {
    using Arena = GUI_GlobalPvpBattleWindow;
    auto& history = HistoryManager::Instance();
    const auto& arena = GlobalPvpBattleManager::Instance();
    if (!CheckPvpIsOn()) return;
    // A revenge leads to the defence records and skips the tier popup. This comes before the
    // season check, so it holds between seasons too.
    if (arena.isRevenge) {
        history.Push_History<Arena>(Arena::PARAM{.tab = Arena::REPLAY, .records = Arena::DEFENSE});
        return history.SetReserve([&history] { history.UndoUIHistory(); });
    }
    if (!arena.seasonActive) return;
    history.Push_History<Arena>();
    history.Push_History<GUI_GlobalPvpBattleListWindow>();
    // With a new tier the history holds arena, list and popup, so two steps back bring up the
    // popup and the list beneath it. Without one, a single step brings up the list. The arena
    // stays below for the player's own way back.
    const bool hasNewTier = arena.currentTier != arena.newTier;
    if (hasNewTier) {
        history.Push_History<GUI_GlobalPvpTierLevelupPopup>(
            GUI_GlobalPvpTierLevelupPopup::PARAM{arena.currentTier, arena.newTier});
    }
    history.SetReserve([&history, hasNewTier] {
        history.UndoUIHistory();
        if (hasNewTier) history.UndoUIHistory();
    });
}
void GUI_GlobalPvpBattleResult::OnClickOK() {
    // Passes the function on instead of calling it here, so the history is filled as part of the
    // return.
    ReturnFromBattle(&PushWayBack);
    Close();
}

static const Named<GUI_GlobalPvpBattleResult> s_named;

}  // namespace game
