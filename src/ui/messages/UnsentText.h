// Asks the player before a popup or window closes with a text that he has written but not sent.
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

void AskToLose(GUIDisplay& display, std::function<void()> then);  // runs `then` if the player agrees
bool MayLose(const engine::Input& text, GUIDisplay& popup);       // false: asks first; on yes the popup closes

}  // namespace game
