// Leads a player who lacks something to where it is to be had.
#pragma once
#include "ui/messages/MessageBox.h"

namespace game::Util {

// All windows close, and the shop or the bag opens. From there the way leads back to the last of `way`, and on to the
// first. A window that can't be made ends it all.
void GotoResourceRequirement(EnumResourcePoint lacking, const ObjID& requirement,
                             const std::vector<MessageBox::WayBack>& way);

// The shop for gold; for all else the items that hold it. `historyCount` windows lie on the way before the last one.
void OpenResourceSource(EnumResourcePoint lacking, const ObjID& requirement, int historyCount);

}  // namespace game::Util
