// The messages with which the game server answers a request, in their order. Without any, it refuses the request.
//     return {Make(answer::GS_GUILD_APPLY_ACK{}), Changed(me, {.Assets = Supplies(me)})};
#pragma once
#include <cstdint>
#include <utility>
#include <vector>

#include "net/ePACKET_ID.h"
#include "net/messages/Request.h"

namespace peer {

struct Answer {
    game::ePACKET_ID protocol;
    std::vector<std::uint8_t> message;
};
using Answers = std::vector<Answer>;

// While it lives, nobody hears what this thread answers: Make leaves the messages empty, which saves much time when
// thousands of orders are replayed.
class Unheard {
public:
    Unheard() : m_before(std::exchange(s_isOn, true)) {}
    ~Unheard() { s_isOn = m_before; }
    Unheard(const Unheard&) = delete;
    Unheard& operator=(const Unheard&) = delete;
    static bool IsOn() { return s_isOn; }

private:
    static thread_local bool s_isOn;
    bool m_before;
};

Answer Refusal(game::ePACKET_ID answer, int error);  // answer: the message that it replaces
template <class Message>
Answer Make(const Message& message) {
    if (Unheard::IsOn()) return {Message::kProtocol, {}};
    return {Message::kProtocol, game::ToBytes(message)};
}

}  // namespace peer
