/*
 * Finds the receivers of a message by its id and calls them in order. CheckPacketCaster creates
 * the entry at the first delivery or binding; both ProcessGamePacket and ProcessErrorGamePacket
 * then end in Process. Receivers may bind and unbind while a message is being delivered, so
 * Process works on a copy of the list and checks it against the live one.
 */
#include "net/PacketDispatcher.h"

#include <algorithm>

#include "core/QDebug.h"
#include "handlers/OnRecvHandle.h"
#include "net/messages/Protocol.h"

namespace game {

static void LogFailure(const MessageType& type, std::string_view why) {
    QDebug::LogError("<color=red>[NET][{0}] process error !!</color> (caster: PacketCasterFlatBuffer)\n{1}", type.name,
                     why);
}

// Pointers to elements of an unordered_map survive insertions, so a caster in use stays valid when
// a receiver causes another one to be created.
PacketDispatcher::PacketCaster* PacketDispatcher::CheckPacketCaster(ePACKET_ID protocol) {
    const auto known = m_casters.find(protocol);
    if (known != m_casters.end()) return &known->second;
    const MessageType* const type = FindMessageType(protocol);  // some answers have an id but no message
    const auto handler = OnRecvHandle::Find(protocol);
    return type && handler ? &m_casters.emplace(protocol, PacketCaster{type, handler}).first->second : nullptr;
}

bool PacketDispatcher::ProcessGamePacket(ePACKET_ID protocol, std::span<const std::uint8_t> message) {
    PacketCaster* const caster = CheckPacketCaster(protocol);
    if (!caster) return false;
    // The bytes are checked against the record before Root is used, because receivers get only an
    // untyped pointer.
    if (VerifyRecord(caster->type->record, message)) return Process(*caster, Root(message), nullptr);
    LogFailure(*caster->type, "Cast Error !!");
    return false;
}
bool PacketDispatcher::ProcessErrorGamePacket(ePACKET_ID protocol, const IPACKET_ERROR& error) {
    PacketCaster* const caster = CheckPacketCaster(protocol);
    return caster && Process(*caster, nullptr, &error);
}

bool PacketDispatcher::Process(PacketCaster& caster, const void* message, const IPACKET_ERROR* error) {
    try {
        caster.handler(message, error);
        for (const BoundReceiver& receiver : std::vector(caster.receivers)) {  // a copy: a call may change the list
            const auto is = [&](const BoundReceiver& other) { return other.object == receiver.object; };
            // If A unbinds B during its call, B is still in the copy but no longer in the live
            // list, and is skipped. An object bound meanwhile waits for the next message.
            if (!std::ranges::any_of(caster.receivers, is)) continue;
            if (!receiver.call(message, error)) std::erase_if(caster.receivers, is);
        }
        if (m_postWholeReceiver) m_postWholeReceiver(caster.type->id, message, error);
        return true;
    } catch (const std::exception& failure) {
        LogFailure(*caster.type, failure.what());
    } catch (...) {
        LogFailure(*caster.type, "something unknown was thrown");
    }
    return false;
}

bool PacketDispatcher::Bind(std::uint16_t record, BoundReceiver receiver) {
    const MessageType* const type = FindMessageType(record);
    PacketCaster* const caster = type ? CheckPacketCaster(type->id) : nullptr;
    if (!caster) return false;
    // Binding an object again replaces its earlier method for this message.
    std::erase_if(caster->receivers, [&](const BoundReceiver& known) { return known.object == receiver.object; });
    // Goes behind receivers of equal priority: a new Normal one lands after the other Normal ones
    // and before the first Last one.
    const auto later = std::ranges::upper_bound(caster->receivers, receiver.priority, {}, &BoundReceiver::priority);
    caster->receivers.insert(later, std::move(receiver));
    return true;
}
void PacketDispatcher::UnbindReceiver(const void* object) {
    for (auto& [protocol, caster] : m_casters) {
        std::erase_if(caster.receivers, [&](const BoundReceiver& receiver) { return receiver.object == object; });
    }
}

}  // namespace game
