// What the player's guild may build, upgrade and take down, and the orders for it.
//     const auto [reason, missing] = GuildManager::CanBuildBuilding(EnumGuildBuildingKind::Turret);
//     if (reason != FailedReason::NONE) return GuildManager::ShowFailedMessage(reason, missing);
#pragma once
#include <functional>

#include "core/ObjID.h"
#include "model/guild/GuildRules.h"

namespace game::GuildManager {

struct BuildCheck {
    FailedReason reason;
    std::int64_t missingBuilding = 0;  // kind of the required building that the guild lacks, if that is the reason
};
BuildCheck CanBuildBuilding(EnumGuildBuildingKind kind);
std::int64_t GetBuildingCapacity(EnumGuildBuildingKind kind);  // how many can stand on the field map

// A building that was taken down can be put up again elsewhere.
FailedReason CanRebuildBuildingSituation(EnumGuildBuildingKind kind);
FailedReason CanReBuildBuilding(const ObjID& building);
ObjID FindCanRebuildBuilding(EnumGuildBuildingKind kind);  // empty when there is none

FailedReason CanUpgradeBuilding(const ObjID& building, std::int32_t nextLevel);
FailedReason CanShowUpgradeBuildingIcon(const ObjID& building, std::int32_t nextLevel);
FailedReason CanRemoveBuilding(const ObjID& building);
FailedReason CanBuildBuildingCancel(const ObjID& building);  // whether its construction or upgrade can be cancelled

std::int64_t GetHPBuildingRegenHP(EnumGuildBuildingKind kind);  // HP that are repaired in a minute

// Whether the guild has the building that is required. Requirements of other categories always count as met.
bool VerifyRequirement(const ObjID& requirement);

// The player is asked first where much would be lost. `onExec` is called once the request has been sent.
void ExecBuildingRemove(const ObjID& building, std::function<void()> onExec = {});
void ExecBuildingCancel(const ObjID& building, std::function<void()> onExec = {});
void ExecUpgradeCancel(const ObjID& building, std::function<void()> onExec = {});

}  // namespace game::GuildManager
