// The shapes of all messages and records, for Protocol.cpp. tools/generate_protocol.py writes their definitions.
#pragma once
#include "net/messages/Protocol.h"

namespace game {

enum class Shape : std::uint8_t { Number, Record, Union };
struct FieldShape {
    Shape shape;
    bool list;
    std::uint16_t what;  // the number's size, or the index of the record or union
};

extern const std::span<const MessageType> kMessageTypes;  // sorted by id
extern const std::span<const std::span<const FieldShape>> kRecordShapes;
extern const std::span<const std::span<const std::uint16_t>> kUnionMembers;  // by union; the first record has kind 1

}  // namespace game
