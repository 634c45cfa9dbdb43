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
    HeroState_Dead = 1 << 15,  // he has no squad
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
    bool IsCheckFieldTask = false;     // what his squad does on the map
    std::optional<ObjID> CheckHostID;  // where his squad should be
    std::uint64_t CheckFlagMask = ~std::uint64_t{0};
};
struct HeroUseStateData {
    bool IsValid = true;  // he has such a hero
    std::uint64_t Flag = EnumHeroUseStateFlag::None;
    std::optional<std::int64_t> TimedTaskEndTime;  // until when he is in hospital or prison
    ObjID HostID;                                  // where his squad is instead
    bool IsEmpty() const { return IsValid && Flag == 0; }
    bool operator==(const HeroUseStateData&) const = default;
};

namespace Util {
HeroUseStateData MakeUserHeroUseState(const HeroUseStateCheckParam& param);
HeroUseStateData MakeHeroUseState(EnumHeroState state, std::uint64_t mask = ~std::uint64_t{0});  // of anybody's hero

// Whether he can join a deck: at the host, or in a game that is only played with squads as they are.
struct DeckRule {
    ObjID host = {};
    bool needsUnits = false;  // in his squad, or to fill it with
    bool isVirtual = false;
};
bool CanRegistToDeck(const HeroObj& hero, const DeckRule& rule);
std::vector<Ptr<const HeroObj>> QueryRegisterableHeroes(std::span<const ObjID> excluded, const ObjID& host);
bool CanUseSuppressionBattleHero(const HeroObj& hero);     // he has a body for explore battles
bool CanHeal(const HeroObj& hero);                         // he is wounded, and at home
std::int64_t HealCost(const HeroObj& hero);                // at once, in dollars: less with each minute that has passed
bool HasWoundedHero();                                     // who is at home, in hospital
Ptr<const UserTimedTaskObj> HealingOf(const ObjID& hero);  // as long as it goes on; null without any
}  // namespace Util

}  // namespace game
