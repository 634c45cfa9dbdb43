// News of the server's sieges, city by city, as all players receive them.
//     if (const auto last = Global::SiegeWarRelayContainer().GetLastRelayObj()) ...
#pragma once
#include <string>

#include "core/objects/TDefaultObjContainer.h"
#include "events/GameEvent.h"

namespace game {
namespace proto {
struct INFO_SIEGEWAR_RELAY;
}

struct SiegeWarRelayObj {
    explicit SiegeWarRelayObj(std::uint64_t id) : MyObjID(id) {}
    void SetData(const proto::INFO_SIEGEWAR_RELAY& record);

    const std::uint64_t MyObjID;  // later records have higher numbers
    ObjID cCityID;
    EnumSiegeWarRelay eStatus{};
    bool IsProcessFirstSeize = false;  // this record starts the city's siege
    std::string strSeizeGuild;         // "[nick]name" of the guild that holds the city; empty: none
};

struct DATA_BASE_INFO_SIEGEWARRELAY {
    static constexpr std::string_view ID = GameEvent::ID::UPDATE_DATA_BASE_INFO_SIEGEWARRELAY;
};

class SiegeWarRelayContainer final
    : public TDatabaseContainer<SiegeWarRelayContainer, SiegeWarRelayObj, DATA_BASE_INFO_SIEGEWARRELAY> {
public:
    static std::uint64_t ExportObjID(const proto::INFO_SIEGEWAR_RELAY& record);
    void Reset();

    Ptr<const SiegeWarRelayObj> GetLastRelayObj() const;   // null without any record, or once that siege has ended
    Ptr<const SiegeWarRelayObj> GetShownRelayObj() const;  // the same, but null where the field map doesn't show it
    bool IsRunningSiegeWar(std::uint64_t cityKind) const { return m_runningCities.contains(cityKind); }

private:
    void OnPostProcessData(eObjContainerProcess result, const std::uint64_t& id, const Ptr<SiegeWarRelayObj>& relay,
                           DATA_BASE_INFO_SIEGEWARRELAY* event) override;

    HashSet<std::uint64_t> m_runningCities;  // kinds of the cities under siege
};

}  // namespace game
