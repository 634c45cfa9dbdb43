// Reads JSON that core/text/Json.h rejects: commas may be missing or repeated, and anything after the first value is
// ignored. Writes plain ASCII. Numbers with a decimal point are read with the precision of a float.
#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "core/text/Json.h"

namespace game::HttpJSON {

std::optional<Json> JsonDecode(std::string_view json);
std::optional<std::string> JsonEncode(const Json& json);  // nothing when a number is infinite or NaN

}  // namespace game::HttpJSON
