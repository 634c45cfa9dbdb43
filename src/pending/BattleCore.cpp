// The battle itself.
#include "pending/NotBuilt.h"
#include "world/BattleManager.h"
#include "world/battle/BattleAPI.h"
#include "world/battle/BattleContainer.h"

namespace game {

// There is no battle library here, so callers can ask this before they use Entry.
bool BattleAPI::IsAvailable() {
    return false;
}
std::int64_t BattleAPI::EngineVersion() {
    return 0;
}
// Throws instead of returning null, so a caller never gets a pointer that it can't use. The name
// ends up in the message and must not be null.
void* BattleAPI::Entry(const char* name) {
    throw std::runtime_error(std::string("there is no battle library for ") + name);
}

// The queries of the container answer with empty lists, 0 or an empty pointer and don't call
// NotBuilt.
std::vector<ObjID> BattleContainer::GetRelatedSuccessUnitIDs(TeamSide) const {
    return {};
}
int BattleContainer::GetLiveUnitCount(TeamSide, std::uint64_t, const ObjID&) const {
    return 0;
}
BattleGauge BattleContainer::GetPlayerCommonSkillPoint(const ObjID&) const {
    return {};
}
std::vector<std::int16_t> BattleContainer::GetTeamAliveSummonUnitPosIndexList(TeamSide) const {
    return {};
}
// The Ptr is empty for every squad, so callers have to check it before use.
Ptr<BattleUnitData> BattleContainer::FindHeroUnitDataBySquadID(TeamSide, const ObjID&) const {
    return {};
}
std::vector<Ptr<BattleUnitData>> BattleContainer::GetPlayerSquadHeros(TeamSide, const ObjID&) const {
    return {};
}

bool BattleManager::IsReplayMode() {
    return false;
}
bool BattleManager::IsGlobalPVP() {
    return false;
}
bool BattleManager::IsExploreBattle() {
    return false;
}
// With no battle the player is on neither fighting side.
TeamSide BattleManager::GetPlayerTeamSide() {
    return TeamSide::TEAM_SIDE_NEUTRAL;
}
// The one method here that calls NotBuilt; the others answer quietly.
void BattleManager::SetPauseBattle(bool, EnumBattlePause) {
    NotBuilt("BattleManager::SetPauseBattle");
}
// No position or line counts as covered by fog, whatever the arguments are.
bool BattleManager::IsOverlappingWithWarFog(Vec3, float) {
    return false;
}
bool BattleManager::IsOverlappingWithWarFog(Vec3, Vec3) {
    return false;
}
void BattleManager::update() {}

}  // namespace game
