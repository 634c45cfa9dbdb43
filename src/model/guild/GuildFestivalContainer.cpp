/*
 * Keeps the festival's mission board and overall state, and separately the kinds of point rewards
 * the player has claimed. Records from the server fill the board slot by slot, while SetState
 * replaces the overall state and empties the claimed rewards when another festival begins. The new
 * mark then compares the player's points with the reward table and leaves out what has been
 * claimed.
 */
#include "model/guild/GuildFestivalContainer.h"

#include "core/objects/TDefaultObjContainer.inl"
#include "core/time/RealTimer.h"
#include "data/tables/COMMON_GUILD_FESTIVAL_INFO.h"
#include "model/User.h"
#include "model/guild/GuildMemberContainer.h"
#include "model/missions/MissionContainer.h"
#include "model/player/ResourcePointContainer.h"
#include "net/messages/Take.h"
#include "net/proto/INFO_GUILD.h"

namespace game {
template class TDefaultObjContainer<GuildFestivalContainer, std::int64_t, GuildFestivalMissionObj,
                                    DATA_BASE_INFO_GUILD_FESTIVAL>;
template class TDefaultObjContainer<GuildFestivalPointRewardContainer, std::uint64_t, GuildFestivalUserRewardObj,
                                    DATA_BASE_INFO_GUILD_FESTIVAL_POINT_REWARD>;

using FestivalTable = COMMON_GUILD_FESTIVAL_INFO;

// The board

void GuildFestivalMissionObj::SetData(const proto::INFO_GUILD_FESTIVAL_MISSION& record) {
    Take(UserID, record.UserID());
    Take(BeginTime, record.BeginTime());
    Take(EndTime, record.EndTime());
    Take(MissionKind, record.MissionKind());
    Take(State, record.State());
    Take(UserName, record.UserName());
    // Reset first, so that a slot that has become free doesn't keep the previous member's
    // progress.
    UserMission = nullptr;
    if (UserID < 1) return;
    const auto* const mission = record.UserMission();
    // A taken slot without its mission is turned back into a free one, so Seek_UserID can't return
    // a slot whose UserMission is null.
    if (!mission || !mission->MissionObjID()) {
        engine::log("Error: Not Found UserFestivalMission!!   User : " + std::to_string(UserID) +
                    ", Kind : " + std::to_string(MissionKind));
        UserID = 0;
        UserName.clear();
        return;
    }
    // Filled before it is assigned, because UserMission points to const and allows no changes
    // afterwards.
    const auto taken = std::make_shared<MissionObj>(ObjID(mission->MissionObjID()));
    taken->SetData(*mission);
    UserMission = taken;
}

std::int64_t GuildFestivalContainer::ExportObjID(const proto::INFO_GUILD_FESTIVAL_MISSION& record) {
    return record.SlotNumber();
}
// The old and new begin times must be compared before m_state is replaced. Going from 1000 to 2000
// clears the claimed rewards; the first record, when the old time is still 0, doesn't, nor does
// one without a begin time above 0.
void GuildFestivalContainer::SetState(const proto::INFO_GUILD_FESTIVAL_BASE* record) {
    if (!record) return;
    // The player's points and the rewards for them begin anew with each festival.
    const bool isNext = m_state.beginTime != 0 && record->BeginTime() > 0 && record->BeginTime() != m_state.beginTime;
    if (isNext) User::GuildFestivalPointRewardContainer().Clear();
    m_state = {static_cast<std::int16_t>(record->Rank()), record->Point(), record->BeginTime(), record->ActiveEndTime(),
               record->EndTime()};
}

Ptr<const GuildFestivalMissionObj> GuildFestivalContainer::Seek_UserID(std::int64_t userID) const {
    // Free slots have UserID 0, so searching for 0 would find one of them.
    if (userID < 1) return nullptr;
    return Find([&](const GuildFestivalMissionObj& slot) { return slot.UserID == userID; });
}
bool GuildFestivalContainer::IsProcessingMission() const {
    return Seek_UserID(User::UserID()) != nullptr;
}
// Adds the points of the ranks already passed to those in the current one: at rank 3 with 40
// points, and 100 and 200 for ranks 1 and 2, the total is 340. A missing row ends the sum early.
std::int64_t GuildFestivalContainer::Get_TotalPoint() const {
    std::int64_t sum = m_state.point;
    for (int rank = 1; rank < m_state.rank; ++rank) {
        const auto* const row = FestivalTable::Instance().GetRANK(rank);
        if (!row) break;
        sum += row->Point;
    }
    return sum;
}
std::int64_t GuildFestivalContainer::GetNextStartTimeSec() const {
    const auto* const row = FestivalTable::Instance().GetFESTIVALINFO(1);
    // A negative begin time means that no festival is planned, so the start day in the table
    // stands in for it.
    if (m_state.beginTime < 0 && row && row->StartDay) return Util::ConvertDateTimeToUTCSeconds(row->StartDay->Start);
    const bool hasBegun = RealTimer::IsPastTime(Util::ConvertUTCSecondsToDateTime(m_state.beginTime));
    return hasBegun ? m_state.endTime : m_state.beginTime;
}

// The player's own rewards

std::uint64_t GuildFestivalPointRewardContainer::ExportObjID(
    const proto::INFO_GUILD_FESTIVAL_USER_POINT_REWARD& record) {
    return static_cast<std::uint64_t>(record.RewardKIND());
}
int GuildFestivalPointRewardContainer::GetNewMarkCount() const {
    if (!GuildMemberContainer::MyMember()) return 0;
    const std::int64_t points = User::ResourcePointContainer().GetAmount(EnumResourcePoint::GuildFestivalPoint);
    int count = 0;
    for (const auto& reward : FestivalTable::Instance().GetUSER_REWARD()) {
        // The cast must match the one in ExportObjID, or claimed rewards wouldn't be recognised.
        // With 250 points, rewards at 100, 200 and 300, and the first one claimed, the count is 1.
        if (reward.Point <= points && !Contains(static_cast<std::uint64_t>(reward.KIND))) ++count;
    }
    return count;
}

}  // namespace game
