/*
 * Lets the player pick how often to exchange the needed things for a reward, then sends that
 * number to the server. ShowAll sets the slider's range from Most, and ShowCount turns the chosen
 * number into a price, a reward amount and a colour. Both the exchange and the collection layout
 * end in OnClickExchange, and m_param.isCollection decides which of the two is visible.
 */
#include "ui/items/GUI_ItemExchangePopup.h"

#include <algorithm>

#include "data/shown/Amount.h"
#include "data/shown/ContentLook.h"
#include "data/shown/FontColor.h"
#include "data/shown/LocalizedText.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/items/EquipmentNames.h"
#include "model/player/Prices.h"
#include "model/player/ResourcePointContainer.h"
#include "platform/shop/AdvertiseManager.h"
#include "requests/Events.h"

namespace game {

void GUI_ItemExchangePopup::OnBuilt() {
    using Me = GUI_ItemExchangePopup;
    NeedParam(m_param, &Me::Begin);
    // The range depends on held items as well as on the counter, so both kinds of data are named
    // here.
    Draws(&Me::ShowAll, {ID::DATA_BASE_INFO_ITEM, ID::DATA_BASE_INFO_RESOURCEPOINT});
    count.Bind(this, &Me::ShowCount);
    BindControlEvent(m_btn_useExchange, &Me::OnClickExchange);
    BindControlEvent(m_btn_useCollect, &Me::OnClickExchange);
    m_closeButtons = {m_btn_Cancel};
}
void GUI_ItemExchangePopup::OnOpened(const Param&) {
    AdvertiseManager::LoadAdMobRV();
}

// How many exchanges are possible. A thing that a collection lists twice is needed twice.
std::int64_t GUI_ItemExchangePopup::Most() const {
    // Starts from what the event still allows, then lowers it for each need. With a limit of 5 and
    // 2 made, 3 remain; holding 25 of a thing that costs 10 lowers this to 2. The result can be 0
    // or less.
    std::int64_t most = m_param.limit - User::ResourcePointContainer().GetAmount(m_param.counter);
    for (const ContentValue& need : Util::ConvertConsumptions(m_param.needs, 1)) {
        const auto state = Util::GetConsumptionState(ObjID(need.ContentID, need.Value));
        // A need with no positive value gives 0, which also avoids a division by zero.
        most = std::min(most, need.Value > 0 ? state.Current / need.Value : 0);
        // Outside a collection only the first need limits the count, and it is also the one whose
        // icon and price are shown.
        if (!m_param.isCollection) break;
    }
    return most;
}
static bool IsEnough(const std::vector<ObjID>& needs, std::int64_t count) {
    return Util::VerifyConsumptionsNew(Util::ConvertConsumptions(needs, count));
}

void GUI_ItemExchangePopup::ShowAll() {
    const std::string name = Util::GetObjIDName(m_param.reward);
    m_lbl_Title->text = Util::TextFormat("COMMON_UI_RESOURCE_CHARGE_BUY_TITLE", name);
    m_lbl_SubTitle->text = Util::TextFormat("COMMON_UI_CHANGE_EVENT_BUY_DESC", name);
    Show(m_go_btnGroup_Exchange, !m_param.isCollection);
    Show(m_go_btnGroup_Collect, m_param.isCollection);
    if (!m_param.needs.empty()) Util::SetIcon(m_spr_ConsumptionSpr, m_param.needs.front());
    (*m_Item_Slot)->Make(m_param.reward);
    // If no exchange is possible, the range still holds 1, so the popup can show what a single
    // exchange costs.
    count.SetRange(1, std::max<std::int64_t>(1, Most()));
}
void GUI_ItemExchangePopup::ShowCount(std::int64_t chosen) {
    // The colour covers all needs at the chosen count, although the price beside it is that of the
    // first one. It does not reflect the event's limit.
    const FONT_COLOR color = IsEnough(m_param.needs, chosen) ? FONT_COLOR::WHITE_1 : FONT_COLOR::RED_1;
    const std::int64_t price = m_param.needs.empty() ? 0 : m_param.needs.front().Value1() * chosen;
    m_lbl_SliderCount->text = std::to_string(chosen);
    m_lbl_ConsumptionItemCount->text = Util::WholeAmount(price);
    Util::LabelColorTo(m_lbl_ConsumptionItemCount, color);
    Util::LabelColorTo(m_lbl_useCollect, color);
    (*m_Item_Slot)->SetCount(true, std::to_string(m_param.reward.Value1() * chosen));
}
void GUI_ItemExchangePopup::OnClickExchange() {
    const auto times = static_cast<std::int32_t>(count.Count());
    if (SendHandle::SendGS_EXCHANGE_REQ(m_param.eventRun, static_cast<std::int32_t>(m_param.counter), times)) Close();
}

static const Named<GUI_ItemExchangePopup> s_named;

}  // namespace game
