// What the player must have for each level of a capacity, such as the number of his outposts. A capacity is named by
// what its buffs change.
#pragma once
#include <vector>

#include "core/containers/HashMap.h"
#include "data/tables/base/CLIENT_REQUIREMENT_CONDITIONS_INFO.h"

namespace game {

class CLIENT_REQUIREMENT_CONDITIONS_INFO final : public gen::CLIENT_REQUIREMENT_CONDITIONS_INFO {
public:
    bool PostLoad() override;

    const tagTABLE* GetLookupTABLE(const ObjID& buffContentID, std::int64_t LV) const;
    List<const tagTABLE*> GetCollectLookupTABLE(const ObjID& buffContentID) const;  // each level once, in table order

private:
    HashMap<ObjID, std::vector<const tagTABLE*>> m_levels;
};

}  // namespace game
