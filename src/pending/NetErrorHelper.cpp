#include "ui/NetErrorHelper.h"

#include "pending/NotBuilt.h"

namespace game {

bool NetErrorHelper::ShowErrorMsg(const IPACKET_ERROR* error) {
    if (error) NotBuilt("NetErrorHelper::ShowErrorMsg");
    return error != nullptr;
}

}  // namespace game
