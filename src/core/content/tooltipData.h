// What the tooltip of a reward shows.
#pragma once
#include <string>
#include <vector>

#include "core/Enums.h"
#include "core/ObjID.h"

namespace game::Util {

struct tooltipData {
    std::string szTitle, szDesc, szInfo;
    eRewardPreviewType ePreviewType = eRewardPreviewType::Tooltip;
    std::vector<ObjID> pRewardList;

    bool isTitleORDescisEmpty() const { return szTitle.empty() && szDesc.empty(); }  // then there is nothing to show
};

}  // namespace game::Util
