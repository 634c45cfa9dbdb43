/*
 * Takes a picture from the gallery or the camera, previews it and uploads it on request. m_chosen
 * owns the previewed texture: OnChosen sets it, and LetGo destroys it on opening, on closing, on
 * destruction and before a new choice. As long as it is set, redraws leave the preview alone and
 * the change button is usable. The waiting time after an upload is derived from the user's data,
 * so ShowButtons can run at any moment.
 */
#include "ui/player/GUI_CommanderCustomPortraitPopup.h"

#include "core/events/Raise.h"
#include "core/time/TimeCheck.h"
#include "data/shown/TimeText.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/player/UserBaseData.h"
#include "platform/web/CustomPortraitUploadManager.h"
#include "requests/Player.h"
#include "ui/controls/Controls.h"

namespace game {

void GUI_CommanderCustomPortraitPopup::OnBuilt() {
    using Me = GUI_CommanderCustomPortraitPopup;
    Draws(&Me::ShowPortrait);
    Draws(&Me::ShowButtons, {ID::DATA_BASE_INFO_USER});
    // The countdown has to move, and the button has to come back when the time is up, without any
    // change in the user's data.
    Every(1s, &Me::ShowButtons);
    BindControlEvent(btn_Gallery, &Me::OnClick_Gallery);
    BindControlEvent(btn_Camera, &Me::OnClick_Camera);
    BindControlEvent(btn_applyChange, &Me::OnClick_Change);
}
void GUI_CommanderCustomPortraitPopup::onDestroy() {
    LetGo();
    PopupDisplay::onDestroy();
}
void GUI_CommanderCustomPortraitPopup::LetGo() {
    // The texture is destroyed explicitly and the reference cleared, so that a second call does
    // nothing.
    if (m_chosen) destroy(*m_chosen);
    m_chosen = nullptr;
}

void GUI_CommanderCustomPortraitPopup::ShowPortrait() {
    const std::uint64_t image = User::UserBaseData().PortraitImageID;
    const bool isCustom = Util::IsCustomPortrait(image);
    go_Gallery->setActive(!isCustom);
    // With a picture on trial, a redraw must not put the stored portrait over it.
    if (isCustom && !m_chosen) Util::SetPortraitRound(spr_Portrait, custom_Portrait, image);
}
void GUI_CommanderCustomPortraitPopup::ShowButtons() {
    const std::int64_t seconds =
        User::UserBaseData().CustomPortraitUpdateTime + COMMON_CONST_INFO::COMMANDER_CUSTOM_IMAGE_UPDATE_COOL;
    // The sum is in seconds, while milliseconds are passed on: a change at 1000 with a wait of 500
    // ends at 1500000.
    const DateTime end = RealTimer::ToUtcTimeFrom(seconds * 1000);
    const bool mustWait = !Util::IsTimeExpired(end);
    // Either the button or the countdown is on display, never both.
    Show(btn_applyChange, !mustWait);
    SetUsable(btn_applyChange, bool(m_chosen));
    go_timedtaskButton->setActive(mustWait);
    if (mustWait) lbl_time->text = Util::TimeSpanToDigitalString(Util::GetRemainedTime(end));
}

void GUI_CommanderCustomPortraitPopup::OnClick_Gallery() {
    CustomPortraitUploadManager::ProfileChangeOnGallery({this, &GUI_CommanderCustomPortraitPopup::OnChosen});
}
void GUI_CommanderCustomPortraitPopup::OnClick_Camera() {
    CustomPortraitUploadManager::ProfileChangeOnCamera({this, &GUI_CommanderCustomPortraitPopup::OnChosen});
}
void GUI_CommanderCustomPortraitPopup::OnChosen(bool isChosen) {
    // If the player cancels, an earlier choice stays in the preview. If the popup has closed
    // meanwhile, its LetGo has already run, and a texture taken now would linger.
    if (!isChosen || !IsOpened()) return;
    LetGo();
    m_chosen = CustomPortraitUploadManager::GetCustomImageTextureByLocalTempFile();
    custom_Portrait->Deactivate();  // the old picture may still be on its way
    // If no texture came back, the preview is hidden, and ShowButtons makes the change button
    // unusable.
    custom_Portrait->object().setActive(bool(m_chosen));
    custom_Portrait->m_PortraitTexture->texture = m_chosen.get();
    ShowButtons();
}

// The upload may outlast the popup. The game server has to hear of the new picture all the same. If it can't be
// reached, the popup stays, so that the player can try again.
void GUI_CommanderCustomPortraitPopup::OnClick_Change() {
    CustomPortraitUploadManager::UploadProfileImage([popup = Ref(this)](bool isThere) {
        // The picture is announced under the player's own user id.
        const auto image = static_cast<std::uint64_t>(User::UserID());
        if (!isThere || !SendHandle::SendGS_USER_IMAGE_UPDATE_REQ(image)) return;
        // Raised even if the popup is gone, since the portrait has changed all the same.
        Raise(ID::UPLOAD_COMMANDER_PORTRAIT);
        if (popup) popup->Close();
    });
}

static const Named<GUI_CommanderCustomPortraitPopup> s_named;

}  // namespace game
