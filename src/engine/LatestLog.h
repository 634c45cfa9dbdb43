// What the log has told lately, for a window that shows it.
#pragma once
#include <string>
#include <vector>

namespace engine {

std::vector<std::string> latestLog(std::size_t count);  // the newest last; takeLog still finds them all

}  // namespace engine
