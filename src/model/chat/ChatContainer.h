// Keeps all received chat messages, the oldest first, by channel or by room. Messages of blocked players are kept but
// not shown, so that pages of still older messages can be requested.
#pragma once
#include <cstdint>
#include <map>
#include <vector>

#include "core/Ptr.h"
#include "core/containers/HashMap.h"
#include "events/GameEvent.h"
#include "model/chat/ChatObj.h"

namespace game {

struct CHAT_TRANSLATED {  // a translation was shown or hidden
    static constexpr std::string_view ID = GameEvent::ID::CHAT_TRANSLATED;
    std::int64_t chatID = 0;
};

enum class ChatEvent { No, Yes };  // No: the message comes with a page of older ones

class ChatContainer {
public:
    using Chats = std::vector<Ptr<ChatObj>>;
    struct SkinInfo {
        std::int32_t Portrait = 0, TalkBox = 0, NameBG = 0;
        std::int64_t SendTime = 0;
    };

    // Returns the stored message, or null if there is nothing to show.
    Ptr<ChatObj> Upsert(const proto::INFO_CHAT_BASE* record, EnumChatType channel, std::int64_t roomID,
                        ChatEvent event);
    // To be called with the oldest message of a page, before the page is added. If it is new, others may have been sent
    // between the known messages and the page. Only what precedes the oldest known message is ever requested, so this
    // forgets all that are older than the page.
    void ForgetBeforeGap(std::int64_t oldestID, EnumChatType channel, std::int64_t roomID);
    Ptr<ChatObj> GetData(std::int64_t chatID) const;
    void LeaveGuild(std::int64_t guildID);  // clears the guild's channel, and ignores its late messages
    void RemoveChatByRoom(std::int64_t roomID);
    void Clear();

    // These leave out the messages of blocked players.
    Chats GetCurrentChatList(EnumChatType channel) const;
    Chats GetRoomChatList(std::int64_t roomID) const;
    Ptr<ChatObj> GetChatRoomLatestChat() const;  // the newest in all rooms

    Ptr<ChatObj> GetLastChatOfRoom(std::int64_t roomID) const;  // from anybody; null: the room has no messages

    // The oldest message, also of a blocked player. The next older page is requested from there.
    std::int64_t GetOldiestChatID(EnumChatType channel) const;       // 0: no messages
    std::int64_t GetOldiestChatIDOfRoom(std::int64_t roomID) const;  // -1: no messages

    const SkinInfo* GetSkinData(std::int64_t userID) const;  // as of the player's last message; null without one
    void TranslateChat(std::int64_t chatID);                 // shows, hides or fetches the translation

private:
    void Forget(const Chats& chats);

    HashMap<std::int64_t, Ptr<ChatObj>> m_all;
    std::map<EnumChatType, Chats> m_channels;
    HashMap<std::int64_t, Chats> m_rooms;
    HashMap<std::int64_t, SkinInfo> m_skins;  // by player
    std::int64_t m_leftGuildID = 0;
};

}  // namespace game
