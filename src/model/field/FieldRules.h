// What rules of the field map ask of the things that stand there, and what an attacker gains by where he fights.
#pragma once
#include <cstdint>

#include "core/ObjID.h"
#include "data/loading/Rows.h"
#include "engine/Callable.h"

namespace game {
struct FieldBonusRow;
struct FieldObjectData;

namespace Util {

// Conditions on an object; `guild` is the database id of the guild in whose name it is asked. Empty ones always hold.
// Whoever wants to know about each one gets all of them, else the first that decides is the last.
using RequirementCall = engine::Callable<void(const ObjID& requirement, bool isMet)>;
bool VerifyRequirementFO(const FieldObjectData& object, const ObjID& requirement, std::int64_t guild);
bool VerifyRequirementsFO(const FieldObjectData& object, const List<ObjID>& requirements, std::int64_t guild,
                          const RequirementCall& call = {});
bool VerifyRequirementsORFO(const FieldObjectData& object, const List<ObjID>& requirements, std::int64_t guild,
                            const RequirementCall& call = {});

// Null when the table has none, not even a default one.
const FieldBonusRow* GetFieldBonusData(const FieldObjectData* attacker, const FieldObjectData* defender,
                                       std::int64_t guild);
const FieldBonusRow* GetFieldBonusData(const ObjID& defender);  // for the player's base against it

// Why the player can't take over a battle now, or leave it to itself; 0 when he can.
enum NoBattleEntry : std::uint64_t { kNoTask = 2, kNoBattle = 4, kNotEngageable = 8, kNotWaiting = 32 };
std::uint64_t CanFieldEnterBattle(const ObjID& task, bool isForced);
std::uint64_t CanFieldSetAutoBattle(const ObjID& task);

}  // namespace Util
}  // namespace game
