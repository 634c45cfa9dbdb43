// Stack traces for error reports.
#pragma once
#include <string>

namespace game::Util {

std::string MakeStackTrace(int startIndex = 0);  // a line for each function, the caller first

}  // namespace game::Util
