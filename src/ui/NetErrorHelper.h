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
class Json;
struct IPACKET_ERROR;

class NetErrorHelper {
public:
    enum class ErrorCodeLevel { Normal, Warning, Error, Critical, Shutdown };

    // True when there was one. Some errors have a box of their own, which may show `desc`.
    static bool ShowErrorMsg(const IPACKET_ERROR* error, std::string_view desc = {});
    static bool ShowErrorMsg(ePACKET_ID protocol, proto::Error error);
    static bool ShowErrorMsg(ePACKET_ID protocol, proto::Error error, const Json& resultData);  // what came with it
    static bool IsCustomErrorMsg(proto::Error error);  // it has a way of its own to be shown
    static ErrorCodeLevel GetErrorCodeLevel(proto::Error error);
    static void ResetLastError();
    static std::string GetErrorMsg(proto::Error error);  // what players read
};

}  // namespace game
