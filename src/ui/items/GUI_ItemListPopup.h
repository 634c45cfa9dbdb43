// Lists what the player has got. So far only what its openers hand to it.
#pragma once
#include <functional>

#include "core/ObjID.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_ItemListPopup : public PopupDisplay {
public:
    struct PARAM {
        std::vector<ObjID> m_ItemIDList;  // with their amounts
        std::string m_Title, m_SubTitle;
        std::function<void()> m_OKCallBack;
    };
};

}  // namespace game
