/*
 * Answers each question by testing conditions in turn and returning the reason for the first one
 * that fails, or NONE when nothing stands in the way. The order of the tests therefore decides
 * which message a player sees when several conditions fail at once. Rank checks go through
 * VerifyMember, which also covers a player without a member record. The rest compare the guild's
 * containers with table rows and the clock. Answers hold only for the moment of the call, since
 * times and states move on.
 */
#include "model/guild/GuildEventRules.h"

#include <algorithm>

#include "core/Enums.h"
#include "core/GameFlow.h"
#include "core/PlayerMessage.h"
#include "core/time/TimeCheck.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_GUILD_FESTIVAL_INFO.h"
#include "data/tables/COMMON_GUILD_INVADER_EVENT_INFO.h"
#include "events/ClientEvents.h"
#include "model/User.h"
#include "model/field/FODGemMine.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "model/guild/GuildBaseInfo.h"
#include "model/guild/GuildBuildingContainer.h"
#include "model/guild/GuildFestivalContainer.h"
#include "model/guild/GuildInvaderEventContainer.h"
#include "model/guild/GuildMemberContainer.h"
#include "model/guild/GuildSiegeWarReservationContainer.h"
#include "model/guild/MyGuild.h"
#include "model/player/Requirements.h"
#include "model/player/ResourcePointContainer.h"
#include "net/RuntimeData.h"

namespace game::GuildManager {

using R = FailedReason;
using Rank = EnumGuildMemberRank;
using Const = COMMON_CONST_INFO;
using Invaders = COMMON_GUILD_INVADER_EVENT_INFO;
// A reference to the conversion function, so At(x) turns UTC seconds into a DateTime that
// RealTimer and Util can compare with now.
static constexpr auto& At = Util::ConvertUTCSecondsToDateTime;

// The needed rank itself is enough; only a rank that compares lower gets lackOfRank, which the
// caller passes so that each action can have its own message. This relies on EnumGuildMemberRank
// being declared from low to high.
static R VerifyMember(Rank needed, R lackOfRank) {
    const GuildMemberObj* const me = GuildMemberContainer::MyMember();
    if (!me) return R::COMMON_INVALID_MEMBER;
    return me->Rank < needed ? lackOfRank : R::NONE;
}
static R VerifyLeader() {
    return VerifyMember(Rank::R4, R::COMMON_LACK_MEMBER_RANK_R4);
}

// Attendance

R CanAttend() {
    // Comes first, so while the attendance feature is unavailable its own reason wins over a
    // missing member record.
    if (const R state = VerifyContentsState(EnumGuildContents::Attend); state != R::NONE) return state;
    const GuildMemberObj* const me = GuildMemberContainer::MyMember();
    if (!me) return R::COMMON_INVALID_MEMBER;
    // Either sign is enough: an attendance time that falls on today, or a GuildAttend amount above
    // 0 among the player's resources.
    const bool isDone = Util::IsToday(At(me->AttendTime)) ||
                        User::ResourcePointContainer().GetAmount(EnumResourcePoint::GuildAttend) > 0;
    return isDone ? R::ATTEND__ALREADY_DONE : R::NONE;
}
R CanAttendRequest() {
    // Must stay ahead of the next statement, which uses MyMember() without a null check: NONE from
    // VerifyLeader means that the member record exists.
    if (const R rank = VerifyLeader(); rank != R::NONE) return rank;
    // The constant is in minutes: if it were 60, a request made at 12:00 would block the next one
    // until 13:00.
    const DateTime next = At(GuildMemberContainer::MyMember()->AttendRequestTime) +
                          std::chrono::minutes(Const::GUILD_ATTEND_REQUEST_COOLTIME);
    return RealTimer::IsFutureTime(next) ? R::ATTEND_REQUEST__ALREADY_DONE : R::NONE;
}

// Gem mines

R CanHarvestMine() {
    // The rank comes from the constants table as a number, so the cast relies on the table using
    // the values of EnumGuildMemberRank.
    return VerifyMember(static_cast<Rank>(Const::GUILD_GEM_MINE_HARVEST_MEMBER_RANK),
                        R::HARVEST_MINE__LACK_MEMBER_RANK);
}
// Of the three refusals, an id without mine data is silent, a mine of another guild shows a toast,
// and a lack of rank shows the message of CanHarvestMine. Ownership is tested before rank, so a
// member of low rank at a foreign mine hears about the guild, not about his rank.
bool CanHarvestMine_Field(const ObjID& id) {
    const auto mine = Field::FieldObjectContainer().GetData<FODGemMine>(id);
    if (!mine) return false;
    if (!MyGuild::Exists() || mine->GuildID != MyGuild::GuildID().Value1()) {
        PlayerMessage::Toast(Util::Text("E_GUILD_JEM_MINE_GAIN_OTEHE_GIULD"));
        return false;
    }
    const R reason = CanHarvestMine();
    if (reason != R::NONE) ShowFailedMessage(reason);
    return reason == R::NONE;
}

// The festival

R CanActiveFestival() {
    const bool isInGame = GameFlow::IsAt(StageType::StageField) || GameFlow::IsAt(StageType::StageTerritory);
    if (!isInGame) return R::FESTIVAL_INVALID_DATA;
    const GuildMemberObj* const me = GuildMemberContainer::MyMember();
    if (!me) return R::COMMON_INVALID_MEMBER;
    const auto* const row = COMMON_GUILD_FESTIVAL_INFO::Instance().GetFESTIVALINFO(1);
    if (!row || !row->StartDay) return R::FESTIVAL_INVALID_DATA;
    const auto& festival = MyGuild::GuildFestivalContainer().State();
    // Has to precede the two comparisons below: with a begin time of 0, practically any creation
    // or join time would be later, and the player would be told that he is late for a festival
    // that isn't planned.
    if (festival.beginTime < 1) return R::FESTIVAL_NOT_PROCESSING;  // none is planned
    // Created is divided by 1000 to match the seconds of beginTime: 1700000000500 becomes
    // 1700000000. The comparison is strict, so a guild founded in the very second of the beginning
    // still takes part; the same goes for the join time below.
    if (MyGuild::BaseInfo().Created / 1000 > festival.beginTime) return R::FESTIVAL_CREATE_GUILD_LATE;
    if (me->MemberJoinTime > festival.beginTime) return R::FESTIVLA_JOIN_USER_LATE;
    // Three limits must hold together: the start day in the table has come, this guild's own
    // festival has begun, and its active phase hasn't ended. That phase ends at activeEndTime, not
    // at the festival's endTime.
    const bool isOn = !RealTimer::IsFutureTime(row->StartDay->Start) && RealTimer::IsPastTime(At(festival.beginTime)) &&
                      !RealTimer::IsPastTime(At(festival.activeEndTime));
    if (!isOn) return R::FESTIVAL_NOT_PROCESSING;
    return Util::VerifyRequirements(row->Requirements) ? R::NONE : R::FESTIVAL_CONDITION_UNDER_HQLV;
}
R CanRemoveFestivalMission() {
    return VerifyMember(static_cast<Rank>(COMMON_GUILD_FESTIVAL_INFO::GUILD_FESTIVAL_MISSION_REMOVE_RANK),
                        R::HARVEST_MINE__LACK_MEMBER_RANK);
}

// The defence

static R ReasonOf(GuildInvaderState state) {
    using enum GuildInvaderState;
    // The two range tests rely on the declaration order of GuildInvaderState, so a new state must
    // be inserted with care. The switch sees only states from SeasonON up to, but not including,
    // DailyON, and whatever it doesn't name there counts as waiting for the daily start.
    if (state < SeasonON) return R::INVADER_EVENT_STATE_SEASON_OFF;
    if (state >= DailyON) return R::INVADER_EVENT_STATE_PROCESSING;
    switch (state) {
        case Ready:
            return R::NONE;
        case DailyAfter:
            return R::INVADER_EVENT_STATE_DAILYAFTER;
        case Complete:
            return R::INVADER_EVENT_STATE_COMPLETE;
        default:
            return R::INVADER_EVENT_STATE_DAILYPREV;
    }
}
// Goes from what the player can change least to what the guild can still arrange: rank,
// headquarters, data, ticket, state and finally members. Only the last refusal fills in
// missingMembers and castleLevel; the others leave both at 0.
DefenseCheck CanStartInvaderDefense() {
    if (const R rank = VerifyLeader(); rank != R::NONE) return {rank};
    const auto headquarters = MyGuild::GuildBuildingContainer().GuildHeadQuarter();
    if (!headquarters || !Util::IsInField(headquarters->eStatus)) return {R::INVADER_EVENT_HEADQUARTER_NOT_INSTALLED};
    const auto defense = MyGuild::GuildInvaderEventContainer().Defense();
    // tier stays null without a defense, so the null check on tier below also covers the later
    // uses of defense.
    const auto* const tier = defense ? Invaders::Instance().GetDEFENSETIER(defense->Tier) : nullptr;
    if (!tier || !Invaders::Instance().GetRANK(tier->BeginRANK)) return {R::INVADER_EVENT_INVALID_DATA};
    if (!defense->HasTicket()) return {R::INVADER_EVENT_SEASON_COUNT_LIMIT};
    if (const R state = ReasonOf(defense->CalcState()); state != R::NONE) return {state};
    // This test option skips only the member count; the checks above still apply.
    if (defense->HasTestOption(EnumGuildTestOptionType::IgnoreMemberCondition)) return {R::NONE};
    const std::int64_t strong = std::ssize(MyGuild::GuildMemberContainer().FindAll(
        [&](const GuildMemberObj& member) { return member.CastleLV >= static_cast<int>(tier->RequirementCastleLV); }));
    if (strong >= tier->MinMember) return {R::NONE};
    // With MinMember 10 and 7 members whose castle is high enough, it reports 3 missing members
    // and the castle level they need.
    return {R::INVADER_EVENT_MEMBERCONDITION_NOT, tier->MinMember - strong, tier->RequirementCastleLV};
}
R CanStartInvaderDefenseSummary() {
    if (!GuildMemberContainer::MyMember()) return R::COMMON_INVALID_MEMBER;
    const auto defense = MyGuild::GuildInvaderEventContainer().Defense();
    if (!defense) return R::INVADER_EVENT_INVALID_DATA;
    // The state is tested before the rank, so outside Ready everyone gets the same reason,
    // whatever his rank. Headquarters, ticket and member count are left to CanStartInvaderDefense,
    // which can still refuse after NONE here.
    return defense->CalcState() == GuildInvaderState::Ready ? VerifyLeader() : R::INVADER_EVENT_STATE_NOT;
}
R CanShowInvaderDefenseNewMark() {
    if (const R rank = VerifyLeader(); rank != R::NONE) return rank;
    const auto defense = MyGuild::GuildInvaderEventContainer().Defense();
    if (!defense) return R::INVADER_EVENT_INVALID_DATA;
    if (!defense->HasTicket()) return R::INVADER_EVENT_SEASON_COUNT_LIMIT;
    const GuildInvaderState state = defense->CalcState();
    // Being out of season is told apart from the other states that aren't Ready, which share one
    // reason.
    if (state < GuildInvaderState::SeasonON) return R::INVADER_EVENT_STATE_SEASON_OFF;
    return state == GuildInvaderState::Ready ? R::NONE : R::INVADER_EVENT_STATE_NOT;
}
// NONE means not dimmed. Rank plays no part, so ordinary members also see the defence as available
// during the season.
R IsDimmedInvaderDefenseUI() {
    const auto defense = MyGuild::GuildInvaderEventContainer().Defense();
    if (!defense) return R::INVADER_EVENT_INVALID_DATA;
    if (!GuildMemberContainer::MyMember()) return R::COMMON_INVALID_MEMBER;
    return defense->CalcState() < GuildInvaderState::SeasonON ? R::INVADER_EVENT_STATE_SEASON_OFF : R::NONE;
}

// Raids

static bool HasRaidDevice() {
    const auto& buildings = MyGuild::GuildBuildingContainer();
    // One active device is enough; a device that is in the field but not active doesn't count.
    return std::ranges::any_of(buildings.GetCollectionByKIND(EnumGuildBuildingKind::RaidDevice),
                               [&](const ObjID& id) { return Util::IsInFieldActive(buildings.GetData(id)->eStatus); });
}
R CanStartInvaderRaid() {
    if (const R rank = VerifyLeader(); rank != R::NONE) return rank;
    const auto raid = MyGuild::GuildInvaderEventContainer().Raid();
    if (!raid || !Invaders::Instance().GetRAID(raid->GetDefaultStartRankKIND())) return R::RAID_EVENT_INVALID_DATA;
    if (!HasRaidDevice()) return R::RAID_EVENT_START_BUILDING_NOT_INSTALLED;
    // Only these two states block a raid; any other lets it start.
    switch (raid->CalcState()) {
        case GuildInvaderState::Processing:
            return R::RAID_EVENT_START_STATE_PROCESSING;
        case GuildInvaderState::Complete:
            return R::RAID_EVENT_START_STATE_WAIT;
        default:
            return R::NONE;
    }
}
R CanReceiveInvaderRaidReward() {
    const GuildMemberObj* const me = GuildMemberContainer::MyMember();
    if (!me) return R::COMMON_INVALID_MEMBER;
    if (me->RaidReward != 0) return R::RAID_EVENT_REWARD_ALREADY_RECEIVED;
    const auto raid = MyGuild::GuildInvaderEventContainer().Raid();
    if (!raid) return R::INVADER_EVENT_INVALID_DATA;
    if (RealTimer::IsPastTime(raid->RewardTime)) return R::RAID_EVENT_REWARD_TIMEOUT;
    // There are two independent sources of reward: the round's, which needs the minimum of raid
    // points, and the member's own, chosen by his points. One that isn't empty is enough, so the
    // second is looked up only if the first gives nothing.
    const auto* const round = Invaders::Instance().GetRAID(raid->RoundRewardKIND);
    if (me->RaidPoint >= Invaders::RAID_REWARD_REQUIREMENT_POINT_MIN && round && !round->Rewards.empty()) {
        return R::NONE;
    }
    const auto* const own = FindRaidMemberRewardQDT(me->RaidPoint);
    return own && !own->Rewards.empty() ? R::NONE : R::RAID_EVENT_REWARD_EMPTY;
}
const Invaders::tagRAIDMEMBERREWARD* FindRaidMemberRewardQDT(std::int64_t raidPoint) {
    for (const auto& row : Invaders::Instance().GetRAIDMEMBERREWARD()) {
        // PointMin is inclusive and PointMax exclusive: a row from 100 to 200 fits 100 and 199,
        // but not 200. With Top other than 0 the row has no upper limit. The first fitting row
        // wins, so the order of the table matters if rows overlap.
        if (row.PointMin <= raidPoint && (row.Top != 0 || raidPoint < row.PointMax)) return &row;
    }
    return nullptr;
}

// Cities

bool IsCanSiegeWarReservation() {
    return GuildMemberContainer::MyMember() && MyGuild::GuildSiegeWarReservationContainer().IsCanSiegeWarReservation();
}
R CanReserveSiegeWarCity() {
    return VerifyMyRank(Rank::R4);
}
R CanAbandonCity() {
    // The server is checked first, so on an invasion server even a leader is refused.
    return RuntimeData::IsInInvasionServer() ? R::COMMON_INVASION_GUILD : VerifyLeader();
}

}  // namespace game::GuildManager
