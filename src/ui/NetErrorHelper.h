// Shows what the server refused, as loudly as the error deserves.
#pragma once
#include <cstdint>

#include "net/ePACKET_ID.h"

namespace game {

namespace proto {
enum class Error : std::int32_t;
}
struct IPACKET_ERROR;

class NetErrorHelper {
public:
    static bool ShowErrorMsg(const IPACKET_ERROR* error);  // true when there was one
    static bool ShowErrorMsg(ePACKET_ID protocol, proto::Error error);
    static void ResetLastError();
};

}  // namespace game
