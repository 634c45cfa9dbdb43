// What the player must have before he may do something. `target` is the building or hero that it is about, where a
// requirement asks for its own level.
//     if (!Util::VerifyRequirements(row->Requirements)) ...
#pragma once
#include <cstdint>
#include <functional>
#include <span>

#include "core/ObjID.h"
#include "data/tables/CLIENT_REQUIREMENT_CONDITIONS_INFO.h"

namespace game::Util {

using RequirementFeedback = std::function<void(const ObjID& requirement, bool met)>;  // hears of each, in their order

bool VerifyRequirement(const ObjID& requirement, const ObjID& target = {});  // whether it is met; an empty one is
bool VerifyRequirements(std::span<const ObjID> requirements, const ObjID& target = {},
                        const RequirementFeedback& feedback = {});
bool VerifyRequirementsOR(std::span<const ObjID> requirements, const ObjID& target = {},  // one of them is enough
                          const RequirementFeedback& feedback = {});
// Whether a buff that asks for these counts for the thing that `condition` describes.
bool VerifyRequirementsBuff(std::span<const ObjID> requirements, const ObjID& condition);

struct MonsterRequirements {
    bool areMet = true;
    bool existMonsterLack = false;  // a weaker monster has to be beaten first
};
MonsterRequirements CheckVerifyMonsterRequirements(const ObjID& monster, const RequirementFeedback& feedback = {});

std::int64_t GetRequirementCommanderLevel(std::span<const ObjID> requirements);  // 0: none is asked for

// What the next step of a capacity requires, a slot for an outpost say; null when there is none.
const CLIENT_REQUIREMENT_CONDITIONS_INFO::tagTABLE* GetClientRequirementConditionsQDT(std::uint64_t buffContentID);
// The first requirement of any of its steps that isn't met; empty when all are.
ObjID GetUnVerifyClientRequirementCondition(std::uint64_t buffContentID);

}  // namespace game::Util
