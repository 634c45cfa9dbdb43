// Shows what a server refused, as loudly as CLIENT_ERROR_CODE_INFO says. Some errors need more than a message: a new
// login, a reboot, a countdown. CustomErrors.cpp lists them. Whatever refuses the way into the game, the player gets at
// least a button that begins it anew.
//     if (NetErrorHelper::ShowErrorMsg(error)) return;
#pragma once
#include <cstdint>
#include <string>
#include <string_view>

#include "net/ePACKET_ID.h"

namespace game {

class Json;
namespace proto {
enum class Error : std::int32_t;
}
struct IPACKET_ERROR;

class NetErrorHelper {
public:
    enum class ErrorCodeLevel { Normal, Warning, Error, Critical, Shutdown };

    // True when there was one. ID_HTTP stands for all servers but the game's. What came along with the error is in the
    // data, `desc` as its "msg".
    static bool ShowErrorMsg(const IPACKET_ERROR* error, std::string_view desc = {});
    static bool ShowErrorMsg(ePACKET_ID protocol, proto::Error error);
    static bool ShowErrorMsg(ePACKET_ID protocol, proto::Error error, const Json& resultData);
    static bool ShowLoginError(proto::Error error, const Json& resultData);  // of the servers before the game's
    static bool ShowErrorMsgInternal(ePACKET_ID protocol, proto::Error error, ErrorCodeLevel level);  // as a message

    static std::string GetErrorMsg(proto::Error error);  // what players read
    static ErrorCodeLevel GetErrorCodeLevel(proto::Error error);

    // Those of CustomErrors.cpp.
    static bool IsCustomErrorMsg(proto::Error error);
    static bool IsCustomWayOn(proto::Error error);  // it does more than tell what is missing
    static bool ProcessCustomErrorMsg(ePACKET_ID protocol, proto::Error error,
                                      const Json& resultData);  // false: show it

    // The latest that was shown, until the connection is made anew.
    static proto::Error LastError() { return s_lastError; }
    static void ResetLastError() { s_lastError = {}; }

private:
    static bool Show(ePACKET_ID protocol, proto::Error error, const Json& resultData, bool keepsOut);
    static inline proto::Error s_lastError{};
};

}  // namespace game
