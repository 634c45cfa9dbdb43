// A march on the field map: an attack, a rally or one of its members, a scout, a transport. The server sends it once
// for each leg of its way. Where it is in between is calculated from the time.
#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "core/Enums.h"
#include "core/ObjID.h"
#include "core/objects/ArrivalOrder.h"
#include "engine/Math.h"

namespace game {
namespace proto {
struct INFO_DUMMY_FIELD_TASK;
struct INFO_FIELD_TASK;
struct INFO_FIELD_TASK_BASE_CLIENT;
struct INFO_FIELD_TASK_DESC_OBJECT_CLIENT;
struct INFO_FIELD_TASK_SIMPLE;
struct INFO_PATH;
struct INFO_SQUAD;
}  // namespace proto

struct FieldTaskSide {  // the attacker or the target of a march
    std::string Name, ObjectName;
    ObjID GuildID;
    std::string GuildNick;
    std::int64_t GuildMark = 0;
    std::int32_t Level = 0, ObjectLevel = 0;
    std::uint64_t ImageID = 0;
    std::int64_t BattlePower = 0;
    std::int32_t Rank = 0;  // the commander's
    std::int32_t HomeServer = 0;
};

struct FieldTaskRallyInfo {
    ObjID LeaderID, LeaderFieldTaskID;
    std::int32_t SquadCount = 0, SquadCapacity = 0;
    std::vector<ObjID> MemberIds;
};

struct FieldTaskResourceInfo {
    EnumResourcePoint eResourceType{};
    std::int64_t ResourceAmount = 0;
    bool IsEmpty() const { return eResourceType == EnumResourcePoint::NonePoint; }
};

struct FieldTaskTransportInfo {
    ObjID GuildID;
    std::vector<ObjID> Assets;
    std::int32_t SupportAssetKind = 0;
    bool IsEmpty() const { return GuildID.IsEmpty(); }
};

struct FieldTaskRelayActionInfo {  // an attack that is repeated
    std::int32_t nCurRelayCount = 0, nMaxRelayCount = 0;
    bool IsEmpty() const { return nMaxRelayCount < 1; }
};

struct FieldTaskInvaderInfo {
    ObjID GuildID;
    std::int32_t InvaderKIND = 0;
    std::uint16_t InvaderType = 0;
    bool IsSpecialType() const { return InvaderType == 2; }
};

struct FieldTaskMonsterInfo {
    std::string_view Name;
    std::int32_t Level = 0;
    bool IsEngageable = false;
    std::int32_t MonsterKillGrade = 0;
};

struct FieldBattleSquadInfo {
    explicit FieldBattleSquadInfo(const proto::INFO_SQUAD& squad);
    bool IsDie() const { return cnt == 0; }
    bool isTroop() const;  // of soldiers, vehicles or aircraft

    ObjID sqid;
    std::int32_t hero = 0;  // its kind; 0 without one
    EnumCategory category{};
    std::int32_t kind = 0;
    std::int32_t cnt = 0, max = 0;  // units
};

struct FieldTaskObj : ArrivalOrder {
    struct AccelHistoriesData {
        std::int64_t Time = 0;    // when it was sped up, in game time
        std::int64_t Amount = 0;  // by how much, in milliseconds
    };

    explicit FieldTaskObj(const ObjID& id) : MyObjID(id) {}
    void SetData(const proto::INFO_FIELD_TASK& record);
    void SetData(const proto::INFO_FIELD_TASK_SIMPLE& record);  // only what changes on the way
    void SetData(const proto::INFO_DUMMY_FIELD_TASK& record);   // a troop of the story, which only walks home
    bool Expired() const;

    // Type
    EnumFieldTaskKind FieldTaskKind() const { return static_cast<EnumFieldTaskKind>(MyObjID.KIND()); }
    EnumDescType GetTaskDescType() const;
    FieldTaskMonsterInfo MonsterInfo() const;  // empty unless it marches to a monster
    bool IsRallyType() const { return FieldTaskRallyType != EnumFieldTaskRally::Single; }
    bool IsRallyLeader() const { return FieldTaskRallyType == EnumFieldTaskRally::RallyLeader; }
    bool IsRallyMember() const { return FieldTaskRallyType == EnumFieldTaskRally::RallyMember; }
    bool IsInvaderEvent() const { return FieldTaskKind() == EnumFieldTaskKind::InvaderEvent; }
    bool IsScout() const { return FieldTaskKind() == EnumFieldTaskKind::Scout; }
    bool IsTaskKind_Battle() const;
    bool IsEngageable() const { return !IsRallyType() && MonsterInfo().IsEngageable; }
    bool IsFinishRelayAction() const {  // for squads that are home, whether the server counts up or down
        return RelayActionInfo.nCurRelayCount < 1 || RelayActionInfo.nCurRelayCount >= RelayActionInfo.nMaxRelayCount;
    }
    bool IsUseTroopSkin() const;
    bool IsValid() const;

    // State
    bool Is(EnumFieldTaskState state) const { return FieldTaskState == state; }
    bool IsGotoTarget() const { return Is(EnumFieldTaskState::GoToTarget); }
    bool IsRallyWait() const { return Is(EnumFieldTaskState::WaitRally); }
    bool IsCityWait() const { return Is(EnumFieldTaskState::CityWait); }
    bool IsInvaderWait() const { return Is(EnumFieldTaskState::InvaderWait); }
    bool IsReadyBattle() const { return Is(EnumFieldTaskState::ReadyBattle); }
    bool IsBattleState() const { return IsBattle(FieldTaskState); }
    bool IsRunningBattle() const { return IsBattleState() && !IsReadyBattle(); }
    bool IsResourceCollecting() const { return Is(EnumFieldTaskState::CollectResource); }
    bool IsCombackHome() const { return Is(EnumFieldTaskState::ComebackHome); }
    bool IsCombackFinish() const { return IsCombackHome() || IsFinish(); }
    bool IsFinish() const { return Is(EnumFieldTaskState::Finish); }
    bool IsArrivedAtHome() const { return IsFinish(); }
    bool IsArrivedAtTarget() const;
    bool IsArrivedAtHomeOrTarget() const { return IsFinish() || IsArrivedAtTarget(); }
    bool IsGotoRallyAttackTarget() const { return IsRallyType() && IsGotoTarget(); }
    bool IsGotoRallyPointTarget() const { return IsRallyType() && Is(EnumFieldTaskState::GoToRallyPoint); }

    // What the last message changed
    bool IsBattleResultWin() const { return HasJustFought() && WinSide == TeamSide::TEAM_SIDE_ATTACKER; }
    bool IsBattleResultLose() const { return HasJustFought() && WinSide != TeamSide::TEAM_SIDE_ATTACKER; }
    bool IsChangedTo(EnumFieldTaskState state) const { return Is(state) && OldFieldTaskState != state; }
    bool IsChangedTo_Finish() const { return IsChangedTo(EnumFieldTaskState::Finish); }
    bool IsChangedTo_RallyLeader_WaitRally() const {
        return IsRallyLeader() && IsChangedTo(EnumFieldTaskState::WaitRally);
    }
    bool IsChangedTo_RallyMember_GoToRallyPoint() const { return IsChangedTo(EnumFieldTaskState::GoToRallyPoint); }
    bool IsChangedTo_RallyMember_WaitRally() const {
        return IsRallyMember() && IsChangedTo(EnumFieldTaskState::WaitRally);
    }
    bool IsChangedTo_BattleState() const { return IsBattleState() && !IsBattle(OldFieldTaskState); }

    // Relation to the player
    TeamSide MyTeamSide() const;
    bool IsAllyTask() const { return MyTeamSide() == TeamSide::TEAM_SIDE_ATTACKER; }
    bool IsAllyRally() const;
    bool IsShowRallyHeadupUI() const { return IsRallyLeader() && IsRallyWait() && IsAllyRally(); }
    bool IsCreateWorldObject() const;        // whether the map shows it
    bool IsExceptTarget_OutOfSight() const;  // stays known when it isn't in sight

    // Path. Times are game time in milliseconds, and positions are on the ground of the world.
    std::int64_t Duration() const { return EndTime - BeginTime; }
    std::int64_t AccelAmount() const;
    engine::Vec3 GetPathPoint(int index) const;
    engine::Vec3 GetStartPos() const { return {PosX, 0, PosY}; }
    engine::Vec3 GetTargetPos() const { return {TargetPosX, 0, TargetPosY}; }
    float GetPathDistance() const;
    double CalcProgressRateAtTime(std::int64_t nowTime) const;  // from 0 to 1
    engine::Vec3 CalcProgressPos() const;                       // now
    float CalcVelocity() const;                                 // cells per second, to arrive in time
    float GetLineVelocity() const;  // share of the time that speedups have saved, from 0 to 1
    struct Stand {
        engine::Vec3 pos, dir;
    };
    Stand GetAttackTargetCenterPosDir() const;  // where it stands at the target, and the direction it faces
    bool IsMovingState() const { return IsGotoWhere() || IsCombackHome(); }
    bool IsGotoWhere() const { return IsGotoTarget() || Is(EnumFieldTaskState::GoToRallyPoint); }
    bool CanUnitMove() const { return IsMovingState() || Is(EnumFieldTaskState::Scout); }

    const ObjID MyObjID;
    ObjID OwnerID, AttackerID, DefenderID;  // the player; the base or outpost that the march left; its target
    ObjID RallyPointID, FinalTargetID;
    EnumFieldTaskRally FieldTaskRallyType{};
    EnumFieldTaskState FieldTaskState{};
    EnumFieldTaskState OldFieldTaskState{};  // before the last message
    std::int64_t BeginTime = 0, EndTime = 0;
    std::vector<AccelHistoriesData> AccelHistories;
    std::vector<engine::Vec2> Paths;
    std::int32_t PosX = 0, PosY = 0, TargetPosX = 0, TargetPosY = 0;
    std::vector<FieldBattleSquadInfo> AttkSquads;
    std::int32_t MainHero = 0;  // the kind of the first squad's hero
    std::int64_t BattlePower = 0;
    bool RallyAutoStart = false;
    EnumBattleEngageState EngageState = EnumBattleEngageState::WaitEngage;
    std::int32_t TroopSkinKIND = 0;
    FieldTaskSide Attacker, Defender;
    FieldTaskRallyInfo RallyInfo;
    FieldTaskResourceInfo ResourceInfo;
    FieldTaskTransportInfo TransportInfo;
    FieldTaskRelayActionInfo RelayActionInfo;
    FieldTaskInvaderInfo InvaderInfo;
    TeamSide MySide{}, WinSide{};              // of the last battle
    std::int32_t IsleSkin = 0, IsleState = 0;  // of a base that moves
    bool IsDummyType = false;

private:
    static bool IsBattle(EnumFieldTaskState state);
    bool HasJustFought() const { return OldFieldTaskState == EnumFieldTaskState::BattleThreadWait; }
    void SetPaths(const proto::INFO_PATH* path);
    void SetDescription(const proto::INFO_FIELD_TASK_BASE_CLIENT& description);
};

}  // namespace game
