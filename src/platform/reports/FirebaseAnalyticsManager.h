// Reports to the analytics service what players do, as long as the server has that switched on.
#pragma once
#include <string_view>

#include "core/text/Json.h"

namespace game {

class FirebaseAnalyticsManager {
public:
    static void CheckDependencies();  // logs what the phone lacks for analytics
    static void LogEvent(std::string_view eventName);
    static void LogEvent(std::string_view eventName, std::string_view parameterName, int parameterValue);
    static void LogRevenue(std::string_view eventName, const Json::Object& parameters);  // even if switched off
    static void SetUserID(std::string_view userID);
};

}  // namespace game
