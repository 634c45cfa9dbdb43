// Small moments of the story, which start when the player has got somewhere: a notice, a cutscene, a video.
#pragma once
#include <vector>

#include "core/containers/MultiValueDictionary.h"
#include "data/tables/base/COMMON_TRIGGEREVENT_INFO.h"

namespace game {

class COMMON_TRIGGEREVENT_INFO final : public gen::COMMON_TRIGGEREVENT_INFO {
public:
    bool PostLoad() override;

    // Those that the client watches for itself, and whose requirement is met by someone who has got as far as this:
    //     GetClientTriggerList(ObjID(EnumCategory::Commander, level))
    std::vector<const tagTABLE*> GetClientTriggerList(const ObjID& requirement) const;

private:
    MultiValueDictionary<ObjID, const tagTABLE*> m_clientTriggers;  // by what they require
};

}  // namespace game
