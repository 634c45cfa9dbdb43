// A box for long texts. Only the confirming of two buttons is an answer: 1.
#pragma once
#include "ui/messages/MessageBoxDisplay.h"

namespace game {

class GUI_StandardScrollMsgbox final : public MessageBoxDisplay {
protected:
    int ButtonCount() const override;
    int AnswerOf(int buttonNo) const override;
};

}  // namespace game
