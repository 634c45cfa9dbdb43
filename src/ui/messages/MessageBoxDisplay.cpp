/*
 * Puts a message into the widgets of a box and turns presses into answers. OpenByManager stores
 * the message before it opens the window, because ShowMessage and ButtonCount read it from there.
 * Answers go to MessageBox::NotifyFromGUI, which takes the message off the list.
 */
#include "ui/messages/MessageBoxDisplay.h"

#include <algorithm>

namespace game {

void MessageBoxDisplay::OnBuilt() {
    using Me = MessageBoxDisplay;
    Draws(&Me::ShowMessage);
    for (int i = 0; i < static_cast<int>(btnResults.size()); ++i) {
        // Numbered from 1, since 0 means no answer.
        BindControlEvent(btnResults[static_cast<std::size_t>(i)].button, &Me::OnClickResult, i + 1);
    }
}

void MessageBoxDisplay::OpenByManager(const MessageBox::Setting& message) {
    m_message = message;
    Open();
}

int MessageBoxDisplay::ButtonCount() const {
    struct Layout {
        std::string_view guiID;
        int buttons;
    };
    constexpr Layout kLayouts[] = {
        {MessageBox::GUIID_1BUTTON, 1},           {MessageBox::GUIID_2BUTTON, 2},  {MessageBox::GUIID_3BUTTON, 3},
        {MessageBox::GUIID_2BUTTON_ICONCOUNT, 2}, {MessageBox::GUIID_ICONLIST, 1}, {MessageBox::GUIID_CHECKBOX, 1},
        {MessageBox::GUIID_CHECKBOX_2BUTTON, 2},
    };
    const auto* layout = std::ranges::find(kLayouts, std::string_view(m_message.guiID), &Layout::guiID);
    // An id that isn't listed, such as GUIID_SCROLL_MESSAGE, has no buttons unless a derived class
    // overrides this.
    return layout == std::end(kLayouts) ? 0 : layout->buttons;
}

void MessageBoxDisplay::ShowMessage() {
    lblTitle->text = m_message.title;
    lblContent->text = m_message.message;
    const auto& titles = m_message.buttonTitles;
    for (std::size_t i = 0; i < btnResults.size(); ++i) {
        btnResults.objectAt(i).setActive(static_cast<int>(i) < ButtonCount());
        btnResults[i].lblTitle->text = i < titles.size() ? titles[i] : "";
    }
}

void MessageBoxDisplay::OnClickResult(int buttonNo) {
    MessageBox::NotifyFromGUI(AnswerOf(buttonNo), false);
}
bool MessageBoxDisplay::ConfirmToClose(const Button* pressed) {
    if (const int answer = AnswerOfEscape()) MessageBox::NotifyFromGUI(answer, !pressed);
    // Even after an answer the box doesn't close itself: MessageBox::UpdateMessages closes it or
    // reuses it for the next message.
    return false;
}

}  // namespace game
