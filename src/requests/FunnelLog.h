// Tells the server how far players get in their first hours. CLIENT_ZQ_FUNNEL_INFO lists the steps; each is sent once.
//     Util::SendFunnelLog(ObjID(EnumCategory::Building, kind, level));
#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "core/ObjID.h"

namespace game::Util {

// Sends the first step that `condition` completes and that hasn't been sent yet.
void SendFunnelLog(const ObjID& condition, std::vector<std::int64_t> param = {},
                   const std::vector<std::string>& desc = {});
// Sends the step with this id.
void SendFunnelLog(std::int64_t logID, std::vector<std::int64_t> param = {}, const std::vector<std::string>& desc = {});

}  // namespace game::Util
