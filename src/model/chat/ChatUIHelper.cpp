/*
 * Holds which tab and room the player has open, and derives from them what the chat window shows
 * and where a message is sent. Server, guild and language tabs map straight to a channel; the
 * personal tab depends on CurrRoomID as well, and on TargetUserID while the room does not exist
 * yet. The window must therefore set these fields before it asks for the list or title or sends.
 * Changes are announced by events, raised after the state has been updated.
 */
#include "model/chat/ChatUIHelper.h"

#include "core/PlayerMessage.h"
#include "core/events/Raise.h"
#include "core/text/Json.h"
#include "data/local/LocalData.h"
#include "data/shown/EmojiProvider.h"
#include "data/shown/LocalizedText.h"
#include "model/User.h"
#include "model/chat/ChatBlockContainer.h"
#include "model/chat/ChatManager.h"
#include "model/chat/ChatRoomContainer.h"
#include "model/guild/GuildRelations.h"
#include "requests/Chat.h"
#include "ui/debug/DebugTools.h"

namespace game {

void ChatUIHelper::ChangeTab(ChatTab tab, SelectFirstRoom select) {
    // Choosing the open tab again raises no event, so the value of select has no effect then.
    if (tab == m_currTab) return;
    m_currTab = tab;
    // The new tab is already stored here, so listeners of the events below read the new one from
    // CurrTab().
    if (tab == ChatTab::GUILD) ChatManager::Instance().ClearNewChatInfo(EnumChatType::Chat_GUILD);
    LocalData::ChatTabIdx = static_cast<int>(tab);
    Raise(UI_CHAT_TAB_CHANGED{tab, select == SelectFirstRoom::Yes});
}
void ChatUIHelper::ChangeTab(int tab) {
    constexpr int kLast = static_cast<int>(ChatTab::PERSONAL);
    // With kLast as the index of PERSONAL, -1 gives PERSONAL and kLast + 1 gives NORMAL. This is
    // not a modulo: a larger overshoot, such as kLast + 3, also gives NORMAL.
    ChangeTab(tab < 0 ? ChatTab::PERSONAL : tab > kLast ? ChatTab::NORMAL : static_cast<ChatTab>(tab));
}

ChatTab ChatUIHelper::GetTab(EnumChatType channel) {
    switch (channel) {
        case EnumChatType::Chat_SERVER:
            return ChatTab::NORMAL;
        case EnumChatType::Chat_GUILD:
            return ChatTab::GUILD;
        case EnumChatType::Chat_PERSONAL:
        case EnumChatType::Chat_GROUP:
            // Personal and group rooms share one tab, so the channel cannot be recovered from the
            // tab alone.
            return ChatTab::PERSONAL;
        case EnumChatType::Chat_GLOBAL:
            return ChatTab::LANGUAGE;
        default:
            return ChatTab::END;
    }
}

Ptr<const ChatRoomObj> ChatUIHelper::GetCurrentRoom() const {
    // Null in the personal tab too when the container has no such room, for example after it was
    // removed. Callers must check the result.
    return m_currTab == ChatTab::PERSONAL ? ChatManager::ChatRoomContainer().GetRoom(CurrRoomID) : nullptr;
}
ChatContainer::Chats ChatUIHelper::GetChatList() const {
    const ChatContainer& chats = ChatManager::ChatContainer();
    switch (m_currTab) {
        case ChatTab::NORMAL:
            return chats.GetCurrentChatList(EnumChatType::Chat_SERVER);
        case ChatTab::GUILD:
            return chats.GetCurrentChatList(EnumChatType::Chat_GUILD);
        case ChatTab::LANGUAGE:
            return chats.GetCurrentChatList(EnumChatType::Chat_GLOBAL);
        default:
            // The room is looked up first, so messages are not listed for a room that has
            // disappeared while CurrRoomID still names it.
            return GetCurrentRoom() ? chats.GetRoomChatList(CurrRoomID) : ChatContainer::Chats();
    }
}
Ptr<ChatObj> ChatUIHelper::GetCurrentChat() const {
    const auto chats = GetChatList();
    return chats.empty() ? nullptr : chats.back();
}

std::string ChatUIHelper::GetDefaultText() const {
    switch (m_currTab) {
        case ChatTab::NORMAL:
            return Util::Text("CHAT_MESSAGE_SERVER_CHAT_SUGGESTION");
        case ChatTab::GUILD:
            return Util::Text(User::GuildDBID() != 0 ? "CHAT_MESSAGE_GUILD_CHAT_SUGGESTION"
                                                     : "CHAT_MESSAGE_GUILD_SUGGESTION");
        case ChatTab::LANGUAGE:
            return Util::Text("CHAT_MESSAGE_LANGUAGE_CHAT_SUGGESTION");
        case ChatTab::PERSONAL:
            return Util::Text("CHAT_MESSAGE_PRIVATE_CHAT_CHECK");
        default:
            return {};
    }
}
std::string ChatUIHelper::GetBarTitle() const {
    switch (m_currTab) {
        case ChatTab::NORMAL:
            return Util::Text("CHAT_MESSAGE_SERVER_CHAT_SUGGESTION");
        case ChatTab::GUILD:
            return Util::Text("CHAT_MESSAGE_GUILD_CHAT_SUGGESTION_1");
        case ChatTab::LANGUAGE:
            return Util::Text("CHAT_MESSAGE_LANGUAGE_CHAT_SUGGESTION_1");
        default: {
            const auto room = GetCurrentRoom();
            return room ? room->GetTitleBar() : "";
        }
    }
}
bool ChatUIHelper::NewChatAlarm(ChatTab tab) const {
    const ChatManager& chat = ChatManager::Instance();
    if (tab == ChatTab::GUILD) return chat.ExistNewChat(EnumChatType::Chat_GUILD);
    return tab == ChatTab::PERSONAL &&
           (chat.ExistNewChat(EnumChatType::Chat_PERSONAL) || chat.ExistNewChat(EnumChatType::Chat_GROUP));
}

static std::string WhoWrites() {
    // The nickname is left out of the JSON altogether when the player has no guild or no nickname
    // there; the result is then an empty object, not an object with an empty name.
    const std::string nick = User::GuildDBID() != 0 ? GuildRelations::MyGuildNick() : "";
    return Json(nick.empty() ? Json::Object() : Json::Object{{"GuildNickName", nick}}).Write();
}
static bool SendToPlayer(std::string_view text, std::int64_t roomID, std::int64_t target,
                         const std::function<void(std::int64_t)>& onRecved) {
    // The block list is checked before the request, so a blocked partner costs no traffic. The
    // toast tells the player why, and false tells the caller that the text was not sent.
    if (ChatManager::ChatBlockContainer().IsBlockUser(target)) {
        PlayerMessage::Toast(Util::Text("CHAT_INFO_TARGET_USER_BLOCKED"));
        return false;
    }
    return SendHandle::SendChatToPersonal(text, WhoWrites(), eChatSystemType::CHATTYPE_PERSONAL, roomID, target,
                                          onRecved);
}

bool ChatUIHelper::SendChat(std::string_view text, Emoticons emoticons) {
    using enum eChatSystemType;
    // The debug tools hear the text before the checks below. When they take it, the result is true
    // although no chat request was made, so that the caller treats the text as handled.
    if (DebugTools::HearChat(text)) return true;
    if (text.empty() || (emoticons == Emoticons::Refused && EmojiProvider::IsEmoticon(text))) return false;
    switch (m_currTab) {
        case ChatTab::NORMAL:
            // A leading slash matters in the server channel alone: the text goes out with the
            // system type and without the writer's data. In the other tabs the same text is sent
            // as an ordinary message.
            if (text.starts_with('/')) return SendHandle::SendChatToAll(text, "", CHATTYPE_SYSTEM);
            return SendHandle::SendChatToAll(text, WhoWrites(), CHATTYPE_SERVER);
        case ChatTab::GUILD:
            return SendHandle::SendChatToGuild(text, WhoWrites(), CHATTYPE_GUILD);
        case ChatTab::LANGUAGE:
            return SendHandle::SendChatToGlobal(text, WhoWrites(), CHATTYPE_GLOBAL);
        default:
            break;
    }
    if (const auto room = GetCurrentRoom()) {
        if (!room->IsPersonal()) return SendHandle::SendChatToGroup(text, WhoWrites(), CHATTYPE_GROUP, CurrRoomID);
        // The room exists, so its ID is known and no callback is needed to learn it.
        return SendToPlayer(text, CurrRoomID, room->GetPersonalChatTargetUID(), {});
    }
    // When the chosen room is gone, nothing is sent, because TargetUserID may be a player of another room.
    if (m_currTab != ChatTab::PERSONAL || CurrRoomID != kRoomToCome) return false;
    // Room ID 0 goes with the target when there is no room yet, and the answer brings the ID of
    // the room. The target is captured by value to recognise a late answer: if the player writes
    // to 5 and then opens a new chat with 8, the answer for 5 finds TargetUserID 8 and leaves the
    // window alone.
    return SendToPlayer(text, 0, TargetUserID, [target = TargetUserID](std::int64_t roomID) {
        ChatUIHelper& window = Instance();
        if (window.CurrRoomID != kRoomToCome || window.TargetUserID != target) return;  // the player has moved on
        // Replacing kRoomToCome before the event lets listeners find the new room through
        // CurrRoomID, and sends the next message into this room.
        window.CurrRoomID = roomID;
        Raise(UI_CHATROOM_CREATED{roomID});
    });
}

}  // namespace game
