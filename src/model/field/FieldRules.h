// Rules of the field map: requirements for objects, bonuses for attackers, and when the player can enter a battle.
#pragma once
#include <cstdint>

#include "core/ObjID.h"
#include "data/loading/Rows.h"
#include "engine/Callable.h"

namespace game {
struct FieldBonusRow;
struct FieldObjectData;

namespace Util {

// Whether an object meets one, all or any of the requirements. Empty requirements are always met. `guild` is the
// database id of the guild for which this is checked. `call` gets the result for each requirement; without it, the
// check ends as soon as the answer is certain.
using RequirementCall = engine::Callable<void(const ObjID& requirement, bool isMet)>;
bool VerifyRequirementFO(const FieldObjectData& object, const ObjID& requirement, std::int64_t guild);
bool VerifyRequirementsFO(const FieldObjectData& object, const List<ObjID>& requirements, std::int64_t guild,
                          const RequirementCall& call = {});
bool VerifyRequirementsORFO(const FieldObjectData& object, const List<ObjID>& requirements, std::int64_t guild,
                            const RequirementCall& call = {});

// Null when the table has no row for it, not even the default one.
const FieldBonusRow* GetFieldBonusData(const FieldObjectData* attacker, const FieldObjectData* defender,
                                       std::int64_t guild);
const FieldBonusRow* GetFieldBonusData(const ObjID& defender);  // for an attack from the player's base

// Flags for why the player can't take over a battle now, or can't let it run by itself; 0: he can.
enum NoBattleEntry : std::uint64_t { kNoTask = 2, kNoBattle = 4, kNotEngageable = 8, kNotWaiting = 32 };
std::uint64_t CanFieldEnterBattle(const ObjID& task, bool isForced);
std::uint64_t CanFieldSetAutoBattle(const ObjID& task);

}  // namespace Util
}  // namespace game
