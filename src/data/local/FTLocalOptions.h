// The player's options for single marches and attacks on the field map. The alarm of an attack can be muted for a day.
#pragma once
#include <cstdint>
#include <functional>

#include "engine/Routine.h"

namespace game {

class FTLocalOptions {
public:
    struct Property {
        std::uint64_t ID = 0;     // database id of the field task
        std::uint64_t EndTm = 0;  // minutes since 1970
        int AlarmMute = 0;
    };

    static const Property* Get(std::uint64_t ID);  // null when nothing was chosen; valid until the next change
    static void Set(std::uint64_t ID, const std::function<void(Property&)>& change);
    static void Remove(std::uint64_t ID);
    static engine::Routine Load();  // after the login; reads the player's options, one per frame

private:
    static void Save(std::uint64_t ID);
};

}  // namespace game
