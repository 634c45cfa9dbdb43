// How the departure window fills its deck automatically: with the best heroes, with more units for those in the deck,
// or with a line-up that the player has saved. The server assigns the units, so the deck changes when it answers.
#include <algorithm>
#include <tuple>

#include "core/time/RealTimer.h"
#include "data/shown/FontColor.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/TimeText.h"
#include "events/PlayEvents.h"
#include "model/User.h"
#include "model/heroes/HeroContainer.h"
#include "model/heroes/HeroUse.h"
#include "model/troops/AutoSquads.h"
#include "model/troops/SquadContainer.h"
#include "model/troops/SquadPresets.h"
#include "net/proto/GS_SQUAD.h"
#include "requests/FunnelLog.h"
#include "requests/Troops.h"
#include "ui/messages/ToastMessage.h"
#include "ui/system/GUIScene.h"
#include "ui/troops/GUI_SquadDepartureWindow.h"
#include "ui/troops/GUI_SquadPresetPopup.h"

namespace game {

using Squads = std::vector<SquadElementInfo>;

// Two cases count as full: no free place is left, or the deck already holds as many squads as
// there are heroes to choose from. Without a host that is the player's whole hero count, with one
// it is the squads at the host. With 2 heroes and 5 places, a deck of 2 is full although places
// are free.
bool GUI_SquadDepartureWindow::IsFullOfHeroes() const {
    const std::size_t heroes = m_rules.host.IsEmpty() ? static_cast<std::size_t>(User::HeroContainer().Count())
                                                      : User::SquadContainer().GetSquadsAt(m_rules.host).size();
    return m_deck.FreeCount() < 1 || m_deck.Squads().size() == heroes;
}
// The order of the tests matters: places are filled first, then units are topped up, and a deck
// that can gain nothing is offered for emptying. In the laboratory the unit step is skipped.
GUI_SquadDepartureWindow::Proposal GUI_SquadDepartureWindow::NextProposal() const {
    if (!IsFullOfHeroes()) return Proposal::Fill;
    if (m_rules.kind == DeckRules::Laboratory) return Proposal::Empty;
    const Squads squads = Util::MakeFillUpSquads(m_deck.Squads());
    // An empty fill-up result isn't perfect but leads to TopUp, where the click then changes
    // nothing.
    const bool isPerfect =
        !squads.empty() && Util::IsSameWithSquad(squads) && Util::IsSameWithDeck(squads, m_deck.Squads());
    return isPerfect ? Proposal::Empty : Proposal::TopUp;
}

// The proposal is worked out again at the click, so it fits the deck as it is now, including
// squads that an answer has changed since the button was drawn.
void GUI_SquadDepartureWindow::OnClickAutoAssign() {
    switch (NextProposal()) {
        case Proposal::Fill:
            return FillDeck(true);
        case Proposal::TopUp:  // nothing happens if no hero can lead the free units
            if (const Squads squads = Util::MakeFillUpSquads(m_deck.Squads()); !squads.empty()) Assign(squads);
            return;
        case Proposal::Empty:
            return EmptyDeck();
    }
}

// Compares kinds, not whole ids. With no required heroes the result is true, so modes without such
// a rule pass.
static bool HasAll(const Squads& squads, const std::vector<ObjID>& requiredHeroes) {
    return std::ranges::all_of(requiredHeroes, [&](const ObjID& hero) {
        return std::ranges::find(squads, hero.KIND(), &SquadElementInfo::HeroKind) != squads.end();
    });
}
// Unless the player asked for it, the heroes in the deck stay, and nothing happens if no other hero can join them.
void GUI_SquadDepartureWindow::FillDeck(bool isAsked) {
    const bool isLab = m_rules.kind == DeckRules::Laboratory;
    if (!m_mode || IsFullOfHeroes()) return;
    // If the player asked, the mode's required heroes are the fixed ones and the rest of the deck
    // may be replaced. Otherwise the heroes already in the deck are passed as required, which is
    // what keeps them there.
    const Squads squads =
        Util::MakeAutoSquad({.hostID = m_rules.host,
                             .maxCount = m_deck.OpenCount(),
                             .virtualMode = m_rules.kind != DeckRules::Field,
                             .requireHeroIDs = isAsked ? m_rules.requiredHeroes : m_deck.Heroes(),
                             .onlyAddRequireHero = !m_rules.admitsOthers,
                             .forgottenLabStage = isLab ? std::optional(m_rules.stage) : std::nullopt});
    // Checked in both cases, because an unasked call passes the deck's heroes instead of the
    // mode's required ones.
    const bool hasAll = HasAll(squads, m_rules.requiredHeroes);
    if (!isAsked) {
        const Util::DeckRule rule{m_rules.host, true, m_rules.kind != DeckRules::Field};
        // Heroes outside the deck who could join it under the same host and the mode's
        // restrictions. If there are none, a new line-up would bring nothing.
        const auto others = User::HeroContainer().FindAll([&](const HeroObj& hero) {
            return !m_deck.Has(hero.SquadID) && Util::CanRegistToDeck(hero, rule) && !IsRestricted(m_rules, hero);
        });
        // An unasked attempt fails silently: it shows no message and leaves the deck alone, unlike
        // the branches below, which empty it.
        if (!others.empty() && !squads.empty() && hasAll) Assign(squads, false);
    } else if (squads.empty()) {
        GiveUp(Util::Text("COMMON_MESSAGE_FAIL_AUTO_ASSIGN"));
    } else if (!hasAll) {
        GiveUp(MakeNeedHeroText(m_rules.requiredHeroes));
    } else {
        Assign(squads);
    }
}
void GUI_SquadDepartureWindow::EmptyDeck() {
    m_deck.Set({});
    OnDeckChosen();
}
void GUI_SquadDepartureWindow::GiveUp(const std::string& reason) {
    ToastMessage::Show(reason);
    EmptyDeck();
}

// Ends in one of three ways: the deck is already like this, its squads can be taken at once, or
// the server has to assign units first. In the last case the deck changes in OnSquadsAssigned.
void GUI_SquadDepartureWindow::Assign(const Squads& squads, bool isAsked, int preset) {
    const bool isLab = m_rules.kind == DeckRules::Laboratory, haveUnits = Util::IsSameWithSquad(squads);
    if (haveUnits && Util::IsSameWithDeck(squads, m_deck.Squads())) {
        // The message that nothing can be improved is for the automatic button. A negative preset
        // means that no saved line-up was chosen.
        if (isAsked && preset < 0) ToastMessage::Show(Util::Text("COMMON_SYSTEM_MESSAGE_SQUADEDIT_FULL"));
        return OnDeckChosen(preset);
    }
    // Laboratory squads are taken without asking for units, and squads that already have the
    // wanted units don't need the request either.
    if (isLab || haveUnits) {
        std::vector<ObjID> ids;
        for (const SquadElementInfo& squad : squads) ids.push_back(squad.SquadID);
        TakeSquads(ids, preset);
    } else if (!AskForUnits(squads, preset)) {
        return;
    }
    const ObjID target = m_mode->Content();
    // Not reached if the deck stayed the same or the request couldn't be sent. The 1 sets this
    // step apart from the departure itself, which LogDeparture reports with 2.
    if (isAsked && !isLab && !target.IsEmpty()) Util::SendFunnelLog(ObjID(target.ContentID(), 1));
}
// False means that the request wasn't sent; then the waiting state stays as it was.
bool GUI_SquadDepartureWindow::AskForUnits(const Squads& squads, int preset) {
    if (!AskOnce<proto::GS_SQUAD_AUTO_ACK>([&] { return SendHandle::SendGS_SQUAD_AUTO_REQ(squads); })) return false;
    m_awaitsUnits = true;
    // Kept until the answer comes, so that OnSquadsAssigned can pass on which saved line-up it
    // belongs to.
    m_nextPreset = preset;
    m_awaitsHeroes = false;
    DateTime& asked = Util::AutoSquadsAsked;
    // A default time means that no request is open. If one is still noted, it got no answer: that
    // is reported with its time, and the noted time stays.
    if (asked == DateTime()) {
        asked = RealTimer::UtcNow();
    } else {
        Util::ReportAutoSquads("SQUAD_REQ_ERROR pkt No Response",
                               {{"Last REQ Send Time", Util::DateTimeToStringFully(asked, {.showAsUTC = true})}});
    }
    return true;
}
void GUI_SquadDepartureWindow::OnSquadsAssigned(const SQUAD_UPDATE_AUTO& assigned) {
    // An answer to an earlier opening of the window was for another departure.
    if (m_awaitsUnits && IsOwnAnswer()) TakeSquads(assigned.squadIDs, m_nextPreset);
}
// Squads without a known hero, or whose hero doesn't come unasked, are dropped, so the deck can
// end up smaller than the list.
void GUI_SquadDepartureWindow::TakeSquads(const std::vector<ObjID>& assigned, int preset) {
    std::vector<Ptr<const HeroObj>> heroes;
    for (const ObjID& squad : assigned) {
        const auto hero = User::HeroContainer().GetHeroBySquadID(squad);
        if (hero && ComesUnasked(*hero)) heroes.push_back(hero);
    }
    // Negated values sort downwards: level 20 grade 5 comes before level 20 grade 3, and both
    // before level 18 grade 6. Kind breaks ties, so the order is stable between calls. Other
    // departures keep the order they were given.
    if (m_rules.kind == DeckRules::District) {  // the best first
        std::ranges::sort(heroes, {},
                          [](const auto& hero) { return std::tuple(-hero->Level, -hero->GradeLevel, hero->Kind()); });
    }
    std::vector<ObjID> squads;
    for (const auto& hero : heroes) squads.push_back(hero->SquadID);
    m_deck.Set(squads);
    OnDeckChosen(preset);
}

// Saved line-ups

void GUI_SquadDepartureWindow::ShowPresets() {
    Show(go_Preset, m_rules.kind != DeckRules::Laboratory);
    for (int i = 0; i < Util::CONST_PRESET_MAX; ++i) {
        const Preset& preset = Presets[static_cast<std::size_t>(i)];
        const bool isSaved = Util::HasPreset(i);
        Show(preset.spr_Save, isSaved);
        Show(preset.spr_Empty, !isSaved);
        Show(preset.spr_Select, i == m_preset);
        Util::LabelColorTo(preset.lbl_Num, isSaved ? FONT_COLOR::WHITE_1 : FONT_COLOR::GRAY_1);
    }
}
void GUI_SquadDepartureWindow::OnClickPreset(int number) {
    const auto preset = Util::LoadPreset(number);
    // A missing or empty line-up leaves the present deck untouched.
    if (!preset || preset->Squrds.empty()) {
        ToastMessage::Show(Util::Text("COMMON_TROOP_FREESET_E_NODATA"));
        return;
    }
    // Heroes who can't come now are passed over without using up a place. With 3 open places and 5
    // saved squads of which the second can't come, the first, third and fourth are taken.
    std::vector<ObjID> able;
    for (const ObjID& squad : preset->Squrds) {
        const auto hero = User::HeroContainer().GetHeroBySquadID(squad);
        const bool isVirtual = m_rules.kind != DeckRules::Field;
        const bool canCome = hero && Util::CanRegistToDeck(*hero, {.host = m_rules.host, .isVirtual = isVirtual});
        if (canCome && static_cast<int>(able.size()) < m_deck.OpenCount()) able.push_back(squad);
    }
    m_choices.troopSkinKind = preset->TroopSkinKIND;

    // A line-up stores squads and a skin but no units, so the units are worked out afresh from
    // what the player has now.
    const Squads squads = Util::MakeFillUpSquads(able);
    if (squads.empty()) return EmptyDeck();
    if (!HasAll(squads, m_rules.requiredHeroes)) return GiveUp(MakeNeedHeroText(m_rules.requiredHeroes));
    Assign(squads, true, number);
    ShowSkin();
}
void GUI_SquadDepartureWindow::OnClickSavePreset() {
    if (m_deck.Squads().empty()) {
        ToastMessage::Show(Util::Text("COMMON_TROOP_FREESET_E_NOTROOP"));
        return;
    }
    Open<GUI_SquadPresetPopup>({{this, &GUI_SquadDepartureWindow::SavePreset}});
}
void GUI_SquadDepartureWindow::SavePreset(int number) {
    // If saving fails, neither the marked line-up nor the display changes.
    if (!Util::SavePreset(number, {m_deck.Squads(), m_choices.troopSkinKind})) return;
    m_preset = number;
    ShowPresets();
    ToastMessage::Show(Util::Text("COMMON_TROOP_FREESET_SAVE_COMPLETED"));
}

}  // namespace game
