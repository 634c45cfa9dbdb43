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

// A level of difficulty is 1 or 2. What comes next is the last stage once all are cleared.
Ptr<const ForgottenLabObj> GetLastStageOnLevel(int level);  // that he has cleared; null for none
std::int64_t GetNextStageKindOnLevel(int level);            // -1: there are no stages
std::int64_t GetNextStageKindOnTotal();                     // on the level on which he is less far

bool IsForgottenRestrictionHero(const ObjID& hero, std::int64_t stageKind);  // the stage doesn't admit him
std::vector<ObjID> WithoutForgottenRestrictionHeroes(std::vector<ObjID> squads, std::int64_t stageKind);
std::string GetForgottenRestrictionInfo(std::int64_t stageKind);  // whom it doesn't admit; empty: it admits all

}  // namespace Util
}  // namespace game
