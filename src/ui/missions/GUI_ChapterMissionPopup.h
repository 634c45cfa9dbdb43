// The chapters of the story with their missions. So far only what its openers hand to it.
#pragma once
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_ChapterMissionPopup : public PopupDisplay {
public:
    enum class OpenType { Tutorial, ChapterStart, Default };
    struct PARAM {
        OpenType openType = OpenType::Default;
    };
};

}  // namespace game
