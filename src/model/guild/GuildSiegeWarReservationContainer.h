// Cities that the player's guild will besiege, and when it can choose them.
#pragma once
#include "core/time/Time.h"
#include "events/GameEvent.h"
#include "model/guild/TGuildContainer.h"

namespace game {
namespace proto {
struct INFO_SIEGEWAR_RESERVATION;
struct INFO_SIEGEWAR_RESERVATION_SCHEDULE;
}  // namespace proto

struct GuildSiegeWarReservationObj {
    explicit GuildSiegeWarReservationObj(std::uint64_t id) : MyObjID(id) {}
    void SetData(const proto::INFO_SIEGEWAR_RESERVATION& record);

    const std::uint64_t MyObjID;
    std::uint64_t CityID = 0;  // a content id
};

struct DATA_BASE_INFO_GUILD_SIEGEWAR_RESERVATION {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_GUILD_SIEGEWAR_RESERVATION;
};

class GuildSiegeWarReservationContainer final
    : public TGuildContainer<GuildSiegeWarReservationContainer, std::uint64_t, GuildSiegeWarReservationObj,
                             DATA_BASE_INFO_GUILD_SIEGEWAR_RESERVATION> {
public:
    static std::uint64_t ExportObjID(const proto::INFO_SIEGEWAR_RESERVATION& record);
    void SetSchedule(const proto::INFO_SIEGEWAR_RESERVATION_SCHEDULE* record);

    bool IsCanSiegeWarReservation() const;  // now
    bool IsRevervationComplete(std::uint64_t cityContentID) const;
    int GetReservationCityCount() const { return Count(); }
    std::int64_t GetReserveLimit() const { return m_reserveLimit; }  // how many the guild can choose

    // The dates are never in the past. The remaining time is zero without a known date, and negative once it is over.
    DateTime GetNextReservationStartRealTime() const;
    DateTime GetReservationEndRealTime() const;
    TimeSpan GetNextReservationStartRemainRealTime() const;
    TimeSpan GetReservationEndRemainRealTime() const;

private:
    std::int64_t m_nextStart = 0, m_start = 0, m_end = 0;  // seconds since 1970; 0: not known
    std::int64_t m_reserveLimit = 0;
};

}  // namespace game
