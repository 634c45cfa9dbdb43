// Requests about rooms and their messages.
#pragma once
#include <cstdint>
#include <string_view>
#include <vector>

#include "core/EnumsFwd.h"
#include "core/ObjID.h"

namespace game::SendHandle {

bool ReadChat(std::int64_t chatRoomID, std::int64_t chatId, std::uint8_t roomType);
bool SendCreateChatRoom(std::string_view title, std::string_view desc, std::uint8_t roomType);
bool SendGetGroupChatInfo(std::int64_t roomID, std::int64_t startChatID, std::int32_t readCount,
                          std::int64_t firstChatID);
bool SendGetPersonalChatInfo(std::int64_t roomID, std::int64_t startChatID, std::int32_t readCount,
                             std::int64_t firstChatID);
bool SendBlockChat(std::int64_t userID, std::string_view name);
bool SendGetChatRoomNickname();  // under which the player goes in each room

}  // namespace game::SendHandle
