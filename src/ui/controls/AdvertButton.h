// A button that shows an advert and then requests its reward. Until the reward has come or has failed, it ignores taps.
//     AdvertButton advert{"m_btnAdView"};
//     advert.Bind(this, &GUI_X::OnClickAdvert);  // in OnBuilt
//     advert.SetUsable(isAllowed);               // only the look: a tap still reaches the window, which says why not
//     advert.Watch([kind](std::int32_t step) { return SendHandle::SendGS_ADVERTISE_…_REQ(step, kind, …); });
#pragma once
#include "ui/controls/Controls.h"

namespace game {

class AdvertButton : WindowPart {
public:
    explicit AdvertButton(const char* button) : m_button(button) {}
    template <class D>
    void Bind(D* window, void (D::*tapped)()) {
        BindButton(*window, {window, tapped});
    }
    void SetUsable(bool usable);
    void Watch(const std::function<bool(std::int32_t step)>& ask);  // see AdvertiseManager::Watch
    UIButtonEx* operator->() const { return m_button; }

private:
    void BindButton(GUIDisplay& window, Callable<void()> tapped);
    void SetBusy(bool busy);
    void OnWatched() { SetBusy(false); }

    Bound<UIButtonEx> m_button;
    bool m_isUsable = true, m_isBusy = false;
};

}  // namespace game
