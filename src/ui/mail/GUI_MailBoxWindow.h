// The player's mail box. So far only what its openers hand to it.
#pragma once
#include "ui/system/WindowDisplay.h"

namespace game {

class GUI_MailBoxWindow : public WindowDisplay {
public:
    enum class UICategory { NOTICE, ALARM, REPORT, MESSAGE, END };
    struct PARAM {
        UICategory eCategory = UICategory::NOTICE;  // END: NOTICE
        bool useAutoCategory = false;               // the first that holds a mail he hasn't read
    };
};

}  // namespace game
