/*
 * Shows banners for a set time and reports the advert as watched if the popup closes after that.
 * OnOpened requests the banners, OnBanners picks them and sets m_end, and Tick runs the countdown
 * and turns the board. The popup doesn't close by itself when the time is up: the report is sent
 * in OnClosed.
 */
#include "ui/events/GUI_AdEventNoticePopup.h"

#include "core/events/Raise.h"
#include "core/time/RealTimer.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_ADVERTISE_INFO.h"
#include "engine/Named.h"
#include "platform/shop/PaymentManager.h"
#include "requests/Events.h"
#include "ui/messages/ToastMessage.h"

namespace game {

void GUI_AdEventNoticePopup::OnBuilt() {
    using Me = GUI_AdEventNoticePopup;
    NeedParam(m_param);
    m_closeButtons = {btn_Close};
    board.Bind(this, &Me::OnTurned);
    Every(500ms, &Me::Tick);
}
void GUI_AdEventNoticePopup::OnOpened(const Param&) {
    m_end.reset();
    m_since = RealTimer::UtcNow();
    board.Show({});
    PaymentManager::GetEventBanner(true, [window = Ref(this)](const EventBannerInfoResponse& answer) {
        // The answer may come after the popup is gone, closed or already supplied, and is then
        // ignored.
        if (window && window->IsOpened() && !window->m_end) window->OnBanners(answer);
    });
}
void GUI_AdEventNoticePopup::OnClosed(bool) {
    constexpr std::int32_t kSeen = 2;
    // An unset m_end means that no banners came, so closing then, or before the time is up, only
    // raises the event for the advert buttons.
    if (m_end && RealTimer::UtcNow() >= *m_end) {
        SendHandle::SendGS_ADVERTISE_REQ(kSeen, m_param.eAdType, m_param.nKIND, m_param.nOwnerContentID,
                                         m_param.nSubContentID, m_viewType);
    } else {
        Raise(ID::UI_ADVERTISE_BUTTON_DISENABLE_RELEASE);
    }
}
void GUI_AdEventNoticePopup::GiveUp() {
    ToastMessage::Show(Util::Text("E_AD_INVALID_COMMAND"));
    Close();
}

// The publisher has a spare banner for days without any other.
void GUI_AdEventNoticePopup::OnBanners(const EventBannerInfoResponse& answer) {
    using Table = COMMON_ADVERTISE_INFO;
    // Ordinary banners win, and the spare one is used only if there are none. If several spares
    // come, the last is kept.
    std::vector<UserEventBannerInfo> banners;
    std::optional<UserEventBannerInfo> spare;
    for (const UserEventBannerInfo& banner : answer.UserEventBannerInfos) {
        if (banner.BannerType == BannerType::ADVERTISEMENT) {
            spare = banner;
        } else if (banner.BannerType != BannerType::CORVANE_EMAIL_PROMOTION_BANNER) {
            banners.push_back(banner);
        }
    }
    // Read before the spare joins the list, since the list is no longer empty afterwards. It also
    // decides the view type and the duration.
    const bool isSpare = banners.empty();
    if (isSpare && spare) banners = {*spare};
    if (answer.ResultCode != ErrorCode::Success || banners.empty()) return GiveUp();
    m_viewType = isSpare ? enumAdViewType::NoneBannerType : enumAdViewType::BannerType;
    m_end = RealTimer::UtcNow() +
            std::chrono::seconds(isSpare ? Table::AD_BANNER_NONE_EVENT_TIME : Table::AD_BANNER_VIEW_TIME);
    board.Show(std::move(banners));
    Tick();
}
void GUI_AdEventNoticePopup::OnTurned() {
    // Restarts the five seconds that Tick grants each banner.
    m_since = RealTimer::UtcNow();
    const UserEventBannerInfo* const banner = board.Shown();
    Show(go_DefaultEventInfo, banner && banner->BannerType == BannerType::ADVERTISEMENT);
    lbl_DefaultEventInfo->text =
        Util::TextFormat("COMMON_UI_ADVERTISING_NO_PREPARED", int{COMMON_ADVERTISE_INFO::AD_BANNER_NONE_EVENT_TIME});
}
void GUI_AdEventNoticePopup::Tick() {
    constexpr auto kPatience = 15s, kEach = 5s;
    const DateTime now = RealTimer::UtcNow();
    // Rounds up, so 4.2 seconds show as 5 and the text vanishes only when closing really counts.
    const auto left = m_end ? std::chrono::ceil<std::chrono::seconds>(*m_end - now).count() : 0;
    ShowText(lbl_RemainTime, left > 0 ? Util::TextFormat("COMMON_UI_REMAIN_TIME", left) : "");
    // Gives up after 15 seconds without banners. Once m_end is set, the same clock times the
    // turning instead.
    if (!m_end && now - m_since > kPatience) return GiveUp();
    if (m_end && now - m_since >= kEach) board.TurnOn();
}

static const Named<GUI_AdEventNoticePopup> s_named;

}  // namespace game
