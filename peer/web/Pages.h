// The web pages that the sample data link to, for a phone to show.
#pragma once
#include <string_view>

#include "core/text/Json.h"

namespace peer {

game::Json::Object PageAt(std::string_view address, int language);  // title and text; empty: there is no such page

}  // namespace peer
