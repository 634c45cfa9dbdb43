// Speaks to the player, for what knows no windows. ToastMessage and MessageBox (ui/messages/) answer, and can more.
//     PlayerMessage::Toast(Util::Text("COMMON_ERROR_NOT_ENOUGH_ITEM"));
//     PlayerMessage::Ask(title, text, PlayerMessage::Buttons::YesNo, [](bool yes) { … });
#pragma once
#include <functional>
#include <string>

namespace game::PlayerMessage {

void Toast(const std::string& text);  // goes by itself; an empty one isn't shown

// A box, which waits until he has read it.
void Notice(const std::string& title, const std::string& text, const std::string& button = {});
void Notice(const std::string& title, const std::string& text, const std::string& button, std::function<void()> then);
void NoticeAndRestart(const std::string& text);

// `then` hears of any answer. It is a no, too, when he touches beside the box.
enum class Buttons { YesNo, OkCancel };
void Ask(const std::string& title, const std::string& text, Buttons buttons, std::function<void(bool yes)> then);
void Ask(const std::string& title, const std::string& text, const std::string& yes, const std::string& no,
         std::function<void(bool yes)> then);
// The same, but only a button answers, and the latest such question takes the place of the one before.
int Insist(const std::string& title, const std::string& text, const std::string& yes, const std::string& no,
           std::function<void(bool yes)> then);
void Withdraw(int question);  // it has answered itself

}  // namespace game::PlayerMessage
