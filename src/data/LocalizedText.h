// From a text key to what the player reads. A key without a text shows as itself.
//     Util::Text("UI_COMMON_NOTICE")
//     Util::TextFormat("GUILD_UI_MEMBERS", count, most)
#pragma once
#include <string>
#include <string_view>

#include "core/Format.h"

namespace game::Util {

std::string Text(std::string_view textKey);

template <class... Args>
std::string TextFormat(std::string_view formattedTextKey, const Args&... args) {  // empty when its places don't fit
    const auto text = Format(Text(formattedTextKey), args...);
    return text ? *text : std::string();
}

}  // namespace game::Util
