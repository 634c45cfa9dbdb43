// The board of banners that tells of events. So far only what its openers hand to it.
#pragma once
#include <vector>

#include "platform/shop/records/Banners.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_EventNoticePopup : public PopupDisplay {
public:
    struct PARAM {
        std::vector<UserEventBannerInfo> banners;
        bool isForced = false;  // without the box that hides it for today
    };
};

}  // namespace game
