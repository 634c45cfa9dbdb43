/*
 * Decides whether a hero's squad may join a deck, and how his tile and his place in a list reflect
 * that. The same DeckRules value goes to each function, and its kind selects the checks. MayCome
 * gives the first refusal that applies, while IsBusy and UseOf look at the hero's state on their
 * own.
 */
#include "model/troops/DeckRules.h"

#include <algorithm>

#include "model/User.h"
#include "model/base/ForgottenLabRules.h"
#include "model/heroes/HeroContainer.h"
#include "model/troops/SquadContainer.h"

namespace game {

// Use of the squad is tested before the hero's state, so a wounded hero whose squad is in use
// gives InUse.
static SquadRefusal RefuseOnField(const HeroObj& hero) {
    if (User::SquadContainer().IsUsingSquad(hero.SquadID)) return SquadRefusal::InUse;
    switch (hero.HeroState) {
        case EnumHeroState::Wounded:
            return SquadRefusal::Wounded;
        case EnumHeroState::Imprisoned:
        case EnumHeroState::Evacuate:
            return SquadRefusal::Unusable;
        default:
            return SquadRefusal::None;
    }
}
// The order decides which reason the player sees: a wounded hero without units gives Wounded on a
// march, but NoUnits in a District battle.
SquadRefusal MayCome(const DeckRules& rules, const HeroObj& hero) {
    const auto squad = User::SquadContainer().GetData(hero.SquadID);
    if (!squad) return SquadRefusal::NoSquad;
    // Here a squad is all that a hero needs; the checks below don't apply.
    if (rules.kind == DeckRules::GlobalPvp) return SquadRefusal::None;
    if (!rules.admitsOthers && !IsRequired(rules, hero)) return SquadRefusal::NotRequired;
    if (IsRestricted(rules, hero)) return SquadRefusal::Restricted;
    if (rules.kind == DeckRules::Field) {
        if (const SquadRefusal refusal = RefuseOnField(hero); refusal != SquadRefusal::None) return refusal;
    } else if (hero.HeroState == EnumHeroState::Imprisoned) {
        return SquadRefusal::Unusable;
    }
    const bool needsUnits = rules.kind != DeckRules::Laboratory;
    return needsUnits && !squad->HasUnit() ? SquadRefusal::NoUnits : SquadRefusal::None;
}

bool IsBusy(const DeckRules& rules, const HeroObj& hero) {
    switch (rules.kind) {
        case DeckRules::Field:
            return User::SquadContainer().IsUsingSquad(hero.SquadID) || hero.HeroState == EnumHeroState::Evacuate;
        case DeckRules::GlobalPvp:
            return false;
        default:
            return hero.HeroState == EnumHeroState::Imprisoned;
    }
}
bool IsRestricted(const DeckRules& rules, const HeroObj& hero) {
    return rules.kind == DeckRules::Laboratory && Util::IsForgottenRestrictionHero(hero.MyObjID, rules.stage);
}

// Compares kinds only. With an empty list no hero is required, so admitsOthers = false then turns
// away each hero who gets this far in MayCome.
bool IsRequired(const DeckRules& rules, const HeroObj& hero) {
    const auto& heroes = rules.requiredHeroes;
    return std::ranges::find(heroes, hero.MyObjID.KIND(), &ObjID::KIND) != heroes.end();
}

HeroUseStateData UseOf(const DeckRules& rules, const HeroObj& hero) {
    if (!rules.marksPrisoners) return {};
    HeroUseStateCheckParam check{.HeroID = hero.MyObjID,
                                 .IsCheckHeroState = true,
                                 .IsCheckFieldTask = true,
                                 .CheckHostID = User::Instance().IsleObjID};
    // Outside a march, MayCome refuses no state but imprisonment, so the check is narrowed to
    // match.
    if (rules.kind != DeckRules::Field) check.CheckFlagMask = EnumHeroUseStateFlag::HeroState_Imprisoned;
    HeroUseStateData use = Util::MakeUserHeroUseState(check);
    if (IsRestricted(rules, hero)) use.Flag |= EnumHeroUseStateFlag::HeroState_Restriction;
    return use;
}

}  // namespace game
