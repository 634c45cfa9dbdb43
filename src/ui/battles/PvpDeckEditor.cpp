/*
 * Draws a deck as one sheet of places for each part and turns taps into changes of its own copy of
 * that deck. Edit replaces the copy, and a change made by a tap, the button or the choice of
 * heroes ends in Show, which rebuilds the sheets, the powers and the button's title and then calls
 * the window's callback. Bind has to come before the first tap, as it connects the controls and
 * keeps the window that Choose checks later. Nothing here sends the deck; the owner reads it
 * through Deck.
 */
#include "ui/battles/PvpDeckEditor.h"

#include "data/shown/Amount.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_GLOBAL_PVP_INFO.h"
#include "model/heroes/HeroContainer.h"
#include "ui/battles/PvpTickets.h"
#include "ui/messages/ToastMessage.h"
#include "ui/system/GUIScene.h"
#include "ui/tooltips/ToolTip.h"
#include "ui/troops/GUI_OfficerSelectionPopup.h"

namespace game {

void PvpPlaceBlock::OnUpdatedBlock(const PvpPlace& place) {
    Show(spr_locked, place.isLocked);
    Show(spr_add, !place.hero && !place.isLocked);
    slot_hero.object().setActive(place.hero.has_value());
    if (place.hero) slot_hero->Show(*place.hero);
}

PvpDeckEditor::PvpDeckEditor(const Names& names)
    : sheets(names.sheets, PvpDeck::kParts),
      powers(names.powers, PvpDeck::kParts),
      fill(names.fill),
      m_isDefence(names.isDefence) {}

// The listeners capture this, so the editor must stay at its address for as long as the window can
// call them.
void PvpDeckEditor::Bind(GUIDisplay& window, std::function<void()> drawn) {
    m_window = window;
    m_drawn = std::move(drawn);
    for (const auto& sheet : sheets) {
        ListenToRows<PvpPlace>(window, sheet, eSheetEvent::ItemClicked, [this](PvpPlace& place) { OnTap(place); });
    }
    Listen(window, fill, [this] { OnFill(); });
}

void PvpDeckEditor::Edit(const PvpDeck& deck) {
    m_deck = deck;
    Show();
}
void PvpDeckEditor::Show() {
    for (int part = 0; part < PvpDeck::kParts; ++part) {
        std::vector<PvpPlace> places;
        for (int place = 0; place < PvpDeck::kPlaces; ++place) {
            const auto hero = m_deck.At(part, place);
            // A place with a hero isn't marked as locked even beyond the open places, so the hero
            // stays visible without the lock. OnTap therefore compares the place with OpenPlaces
            // again.
            places.push_back({.part = part,
                              .place = place,
                              .hero = hero ? std::optional<ShownHero>(*hero) : std::nullopt,
                              .isLocked = !hero && place >= PvpDeck::OpenPlaces()});
        }
        const auto index = static_cast<std::size_t>(part);
        // The place is enough as a key, because a sheet holds the places of a single part.
        sheets[index]->ShowItems<PvpPlaceBlock>(std::move(places), &PvpPlace::place);
        powers[index]->text = Util::MakeAmountString(m_deck.BattlePower(part), {.fullset = true});
    }
    fill->SetTitleText(Util::Text(m_deck.IsEmpty() ? "BASE_UI_SQUADEDIT_AUTO" : "BASE_UI_SQUADEDIT_CANCEL"));
    if (m_drawn) m_drawn();
}

void PvpDeckEditor::OnFill() {
    if (!CheckPvpIsOn()) return;
    // The same test as for the button's title in Show, so the button does what it says.
    m_deck.IsEmpty() ? m_deck.Fill() : m_deck.Clear();
    Show();
}
void PvpDeckEditor::OnTap(const PvpPlace& place) {
    // Has to come before the removal: with three open places, a hero at index 3 gets the message
    // and stays in the deck.
    if (place.hero && place.place >= PvpDeck::OpenPlaces()) {
        ToastMessage::Show(Util::TextFormat("COMMON_SECTOR_SQUAD_SLOT_LOCKED", 0));
    } else if (place.hero) {
        m_deck.Remove(place.part, place.place);
        Show();
    } else if (!place.isLocked) {
        Choose(place.part);
    } else if (m_isDefence) {
        ExplainLock(place);
    }
}
void PvpDeckEditor::Choose(int part) {
    // Runs when the player has chosen, perhaps after the window has gone. It checks its own copy
    // of the window first, since reading m_window would already touch the editor.
    const auto add = [this, window = m_window, part](const std::vector<ObjID>& squads) {
        if (!window) return;
        for (const ObjID& squad : squads) m_deck.Add(part, squad);
        Show();
    };
    Open<GUI_OfficerSelectionPopup>({.rules = {.kind = DeckRules::GlobalPvp, .marksPrisoners = m_isDefence},
                                     .deck = m_deck.Squads(),
                                     .count = m_deck.FreePlaces(part),
                                     .chosen = add});
}
void PvpDeckEditor::ExplainLock(const PvpPlace& place) {
    // Places count from 0 but the table's slots from 1, so place 3 asks for slot 4.
    const auto* const slot = COMMON_GLOBAL_PVP_INFO::Instance().GetSLOT(place.place + 1);
    const auto* const block = sheets[static_cast<std::size_t>(place.part)]->FindBlockGameObjectAt(place.place);
    if (!slot || slot->Requirements.empty() || !block) return;
    const auto level = static_cast<std::int64_t>(slot->Requirements[0].Value1());
    Util::OpenHint(Util::TextFormat("COMMON_UI_COMBAT_DEFENSIVE_OFFICER_DESC", level), *block);
}

}  // namespace game
