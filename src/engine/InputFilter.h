// A filter for every text input of the program. If it returns true, all of the text just typed or pasted is refused.
#pragma once
#include <string_view>

#include "engine/Callable.h"

namespace engine {

inline Callable<bool(std::string_view typed)> refusesInput;

}  // namespace engine
