// What all farms, ironworks and banks yield, and a button that brings it in. An advert doubles it.
//     Open<GUI_ProductionReportPopup>();
#pragma once
#include "ui/controls/AdvertButton.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_ProductionReportPopup final : public PopupDisplay {
public:
    Bound<Label> m_lblOutTurnPerTime_Farm{"m_lblOutTurnPerTime_Farm"}, m_lblAmount_Farm{"m_lblAmount_Farm"};
    Bound<Label> m_lblOutTurnPerTime_Iron{"m_lblOutTurnPerTime_Iron"}, m_lblAmount_Iron{"m_lblAmount_Iron"};
    // The Dollar labels show the banks, as the rows in ShowAll pair them.
    Bound<Label> m_lblOutTurnPerTime_Dollar{"m_lblOutTurnPerTime_Dollar"}, m_lblAmount_Dollar{"m_lblAmount_Dollar"};
    Bound<Label> m_lblAdBonus_Farm{"m_lblAdBonus_Farm"}, m_lblAdBonus_Iron{"m_lblAdBonus_Iron"};
    Bound<Label> m_lblAdBonus_Dollar{"m_lblAdBonus_Dollar"};
    Bound<UIButtonEx> m_btnHarvest{"m_btnHarvest"}, m_btnAdHarvest{"m_btnAdHarvest"};
    // Not a plain bound button: OnBuilt has to bind it to its handler, and it also runs the
    // watching of the advert.
    AdvertButton m_btnAdView{"m_btnAdView"};

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnClosed(bool forced) override;
    bool ConfirmToClose(const Button* pressed) override;

private:
    void ShowAll();
    // The flag is bound to each of the two harvest buttons and goes into the request unchanged.
    void OnClickHarvest(bool withAdvert);
    void OnClickAdvert();

    // Real time of the latest opening. OnOpened sets it and ConfirmToClose refuses to close until
    // 0.3 has passed since then.
    double m_openedTime = 0;
};

}  // namespace game
