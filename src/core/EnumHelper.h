// Lists of selected enum members.
#pragma once
#include <vector>

#include "core/EnumsFwd.h"

namespace game::EnumHelper {

const std::vector<EnumResourcePoint>& EnumResourcePoints();  // all kinds of points, without NonePoint and MAX

}  // namespace game::EnumHelper
