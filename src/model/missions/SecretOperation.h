// A secret operation, offered or begun: what it takes, and how far the heroes are who went.
//     const SecretOperation operation(kind);
//     if (operation.State() == SecretOperation::kOffered) …
#pragma once
#include "data/tables/COMMON_UNIT_MISSION_INFO.h"
#include "model/missions/UnitMissionContainer.h"

namespace game {

struct SecretOperation {
    static constexpr EnumMissionState kOffered = EnumMissionState::MissionForceDeleted;

    explicit SecretOperation(std::int64_t kind);
    EnumMissionState State() const { return mission ? mission->State() : kOffered; }
    std::int64_t Heroes() const;   // that go on it
    std::int64_t Seconds() const;  // that it takes, with the player's buffs
    bool IsRecommended(std::int64_t hero) const;

    const COMMON_UNIT_MISSION_INFO::tagTABLE* row;
    Ptr<const UnitMissionObj> mission;  // null while it is only offered
};

// Other operations are offered for nothing so many times, and whenever enough time has passed; else for gold.
struct OperationRenewal {
    bool isFree = false;
    std::int64_t gold = 0, secondsLeft = 0;  // until the next free one
};
OperationRenewal GetOperationRenewal();

}  // namespace game
