/*
 * Counts what waits for the player in each part of the guild, where 0 means that there is nothing
 * to mark. Nothing is stored: each call reads the containers afresh. Counters typically check the
 * server and the guild first, then what the player is allowed to do, and only then count. The
 * counters for buildings and research return the player's remaining donations, not the number of
 * buildings or projects, and share Donations for that.
 */
#include "model/guild/GuildNewMarks.h"

#include <algorithm>

#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_GUILD_BUILDING_INFO.h"
#include "model/User.h"
#include "model/guild/AllianceContents.h"
#include "model/guild/GuildBuildingContainer.h"
#include "model/guild/GuildClientNudgeContainer.h"
#include "model/guild/GuildEventRules.h"
#include "model/guild/GuildFestivalContainer.h"
#include "model/guild/GuildGemMineContainer.h"
#include "model/guild/GuildGiftContainer.h"
#include "model/guild/GuildJoinApplyContainer.h"
#include "model/guild/GuildManager.h"
#include "model/guild/GuildMemberContainer.h"
#include "model/guild/GuildMemberWorkerContainer.h"
#include "model/guild/GuildResearchContainer.h"
#include "model/guild/MyGuild.h"
#include "model/missions/MissionContainer.h"
#include "model/player/NewMarkContainer.h"
#include "net/RuntimeData.h"

namespace game::GuildManager {

static bool IsAtHomeWithGuild() {
    return !RuntimeData::IsInAwayServer() && MyGuild::Exists();
}

std::int64_t GetNewMarkCount_MemberBattle() {
    const auto battles = GetMemberBattle();
    // Attacks and defences count alike, and this counter has no server or guild check of its own.
    return std::ssize(battles.Attack) + std::ssize(battles.Defence);
}
std::int64_t GetNewMarkCount_MemberWorker() {
    if (!IsAtHomeWithGuild()) return 0;
    const auto me = static_cast<std::uint64_t>(User::UserID());
    return std::ssize(MyGuild::GuildMemberWorkerContainer().FindAll(
        [&](const GuildMemberWorkerObj& worker) { return worker.CanSupport(me); }));
}
std::int64_t GetNewMarkCount_Attend() {
    return IsAtHomeWithGuild() ? User::NewMarkContainer().GetMarkCount(EnumNewMark::GuildAttend) : 0;
}
std::int64_t GetNewMarkCount_SiegeWarReservation() {
    return IsAtHomeWithGuild() ? User::NewMarkContainer().GetMarkCount(EnumNewMark::SiegeWarReservation) : 0;
}
std::int64_t GetNewMarkCount_JoinApply() {
    // The order matters: the rank is looked up only once it is known that there is a guild.
    const bool mayAnswer = IsAtHomeWithGuild() && VerifyMyRank(EnumGuildMemberRank::R4) == FailedReason::NONE;
    return mayAnswer ? MyGuild::GuildJoinApplyContainer().Count() : 0;
}
std::int64_t GetNewMarkCount_JoinAllianceApply() {
    // The server condition is not the one in IsAtHomeWithGuild, so that helper cannot simply be
    // put in its place. The rank asked for is also higher than for ordinary applications.
    const bool mayAnswer = !RuntimeData::IsInInvasionServer() && MyGuild::Exists() &&
                           VerifyMyRank(EnumGuildMemberRank::R5) == FailedReason::NONE;
    return mayAnswer ? MyGuild::GuildAllianceJoinApplyContainer().Count() : 0;
}

std::int64_t GetNewMarkCount_Gift() {
    if (!IsAtHomeWithGuild()) return 0;
    const auto& gifts = MyGuild::GuildGiftContainer();
    const GuildMemberObj* const me = GuildMemberContainer::MyMember();
    // The member record can be missing, in which case the gift boxes add nothing and the two kinds
    // of gift still count.
    return gifts.CanReceiveGiftCount(GIFT_TYPE::GIFT_NORMAL) + gifts.CanReceiveGiftCount(GIFT_TYPE::GIFT_EPIC) +
           (me ? me->GiftBoxCount : 0);
}
std::int64_t GetNewMarkCount_GemMineHarvest() {
    const bool mayHarvest = IsAtHomeWithGuild() && CanHarvestMine() == FailedReason::NONE;
    return mayHarvest ? MyGuild::GuildGemMineContainer().GetHarvestableCount() : 0;
}
std::int64_t GetNewMarkCount_InvaderDefense() {
    // The conditions give a bool, so the mark is 1 or 0 and not a number of invaders. A nudge
    // recorded as removed keeps it at 0.
    return IsAtHomeWithGuild() &&
           !MyGuild::GuildClientNudgeContainer().IsExistClientNudgeRemoved(EnumGuildClientNudgeKind::InvaderDefense) &&
           CanShowInvaderDefenseNewMark() == FailedReason::NONE;
}
std::int64_t GetNewMarkCount_Festival() {
    if (!IsAtHomeWithGuild()) return 0;
    const FailedReason state = CanActiveFestival();
    // FESTIVAL_NOT_PROCESSING is let through, so a completed mission or an open reward is still
    // marked in that state. Any other failure hides the mark.
    if (state != FailedReason::NONE && state != FailedReason::FESTIVAL_NOT_PROCESSING) return 0;
    const auto& festival = MyGuild::GuildFestivalContainer();
    const auto slot = festival.Seek_UserID(User::UserID());
    // Adds 1 at most, and only if the player has a slot with a mission in it.
    const bool isDone = slot && slot->UserMission && slot->UserMission->State == EnumMissionState::MissionCompleted;
    const GuildMemberObj* const me = GuildMemberContainer::MyMember();
    // With a festival rank of 4 and a FestivalRewardRank of 1, 2 rewards are open. With a
    // FestivalRewardRank of 5 the result is -2, which max turns into 0 so that it cannot cancel a
    // completed mission.
    const int rewards = me ? festival.State().rank - 1 - me->FestivalRewardRank : 0;
    return isDone + std::max(0, rewards);  // FestivalRewardRank may still be from the last festival
}

// Donations: how many the player has left, if they are enough to mention and there is something to donate for.

static std::int64_t Donations(EnumGuildContribution type) {
    const GuildMemberObj* const me = GuildMemberContainer::MyMember();
    const std::int64_t left = me ? me->GetContributeCount(type) : 0;
    // Fewer donations than the limit count as none, and from the limit on the full number is
    // returned: with a limit of 3, 2 left give 0 and 3 left give 3.
    return left < COMMON_CONST_INFO::GUILD_ACTIVE_DONATIONNUDGE_COUNT ? 0 : left;
}
std::int64_t GetNewMarkCount_ConstructingUpgrading() {
    const bool isBuilding = IsAtHomeWithGuild() && MyGuild::GuildBuildingContainer().GetConstructingCount() > 0;
    return isBuilding ? Donations(EnumGuildContribution::Construction) : 0;
}
std::int64_t GetNewMarkCount_ConstructingUpgrading(std::int32_t buildingUIType) {
    const bool isBuilding = MyGuild::GuildBuildingContainer().Exists([&](const GuildBuildingObj& building) {
        const auto* const row =
            COMMON_GUILD_BUILDING_INFO::Instance().GetDEFAULT(static_cast<std::int64_t>(building.Kind()));
        // A building without a table row counts as type 0. One matching building in work is
        // enough, and more of them do not raise the result.
        return Util::IsInWorking(building.eStatus) && (row ? row->Type : 0) == buildingUIType;
    });
    return isBuilding ? Donations(EnumGuildContribution::Construction) : 0;
}
std::int64_t GetNewMarkCount_Research() {
    const auto count = [](eLabCategory type) { return GetNewMarkCount_Research(static_cast<std::int32_t>(type)); };
    // The largest and not the sum, because all three categories draw on the same lab donations: 5
    // left with two open categories are 5, not 10.
    return std::max(
        {count(eLabCategory::GuildGrow), count(eLabCategory::GuildBattle), count(eLabCategory::GuildFacility)});
}
std::int64_t GetNewMarkCount_Research(std::int32_t category) {
    // Donations are mentioned only while the category has a research open to receive them.
    const bool isOpen = IsAtHomeWithGuild() && !MyGuild::GuildResearchContainer().GetOpenKIND(category).IsEmpty();
    return isOpen ? Donations(EnumGuildContribution::Lab) : 0;
}

}  // namespace game::GuildManager
