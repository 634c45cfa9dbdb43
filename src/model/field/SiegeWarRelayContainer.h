// How the sieges of the server go, city by city, as all players are told.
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

    const std::uint64_t MyObjID;  // a later one has a higher number
    ObjID cCityID;
    EnumSiegeWarRelay eStatus{};
    bool IsProcessFirstSeize = false;  // the siege of the city begins with it
    std::string strSeizeGuild;         // "[nick]name"; empty while nobody holds it
};

struct DATA_BASE_INFO_SIEGEWARRELAY {
    static constexpr std::string_view ID = GameEvent::ID::UPDATE_DATA_BASE_INFO_SIEGEWARRELAY;
};

class SiegeWarRelayContainer final
    : public TDatabaseContainer<SiegeWarRelayContainer, SiegeWarRelayObj, DATA_BASE_INFO_SIEGEWARRELAY> {
public:
    static std::uint64_t ExportObjID(const proto::INFO_SIEGEWAR_RELAY& record);
    void Reset();

    Ptr<const SiegeWarRelayObj> GetLastRelayObj() const;   // null without one, and once that siege has ended
    Ptr<const SiegeWarRelayObj> GetShownRelayObj() const;  // as long as the field map tells it to the player
    bool IsRunningSiegeWar(std::uint64_t cityKind) const { return m_runningCities.contains(cityKind); }

private:
    void OnPostProcessData(eObjContainerProcess result, const std::uint64_t& id, const Ptr<SiegeWarRelayObj>& relay,
                           DATA_BASE_INFO_SIEGEWARRELAY* event) override;

    HashSet<std::uint64_t> m_runningCities;  // by kind
};

}  // namespace game
