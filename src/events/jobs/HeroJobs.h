// Jobs that show the growth of heroes, commander and army; see SubSequentJobManager.h.
#pragma once
#include "core/ObjID.h"
#include "engine/Callable.h"
#include "events/jobs/SubSequentJobManager.h"

namespace game {

struct SubSequentJob_RecuitHero {  // a hero that the player didn't have introduces himself
    static constexpr JobRule Rule{SubSequentPriority::RecuitHero, kTerritoryOrField | kNoSpecialView, true};
    std::uint64_t HeroKIND = 0;
    engine::Callable<void()> onComplete = {};
    bool IsReady() const;
    engine::Routine Run() const;
};
struct SubSequentJob_GetHeroPiece {  // shows nothing itself: while it waits, other rewards don't show the same piece
    static constexpr JobRule Rule{SubSequentPriority::GetHeroPiece, kTerritoryOrField | kNoPopup};
    ObjID itemObj;
    bool isMatchTargetID(const ObjID& item) const { return itemObj.ContentID() == item.ContentID(); }
    engine::Routine Run() const;
};
struct SubSequentJob_GetHeroPieceHundred {  // the piece that completes a hero
    static constexpr JobRule Rule{SubSequentPriority::GetHeroPieceHundred, kTerritoryOrField};
    ObjID itemObj;
    bool IsReady() const;
    engine::Routine Run() const;
};
struct SubSequentJob_Gacharesult {
    static constexpr JobRule Rule{SubSequentPriority::GachaResult, kTerritoryOrField};
    engine::Callable<void()> actionResult = {};
    engine::Routine Run() const;
};
struct SubSequentJob_HeroGradeUp {
    static constexpr JobRule Rule{SubSequentPriority::HeroGradeUp};
    engine::Routine Run() const;
};
struct SubSequentJob_LevelUp {  // of the commander; each rise has a job of its own
    static constexpr JobRule Rule{SubSequentPriority::CommanderLevelUp, kTerritoryOrField | kNoPopup | kNoTutorial};
    std::int64_t NextLevel = 0, PrevLevel = 1;
    bool IsReady() const;
    engine::Routine Run() const;
};
struct SubSequentJob_RankUp {  // of the commander; further ranks are added to a waiting job
    static constexpr JobRule Rule{SubSequentPriority::CommanderRankUp, kTerritoryOrField};
    int n_Prev = 0, n_Curr = 0;
    engine::Routine Run() const;
};
struct SubSequentJob_HornerLevelUp {  // the VIP level
    static constexpr JobRule Rule{SubSequentPriority::HornerLevelUp, kTerritoryOrField | kForcedTutorialsDone, true};
    int PrevLv = 0, CurLv = 0;
    engine::Routine Run() const;
};
struct SubSequentJob_BattlePowerUp {
    static constexpr JobRule Rule{SubSequentPriority::BattlePowerUp, kTerritoryOrField | kForcedTutorialsDone};
    // Adds a gain to those that haven't been shown yet. RuntimeData keeps the sum until the top bar can show it.
    static void TryShow(std::int64_t curBattlePower, std::int64_t newBattlePower);
    engine::Routine Run() const;
};

}  // namespace game
