/*
 * Picks heroes, gives each units from a pool of free ones, and compares such a proposal with what
 * the squads or a deck hold now. MakeAutoSquad and MakeFillUpSquads each start a new FreeUnits and
 * call Lead hero by hero, so the order of these calls decides who gets which units. The pool holds
 * copies of the counts, so drawing from it leaves the player's own units as they are. The result
 * is a list of SquadElementInfo, which the two IsSame functions take as their proposal.
 */
#include "model/troops/AutoSquads.h"

#include <algorithm>
#include <map>
#include <tuple>

#include "core/containers/HashSet.h"
#include "core/system/ZQLogger.h"
#include "core/text/Format.h"
#include "core/time/RealTimer.h"
#include "data/local/LocalData.h"
#include "data/shown/TimeText.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_FORGOTTENLABORATORY_INFO.h"
#include "model/User.h"
#include "model/base/ForgottenLabRules.h"
#include "model/heroes/HeroContainer.h"
#include "model/heroes/HeroUse.h"
#include "model/troops/SquadContainer.h"
#include "model/troops/SquadRules.h"
#include "model/troops/UnitContainer.h"

namespace game {

// Takes the hero's values as they are now; a later change to the hero doesn't reach this object.
SquadElementInfo::SquadElementInfo(const HeroObj& hero, std::vector<ObjID> units)
    : SquadID(hero.SquadID),
      Units(std::move(units)),
      HeroKind(hero.MyObjID.KIND()),
      HeroLevel(hero.Level),
      GradeLevel(hero.GradeLevel),
      BattlePower(hero.GetBattlePowerRuntime()),
      UnitType(hero.GetUnitType()) {}

std::string SquadElementInfo::ToString() const {
    std::string text = *Format("SquadID: {0}\n", SquadID.ToString());
    for (const ObjID& unit : Units) {
        text += *Format("Category: {0}, Count: {1}\n", static_cast<int>(unit.Category()), unit.Value1());
    }
    return text;
}

// The strongest hero first.
static bool IsStronger(const SquadElementInfo& left, const SquadElementInfo& right) {
    // Left and right are swapped for the first three fields, so higher values come first, but not
    // for HeroKind, so the lower kind wins a full tie. Level 30 beats level 29 whatever the battle
    // power.
    return std::tie(right.HeroLevel, right.GradeLevel, right.BattlePower, left.HeroKind) <
           std::tie(left.HeroLevel, left.GradeLevel, left.BattlePower, right.HeroKind);
}

namespace {
// All squads of a proposal draw from one pool, so no unit is given twice.
class FreeUnits {
public:
    // Entries with the same content id are summed: counts of 100 and 50 make 150 in the pool.
    FreeUnits() {
        for (const auto& [id, unit] : User::UnitContainer().Repository()) m_pool[id.ContentID()] += unit->Count;
    }
    // The hero's current units go back into the pool first, but only once. Nothing when no unit is left for him.
    std::optional<SquadElementInfo> Lead(const HeroObj& hero) {
        const auto squad = User::SquadContainer().GetData(hero.SquadID);
        if (!squad || !hero.GetQDTDEFAULT()) return {};
        const EnumCategory type = hero.GetUnitType();
        // MakeAutoSquad may ask again for a hero who got nothing before; without this check his
        // units would be counted twice. They stay in the pool even if he gets none below, so the
        // next hero can have them.
        if (m_returned.insert(squad->MyObjID).second) {
            for (const ObjID& unit : squad->GetUnitList()) {
                if (unit.Category() == type) m_pool[unit.ContentID()] += unit.Value1();
            }
        }
        const std::int64_t points = hero.GetMaxCommandPoint();
        if (points < 1) return {};
        auto units =
            Util::AssignUnits(m_pool, type, points, COMMON_CONST_INFO::SQUAD_UNIT_SLOT_LIMIT, Util::TooDear::Stop);
        if (units.empty()) return {};
        return SquadElementInfo(hero, std::move(units));
    }

private:
    Util::UnitPool m_pool;
    HashSet<ObjID> m_returned;
};
}  // namespace

std::vector<SquadElementInfo> Util::MakeAutoSquad(const AutoSquadWish& wish, std::vector<SquadElementInfo> squads) {
    const auto& heroes = User::HeroContainer();
    // The rank has no units and serves only for sorting. It is made once for each hero, so the
    // battle power isn't computed anew at each comparison.
    struct Candidate {
        Ptr<const HeroObj> hero;
        SquadElementInfo rank;
    };
    std::vector<Candidate> candidates;
    for (const auto& [id, hero] : heroes.Repository()) {
        if (!CanRegistToDeck(*hero, {.host = wish.hostID, .isVirtual = wish.virtualMode})) continue;
        if (wish.forgottenLabStage && IsForgottenRestrictionHero(id, *wish.forgottenLabStage)) continue;
        candidates.push_back({hero, SquadElementInfo(*hero, {})});
    }
    // The loops below take the first candidate that fits, so this order is what makes them pick
    // the strongest.
    std::ranges::stable_sort(candidates, IsStronger, &Candidate::rank);

    FreeUnits free;
    const bool isLaboratory = wish.forgottenLabStage.has_value();  // heroes fight there with the units that they have
    const auto add = [&](const HeroObj& hero, bool needsUnits) {
        auto squad = needsUnits ? free.Lead(hero) : std::optional(SquadElementInfo(hero, {}));
        if (squad) squads.push_back(std::move(*squad));
        // The optional still has a value after its content was moved out, so this tells whether a
        // squad was added.
        return squad.has_value();
    };
    for (const ObjID& wanted : wish.requireHeroIDs) {
        const auto hero = wanted.IsEmpty() ? nullptr : heroes.FindHeroByKind(static_cast<std::int64_t>(wanted.KIND()));
        // A hero who was added must leave the candidates, or he could be picked a second time. One
        // who got no units stays among them.
        if (hero && add(*hero, !isLaboratory))
            std::erase_if(candidates, [&](const Candidate& other) { return other.hero == hero; });
    }
    const auto isFull = [&] { return static_cast<int>(squads.size()) >= wish.maxCount; };
    if (wish.onlyAddRequireHero || isFull()) return squads;

    // One hero for each category of units that is still missing, then the strongest heroes.
    std::vector<EnumCategory> lacking;
    // If the squads so far lead soldiers and aircraft, only Vehicle is lacking.
    for (const auto type : {EnumCategory::Soldier, EnumCategory::Vehicle, EnumCategory::Aircraft}) {
        if (std::ranges::find(squads, type, &SquadElementInfo::UnitType) == squads.end()) lacking.push_back(type);
    }
    for (const EnumCategory type : lacking) {
        // The search itself adds the squad: the category is tested first, so add runs only for
        // heroes who fit, and the search ends at the first who really gets units.
        const auto best = std::ranges::find_if(candidates, [&](const Candidate& candidate) {
            return candidate.rank.UnitType == type && add(*candidate.hero, true);
        });
        // He is in the proposal already, so the last loop must not meet him again.
        if (best != candidates.end()) candidates.erase(best);
        if (isFull()) return squads;
    }
    // A hero for whom no units are left takes no place; the next one is tried until the proposal
    // is full or the candidates run out.
    for (const Candidate& candidate : candidates) {
        if (isFull()) break;
        add(*candidate.hero, !isLaboratory);
    }
    // Required heroes and those picked for their category were added first, so the whole list,
    // with the given squads, is put in order again.
    std::ranges::stable_sort(squads, IsStronger);
    return squads;
}

// Squads earlier in the deck draw first. Empty places, squads without a hero and heroes who get no
// units are left out, so the result can be shorter than the deck.
std::vector<SquadElementInfo> Util::MakeFillUpSquads(std::span<const ObjID> squadDeck) {
    FreeUnits free;
    std::vector<SquadElementInfo> squads;
    for (const ObjID& id : squadDeck) {
        const auto hero = id.IsEmpty() ? nullptr : User::HeroContainer().GetHeroBySquadID(id);
        auto squad = hero ? free.Lead(*hero) : std::nullopt;
        if (squad) squads.push_back(std::move(*squad));
    }
    return squads;
}

bool Util::IsSameWithSquad(std::span<const SquadElementInfo> proposal) {
    return std::ranges::all_of(proposal, [](const SquadElementInfo& proposed) {
        const auto squad = User::SquadContainer().GetData(proposed.SquadID);
        const auto hero = squad ? User::HeroContainer().GetHeroBySquadID(proposed.SquadID) : nullptr;
        // A squad or hero that can't be found counts as no difference, and an empty proposal is
        // the same as well.
        if (!hero) return true;
        std::map<std::uint64_t, std::int64_t> has, gets;
        for (const ObjID& unit : squad->GetUnitList()) {
            if (unit.Category() == hero->GetUnitType()) has[unit.ContentID()] = unit.Value1();
        }
        for (const ObjID& unit : proposed.Units) {
            // A count of 0 is left out, because the maps would differ between an entry of 0 and no
            // entry.
            if (unit.Value1() != 0) gets[unit.ContentID()] = unit.Value1();
        }
        return has == gets;
    });
}
bool Util::IsSameWithDeck(std::span<const SquadElementInfo> proposal, std::span<const ObjID> squadDeck) {
    // Compared as sets, without the empty id: a deck of A, empty, B equals a proposal of B, A.
    // Equal sizes and one-sided containment are then enough.
    HashSet<ObjID> proposed, deck;
    for (const SquadElementInfo& squad : proposal) proposed.insert(squad.SquadID);
    for (const ObjID& id : squadDeck) deck.insert(id);
    proposed.erase(ObjID());
    deck.erase(ObjID());
    return proposed.size() == deck.size() &&
           std::ranges::all_of(deck, [&](const ObjID& id) { return proposed.contains(id); });
}

// The fields are a copy, so the caller's map stays as it is; an entry of his under one of the four
// names below is replaced.
void Util::ReportAutoSquads(std::string_view what, std::map<std::string, std::string> fields) {
    fields["Current UTC TIME"] = DateTimeToStringFully(RealTimer::UtcNow(), {.showAsUTC = true});
    fields["User ID"] = std::to_string(User::UserID());
    fields["Guild Join"] = User::Instance().GuildID.ToStringDatabaseID();
    fields["ServerID"] = std::to_string(LocalData::ServerID.Value());
    ZQLogger::Error(what, fields);
}

}  // namespace game
