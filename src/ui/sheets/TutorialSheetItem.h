// The base of sheet rows that a tutorial can point at:
//     struct ItemData : TutorialSheetItem {
//         std::int64_t count = 0;
//     };
// UISheet::FindTutorialItem finds them.
#pragma once
#include "core/ObjID.h"

namespace game {

struct TutorialSheetItem {
    ObjID _TutorialKey;  // the content that the row shows
    bool operator==(const TutorialSheetItem&) const = default;
};

}  // namespace game
