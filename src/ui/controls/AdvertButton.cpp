/*
 * Combines two independent states: whether the window allows the advert, and whether one is in
 * progress. The button looks usable only if the first holds and the second doesn't.
 */
#include "ui/controls/AdvertButton.h"

#include "events/GameEvent.h"
#include "platform/shop/AdvertiseManager.h"

namespace game {

void AdvertButton::BindButton(GUIDisplay& window, Callable<void()> tapped) {
    m_button->allowOnClickEventWhenDisabled = true;
    Listen(window, m_button, [this, tapped = std::move(tapped)] {
        // Taps arrive even while the button looks disabled, so the busy state has to be checked
        // here as well.
        if (!m_isBusy) tapped();
    });
    ReceiveGameEvent(window, ID::UI_ADVERTISE_BUTTON_DISENABLE_RELEASE, &AdvertButton::OnWatched);
    window.onOpenedCallback.add([this](GUIDisplayBase&, const Param&, bool) {
        AdvertiseManager::LoadAdMobRV();
        SetBusy(false);
    });
}
void AdvertButton::SetUsable(bool usable) {
    m_isUsable = usable;
    game::SetUsable(m_button, m_isUsable && !m_isBusy);
}
void AdvertButton::SetBusy(bool busy) {
    m_isBusy = busy;
    // Applies the window's last wish again, so a button that was not allowed stays disabled after
    // the advert.
    SetUsable(m_isUsable);
}
void AdvertButton::Watch(const std::function<bool(std::int32_t step)>& ask) {
    if (AdvertiseManager::Watch(ask)) SetBusy(true);  // the advert begins once the server has answered
}

}  // namespace game
