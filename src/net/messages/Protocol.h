// Finds the type of a message by its id, and verifies that received bytes are such a message.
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
const MessageType* FindMessageType(ePACKET_ID id);         // null: no message has this id
const MessageType* FindMessageType(std::uint16_t record);  // null: the record is only a part of messages

// The possible answers to a request: GS_X_ACK and GS_X_NFY for GS_X_REQ, as far as they exist.
std::vector<ePACKET_ID> AnswersOf(ePACKET_ID request);

// True when every read through the accessors of that message stays inside `bytes`.
bool Verify(ePACKET_ID id, std::span<const std::uint8_t> bytes);
bool VerifyRecord(std::uint16_t record, std::span<const std::uint8_t> bytes);

// The message in bytes that were verified.
const void* Root(std::span<const std::uint8_t> bytes);

// Verifies and opens a message inside a message or a file; null when the bytes aren't such a message.
template <class Message>
const Message* Open(std::span<const std::uint8_t> bytes) {
    return VerifyRecord(Message::kIndex, bytes) ? static_cast<const Message*>(Root(bytes)) : nullptr;
}

}  // namespace game
