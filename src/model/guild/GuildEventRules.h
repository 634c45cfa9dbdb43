// What the player may do now in his guild's events: attendance, gem mines, the festival, invaders, sieges.
#pragma once
#include "core/ObjID.h"
#include "model/guild/GuildRules.h"

namespace game {
namespace gen {
struct COMMON_GUILD_INVADER_EVENT_INFO_RAIDMEMBERREWARD;
}

namespace GuildManager {

FailedReason CanAttend();
FailedReason CanAttendRequest();  // to call other members to attend

FailedReason CanHarvestMine();
bool CanHarvestMine_Field(const ObjID& mine);  // also tells the player why not

FailedReason CanActiveFestival();
FailedReason CanRemoveFestivalMission();

struct DefenseCheck {
    FailedReason reason;
    std::int64_t missingMembers = 0, castleLevel = 0;  // for ShowFailedMessage
};
DefenseCheck CanStartInvaderDefense();
FailedReason CanStartInvaderDefenseSummary();  // only what the start button depends on
FailedReason CanShowInvaderDefenseNewMark();
FailedReason IsDimmedInvaderDefenseUI();

FailedReason CanStartInvaderRaid();
FailedReason CanReceiveInvaderRaidReward();
const gen::COMMON_GUILD_INVADER_EVENT_INFO_RAIDMEMBERREWARD* FindRaidMemberRewardQDT(std::int64_t raidPoint);

bool IsCanSiegeWarReservation();
FailedReason CanReserveSiegeWarCity();
FailedReason CanAbandonCity();

}  // namespace GuildManager
}  // namespace game
