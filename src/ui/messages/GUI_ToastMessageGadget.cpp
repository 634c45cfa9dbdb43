/*
 * Shows one toast at a time and tells ToastMessage by ID when it has ended. OpenByManager fills in
 * the contents, opens the display if needed and starts the animation of event toasts. OnLoop then
 * waits for the animation or for `m_endTime`, whichever comes first. If the same toast arrives
 * again while it is open, its contents and end time are renewed without another Open.
 */
#include "ui/messages/GUI_ToastMessageGadget.h"

#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "engine/Frame.h"
#include "engine/Named.h"

namespace game {

void GUI_ToastMessageGadget::OpenByManager(const ToastMessage::Data& data) {
    // Must be worked out before RefreshContents, which overwrites `m_messageObjID`. Afterwards the
    // IDs would always match.
    const bool another = data.ObjectID != m_messageObjID || !IsOpened();
    RefreshContents(data);
    if (another) Open();
    const auto* event = std::get_if<ToastMessage::ArgumentEventToast>(&data.Args);
    if (!event || (data.StyleID != ToastMessage::EVENT_TOAST && data.StyleID != ToastMessage::PASS_UNLOCK_TOAST))
        return;
    // If no template defines the animation's length, it lasts as long as the toast.
    m_animation->clips.try_emplace(std::string(event->AnimKey), static_cast<float>(data.keepAliveTimeSec));
    m_animation->play(event->AnimKey);
}

void GUI_ToastMessageGadget::RefreshContents(const ToastMessage::Data& data) {
    m_messageObjID = data.ObjectID;
    // A point in time, not a duration: a TimeStamp of 100 with 3 seconds to live gives 103. OnLoop
    // compares it with `frame().realTime`, so TimeStamp has to be on the same clock.
    m_endTime = data.TimeStamp + data.keepAliveTimeSec;
    m_contentText->text = data.Message;
    if (data.StyleID == ToastMessage::TOAST_DEFUALT || data.StyleID == ToastMessage::TOAST_ICON) {
        const auto* icon = std::get_if<ToastMessage::ArgumentDefault>(&data.Args);
        // Arguments of another type, or none, give the default icon.
        Util::SpriteTo(m_iconSpr, icon ? std::string_view(icon->IconSpriteKey) : "SPR_UI_TOAST_DEFAULT");
    } else if (data.StyleID == ToastMessage::GUILD_SEIGE_WAR) {
        const auto* siege = std::get_if<ToastMessage::ArgumentSiegeWar>(&data.Args);
        // Without siege arguments the title is emptied, or that of an earlier toast would stay.
        m_titleText->text = siege ? siege->TitleText : "";
    } else if (data.StyleID == ToastMessage::EVENT_TOAST) {
        m_titleText->text = data.Message;
    } else if (data.StyleID == ToastMessage::PASS_MISSION_CLEAR_TOAST) {
        m_titleText->text = Util::Text("COMMON_UI_SEASON_PASS_MISSON_COMPLETE");
    }
}

void GUI_ToastMessageGadget::OnRefreshed(const Param&, bool) {
    m_animation->object().setActive(false);  // restarts its particles
    m_animation->object().setActive(true);
}
void GUI_ToastMessageGadget::OnLoop() {
    // The animation counts as played slightly before its end, for a clip of 2 seconds about 2
    // milliseconds early. If it isn't active, only the time ends the toast.
    const bool played = m_animation->active() && m_animation->state().normalizedTime > 0.999f;
    if (!played && frame().realTime <= m_endTime) return;
    ToastMessage::NotifyFromGUI(m_messageObjID);
    Close();
}

static const Named<GUI_ToastMessageGadget> s_named;

}  // namespace game
