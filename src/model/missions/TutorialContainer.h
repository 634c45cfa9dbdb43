// The tutorials that the player has begun. So far only what listeners hear of a change.
#pragma once
#include <cstdint>

#include "core/containers/HashMap.h"
#include "core/containers/HashSet.h"
#include "events/GameEvent.h"

namespace game {

struct DATA_BASE_INFO_TUTORIAL {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_TUTORIAL;
    bool IsCompleted(std::uint64_t kind) const {
        const auto found = upsertedDic.find(kind);
        return found != upsertedDic.end() && found->second;
    }

    HashMap<std::uint64_t, bool> upsertedDic;  // by kind; true: completed
    HashSet<std::uint64_t> removedDic;
};

class TutorialContainer {
public:
    static bool IsCompleteAllForcedTutorial();  // the player has learned the game
};

}  // namespace game
