// Shows the zoom of the field map for a moment after each change.
#pragma once
#include "ui/system/WindowDisplay.h"

namespace game {

class GUI_FieldZoomBar final : public WindowDisplay {
public:
    Bound<Widget> m_widget{"m_widget"};
    Bound<ProgressBar> m_prgZoom{"m_widget/m_prgZoom"};

    static void ShowZoom();  // opens the bar, or keeps it open

protected:
    void OnRefreshed(const Param& param, bool opening) override;
    void OnLoop() override;

private:
    double m_shownUntil = 0;
};

}  // namespace game
