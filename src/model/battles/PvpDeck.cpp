/*
 * Builds, stores and compares arena decks. Places hold squad ids and At looks up the hero on each
 * call, so a place whose hero has gone reads as free everywhere. Stored decks are rebuilt through
 * Add, which checks each squad, while Fill writes the places directly after clearing them.
 */
#include "model/battles/PvpDeck.h"

#include <algorithm>
#include <tuple>

#include "model/User.h"
#include "model/battles/GlobalPvpBattleManager.h"
#include "model/heroes/HeroContainer.h"
#include "model/player/CUserBattlePower.h"
#include "model/troops/DepartureMemory.h"
#include "model/troops/SquadContainer.h"
#include "model/troops/SquadUnits.h"

namespace game {

int PvpDeck::OpenPlaces() {
    // The table may open more slots than a part has places, and the loops index the array up to
    // this number.
    return std::min(GlobalPvpBattleManager::Instance().GetActiveHeroSlotCount(), kPlaces);
}

// Stored decks

PvpDeck PvpDeck::Defence() {
    PvpDeck deck;
    for (const auto& [part, squads] : GlobalPvpBattleManager::Instance().myDefenceDeck) {
        // Add skips squads without a hero and takes the first free place, so later squads move up.
        for (const ObjID& squad : squads) deck.Add(part, squad);
    }
    return deck;
}
PvpDeck PvpDeck::LastAttack() {
    PvpDeck deck;
    for (int part = 0; part < kParts; ++part) {
        for (const std::int32_t kind :
             SquadAutoRegist::Get(EnumCategory::GlobalPVP, static_cast<std::uint64_t>(part))) {
            // Kinds without a hero are skipped, so a rebuilt part may have its heroes in earlier
            // places than when it was saved.
            const auto hero = User::HeroContainer().FindHeroByKind(kind);
            if (hero) deck.Add(part, hero->SquadID);
        }
    }
    return deck;
}
void PvpDeck::SaveAttack() const {
    for (int part = 0; part < kParts; ++part) {
        std::vector<std::int32_t> kinds;
        for (int place = 0; place < kPlaces; ++place) {
            const auto hero = At(part, place);
            // Heroes are stored by kind, and a free place as 0, so the list has kPlaces entries.
            kinds.push_back(hero ? static_cast<std::int32_t>(hero->Kind()) : 0);
        }
        SquadAutoRegist::Set(EnumCategory::GlobalPVP, static_cast<std::uint64_t>(part), kinds);
    }
}

// Queries

Ptr<const HeroObj> PvpDeck::At(int part, int place) const {
    const ObjID& squad = Place(part, place);
    return squad.IsEmpty() ? nullptr : User::HeroContainer().GetHeroBySquadID(squad);
}
std::vector<ObjID> PvpDeck::Squads(int part) const {
    std::vector<ObjID> squads;
    for (int place = 0; place < kPlaces; ++place) {
        if (At(part, place)) squads.push_back(Place(part, place));
    }
    return squads;
}
std::vector<ObjID> PvpDeck::Squads() const {
    std::vector<ObjID> squads;
    for (int part = 0; part < kParts; ++part) {
        const auto more = Squads(part);
        squads.insert(squads.end(), more.begin(), more.end());
    }
    return squads;
}
int PvpDeck::FreePlaces(int part) const {
    int count = 0;
    for (int place = 0; place < OpenPlaces(); ++place) count += !At(part, place);
    return count;
}
std::int64_t PvpDeck::BattlePower(int part) const {
    std::int64_t power = 0;
    for (int place = 0; place < kPlaces; ++place) {
        const auto hero = At(part, place);
        if (!hero) continue;
        const SquadUnits troop = UnitsOf(*hero, SquadPoints::GlobalPvp);
        // Each hero is valued alone, as a span of one squad with the units meant for the arena.
        // The span points into the hero, which must live through the call.
        power += CUserBattlePower::CalcSquadsBattlePowerVirtual({&hero->SquadID, 1}, troop.units);
    }
    return power;
}
bool PvpDeck::HasSameParts(const PvpDeck& other) const {
    for (int part = 0; part < kParts; ++part) {
        const auto mine = Squads(part), others = other.Squads(part);
        // Order within a part is ignored, but moving a squad from one part to another makes the
        // decks differ.
        if (!std::ranges::is_permutation(mine, others)) return false;
    }
    return true;
}

// Changes

void PvpDeck::Add(int part, const ObjID& squad) {
    if (part < 0 || part >= kParts || !User::HeroContainer().GetHeroBySquadID(squad)) return;
    // A squad may stand once in the whole deck, so the search covers all parts, not just the
    // target.
    const auto others = Squads();
    if (std::ranges::find(others, squad) != others.end()) return;
    for (int place = 0; place < OpenPlaces(); ++place) {
        if (!At(part, place)) return void(Place(part, place) = squad);
    }
}
// The best heroes get the front rows of all parts.
void PvpDeck::Fill() {
    std::vector<Ptr<const HeroObj>> heroes = User::HeroContainer().FindAll(
        [](const HeroObj& hero) { return User::SquadContainer().Contains(hero.SquadID); });
    std::ranges::sort(heroes, {}, [](const auto& hero) {
        // Negation puts high levels and then high power first; the lower kind breaks ties.
        return std::tuple(-hero->Level, -hero->GetBattlePowerRuntime(), hero->Kind());
    });
    // The loop below stops when the heroes run out, so places it doesn't reach must already be
    // free.
    Clear();
    constexpr int kRow = kPlaces / 2;
    auto next = heroes.begin();
    for (int row = 0; row < kPlaces; row += kRow) {
        for (int part = 0; part < kParts; ++part) {
            // With 6 open places, heroes 1 to 4 go to part 0, 5 to 8 to part 1 and 9 to 12 to part
            // 2. The second row then has 2 places in each part, so 13 and 14 go to part 0.
            for (int place = row; place < std::min(row + kRow, OpenPlaces()) && next != heroes.end(); ++place) {
                Place(part, place) = (*next++)->SquadID;
            }
        }
    }
}

}  // namespace game
