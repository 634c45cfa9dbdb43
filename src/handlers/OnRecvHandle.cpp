/*
 * Maps a packet ID to the function that handles it, through a table built once from Handlers.def.
 * Each entry is a lambda that passes the untyped message and the error to Run, and the handler's
 * own signature picks the overload: either Run deals with the error first, or the handler gets
 * both.
 */
#include "handlers/OnRecvHandle.h"

#include <unordered_map>

#include "net/NetErrorHelper.h"

namespace game {

template <class Message>
static void Run(void (*handler)(const Message&), const void* message, const IPACKET_ERROR* error) {
    // An error with code 0 shows nothing and comes without a message, so there is nothing to store either.
    if (!NetErrorHelper::ShowErrorMsg(error) && message) handler(*static_cast<const Message*>(message));
}
template <class Message>
static void Run(void (*handler)(const Message*, const IPACKET_ERROR*), const void* message,
                const IPACKET_ERROR* error) {
    // The message may be null here, so a handler of this form has to test it itself.
    handler(static_cast<const Message*>(message), error);
}

OnRecvHandle::Call OnRecvHandle::Find(ePACKET_ID protocol) {
    static const std::unordered_map<ePACKET_ID, Call> calls = {
#define HANDLER(name)  \
    {ePACKET_ID::name, \
     [](const void* message, const IPACKET_ERROR* error) { Run(&OnRecvHandle::name, message, error); }},
#define HANDLER_WITH_ERROR HANDLER
#define HANDLER_ERROR_ONLY(name) \
    {ePACKET_ID::name, [](const void*, const IPACKET_ERROR* error) { NetErrorHelper::ShowErrorMsg(error); }},
#include "handlers/Handlers.def"
#undef HANDLER
#undef HANDLER_WITH_ERROR
#undef HANDLER_ERROR_ONLY
    };
    const auto found = calls.find(protocol);
    return found != calls.end() ? found->second : nullptr;
}

}  // namespace game
