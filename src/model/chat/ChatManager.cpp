/*
 * Owns the stores of messages, rooms and blocked players, and works out what is unread.
 * ChatContainer passes each newly stored message to AddNewChat, which notes the time of the newest
 * unread one for its channel or room, and raises the room's counter. ExistNewChat answers from
 * those times for the guild, and from the counters for rooms.
 */
#include "model/chat/ChatManager.h"

#include <algorithm>

#include "model/chat/ChatBlockContainer.h"
#include "model/chat/ChatRoomContainer.h"
#include "model/chat/ChatUIHelper.h"

namespace game {

// The namespace is needed because, inside the class, these names mean its static methods.
ChatManager::ChatManager() : m_rooms(game::ChatRoomContainer::New()), m_blocked(game::ChatBlockContainer::New()) {}
ChatManager::~ChatManager() = default;

game::ChatContainer& ChatManager::ChatContainer() {
    return Instance().m_chats;
}
game::ChatRoomContainer& ChatManager::ChatRoomContainer() {
    return *Instance().m_rooms;
}
game::ChatBlockContainer& ChatManager::ChatBlockContainer() {
    return *Instance().m_blocked;
}

void ChatManager::Reset() {
    m_rooms->Clear(eFollowProcess::No);  // the rooms stay pinned
    m_chats.Clear();
    m_blocked->Clear();
    m_newInChannel.clear();
    m_newInRoom.clear();
    m_leaving.clear();
    SentFirstMessage = {};
    // With an old room ID left here, IsReading could take new messages in that room for read.
    ChatUIHelper::Instance().CurrRoomID = 0;
}

static bool IsReading(const ChatObj& chat) {
    const ChatUIHelper& window = ChatUIHelper::Instance();
    // A RoomID of 0 marks a channel message. Without the first check it would match a window that
    // has no room open.
    if (window.CurrTab() == ChatTab::PERSONAL) return chat.RoomID != 0 && window.CurrRoomID == chat.RoomID;
    return window.CurrTab() == ChatTab::GUILD && chat.Type == EnumChatType::Chat_GUILD;
}

// A page of older messages makes no room or channel look new. But once a room or channel has a new message, all later
// messages in it count, too, however they come.
void ChatManager::AddNewChat(const ChatObj& chat, ChatEvent event) {
    if (chat.IsMyChatting() || IsReading(chat)) return;
    const auto mark = [&](auto& newest, const auto& key) {
        const auto known = newest.find(key);
        // With 100 noted, a message sent at 90 doesn't count; one sent at 100 or later does, and
        // becomes the newest.
        const bool counts = known == newest.end() ? event == ChatEvent::Yes : known->second <= chat.SendTime;
        if (counts) newest[key] = chat.SendTime;
        return counts;
    };
    if (m_blocked->IsBlockUser(chat.SenderUserID)) return;
    if (chat.RoomID == 0) {
        mark(m_newInChannel, chat.Type);
        return;
    }
    const auto room = m_rooms->GetRoom(chat.RoomID);
    // The call to mark comes first because it also notes the time, even for an unknown room. With
    // LastReadID 40, message 40 leaves the counter alone and 41 raises it.
    if (!mark(m_newInRoom, chat.RoomID) || !room || chat.ChatID <= room->LastReadID) return;
    m_rooms->ModifyRoom(chat.RoomID, [](ChatRoomObj& changed) { ++changed.NewChatCount; });
}
bool ChatManager::ExistNewChat(EnumChatType channel) const {
    if (channel == EnumChatType::Chat_GUILD) return m_newInChannel.contains(channel);
    return std::ranges::any_of(m_rooms->GetAllRoom(),
                               [&](const auto& room) { return room->ChatType() == channel && room->NewChatCount > 0; });
}

}  // namespace game
