// What has happened in the player's guild. So far only what its openers hand to it.
#pragma once
#include "core/Enums.h"
#include "ui/system/WindowDisplay.h"

namespace game {

class GUI_GuildLogWindow : public WindowDisplay {
public:
    struct PARAM {
        EnumGuildLogType LogType{};
    };
};

}  // namespace game
