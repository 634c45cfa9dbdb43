/*
 * Records that something was to be logged; the message and its fields are not passed on.
 */
#include "platform/ZQLogger.h"

#include "pending/NotBuilt.h"

namespace game {

void ZQLogger::Info(std::string_view, const std::map<std::string, std::string>&) {
    NotBuilt("ZQLogger::Info");
}
void ZQLogger::Error(std::string_view, const std::map<std::string, std::string>&) {
    NotBuilt("ZQLogger::Error");
}

}  // namespace game
