// A box for long texts. If it has two buttons, the first one answers RESULT_OK. Other buttons give no answer.
#pragma once
#include "ui/messages/MessageBoxDisplay.h"

namespace game {

class GUI_StandardScrollMsgbox final : public MessageBoxDisplay {
protected:
    int ButtonCount() const override;
    int AnswerOf(int buttonNo) const override;
};

}  // namespace game
