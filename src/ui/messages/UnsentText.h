// Before a popup closes over a text that its player has written, and not sent, he is asked.
//     bool GUI_X::ConfirmToClose(const Button* pressed) {
//         return PopupDisplay::ConfirmToClose(pressed) && MayLose(*input, *this);
//     }
#pragma once

namespace engine {
class Input;
}

namespace game {

class GUIDisplay;

bool MayLose(const engine::Input& text, GUIDisplay& popup);  // false: he is asked, and the popup closes once he agrees

}  // namespace game
