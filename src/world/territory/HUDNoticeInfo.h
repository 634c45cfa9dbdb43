// The one notice that floats above a building. Each rule offers its own notice, and the most important one wins:
//     notice.Offer({HUDNoticePriority::Normal, eWorldObjectOrder::TreasureLevelUp, treasure});
#pragma once
#include <cstdint>

#include "core/Enums.h"

namespace game {

enum class HUDNoticePriority {
    None,
    Normal,
    Harvesting,
    ActiveTimedTask,
    ReadyToAssign,
    GuildHelpRequest,
    VIPFreeComplete,
    LockRequirement,
    Complete,  // shows nothing, and keeps other notices away
};

struct HUDNoticeInfo {
    HUDNoticePriority priority = HUDNoticePriority::None;
    eWorldObjectOrder order{};
    std::uint64_t kind = 0;  // of the product, the treasure or the building
    std::int64_t id = 0;     // of the timed task, or the kind of a suppression's stage
    float harvestRate = 0;

    bool operator==(const HUDNoticeInfo&) const = default;
    bool Takes(HUDNoticePriority other) const { return other >= priority; }
    void Offer(const HUDNoticeInfo& other) {  // of two with the same priority, the later one wins
        if (Takes(other.priority)) *this = other;
    }
};

}  // namespace game
