/*
 * Describes to the shared purchase popup how points of a battle pass are sold. MakePlan gives it
 * the pass, the points the player has and the number a tier needs; Buy sends the chosen amount
 * with the KIND of the event.
 */
#include "ui/shop/GUI_PointPurchasePopup.h"

#include "core/Enums.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/events/MissionEventManager.h"
#include "model/player/ResourcePointContainer.h"
#include "requests/Events.h"

namespace game {

void GUI_PointPurchasePopup::OnBuilt() {
    PassPurchasePopup::OnBuilt();
    TakeParam(m_param);
}
PassPurchasePopup::Plan GUI_PointPurchasePopup::MakePlan() const {
    const Pass pass = FindPass(EnumPassCategory::Battle, static_cast<std::int64_t>(m_param.EventID.KIND()));
    // The last tier sets the upper bound, so it is taken to be the highest; without tiers the
    // bound is 0 and back() isn't called.
    return {.pass = pass,
            .isSold = pass.IsOffered() && MissionEventManager::Get_ScheduleObj(m_param.EventID),
            .has = User::ResourcePointContainer().GetAmount(pass.points),
            .most = pass.tiers.empty() ? 0 : pass.tiers.back().needPoint,
            .first = 100,
            .needed = [](const PassTier& tier) { return std::int64_t{tier.needPoint}; },
            .title = "SHOP_GEM_BILLING_CHECK",
            .question = "COMMON_PASS_POPUP_POINTPURCHASE"};
}
bool GUI_PointPurchasePopup::Buy(std::int64_t points) {
    return SendHandle::SendGS_PASS_EXP_PURCHASE_REQ(static_cast<std::int32_t>(m_param.EventID.KIND()),
                                                    static_cast<std::int32_t>(points));
}

static const Named<GUI_PointPurchasePopup> s_named;

}  // namespace game
