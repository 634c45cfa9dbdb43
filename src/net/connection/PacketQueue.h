// A queue of frames to send, the oldest first. The frames come from a pool, so that sending allocates no memory.
#pragma once
#include <cstdint>
#include <deque>
#include <span>
#include <vector>

#include "core/Ptr.h"
#include "net/ePACKET_ID.h"

namespace game {

class PacketQueue {
public:
    struct Message {
        static constexpr std::size_t MESSAGE_BUFFER_SIZE = 10240;

        Message() { bytes.reserve(MESSAGE_BUFFER_SIZE); }
        void Push(std::span<const std::uint8_t> more);
        ePACKET_ID Protocol() const;

        std::vector<std::uint8_t> bytes;
    };

    static Ptr<Message> CreateMessage();  // an empty one
    static void Release(Ptr<Message> message);

    bool Empty() const { return m_messages.empty(); }
    std::size_t Count() const { return m_messages.size(); }
    void Enqueue(Ptr<Message> message) { m_messages.push_back(std::move(message)); }
    const Message* Peek() const { return Empty() ? nullptr : m_messages.front().get(); }
    bool Dequeue();
    void Clear();
    bool Contains(ePACKET_ID protocol) const;
    void Add(PacketQueue& queue);  // moves all of its messages here

private:
    std::deque<Ptr<Message>> m_messages;
};

}  // namespace game
