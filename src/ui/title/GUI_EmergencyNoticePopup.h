// Tells that the servers are under maintenance. Counts down to its end and meanwhile tries to log in again; whichever
// comes first closes the popup.
#pragma once
#include "core/time/Time.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_EmergencyNoticePopup final : public PopupDisplay {
public:
    struct PARAM {
        std::string title, contents;
        std::string url;                          // of the community's page; may be empty
        std::int64_t beginTime = 0, endTime = 0;  // seconds since 1970
    };
    Bound<Label> lbl_title{"lbl_title"}, lbl_time{"lbl_time"}, lbl_currentTime{"lbl_currentTime"};
    Bound<Label> lbl_contents{"lbl_contents"};
    Bound<Button> btn_gotoCommunity{"btn_gotoCommunity"};

    int DisplayLayerID() const override { return SystemGUIManager::SystemMessageBox; }
    // A touch must not close the popup: the title screen behind it wouldn't try to log in again.
    bool UseAnyKeyInput() const override { return false; }
    bool UseAnyTouchInput() const override { return false; }

protected:
    const std::type_info& GuiManagerType() const override { return typeid(SystemGUIManager); }
    void OnBuilt() override;
    void OnOpened(const Param& param) override;

private:
    void ShowAll();
    void OnClickGotoCommunity();
    void UpdateTimer();
    Routine RetryLogin();

    PARAM m_param;
    DateTime m_endTime;       // of the countdown
    DateTime m_announcedEnd;  // of the notice that began it
};

}  // namespace game
