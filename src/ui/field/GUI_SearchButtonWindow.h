// While the player looks at what a search has found: what it took, and the next one at a touch. It goes by itself.
//     GUI_SearchButtonWindow::OpenSoon();
#pragma once
#include "core/time/Time.h"
#include "ui/field/SearchButtons.h"
#include "ui/system/WindowDisplay.h"

namespace game {

class GUI_SearchButtonWindow final : public WindowDisplay {
public:
    struct PARAM {};
    static void OpenSoon();  // in a second, once the view has come to rest; asked again, in a second from then

    SearchButtons search{"btn_rediscover", "btn_rediscoverCash", "btn_rediscoverCash/lbl_rediscoverCashPrice"};
    Bound<Label> lbl_rediscover{"btn_rediscover/lbl_rediscover"};
    Bound<Label> lbl_rediscoverCash{"btn_rediscoverCash/lbl_rediscoverCash"};
    Bound<Label> lbl_rediscoverRemainCount{"lbl_rediscoverRemainCount"};

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnLoop() override;
    void OnClosed(bool forced) override;

private:
    void Begin();
    void ShowAll();
    void TellWhatItTook();
    void SearchOn();

    PARAM m_param;
    std::optional<TimeSpan> m_shown;  // the search that it is about
};

}  // namespace game
