// The chat's window. So far only what its openers hand to it.
#pragma once
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_ChatPopup : public PopupDisplay {
public:
    struct PARAM {
        std::int64_t roomID = 0;    // to be shown; 0: the one where the player is
        std::string newRoomWith{};  // a player to whom he has never written: the first message makes their room
    };
};

}  // namespace game
