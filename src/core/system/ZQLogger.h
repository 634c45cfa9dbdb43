// Reports problems on players' devices to the log service. Any thread may call it.
#pragma once
#include <map>
#include <string>
#include <string_view>

namespace game {

class ZQLogger {
public:
    using Fields = std::map<std::string, std::string>;

    static bool Initialize(std::string_view projectKey);  // starts the service, unless it runs; always true
    static void SetUserID(std::string_view userID);
    static void Info(std::string_view message, const Fields& userFields = {});
    static void Warn(std::string_view message, const Fields& userFields = {});
    static void Error(std::string_view message, const Fields& userFields = {});
    static void ReportLogged(std::string message);  // for an error that is already in the client's own log
};

}  // namespace game
