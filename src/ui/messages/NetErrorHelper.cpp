/*
 * Turns an error code from the server or from login into what the player sees. The public
 * overloads all lead to Show, which remembers the error, may offer it to ProcessCustomErrorMsg,
 * and otherwise picks a level for ShowErrorMsgInternal. That level decides between a toast, a
 * message box, a restart and quitting. Their result is false when there was no error to report.
 */
#include "net/NetErrorHelper.h"

#include <algorithm>

#include "core/EnumNames.h"
#include "core/text/Json.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_ERROR_CODE_INFO.h"
#include "net/Error.h"
#include "net/IPACKET_ERROR.h"
#include "net/NetGame.h"
#include "net/RuntimeData.h"
#include "platform/device/Phone.h"
#include "ui/messages/MessageBox.h"
#include "ui/messages/ToastMessage.h"

namespace game {

bool NetErrorHelper::ShowErrorMsg(const IPACKET_ERROR* error, std::string_view desc) {
    if (!error) return false;
    // The description reaches ProcessCustomErrorMsg under the key "msg". The general message is
    // built from the code alone and doesn't contain it.
    return ShowErrorMsg(static_cast<ePACKET_ID>(error->id), static_cast<proto::Error>(error->code),
                        desc.empty() ? Json() : Json::Object{{"msg", desc}});
}
bool NetErrorHelper::ShowErrorMsg(ePACKET_ID protocol, proto::Error error) {
    return ShowErrorMsg(protocol, error, Json());
}

// Whether the player can't get into the game without this answer.
static bool KeepsOut(ePACKET_ID protocol) {
    using enum ePACKET_ID;
    static constexpr ePACKET_ID kWayIn[] = {GS_LOGIN_ACK,          GS_LOGIN_RELOGIN_ACK,     GS_LOGIN_CREATE_ACK,
                                            GS_ACCOUNT_CREATE_ACK, GS_ACCOUNT_TRANSLATE_ACK, GS_ACCOUNT_COPY_ACK,
                                            GS_BASE_GAMESTART_ACK};
    return std::ranges::find(kWayIn, protocol) != std::end(kWayIn);
}
bool NetErrorHelper::ShowErrorMsg(ePACKET_ID protocol, proto::Error error, const Json& resultData) {
    return Show(protocol, error, resultData, KeepsOut(protocol));
}
bool NetErrorHelper::ShowLoginError(proto::Error error, const Json& resultData) {
    // ID_HTTP isn't among the answers that KeepsOut knows, so the flag is passed directly.
    return Show(ePACKET_ID::ID_HTTP, error, resultData, true);
}
bool NetErrorHelper::Show(ePACKET_ID protocol, proto::Error error, const Json& resultData, bool keepsOut) {
    if (error == proto::Error::E_SUCCCEED) return false;
    s_lastError = error;
    // An error that keeps the player out skips the custom handling unless IsCustomWayOn allows it,
    // so that by default it reaches the restart message below.
    if ((!keepsOut || IsCustomWayOn(error)) && ProcessCustomErrorMsg(protocol, error, resultData)) return true;
    // The level from the table can be raised here but not lowered. An error without a row counts
    // as Normal, yet after a failed GS_LOGIN_ACK it is shown as Critical. std::max compares the
    // enum's values, so their order matters.
    const ErrorCodeLevel least = keepsOut ? ErrorCodeLevel::Critical : ErrorCodeLevel::Normal;
    return ShowErrorMsgInternal(protocol, error, std::max(GetErrorCodeLevel(error), least));
}

// An error that is newer than this client has only a number, but the texts may have an entry under that number.
static bool HasName(proto::Error error) {
    const std::string name(EnumText(error));
    // Util::Text is expected to give back the key itself if it has no entry. The name "12345" thus
    // counts when the texts translate it to something else.
    return name.starts_with("E_") || Util::Text(name) != name;
}
bool NetErrorHelper::ShowErrorMsgInternal(ePACKET_ID protocol, proto::Error error, ErrorCodeLevel level) {
    if (error == proto::Error::E_SUCCCEED) return false;
    const std::string text = GetErrorMsg(error);
    const auto code = static_cast<std::int32_t>(error);
    // With the text "Failed", protocol 1001 and code 7 this gives "Failed (1001:7)".
    const std::string withProtocol = *Format("{0} ({1}:{2})", text, static_cast<std::int64_t>(protocol), code);
    switch (level) {
        case ErrorCodeLevel::Normal:
            // Without a name the text is just the general one, so the number is added to tell such
            // errors apart.
            ToastMessage::Show(HasName(error) ? text : *Format("{0} ({1})", text, code));
            break;
        case ErrorCodeLevel::Warning:
            MessageBox::Show(Util::Text("UI_COMMON_NOTICE"), *Format("{0} ({1})", text, code));
            break;
        case ErrorCodeLevel::Error:
            ToastMessage::ShowFirst(withProtocol);
            break;
        case ErrorCodeLevel::Critical:
            MessageBox::ShowRestartNotify(withProtocol);
            RuntimeData::ResetRefreshConfigServerInfo();
            break;
        case ErrorCodeLevel::Shutdown:
            // Whatever the answer to this box, the connection is closed first and then the
            // application quits.
            MessageBox::ShowConfirmMsg(withProtocol, [](const MessageBox::Feedback&) {
                NetGame::Instance().Close(NetGame::EnumClose::Silently);
                Util::AppQuit();
            });
            break;
    }
    return true;
}

std::string NetErrorHelper::GetErrorMsg(proto::Error error) {
    const std::string text = HasName(error) ? Util::Text(EnumText(error)) : "";
    // Also covers a named error whose text is empty, so both cases end with the same general text.
    return text.empty() ? Util::Text("E_SUCCCEED") : text;
}
NetErrorHelper::ErrorCodeLevel NetErrorHelper::GetErrorCodeLevel(proto::Error error) {
    const auto* const row = CLIENT_ERROR_CODE_INFO::Instance().GetTABLE(EnumText(error));
    return row ? static_cast<ErrorCodeLevel>(row->ErrorCodeLevel) : ErrorCodeLevel::Normal;
}

}  // namespace game
