// Invites a player without a guild to join one or to found his own. So far only what its openers hand to it.
#pragma once
#include <functional>

#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_GuildJoinNoticePopup : public PopupDisplay {
public:
    struct PARAM {
        std::string title, detail, join;  // the last is on the button
        std::function<void()> cbJoin, cbCreate;
        bool usePrice = false;  // what it costs to found one is shown
    };
};

}  // namespace game
