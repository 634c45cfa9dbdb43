// Counts what players do.
#pragma once
#include <string_view>

namespace game {

class FirebaseAnalyticsManager {
public:
    static void LogEvent(std::string_view name);
};

}  // namespace game
