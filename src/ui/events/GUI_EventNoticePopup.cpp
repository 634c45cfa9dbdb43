/*
 * Shows one banner at a time from the list it was opened with, and keeps the buttons, the checkbox
 * and the remaining time in step with it. The board holds the banners and knows which one is
 * shown; the methods ask it afresh and have to expect null. Begin hands over the list, ShowBanners
 * draws what is common to all banners and then calls ShowBanner for the rest. ShowTime also runs
 * twice a second, so a banner can expire while it is on display.
 */
#include "ui/events/GUI_EventNoticePopup.h"

#include <algorithm>

#include "core/time/RealTimer.h"
#include "data/local/LocalData.h"
#include "data/local/TodayTimeChecker.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/TimeText.h"
#include "engine/Named.h"
#include "model/User.h"
#include "platform/shop/PaymentManager.h"
#include "platform/shop/records/Promotions.h"
#include "requests/FunnelLog.h"
#include "ui/events/BannerWays.h"
#include "ui/shop/PlayerNumbers.h"

namespace game {

void GUI_EventNoticePopup::OnBuilt() {
    using Me = GUI_EventNoticePopup;
    TakeParam(m_param, &Me::Begin);
    Draws(&Me::ShowBanners);
    board.Bind(this, &Me::ShowBanner);
    // Both buttons can share one handler because ShowBanner shows at most one of them, and the
    // handler decides by the banner, not by the button.
    BindControlEvent(btn_shortcut, &Me::OnClickShortcut);
    BindControlEvent(btn_PurchaseGuide, &Me::OnClickShortcut);
    BindControlEvent(toggle_todayDontSee, &Me::OnClickToday);
    BindControlEvent(btn_CopyUserKey, &PlayerNumbers::CopyMember);
    BindControlEvent(btn_CopyUserID, &PlayerNumbers::CopyCommander);
    ReceiveGameEvent(CORVANE_NOTICES_CHANGED::ID, &Me::OnNotices);
    Every(500ms, &Me::ShowTime);
}
void GUI_EventNoticePopup::OnOpened(const Param&) {
    LocalData::FirstEventPopupNotice = 1;
}
// The participation and the log entry are sent however the popup was closed, since the flag is
// ignored.
void GUI_EventNoticePopup::OnClosed(bool) {
    PaymentManager::PromotionParticipation(CorvanePromotionType::Nomal);
    Util::SendFunnelLog(std::int64_t{390010});
}

void GUI_EventNoticePopup::Begin() {
    board.Show(m_param.banners);
}
void GUI_EventNoticePopup::ShowBanners() {
    Util::TextTo(lbl_todayDontSee, "COMMON_NOTICE_POPUP_CHECK_MESSAGE");
    lbl_UserKey->text = PlayerNumbers::MemberText();
    lbl_UserID->text = PlayerNumbers::CommanderText();
    Show(toggle_todayDontSee, !m_param.isForced);
    Show(go_OpenUrl, m_param.hasLink);
    ShowBanner();
}
void GUI_EventNoticePopup::ShowBanner() {
    const UserEventBannerInfo* const banner = board.Shown();
    const bool isGuide = banner && banner->BannerType == BannerType::PURCHASE_GUIDE;
    // Without a banner both buttons are hidden here, before the return below, so that none is left
    // over from an earlier one.
    Show(btn_shortcut, banner && !isGuide);
    Show(btn_PurchaseGuide, isGuide);
    if (!banner) return;
    // The caption has to match OnClickShortcut: a banner that isn't a shortcut gets the text for
    // closing, because a tap then just closes the popup.
    const bool leads = banner->ShortcutsType == BannerShortcutsType::SHORTCUT;
    Util::TextTo(lbl_shortcut, leads ? "SHOP_BANNER_SHORTCUT_KEY_01" : "COMMON_UI_BUTTON_CLOSE");
    Util::TextTo(lbl_OpenUrl, banner->Shortcuts_TextKey);
    toggle_todayDontSee->value = TodayTimeChecker::ForNotices(User::UserID()).Contains(banner->BannerID);
    ShowTime();
}
void GUI_EventNoticePopup::ShowTime() {
    const UserEventBannerInfo* const banner = board.Shown();
    const bool hasTime = banner && banner->HideRemainTime != 1;
    // Under one full second, or after the closing date, the label reads 00:00:00 and the shortcut
    // button is shut. A banner that hides its time keeps the button usable even then.
    const auto left = banner ? (banner->BannerCloseDate - RealTimer::UtcNow()) / 1s : 0;
    Show(lbl_eventRemainTime, hasTime);
    lbl_eventRemainTime->text = left < 1 ? "00:00:00" : Util::TimeSpanSecToDigitalString(left);
    SetUsable(btn_shortcut, !hasTime || left >= 1);
}
// Banners of e-mail promotions learn the address of the publisher's page, though a tap doesn't lead there.
void GUI_EventNoticePopup::OnNotices() {
    constexpr int kPromotion = BannerType::CORVANE_EMAIL_PROMOTION_BANNER;
    const auto& notices = PaymentManager::Instance().userCorvaneNoticeInfos.WebviewNoticeInfos;
    const auto notice =
        std::ranges::find(notices, kPromotion, [](const auto& each) { return int{each.PromotionType}; });
    // The first matching notice serves all the banners of this type. Without one, they keep the
    // address they have.
    if (notice == notices.end()) return;
    for (UserEventBannerInfo& banner : board.Banners()) {
        if (banner.BannerType == kPromotion) banner.BannerInfo.m_nBanner_ClickURL = notice->Url;
    }
}

void GUI_EventNoticePopup::OnClickToday() {
    const UserEventBannerInfo* const banner = board.Shown();
    TodayTimeChecker hidden = TodayTimeChecker::ForNotices(User::UserID());
    // Stops when the stored choice already agrees with the checkbox, as it does right after
    // ShowBanner has set it. So only a real change is saved.
    if (!banner || hidden.Contains(banner->BannerID) == toggle_todayDontSee->value) return;
    toggle_todayDontSee->value ? hidden.AddTodayTime(banner->BannerID) : hidden.RemoveTimeCheck(banner->BannerID);
    hidden.Save();
}
void GUI_EventNoticePopup::OnClickShortcut() {
    const UserEventBannerInfo* const banner = board.Shown();
    // A shortcut closes the popup only if FollowBanner reports success; otherwise the popup stays
    // open. Other banners close it without following anything.
    if (banner && (banner->ShortcutsType != BannerShortcutsType::SHORTCUT || FollowBanner(*banner))) Close();
}

static const Named<GUI_EventNoticePopup> s_named;

}  // namespace game
