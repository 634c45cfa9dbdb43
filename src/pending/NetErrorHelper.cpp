/*
 * Turns refused packets into log lines, and error codes into levels or texts. The overloads that
 * take a packet or a Json end in the one with an ID and a code, so success is filtered out in one
 * place.
 */
#include "ui/NetErrorHelper.h"

#include "core/EnumNames.h"
#include "data/LocalizedText.h"
#include "data/tables/CLIENT_ERROR_CODE_INFO.h"
#include "engine/Log.h"
#include "net/Error.h"
#include "net/IPACKET_ERROR.h"
#include "pending/NotBuilt.h"

namespace game {

bool NetErrorHelper::ShowErrorMsg(const IPACKET_ERROR* error, std::string_view) {
    // A null packet gives false before its fields are read.
    return error && ShowErrorMsg(static_cast<ePACKET_ID>(error->id), static_cast<proto::Error>(error->code));
}
bool NetErrorHelper::ShowErrorMsg(ePACKET_ID protocol, proto::Error error) {
    // Success returns before anything is logged, so a caller can pass each result and read true as
    // "there was an error".
    if (error == proto::Error::E_SUCCCEED) return false;
    NotBuilt("NetErrorHelper::ShowErrorMsg");
    engine::log(EnumText(protocol) + " was refused: " + EnumText(error));
    return true;
}
bool NetErrorHelper::ShowErrorMsg(ePACKET_ID protocol, proto::Error error, const Json&) {
    return ShowErrorMsg(protocol, error);
}
bool NetErrorHelper::IsCustomErrorMsg(proto::Error) {
    NotBuilt("NetErrorHelper::IsCustomErrorMsg");
    return false;
}
NetErrorHelper::ErrorCodeLevel NetErrorHelper::GetErrorCodeLevel(proto::Error error) {
    const auto* const row = CLIENT_ERROR_CODE_INFO::Instance().GetTABLE(EnumName(error));
    // A code without a row in the table counts as Normal.
    return row ? static_cast<ErrorCodeLevel>(row->ErrorCodeLevel) : ErrorCodeLevel::Normal;
}
void NetErrorHelper::ResetLastError() {
    NotBuilt("NetErrorHelper::ResetLastError");
}
std::string NetErrorHelper::GetErrorMsg(proto::Error error) {
    return Util::Text(EnumText(error));
}

}  // namespace game
