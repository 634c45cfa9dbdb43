// Shows banners about events, offers and more, and opens what they lead to.
//     Open<GUI_EventNoticePopup>({.banners = banners});
#pragma once
#include "ui/events/BannerBoard.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_EventNoticePopup final : public PopupDisplay {
public:
    struct PARAM {
        std::vector<UserEventBannerInfo> banners;
        bool isForced = false;  // without the checkbox that hides it for today
        bool hasLink = true;    // shows the line that names a page of the web
    };

    BannerBoard board{"tex_notice", "obj_loading", "sheet_buttons"};
    Bound<UIButtonEx> btn_shortcut{"btn_shortcut"}, btn_PurchaseGuide{"btn_PurchaseGuide"};
    Bound<Label> lbl_shortcut{"btn_shortcut/lbl_shortcut"}, lbl_eventRemainTime{"lbl_eventRemainTime"};
    Bound<Toggle> toggle_todayDontSee{"toggle_todayDontSee"};
    Bound<Label> lbl_todayDontSee{"toggle_todayDontSee/lbl_todayDontSee"};
    Bound<SceneObject> go_OpenUrl{"go_OpenUrl"};
    Bound<Label> lbl_OpenUrl{"go_OpenUrl/lbl_OpenUrl"};
    Bound<UIButtonEx> btn_CopyUserKey{"btn_CopyUserKey"}, btn_CopyUserID{"btn_CopyUserID"};
    Bound<Label> lbl_UserKey{"btn_CopyUserKey/lbl_UserKey"}, lbl_UserID{"btn_CopyUserID/lbl_UserID"};

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnClosed(bool forced) override;

private:
    void Begin();
    void ShowBanners();
    void ShowBanner();
    void ShowTime();
    void OnNotices();
    void OnClickShortcut();
    void OnClickToday();

    PARAM m_param;
};

}  // namespace game
