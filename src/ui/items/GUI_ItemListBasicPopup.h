// Lists what a reward or a package holds. So far only what its openers hand to it.
#pragma once
#include <functional>

#include "core/ObjID.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_ItemListBasicPopup : public PopupDisplay {
public:
    struct PARAM {
        std::vector<ObjID> m_ItemIDList;
        std::string m_Title, m_SubTitle;
        std::function<void()> m_OKCallBack;  // once it has closed
        eRewardPreviewType m_SortType = eRewardPreviewType::List;
    };
};

}  // namespace game
