#pragma once
#include <map>
#include <string>
#include <vector>

#include "core/ObjID.h"
#include "core/Param.h"
namespace game {
std::map<std::string, Param> WindowParams(const std::vector<ObjID>& rewards);  // by window name
}  // namespace game
