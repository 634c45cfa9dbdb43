// The battle on screen: begins it in the battle library, takes it through time and ends it. The library computes the
// fight and tells of it by its callbacks (battle/BattleAPI.h); who takes part stands in battle/BattleContainer.h.
//     if (BattleManager::IsPlaying() && BattleManager::IsExploreBattle()) …
//     BattleManager::Info().PlayerID
#pragma once
#include <cstdint>
#include <functional>
#include <vector>

#include "core/TMonoSingleton.h"
#include "data/tables/COMMON_BATTLE_MAP_INFO.h"
#include "events/ClientEvents.h"
#include "world/battle/BattleEntry.h"
#include "world/battle/BattleUserInfo.h"
#include "world/battle/IntroCamera.h"

namespace game {
namespace request {
struct INFO_BATTLE_ENTER_DATA;
}
enum class EnumNameTagTarget;
class BattleObject;

// What the battle is about, and how its screens may be used. A new one starts with a new value.
struct BattleInfo {
    ObjID CombatID;     // its kind holds the kind of battle, a kind within it, and the map
    ObjID StoryID;      // who or what is fought
    ObjID FieldWorkID;  // the march that it belongs to
    ObjID PlayerID, PlayerTeamID;
    ObjID WinTeamID;
    EnumReplayMode ReplayMode{};
    std::int64_t ReplayHostUserID = 0, ReplayMailID = 0;  // where a replay came from
    bool IsFromSavedData = false;                         // it goes on where it was left
    bool IsCleardBefore = false;
    bool IsAutoSkillBlocked = false, IsBattleSpeedControlBlocked = false, ViewSkillItemBlocked = false;
    std::int32_t PrevForgottenRecord = 0;  // of the laboratory, before this battle
    std::int64_t ClientCheckSum = 0;       // of all that the library computed
    HashMap<TeamSide, BattleTeam> Teams;
    int MapWidth = 0, MapHeight = 0;                // in units of the world
    std::vector<IntroCameraData> IntroCameraDatas;  // how the camera comes to the fight
};

class BattleManager final : public TMonoSingleton<BattleManager> {
public:
    static BattleInfo& Info();

    // Kinds
    static EnumBattle BattleType();
    static bool IsGlobalPVP();
    static bool IsExploreBattle();
    static bool IsExploreTutorial();
    static bool IsForgottenLab();  // a developer's trial of one too, as below
    static bool IsDistrict();
    static bool IsPvPBattle();
    static bool IsReplayMode();
    static bool IsNetworkMode();  // the server fights it too; else it is a replay

    // Its course
    static EnumCombatState CombatState();
    static void ChangeCombatState(EnumCombatState state);
    static bool IsPlaying() { return CombatState() == EnumCombatState::Update; }  // and takes the player's orders
    static Routine CreateCombat(BattleEntry entry);   // with its map's scene loaded; state None: it can't be fought
    static void CreateCombatUnits();                  // its scene has begun
    static bool StopBattle();                         // true: he may leave at once, else the server tells how it ended
    static void Reset();                              // nothing is left of it, in the library neither
    static void TellEnd(std::function<void()> tell);  // to the server, which then tells the result
    static void TellEndAgain();                       // while it hasn't: the connection was lost

    // Its time
    static std::int64_t GetCurrentMSTime();
    static std::int64_t GetGameOverMSTime();
    static std::int64_t GetRemainBattleTime();  // seconds
    static std::int64_t GetPassedBattleTime();

    // Pauses and speed. Several reasons may pause it; it goes on without any. PAUSE_MSGBOX asks whether he wants to
    // leave.
    static void SetPauseBattle(bool pause, EnumBattlePause reason);
    static void ClearPauseState();
    static void ForcePauseBattle();  // the phone shows something else
    static bool IsPauseBattle();
    static void ProcInputBattleExit(const std::function<void()>& resume);  // he does
    static float CirculateTimeScale();                                     // the next speed

    // Sides and players
    static TeamSide GetPlayerTeamSide();
    static const BattleTeam& GetTeam(TeamSide side);
    static EnumNameTagTarget GetNameTagTarget(TeamSide side, const ObjID& user);
    // The first that is seen of those on whom the side's fate depends; or null.
    static BattleObject* FindSuccessRelatedBattleObject(TeamSide side);

    // The map
    static bool IsOverlappingWithWarFog(Vec3 position, float radius);
    static bool IsOverlappingWithWarFog(Vec3 begin, Vec3 end);
    static void ShowWarFog(bool show);

    // Of its data
    static Nested<proto::BT_BATTLE_INIT_DATA> GetBattleInitData(const BattleEntry& entry);
    static const COMMON_BATTLE_MAP_INFO::tagTABLE* GetCommonBattleMapInfo(const ObjID& combatID);

    static void CloseBattleUI();
    // What the server has to know to begin one; null while the battle engine isn't ready.
    static const request::INFO_BATTLE_ENTER_DATA* EnterInfo();

    void awake() override;
    void update() override;

private:
    static bool BeginCombat(const BattleEntry& entry);
    static void AskToLeave();
    static void RefreshWarFog();
    static void Step();
    static void FireByThemselves();
    static Routine ProcGameOver();
};

}  // namespace game
