// Small story events that start when the player has reached something: a notice, a cutscene, a video.
#pragma once
#include <vector>

#include "core/containers/MultiValueDictionary.h"
#include "data/tables/base/COMMON_TRIGGEREVENT_INFO.h"

namespace game {

class COMMON_TRIGGEREVENT_INFO final : public gen::COMMON_TRIGGEREVENT_INFO {
public:
    bool PostLoad() override;

    // Events that the client watches for, and whose requirement is met once the player has got as far as this:
    //     GetClientTriggerList(ObjID(EnumCategory::Commander, level))
    std::vector<const tagTABLE*> GetClientTriggerList(const ObjID& requirement) const;

private:
    MultiValueDictionary<ObjID, const tagTABLE*> m_clientTriggers;  // by what they require
};

}  // namespace game
