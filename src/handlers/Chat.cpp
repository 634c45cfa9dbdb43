// The chat: messages, older pages of them, rooms and their members, and blocked players.
#include "requests/Chat.h"

#include "core/QDebug.h"
#include "core/events/Raise.h"
#include "core/time/RealTimer.h"
#include "data/local/LocalData.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/NameTag.h"
#include "data/tables/COMMON_CHAT_INFO.h"
#include "events/UIEvents.h"
#include "handlers/OnRecvHandle.h"
#include "model/User.h"
#include "model/chat/ChatBlockContainer.h"
#include "model/chat/ChatManager.h"
#include "model/chat/ChatRoomContainer.h"
#include "model/chat/PinnedChatroom.h"
#include "model/player/UserBaseData.h"
#include "net/Error.h"
#include "net/IPACKET_ERROR.h"
#include "net/NetErrorHelper.h"
#include "net/messages/Take.h"
#include "net/proto/GS_CHAT.h"
#include "net/proto/GS_CHATROOM.h"
#include "ui/messages/ToastMessage.h"

namespace game {

using enum EnumChatType;

// For events that are told by their ID alone. Those that carry data, such as a room's number, go
// through Raise instead.
static void TellLater(std::string_view eventID) {
    GameEventHandler::Instance().AddUpdatedEvent(eventID);
}
static ChatRoomContainer& Rooms() {
    return ChatManager::ChatRoomContainer();
}
static bool IsMe(std::int64_t userID) {
    return userID == User::UserID();
}
// Code 0 means success. Any other code is logged and makes the caller give up, so a handler that
// calls this needs no log line of its own.
static bool HasFailed(std::int32_t errorCode, std::string_view what) {
    if (errorCode != 0) QDebug::LogError("{0}: {1}", what, errorCode);
    return errorCode != 0;
}

// Messages

static Ptr<ChatObj> Upsert(const proto::INFO_CHAT_BASE* chat, EnumChatType channel, std::int64_t roomID) {
    // ChatEvent::Yes is for messages that arrive one at a time. TakePage passes No and tells of
    // its whole page once.
    const auto stored = ChatManager::ChatContainer().Upsert(chat, channel, roomID, ChatEvent::Yes);
    // Only a message by the player himself resets the scrolling; one by somebody else leaves the
    // list where he is reading. The chat can be missing from an answer, hence the check before its
    // sender is read.
    if (chat && IsMe(chat->SenderUID())) TellLater(GameEvent::ID::UI_CHATSCROLL_RESET);
    return stored;
}

// A message to everybody costs its sender chat points. How many he has depends on the level of his castle.
template <class Message>
static void TakeCostly(const Message& message, EnumChatType channel) {
    const auto* const chat = message.ChatInfo();
    // Stays false when the answer carries no chat. The shortage below is then still shown for
    // Chat_SERVER, but not for Chat_GLOBAL.
    const bool isMine = chat && IsMe(chat->SenderUID());
    // Has to come before the general check for errors: this code isn't 0 either, and that check
    // would drop it without telling the player.
    if (static_cast<proto::Error>(message.ErrorCode()) == proto::Error::E_CHAT_NOT_ENOUGH_CHATPOINT) {
        if (isMine || channel == Chat_SERVER) ToastMessage::Show(Util::Text("UI_CHAT_POINT_EMPTY_MESSAGE"));
        return;
    }
    if (message.ErrorCode() != 0) return;
    // Room 0 stands for a channel that has no rooms.
    Upsert(chat, channel, 0);
    const auto* const row = COMMON_CHAT_INFO::Instance().GetTABLE(User::CastleLevel());
    // Nothing is said about the points for somebody else's message, for a castle level without a
    // row, or for a message that used no points.
    if (!isMine || !row || message.UsePoint() < 1) return;
    // With a Point of 10 in the row and a TotalPoint of 3, the toast shows 7. With a TotalPoint of
    // 12 the result is -2, and for Chat_SERVER no toast appears.
    const int left = row->Point - message.TotalPoint();
    if (left < 0 && channel == Chat_SERVER) return;
    ToastMessage::Show(
        Util::TextFormat("UI_CHAT_POINT_MESSAGE", left, COMMON_CHAT_INFO::CONST_CHATPOINT_CASTLELEVEL_MAX + 1));
}
void OnRecvHandle::GS_CHAT_SERVER_SET_ACK(const proto::GS_CHAT_SERVER_SET_ACK& message) {
    TakeCostly(message, Chat_SERVER);
}
void OnRecvHandle::GS_CHAT_GLOBAL_SET_ACK(const proto::GS_CHAT_GLOBAL_SET_ACK& message) {
    TakeCostly(message, Chat_GLOBAL);
}

void OnRecvHandle::GS_CHAT_GUILD_SET_ACK(const proto::GS_CHAT_GUILD_SET_ACK& message) {
    if (message.ErrorCode() != 0) return;
    const auto chat = Upsert(message.ChatInfo(), Chat_GUILD, 0);
    // From here on it is only about a shared rally which the player himself has sent. All other
    // guild messages are finished once they are stored.
    if (!chat || chat->SystemType != eChatSystemType::CHATTYPE_RALLY_SHARE || !chat->IsMyChatting()) return;
    constexpr std::int64_t kClocksMayDiffer = 30'000;  // milliseconds
    // SendTime is in seconds, the comparison in milliseconds. A SendTime of 1,000 becomes
    // 1,000,000 and is compared as 970,000, so a client clock that is up to 30 seconds behind the
    // server's still sees the message as sent.
    if (RealTimer::IsPastTime(chat->SendTime * 1000 - kClocksMayDiffer)) {
        ToastMessage::Show(Util::Text("COMMON_SYSTEM_MESSAGE_GUILD_CHAT_SEND"));
    }
}

// The common end of group and personal messages. It stores the chat first, and
// GS_CHAT_PERSONAL_SET_ACK relies on that when it looks the chat up again afterwards.
static void TakeInRoom(const proto::INFO_CHAT_BASE& chat, std::int64_t roomID, EnumChatType channel) {
    Upsert(&chat, channel, roomID);
    if (!IsMe(chat.SenderUID())) return;
    const auto type = channel == Chat_PERSONAL ? eCHATROOM_TYPE::CHATROOM_PERSONAL : eCHATROOM_TYPE::CHATROOM_GROUP;
    // What the player wrote himself counts as read at once. Messages by others aren't reported
    // here, and LastReadID only moves when GS_CHATROOM_READ_ACK arrives.
    SendHandle::ReadChat(roomID, chat.ChatID(), static_cast<std::uint8_t>(type));
}
void OnRecvHandle::GS_CHAT_GROUP_SET_ACK(const proto::GS_CHAT_GROUP_SET_ACK& message) {
    if (!message.ChatInfo() || HasFailed(message.ErrorCode(), "[ERROR] GS_CHAT_GROUP_SET_ACK. Error NO")) return;
    TakeInRoom(*message.ChatInfo(), message.ChatRoomID(), Chat_GROUP);
}

// Closes the first message that still waits for its answer and hands the new room to whoever sent
// it. A room with another partner leaves it waiting: if the message went to player 5, an answer
// for the room with player 8 changes nothing. An unknown room or a partner of 0 can't be compared
// and is taken as the right one.
static void EndFirstMessage(std::int64_t roomID) {
    const auto room = Rooms().GetRoom(roomID);
    const std::int64_t partner = room ? room->GetPersonalChatTargetUID() : 0;
    if (partner != 0 && partner != ChatManager::Instance().SentFirstMessage.TargetUserID) return;
    // Emptied before the callback runs, so that a new first message started by the callback isn't
    // wiped out afterwards.
    const auto sent = std::exchange(ChatManager::Instance().SentFirstMessage, {});
    if (sent.OnRecved) sent.OnRecved(roomID);
}
// The partner may have changed his name since the room was made.
static void RenamePartner(std::int64_t roomID, const ChatObj& chat) {
    // A personal room holds a name in Title and one in Description. If Title is the player's own
    // name, the partner's is in Description; otherwise Title is the one to replace.
    Rooms().ModifyRoom(roomID, [&](ChatRoomObj& room) {
        (room.Title == User::UserName() ? room.Description : room.Title) = chat.SenderUserName;
    });
}
// Failure comes in two forms: as an error packet, or as a message whose ErrorCode isn't 0. Either
// one leads to a second attempt in the existing room or to giving up. Success makes the room if it
// is new, stores the chat, and ends the wait for the first message if the chat is the player's
// own.
void OnRecvHandle::GS_CHAT_PERSONAL_SET_ACK(const proto::GS_CHAT_PERSONAL_SET_ACK* message,
                                            const IPACKET_ERROR* error) {
    constexpr std::int32_t kRoomExists = 7014;
    const bool hasFailed =
        error || (message && HasFailed(message->ErrorCode(), "[ERROR] GS_CHAT_PERSONAL_SET_ACK. Error NO"));
    if (hasFailed) {
        // A copy, because EndFirstMessage empties SentFirstMessage and the text is still needed
        // after that to send it again.
        const auto sent = ChatManager::Instance().SentFirstMessage;
        const auto room = Rooms().GetPersonalRoom(sent.TargetUserID);
        // The text can only be sent again if the client already has the room. Without it, the
        // player gets the error like any other.
        if (error && error->code == kRoomExists && room) {  // the partner was faster, and his message has made it
            EndFirstMessage(room->RoomID());
            SendHandle::SendChatToPersonal(sent.Text, sent.Param, sent.Type, room->RoomID(), sent.TargetUserID, {});
            return;
        }
        ChatManager::Instance().SentFirstMessage = {};  // so that the player can try again
        NetErrorHelper::ShowErrorMsg(error);
    }
    if (hasFailed || !message || !message->ChatInfo()) return;

    const proto::INFO_CHAT_BASE& chat = *message->ChatInfo();
    const std::int64_t roomID = message->ChatRoomID();
    // The room has to exist before the chat is handled further down, since RenamePartner and
    // EndFirstMessage both look it up by its number. Number 0 never makes a room.
    if (roomID != 0 && !Rooms().GetRoom(roomID)) {  // the room's first message
        ChatRoomObj made(static_cast<std::uint64_t>(roomID));
        made.Type = eCHATROOM_TYPE::CHATROOM_PERSONAL;
        made.MasterID = User::UserID();
        if (IsMe(chat.SenderUID())) {
            // SentFirstMessage is still filled here, because EndFirstMessage only runs at the very
            // end. If the chat names no receiver (0) and the message was sent to player 42, the
            // room gets 42 as its partner.
            const std::int64_t asked = ChatManager::Instance().SentFirstMessage.TargetUserID;
            made.ReceiverID = chat.ReceiverUID() ? chat.ReceiverUID() : asked;
            made.ReceiverPortrait = chat.ReceiverPortraitIndex();
            Take(made.Title, chat.ReceiverUserName());
        } else {
            // The partner is the sender this time. Title isn't set here; RenamePartner can still
            // fill it in below.
            made.ReceiverID = chat.SenderUID();
            made.ReceiverPortrait = chat.SenderPortraitIndex();
        }
        // Set by hand, as this message brings no list of members that could be counted.
        made.MemberCount = 2;
        made.FirstChatID = chat.ChatID();
        Rooms().Upsert(made);
    }
    TakeInRoom(chat, roomID, Chat_PERSONAL);
    if (!IsMe(chat.SenderUID())) {
        // RenamePartner works on the stored ChatObj, not on the raw message, so this must follow
        // TakeInRoom, which puts it into the container.
        const auto stored = ChatManager::ChatContainer().GetData(chat.ChatID());
        if (stored && stored->IsUserFiltering()) RenamePartner(roomID, *stored);
        return;  // the player's own message is still unanswered
    }
    EndFirstMessage(roomID);
}

// Older messages

static void TakePage(const proto::List<proto::INFO_CHAT_BASE>& chats, EnumChatType channel, std::int64_t roomID) {
    if (roomID != 0 && chats.empty()) return;  // the room has no older messages
    // The page needn't be sorted: of 120, 118 and 119 this finds 118. A page without a room may be
    // empty, and then there is no oldest message, hence the check in the next line.
    const auto oldest = std::ranges::min_element(chats, {}, &proto::INFO_CHAT_BASE::ChatID);
    // Must run before the loop, while the container holds only what it had before this page.
    if (oldest != chats.end()) ChatManager::ChatContainer().ForgetBeforeGap((*oldest).ChatID(), channel, roomID);
    for (const auto& chat : chats) ChatManager::ChatContainer().Upsert(&chat, channel, roomID, ChatEvent::No);
    // One event for the whole page. An empty page of a channel without rooms gets here too, so
    // whoever waits for it still hears of the answer.
    TellLater(GameEvent::ID::DATA_BASE_INFO_CHAT_PREV);
}
void OnRecvHandle::GS_CHAT_SERVER_GET_ACK(const proto::GS_CHAT_SERVER_GET_ACK& message) {
    TakePage(message.ChatInfoList(), Chat_SERVER, 0);
}
void OnRecvHandle::GS_CHAT_GUILD_GET_ACK(const proto::GS_CHAT_GUILD_GET_ACK& message) {
    TakePage(message.ChatInfoList(), Chat_GUILD, 0);
}
void OnRecvHandle::GS_CHAT_GROUP_GET_ACK(const proto::GS_CHAT_GROUP_GET_ACK& message) {
    TakePage(message.ChatInfoList(), Chat_GROUP, message.ChatRoomID());
}
void OnRecvHandle::GS_CHAT_PERSONAL_GET_ACK(const proto::GS_CHAT_PERSONAL_GET_ACK& message) {
    TakePage(message.ChatInfoList(), Chat_PERSONAL, message.ChatRoomID());
}
void OnRecvHandle::GS_CHAT_GLOBAL_GET_ACK(const proto::GS_CHAT_GLOBAL_GET_ACK& message) {
    TakePage(message.ChatInfoList(), Chat_GLOBAL, 0);
}
void OnRecvHandle::GS_CHAT_GLOBAL_GET_NFY(const proto::GS_CHAT_GLOBAL_GET_NFY& message) {
    for (const auto& chat : message.ChatInfoList()) {
        // Goes straight to the container instead of through the Upsert above, so the player's own
        // messages among these don't reset the scrolling.
        ChatManager::ChatContainer().Upsert(&chat, Chat_GLOBAL, 0, ChatEvent::Yes);
    }
}

// Blocked players

void OnRecvHandle::GS_CHAT_BLOCK_SET_ACK(const proto::GS_CHAT_BLOCK_SET_ACK& message) {
    if (HasFailed(message.ErrorCode(), "Cannot Mute user. errorCode")) return;
    ChatManager::ChatBlockContainer().Upsert(message.BlockUserInfo());
}
void OnRecvHandle::GS_CHAT_BLOCK_LIST_GET_ACK(const proto::GS_CHAT_BLOCK_LIST_GET_ACK& message) {
    if (HasFailed(message.ErrorCode(), "Cannot Get Muted user List. errorCode")) return;
    ChatManager::ChatBlockContainer().Set(message.BlockUserInfo());  // all whom the player blocks
}
void OnRecvHandle::GS_CHAT_BLOCK_DELETE_ACK(const proto::GS_CHAT_BLOCK_DELETE_ACK& message) {
    if (HasFailed(message.ErrorCode(), "Cannot Unmute user. errorCode")) return;
    const auto ids = Taken<std::vector<std::uint64_t>>(message.BlockUserID());
    // Besides having nothing to remove, an empty list would make ids.size() - 1 below wrap round
    // to a huge number.
    if (ids.empty()) return;
    ChatManager::ChatBlockContainer().Remove(ids);
    const std::string first = Util::MakeTextNameTagOnly(Taken<std::string>(message.BlockNameHead()));
    // The answer brings just one name. For three unblocked players the toast therefore shows that
    // name and the number 2.
    ToastMessage::Show(ids.size() == 1 ? Util::TextFormat("COMMON_UI_POPUP_BAN_UNBLOCK_01", first)
                                       : Util::TextFormat("COMMON_UI_POPUP_BAN_UNBLOCK_02", first, ids.size() - 1));
}

// Rooms

void OnRecvHandle::GS_CHATROOM_LIST_NFY(const proto::GS_CHATROOM_LIST_NFY& message) {
    for (const auto& room : message.ChatRooms()) {
        if (room.ChatRoomID() == 0) continue;
        // Every type but the group counts as personal.
        const bool isPersonal = static_cast<eCHATROOM_TYPE>(room.ChatRoomType()) != eCHATROOM_TYPE::CHATROOM_GROUP;
        ChatManager::ChatContainer().Upsert(room.LastChat(), isPersonal ? Chat_PERSONAL : Chat_GROUP, room.ChatRoomID(),
                                            ChatEvent::Yes);
    }
    // After the messages: the rooms know how much is unread, including these. These are all rooms of the player.
    message.ChatRooms().empty() ? Rooms().Clear() : Rooms().Refresh(message.ChatRooms());
    // Comes after the rooms have been cleared or refreshed, so that it works with the new list.
    PinnedChatroom::Adjust();
}
void OnRecvHandle::GS_CHATROOM_GET_ACK(const proto::GS_CHATROOM_GET_ACK& message) {
    if (!message.ChatRoom()) return;
    Rooms().Upsert(message.ChatRoom());
    // Raised after the room is stored, so that a listener can already look it up by this number.
    Raise(UI_CHATROOM_INFO_GET{message.ChatRoom()->ChatRoomID()});
}

// Builds the room from the answer to the player's own request, with him as its master and only
// listed member. His level and rank come from the client's data, the rest from the message.
// MemberCount is left to the caller.
template <class Message>
static ChatRoomObj MadeByMe(const Message& message, eCHATROOM_TYPE type) {
    ChatRoomObj room(static_cast<std::uint64_t>(message.ChatRoomID()));
    room.Type = type;
    room.MasterID = User::UserID();
    Take(room.ReceiverID, message.UIDReceiver());
    Take(room.Title, message.Title());
    Take(room.Description, message.Description());
    ChatRoomMember me;
    me.UID = User::UserID();
    me.Level = User::UserLevel();
    me.CommanderRank = User::UserBaseData().Rank;
    Take(me.GuildName, message.GuildName());
    Take(me.UserName, message.UserName());
    Take(me.PortraitID, message.UserPortraitIndex());
    Take(me.VipLevel, message.VipLevel());
    room.UpsertMember(std::move(me));
    return room;
}
void OnRecvHandle::GS_CHATROOM_CREATE_ACK(const proto::GS_CHATROOM_CREATE_ACK& message) {
    if (HasFailed(message.ErrorCode(), "[ERROR] GS_CHATROOM_CREATE_ACK. Error NO")) return;
    Rooms().Upsert(MadeByMe(message, static_cast<eCHATROOM_TYPE>(message.ChatRoomType())));
    Raise(UI_CHATROOM_CREATED{message.ChatRoomID()});
}
void OnRecvHandle::GS_CHATROOM_CREATE_PERSONAL_ACK(const proto::GS_CHATROOM_CREATE_PERSONAL_ACK& message) {
    if (HasFailed(message.ErrorCode(), "[ERROR] GS_CHATROOM_CREATE_PERSONAL_ACK. Error NO")) return;
    ChatRoomObj room = MadeByMe(message, eCHATROOM_TYPE::CHATROOM_PERSONAL);
    // The list holds only the player himself, so his partner has to be counted here.
    room.MemberCount = 2;
    Rooms().Upsert(room);
}
void OnRecvHandle::GS_CHATROOM_CREATE_JOIN_NFY(const proto::GS_CHATROOM_CREATE_JOIN_NFY& message) {
    ChatRoomObj room(static_cast<std::uint64_t>(message.ChatRoomID()));
    // Somebody else can be the master here, so the number is taken from the message and not from
    // User as in MadeByMe.
    Take(room.MasterID, message.MasterID());
    Take(room.Title, message.Title());
    Take(room.Description, message.Description());
    for (const auto& member : message.Members()) room.UpsertMember(ChatRoomMember(member));
    Rooms().Upsert(room);
}
void OnRecvHandle::GS_CHATROOM_JOIN_ACK(const proto::GS_CHATROOM_JOIN_ACK& message) {
    if (HasFailed(message.ErrorCode(), "[ERROR] GS_CHATROOM_JOIN_ACK. Error NO") || !message.ChatRoomInfo()) return;
    Rooms().Upsert(message.ChatRoomInfo());
    TellLater(GameEvent::ID::CHATROOM_INVITED);
}

void OnRecvHandle::GS_CHATROOM_LEAVE_ACK(const proto::GS_CHATROOM_LEAVE_ACK& message) {
    if (HasFailed(message.ErrorCode(), "[ERROR] GS_CHATROOM_LEAVE_ACK. Error NO")) return;
    const std::int64_t roomID = message.ChatRoomID();
    if (!IsMe(message.UID())) {
        // Somebody else has left: the room stays and only loses that member.
        return Rooms().ModifyRoom(roomID, [&](ChatRoomObj& room) { room.RemoveMember(message.UID()); });
    }
    Rooms().RemoveRoom(roomID);
    // The same answer arrives whether the player left or was thrown out. A leave reserved for this
    // room tells the two apart.
    const bool wantedTo = ChatManager::Instance().TakeReservedLeave(roomID);
    // Both events carry the same data, the room's number; only the ID differs.
    Raise(wantedTo ? GameEvent::ID::UI_CHATPOPUP_LEAVE_ROOM : GameEvent::ID::UI_CHATPOPUP_PLAYER_KICKED,
          UI_CHATPOPUP_PLAYER_KICKED{roomID});
}
void OnRecvHandle::GS_CHATROOM_KICK_ACK(const proto::GS_CHATROOM_KICK_ACK& message) {
    if (message.ErrorCode() != 0) {
        ToastMessage::Show(Util::Text("ERROR_CHAT_CANT_FIND_PLAYER_IN_ROOM"));
        return;
    }
    const std::int64_t roomID = message.ChatRoomID();
    // If the room is gone already, for instance through GS_CHATROOM_LEAVE_ACK, this ends here and
    // the player isn't told a second time that he was kicked.
    if (!message.Member() || !Rooms().GetRoom(roomID)) return;
    const std::int64_t kicked = message.Member()->UID();
    if (!IsMe(kicked)) return Rooms().ModifyRoom(roomID, [&](ChatRoomObj& room) { room.RemoveMember(kicked); });
    Rooms().RemoveRoom(roomID);
    Raise(UI_CHATPOPUP_PLAYER_KICKED{roomID});
}
void OnRecvHandle::GS_CHATROOM_DELETE_ACK(const proto::GS_CHATROOM_DELETE_ACK& message) {
    if (!HasFailed(message.ErrorCode(), "[ERROR] GS_CHATROOM_DELETE_ACK. Error NO"))
        Rooms().RemoveRoom(message.ChatRoomID());
}
void OnRecvHandle::GS_CHATROOM_INVITE_ACK(const proto::GS_CHATROOM_INVITE_ACK*, const IPACKET_ERROR*) {
    // Windows that bind this message tell the player about it, and about errors.
}

void OnRecvHandle::GS_CHATROOM_NEWMEMBER_JOIN_NFY(const proto::GS_CHATROOM_NEWMEMBER_JOIN_NFY& message) {
    if (!message.Member()) return;
    Rooms().ModifyRoom(message.ChatRoomID(), [&](ChatRoomObj& room) {
        // Has to be asked before UpsertMember, after which the member would be found. A count of 4
        // becomes 5 for a newcomer but stays 4 if the same member is announced again.
        if (!room.GetMember(message.Member()->UID())) ++room.MemberCount;
        room.UpsertMember(ChatRoomMember(*message.Member()));
    });
}
void OnRecvHandle::GS_CHATROOM_MEMBER_UPDATE_NFY(const proto::GS_CHATROOM_MEMBER_UPDATE_NFY& message) {
    Rooms().ModifyRoom(message.ChatRoomID(), [&](ChatRoomObj& room) {
        // Only renews what is known about the members; MemberCount isn't touched.
        for (const auto& member : message.MemberInfos()) room.UpsertMember(ChatRoomMember(member));
    });
}

void OnRecvHandle::GS_CHATROOM_TITLE_SET_ACK(const proto::GS_CHATROOM_TITLE_SET_ACK& message) {
    if (message.ErrorCode() != 0) return;
    const auto title = Taken<std::string>(message.Title());
    // The name is kept under the room's number cut down to an int. GS_CHATROOM_GET_NICKNAME_ACK
    // does the same, and both must agree to reach the same entry.
    LocalData::SetChatRoomName(static_cast<int>(message.ChatRoomID()), title);
    Rooms().ModifyRoom(message.ChatRoomID(), [&](ChatRoomObj& room) { room.Title = title; });
}
void OnRecvHandle::GS_CHATROOM_GET_NICKNAME_ACK(const proto::GS_CHATROOM_GET_NICKNAME_ACK& message) {
    for (const auto& room : message.ChatRoom()) {
        // Changes only the names kept in LocalData, not the Title of the rooms themselves. The
        // event follows once, after all names are in.
        LocalData::SetChatRoomName(static_cast<int>(room.ChatRoomID()), Taken<std::string>(room.Title()));
    }
    TellLater(GameEvent::ID::DATA_BASE_INFO_CHATROOM);
}
void OnRecvHandle::GS_CHATROOM_READ_ACK(const proto::GS_CHATROOM_READ_ACK& message) {
    Rooms().ModifyRoom(message.ChatRoomID(), [&](ChatRoomObj& room) {
        const auto last = room.GetLastChat();
        // Answers may overlap, and a late one must not move the mark back: with 50 already read,
        // an answer for 45 leaves it at 50.
        room.LastReadID = std::max(room.LastReadID, message.ChatID());
        // The count is cleared if the room has no message, if its last one is the player's own, or
        // if the answer reaches that far. With 52 from somebody else as the last message, an
        // answer for 50 leaves the count as it is.
        const bool isLast = !last || last->IsMyChatting() || last->ChatID <= message.ChatID();
        if (isLast) room.NewChatCount = 0;  // else another message has come meanwhile
    });
}

}  // namespace game
