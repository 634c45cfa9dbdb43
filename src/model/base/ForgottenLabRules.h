// The stages of the forgotten laboratory: which comes next, which heroes it admits, and what a victory scores.
//     if (Util::GetForgottenStageState(stage) == ForgottenStageState::READY) ...
#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "core/ObjID.h"
#include "core/Ptr.h"

namespace game {
struct ForgottenLabObj;
struct HeroObj;

enum class ForgottenStageState { LOCK, CLEAR, READY };

namespace Util {

ForgottenStageState GetForgottenStageState(std::int64_t stageKind);
int CalcForgottenClearScore(int remainHealth, int clearGrade);
int GetCanReceivePointRewardCount();

// `level` is the difficulty, 1 or 2. Once all stages are cleared, the next stage is the last one.
Ptr<const ForgottenLabObj> GetLastStageOnLevel(int level);  // the last one that the player has cleared; null: none
std::int64_t GetNextStageKindOnLevel(int level);            // -1: there are no stages
std::int64_t GetNextStageKindOnTotal();                     // on the level with less progress, if both have begun

bool IsForgottenRestrictionHero(const ObjID& hero, std::int64_t stageKind);  // true: the stage doesn't admit the hero
std::vector<ObjID> WithoutForgottenRestrictionHeroes(std::vector<ObjID> squads, std::int64_t stageKind);
std::string GetForgottenRestrictionInfo(std::int64_t stageKind);  // heroes that aren't admitted; empty: all are

}  // namespace Util
}  // namespace game
