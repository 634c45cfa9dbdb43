// Invites the player to speed something up. So far only what its openers hand to it.
#pragma once
#include "core/EnumsFwd.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_AccelPopup : public PopupDisplay {
public:
    struct PARAM {
        enum class UIType { Default, AchieveHero };
        std::int64_t KIND = 0;
        UIType uiType = UIType::Default;
        EnumAcceleration acceleration{};
    };
};

}  // namespace game
