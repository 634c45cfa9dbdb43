// The base of those rows of a sheet that a tutorial can point at:
//     struct ItemData : TutorialSheetItem {
//         std::int64_t count = 0;
//     };
// UISheet::FindTutorialItem finds them.
#pragma once
#include "core/ObjID.h"

namespace game {

struct TutorialSheetItem {
    ObjID _TutorialKey;  // what the row shows
    bool operator==(const TutorialSheetItem&) const = default;
};

}  // namespace game
