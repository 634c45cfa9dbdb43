/*
 * Builds a troop on copies of the player's heroes and unit counts, so edits here don't reach the
 * containers in User. The constructor fills the copies, InitDeckSetting or SettingQDTDeck sets up
 * the decks, and Move and AutoRegistSquad shift counts between the reserve and a squad. Decks
 * refer to a squad by its id, while its units stay in m_units; only table troops are held in the
 * deck itself. isValid judges the result and MakeBattleSquadTroop turns it into lists, one per
 * deck.
 */
#include "model/troops/VirtualSquad.h"

#include <algorithm>
#include <climits>

#include "core/PlayerMessage.h"
#include "data/shown/LocalizedText.h"
#include "model/User.h"
#include "model/heroes/HeroContainer.h"
#include "model/troops/SquadContainer.h"
#include "model/troops/SquadRules.h"
#include "model/troops/UnitContainer.h"

namespace game {

bool VirtualSquad::VIRTUAL_DECK::HasUnit() const {
    return std::ranges::any_of(virtualSquad, [](const ObjID& unit) { return !unit.IsEmpty(); });
}
std::int64_t VirtualSquad::VIRTUAL_DECK::GetControlPoint() const {
    std::int64_t points = 0;
    // The count is in Value2 here, as in the lists for battle, whereas the squads read by the
    // constructor have it in Value1.
    for (const ObjID& unit : virtualSquad) points += Util::GetCommandCostPerUnit(unit.ContentID()) * unit.Value2();
    return points;
}

VirtualSquad::VirtualSquad() {
    for (const auto& [id, squad] : User::SquadContainer().Repository()) {
        for (const ObjID& unit : squad->GetUnitList()) m_units[id.DatabaseID()][unit.ContentID()] = unit.Value1();
    }
    for (const auto& [id, unit] : User::UnitContainer().Repository()) m_units[0][id.ContentID()] = unit->Count;
    for (const auto& [id, hero] : User::HeroContainer().Repository()) {
        m_heroes.push_back(std::make_shared<const HeroObj>(*hero));
    }
}

void VirtualSquad::InitDeckSetting(int deckCount) {
    // Replaces all existing decks, unlike SettingQDTDeck, which appends one; a negative count
    // gives none.
    squadDecks.assign(static_cast<std::size_t>(std::max(deckCount, 0)), {});
}
void VirtualSquad::SettingQDTDeck(std::span<const ObjID> squad) {
    using enum VIRTUAL_DECK::DECKTYPE;
    // Added before any return, so each entry of the table gets a deck, even one without a hero.
    VIRTUAL_DECK& deck = squadDecks.emplace_back();
    const auto hero = std::ranges::find(squad, EnumCategory::Hero, [](const ObjID& id) { return id.Category(); });
    if (hero == squad.end()) {
        deck.deckType = DISABLE;
        return;
    }
    // A hero entry of kind 0 names nobody, so the deck stays BLANK and takes any hero.
    if (hero->KIND() == 0) return;
    deck.virtualHero = *hero;
    // A positive Value1 marks a hero supplied by the table; with 0 the player must bring his own
    // hero of that kind.
    if (hero->Value1() > 0) {
        deck.deckType = NPC;
        deck.virtualSquad.assign(squad.begin(), squad.end());
        return;
    }
    deck.deckType = NEED;
    const auto owned = std::ranges::find_if(
        m_heroes, [&](const Ptr<const HeroObj>& mine) { return mine->MyObjID.KIND() == hero->KIND(); });
    // If the player lacks the hero, SquadID stays empty and isValid later refuses the deck.
    if (owned != m_heroes.end()) deck.SquadID = (*owned)->SquadID;
}

Ptr<const HeroObj> VirtualSquad::GetHeroDatBySquadID(std::uint64_t squad) const {
    const auto hero = std::ranges::find_if(
        m_heroes, [&](const Ptr<const HeroObj>& mine) { return mine->SquadID.DatabaseID() == squad; });
    return hero == m_heroes.end() ? nullptr : *hero;
}
std::int64_t VirtualSquad::GetCount(std::uint64_t unit, std::uint64_t squad) const {
    const auto units = m_units.find(squad);
    if (units == m_units.end()) return 0;
    const auto found = units->second.find(unit);
    return found == units->second.end() ? 0 : found->second;
}
std::int64_t VirtualSquad::GetCountOnSquad(EnumCategory units, std::uint64_t squad) const {
    std::int64_t sum = 0;
    const auto found = m_units.find(squad);
    if (found == m_units.end()) return 0;
    for (const auto& [unit, count] : found->second) sum += ObjID::GetCategory(unit) == units ? count : 0;
    return sum;
}
std::int64_t VirtualSquad::GetCurrentCP(std::uint64_t squad) const {
    const auto hero = GetHeroDatBySquadID(squad);
    const auto units = m_units.find(squad);
    if (!hero || units == m_units.end()) return 0;
    std::int64_t points = 0;
    for (const auto& [unit, count] : units->second) {
        // Units of another type than the hero's use none of his points.
        if (ObjID::GetCategory(unit) == hero->GetUnitType()) points += Util::GetCommandCostPerUnit(unit) * count;
    }
    return points;
}

void VirtualSquad::Move(std::uint64_t squad, std::uint64_t unit, std::uint64_t from, std::uint64_t to) {
    // The squad needs a hero even when a unit goes back to the reserve. Command points aren't
    // checked here.
    if (!GetHeroDatBySquadID(squad) || GetCount(unit, from) < 1) return;
    // Entries that reach 0 are erased, because isValid takes any entry as proof that the squad has
    // units.
    if (--m_units[from][unit] == 0) m_units[from].erase(unit);
    ++m_units[to][unit];
}
void VirtualSquad::AutoRegistSquad(std::uint64_t squad) {
    const auto hero = GetHeroDatBySquadID(squad);
    if (!hero || !hero->GetQDTDEFAULT()) return;
    // With 100 points at most and 70 in use, units for 30 points are sought in the reserve.
    const std::int64_t left = hero->GetMaxCommandPoint() - GetCurrentCP(squad);
    if (left <= 0) return;
    for (const ObjID& unit : Util::AssignUnits(m_units[0], hero->GetUnitType(), left, INT_MAX)) {
        // Adds to what the squad already has, so units that were placed by hand stay.
        m_units[squad][unit.ContentID()] += unit.Value1();
    }
    std::erase_if(m_units[0], [](const auto& unit) { return unit.second < 1; });
}

bool VirtualSquad::isValid() const {
    using enum VIRTUAL_DECK::DECKTYPE;
    if (squadDecks.empty()) {
        PlayerMessage::Toast(Util::Text("COMMON_SYSTEM_MESSAGE_SQUAD_UNIT_ERROR"));
        return false;
    }
    bool hasTroop = false;
    for (const VIRTUAL_DECK& deck : squadDecks) {
        const std::uint64_t squad = deck.SquadID.DatabaseID();
        // An empty id isn't looked up, as it could match a hero who has no squad either.
        const auto hero = deck.SquadID.IsEmpty() ? nullptr : GetHeroDatBySquadID(squad);
        const auto units = m_units.find(squad);
        const bool hasUnits = hero && units != m_units.end() && !units->second.empty();
        // The hero in the squad may have changed since the deck was set up, so his kind is
        // compared again.
        if (deck.deckType == NEED && (!hasUnits || hero->MyObjID.KIND() != deck.virtualHero.KIND())) return false;
        if (deck.deckType == BLANK && hero && !hasUnits) return false;
        // An empty BLANK deck is allowed but doesn't count: one filled deck beside it is enough,
        // while two empty ones give false.
        hasTroop |= deck.deckType != BLANK || hero;
    }
    return hasTroop;
}

std::vector<std::vector<ObjID>> VirtualSquad::MakeBattleSquadTroop() const {
    using enum VIRTUAL_DECK::DECKTYPE;
    std::vector<std::vector<ObjID>> troops;
    for (const VIRTUAL_DECK& deck : squadDecks) {
        // Every deck yields a list, even an empty one, so that positions match squadDecks. For NPC
        // this copy is already the whole troop.
        std::vector<ObjID>& troop = troops.emplace_back(deck.virtualSquad);
        const std::uint64_t squad = deck.SquadID.DatabaseID();
        const auto hero = deck.SquadID.IsEmpty() ? nullptr : GetHeroDatBySquadID(squad);
        if (!hero || deck.deckType == NPC || deck.deckType == DISABLE) continue;
        // The player's hero goes in before his units, with his current level and grade from the
        // copy.
        troop.push_back(
            ObjID(hero->MyObjID.ContentID(), 0, 1).ModUnitLevel(hero->Level).ModUnitGradeLevel(hero->GradeLevel));
        const auto units = m_units.find(squad);
        if (units == m_units.end()) continue;
        for (const auto& [unit, count] : units->second) troop.push_back(ObjID(unit, 1, count));
    }
    return troops;
}

}  // namespace game
