// Leads a player who lacks a resource to where it can be got.
#pragma once
#include "ui/messages/MessageBox.h"

namespace game::Util {

// Closes all windows and opens the shop or the bag. Going back from there reopens the windows of `way`, the last one
// first. If one of them can't be made, neither shop nor bag opens. While there is no shop, all windows stay open.
void GotoResourceRequirement(EnumResourcePoint lacking, const ObjID& requirement,
                             const std::vector<MessageBox::WayBack>& way);

// Opens the shop for gold, or the items that hold another resource. `historyCount`: how many windows going back reopens
// besides the last one.
void OpenResourceSource(EnumResourcePoint lacking, const ObjID& requirement, int historyCount);

}  // namespace game::Util
