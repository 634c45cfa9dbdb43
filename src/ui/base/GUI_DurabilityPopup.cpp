/*
 * Shows the castle's hit points, its recovery per minute and the two ways to repair it. ShowAll
 * reads everything from the castle's current data and sets texts and buttons together; it runs on
 * each loop, so the bar and the countdown keep moving. The click handlers only send a request, and
 * its result appears with a later redraw.
 */
#include "ui/base/GUI_DurabilityPopup.h"

#include "core/time/RealTimer.h"
#include "core/time/TimeCheck.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/TimeText.h"
#include "data/tables/COMMON_BUILDING_CASTLE_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/base/BuildingKinds.h"
#include "net/proto/GS_BUILDING.h"
#include "requests/Base.h"
#include "ui/controls/Controls.h"

namespace game {

using Castles = COMMON_BUILDING_CASTLE_INFO;

void GUI_DurabilityPopup::OnBuilt() {
    using Me = GUI_DurabilityPopup;
    Draws(&Me::ShowAll);
    BindControlEvent(btn_ImmediateRepair, &Me::OnClickRepair);
    BindControlEvent(btn_FreeRepair, &Me::OnClickFreeRepair);
}

void GUI_DurabilityPopup::ShowAll() {
    const auto castle = User::BuildingContainer().Castle();
    // Without a castle the popup closes; without a table row for its level it stays open and
    // leaves its controls as they are.
    if (!castle) return Close();
    const auto* const row = Castles::Instance().GetTABLE(castle->BuildingLevel);
    if (!row) return;
    const std::int64_t now = castle->GetNowHP(), most = castle->HPMAX;
    const bool isDamaged = now < most;
    // The wait is added in seconds before the conversion: a FreeRepairTime of 1000 and a wait of
    // 600 make the repair free from second 1600 on.
    const DateTime free =
        Util::ConvertUTCSecondsToDateTime(castle->FreeRepairTime + Castles::CASTLE_DAMAGE_FREE_REPAIR_TIME);
    const bool isFree = Util::IsTimeExpired(free);

    lbl_Durability->text = std::to_string(now) + " / " + std::to_string(most);
    // The casts matter, because whole numbers would turn 300 of 400 into 0 instead of 0.75. A
    // maximum of 0 shows a full bar instead of dividing by zero.
    bar_Durability->value = most > 0 ? static_cast<float>(now) / static_cast<float>(most) : 1;
    lbl_NPCText->text =
        Util::Text(isDamaged ? "BASE_UI_HEADQUARTER_DETAIL_DESC_04" : "BASE_UI_HEADQUARTER_DETAIL_DESC_05");
    lbl_RecoverAmoutPer60Second->text =
        Util::Text("BASE_UI_HEADQUARTER_DETAIL_DESC_07") + " : " + std::to_string(Castles::GetRecoveryPerMinute(*row));
    if (!row->RepairConsumptions.empty()) {
        lbl_ImmediateGold->text = std::to_string(row->RepairConsumptions.front().Value1());
    }

    // There are three states. Undamaged: the free button shows but is disabled, as is the gold
    // one. Damaged and still waiting: the countdown takes the free button's place and gold can be
    // used. Damaged and free: only the free button works, so nobody pays for what costs nothing.
    Show(btn_FreeRepair, !isDamaged || isFree);
    SetUsable(btn_FreeRepair, isDamaged && isFree);
    Show(btn_FreeRepairRemainTime, isDamaged && !isFree);
    SetUsable(btn_FreeRepairRemainTime, false);
    SetUsable(btn_ImmediateRepair, isDamaged && !isFree);
    lbl_FreeRepairRemainTime->text = Util::RealTimeSpanToDigitalString(free, {.absolutely = true});
}

void GUI_DurabilityPopup::OnClickRepair() {
    AskOnce<proto::GS_BUILDING_CASTLE_REPAIR_ACK>(SendHandle::SendGS_BUILDING_CASTLE_REPAIR_REQ);
}
void GUI_DurabilityPopup::OnClickFreeRepair() {
    AskOnce<proto::GS_BUILDING_CASTLE_FREEREPAIR_ACK>(SendHandle::SendGS_BUILDING_CASTLE_FREEREPAIR_REQ);
}

static const Named<GUI_DurabilityPopup> s_named;

}  // namespace game
