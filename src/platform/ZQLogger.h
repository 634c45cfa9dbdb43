// Sends what goes wrong on players' devices to the log service.
#pragma once
#include <map>
#include <string>
#include <string_view>

namespace game {

class ZQLogger {
public:
    static void Info(std::string_view message, const std::map<std::string, std::string>& userFields = {});
    static void Error(std::string_view message, const std::map<std::string, std::string>& userFields = {});
};

}  // namespace game
