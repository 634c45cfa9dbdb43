// Writes bytes as letters (Base64), for texts that can't hold them as they are.
#pragma once
#include <string>
#include <string_view>

#include "core/Result.h"

namespace game {

std::string ToBase64(std::string_view bytes);
Result<std::string> FromBase64(std::string_view text);  // skips white space

}  // namespace game
