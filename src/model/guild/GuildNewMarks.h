// The numbers on the guild's buttons and tabs: how much awaits the player there. 0: no number is shown.
#pragma once
#include <cstdint>

namespace game::GuildManager {

std::int64_t GetNewMarkCount_MemberBattle();
std::int64_t GetNewMarkCount_MemberWorker();
std::int64_t GetNewMarkCount_Gift();
std::int64_t GetNewMarkCount_Attend();
std::int64_t GetNewMarkCount_ConstructingUpgrading();
std::int64_t GetNewMarkCount_ConstructingUpgrading(std::int32_t buildingUIType);
std::int64_t GetNewMarkCount_Research();
std::int64_t GetNewMarkCount_Research(std::int32_t category);
std::int64_t GetNewMarkCount_JoinApply();
std::int64_t GetNewMarkCount_Festival();
std::int64_t GetNewMarkCount_InvaderDefense();
std::int64_t GetNewMarkCount_JoinAllianceApply();
std::int64_t GetNewMarkCount_GemMineHarvest();
std::int64_t GetNewMarkCount_SiegeWarReservation();

}  // namespace game::GuildManager
