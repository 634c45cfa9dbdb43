/*
 * Offers a notice for a treasure that carries a new mark. It goes through the table in order and
 * stops at the first match, so several new treasures still give one notice.
 */
#include <algorithm>

#include "core/events/Hear.h"
#include "data/tables/COMMON_TREASURE_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/player/NewMarkContainer.h"
#include "world/territory/BuildingCVTO.h"

namespace game {

// Tells of the first treasure with something new.
class SecretSafeCVTO final : public BuildingCVTO {
    void AddNotice(HUDNoticeInfo& notice) const override {
        if (!notice.Takes(HUDNoticePriority::Normal)) return;
        const auto& marks = User::NewMarkContainer();
        for (const auto& treasure : COMMON_TREASURE_INFO::Instance().GetTABLE()) {
            // Rows of kind 0 are passed over before the marks are asked.
            if (!treasure.KIND || !marks.GetData(EnumNewMark::Treasure, treasure.KIND, 0)) continue;
            return notice.Offer({HUDNoticePriority::Normal, eWorldObjectOrder::TreasureLevelUp,
                                 static_cast<std::uint64_t>(treasure.KIND)});
        }
    }
};

static const Named<SecretSafeCVTO> s_named;

}  // namespace game
