// Names of cities on the field map: the grade with the city's name, such as "Capital Roma", or the grade alone.
#pragma once
#include <string>

namespace game {
struct IQDTCity;

namespace Util {
std::string TextCityGrade(const IQDTCity& city);
std::string TextCityGradeName(const IQDTCity& city);
}  // namespace Util
}  // namespace game
