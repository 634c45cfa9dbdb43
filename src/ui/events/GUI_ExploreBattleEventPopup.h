// Shows what a player can do and earn in the first days of explore battles.
//     Open<GUI_ExploreBattleEventPopup>({.eUserSchedule = event, .eUIType = look, .resourcePointKIND = points});
#pragma once
#include "ui/events/NewcomerPopup.h"

namespace game {

class GUI_ExploreBattleEventPopup final : public NewcomerPopup {
public:
    GUI_ExploreBattleEventPopup();

private:
    static const Kind s_kind;
};

}  // namespace game
