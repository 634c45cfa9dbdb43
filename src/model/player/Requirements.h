// What the player must have before he may do something. `target` is the building or hero in question, for requirements
// that ask for its own level.
//     if (!Util::VerifyRequirements(row->Requirements)) ...
#pragma once
#include <cstdint>
#include <functional>
#include <span>

#include "core/ObjID.h"
#include "data/tables/CLIENT_REQUIREMENT_CONDITIONS_INFO.h"

namespace game::Util {

using RequirementFeedback = std::function<void(const ObjID& requirement, bool met)>;  // called for each, in order

bool VerifyRequirement(const ObjID& requirement, const ObjID& target = {});  // an empty requirement is always met
bool VerifyRequirements(std::span<const ObjID> requirements, const ObjID& target = {},
                        const RequirementFeedback& feedback = {});
bool VerifyRequirementsOR(std::span<const ObjID> requirements, const ObjID& target = {},  // one of them is enough
                          const RequirementFeedback& feedback = {});
// Whether a buff with these requirements applies to the thing that `condition` describes.
bool VerifyRequirementsBuff(std::span<const ObjID> requirements, const ObjID& condition);

struct MonsterRequirements {
    bool areMet = true;
    bool existMonsterLack = false;  // a weaker monster has to be beaten first
};
MonsterRequirements CheckVerifyMonsterRequirements(const ObjID& monster, const RequirementFeedback& feedback = {});

std::int64_t GetRequirementCommanderLevel(std::span<const ObjID> requirements);  // 0: no level, or a range of levels

// What the next step of a capacity requires, such as one more outpost; null: there is no further step.
const CLIENT_REQUIREMENT_CONDITIONS_INFO::tagTABLE* GetClientRequirementConditionsQDT(std::uint64_t buffContentID);
// The first unmet requirement of all steps of the capacity; empty: all are met.
ObjID GetUnVerifyClientRequirementCondition(std::uint64_t buffContentID);

}  // namespace game::Util
