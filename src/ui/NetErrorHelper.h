// Shows what the server refused, as loudly as the error deserves.
#pragma once
#include <cstdint>
#include <string>
#include <string_view>

#include "net/ePACKET_ID.h"

namespace game {

namespace proto {
enum class Error : std::int32_t;
}
struct IPACKET_ERROR;

class NetErrorHelper {
public:
    // True when there was one. Some errors have a box of their own, which may show `desc`.
    static bool ShowErrorMsg(const IPACKET_ERROR* error, std::string_view desc = {});
    static bool ShowErrorMsg(ePACKET_ID protocol, proto::Error error);
    static void ResetLastError();
    static std::string GetErrorMsg(proto::Error error);  // what players read
};

}  // namespace game
