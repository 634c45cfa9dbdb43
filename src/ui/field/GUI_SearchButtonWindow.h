// Shown while the player looks at the result of a search: tells what the search has cost, and offers to search on.
// Closes by itself.
//     GUI_SearchButtonWindow::OpenSoon();
#pragma once
#include "core/time/Time.h"
#include "ui/field/SearchButtons.h"
#include "ui/system/WindowDisplay.h"

namespace game {

class GUI_SearchButtonWindow final : public WindowDisplay {
public:
    struct PARAM {};
    static void OpenSoon();  // after a second, when the view has come to rest; another call restarts the wait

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
    std::optional<TimeSpan> m_shown;  // the search that the window belongs to
};

}  // namespace game
