// Remembers which pictures of the event notice the player has seen since the program started, by the time of their
// upload. A picture that was changed since then is downloaded again.
//     if (!EventNoticeImageUploadTime::IsKnown(slot, banner.SaveDate)) ...
#pragma once
#include <map>
#include <utility>

#include "core/time/Time.h"

namespace game {

class EventNoticeImageUploadTime {
public:
    // Whether the slot has already shown this very picture. From now on, it counts as shown.
    static bool IsKnown(int slot, DateTime uploaded) {
        const auto [known, isNew] = s_shown.try_emplace(slot, uploaded);
        return !isNew && std::exchange(known->second, uploaded) == uploaded;
    }

private:
    static inline std::map<int, DateTime> s_shown;
};

}  // namespace game
