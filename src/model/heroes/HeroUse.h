// Whether the player can use a hero now, and why not.
//     const auto use = Util::MakeUserHeroUseState({.HeroID = hero, .IsCheckHeroState = true});
//     if (use.Flag & EnumHeroUseStateFlag::HeroState_Wounded) ...
#pragma once
#include <cstdint>
#include <optional>
#include <span>
#include <vector>

#include "core/Enums.h"
#include "core/ObjID.h"
#include "core/Ptr.h"

namespace game {
struct HeroObj;
struct UserTimedTaskObj;

namespace EnumHeroUseStateFlag {
enum Flag : std::uint64_t {
    None = 0,
    Host_Other = 1 << 1,
    HeroState_Wounded = 1 << 10,
    HeroState_Imprisoned = 1 << 11,
    HeroState_UnitMission_Processing = 1 << 12,
    HeroState_UnitMission_Complete = 1 << 13,
    HeroState_Evacuate = 1 << 14,
    HeroState_Dead = 1 << 15,  // the hero has no squad
    HeroState_Restriction = 1 << 16,
    FieldTaskKind_Move = 1 << 20,
    FieldTaskKind_SquadReturn = 1 << 21,
    FieldTaskKind_Resource = 1 << 22,
    FieldTaskKind_SquadSupport = 1 << 23,
};
}

struct HeroUseStateCheckParam {
    ObjID HeroID;
    bool IsCheckHeroState = false;
    bool IsCheckFieldTask = false;     // what the hero's squad does on the map
    std::optional<ObjID> CheckHostID;  // where the hero's squad should be
    std::uint64_t CheckFlagMask = ~std::uint64_t{0};
};
struct HeroUseStateData {
    bool IsValid = true;  // the player has the hero
    std::uint64_t Flag = EnumHeroUseStateFlag::None;
    std::optional<std::int64_t> TimedTaskEndTime;  // when the hero leaves hospital or prison
    ObjID HostID;                                  // where the squad is, if not at CheckHostID
    bool IsEmpty() const { return IsValid && Flag == 0; }
    bool operator==(const HeroUseStateData&) const = default;
};

namespace Util {
HeroUseStateData MakeUserHeroUseState(const HeroUseStateCheckParam& param);
HeroUseStateData MakeHeroUseState(EnumHeroState state, std::uint64_t mask = ~std::uint64_t{0});  // for anybody's hero

// Whether a hero can join a deck of squads at a host. A virtual deck, for battles that leave the squads as they are,
// also takes squads that are elsewhere, busy or without units.
struct DeckRule {
    ObjID host = {};
    bool needsUnits = false;  // his squad must have units, or the player units to fill it with
    bool isVirtual = false;
};
bool CanRegistToDeck(const HeroObj& hero, const DeckRule& rule);
std::vector<Ptr<const HeroObj>> QueryRegisterableHeroes(std::span<const ObjID> excluded, const ObjID& host);
bool CanUseSuppressionBattleHero(const HeroObj& hero);     // the hero has a model for explore battles
bool CanHeal(const HeroObj& hero);                         // the hero is wounded and at home
std::int64_t HealCost(const HeroObj& hero);                // dollars to heal the hero at once; less with each minute
bool HasWoundedHero();                                     // whether any hero at home is being healed
Ptr<const UserTimedTaskObj> HealingOf(const ObjID& hero);  // the running task; null: the hero isn't being healed
}  // namespace Util

}  // namespace game
