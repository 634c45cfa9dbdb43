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
    std::int64_t missingBuilding = 0;  // its kind, where one is missing
};
BuildCheck CanBuildBuilding(EnumGuildBuildingKind kind);
std::int64_t GetBuildingCapacity(EnumGuildBuildingKind kind);  // how many can stand on the field map

// One that was taken down can be put up elsewhere.
FailedReason CanRebuildBuildingSituation(EnumGuildBuildingKind kind);
FailedReason CanReBuildBuilding(const ObjID& building);
ObjID FindCanRebuildBuilding(EnumGuildBuildingKind kind);  // empty when there is none

FailedReason CanUpgradeBuilding(const ObjID& building, std::int32_t nextLevel);
FailedReason CanShowUpgradeBuildingIcon(const ObjID& building, std::int32_t nextLevel);
FailedReason CanRemoveBuilding(const ObjID& building);
FailedReason CanBuildBuildingCancel(const ObjID& building);  // its construction or upgrade

std::int64_t GetHPBuildingRegenHP(EnumGuildBuildingKind kind);  // what is repaired in a minute

// Buildings that the guild needs. Others than these are no matter of the guild, and are met.
bool VerifyRequirement(const ObjID& requirement);

// These ask the player where much is lost. `onExec` hears that the request has left.
void ExecBuildingRemove(const ObjID& building, std::function<void()> onExec = {});
void ExecBuildingCancel(const ObjID& building, std::function<void()> onExec = {});
void ExecUpgradeCancel(const ObjID& building, std::function<void()> onExec = {});

}  // namespace game::GuildManager
