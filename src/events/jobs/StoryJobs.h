// Jobs that play tutorials, cutscenes and talks; see SubSequentJobManager.h.
#pragma once
#include <string>

#include "core/ObjID.h"
#include "engine/Callable.h"
#include "events/ClientEvents.h"
#include "events/jobs/SubSequentJobManager.h"

namespace game {

struct SubSequentJob_FreeTutorail {
    enum class TutorialType { Normal, MachinGunMode, Gacha, End };
    static constexpr JobRule Rule{SubSequentPriority::FreeTutorialStart,
                                  kTerritoryOrField | kNoTutorial | kNoCutscene | kNoSpecialView};
    std::uint64_t TutorialKIND = 0;
    TutorialType StateType = TutorialType::Normal;
    bool bCloseWindow = false;    // first closes all windows but the main screen's
    std::int64_t NoticeKIND = 0;  // the talk before the machine gun mode
    SubSequentPriority ePriority = Rule.priority;
    bool IsReady() const;
    engine::Routine Run() const;
};
struct SubSequentJob_PlayingTutorialJobBlock {  // holds back all other jobs while this tutorial plays
    static constexpr JobRule Rule{SubSequentPriority::PlayingTutorialJobBlock};
    std::uint64_t TutorialKIND = 0;
    engine::Routine Run() const;
};
struct SubSequentJob_TriggerCutScene {
    static constexpr JobRule Rule{SubSequentPriority::TriggerCutScene, 0, true};
    std::uint64_t m_TriggerKIND = 0;
    std::int64_t m_NpcNoticeKIND = 0, m_PrevNoticeKIND = 0;  // the talks after and before the cutscene
    engine::Callable<void(bool triggered)> m_fnCompleted = {};
    StageType m_eStage = StageType::Invalid;  // the stage that the cutscene leads to; Invalid: none
    bool IsReady() const;
    engine::Routine Run() const;
};
struct SubSequentJob_NPCNotice {
    static constexpr JobRule Rule{SubSequentPriority::NpcNotice, kTerritoryOrField | kNoPopup | kMainScreen, true};
    std::int64_t npcNoticeKIND = 0;
    std::string szCutsceneName = {};
    std::uint64_t TriggerKIND = 0;  // content id of the trigger event that it belongs to; 0: none
    bool IsReady() const;
    engine::Routine Run() const;
};
struct SubSequentJob_MissionFirstCutscene {
    static constexpr JobRule Rule{SubSequentPriority::MissonFirstCutScene, kTerritoryOrField, true};
    std::int64_t missionKIND = 0;
    bool IsReady() const;
    engine::Routine Run() const;
};
struct SubSequentJob_MissionGuideTalk {  // holds back all other jobs while the mission guide talks
    static constexpr JobRule Rule{SubSequentPriority::NpcNotice};
    bool IsReady() const;
    engine::Routine Run() const;
};
struct SubSequentJob_ChapterMissionStart {
    static constexpr JobRule Rule{SubSequentPriority::ChapterMissionStart, kTerritoryOrField | kMainScreen, true};
    std::int64_t KIND = 0;
    bool IsReady() const;
    engine::Routine Run() const;
};

}  // namespace game
