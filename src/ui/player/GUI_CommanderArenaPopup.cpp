/*
 * Requests one player's arena record and fills the popup when the answer arrives. Until then, or
 * if the player can't be found, a message stands in place of the data: ShowMessage and OnAnswer
 * always switch goLoaded and lbl_Empty in opposite ways. The deck comes as nested data inside the
 * answer, and ShowDeck unpacks it and spreads it over the lines.
 */
#include "ui/player/GUI_CommanderArenaPopup.h"

#include "data/shown/Amount.h"
#include "data/shown/LocalizedText.h"
#include "engine/Named.h"
#include "model/battles/GlobalPvpBattleManager.h"
#include "net/Error.h"
#include "net/IPACKET_ERROR.h"
#include "net/messages/Nested.h"
#include "net/proto/GS_GLOBALPVP.h"
#include "net/proto/INFO_PVP.h"
#include "platform/device/ZQPlugin.h"
#include "requests/Battles.h"
#include "ui/messages/ToastMessage.h"

namespace game {

void GUI_CommanderArenaPopup::OnBuilt() {
    using Me = GUI_CommanderArenaPopup;
    TakeParam(m_param, &Me::Begin);
    Asks(&Me::AskForCommander);
    BindControlEvent(btn_CopyName, &Me::OnClickCopyName);
    ReceivePacket(&Me::OnAnswer);
    // As many columns as ShowDeck fills places, so that the heroes of a line stand in one row.
    for (const auto& line : sheet_LineDecks) line->m_itemColumnCount = GlobalPvpBattleManager::MAX_HERO_SLOT_COUNT;
}
void GUI_CommanderArenaPopup::Begin() {
    ShowMessage("COMMON_RANKING_ER_LOADING");
}
void GUI_CommanderArenaPopup::AskForCommander() {
    // A PARAM left at its default names no player, so nothing is sent for it.
    if (m_param.userID > 0) SendHandle::SendGS_GLOBALPVP_USER_INFO_REQ(m_param.userID);
}
void GUI_CommanderArenaPopup::ShowMessage(std::string_view textKey) {
    // An empty name turns OnClickCopyName off while no player's data is on display.
    m_name.clear();
    Show(goLoaded, false);
    ShowText(lbl_Empty, Util::Text(textKey));
}

// An answer about the player who was shown before may come late.
void GUI_CommanderArenaPopup::OnAnswer(const proto::GS_GLOBALPVP_USER_INFO_ACK* answer, const IPACKET_ERROR* error) {
    using enum proto::Error;
    // These two errors leave the popup open with a message. Any other failure comes without an
    // answer and closes it.
    if (Is(error, E_PVP_DATA_USER) || Is(error, E_USER_NOT_FOUND)) return ShowMessage("E_USER_NOT_FOUND");
    if (!answer) return Close();  // the player has been told why
    if (answer->PVPUserID() != m_param.userID) return;
    ShowText(lbl_Empty, "");
    Show(goLoaded, true);
    // Both parts have to be there before a PvpRecord is made from them. The deck doesn't depend on
    // them and is shown either way.
    if (answer->PVPUser() && answer->PVPUser()->BaseInfo()) {
        const PvpRecord record(*answer->PVPUser());
        m_name = record.user.name;
        user->Show(record.user);
        Util::TextFormatTo(lbl_Ranking, "COMMON_RANKING_LIST_TYPE_3", record.user.pvpRanking);
        lbl_WinningPoint->text = std::to_string(record.user.winningPoint);
        offense->Show(record.offenseWinCount, record.OffenseLoseCount());
        defense->Show(record.defenseWinCount, record.DefenseLoseCount());
    }
    ShowDeck(*answer);
}
void GUI_CommanderArenaPopup::ShowDeck(const proto::GS_GLOBALPVP_USER_INFO_ACK& answer) {
    const auto full = [](std::int64_t power) { return Util::MakeAmountString(power, {.fullset = true}); };
    const Nested<proto::INFO_PVP_DEF_DECK> told(answer.DeckData(), answer.OriginalSize());
    // If told is empty, a default deck takes its place, so that the loop below needs no special
    // case: lines that it doesn't find get no heroes and a power of 0.
    const auto deck = told ? DATA_GLOBAL_PVP_BATTLE_TARGET_USER_DECK(*told) : DATA_GLOBAL_PVP_BATTLE_TARGET_USER_DECK();
    // Set after user->Show in OnAnswer, so that the power of the defending deck is what remains on
    // the label.
    user->lbl_battlePower->text = full(told ? told->BattlePower() : 0);
    for (int line = 0; line < kLines; ++line) {
        std::vector<Hero> places;
        if (const auto heroes = deck.deck.find(line); heroes != deck.deck.end()) {
            for (const auto& hero : heroes->second) {
                places.push_back(ShownHero(static_cast<std::int64_t>(hero.heroID.KIND()), hero.level,
                                           {hero.gradeLevel, hero.gradePiece}));
            }
            // Fills the line up with free places, which are empty optionals, and cuts off heroes
            // beyond the limit. A line that the deck lacks isn't filled up and stays without
            // blocks.
            places.resize(GlobalPvpBattleManager::MAX_HERO_SLOT_COUNT);
        }
        const auto index = static_cast<std::size_t>(line);
        sheet_LineDecks[index]->SetItems<HeroBlock>(std::move(places));
        const auto power = deck.battlePower.find(line);
        lbl_LineBattlePower[index]->text = full(power == deck.battlePower.end() ? 0 : power->second);
    }
}
void GUI_CommanderArenaPopup::HeroBlock::OnUpdatedBlock(const Hero& hero) {
    slot_hero.object().setActive(hero.has_value());
    if (hero) slot_hero->Show(*hero);
}

void GUI_CommanderArenaPopup::OnClickCopyName() {
    if (m_name.empty()) return;
    ZQPlugin::SetCopyBufferString(m_name);
    ToastMessage::Show(Util::Text("COMMANDER_INFO_COPY_NICKNAME"));
}

static const Named<GUI_CommanderArenaPopup> s_named;

}  // namespace game
