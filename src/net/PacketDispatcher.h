// Brings each message of the server to its receivers: its handler (handlers/Handlers.def), then the objects that bound
// it, then the one that hears all. One that nobody handles reaches no one. A receiver that throws ends the delivery of
// that message and is logged.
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
    // An error comes without a message, in place of the answer that was refused.
    using Receiver = std::function<void(ePACKET_ID protocol, const void* message, const IPACKET_ERROR* error)>;
    void SetPostWholeReceiver(Receiver receiver) { m_postWholeReceiver = std::move(receiver); }

    // False when the message didn't reach everyone.
    bool ProcessGamePacket(ePACKET_ID protocol, std::span<const std::uint8_t> message);
    bool ProcessErrorGamePacket(ePACKET_ID protocol, const IPACKET_ERROR& error);

    // A method that takes a message or its error, one for each message and object. It goes with its component. False:
    // nobody handles this message, so it reaches no one.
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
        std::function<bool(const void*, const IPACKET_ERROR*)> call;  // false: it is gone
    };
    struct PacketCaster {  // serves one message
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
