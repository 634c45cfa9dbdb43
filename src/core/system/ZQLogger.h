// Sends what goes wrong on players' devices to the log service. From any thread.
#pragma once
#include <map>
#include <string>
#include <string_view>

namespace game {

class ZQLogger {
public:
    using Fields = std::map<std::string, std::string>;

    static bool Initialize(std::string_view projectKey);  // the service, once; true when that is done
    static void SetUserID(std::string_view userID);
    static void Info(std::string_view message, const Fields& userFields = {});
    static void Warn(std::string_view message, const Fields& userFields = {});
    static void Error(std::string_view message, const Fields& userFields = {});
    static void ReportLogged(std::string message);  // an error that the client's own log has already
};

}  // namespace game
