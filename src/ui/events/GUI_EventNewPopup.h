// What a new player can do and earn in his first days, and the same for explore battles. So far only what their openers
// hand to them.
#pragma once
#include "core/Enums.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_EventNewPopup : public PopupDisplay {
public:
    struct PARAM {
        EnumUserScheduleEvent eUserSchedule{};
        EnumEvent_UIType eUIType = EnumEvent_UIType::NoneEvent_UIType;
        EnumResourcePoint resourcePointKIND{};  // that it counts
    };
};
class GUI_ExploreBattleEventPopup : public PopupDisplay {
public:
    using PARAM = GUI_EventNewPopup::PARAM;
};

}  // namespace game
