// The latest lines of the log, for a window that shows them.
#pragma once
#include <string>
#include <vector>

namespace engine {

std::vector<std::string> latestLog(std::size_t count);  // the newest last; the lines stay in the log for takeLog

}  // namespace engine
