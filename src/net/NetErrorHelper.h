// Shows a server's error to the player, as prominently as CLIENT_ERROR_CODE_INFO says. Some errors need more than a
// message, such as a new login, a reboot or a countdown; CustomErrors.cpp lists them. An error that keeps the player
// out of the game always comes with at least a button to start again.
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

    // These return whether there was an error. ID_HTTP stands for all servers but the game server. `resultData` is what
    // came with the error; `desc` becomes its "msg".
    static bool ShowErrorMsg(const IPACKET_ERROR* error, std::string_view desc = {});
    static bool ShowErrorMsg(ePACKET_ID protocol, proto::Error error);
    static bool ShowErrorMsg(ePACKET_ID protocol, proto::Error error, const Json& resultData);
    static bool ShowLoginError(proto::Error error, const Json& resultData);  // before the game server is reached
    static bool ShowErrorMsgInternal(ePACKET_ID protocol, proto::Error error, ErrorCodeLevel level);  // message only

    static std::string GetErrorMsg(proto::Error error);  // the text for the player
    static ErrorCodeLevel GetErrorCodeLevel(proto::Error error);

    // The errors in CustomErrors.cpp.
    static bool IsCustomErrorMsg(proto::Error error);
    static bool IsCustomWayOn(proto::Error error);  // its handling does more than show what is missing
    static bool ProcessCustomErrorMsg(ePACKET_ID protocol, proto::Error error,
                                      const Json& resultData);  // false: the message must still be shown

    // The last error that was shown, until the connection is reset.
    static proto::Error LastError() { return s_lastError; }
    static void ResetLastError() { s_lastError = {}; }

private:
    static bool Show(ePACKET_ID protocol, proto::Error error, const Json& resultData, bool keepsOut);
    static inline proto::Error s_lastError{};
};

}  // namespace game
