// Knows for which sectors of the field map the client has fresh data. A sector is fresh for half a second after the
// server has reported it, and as long as the player looks there.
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
    int Verify();                                         // forgets sectors that aren't fresh
    void Clear();
    // Marks the target and its neighbours as fresh, as far as they are known.
    void RefreshValidSectorsLifecycle(FieldSector target);
    void RefreshSectorsAsExpired(FieldSector target);  // forgets the target and its neighbours
    std::vector<FieldSector> FindAllExpiredSectorsBy(FieldSector target) const;  // of target and neighbours

    // The objects in sectors that the server hasn't reported for longer than `limit`: whole sectors, until there are
    // `enough` objects. These sectors then count as reported.
    std::vector<ObjID> TakeIdle(EnumLODType lod, TimeSpan limit, std::size_t enough,
                                const std::vector<FieldSector>& except = {});

    bool Exists(FieldSector sector) const { return m_updated.contains(sector); }
    bool IsValid(FieldSector sector) const;
    int Count() const { return static_cast<int>(m_updated.size()); }
    TimeSpan LastUpdatedTime{};  // zero before the first data

private:
    HashMap<FieldSector, TimeSpan> m_updated;
    HashMap<FieldSector, TimeSpan> m_told;  // when it was last reported
};

}  // namespace game
