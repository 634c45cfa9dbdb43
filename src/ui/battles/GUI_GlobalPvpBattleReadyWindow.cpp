/*
 * Prepares an attack or a revenge: draws both players, fills in the opponent's deck when the
 * server has answered, and asks for the battle with the deck that the player has put together. The
 * opponent himself comes with the window's parameter, while his penalty, the number of retries and
 * whether he is still on offer are looked up in the manager's match list. The battle is covered by
 * a scene change only after the request has gone out.
 */
#include "ui/battles/GUI_GlobalPvpBattleReadyWindow.h"

#include "core/SceneChangeManager.h"
#include "data/shown/Amount.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/NameTag.h"
#include "engine/Named.h"
#include "model/User.h"
#include "net/proto/GS_GLOBALPVP.h"
#include "requests/Battles.h"

namespace game {

void GUI_GlobalPvpBattleReadyWindow::OnBuilt() {
    using Me = GUI_GlobalPvpBattleReadyWindow;
    TakeParam(m_param);
    Asks(&Me::AskForOpponent);
    // The penalty and the button's title come from the match list, so they are drawn again when it
    // changes.
    Draws(&Me::ShowPlayers, {ID::UI_UPDATE_GLOBAL_PVP_BATTLE_MATCHING_LIST});
    deck.Bind(*this);
    BindControlEvent(btn_battle, &Me::OnClickBattle);
    ReceiveGameEvent(&Me::OnOpponentsDeck);
}
void GUI_GlobalPvpBattleReadyWindow::OnOpened(const Param& param) {
    // Without an opponent the window closes before it touches the title bar or the manager.
    if (m_param.opponent.userID == 0) return Close();
    Open<GUI_WindowTitleMenuBar>({.targetDisplay = *this, .baseParam = param});
    // Written for ordinary attacks too, so that an earlier revenge doesn't decide where the result
    // window leads back to.
    GlobalPvpBattleManager::Instance().isRevenge = m_param.isRevenge;
    // Empties the opponent's side until the answer arrives; otherwise the heroes of the opponent
    // before could still be seen.
    ShowOpponentsDeck({});
    deck.Edit(PvpDeck::LastAttack());
}
void GUI_GlobalPvpBattleReadyWindow::AskForOpponent() {
    AskOnce<proto::GS_GLOBALPVP_BATTLE_READY_ACK>(SendHandle::SendGS_GLOBALPVP_BATTLE_READY_REQ,
                                                  m_param.opponent.userID);
}

void GUI_GlobalPvpBattleReadyWindow::ShowPlayers() {
    const auto& arena = GlobalPvpBattleManager::Instance();
    const PvpUser& opponent = m_param.opponent;
    lbl_myName->text = Util::MakeTextNameTagOnly(User::UserName());
    lbl_myWinningPoint->text = std::to_string(arena.me.user.winningPoint);
    lbl_opponentName->text = Util::MakeTextNameTagOnly(opponent.name);
    lbl_opponentWinningPoint->text = std::to_string(opponent.winningPoint);

    // A penalty of 0 shows the default notice; 15, for example, shows the penalty notice with 15
    // in its text.
    const int penalty = arena.matches.GetPenalty(opponent.userID);
    Show(obj_defaultNotice, penalty == 0);
    Show(obj_paneltyNotice, penalty > 0);
    lbl_peneltyNotice->text = penalty > 0 ? Util::TextFormat("COMMON_UI_COMBAT_SCORE_DECREASE_DESC", penalty)
                                          : Util::Text("COMMON_UI_COMBAT_SCORE_NONE_DESC");
    // A revenge counts as a first battle, even if the opponent is also in the match list with
    // retries.
    const bool isAgain = !m_param.isRevenge && arena.matches.GetRetryCount(opponent.userID) > 0;
    btn_battle->SetTitleText(
        Util::Text(isAgain ? "COMMON_UI_BUTTON_COMBAT_BATTLE_AGAIN" : "COMMON_UI_BUTTON_COMBAT_BATTLE_START"));
}
void GUI_GlobalPvpBattleReadyWindow::OnOpponentsDeck(const DATA_GLOBAL_PVP_BATTLE_TARGET_USER_DECK& told) {
    if (IsOwnAnswer()) ShowOpponentsDeck(told);  // otherwise it is that of an opponent whom the player looked at before
}
// Fills each part with exactly kPlaces places. Two heroes take places 0 and 1 and leave the rest
// empty; a part that is absent gets empty places and a power of 0.
void GUI_GlobalPvpBattleReadyWindow::ShowOpponentsDeck(const DATA_GLOBAL_PVP_BATTLE_TARGET_USER_DECK& told) {
    for (int part = 0; part < PvpDeck::kParts; ++part) {
        std::vector<PvpPlace> places(PvpDeck::kPlaces);
        const auto heroes = told.deck.find(part);
        const auto power = told.battlePower.find(part);
        // The test for a missing part must come first, as heroes can't be read then. The smaller
        // of the two sizes ignores heroes beyond the last place.
        for (std::size_t i = 0; heroes != told.deck.end() && i < std::min(heroes->second.size(), places.size()); ++i) {
            const auto& hero = heroes->second[i];
            places[i].hero = ShownHero(static_cast<std::int64_t>(hero.heroID.KIND()), hero.level,
                                       {hero.gradeLevel, hero.gradePiece});
        }
        const auto index = static_cast<std::size_t>(part);
        sheet_opponentDeck[index]->SetItems<PvpPlaceBlock>(std::move(places));
        lbl_opponentBattlePower[index]->text =
            Util::MakeAmountString(power == told.battlePower.end() ? 0 : power->second, {.fullset = true});
    }
}

void GUI_GlobalPvpBattleReadyWindow::OnClickBattle() {
    const std::int64_t opponent = m_param.opponent.userID;
    // An ordinary opponent must still be in the match list, which may have changed since the
    // window opened. The target of a revenge needn't be there.
    const bool isOffered = m_param.isRevenge || GlobalPvpBattleManager::Instance().matches.Contains(opponent);
    if (!isOffered || deck.Deck().IsEmpty()) return;
    const bool isAsked = AskOnce<proto::GS_GLOBALPVP_BATTLE_START_ACK>([&] {
        return SendHandle::SendGS_GLOBALPVP_BATTLE_START_REQ(opponent, deck.Deck(), m_param.replay, m_param.isRevenge);
    });
    // Without a request the deck isn't stored and no cover appears, which would otherwise wait for
    // a battle that nobody asked for.
    if (!isAsked) return;
    deck.Deck().SaveAttack();
    SceneChangeManager::CoverUntilBattle(EnumBattle::BATTLE_GLOBAL_PVP);
}

static const Named<GUI_GlobalPvpBattleReadyWindow> s_named;

}  // namespace game
