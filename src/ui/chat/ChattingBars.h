// The chat bar below full windows and battles, in a size for which the phone has room.
#pragma once

namespace game::Util {

void OpenChattingBar();  // does nothing on some phones
void CloseChattingBar();

}  // namespace game::Util
