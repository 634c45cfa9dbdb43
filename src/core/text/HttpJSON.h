// A JSON reader for texts that core/text/Json.h refuses: commas may be missing or too many, and what follows the first
// value is passed over. Its writer makes plain ASCII. Numbers with a point have the precision of a float.
#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "core/text/Json.h"

namespace game::HttpJSON {

std::optional<Json> JsonDecode(std::string_view json);
std::optional<std::string> JsonEncode(const Json& json);  // nothing for a number that JSON can't hold

}  // namespace game::HttpJSON
