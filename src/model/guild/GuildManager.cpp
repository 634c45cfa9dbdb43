/*
 * Turns leave times, leave counts and gold into a FailedReason or a remaining time, and picks the
 * member numbers of a guild. The join checks rest on the text from TimeUntil, where an empty
 * string means that no wait is left. The recommended guild is kept in the MyGuild instance, so the
 * functions here hold no state of their own.
 */
#include "model/guild/GuildManager.h"

#include <algorithm>

#include "core/time/RealTimer.h"
#include "data/settings/ServiceTime.h"
#include "data/shown/TimeText.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_GUILD_INFO.h"
#include "model/User.h"
#include "model/base/ChronicleHelper.h"
#include "model/buffs/BuffContents.h"
#include "model/field/BattleLists.h"
#include "model/guild/GuildBaseInfo.h"
#include "model/guild/GuildMemberContainer.h"
#include "model/guild/MyGuild.h"
#include "model/player/ResourcePointContainer.h"
#include "model/player/UserBaseData.h"
#include "requests/Player.h"

namespace game::GuildManager {

using Const = COMMON_CONST_INFO;

// Waiting time before joining another guild

static std::string TimeUntil(std::int64_t endSeconds) {
    // The argument is in seconds, but the timer takes milliseconds. An end that is now or past
    // gives the empty string that the checks below rely on.
    const TimeSpan left = RealTimer::ToUtcTimeFrom(endSeconds * 1000) - RealTimer::UtcNow();
    return left > TimeSpan() ? Util::TimeSpanToStringFully(left) : "";
}
static std::int64_t WaitAfter(std::int64_t quitCount) {
    const bool isEarly = Util::GetServiceTime() <= std::chrono::days(Const::GUILD_EARLY_REJOIN_COOLTIME_DAY);
    const std::int64_t most =
        isEarly ? COMMON_GUILD_INFO::GUILD_QUIT_EARLY_MAX_CNT : COMMON_GUILD_INFO::GUILD_QUIT_MAX_CNT;
    const std::int64_t each = isEarly ? Const::GUILD_EARLY_REJOIN_COOLTIME_TIME : Const::GUILD_REJOIN_COOLTIME;
    // The first leave is free and the number of paid ones is capped. With a cap of 5, a quitCount
    // of 0 or 1 gives 0, 3 gives 2 * each, and 9 gives 5 * each.
    return std::min(most, std::max<std::int64_t>(0, quitCount - 1)) * each;
}
std::string GetGuildJoinRemainTimeString() {
    const auto& user = User::UserBaseData();
    return TimeUntil(user.GuildQuitTime + WaitAfter(user.GuildQuitCount));
}
std::int64_t GetWaitAfterLeaving() {
    // Adds the leave that has not happened yet: a player with a count of 1 gets the wait for 2.
    return WaitAfter(User::UserBaseData().GuildQuitCount + 1);
}
std::string GetGuildInviteJoinRemainTimeString() {
    return TimeUntil(User::UserBaseData().GuildInviteJoinTime + COMMON_GUILD_INFO::GUILD_INVITE_REJOIN_COOLTIME);
}

static bool MustWait() {
    // Below this level the wait is not enforced, even while GetGuildJoinRemainTimeString still
    // returns a time.
    return User::UserLevel() >= Const::GUILD_REJOIN_COOLTIME_LEVEL && !GetGuildJoinRemainTimeString().empty();
}
FailedReason CanJoinGuild() {
    return MustWait() ? FailedReason::JOIN_GUILD__REJOIN_COOLTIME : FailedReason::NONE;
}
FailedReason CanInviteJoinGuild() {
    // Independent of MustWait: neither the player's level nor his leave count matters here.
    return GetGuildInviteJoinRemainTimeString().empty() ? FailedReason::NONE
                                                        : FailedReason::JOIN_GUILD__INVITE_REJOIN_COOLTIME;
}
FailedReason CanCreateGuild() {
    // Tested before the gold, so a player who lacks both is told about the wait.
    if (MustWait()) return FailedReason::CREATE_GUILD__REJOIN_COOLTIME;
    return User::ResourcePointContainer().IsEnough(EnumResourcePoint::Gold, Const::GUILD_CREATE_COST)
               ? FailedReason::NONE
               : FailedReason::CREATE_GUILD__LACK_OF_CONSUMPTION;
}

// Members

static bool IsMine(const GuildBaseInfoObj& guild) {
    return MyGuild::Exists() && guild.MyObjID == MyGuild::GuildID();
}
int GetMemberCount(const GuildBaseInfoObj& guild) {
    return IsMine(guild) ? MyGuild::GuildMemberContainer().Count() : guild.MemberCount;
}
int GetMemberCap(const GuildBaseInfoObj& guild) {
    if (!IsMine(guild)) return guild.MemberCap;
    // A chronicle value, if found, replaces the constant as the base, and the guild's buffs are
    // then applied to that base.
    const auto opened = ChronicleHelper::TryGetMaxValue(EnumChronicleCategory::GuildMemberCount);
    constexpr auto kCapacity = BuffContents::EffectID(EnumBuffCategory::Capacity, EnumCategory::GuildMember);
    return static_cast<int>(
        BuffContents::Guild.GetBuffedQuantity(kCapacity, opened.found ? opened.value : Const::GUILD_MEMBER_CAP));
}

MemberBattles GetMemberBattle() {
    MemberBattles battles;
    Util::ForEachInGuildBattleData(EnumFieldTaskKind::None, [&](std::int64_t attacker, const auto& march) {
        (attacker == User::GuildDBID() ? battles.Attack : battles.Defence).push_back(march);
    });
    return battles;
}

// Recommendation

void SetRecommendGuild(Ptr<const GuildBaseInfoObj> guild, int infoIndex) {
    MyGuild::Instance().Recommended = {std::move(guild), infoIndex};
}
void ClearRecommendGuild(bool tellServer) {
    MyGuild::Instance().Recommended = {};
    if (tellServer) SendHandle::SendGS_USER_CONFIRM_RECOMMEND_GUILD_REQ();
}
bool HasRecommendGuild() {
    // Hides a recommendation that is still stored when the player has a guild.
    return MyGuild::Instance().Recommended.Guild && !MyGuild::Exists();
}

}  // namespace game::GuildManager
