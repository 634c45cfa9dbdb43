// The chat's line below full windows and battles, as the phone has room for it.
#pragma once

namespace game::Util {

void OpenChattingBar();  // none on some phones
void CloseChattingBar();

}  // namespace game::Util
