// The cities of the field as players call them: "Capital Roma", or what kind of city it is.
#pragma once
#include <string>

namespace game {
struct IQDTCity;

namespace Util {
std::string TextCityGrade(const IQDTCity& city);
std::string TextCityGradeName(const IQDTCity& city);
}  // namespace Util
}  // namespace game
