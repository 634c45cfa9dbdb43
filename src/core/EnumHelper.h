// Choices among the members of an enum.
#pragma once
#include <vector>

#include "core/EnumsFwd.h"

namespace game::EnumHelper {

const std::vector<EnumResourcePoint>& EnumResourcePoints();  // every kind of points there is, without the marks

}  // namespace game::EnumHelper
