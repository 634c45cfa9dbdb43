// Lists what a box contains, and lets the player choose one thing of it.
//     Open<GUI_ItemListNoticePopup>({.title = name, .contents = row->Properties,
//                                    .onChosen = {this, &GUI_X::OnChosen}});
#pragma once
#include "ui/items/ListedContent.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_ItemListNoticePopup final : public PopupDisplay {
public:
    struct PARAM {
        std::string title, desc, button;
        std::vector<ObjID> contents;
        std::int64_t boxes = 1;                           // how many boxes are opened at once
        bool letsChoose = true;                           // false: the player can only read the list
        std::function<void(const ObjID&)> onChosen = {};  // gets an empty ObjID if the player can't choose
    };
    Bound<Label> lbl_Title{"lbl_Title"}, lbl_Desc{"lbl_Desc"}, lbl_Button{"lbl_Button"};
    Bound<UISheet> sheet_Item{"sheet_Item"};
    Bound<UIButtonEx> btn_Confirm{"btn_Confirm"};
    Bound<SceneObject> go_Effect{"go_Effect"};  // shown if the player can choose

protected:
    void OnBuilt() override;

private:
    void Begin();
    void ShowAll();
    void OnClickRow(ListedContent& row);
    void OnClickConfirm();

    PARAM m_param;
    ObjID m_chosen;
};

}  // namespace game
