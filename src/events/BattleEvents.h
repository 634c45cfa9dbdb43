// Events of a battle for its screens, its camera and the tutorial, and the result of a battle.
#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "core/Enums.h"
#include "core/ObjID.h"
#include "events/GameEvent.h"

namespace game {
namespace proto {
struct INFO_FIELD_BATTLE_RESULT;
}

// The course of the battle

struct BATTLE_COMBAT_STATE {
    static constexpr std::string_view ID = GameEvent::ID::BATTLE_COMBAT_STATE;
    EnumCombatState CombatState = EnumCombatState::None;
};
struct BATTLE_EXPLOREBATTLE_WAVE_NOTIFY {
    static constexpr std::string_view ID = GameEvent::ID::BATTLE_EXPLOREBATTLE_WAVE_NOTIFY;
    EnumStageState StageState = EnumStageState::STAGE_NONE;
    std::int32_t WaveIndex = -1, PosGroupIndex = -1;
    bool IsStart = false;
};
struct BATTLE_MISSION_NOTIFY {
    static constexpr std::string_view ID = GameEvent::ID::BATTLE_MISSION_NOTIFY;
    enum class EnumMissionType { Main, SubGoal, None };
    enum class EnumNotifyType { Show, Complete, Clear };
    EnumMissionType eMissionType = EnumMissionType::Main;
    EnumNotifyType eNotifyType = EnumNotifyType::Show;
    std::vector<std::string> MissionTextKeys;
    std::int64_t TriggerID = 0;
};
struct BATTLE_TRIGGER_NOTIFY {
    static constexpr std::string_view ID = GameEvent::ID::BATTLE_TRIGGER_NOTIFY;
    enum class EnumNotifyType { None, Complete, DoAction };
    std::int64_t TriggerID = 0;
    EnumNotifyType eType = EnumNotifyType::None;
    EnumTriggerAction eAction = EnumTriggerAction::ACTION_INVALID;
};
struct BATTLE_FINISH_RESULT_SQUAD {  // of a battle that the player didn't watch
    static constexpr std::string_view ID = GameEvent::ID::BATTLE_FINISH_RESULT_SQUAD;
    ObjID FieldTaskID;
    bool bWin = false;
};

// Units and skills

struct BATTLE_HERO_SELECTED {
    static constexpr std::string_view ID = GameEvent::ID::BATTLE_HERO_SELECTED;
    ObjID SquadID;
    bool UseFocus = false;
};
struct BATTLE_UNIT_DEAD_NOTIFY {
    static constexpr std::string_view ID = GameEvent::ID::BATTLE_UNIT_DEAD_NOTIFY;
    ObjID HeroID;
};
struct BATTLE_BUFF_CHANGED {
    static constexpr std::string_view ID = GameEvent::ID::BATTLE_BUFF_CHANGED;
    ObjID TeamID, UnitID, SquadID;
    std::int32_t buffKIND = 0;
    bool Show = false;
};
struct BATTLE_COMMON_SKILL_POINT_CHANGED {
    static constexpr std::string_view ID = GameEvent::ID::BATTLE_COMMON_SKILL_POINT_CHANGED;
    ObjID PlayerID;
    std::int64_t CurPoint = 0, MaxPoint = 0, IncPoint = 0;
    bool IsFull = false, IsShowNoticeUI = false;
};
struct BATTLE_SKILL_POINT_CHANGED {
    static constexpr std::string_view ID = GameEvent::ID::BATTLE_SKILL_POINT_CHANGED;
    ObjID UnitID;
    std::int32_t SkillKind = 0;
    std::int64_t MaxPoint = 0, CurPoint = 0, IncPoint = 0;
    bool IsFull = false, IsShowNoticeUI = false;
};
struct BATTLE_SKILL_REPEAT_CHANGED {
    static constexpr std::string_view ID = GameEvent::ID::BATTLE_SKILL_REPEAT_CHANGED;
    ObjID UnitID;
    std::int32_t SkillKind = 0, MaxCount = 0, CurCount = 0;
};
struct BATTLE_SKILL_SELECT_CHANGED {
    static constexpr std::string_view ID = GameEvent::ID::BATTLE_SKILL_SELECT_CHANGED;
    ObjID UnitID;
    bool SkillSelected = false;
    std::int64_t l_Kind = 0;
};
struct BATTLE_SKILL_USE_NOTIFY {
    static constexpr std::string_view ID = GameEvent::ID::BATTLE_SKILL_USE_NOTIFY;
    std::int64_t HeroKind = 0;
    ObjID HeroID;
};

// The camera

struct BATTLE_CAMERA_PAUSE_TRACE {
    static constexpr std::string_view ID = GameEvent::ID::BATTLE_CAMERA_PAUSE_TRACE;
    bool Pause = false;
};
struct BATTLE_CAM_ANIM_STATE {
    static constexpr std::string_view ID = GameEvent::ID::BATTLE_CAM_ANIM_STATE;
    bool IsStarted = false;
};

// The result of a battle, for the result windows. It isn't raised as an event.
struct BATTLE_FINISHI_RESULT {
    struct Unit {
        std::uint64_t ContentID = 0;
        std::int32_t Count = 0;
        std::string Properties;  // JSON: how many fell and were injured
    };
    struct HERO_DATA {
        ObjID id, SquadID;
        std::int64_t Level = 0;
        std::int32_t AwakeLv = 0, AwakenPiece = 0;
        EnumHeroState state{};
        std::int32_t LineNum = 0, AliveRatio = 0;
        bool IsLeader = false;
        std::vector<Unit> unitList;  // all units of the hero's squad
    };

    BATTLE_FINISHI_RESULT() = default;
    BATTLE_FINISHI_RESULT(const proto::INFO_FIELD_BATTLE_RESULT& result, std::int64_t clientCheckSum,
                          std::int64_t serverCheckSum);
    std::vector<ObjID> MergeRewards() const;  // each content once, with all of its amount in Value1

    bool bWin = false;
    EnumBattle BattleType = EnumBattle::BATTLE_FORGOTTON_LAB;
    std::int32_t RemainHP = 0;
    bool bFirstKill = false, bFirstBuff = false;  // cleared for the first time; with the best grade for the first time
    std::int32_t ClearGrade = 0;
    ObjID FirstID;                                                                             // what was cleared
    std::vector<ObjID> RepeatReward, RandomReward, BuildingReward, FirstReward, RatingReward;  // amounts in Value1
    std::vector<HERO_DATA> HeroResultData;
    std::int64_t ClientCheckSum = 0, ServerCheckSum = 0;
};

}  // namespace game
