/*
 * Keeps the chat part of a bar up to date and turns touches on it into actions. BindChat connects
 * game events to the two refresh methods, which read the current tab and its messages from the
 * shared ChatUIHelper rather than keep a copy. Swipes and requests for a personal chat change that
 * shared state, and the popup opens on top of it. The one state kept here is m_wipe, which carries
 * the last movement from OnWiped to OnWipeEnded.
 */
#include "ui/main/BottomMenuBarBase.h"

#include "data/shown/EmojiProvider.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "model/User.h"
#include "model/chat/ChatBlockContainer.h"
#include "model/chat/ChatManager.h"
#include "model/chat/ChatRoomContainer.h"
#include "model/chat/ChatUIHelper.h"
#include "model/missions/MissionGuideManager.h"
#include "net/NetGame.h"
#include "ui/chat/GUI_ChatPopup.h"
#include "ui/controls/Controls.h"
#include "ui/messages/ToastMessage.h"
#include "ui/system/GUIScene.h"

namespace game {

void BottomMenuBarBase::BindChat() {
    using Me = BottomMenuBarBase;
    BindControlEvent(m_ChatUI->m_btnEnter, &Me::OnClickChat);
    BindSheetEvent(m_sheetThreeLineChat, eSheetEvent::ItemClicked, &Me::OnClickLine);
    // Covers the area around the lines; the blocks of the sheet register themselves in
    // OnInitialized.
    ListenToWipes(m_ChatUI.object());
    RefreshOn({ID::DATA_BASE_INFO_CHAT, ID::DATA_BASE_INFO_CHAT_PREV, ID::DATA_BASE_INFO_CHATROOM,
               ID::DATA_BASE_INFO_CHAT_BLOCK, ID::UI_CHAT_TAB_CHANGED},
              &Me::UpdateChatUI);
    ReceiveGameEvent(ID::DATA_BASE_INFO_GUILD, &Me::UpdateChatUI);
    RefreshOn({ID::REFRESH_NETWORK_STATE}, &Me::RefreshUI_ChatTabIcons);
    ReceiveGameEvent(&Me::OnPersonalChat);
}

void BottomMenuBarBase::RefreshUI_ChatTabIcons() {
    // Indexed by the current tab, so the order must follow the values of ChatTab.
    constexpr std::string_view kIcons[] = {"SPR_CHAT_NORMAL_ICON", "SPR_CHAT_GUILD_ICON", "SPR_CHAT_LANGUAGE_ICON",
                                           "SPR_CHAT_PERSONAL_ICON"};
    const ChatUIHelper& chat = ChatUIHelper::Instance();
    const auto current = static_cast<std::size_t>(chat.CurrTab());
    const bool isWeak = NetGame::Instance().IsWeakPingState();
    Show(m_ChatUI->m_netStateIcon, isWeak);
    Show(m_ChatUI->m_groupChatIcon, !isWeak);
    m_ChatUI->m_sprIcon->alpha = isWeak ? 1 / 255.f : 1;  // almost invisible, since a hidden icon gets no touches
    // The tab icons lie inside m_groupChatIcon, which is hidden now, so they can wait for the
    // refresh that REFRESH_NETWORK_STATE brings.
    if (isWeak) return;
    Util::SpriteTo(m_ChatUI->m_sprIcon, kIcons[current]);
    for (std::size_t tab = 0; tab < m_ChatUI->m_tabIcons.size(); ++tab) {
        auto& [icon, alarm] = m_ChatUI->m_tabIcons[tab];
        Show(icon, tab == current);
        // An empty name stands for no alarm, so a tab whose messages have been read loses its
        // effect here.
        alarm.Show(chat.NewChatAlarm(static_cast<ChatTab>(tab)) ? "FX_UI_MESSENGER_ALARM" : "");
        for (TextureWidget* const part : alarm.at->getAll<TextureWidget>(true)) part->color = icon->color;
    }
}

// Shows the newest lines, the last one at the bottom. Without any, the middle line tells what the tab is for.
void BottomMenuBarBase::RefreshUI_ChatLine() {
    constexpr std::size_t kLines = 3;
    const ChatUIHelper& helper = ChatUIHelper::Instance();
    // Until the room info has been requested, the personal tab takes an empty list, and so shows
    // the default text instead of messages.
    const bool isLoading = helper.CurrTab() == ChatTab::PERSONAL && !helper.DidCallGetRoomInfo;
    const auto chats = isLoading ? ChatContainer::Chats() : helper.GetChatList();
    std::vector<ItemData> rows(kLines);
    // The line number is the key by which ShowItems tells rows apart, so blank rows need one too.
    for (std::size_t i = 0; i < kLines; ++i) rows[i].line = static_cast<int>(i);
    if (chats.empty()) rows[1].chat = helper.GetDefaultText();
    // Counts back from the newest message. With five messages, numbers 4, 3 and 2 go to rows 2, 1
    // and 0; with two, numbers 1 and 0 go to rows 2 and 1, and row 0 stays blank.
    for (std::size_t i = 0; i < std::min(kLines, chats.size()); ++i) {
        const ChatObj& chat = *chats[chats.size() - 1 - i];
        ItemData& row = rows[kLines - 1 - i];
        row.chat = EmojiProvider::Instance().ReplaceEmoticon(chat.Message());
        row.name = chat.ToSingleLine();
        row.level = std::to_string(chat.SenderUserLevel);
    }
    m_sheetThreeLineChat->ShowItems<Block>(std::move(rows), &ItemData::line);
}

void BottomMenuBarBase::Block::OnInitialized() {
    // Passes swipes that begin on a line to the bar; a block outside such a bar simply gets no
    // swipes.
    if (auto* const bar = object().getAbove<BottomMenuBarBase>()) bar->ListenToWipes(object());
}
void BottomMenuBarBase::Block::OnUpdatedBlock(const ItemData& item) {
    m_lblText->text = item.chat;
    m_lblName->text = item.name;
    m_lblLevel->text = item.level;
    // Blank rows and the default text have no sender, so the level is hidden along with the name.
    Show(m_lblName, !item.name.empty());
    Show(m_lblLevel, !item.name.empty());
}

// Touches

void BottomMenuBarBase::ListenToWipes(SceneObject& area) {
    TouchEvents& touches = area.getOrAdd<TouchEvents>();
    touches.onDrag.add({this, &BottomMenuBarBase::OnWiped});
    touches.onDragEnd.add({this, &BottomMenuBarBase::OnWipeEnded});
}
void BottomMenuBarBase::OnWipeEnded() {
    constexpr float kWipe = 15;
    // Taken and reset at once, so that a swipe ignored below leaves nothing for the next one.
    const float wipe = std::exchange(m_wipe, 0);
    // A last movement of exactly 15 is still too small. While the popup is open, swipes on the bar
    // don't change the tab.
    if (std::abs(wipe) <= kWipe || GuiScene()->IsDisplayOpened<GUI_ChatPopup>()) return;
    ChatUIHelper& chat = ChatUIHelper::Instance();
    // A swipe to the right goes back: from tab 2, a movement of 20 leads to tab 1 and one of -20
    // to tab 3. On tab 0, a swipe to the right passes -1 to ChangeTab.
    chat.ChangeTab(static_cast<int>(chat.CurrTab()) + (wipe > 0 ? -1 : 1));
}
void BottomMenuBarBase::OnClickChat() {
    if (!GuiScene()->IsDisplayOpened<GUI_ChatPopup>()) Open<GUI_ChatPopup>();
}
void BottomMenuBarBase::OnClickLine() {  // a guide that waits for a touch of the button accepts this one
    OnClickChat();
    MissionGuideManager::InvokeCheckNextStep(m_ChatUI->m_btnEnter->object());
}

void BottomMenuBarBase::OnPersonalChat(const UI_OPEN_CHATPOPUP_PERSONAL& wanted) {
    const std::int64_t target = wanted.TargetUserID;
    // No target, or the player himself, is ignored without a message.
    if (target == 0 || target == User::UserID()) return;
    if (ChatManager::ChatBlockContainer().IsBlockUser(target)) {
        ToastMessage::Show(Util::Text("CHAT_INFO_TARGET_USER_BLOCKED"));
        return;
    }
    ChatUIHelper& chat = ChatUIHelper::Instance();
    if (const auto room = ChatManager::ChatRoomContainer().GetPersonalRoom(target)) {
        // The room is already chosen, so the tab change must not select the first one.
        chat.ChangeTab(ChatTab::PERSONAL, ChatUIHelper::SelectFirstRoom::No);
        Open<GUI_ChatPopup>({.roomID = room->RoomID()});
    } else {
        chat.ChangeTab(ChatTab::PERSONAL);
        chat.TargetUserID = target;
        // There is no room with this player yet: kRoomToCome holds its place, and the popup gets
        // the player's name instead of a room ID.
        chat.CurrRoomID = ChatUIHelper::kRoomToCome;
        Open<GUI_ChatPopup>({.newRoomWith = wanted.TargetUserName});
    }
    UpdateChatUI();
}

}  // namespace game
