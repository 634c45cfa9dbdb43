// MessageBox::ShowEquipmentSell: asks before a piece of equipment is sold, and sells it.
#include "data/rows/EquipmentRefunds.h"
#include "data/shown/ContentLook.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_ITEM_EQUIP_INFO.h"
#include "data/tables/COMMON_ITEM_EQUIP_INFO.h"
#include "model/User.h"
#include "model/items/EquipInventoryContainer.h"
#include "requests/Items.h"
#include "ui/messages/MessageBox.h"
#include "ui/messages/ToastMessage.h"

namespace game {

// Runs when the player says yes, which can be long after the box was built. The item is therefore
// looked up again: if it's gone, nothing is sent, and if it has been locked, the player gets a
// toast instead of a sale.
static void Sell(const ObjID& itemID) {
    const auto item = User::EquipInventoryContainer().GetData(itemID);
    if (!item) return;
    if (item->Locked) {
        ToastMessage::Show(Util::Text("E_EQUIP_CMD_CONSUME_IMPOSSIBLE"));
    } else {
        SendHandle::SendGS_INVEN_SELL_EQUIP_REQ(itemID);
    }
}

int MessageBox::ShowEquipmentSell(const ObjID& itemID) {
    constexpr std::string_view kMessageID = "MSGID_CONFIRMEQUIPMENTSELL";
    // While the question is still waiting, a second call gets the waiting box's number and builds
    // nothing. That box keeps asking about its own item, even if `itemID` is another one now.
    if (const int waiting = Find(kMessageID)) return waiting;
    const auto item = User::EquipInventoryContainer().GetData(itemID);
    if (!item || !COMMON_ITEM_EQUIP_INFO::Instance().GetTABLE(item->Kind(), item->Level)) return 0;
    const auto looks = CLIENT_ITEM_EQUIP_INFO::Instance().GetCollectTABLE(item->Kind());
    // The name below is taken from `looks[0]`, so an empty list has to end here.
    if (looks.empty()) return 0;
    const std::string name = Util::GetEquipmentName(looks[0].Name, item->IsCommanderEquip, item->Tier) + " " +
                             Util::MakeEquipmentLVText(item->Level, true);
    // The callback captures `itemID` by copy, because the caller's reference may no longer be
    // valid when the answer comes.
    return ShowIconList(kMessageID, Util::Text("BASE_UI_HERO_CAMP_DETAIL_DESC_12"),
                        Util::TextFormat("BASE_UI_WORKSHOP_DETAIL_DESC_24", name), Util::Text("COMMON_UI_TEXT_008"),
                        EquipmentRefunds(item->Kind(), item->Level, item->AwakenLv), [itemID](const Feedback& answer) {
                            if (answer.Yes()) Sell(itemID);
                        });
}

}  // namespace game
