/*
 * Answers questions about laboratory stages by joining the static table with the player's records
 * in ForgottenLabContainer; it keeps no state of its own. Progress is found by scanning the
 * records for the highest cleared stage on a level, then stepping to the following kind in the
 * table. Hero restrictions take two lookups, from the stage's row to the restriction row that it
 * names.
 */
#include "model/base/ForgottenLabRules.h"

#include <algorithm>
#include <cmath>

#include "core/QDebug.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_FORGOTTENLABORATORY_INFO.h"
#include "model/User.h"
#include "model/base/ForgottenLabContainer.h"
#include "model/heroes/HeroContainer.h"
#include "model/player/Requirements.h"

namespace game::Util {

using Table = COMMON_FORGOTTENLABORATORY_INFO;

static const Table& Stages() {
    return Table::Instance();
}
static std::int64_t After(const ForgottenLabObj& stage) {
    const auto kind = static_cast<std::int64_t>(stage.KIND());
    // Stages that follow each other have consecutive kinds. If the table has no row for kind + 1,
    // the stage is the last one and is returned itself.
    return Stages().GetTABLE(kind + 1) ? kind + 1 : kind;
}

ForgottenStageState GetForgottenStageState(std::int64_t stageKind) {
    const auto* const row = Stages().GetTABLE(stageKind);
    if (!row) {
        QDebug::LogError("GetForgottenStageState() - Find QDT Fail! stageKind : {0}", stageKind);
        return ForgottenStageState::LOCK;
    }
    const auto stage = User::ForgottenLabContainer().GetData(static_cast<std::uint64_t>(stageKind));
    // This comes before the requirements, so a cleared stage stays CLEAR even if they no longer
    // hold.
    if (stage && stage->ClearGrade > 0) return ForgottenStageState::CLEAR;
    return VerifyRequirements(row->Requirements) ? ForgottenStageState::READY : ForgottenStageState::LOCK;
}
int CalcForgottenClearScore(int remainHealth, int clearGrade) {
    // A grade outside 1 to 3 has no multiplier, so the health is returned unchanged.
    if (clearGrade < 1 || clearGrade > 3) return remainHealth;
    const float factor = clearGrade == 3   ? Table::SCORE_GRADE_3_MULTIPLIER
                         : clearGrade == 2 ? Table::SCORE_GRADE_2_MULTIPLIER
                                           : Table::SCORE_GRADE_1_MULTIPLIER;
    // Fractions round up: with a factor of 1.5, a remaining health of 33 gives 49.5 and so 50.
    return static_cast<int>(std::ceil(factor * static_cast<float>(remainHealth)));
}
int GetCanReceivePointRewardCount() {
    const auto& lab = User::ForgottenLabContainer();
    const int score = lab.GetTotalScore();
    int count = 0;
    for (const auto& reward : Stages().GetPOINTREWARDTABLE()) {
        if (reward.MinScore <= score && !lab.AlreadyReceivePointReward(reward.KIND)) ++count;
    }
    return count;
}

Ptr<const ForgottenLabObj> GetLastStageOnLevel(int level) {
    Ptr<const ForgottenLabObj> last;
    for (const auto& [id, stage] : User::ForgottenLabContainer().Repository()) {
        // The scan keeps the highest KIND and doesn't rely on the order of the repository. The
        // cheap tests come first and spare the table lookup.
        if (stage->ClearGrade <= 0 || (last && stage->KIND() <= last->KIND())) continue;
        if (Stages().GetLevelByKIND(static_cast<std::int64_t>(stage->KIND())) == level) last = stage;
    }
    return last;
}
std::int64_t GetNextStageKindOnLevel(int level) {
    const auto last = GetLastStageOnLevel(level);
    return last ? After(*last) : Stages().GetFirstKindOnLevel(level);
}
std::int64_t GetNextStageKindOnTotal() {
    // The position within a level, so that stages of different levels can be compared. If the band
    // were 1000, stages 1005 and 2003 would be at 5 and 3; level 2 is then behind, and the next
    // stage is 2004. A band of 0 must not reach the modulo, so the whole KIND is used.
    const auto place = [](const ForgottenLabObj& stage) {
        const auto band = static_cast<std::uint64_t>(Table::KIND_BAND_BY_LEVEL);
        return band == 0 ? stage.KIND() : stage.KIND() % band;
    };
    Ptr<const ForgottenLabObj> least;
    for (const int level : {1, 2}) {
        const auto last = GetLastStageOnLevel(level);
        // A level without a cleared stage is passed over rather than counted as furthest behind.
        // At equal places level 1 wins, because the comparison is strict.
        if (last && (!least || place(*last) < place(*least))) least = last;
    }
    return least ? After(*least) : static_cast<std::int64_t>(Table::ENTRY_START_STAGE);
}

// Null if the stage or its restriction has no row. The callers take that as no restriction.
static const auto* RestrictionOf(std::int64_t stageKind) {
    const auto* const row = Stages().GetTABLE(stageKind);
    return row ? Stages().GetRESTRICTIONTABLE(row->HeroRestrictionKIND) : nullptr;
}
bool IsForgottenRestrictionHero(const ObjID& hero, std::int64_t stageKind) {
    const auto* const row = RestrictionOf(stageKind);
    return row && std::ranges::any_of(row->HeroRestriction,
                                      [&](const ObjID& barred) { return barred.ContentID() == hero.ContentID(); });
}
std::vector<ObjID> WithoutForgottenRestrictionHeroes(std::vector<ObjID> squads, std::int64_t stageKind) {
    std::erase_if(squads, [&](const ObjID& squad) {
        // A squad for which no hero is found stays in the list, as there is nothing to check
        // against the restriction.
        const auto hero = User::HeroContainer().GetHeroBySquadID(squad);
        return hero && IsForgottenRestrictionHero(hero->MyObjID, stageKind);
    });
    return squads;
}
std::string GetForgottenRestrictionInfo(std::int64_t stageKind) {
    const auto* const row = RestrictionOf(stageKind);
    return row ? Text(row->Textkey) : std::string();
}

}  // namespace game::Util
