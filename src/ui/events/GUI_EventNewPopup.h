// Shows what a new player can do and earn in the first days.
//     Open<GUI_EventNewPopup>({.eUserSchedule = event, .eUIType = look, .resourcePointKIND = points});
#pragma once
#include "ui/events/NewcomerPopup.h"

namespace game {

class GUI_EventNewPopup final : public NewcomerPopup {
public:
    GUI_EventNewPopup();

private:
    static const Kind s_kind;
};

}  // namespace game
