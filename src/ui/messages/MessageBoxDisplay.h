// The base class of the message boxes. A box shows the message that MessageBox hands it, with as many buttons as the
// box's id asks for, and reports which one was pressed. MessageBox then closes the box or hands it the next message.
#pragma once
#include "ui/buttons/UIButtonEx.h"
#include "ui/messages/MessageBox.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class MessageBoxDisplay : public PopupDisplay {
public:
    struct ResultButton {
        Bound<UIButtonEx> button{""};
        Bound<Label> lblTitle{"lblTitle"};
        Bound<Sprite> sprItem{"sprItem"};
        Bound<Label> lblCount{"lblCount"};
    };
    Bound<Label> lblTitle{"lblTitle"}, lblContent{"lblContent"};
    BoundGroups<ResultButton> btnResults{"btnResult", 3};

    int DisplayLayerID() const override { return SystemGUIManager::Lowest; }
    virtual void OpenByManager(const MessageBox::Setting& message);
    const MessageBox::Setting& Message() const { return m_message; }

protected:
    const std::type_info& GuiManagerType() const override { return typeid(SystemGUIManager); }
    template <class Option>
    const Option* StyleParameter() const {  // null if the message has none
        return m_message.customStyleParameter.As<Option>();
    }
    virtual int ButtonCount() const;
    virtual int AnswerOf(int buttonNo) const { return buttonNo; }                   // 0: gives no answer
    virtual int AnswerOfEscape() const { return MessageBoxDefine::RESULT_CANCEL; }  // 0: Escape doesn't close the box
    virtual void OnClickResult(int buttonNo);
    virtual void ShowMessage();

    void OnBuilt() override;
    bool ConfirmToClose(const Button* pressed) override;

private:
    MessageBox::Setting m_message;
};

}  // namespace game
