// Handles the server's messages: one function for each, which brings the message into the model. Handlers.def lists
// them.
#pragma once
#include "net/ePACKET_ID.h"

namespace game {
struct IPACKET_ERROR;
namespace proto {
#define HANDLER(name) struct name;
#define HANDLER_WITH_ERROR HANDLER
#define HANDLER_ERROR_ONLY(name)
#include "handlers/Handlers.def"
#undef HANDLER
#undef HANDLER_WITH_ERROR
}  // namespace proto

struct OnRecvHandle {
#define HANDLER(name) static void name(const proto::name& message);
#define HANDLER_WITH_ERROR(name) static void name(const proto::name* message, const IPACKET_ERROR* error);
#include "handlers/Handlers.def"
#undef HANDLER
#undef HANDLER_WITH_ERROR
#undef HANDLER_ERROR_ONLY

    // Takes a verified message, or an error in its place. Null: no function handles this message.
    using Call = void (*)(const void* message, const IPACKET_ERROR* error);
    static Call Find(ePACKET_ID protocol);
};

}  // namespace game
