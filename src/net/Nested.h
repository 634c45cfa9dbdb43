// A message inside a message, packed with gzip or plain.
//     const Nested<proto::INFO_BASE> base(message.Base());
//     if (!base) return;  // nothing there, or not such a message
//     User::Buildings().Refresh(base->Buildings());
#pragma once
#include <vector>

#include "net/Protocol.h"
#include "net/Record.h"

namespace game {

std::vector<std::uint8_t> Unpacked(proto::Bytes bytes);

template <class Message>
class Nested {
public:
    explicit Nested(proto::Bytes bytes) : m_bytes(Unpacked(bytes)), m_message(Open<Message>(m_bytes)) {}
    Nested(const Nested&) = delete;

    explicit operator bool() const { return m_message != nullptr; }
    const Message& operator*() const { return *m_message; }
    const Message* operator->() const { return m_message; }

private:
    std::vector<std::uint8_t> m_bytes;
    const Message* m_message;
};

}  // namespace game
