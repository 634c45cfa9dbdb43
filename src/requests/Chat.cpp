#include "requests/Chat.h"

#include "net/NetGame.h"
#include "net/request/GS_CHAT.h"
#include "net/request/GS_CHATROOM.h"

namespace game {

bool SendHandle::ReadChat(std::int64_t chatRoomID, std::int64_t chatId, std::uint8_t roomType) {
    return Send(request::GS_CHATROOM_READ_REQ{.ChatRoomID = chatRoomID, .ChatID = chatId, .ChatRoomType = roomType});
}
bool SendHandle::SendCreateChatRoom(std::string_view title, std::string_view desc, std::uint8_t roomType) {
    return Send(request::GS_CHATROOM_CREATE_REQ{.Title = title, .Description = desc, .ChatRoomType = roomType});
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
bool SendHandle::SendBlockChat(std::int64_t userID, std::string_view name) {
    return Send(request::GS_CHAT_BLOCK_SET_REQ{.BlockUID = userID, .BlockName = name});
}
bool SendHandle::SendGetChatRoomNickname() {
    return Send(request::GS_CHATROOM_GET_NICKNAME_REQ{});
}

}  // namespace game
