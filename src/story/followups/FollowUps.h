// Reacts to game events whatever window is open: with toasts, follow-up jobs, music, and rewards that fly. To add a
// reaction, write a function that is named after it, and add a line to FollowUps.cpp:
//     void WelcomeGuildMember(const DATA_BASE_INFO_GUILD_MEMBER& changed);
#pragma once
#include "core/TSingleton.h"

namespace game {
struct BATTLE_FINISH_RESULT_SQUAD;
struct DATA_BASE_INFO_FIELDTASK;
struct DATA_BASE_INFO_FIELDTASK_MINE;
struct DATA_BASE_INFO_FIELD_OBJECT;
struct DATA_BASE_INFO_GUILD_BUILDING_STATUS;
struct DATA_BASE_INFO_GUILD_MEMBER;
struct DATA_BASE_INFO_GUILD_NOTICE;
struct DATA_BASE_INFO_ITEM;
struct DATA_BASE_INFO_MISSION;
struct DATA_BASE_INFO_NANOMODE;
struct DATA_BASE_INFO_RESOURCEPOINT;
struct DATA_BASE_INFO_SUPPRESSION_CLEAR;
struct DATA_BASE_INFO_TUTORIAL;
struct DATA_BASE_INFO_USER;
struct DATA_BASE_INFO_USER_TIMEDTASK;
struct UI_MISSION_REWARD_RECEIVE;
struct USE_ITEM_EVENT;

class FollowUps final : public TSingleton<FollowUps> {  // lives from the start until a reboot
private:
    friend TSingleton;
    FollowUps() = default;
    void OnCreateSingleton() override;
    void OnDestroySingleton() override;
};

namespace followups {

// MarchFollowUps.cpp
void OfferIntervention(const DATA_BASE_INFO_FIELDTASK_MINE& march);
void ChangeFieldMusic(const DATA_BASE_INFO_FIELDTASK& changed);
void TellWhoIsBack(const DATA_BASE_INFO_FIELDTASK& changed);
void TellWhoWon(const BATTLE_FINISH_RESULT_SQUAD& battle);
void TellOutpostIsBuilt(const DATA_BASE_INFO_FIELD_OBJECT& changed);

// PlayerFollowUps.cpp
void CelebrateLevelUp(const DATA_BASE_INFO_USER& changed);
void TellShieldIsRefused(const DATA_BASE_INFO_USER_TIMEDTASK& changed);
void TellNewLook(const USE_ITEM_EVENT& used);
void TellPassTier(const DATA_BASE_INFO_RESOURCEPOINT& changed);
void FlyNewItems(const DATA_BASE_INFO_ITEM& changed);
void ShowGreetingCards(const DATA_BASE_INFO_ITEM& changed);
void RememberMachineGun(const DATA_BASE_INFO_NANOMODE& mode);  // until the main screen has said that it can be manned
void ApplyBlocks();

// GuildFollowUps.cpp
void WelcomeGuildMember(const DATA_BASE_INFO_GUILD_MEMBER& changed);
void TellGuildNotice(const DATA_BASE_INFO_GUILD_NOTICE& changed);
void TellGuildBuilding(const DATA_BASE_INFO_GUILD_BUILDING_STATUS& changed);

// MissionFollowUps.cpp
void TellCompletedMissions(const DATA_BASE_INFO_MISSION& changed);
void FlyMissionRewards(const UI_MISSION_REWARD_RECEIVE& received);
void GoOnWithMachineGun(const DATA_BASE_INFO_TUTORIAL& changed);
void BeginMachineGun(const DATA_BASE_INFO_SUPPRESSION_CLEAR& cleared);
void EndMachineGun();
void CloseGlobalPvp();  // when the server has switched the arena off
void FollowStage();

}  // namespace followups
}  // namespace game
