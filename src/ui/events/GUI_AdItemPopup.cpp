/*
 * Offers a piece of equipment for watching an advert within a limited time. The first opening asks
 * the server to start the offer, and Tick counts down from its begin time. The popup closes itself
 * when the time runs out or the reward has been counted. State lives in the advert history rather
 * than in the popup, so each method fetches the offer anew.
 */
#include "ui/events/GUI_AdItemPopup.h"

#include "core/events/Raise.h"
#include "core/time/RealTimer.h"
#include "data/shown/ContentLook.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/TimeText.h"
#include "data/tables/COMMON_ADVERTISE_INFO.h"
#include "data/tables/COMMON_EQUIPMENT_REAWARD_INFO.h"
#include "engine/Named.h"
#include "events/UIEvents.h"
#include "model/User.h"
#include "model/player/AdHistoryContainer.h"
#include "requests/Events.h"
#include "requests/FunnelLog.h"
#include "ui/controls/WebPicture.h"
#include "ui/messages/ToastMessage.h"

namespace game {

using Adverts = COMMON_ADVERTISE_INFO;
static constexpr auto kOffer = EnumAdvertiseType::SpecialReward;
static constexpr std::int64_t kFunnel = 301070;

static const Adverts::tagITEMTYPETABLE* OfferRow() {
    return Adverts::Instance().GetItemTypeTable(kOffer);
}
// A missing table row, a missing history entry and a begin time of 0 all give null, so callers
// have one case to check.
static Ptr<const AdvertiseRewardObj> Offer() {  // null until the server has started the offer
    const auto* const row = OfferRow();
    const auto offer =
        row ? User::AdHistoryContainer().GetData(kOffer, static_cast<std::uint64_t>(row->KIND)) : nullptr;
    return offer && offer->BeginTime != 0 ? offer : nullptr;
}
// Returns false without sending when the offer has no table row, otherwise the result of the
// sending.
static bool AskServer(std::int32_t step, bool watches) {
    const auto* const row = OfferRow();
    return row && SendHandle::SendGS_ADVERTISE_LIMITED_REWARD_REQ(step, row->KIND, User::UserID(), watches,
                                                                  enumAdViewType::ADXType);
}

void GUI_AdItemPopup::OnBuilt() {
    using Me = GUI_AdItemPopup;
    m_closeButtons = {btn_Close};
    Draws(&Me::ShowReward, {ID::DATA_BASE_INFO_ADVERTISE_REWARD});
    Draws(&Me::ShowButton, {ID::UI_ADVERTISE_BUTTON_DISENABLE_RELEASE});
    btn_View.Bind(this, &Me::OnClickView);
    Every(500ms, &Me::Tick);
}
void GUI_AdItemPopup::OnOpened(const Param&) {
    constexpr std::int32_t kBegin = 1;
    // Asked again at each opening until the offer has a begin time.
    if (!Offer()) AskServer(kBegin, false);  // starts the offer's time, without an advert
    Util::SetTexture(tex_Image, std::string(Adverts::AD_SPECIAL_LIMIT_IMAGE_URL), go_Loading);
}
void GUI_AdItemPopup::OnClosed(bool) {
    Util::SendFunnelLog(kFunnel, {0});
    Raise(UI_POPUP_CLOSE{eDynamicSlotCategory::Advertise});
}

void GUI_AdItemPopup::ShowReward() {
    const auto offer = Offer();
    // A counted reward leaves nothing to offer, so new data from the server closes the popup here.
    if (offer && offer->RewardCount > 0) return Close();
    const auto* const row = OfferRow();
    for (const ObjID& reward : row ? row->Rewards : List<ObjID>()) {
        const auto* const piece =
            COMMON_EQUIPMENT_REAWARD_INFO::Instance().GetTABLE(static_cast<std::int64_t>(reward.KIND()));
        // Rewards without an equipment row are skipped, and the first that has one is shown alone.
        if (!piece) continue;
        ItemReward->Show(reward);
        (*ItemReward)->MakeEquipment({.KIND = piece->equipmentKIND, .level = piece->LV});
        lbl_Grade->text = Util::MakeEquipmentLVText(piece->LV, true);
        break;
    }
    // Refreshes the time at once instead of waiting up to half a second for the timer.
    Tick();
}
void GUI_AdItemPopup::ShowButton() {
    Show(fx_ad, btn_View->isEnabled());
}
// The player's own limit applies from 1 second up, otherwise the table's. Both times are in
// seconds and are turned into milliseconds: a begin of 1000 and a limit of 600 give an end at
// 1600000. Before the offer has started, the full limit is shown and doesn't shrink.
void GUI_AdItemPopup::Tick() {
    const auto offer = Offer();
    const std::int64_t own = User::AdHistoryContainer().nSpecialRewardIntervalTime;
    const std::int64_t limit = own >= 1 ? own : Adverts::AD_TUTORIAL_SPECIAL_REWARD_LIMIT_TIME;
    const TimeSpan left =
        offer ? RealTimer::GetTimeSpanFrom((offer->BeginTime + limit) * 1000) : TimeSpan(std::chrono::seconds(limit));
    if (left < TimeSpan()) return Close();
    lbl_Time->text = Util::TimeSpanToDigitalString(left);
}
void GUI_AdItemPopup::OnClickView() {
    Util::SendFunnelLog(kFunnel, {1});
    const auto offer = Offer();
    // The history may have changed since the last drawing, so a click checks for a counted reward
    // and then for the time. Without a started offer neither check applies.
    if (offer && offer->RewardCount > 0) return void(ToastMessage::ShowFirst(Util::Text("E_AD_REWARD_ALREADY")));
    if (offer && !User::AdHistoryContainer().IsLimitedRewardState())
        return void(ToastMessage::Show(Util::Text("E_AD_LIMITED_TIME_OVER")));
    // Each step of watching is reported with the flag set, unlike the request in OnOpened that
    // only starts the time.
    btn_View.Watch([](std::int32_t step) { return AskServer(step, true); });
    // The effect follows the button, whose state may differ once watching has begun.
    ShowButton();
}

static const Named<GUI_AdItemPopup> s_named;

}  // namespace game
