/*
 * Files each accepted message by its ID and in the sorted list of its channel or room; both share
 * one object. Messages enter through Upsert, which also reports them to ChatManager and notes the
 * sender's skins. Whatever drops messages from a list must take them out of the ID map, too, or
 * Upsert would take them for known and never list them again. Blocked senders are filtered out on
 * reading, so unblocking one brings back his stored messages.
 */
#include "model/chat/ChatContainer.h"

#include <algorithm>
#include <tuple>

#include "core/QDebug.h"
#include "core/events/GameEventHandler.h"
#include "core/time/RealTimer.h"
#include "data/tables/COMMON_CUSTOMIZING_INFO.h"
#include "events/GameEvent.h"
#include "model/User.h"
#include "model/chat/ChatBlockContainer.h"
#include "model/chat/ChatManager.h"
#include "model/chat/ChatRoomContainer.h"
#include "net/proto/INFO_CHAT.h"

namespace game {

static void TellLater(std::string_view eventID) {
    GameEventHandler::Instance().AddUpdatedEvent(eventID);
}

// Keeps the messages sorted by time. New ones nearly always go to the end, and pages of older ones to the beginning.
static void Insert(ChatContainer::Chats& chats, const Ptr<ChatObj>& chat) {
    // The ID decides between messages of the same second: with (100, 7) and (100, 9) in the list,
    // (100, 8) goes between them. The search needs a sorted list.
    const auto when = [](const Ptr<ChatObj>& one) { return std::tuple(one->SendTime, one->ChatID); };
    chats.insert(std::ranges::upper_bound(chats, when(chat), {}, when), chat);
}

Ptr<ChatObj> ChatContainer::Upsert(const proto::INFO_CHAT_BASE* record, EnumChatType channel, std::int64_t roomID,
                                   ChatEvent event) {
    if (!record) return nullptr;
    // A message that comes again is neither counted as unread again nor announced.
    if (const auto known = GetData(record->ChatID())) return known;
    // SendTime is in seconds and the limit in milliseconds. If the limit were 5999, 4 would pass
    // and 5 would not.
    if (record->SendTime() < 0 || record->SendTime() >= RealTimer::kLastMS / 1000) {
        QDebug::LogError("The chat message {0} was sent at no time: {1}", record->ChatID(), record->SendTime());
        return nullptr;
    }
    const Ptr<ChatObj> chat = std::make_shared<ChatObj>(*record, channel, roomID);
    // 0 means that no guild was left. Once the player is back in the same guild, its messages are
    // accepted again.
    const bool isLate = m_leftGuildID != 0 && m_leftGuildID != User::GuildDBID();
    if (isLate && chat->Type == EnumChatType::Chat_GUILD && chat->SenderGuildID == m_leftGuildID) return nullptr;
    static constexpr std::string_view kIdeographicSpace = "\u3000";
    if (chat->Message().empty() || chat->Message() == kIdeographicSpace) return nullptr;

    // Nothing is stored before this point, so a rejected message stays unknown and is checked anew
    // if it comes again.
    m_all[chat->ChatID] = chat;
    Insert(roomID == 0 ? m_channels[chat->Type] : m_rooms[roomID], chat);
    ChatManager::Instance().AddNewChat(*chat, event);

    // A skin of 0 means that the message names none.
    const auto orDefault = [](std::int32_t skin, std::int32_t usual) { return skin ? skin : usual; };
    using Skins = COMMON_CUSTOMIZING_INFO;
    // A new entry has the time 0, and negative times were rejected above, so a sender's first
    // message always fills it.
    SkinInfo& skin = m_skins[chat->SenderUserID];
    if (skin.SendTime <= chat->SendTime) {  // an older page doesn't change the skin
        skin = {orDefault(chat->SkinPortrait, Skins::DEFAULT_PORTRAIT_SKIN_KIND),
                orDefault(chat->SkinTalkBox, Skins::DEFAULT_TALKBOX_SKIN_KIND),
                orDefault(chat->SkinNameBG, Skins::DEFAULT_NAME_SKIN_KIND), chat->SendTime};
    }
    if (event == ChatEvent::Yes) TellLater(GameEvent::ID::DATA_BASE_INFO_CHAT);
    return chat;
}

// With 5, 6 and 9 known, a page from 20 on drops all three, while a page from 3 on drops nothing,
// as no known ID is below 3.
void ChatContainer::ForgetBeforeGap(std::int64_t oldestID, EnumChatType channel, std::int64_t roomID) {
    if (GetData(oldestID)) return;
    Chats& chats = roomID == 0 ? m_channels[channel] : m_rooms[roomID];
    // Moves the messages to keep to the front and returns the rest. It must be stable, because
    // Insert relies on the order.
    const auto older =
        std::ranges::stable_partition(chats, [&](const Ptr<ChatObj>& chat) { return chat->ChatID >= oldestID; });
    // Comes before the erasure, since the list tells which IDs to remove from the map.
    Forget({older.begin(), older.end()});
    chats.erase(older.begin(), older.end());
}

// Points into the map, so the result is valid only while the entry exists. Unlike operator[], it
// adds no entry for an unknown key.
template <class Map, class Key>
static auto FindIn(const Map& map, const Key& key) {
    const auto found = map.find(key);
    return found == map.end() ? nullptr : &found->second;
}

Ptr<ChatObj> ChatContainer::GetData(std::int64_t chatID) const {
    const auto* const chat = FindIn(m_all, chatID);
    return chat ? *chat : nullptr;
}
void ChatContainer::Forget(const Chats& chats) {
    for (const auto& chat : chats) m_all.erase(chat->ChatID);
}
void ChatContainer::LeaveGuild(std::int64_t guildID) {
    m_leftGuildID = guildID;
    // If the channel has no list yet, this creates an empty one, which the next line removes.
    Forget(m_channels[EnumChatType::Chat_GUILD]);
    m_channels.erase(EnumChatType::Chat_GUILD);
    ChatManager::Instance().ClearNewChatInfo(EnumChatType::Chat_GUILD);
    TellLater(GameEvent::ID::DATA_BASE_INFO_CHAT);
}
void ChatContainer::RemoveChatByRoom(std::int64_t roomID) {
    const auto* const chats = FindIn(m_rooms, roomID);
    if (!chats) return;
    // Must precede the erasure from m_rooms, which destroys the list that `chats` points to.
    Forget(*chats);
    m_rooms.erase(roomID);
    TellLater(GameEvent::ID::DATA_BASE_INFO_CHAT);
}
// Also forgets the skins and the guild that was left, so messages of that guild are accepted
// again.
void ChatContainer::Clear() {
    *this = {};
}

static ChatContainer::Chats WithoutBlocked(const ChatContainer::Chats* chats) {
    ChatContainer::Chats shown;
    if (!chats) return shown;
    const auto& blocked = ChatManager::ChatBlockContainer();
    for (const auto& chat : *chats) {
        if (!blocked.IsBlockUser(chat->SenderUserID)) shown.push_back(chat);
    }
    return shown;
}
ChatContainer::Chats ChatContainer::GetCurrentChatList(EnumChatType channel) const {
    return WithoutBlocked(FindIn(m_channels, channel));
}
ChatContainer::Chats ChatContainer::GetRoomChatList(std::int64_t roomID) const {
    return WithoutBlocked(FindIn(m_rooms, roomID));
}
Ptr<ChatObj> ChatContainer::GetChatRoomLatestChat() const {
    Ptr<ChatObj> latest;
    for (const auto& [roomID, chats] : m_rooms) {
        if (!ChatManager::ChatRoomContainer().GetRoom(roomID)) continue;  // the player has left the room
        for (const auto& chat : chats) {
            // Checked before the block list, to look up only senders of newer messages. At equal
            // times, the one found first stays.
            if (latest && chat->SendTime <= latest->SendTime) continue;
            if (!ChatManager::ChatBlockContainer().IsBlockUser(chat->SenderUserID)) latest = chat;
        }
    }
    return latest;
}
// Goes by the highest ID, while the list is sorted by time, so the result needn't be the last
// element.
Ptr<ChatObj> ChatContainer::GetLastChatOfRoom(std::int64_t roomID) const {
    const auto* const chats = FindIn(m_rooms, roomID);
    return chats && !chats->empty()
               ? *std::ranges::max_element(*chats, {}, [](const auto& chat) { return chat->ChatID; })
               : nullptr;
}

// A list can be empty and still have its entry, for instance after ForgetBeforeGap has dropped all
// its messages.
static std::int64_t FirstOf(const ChatContainer::Chats* chats, std::int64_t none) {
    return chats && !chats->empty() ? chats->front()->ChatID : none;
}
std::int64_t ChatContainer::GetOldiestChatID(EnumChatType channel) const {
    return FirstOf(FindIn(m_channels, channel), 0);
}
std::int64_t ChatContainer::GetOldiestChatIDOfRoom(std::int64_t roomID) const {
    return FirstOf(FindIn(m_rooms, roomID), -1);
}

const ChatContainer::SkinInfo* ChatContainer::GetSkinData(std::int64_t userID) const {
    return FindIn(m_skins, userID);
}

}  // namespace game
