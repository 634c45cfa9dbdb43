// Every message that has come, oldest first: by channel, and by room for those written in one. Messages of blocked
// players are kept and left out of what is shown, so that older pages can be asked for beyond them.
#pragma once
#include <cstdint>
#include <map>
#include <optional>
#include <vector>

#include "core/Ptr.h"
#include "core/containers/HashMap.h"
#include "events/GameEvent.h"
#include "model/chat/ChatObj.h"

namespace game {

struct CHAT_TRANSLATED {  // or its translation was hidden
    static constexpr std::string_view ID = GameEvent::ID::CHAT_TRANSLATED;
    std::int64_t chatID = 0;
};

enum class ChatEvent { No, Yes };

class ChatContainer {
public:
    using Chats = std::vector<Ptr<ChatObj>>;
    struct SkinInfo {
        std::int32_t Portrait = 0, TalkBox = 0, NameBG = 0;
        std::int64_t SendTime = 0;
    };

    // The message that is stored; null when there is none, or nothing to show in it.
    Ptr<ChatObj> Upsert(const proto::INFO_CHAT_BASE* record, EnumChatType channel, std::int64_t roomID,
                        ChatEvent event);
    Ptr<ChatObj> GetData(std::int64_t chatID) const;
    void LeaveGuild(std::int64_t guildID);  // its channel goes, with what is still on its way
    void RemoveChatByRoom(std::int64_t roomID);
    void Clear();

    // Without blocked players.
    Chats GetCurrentChatList(EnumChatType channel) const;
    Chats GetRoomChatList(std::int64_t roomID) const;
    Ptr<ChatObj> GetChatRoomLatestChat() const;  // of all rooms

    Ptr<ChatObj> GetLastChatOfRoom(std::int64_t roomID) const;  // whoever wrote it; null without one

    // Where the next older page begins, whoever wrote there.
    std::int64_t GetOldiestChatID(EnumChatType channel) const;       // 0 without a message
    std::int64_t GetOldiestChatIDOfRoom(std::int64_t roomID) const;  // -1 likewise

    // A page was asked for: whether its answer scrolls to the newest message.
    void SetCallback_OnGetACK(EnumChatType channel, bool needScrollReset) { m_askedPages[channel] = needScrollReset; }
    std::optional<bool> TakeCallback_OnGetACK(EnumChatType channel);

    const SkinInfo* GetSkinData(std::int64_t userID) const;  // as he last wrote; null before he has
    void TranslateChat(std::int64_t chatID);                 // shows, hides or fetches the translation

private:
    void Forget(const Chats& chats);

    HashMap<std::int64_t, Ptr<ChatObj>> m_all;
    std::map<EnumChatType, Chats> m_channels;
    HashMap<std::int64_t, Chats> m_rooms;
    HashMap<std::int64_t, SkinInfo> m_skins;  // by player
    std::map<EnumChatType, bool> m_askedPages;
    std::int64_t m_leftGuildID = 0;
};

}  // namespace game
