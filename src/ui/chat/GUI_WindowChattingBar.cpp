/*
 * Fills the level, name and text labels from the current line of ChatUIHelper, or shows its
 * default text if there is no line.
 */
#include "ui/chat/GUI_WindowChattingBar.h"

#include "data/shown/EmojiProvider.h"
#include "engine/Named.h"
#include "model/chat/ChatUIHelper.h"
#include "ui/controls/Controls.h"

namespace game {

void GUI_WindowChattingBar::OnBuilt() {
    Draws(&GUI_WindowChattingBar::UpdateChatUI);
    BindChat();
}
void GUI_WindowChattingBar::RefreshUI_ChatLine() {
    const ChatUIHelper& place = ChatUIHelper::Instance();
    // On the personal tab, a line counts as absent until DidCallGetRoomInfo is set.
    const bool isLoading = place.CurrTab() == ChatTab::PERSONAL && !place.DidCallGetRoomInfo;
    const auto newest = isLoading ? nullptr : place.GetCurrentChat();
    // Also false without a line, which keeps the access to SenderUserLevel below from following a
    // null pointer.
    const bool isOfPlayer = newest && !newest->IsSystemChat();
    Show(m_lblLevel, isOfPlayer);
    if (isOfPlayer) m_lblLevel->text = std::to_string(newest->SenderUserLevel);
    m_lblName->text = newest ? newest->ToSingleLine() : "";
    Show(m_lblName, !m_lblName->text.empty());
    m_lblText->text = newest ? EmojiProvider::Instance().ReplaceEmoticon(newest->Message()) : place.GetDefaultText();
}

static const Named<GUI_WindowChattingBar> s_named;

}  // namespace game
