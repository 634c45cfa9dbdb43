// What no text input of the program takes, whoever made it: true refuses all that was just typed or pasted.
#pragma once
#include <string_view>

#include "engine/Callable.h"

namespace engine {

inline Callable<bool(std::string_view typed)> refusesInput;

}  // namespace engine
