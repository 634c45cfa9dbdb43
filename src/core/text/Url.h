// Splits web addresses.
#pragma once
#include <string_view>

namespace game::Util {

inline std::string_view GetURLPath(std::string_view url) {  // up to and including the last "/"
    return url.substr(0, url.rfind('/') + 1);
}
inline std::string_view GetURLFileName(std::string_view url) {  // after the last "/"
    return url.substr(url.rfind('/') + 1);
}

}  // namespace game::Util
