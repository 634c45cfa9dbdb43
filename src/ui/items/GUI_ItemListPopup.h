// Lists what the player has received, and marks what he got by luck.
//     Open<GUI_ItemListPopup>({.m_ItemIDList = rewards, .m_Title = Util::Text("…")});
#pragma once
#include <functional>

#include "ui/items/ListedContent.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_ItemListPopup final : public PopupDisplay {
public:
    struct PARAM {
        std::vector<ObjID> m_ItemIDList;     // with their amounts
        std::string m_Title, m_SubTitle;     // an empty m_SubTitle is replaced by a standard text
        std::function<void()> m_OKCallBack;  // called only when the player presses OK
        std::vector<ObjID> luckyList = {};
    };
    Bound<Label> m_lbl_Title{"m_lbl_Title"}, m_lbl_SubTitle{"m_lbl_SubTitle"};
    Bound<UISheet> m_Sheet{"m_Sheet"};
    Bound<UIButtonEx> m_btn_Click{"m_btn_Click"};

protected:
    void OnBuilt() override;

private:
    void ShowAll();
    void OnClickOk();
    PARAM m_param;
};

}  // namespace game
