#include "ui/messages/UnsentText.h"

#include "data/shown/LocalizedText.h"
#include "ui/messages/MessageBox.h"
#include "ui/system/GUIDisplay.h"

namespace game {

bool MayLose(const Input& text, GUIDisplay& popup) {
    if (text.value->empty()) return true;
    const auto answered = [&popup](const MessageBox::Feedback& answer) {
        if (answer.Yes()) popup.Close();
    };
    MessageBox::Show(Util::Text("COMMON_UI_TITLE_NOTICE"), Util::Text("COMMON_POPUP_OPINION_SEND_DESC_06"),
                     {popup, answered},
                     {Util::Text("UI_COMMON_CONFIRM_CHECK"), Util::Text("UI_COMMON_CONFIRM_CANCEL")});
    return false;
}

}  // namespace game
