/*
 * Wraps one equipment id in a one-element list and sends it for sale.
 */
#include "net/NetGame.h"
#include "net/request/GS_INVEN.h"
#include "requests/SendHandle.h"

namespace game {

void SendHandle::SendGS_INVEN_SELL_EQUIP_REQ(const ObjID& equipment) {
    Send(request::GS_INVEN_SELL_EQUIP_REQ{.Equipments = {equipment}});
}

}  // namespace game
