// When the pictures of the event notice were last changed, as far as the player has seen them since the game began: a
// picture that is newer than that is downloaded again.
//     if (!EventNoticeImageUploadTime::IsKnown(slot, banner.SaveDate)) ...
#pragma once
#include <map>
#include <utility>

#include "core/time/Time.h"

namespace game {

class EventNoticeImageUploadTime {
public:
    // Whether the slot showed just this picture before; from now on it does.
    static bool IsKnown(int slot, DateTime uploaded) {
        const auto [known, isNew] = s_shown.try_emplace(slot, uploaded);
        return !isNew && std::exchange(known->second, uploaded) == uploaded;
    }

private:
    static inline std::map<int, DateTime> s_shown;
};

}  // namespace game
