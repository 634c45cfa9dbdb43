// Stands in for an advert that can't be shown: the player looks at some banners instead. After a while the advert
// counts as watched; closing the popup earlier gives nothing.
//     Open<GUI_AdEventNoticePopup>({.eAdType = type, .nKIND = kind, …});
#pragma once
#include "core/Enums.h"
#include "ui/events/BannerBoard.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_AdEventNoticePopup final : public PopupDisplay {
public:
    struct PARAM {  // the advert
        EnumAdvertiseType eAdType{};
        std::int64_t nKIND = 0, nOwnerContentID = 0;
        std::int64_t nSubContentID = 0;  // the mission, or the task that it speeds up
    };

    BannerBoard board{"tex_Event", "go_Loading", "sheet_Buttons"};
    Bound<Label> lbl_RemainTime{"lbl_RemainTime"}, lbl_DefaultEventInfo{"go_DefaultEventInfo/lbl_DefaultEventInfo"};
    Bound<SceneObject> go_DefaultEventInfo{"go_DefaultEventInfo"};
    Bound<Button> btn_Close{"btn_Close"};

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnClosed(bool forced) override;

private:
    void OnBanners(const EventBannerInfoResponse& answer);
    void OnTurned();
    void Tick();
    void GiveUp();

    PARAM m_param;
    enumAdViewType m_viewType{};
    std::optional<DateTime> m_end;  // when the advert counts as watched; unset until the banners have come
    DateTime m_since;               // when the player began to wait for the banners, or to look at the current one
};

}  // namespace game
