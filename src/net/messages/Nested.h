// A message inside a message or a file, packed with gzip or plain. Copies share the bytes, so keeping a copy keeps its
// records valid.
//     const Nested<proto::INFO_BASE> base(message.Data());
//     if (!base) return;  // no message, or a damaged one, which is logged
//     User::BuildingContainer().Refresh(base->Building());
#pragma once
#include <memory>
#include <optional>
#include <typeinfo>
#include <vector>

#include "net/messages/Record.h"

namespace game {

struct NestedBytes {
    explicit NestedBytes(proto::Bytes bytes, std::optional<std::int64_t> originalSize, std::uint16_t record,
                         const std::type_info& type);

    std::shared_ptr<const std::vector<std::uint8_t>> bytes;
    const void* message = nullptr;
};

template <class Message>
class Nested {
public:
    explicit Nested(proto::Bytes bytes) : m_nested(bytes, {}, Message::kIndex, typeid(Message)) {}
    // Some messages also give the length of the nested one. Length 0 means that there is none; another length than
    // given is an error.
    Nested(proto::Bytes bytes, std::int64_t originalSize)
        : m_nested(bytes, originalSize, Message::kIndex, typeid(Message)) {}

    explicit operator bool() const { return m_nested.message != nullptr; }
    const Message& operator*() const { return *operator->(); }
    const Message* operator->() const { return static_cast<const Message*>(m_nested.message); }
    proto::Bytes Bytes() const {  // unpacked; empty without a message
        return m_nested.bytes ? proto::Bytes(*m_nested.bytes) : proto::Bytes();
    }

private:
    NestedBytes m_nested;
};

}  // namespace game
