// Delivers each message of the server to its receivers: first to its handler (handlers/Handlers.def), then to the
// objects bound to it, then to the receiver of all messages. A message without a handler isn't delivered. When a
// receiver throws, the exception is logged and the delivery of that message ends.
#pragma once
#include <cstdint>
#include <functional>
#include <span>
#include <unordered_map>
#include <vector>

#include "engine/Callable.h"
#include "net/ePACKET_ID.h"

namespace game {

struct IPACKET_ERROR;
struct MessageType;

enum class eReceiverPriority { First, Normal, Last };

class PacketDispatcher {
public:
    // An error comes in place of the refused answer; `message` is null then.
    using Receiver = std::function<void(ePACKET_ID protocol, const void* message, const IPACKET_ERROR* error)>;
    void SetPostWholeReceiver(Receiver receiver) { m_postWholeReceiver = std::move(receiver); }

    // False when the message didn't reach all of its receivers.
    bool ProcessGamePacket(ePACKET_ID protocol, std::span<const std::uint8_t> message);
    bool ProcessErrorGamePacket(ePACKET_ID protocol, const IPACKET_ERROR& error);

    // Binds a method that takes a message or its error, one for each message and object, until the object is destroyed.
    // Returns false when the message has no handler, since it isn't delivered then.
    template <class T, class Message>
    bool BindReceiver(T* object, void (T::*method)(const Message*, const IPACKET_ERROR*), eReceiverPriority priority) {
        const engine::Callable<void(const Message*, const IPACKET_ERROR*)> receiver(object, method);
        return Bind(Message::kIndex, {object, priority, [receiver](const void* message, const IPACKET_ERROR* error) {
                                          if (receiver) receiver(static_cast<const Message*>(message), error);
                                          return static_cast<bool>(receiver);
                                      }});
    }
    void UnbindReceiver(const void* object);

private:
    struct BoundReceiver {
        const void* object;
        eReceiverPriority priority;
        std::function<bool(const void*, const IPACKET_ERROR*)> call;  // false: the object is gone
    };
    struct PacketCaster {  // the receivers of one message
        const MessageType* type;
        void (*handler)(const void*, const IPACKET_ERROR*);
        std::vector<BoundReceiver> receivers = {};
    };

    PacketCaster* CheckPacketCaster(ePACKET_ID protocol);
    bool Process(PacketCaster& caster, const void* message, const IPACKET_ERROR* error);
    bool Bind(std::uint16_t record, BoundReceiver receiver);

    std::unordered_map<ePACKET_ID, PacketCaster> m_casters;
    Receiver m_postWholeReceiver;
};

}  // namespace game
