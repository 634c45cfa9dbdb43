// Jobs that show the player what came of battles and marches; see SubSequentJobManager.h.
#pragma once
#include "core/ObjID.h"
#include "events/jobs/SubSequentJobManager.h"

namespace game {

struct SubSequentJob_FirstKill {  // the first victory over a kind of monster
    static constexpr JobRule Rule{SubSequentPriority::MonsterFirstKill, kTerritoryOrField};
    ObjID targetOID;
    std::vector<ObjID> list_Rewards;
    engine::Routine Run() const;
};
struct SubSequentJob_FirstKill_DTB {  // the same, but only while no popup is open
    static constexpr JobRule Rule{SubSequentPriority::DTBFirstKill, kTerritoryOrField | kNoPopup};
    ObjID targetOID;
    std::vector<ObjID> list_Rewards;
    engine::Routine Run() const;
};
struct SubSequentJob_GrowthGuide {  // how to get stronger after a defeat
    static constexpr JobRule Rule{SubSequentPriority::GrowthGuide, kTerritoryOrField};
    engine::Routine Run() const;
};
struct SubSequentJob_BattleIntervention {
    static constexpr JobRule Rule{SubSequentPriority::BattleIntervention, kTerritoryOrField | kNoPopup | kMainScreen,
                                  true};
    ObjID targetOID, targetOnwnerID;  // defender and attacker
    int targetLevel = 0;
    double fShowTime = 0;  // engine::frame().time from which it can be shown
    bool IsReady() const;
    engine::Routine Run() const;
};
struct SubSequentJob_SiegeWarWin {
    static constexpr JobRule Rule{SubSequentPriority::SiegeWarWin, kTerritoryOrField};
    ObjID cCityID;
    bool bCalledWin = false;
    engine::Routine Run() const;
};
struct SubSequentJob_ShieldNotice {
    static constexpr JobRule Rule{SubSequentPriority::ShiledNotice, kTerritoryOrField | kNotFullScreen | kNoTutorial |
                                                                        kForcedTutorialsDone | kNoMachineGun};
    int noticeType = 0;
    std::int64_t endTime = 0;  // server time, milliseconds
    bool IsReady() const;
    engine::Routine Run() const;
};

}  // namespace game
