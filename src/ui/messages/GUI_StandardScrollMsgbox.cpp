/*
 * Takes the number of buttons from the message's style, where Ok and Cancel mean one and other
 * styles two; a lone button therefore answers RESULT_NONE, even under Ok.
 */
#include "ui/messages/GUI_StandardScrollMsgbox.h"

#include "engine/Named.h"

namespace game {

int GUI_StandardScrollMsgbox::ButtonCount() const {
    return Message().style == MessageBox::Ok || Message().style == MessageBox::Cancel ? 1 : 2;
}
int GUI_StandardScrollMsgbox::AnswerOf(int buttonNo) const {
    return ButtonCount() == 2 && buttonNo == 1 ? MessageBoxDefine::RESULT_OK : MessageBoxDefine::RESULT_NONE;
}

static const Named<GUI_StandardScrollMsgbox> s_named;

}  // namespace game
