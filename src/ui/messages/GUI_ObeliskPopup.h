// Lists the server's notices for the obelisk.
#pragma once
#include "ui/sheets/UISheet.h"
#include "ui/system/PopupDisplay.h"

namespace game {

// A row carries a notice's ID rather than the notice, and checks the container again when it is
// drawn.
class GUI_ObeliskPopup final : public PopupDisplay {
public:
    struct ItemData {
        std::uint64_t l_NoticeID = 0;
    };
    class Block final : public UISheetBlock<ItemData> {
    public:
        Bound<Label> lbl_Title{"lbl_Title"};
        Bound<Button> btn_Title{"btn_Title"};

    protected:
        void OnUpdatedBlock(const ItemData& item) override;
        // The button's states serve as the look of the selection: Normal marks the selected row,
        // Disabled the others.
        void OnStateSelected() override { btn_Title->setState(ButtonState::Normal); }
        void OnStateUnselected() override { btn_Title->setState(ButtonState::Disabled); }
    };
    Bound<Button> btn_Close{"btn_Close"}, btn_Web{"btn_Web"};
    Bound<UISheet> sheet_Menu{"sheet_Menu"};

protected:
    void OnBuilt() override;

private:
    void ShowNotices();
};

}  // namespace game
