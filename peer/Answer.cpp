/*
 * Holds each thread's own switch for silence and turns a refusal into an ID_ERROR_ACK message.
 */
#include "peer/Answer.h"

#include "net/answer/ID_ERROR.h"

namespace peer {

using namespace game;

thread_local bool Unheard::s_isOn = false;

Answer Refusal(ePACKET_ID answer, int error) {
    return Make(answer::ID_ERROR_ACK{.ProtocolID = static_cast<int>(answer), .ErrorNo = error, .Desc = "refused"});
}

}  // namespace peer
