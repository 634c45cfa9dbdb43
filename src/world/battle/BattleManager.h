// Runs the battle on screen: begins it in the battle library, advances its time and ends it. The library computes the
// fight and reports it through callbacks (battle/BattleAPI.h); battle/BattleContainer.h knows who takes part.
//     if (BattleManager::IsPlaying() && BattleManager::IsExploreBattle()) …
//     BattleManager::Info().PlayerID
#pragma once
#include <cstdint>
#include <deque>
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

// What the battle is about, and what its screens allow the player. Each battle starts with a fresh BattleInfo.
struct BattleInfo {
    ObjID CombatID;     // Sx is the kind of battle, Sy a kind within it, Sz the map
    ObjID StoryID;      // who or what is fought
    ObjID FieldWorkID;  // the march that the battle belongs to
    ObjID PlayerID, PlayerTeamID;
    ObjID WinTeamID;
    EnumReplayMode ReplayMode{};
    std::int64_t ReplayHostUserID = 0, ReplayMailID = 0;  // whose replay it is, and the mail that it came with
    bool IsFromSavedData = false;                         // the battle continues where it was left
    bool IsCleardBefore = false;
    bool IsAutoSkillBlocked = false, IsBattleSpeedControlBlocked = false, ViewSkillItemBlocked = false;
    std::int32_t PrevForgottenRecord = 0;  // the laboratory's score before this battle
    std::int64_t ClientCheckSum = 0;       // over everything that the library computed
    HashMap<TeamSide, BattleTeam> Teams;
    int MapWidth = 0, MapHeight = 0;                // in units of the world
    std::vector<IntroCameraData> IntroCameraDatas;  // camera moves before the fight begins

    struct Orders {
        ObjID work;
        std::int64_t turnFrame = 0;
        std::vector<std::uint8_t> bytes;
        bool isSent = false;
    };
    std::deque<Orders> OpenOrders;           // those that the server hasn't confirmed yet, the oldest first
    std::function<void()> GiveBackSettings;  // ends the battle's own rules for skills
};

class BattleManager final : public TMonoSingleton<BattleManager> {
public:
    static BattleInfo& Info();

    // Kinds of battle
    static EnumBattle BattleType();
    static bool IsGlobalPVP();
    static bool IsExploreBattle();
    static bool IsExploreTutorial();
    static bool IsForgottenLab();  // also a developer's trial of such a battle, like IsDistrict
    static bool IsDistrict();
    static bool IsPvPBattle();
    static bool IsReplayMode();
    static bool IsNetworkMode();  // any battle but a replay

    // The course of the battle
    static EnumCombatState CombatState();
    static void ChangeCombatState(EnumCombatState state);
    static bool IsPlaying() { return CombatState() == EnumCombatState::Update; }  // the player can give orders
    static Routine CreateCombat(BattleEntry entry);  // call it with the map's scene loaded; state None: it failed
    static void CreateCombatUnits();                 // call it once the scene has begun
    static bool StopBattle();  // whether the player may leave at once; else the server tells first how it ended
    static void Reset();       // removes all of the battle, also from the library
    static void TellEnd(std::function<void()> tell);  // tell: reports the end to the server; the result follows
    static bool HasResult();                          // the result's window is open
    static void SendOrders();                         // those that haven't been sent yet
    static void OnOrderHeard();                       // the server has confirmed the oldest, or refused it
    static void TellAgain();  // after a lost connection: the server may have heard neither the orders nor the end

    // Battle time
    static std::int64_t GetCurrentMSTime();
    static std::int64_t GetGameOverMSTime();
    static std::int64_t GetRemainBattleTime();  // seconds
    static std::int64_t GetPassedBattleTime();

    // Pauses and speed. The battle goes on once there is no reason left to pause it. PAUSE_MSGBOX also asks whether the
    // player wants to leave.
    static void SetPauseBattle(bool pause, EnumBattlePause reason);
    static void ClearPauseState();
    static void ForcePauseBattle();  // the app has gone into the background
    static bool IsPauseBattle();
    static void ProcInputBattleExit(const std::function<void()>& resume);  // the player leaves; resume: ends the pause
    static float CirculateTimeScale();                                     // switches to the next speed and returns it

    // Sides and players
    static TeamSide GetPlayerTeamSide();
    static const BattleTeam& GetTeam(TeamSide side);
    static EnumNameTagTarget GetNameTagTarget(TeamSide side, const ObjID& user);
    // The first visible unit whose fate decides whether the side wins; null if there is none.
    static BattleObject* FindSuccessRelatedBattleObject(TeamSide side);

    // The map
    static bool IsOverlappingWithWarFog(Vec3 position, float radius);
    static bool IsOverlappingWithWarFog(Vec3 begin, Vec3 end);
    static void ShowWarFog(bool show);

    // From the battle's data
    static Nested<proto::BT_BATTLE_INIT_DATA> GetBattleInitData(const BattleEntry& entry);
    static const COMMON_BATTLE_MAP_INFO::tagTABLE* GetCommonBattleMapInfo(const ObjID& combatID);

    static void CloseBattleUI();
    // What the server has to know to begin a battle; null without a battle library.
    static const request::INFO_BATTLE_ENTER_DATA* EnterInfo();

    void awake() override;
    void update() override;

private:
    static bool BeginCombat(const BattleEntry& entry);
    static void AskToLeave();
    static void RefreshWarFog();
    static void Step();
    static void FireByThemselves();
    static void EndFight();  // stops what the screen shows of the fight; tells the server nothing
    static Routine ProcGameOver();
};

}  // namespace game
