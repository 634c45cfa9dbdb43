// The pages of the web to which the sample data lead: a phone shows them.
#pragma once
#include <string_view>

#include "core/text/Json.h"

namespace peer {

game::Json::Object PageAt(std::string_view address, int language);  // its title and text; nothing: there is none

}  // namespace peer
