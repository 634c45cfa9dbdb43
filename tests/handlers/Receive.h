// Passes a message of the server straight to its handler.
//     Receive(answer::GS_BUILDING_LAB_NFY{.KIND = 5, .LV = 2});
#pragma once
#include "handlers/OnRecvHandle.h"
#include "net/messages/Protocol.h"
#include "net/messages/Request.h"

namespace game {

template <class Message>
void Receive(const Message& message) {
    const auto bytes = ToBytes(message);
    OnRecvHandle::Find(Message::kProtocol)(Root(bytes), nullptr);
}

}  // namespace game
