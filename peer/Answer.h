// The messages with which the game server answers a request, in their order. Without any, it refuses the request.
//     return {Make(answer::GS_GUILD_APPLY_ACK{}), Changed(me, {.Assets = Supplies(me)})};
#pragma once
#include <cstdint>
#include <vector>

#include "net/ePACKET_ID.h"
#include "net/messages/Request.h"

namespace peer {

struct Answer {
    game::ePACKET_ID protocol;
    std::vector<std::uint8_t> message;
};
using Answers = std::vector<Answer>;

Answer Refusal(game::ePACKET_ID answer, int error);  // answer: the message that it replaces
template <class Message>
Answer Make(const Message& message) {
    return {Message::kProtocol, game::ToBytes(message)};
}

}  // namespace peer
