// A secret operation, offered or begun: what it takes, and how far the heroes on it are.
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
    std::int64_t Heroes() const;   // how many go on the operation
    std::int64_t Seconds() const;  // how long the operation takes, with the player's buffs
    bool IsRecommended(std::int64_t hero) const;

    const COMMON_UNIT_MISSION_INFO::tagTABLE* row;
    Ptr<const UnitMissionObj> mission;  // null while it is only offered
};

// What it costs to have other operations offered. A number of renewals is free, and so is one whenever enough time has
// passed; any other costs gold.
struct OperationRenewal {
    bool isFree = false;
    std::int64_t gold = 0, secondsLeft = 0;  // until the next free one
};
OperationRenewal GetOperationRenewal();

}  // namespace game
