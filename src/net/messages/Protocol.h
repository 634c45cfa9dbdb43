// Which message an id stands for, and whether bytes from outside are such a message.
#pragma once
#include <cstdint>
#include <span>
#include <string_view>
#include <vector>

#include "net/ePACKET_ID.h"

namespace game {

struct MessageType {
    ePACKET_ID id;
    std::string_view name;
    std::uint16_t record;  // proto::GS_LOGIN_ACK::kIndex
};
const MessageType* FindMessageType(ePACKET_ID id);         // null: no message has it
const MessageType* FindMessageType(std::uint16_t record);  // null: no message by itself, only a part of some

// What may come back for a request: GS_X_ACK and GS_X_NFY for GS_X_REQ, as far as they exist.
std::vector<ePACKET_ID> AnswersOf(ePACKET_ID request);

// True when every read through the accessors of that message stays inside `bytes`.
bool Verify(ePACKET_ID id, std::span<const std::uint8_t> bytes);
bool VerifyRecord(std::uint16_t record, std::span<const std::uint8_t> bytes);

// The message in bytes that were verified.
const void* Root(std::span<const std::uint8_t> bytes);

// A message inside a message or a file; null when the bytes aren't one.
template <class Message>
const Message* Open(std::span<const std::uint8_t> bytes) {
    return VerifyRecord(Message::kIndex, bytes) ? static_cast<const Message*>(Root(bytes)) : nullptr;
}

}  // namespace game
