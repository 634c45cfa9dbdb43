// Of which sectors of the field map the client has fresh data. A sector is fresh for half a second after the server
// told of it, and as long as the player looks there.
#pragma once
#include <vector>

#include "core/containers/HashMap.h"
#include "core/time/Time.h"
#include "model/field/FieldSector.h"

namespace game {

class FieldSectorManager final {
public:
    static constexpr TimeSpan DURATION_SECTOR_VALID{500};

    int Upsert(const std::vector<FieldSector>& sectors);  // how many of them are on the map
    int Verify();                                         // forgets what isn't fresh
    void Clear();
    void RefreshValidSectorsLifecycle(
        FieldSector target);                           // it and its neighbours, as far as they are known, are fresh
    void RefreshSectorsAsExpired(FieldSector target);  // and here they aren't
    std::vector<FieldSector> FindAllExpiredSectorsBy(FieldSector target) const;  // among it and its neighbours

    // What stands in sectors of which the server hasn't told for so long, whole sectors until there are enough. They
    // count as told of then.
    std::vector<ObjID> TakeIdle(EnumLODType lod, TimeSpan limit, std::size_t enough,
                                const std::vector<FieldSector>& except = {});

    bool Exists(FieldSector sector) const { return m_updated.contains(sector); }
    bool IsValid(FieldSector sector) const;
    int Count() const { return static_cast<int>(m_updated.size()); }
    TimeSpan LastUpdatedTime{};  // zero before anything has come

private:
    HashMap<FieldSector, TimeSpan> m_updated;
    HashMap<FieldSector, TimeSpan> m_told;  // for as long as the player is on the field
};

}  // namespace game
