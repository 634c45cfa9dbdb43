// The chat: its messages, rooms and blocked players, and what the player hasn't read.
//     ChatManager::ChatRoomContainer().GetAllRoom()
//     ChatManager::ChatContainer().GetCurrentChatList(EnumChatType::Chat_GUILD)
#pragma once
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <string>

#include "core/Ptr.h"
#include "core/TSingleton.h"
#include "core/containers/HashSet.h"
#include "model/chat/ChatContainer.h"

namespace game {
class ChatBlockContainer;
class ChatRoomContainer;

class ChatManager final : public TSingleton<ChatManager> {
public:
    static game::ChatContainer& ChatContainer();
    static game::ChatRoomContainer& ChatRoomContainer();
    static game::ChatBlockContainer& ChatBlockContainer();
    void Reset();  // forgets everything, since another player may log in

    void AddNewChat(const ChatObj& chat, ChatEvent event);
    void RemoveNewChat(std::int64_t roomID) { m_newInRoom.erase(roomID); }
    void ClearNewChatInfo(EnumChatType channel) { m_newInChannel.erase(channel); }
    bool ExistNewChat(EnumChatType channel) const;  // in the guild's channel, or in any room of that type

    // Rooms that the player has asked to leave. The server sends the same answer when he is kicked.
    void ReserveLeaveRoom(std::int64_t roomID) { m_leaving.insert(roomID); }
    bool TakeReservedLeave(std::int64_t roomID) { return m_leaving.erase(roomID) > 0; }

    // The first message to another player, until the server answers with the id of the room that it has created for it.
    struct FirstMessage {
        std::int64_t TargetUserID = 0;
        std::string Text, Param;
        eChatSystemType Type{};
        std::function<void(std::int64_t roomID)> OnRecved;
    };
    FirstMessage SentFirstMessage;

private:
    friend TSingleton;
    ChatManager();
    ~ChatManager() override;

    game::ChatContainer m_chats;
    Ptr<game::ChatRoomContainer> m_rooms;
    Ptr<game::ChatBlockContainer> m_blocked;
    std::map<EnumChatType, std::int64_t> m_newInChannel;  // when the newest unread message was sent
    std::map<std::int64_t, std::int64_t> m_newInRoom;
    HashSet<std::int64_t> m_leaving;
};

}  // namespace game
