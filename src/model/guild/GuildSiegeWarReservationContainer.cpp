/*
 * Keeps the cities that the guild has reserved, each under the database id of its record, and the
 * schedule for choosing them. MyGuild::SetData passes the schedule first and then the records, and
 * neither changes the other. Dates are held in seconds and multiplied by 1000 where they meet a
 * clock in milliseconds.
 */
#include "model/guild/GuildSiegeWarReservationContainer.h"

#include <algorithm>

#include "core/objects/TDefaultObjContainer.inl"
#include "core/time/RealTimer.h"
#include "data/tables/COMMON_SIEGE_INFO.h"
#include "net/messages/Take.h"
#include "net/proto/INFO_SIEGEWAR.h"

namespace game {
template class TDefaultObjContainer<GuildSiegeWarReservationContainer, std::uint64_t, GuildSiegeWarReservationObj,
                                    DATA_BASE_INFO_GUILD_SIEGEWAR_RESERVATION>;

void GuildSiegeWarReservationObj::SetData(const proto::INFO_SIEGEWAR_RESERVATION& record) {
    Take(CityID, record.CityID());
}
std::uint64_t GuildSiegeWarReservationContainer::ExportObjID(const proto::INFO_SIEGEWAR_RESERVATION& record) {
    return static_cast<std::uint64_t>(record.DatabaseID());
}
// Without a record the former dates and limit stay. The limit is a sum: a base of 2 in the table
// and a count of 1 in the record give 3.
void GuildSiegeWarReservationContainer::SetSchedule(const proto::INFO_SIEGEWAR_RESERVATION_SCHEDULE* record) {
    if (!record) return;
    m_nextStart = record->NextStartRealTime();
    m_start = record->StartRealTime();
    m_end = record->EndRealTime();
    m_reserveLimit = record->GuildSiegeWarReserveCnt() + COMMON_SIEGE_INFO::SIEGEWAR_RESERVATION_BASE_CNT;
}

// The start is included and the end is not: with 100 and 200 it is open from 100000 to 199999 ms.
// An unknown date, 0, keeps it closed.
bool GuildSiegeWarReservationContainer::IsCanSiegeWarReservation() const {
    const std::int64_t now = ToUnixMS(RealTimer::UtcNowExactly());
    return m_start > 0 && m_end > 0 && m_start * 1000 <= now && now < m_end * 1000;
}
bool GuildSiegeWarReservationContainer::IsRevervationComplete(std::uint64_t cityContentID) const {
    return Exists([&](const GuildSiegeWarReservationObj& reserved) { return reserved.CityID == cityContentID; });
}

// An unknown date would read as 1970, so the current time replaces it.
DateTime GuildSiegeWarReservationContainer::GetNextReservationStartRealTime() const {
    return std::max(Util::ConvertUTCSecondsToDateTime(m_nextStart), RealTimer::UtcNow());
}
DateTime GuildSiegeWarReservationContainer::GetReservationEndRealTime() const {
    return std::max(Util::ConvertUTCSecondsToDateTime(m_end), RealTimer::UtcNow());
}
TimeSpan GuildSiegeWarReservationContainer::GetNextReservationStartRemainRealTime() const {
    return m_end < 1 || m_nextStart < 1 ? TimeSpan() : RealTimer::GetTimeSpanFrom(m_nextStart * 1000);
}
TimeSpan GuildSiegeWarReservationContainer::GetReservationEndRemainRealTime() const {
    return m_end < 1 ? TimeSpan() : RealTimer::GetTimeSpanFrom(m_end * 1000);
}

}  // namespace game
