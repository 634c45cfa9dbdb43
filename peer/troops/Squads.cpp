/*
 * Moves units between one reserve and the squads of the player's heroes. Fill takes units out of
 * m_reserve, and Disband and Relieve put them back through Join, so these moves keep the total
 * unchanged; Join, Dismiss and Bury alter it. A squad holds its hero at Heroes[0], which the
 * lookups rely on. Defeats leave their results in m_damaged and m_wounded, where they wait until
 * TakeDamaged and TakeWounded empty the lists.
 */
#include "peer/troops/Squads.h"

#include <algorithm>
#include <cmath>
#include <ctime>
#include <random>
#include <set>
#include <utility>

#include "net/answer/GS_SQUAD.h"
#include "net/answer/INFO_SQUAD.h"
#include "net/proto/GS_BUILDING.h"
#include "net/proto/GS_SQUAD.h"
#include "net/proto/INFO_HERO.h"
#include "net/proto/INFO_SQUAD.h"
#include "peer/field/Siege.h"
#include "peer/heroes/Armoury.h"
#include "peer/mail/FieldReports.h"
#include "peer/player/Power.h"
#include "peer/troops/Barrack.h"

namespace peer {

using namespace game;

Squads::Squads(std::int64_t userID) : m_base(EnumCategory::IsleUser, 1, userID) {
    Welcome(1);
    Welcome(2);
    // Taken only after both calls of Welcome, since a push_back can move the squads and leave
    // earlier references dangling.
    auto &ann = m_squads[0].Heroes[0], &bob = m_squads[1].Heroes[0];
    ann.LV = 3;
    bob.LV = 2;
    bob.AwakenLV = 5;  // with skills that can be enhanced
    Join(ObjID(EnumCategory::Soldier, 1, 60));
}

// The hero's number serves as his kind, his id and his squad's number alike, so it must be new to
// the player. The returned reference lasts only until the next hero is welcomed.
const answer::INFO_SQUAD& Squads::Welcome(int hero) {
    m_squads.push_back({.GameObjID = ObjID(EnumCategory::Squad, 0, hero),
                        .Heroes = {{.HeroID = ObjID(EnumCategory::Hero, hero, hero),
                                    .LV = 1,
                                    .AwakenLV = 1,
                                    .SquadID = hero,
                                    .Equipments = Armoury::WornBy(hero),
                                    .CoreInfo = {{.Type = static_cast<int>(EnumCoreType::Officer)},
                                                 {.Type = static_cast<int>(EnumCoreType::Equipment)},
                                                 {.Type = static_cast<int>(EnumCoreType::Skill)}}}},
                        .HostID = m_base});
    return m_squads.back();
}

// The pointer leads into m_squads, so changes through it are kept, but it must not be held across
// a Welcome.
answer::INFO_HERO* Squads::HeroOf(const ObjID& id) {
    const auto squad = std::ranges::find(m_squads, id, [](const auto& each) { return each.Heroes[0].HeroID; });
    return squad == m_squads.end() ? nullptr : &squad->Heroes[0];
}

bool Squads::IsWell(const answer::INFO_SQUAD& squad) {
    return squad.Heroes[0].OperationState == static_cast<int>(EnumHeroState::Usual);
}

answer::INFO_SQUAD* Squads::SquadOf(const ObjID& id) {
    const auto squad = std::ranges::find(m_squads, id, &answer::INFO_SQUAD::GameObjID);
    return squad == m_squads.end() ? nullptr : &*squad;
}

static std::int64_t Soldier(int kind) {
    return static_cast<std::int64_t>(ObjID::MakeContentID(EnumCategory::Soldier, kind));
}

// Units of one ContentID share one entry, and CountOf, Dismiss and Fill depend on that, since they
// look only at the first match.
void Squads::Join(const ObjID& units) {
    const auto content = static_cast<std::int64_t>(units.ContentID());
    const int count = static_cast<int>(units.Value1());
    const auto isOfIt = [&](const answer::INFO_UNIT& unit) { return unit.ContentID == content; };
    const auto known = std::ranges::find_if(m_reserve, isOfIt);
    if (known != m_reserve.end()) {
        known->Count = known->Count + count;
    } else {
        m_reserve.push_back({.ContentID = content, .Count = count});
    }
}

bool Squads::Dismiss(const proto::GS_BUILDING_FIRE_REQ& asked) {
    const auto isIt = [&](const answer::INFO_UNIT& unit) { return unit.ContentID == asked.ContentID(); };
    const auto unit = std::ranges::find_if(m_reserve, isIt);
    // Counts below 1 are refused because subtracting a negative one would add units. Dismissing
    // all of them leaves an entry with Count 0.
    if (unit == m_reserve.end() || asked.Count() < 1 || unit->Count < asked.Count()) return false;
    unit->Count = unit->Count - asked.Count();
    return true;
}

int Squads::CountOf(int kind) const {
    const auto unit = std::ranges::find(m_reserve, Soldier(kind),
                                        [](const answer::INFO_UNIT& each) { return std::int64_t{each.ContentID}; });
    return unit == m_reserve.end() ? 0 : int{unit->Count};
}

// Checks no supply itself: the caller must make sure that CountOf(kind) covers count. Promoting 10
// of 60 units of kind 1 leaves 50 and adds 10 to kind 2.
std::vector<answer::INFO_UNIT> Squads::Promote(int kind, int count) {
    Join(ObjID(EnumCategory::Soldier, kind, -count));
    Join(ObjID(EnumCategory::Soldier, kind + 1, count));
    return {{.ContentID = Soldier(kind), .Count = CountOf(kind)},
            {.ContentID = Soldier(kind + 1), .Count = CountOf(kind + 1)}};
}

template <class Units>
void Squads::Fill(answer::INFO_SQUAD& squad, const Units& units) {
    for (const auto& unit : units) {
        const auto content = static_cast<std::int64_t>(ObjID(unit).ContentID());
        const auto free = std::ranges::find_if(m_reserve, [&](const auto& each) { return each.ContentID == content; });
        if (free == m_reserve.end()) continue;
        // Takes what there is instead of failing: of 100 wanted with 60 in reserve, the squad gets
        // 60. When several entries or squads want the same kind, the earlier ones are served
        // first.
        const int count = std::min(int{free->Count}, static_cast<int>(ObjID(unit).Value1()));
        // Also keeps entries without any units out of the squad, which Refill needs in order to
        // tell an empty squad by its list.
        if (count < 1) continue;
        const auto known =
            std::ranges::find_if(squad.Units, [&](const auto& each) { return each.ContentID == content; });
        if (known == squad.Units.end()) {
            squad.Units.push_back({.ContentID = content, .Count = count});
        } else {
            known->Count = known->Count + count;
        }
        free->Count = free->Count - count;
    }
}

void Squads::Disband(answer::INFO_SQUAD& squad) {
    // The exchange empties the squad before its units are joined to the reserve, so they are never
    // counted in both.
    for (const auto& unit : std::exchange(squad.Units, {}))
        Join(ObjID(unit.ContentID).ModValue1(static_cast<std::uint64_t>(int{unit.Count})));
}

// The client also asks to change squads that are out or whose hero is wounded.
bool Squads::MayChange(const answer::INFO_SQUAD& squad) const {
    return IsWell(squad) && squad.FieldTaskID.IsEmpty();
}

answer::GS_SQUAD_AUTO_ACK Squads::Lead(const proto::GS_SQUAD_AUTO_REQ& asked) {
    for (const auto& wanted : asked.RegisterSquads()) {  // first, since squads may exchange units
        answer::INFO_SQUAD* const squad = SquadOf(ObjID(wanted.SquadID()));
        // If two squads of 30 soldiers and 30 vehicles swap their units and the reserve is empty,
        // a single pass would find no vehicles for the first squad. After this pass the reserve
        // holds both.
        if (squad && MayChange(*squad)) Disband(*squad);
    }
    answer::GS_SQUAD_AUTO_ACK filled;  // only the squads asked for, which are to leave together
    for (const auto& wanted : asked.RegisterSquads()) {
        answer::INFO_SQUAD* const squad = SquadOf(ObjID(wanted.SquadID()));
        if (!squad) continue;
        if (MayChange(*squad)) Fill(*squad, wanted.SquadUnits());
        // A squad that may not change is still reported, with the units it already leads.
        filled.Squads.push_back(*squad);
    }
    filled.Units = m_reserve;
    return filled;
}

answer::GS_SQUAD_REGISTER_ACK Squads::Lead(const proto::GS_SQUAD_REGISTER_REQ& asked) {
    // No Disband here: the units named are added to those that the squad leads already.
    if (answer::INFO_SQUAD* const squad = SquadOf(ObjID(asked.SquadID()))) Fill(*squad, asked.SquadUnits());
    return {.Squads = m_squads, .Units = m_reserve};
}

answer::GS_SQUAD_UNREGISTER_ACK Squads::Relieve(const proto::GS_SQUAD_UNREGISTER_REQ& asked) {
    answer::INFO_SQUAD* const squad = SquadOf(ObjID(asked.SquadID()));
    for (const auto& unit : asked.SquadUnits()) {
        if (!squad) break;
        const ObjID id(unit);
        const auto content = static_cast<std::int64_t>(id.ContentID());
        for (auto& led : squad->Units) {
            if (led.ContentID != content) continue;
            // Limits the request to what the squad leads: asking back 50 of 20 returns 20, and a
            // negative number returns none. The same count leaves the squad and joins the reserve,
            // so no units appear or vanish.
            const int count = std::clamp(static_cast<int>(id.Value1()), 0, int{led.Count});
            led.Count = led.Count - count;
            Join(id.ModValue1(static_cast<std::uint64_t>(count)));
        }
        // Done after the loop over the units, since erasing inside it would invalidate its
        // iterators.
        std::erase_if(squad->Units, [](const auto& led) { return led.Count == 0; });
    }
    return {.Squads = m_squads, .Units = m_reserve};
}

answer::GS_SQUAD_DEFENCE_ACK Squads::Defend(const proto::GS_SQUAD_DEFENCE_REQ& asked) {
    for (const auto& slot : asked.RegisterSquads()) {
        if (answer::INFO_SQUAD* const squad = SquadOf(ObjID(slot.SquadID()))) squad->DefensiveSlot = slot.SlotNum();
    }
    return {.Squads = m_squads};
}

void Squads::Wound(answer::INFO_SQUAD& beaten) {
    constexpr int kLeft = 2;  // heroes who stay well in any case
    // With three heroes well, one defeat wounds a hero and leaves two; the next defeat then
    // changes nothing. The two heroes of a new player can't be wounded until a third one joins.
    if (std::ranges::count_if(m_squads, IsWell) <= kLeft) return;
    // The squad passed in may be a copy from the battle, so the player's own squad is marked as
    // well. It must be one of his, as SquadOf isn't checked for null.
    for (auto* const squad : {SquadOf(beaten.GameObjID), &beaten})
        squad->Heroes[0].OperationState = static_cast<int>(EnumHeroState::Wounded);
    m_wounded.push_back(beaten.Heroes[0].HeroID);
}

// The hero must belong to the player, since HeroOf's result is used unchecked.
void Squads::Heal(const ObjID& hero) {
    HeroOf(hero)->OperationState = static_cast<int>(EnumHeroState::Usual);
}

bool Squads::Refill(const proto::INFO_HERO_HEAL& healed) {
    answer::INFO_SQUAD* const squad = SquadOf(ObjID(healed.SquadID()));
    if (!squad) return false;
    Disband(*squad);  // the client names all units that the hero shall lead
    // Since the old units are back in the reserve by now, the squad can get them again along with
    // others.
    Fill(*squad, healed.RegisterSquads());
    return !squad->Units.empty();
}

void Squads::Bury(const std::vector<answer::INFO_SQUAD>& fought, int narrowWins) {
    for (const auto& squad : fought) {
        // Losses are taken from the player's own squads, not from those passed in, which only say
        // who fought. Each of them must still exist here.
        for (auto& unit : SquadOf(squad.GameObjID)->Units) {
            const int fallen = Fallen(unit.Count, narrowWins);
            unit.Count = unit.Count - fallen;
            // Fallen soldiers are gone, while other units are kept for repair: if 6 of 20 vehicles
            // fall, the squad keeps 14 and 6 go to m_damaged.
            if (const ObjID id(unit.ContentID); fallen > 0 && Barrack::IsRepaired(id))
                m_damaged.push_back(id.ModValue1(static_cast<std::uint64_t>(fallen)));
        }
    }
}

}  // namespace peer
