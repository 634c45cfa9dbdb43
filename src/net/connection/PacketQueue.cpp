/*
 * Messages circulate: CreateMessage takes one from a shared pool, Push fills it, a queue holds it,
 * and Dequeue or Release empties it and gives it back. Whoever releases a message must not use it
 * afterwards, because the pool may hand it out again.
 */
#include "net/connection/PacketQueue.h"

#include <algorithm>

#include "core/containers/Pool.h"
#include "net/messages/Record.h"

namespace game {

void PacketQueue::Message::Push(std::span<const std::uint8_t> more) {
    if (bytes.size() + more.size() >= bytes.capacity()) {
        QDebug::LogError("Buffer Size is not enough!");
        bytes.reserve(bytes.size() + more.size());
    }
    bytes.insert(bytes.end(), more.begin(), more.end());
}
ePACKET_ID PacketQueue::Message::Protocol() const {
    // A frame too short to hold a protocol gives the zero value.
    return bytes.size() < 4 ? ePACKET_ID() : static_cast<ePACKET_ID>(proto::ReadNumber<std::uint32_t>(bytes.data()));
}

static Pool<PacketQueue::Message>& MessagePool() {
    static Pool<PacketQueue::Message> pool;
    // The static variable makes Create run just once, at the first use.
    static const bool created = pool.Create(2, 1, 0, [] { return std::make_shared<PacketQueue::Message>(); });
    static_cast<void>(created);
    return pool;
}
Ptr<PacketQueue::Message> PacketQueue::CreateMessage() {
    return MessagePool().Pop();
}
void PacketQueue::Release(Ptr<Message> message) {
    // Clearing keeps the capacity, so the next user needs no new buffer.
    message->bytes.clear();
    MessagePool().Push(std::move(message));
}

bool PacketQueue::Dequeue() {
    if (Empty()) return false;
    Release(std::move(m_messages.front()));
    m_messages.pop_front();
    return true;
}
void PacketQueue::Clear() {
    while (Dequeue()) {
    }
}
bool PacketQueue::Contains(ePACKET_ID protocol) const {
    return std::ranges::any_of(m_messages, [&](const auto& message) { return message->Protocol() == protocol; });
}
void PacketQueue::Add(PacketQueue& queue) {
    m_messages.insert(m_messages.end(), queue.m_messages.begin(), queue.m_messages.end());
    // The messages now belong to this queue. Dequeuing them here instead would put them back into
    // the pool while they still wait. The two queues must differ.
    queue.m_messages.clear();
}

}  // namespace game
