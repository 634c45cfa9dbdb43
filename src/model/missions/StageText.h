// What a stage of an explore battle is called, and what earns its stars.
//     lblStage->text = Util::StageTitle(stageKind);
#pragma once
#include <string>

#include "core/ObjID.h"

namespace game::Util {

std::string StageTitle(std::int64_t stageKind);  // "1-3 The old harbour"; empty for an unknown one
std::string ClearConditionText(const ObjID& condition);
std::string ClearConditions(std::int64_t stageKind);  // what earns each star, line by line

}  // namespace game::Util
