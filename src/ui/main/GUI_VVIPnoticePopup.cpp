/*
 * Shows a banner picture chosen by the player's grade and leads to a registration web page.
 * ShowAll puts up the loading state and lets UpdateBanner start the download, or closes the popup
 * if there is no banner. OnImage then swaps in the picture and starts the animations, and until it
 * has run the apply button does nothing.
 */
#include "ui/main/GUI_VVIPnoticePopup.h"

#include <algorithm>

#include "core/scene/AnimatorExtension.h"
#include "core/text/Url.h"
#include "core/time/RealTimer.h"
#include "core/time/Ticks.h"
#include "data/local/LocalData.h"
#include "data/tables/CLIENT_VVIP_POPUP_INFO.h"
#include "engine/Named.h"
#include "platform/login/CorvaneLoginManager.h"
#include "platform/web/HttpImageDownloadManager.h"
#include "ui/controls/Controls.h"
#include "ui/controls/WebPicture.h"

namespace game {

void GUI_VVIPnoticePopup::OnBuilt() {
    using Me = GUI_VVIPnoticePopup;
    TakeParam(m_param);
    Draws(&Me::ShowAll);
    BindControlEvent(btn_Apply, &Me::OnClickApply);
    BindControlEvent(btn_Close, &Me::OnClickClose);
}
void GUI_VVIPnoticePopup::ShowAll() {
    Show(go_TextureLoading, true);
    Show(tex_PopupImage, false);
    Show(go_TextrueEffect, false);
    if (!UpdateBanner()) Close();
}

bool GUI_VVIPnoticePopup::UpdateBanner() {
    const auto* const row = CLIENT_VVIP_POPUP_INFO::Instance().GetTABLE(m_param.grade);
    if (!row || !row->ActivePopup || row->TitleName.empty()) return false;
    const auto& notices = m_param.CorvaneBannerInfos.ImageNoticeInfos;
    // The table's title is the key to the publisher's notices: the first notice with exactly the
    // same title supplies the picture.
    const auto banner = std::ranges::find(notices, row->TitleName, [](const auto& notice) { return notice.Title; });
    if (banner == notices.end()) return false;
    HttpImageDownloadManager::Instance().Download(std::string(Util::GetURLPath(banner->ImagePath)),
                                                  std::string(Util::GetURLFileName(banner->ImagePath)),
                                                  {this, &GUI_VVIPnoticePopup::OnImage}, "GUI_VVIPnoticePopup");
    return true;
}
void GUI_VVIPnoticePopup::OnImage(Texture* texture, const std::string&) {
    // The download can finish after the player has closed the popup, and then its result is
    // dropped.
    if (!IsOpened() && !IsOpening()) return;
    // A failed download skips just the texture. The widget is still shown below, which also lets
    // OnClickApply work.
    if (texture && texture->width > 0) {
        Util::FitHeight(*tex_PopupImage, *texture);
        tex_PopupImage->texture = Ref<Texture>(texture);
    }
    const auto* const row = CLIENT_VVIP_POPUP_INFO::Instance().GetTABLE(m_param.grade);
    const bool hasEffect = !row || row->ActiveEffect;
    Show(tex_PopupImage, true);
    Show(go_TextrueEffect, hasEffect);
    Show(go_TextureLoading, !hasEffect);
    AnimatorExtension::Play(anim_TextrueEffect, "fx_ui_vvipnoticepopup_start", true,
                            {this, &GUI_VVIPnoticePopup::OnStartPlayed});
}
void GUI_VVIPnoticePopup::OnStartPlayed(bool done) {
    if (done) anim_TextrueEffect->play("fx_ui_vvipnoticepopup_idle");
}

void GUI_VVIPnoticePopup::OnClickApply() {
    // The picture widget is hidden until OnImage shows it, so its state tells whether the player
    // can have seen the offer.
    if (!tex_PopupImage->active()) return;
    CorvaneLoginManager::ShowRegisterWebPage();
    Close();
}
void GUI_VVIPnoticePopup::OnClickClose() {
    // The animator sits on the same object as go_TextrueEffect. While that is hidden there is no
    // end animation to wait for, so the popup closes directly instead of through OnEndPlayed.
    if (!anim_TextrueEffect->active()) return Close();
    AnimatorExtension::Play(anim_TextrueEffect, "fx_ui_vvipnoticepopup_end", true,
                            {this, &GUI_VVIPnoticePopup::OnEndPlayed});
}
void GUI_VVIPnoticePopup::OnClosed(bool) {
    // Runs for every way of closing, so the tick counts after applying too. Without it the stored
    // time stays as it was.
    if (toggle_DailyCheck->value) LocalData::VIPLastActiveTime = ToTicks(RealTimer::UtcNow());
}

static const Named<GUI_VVIPnoticePopup> s_named;

}  // namespace game
