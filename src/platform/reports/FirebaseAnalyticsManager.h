// Counts what players do, while the server wants to know.
#pragma once
#include <string_view>

#include "core/text/Json.h"

namespace game {

class FirebaseAnalyticsManager {
public:
    static void CheckDependencies();  // the log tells what the phone lacks for it
    static void LogEvent(std::string_view eventName);
    static void LogEvent(std::string_view eventName, std::string_view parameterName, int parameterValue);
    static void LogRevenue(std::string_view eventName, const Json::Object& parameters);  // whatever the server wants
    static void SetUserID(std::string_view userID);
};

}  // namespace game
