/*
 * Puts a yes-or-no question between the wish to close a display and the loss of its text; the
 * action that loses the text runs from the answer's callback.
 */
#include "ui/messages/UnsentText.h"

#include "data/shown/LocalizedText.h"
#include "ui/messages/MessageBox.h"
#include "ui/system/GUIDisplay.h"

namespace game {

void AskToLose(GUIDisplay& display, std::function<void()> then) {
    const auto answered = [then = std::move(then)](const MessageBox::Feedback& answer) {
        if (answer.Yes()) then();
    };
    display.RemoveOnClose(MessageBox::Show(
        Util::Text("COMMON_UI_TITLE_NOTICE"), Util::Text("COMMON_POPUP_OPINION_SEND_DESC_06"), {display, answered},
        {Util::Text("UI_COMMON_CONFIRM_CHECK"), Util::Text("UI_COMMON_CONFIRM_CANCEL")}));
}
bool MayLose(const Input& text, GUIDisplay& popup) {
    if (text.value->empty()) return true;
    AskToLose(popup, [&popup] { popup.Close(); });
    // The question is still open at this point, so closing is refused for now.
    return false;
}

}  // namespace game
