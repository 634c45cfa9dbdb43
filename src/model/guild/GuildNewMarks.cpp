#include "model/guild/GuildNewMarks.h"

#include "model/User.h"
#include "model/guild/GuildAlliance.h"
#include "model/guild/GuildJoinApplyContainer.h"
#include "model/guild/GuildManager.h"
#include "model/guild/GuildMemberWorkerContainer.h"
#include "model/guild/MyGuild.h"
#include "model/player/NewMarkContainer.h"
#include "net/RuntimeData.h"

namespace game::GuildManager {

static bool IsAtHomeWithGuild() {
    return !RuntimeData::IsInAwayServer() && MyGuild::Exists();
}

std::int64_t GetNewMarkCount_MemberBattle() {
    const auto battles = GetMemberBattle();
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
    const bool mayAnswer = IsAtHomeWithGuild() && VerifyMyRank(EnumGuildMemberRank::R4) == FailedReason::NONE;
    return mayAnswer ? MyGuild::GuildJoinApplyContainer().Count() : 0;
}
std::int64_t GetNewMarkCount_JoinAllianceApply() {
    const bool mayAnswer = !RuntimeData::IsInInvasionServer() && MyGuild::Exists() &&
                           VerifyMyRank(EnumGuildMemberRank::R5) == FailedReason::NONE;
    return mayAnswer ? MyGuild::GuildAllianceJoinApplyContainer().Count() : 0;
}

}  // namespace game::GuildManager
