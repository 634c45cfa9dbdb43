// How often the player wants to exchange things of an event for a reward. So far only what its openers hand to it.
#pragma once
#include <vector>

#include "core/EnumsFwd.h"
#include "core/ObjID.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_ItemExchangePopup : public PopupDisplay {
public:
    struct PARAM {
        std::int64_t eventRun = 0;      // by which the server knows the event
        ObjID reward = {};              // of one exchange
        std::vector<ObjID> needs = {};  // for one
        std::int64_t limit = 0;         // how often he may
        EnumResourcePoint counter{};    // how often he did
        bool isCollection = false;      // with several needs
    };
};

}  // namespace game
