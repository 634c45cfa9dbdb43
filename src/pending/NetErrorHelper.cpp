#include "ui/NetErrorHelper.h"

#include "core/EnumNames.h"
#include "data/LocalizedText.h"
#include "engine/Log.h"
#include "net/Error.h"
#include "net/IPACKET_ERROR.h"
#include "pending/NotBuilt.h"

namespace game {

bool NetErrorHelper::ShowErrorMsg(const IPACKET_ERROR* error, std::string_view) {
    return error && ShowErrorMsg(static_cast<ePACKET_ID>(error->id), static_cast<proto::Error>(error->code));
}
bool NetErrorHelper::ShowErrorMsg(ePACKET_ID protocol, proto::Error error) {
    if (error == proto::Error::E_SUCCCEED) return false;
    NotBuilt("NetErrorHelper::ShowErrorMsg");
    engine::log(EnumText(protocol) + " was refused: " + EnumText(error));
    return true;
}
void NetErrorHelper::ResetLastError() {
    NotBuilt("NetErrorHelper::ResetLastError");
}
std::string NetErrorHelper::GetErrorMsg(proto::Error error) {
    return Util::Text(EnumText(error));
}

}  // namespace game
