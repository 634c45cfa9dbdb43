// Shows messages and questions to the player, for code that doesn't know the windows. ToastMessage and MessageBox
// (ui/messages/) implement it, and can do more.
//     PlayerMessage::Toast(Util::Text("COMMON_ERROR_NOT_ENOUGH_ITEM"));
//     PlayerMessage::Ask(title, text, PlayerMessage::Buttons::YesNo, [](bool yes) { … });
#pragma once
#include <functional>
#include <string>

namespace game::PlayerMessage {

void Toast(const std::string& text);  // disappears by itself; an empty text isn't shown

// A box that stays until the player closes it.
void Notice(const std::string& title, const std::string& text, const std::string& button = {});
void Notice(const std::string& title, const std::string& text, const std::string& button, std::function<void()> then);
void NoticeAndRestart(const std::string& text);

// `then` is called with the player's answer. A touch beside the box counts as no. Returns a number for `Withdraw`.
enum class Buttons { YesNo, OkCancel };
int Ask(const std::string& title, const std::string& text, Buttons buttons, std::function<void(bool yes)> then);
void Ask(const std::string& title, const std::string& text, const std::string& yes, const std::string& no,
         std::function<void(bool yes)> then);
// The same, but only the buttons answer. Returns the question's number.
int Insist(const std::string& title, const std::string& text, const std::string& yes, const std::string& no,
           std::function<void(bool yes)> then);
void Withdraw(int question);  // for a question that needs no answer any more

}  // namespace game::PlayerMessage
