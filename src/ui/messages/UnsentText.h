// Before a popup or a window closes over a text that its player has written, and not sent, he is asked.
//     bool GUI_X::ConfirmToClose(const Button* pressed) {
//         return PopupDisplay::ConfirmToClose(pressed) && MayLose(*input, *this);
//     }
#pragma once
#include <functional>

namespace engine {
class Input;
}

namespace game {

class GUIDisplay;

void AskToLose(GUIDisplay& display, std::function<void()> then);  // as he agrees
bool MayLose(const engine::Input& text, GUIDisplay& popup);  // false: he is asked, and the popup closes once he agrees

}  // namespace game
