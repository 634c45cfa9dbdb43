// How the player's language writes numbers.
#pragma once
#include <string>
#include <string_view>

namespace game {

struct CultureInfo {
    std::string numberGroupSeparator = ",", numberDecimalSeparator = ".";
};

namespace Util {

const CultureInfo& CurrentCultureInfo();
void SetCultureInfoName(std::string_view cultureInfoName);  // "ko-KR"; empty for the device's own

}  // namespace Util
}  // namespace game
