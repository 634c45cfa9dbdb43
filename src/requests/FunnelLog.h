// Tells the server how far players come in their first hours, each step once. CLIENT_ZQ_FUNNEL_INFO lists the steps.
//     Util::SendFunnelLog(ObjID(EnumCategory::Building, kind, level));
#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "core/ObjID.h"

namespace game::Util {

// What has just happened: the first step that it completes and that hasn't been told.
void SendFunnelLog(const ObjID& condition, std::vector<std::int64_t> param = {},
                   const std::vector<std::string>& desc = {});
// A step by its own id.
void SendFunnelLog(std::int64_t logID, std::vector<std::int64_t> param = {}, const std::vector<std::string>& desc = {});

}  // namespace game::Util
