/*
 * Turns each chat action into a request struct and hands it to Send, whose result goes back to the
 * caller. Several functions consult client state first: the phrase table for ready translations,
 * the room container for a room's existence and type, and the chat container for the oldest loaded
 * message, from which older ones are requested. The first personal message to somebody is also
 * kept in ChatManager while its room doesn't exist yet. Leaving a room changes the client's own
 * room list at once. A false result can thus come from Send or from a check made before it.
 */
#include "requests/Chat.h"

#include "core/PlayerMessage.h"
#include "core/QDebug.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_AUTO_TRANSLATION_INFO.h"
#include "data/tables/COMMON_CHAT_INFO.h"
#include "model/CheatManager.h"
#include "model/User.h"
#include "model/chat/ChatManager.h"
#include "model/chat/ChatRoomContainer.h"
#include "model/chat/ChatUIHelper.h"
#include "net/NetGame.h"
#include "net/request/GS_CHAT.h"
#include "net/request/GS_CHATROOM.h"

namespace game {

bool SendHandle::SendChatAllReq() {
    return Send(request::GS_CHAT_ALL_GET_REQ{.UserUID = User::UserID()});
}

// Common phrases are sent with their translations, so that nobody has to ask a translation service for them.
static CLIENT_AUTO_TRANSLATION_INFO::tagTABLE TranslationsOf(std::string_view message) {
    // The whole message is the key, so a phrase inside a longer sentence is not looked up by
    // itself.
    const auto* const row = CLIENT_AUTO_TRANSLATION_INFO::Instance().GetTABLE(message);
    // An unknown message gives a default row instead of null, so the callers can read its fields
    // without a check. Its empty ChatMessage is what tells them that nothing was found.
    return row ? *row : CLIENT_AUTO_TRANSLATION_INFO::tagTABLE();
}
bool SendHandle::SendChatToAll(std::string_view message, std::string_view param, eChatSystemType type) {
    // The row is kept in a local variable so that its strings outlive the request that is built
    // from them.
    const auto known = TranslationsOf(message);
    // IgnoreTrans is true only if the table has the phrase, and then the three translations go
    // along. For free text the flag is false and the translations are empty.
    return Send(request::GS_CHAT_SERVER_SET_REQ{.ChatType = static_cast<std::uint8_t>(type),
                                                .Message = message,
                                                .IgnoreTrans = !known.ChatMessage.empty(),
                                                .Param = param,
                                                .Trans_KR = known.ChatMessage_KR,
                                                .Trans_EN = known.ChatMessage_EN,
                                                .Trans_JP = known.ChatMessage_JP});
}
bool SendHandle::SendChatToGuild(std::string_view message, std::string_view param, eChatSystemType type) {
    const auto known = TranslationsOf(message);
    // Works as for the server channel, but this request spells its translation fields without an
    // underscore, so a change to one function has to be carried over to the other by hand.
    return Send(request::GS_CHAT_GUILD_SET_REQ{.ChatType = static_cast<std::uint8_t>(type),
                                               .Message = message,
                                               .IgnoreTrans = !known.ChatMessage.empty(),
                                               .Param = param,
                                               .TransKR = known.ChatMessage_KR,
                                               .TransEN = known.ChatMessage_EN,
                                               .TransJP = known.ChatMessage_JP});
}
bool SendHandle::SendChatToGlobal(std::string_view message, std::string_view param, eChatSystemType type) {
    // This request gets neither translations nor the IgnoreTrans flag, so the phrase table isn't
    // consulted.
    return Send(request::GS_CHAT_GLOBAL_SET_REQ{
        .ChatType = static_cast<std::uint8_t>(type), .Message = message, .Param = param});
}
bool SendHandle::SendChatToGroup(std::string_view message, std::string_view param, eChatSystemType type,
                                 std::int64_t roomID) {
    // Unlike in a personal chat, 0 is no order to create a room here. A group room must exist
    // before anything can be said in it.
    if (roomID == 0) {
        QDebug::LogError("ERR: SendChatToGroup RoomID is 0");
        return false;
    }
    return Send(request::GS_CHAT_GROUP_SET_REQ{
        .ChatRoomID = roomID, .ChatType = static_cast<std::uint8_t>(type), .Message = message, .Param = param});
}
// Checks the receiver, then whether a first message to them is already pending, and only then
// sends. The callback matters only when roomID is 0; for an existing room it is dropped unused.
bool SendHandle::SendChatToPersonal(std::string_view message, std::string_view param, eChatSystemType type,
                                    std::int64_t roomID, std::int64_t receiverID,
                                    std::function<void(std::int64_t roomID)> onRecved) {
    // Without a receiver nothing is sent or remembered, and the player sees the reason.
    if (receiverID == 0) {
        PlayerMessage::Toast(Util::Text("E_COMMANDER_NOT_FOUND"));
        return false;
    }
    // This is a reference, so the assignment further down changes ChatManager's own record and not
    // a copy.
    auto& first = ChatManager::Instance().SentFirstMessage;
    // Example: after a first message to user 7 with roomID 0, TargetUserID is 7, so a second one
    // with roomID 0 to user 7 returns false and its callback isn't stored. A message with a real
    // roomID passes, whatever is pending.
    if (roomID == 0 && first.TargetUserID == receiverID) return false;  // only one message can create the room
    const bool hasLeft = Send(request::GS_CHAT_PERSONAL_SET_REQ{.ChatRoomID = roomID,
                                                                .ChatType = static_cast<std::uint8_t>(type),
                                                                .Message = message,
                                                                .Param = param,
                                                                .UIDReceiver = receiverID});
    // The record is written only once the request has gone out. If it were set after a failed
    // send, the check above would block the player's next attempt.
    if (hasLeft && roomID == 0) {
        // The texts arrive as views that may die with the caller's strings, while the record
        // outlives this call, so both are copied.
        first = {receiverID, std::string(message), std::string(param), type, std::move(onRecved)};
    }
    return hasLeft;
}

// Older messages

static std::int64_t OldestOf(EnumChatType channel) {
    // The id is read anew on each call, so a request for older messages starts from whatever the
    // container holds at that moment.
    return ChatManager::ChatContainer().GetOldiestChatID(channel);
}
bool SendHandle::GetPrevServerChat() {
    return Send(request::GS_CHAT_SERVER_GET_REQ{.ChatID = OldestOf(EnumChatType::Chat_SERVER),
                                                .ReadCount = COMMON_CHAT_INFO::CONST_CHAT_LIST_MAXIMUM});
}
bool SendHandle::GetPrevGuildChat() {
    return Send(request::GS_CHAT_GUILD_GET_REQ{.ChatID = OldestOf(EnumChatType::Chat_GUILD),
                                               .ReadCount = COMMON_CHAT_INFO::CONST_CHAT_LIST_MAXIMUM});
}
bool SendHandle::GetPrevGlobalChat() {
    return Send(request::GS_CHAT_GLOBAL_GET_REQ{.FromChatID = OldestOf(EnumChatType::Chat_GLOBAL),
                                                .ReadCount = COMMON_CHAT_INFO::CONST_CHAT_LIST_MAXIMUM});
}
bool SendHandle::GetPrevRoomChat(std::int64_t roomID) {
    const auto room = ChatManager::ChatRoomContainer().GetRoom(roomID);
    // The room's type decides which request is right, so an unknown room can't be asked about at
    // all.
    if (!room) return false;
    // Both functions must keep identical signatures, or this choice between two pointers no longer
    // compiles. A personal room 12 whose oldest message is 340 leads to
    // SendGetPersonalChatInfo(12, 340, maximum, 0).
    const auto ask = room->IsPersonal() ? &SendGetPersonalChatInfo : &SendGetGroupChatInfo;
    const std::int64_t oldest = ChatManager::ChatContainer().GetOldiestChatIDOfRoom(roomID);
    return ask(roomID, oldest, COMMON_CHAT_INFO::CONST_CHAT_LIST_MAXIMUM, 0);
}
bool SendHandle::SendGetGroupChatInfo(std::int64_t roomID, std::int64_t startChatID, std::int32_t readCount,
                                      std::int64_t firstChatID) {
    return Send(request::GS_CHAT_GROUP_GET_REQ{
        .ChatRoomID = roomID, .StartChatID = startChatID, .ReadCount = readCount, .FirstChatID = firstChatID});
}
bool SendHandle::SendGetPersonalChatInfo(std::int64_t roomID, std::int64_t startChatID, std::int32_t readCount,
                                         std::int64_t firstChatID) {
    return Send(request::GS_CHAT_PERSONAL_GET_REQ{
        .ChatRoomID = roomID, .StartChatID = startChatID, .ReadCount = readCount, .FirstChatID = firstChatID});
}
bool SendHandle::ReadChat(std::int64_t chatRoomID, std::int64_t chatId, std::uint8_t roomType) {
    return Send(request::GS_CHATROOM_READ_REQ{.ChatRoomID = chatRoomID, .ChatID = chatId, .ChatRoomType = roomType});
}

// Rooms

bool SendHandle::SendCreateChatRoom(std::string_view title, std::string_view desc, std::uint8_t roomType) {
    return Send(request::GS_CHATROOM_CREATE_REQ{.Title = title, .Description = desc, .ChatRoomType = roomType});
}
bool SendHandle::SendChatRoomCreateJoinByUserName(std::string_view userName, std::string_view masterName) {
    // The master's name becomes the room title, and the user's name the only entry of the
    // invitation list. Both parameters are string views, so swapping them compiles but invites the
    // wrong person.
    return Send(request::GS_CHATROOM_CREATE_JOIN_REQ{.Title = masterName, .InviteUserNames = {{.String = userName}}});
}
bool SendHandle::SendGetChatRoomInfo(std::int64_t roomID) {
    // Raised before sending, so code that handles the answer finds it already set. This function
    // never lowers it.
    ChatUIHelper::Instance().DidCallGetRoomInfo = true;
    return Send(request::GS_CHATROOM_GET_REQ{.ChatRoomID = roomID});
}
bool SendHandle::SendInviteChatRoom(std::int64_t roomID, std::uint8_t roomType, std::int64_t userID,
                                    std::string_view guildName, std::string_view userName, std::uint64_t portraitID,
                                    std::int16_t vipLevel) {
    // Nothing about the invited user is looked up here; the caller has to supply the details that
    // go into the member entry.
    return Send(request::GS_CHATROOM_INVITE_REQ{.ChatRoomID = roomID,
                                                .Member = request::INFO_CHATROOM_MEMBER{.UID = userID,
                                                                                        .GuildName = guildName,
                                                                                        .UserName = userName,
                                                                                        .UserPortraitIndex = portraitID,
                                                                                        .VipLevel = vipLevel},
                                                .ChatRoomType = roomType});
}
bool SendHandle::SendKickUser(std::int64_t roomID, std::int64_t userID) {
    // Only the UID identifies the member; the other fields keep their defaults.
    return Send(
        request::GS_CHATROOM_KICK_REQ{.ChatRoomID = roomID, .Member = request::INFO_CHATROOM_MEMBER{.UID = userID}});
}
bool SendHandle::SendLeaveChatRoom(std::int64_t roomID) {
    const auto room = ChatManager::ChatRoomContainer().GetRoom(roomID);
    if (!room) return false;
    // The variable tells whether the request has gone out, not whether the server has let the
    // player leave. The room must still be in the container at this point, because its type is
    // part of the request.
    const bool hasLeft = Send(
        request::GS_CHATROOM_LEAVE_REQ{.ChatRoomID = roomID, .ChatRoomType = static_cast<std::uint8_t>(room->Type)});
    // This has to come before RemoveRoom: SendDeleteChatRoom looks the room up again and would
    // return false without sending if it were gone. Its result doesn't affect the one returned
    // here.
    if (CheatManager::EraseChatRoomOnLeave) SendDeleteChatRoom(roomID);
    ChatManager::Instance().ReserveLeaveRoom(roomID);
    // Happens whatever Send returned, so after this call GetRoom should no longer be expected to
    // find the room.
    ChatManager::ChatRoomContainer().RemoveRoom(roomID);
    return hasLeft;
}
bool SendHandle::SendDeleteChatRoom(std::int64_t roomID) {
    const auto room = ChatManager::ChatRoomContainer().GetRoom(roomID);
    // The && stops at an unknown room, so its type is never read through a null pointer.
    return room && Send(request::GS_CHATROOM_DELETE_REQ{.ChatRoomID = roomID,
                                                        .ChatRoomType = static_cast<std::uint8_t>(room->Type)});
}
bool SendHandle::SendChatRoomTitleChange(std::int64_t roomID, std::string_view newTitle) {
    // The lookup serves only as a test that the room exists. The title held by the client isn't
    // changed here.
    return ChatManager::ChatRoomContainer().GetRoom(roomID) &&
           Send(request::GS_CHATROOM_TITLE_SET_REQ{.ChatRoomID = roomID, .Title = newTitle});
}
bool SendHandle::SendGetChatRoomNickname() {
    return Send(request::GS_CHATROOM_GET_NICKNAME_REQ{});
}

bool SendHandle::SendBlockChat(std::int64_t userID, std::string_view name) {
    return Send(request::GS_CHAT_BLOCK_SET_REQ{.BlockUID = userID, .BlockName = name});
}
bool SendHandle::SendUnBlockChat(const std::vector<std::int64_t>& userIDs, std::string_view firstName) {
    // All ids go in one request with a single name, not with a name for each id.
    return Send(request::GS_CHAT_BLOCK_DELETE_REQ{.BlockUserID = userIDs, .BlockNameHead = firstName});
}

namespace {
// Sorts one translated text into the field of its language and leaves the other two empty, since
// the requests have a separate field for each language.
struct Translation {
    // Codes are compared exactly, so "KO" or "en-US" matches nothing. ("Hello", "en") fills only
    // english, while ("Hallo", "de") leaves all three empty.
    Translation(std::string_view translated, std::string_view language)
        : korean(language == "ko" ? translated : ""),
          english(language == "en" ? translated : ""),
          japanese(language == "ja" || language == "jp" ? translated : "") {}  // tables use both codes
    // True for an unsupported language and also for an empty translation; both callers then send
    // nothing.
    bool IsEmpty() const { return korean.empty() && english.empty() && japanese.empty(); }

    // These are views into the caller's text, so a Translation must not be kept beyond the call
    // that made it.
    std::string_view korean, english, japanese;
};
}  // namespace
bool SendHandle::SendChatTrans_Server(std::int64_t chatID, std::string_view translated, std::string_view language) {
    const Translation text(translated, language);
    // A false result can mean an unsupported language as well as a failed send; the caller can't
    // tell them apart.
    return !text.IsEmpty() && Send(request::GS_CHAT_SERVER_TRANS_REQ{.ChatID = chatID,
                                                                     .Message_Trans_KR = text.korean,
                                                                     .Message_Trans_EN = text.english,
                                                                     .Message_Trans_JP = text.japanese});
}
bool SendHandle::SendChatTrans_Guild(std::int64_t chatID, std::string_view translated, std::string_view language) {
    const Translation text(translated, language);
    return !text.IsEmpty() && Send(request::GS_CHAT_GUILD_TRANS_REQ{.ChatID = chatID,
                                                                    .MessageTransKR = text.korean,
                                                                    .MessageTransEN = text.english,
                                                                    .MessageTransJP = text.japanese});
}

}  // namespace game
