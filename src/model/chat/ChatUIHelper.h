// The player's place in the chat: the channel or room that he reads, and where his messages go.
#pragma once
#include <cstdint>
#include <string>
#include <string_view>

#include "core/TSingleton.h"
#include "events/UIEvents.h"
#include "model/chat/ChatContainer.h"

namespace game {
struct ChatRoomObj;

class ChatUIHelper final : public TSingleton<ChatUIHelper> {
public:
    static constexpr std::int64_t kRoomToCome = -1;  // the first message to a player makes the room

    ChatTab CurrTab() const { return m_currTab; }
    enum class SelectFirstRoom { No, Yes };
    void ChangeTab(ChatTab tab, SelectFirstRoom select = SelectFirstRoom::Yes);
    void ChangeTab(int tab);  // wraps around at both ends

    std::int64_t CurrRoomID = 0;    // 0: none
    std::int64_t TargetUserID = 0;  // the other player in kRoomToCome
    bool DidCallGetRoomInfo = false;

    Ptr<const ChatRoomObj> GetCurrentRoom() const;  // null in a channel
    ChatContainer::Chats GetChatList() const;
    Ptr<ChatObj> GetCurrentChat() const;  // the newest one; null without one
    std::string GetDefaultText() const;   // shown while there are no messages
    std::string GetBarTitle() const;
    bool NewChatAlarm(ChatTab tab) const;

    enum class Emoticons { Refused, Allowed };
    bool SendChat(std::string_view text, Emoticons emoticons);  // false: nothing was sent

    static ChatTab GetTab(EnumChatType channel);

private:
    friend TSingleton;
    ChatUIHelper() = default;

    ChatTab m_currTab = ChatTab::NORMAL;
};

}  // namespace game
