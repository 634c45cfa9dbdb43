// Lets the player choose by tier, level and set which pieces of equipment are taken when he selects many at once to use
// up. The choice is kept in LocalData, one bit for each box. Without any bit, all pieces are taken.
//     Open<GUI_EquipFilterPopup>({.onClosed = {this, &GUI_X::OnFilter}});
#pragma once
#include "ui/sheets/UISheet.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_EquipFilterPopup final : public PopupDisplay {
public:
    struct PARAM {
        Callable<void(bool isReset)> onClosed;  // a button was pressed; isReset: the filter was cleared
    };
    struct Filter {
        std::string title;
        std::vector<std::string> options;
        int chosen = 0;  // one bit for each option
    };
    class Block : public UISheetBlock<Filter> {
    public:
        static constexpr int kMost = 10;
        struct Box {
            Bound<UIButtonEx> button{""};
            Bound<SceneObject> check{"check"};
        };
        Bound<Label> m_lblTitle{"m_lblTitle"};
        BoundGroups<Box> m_btnCheckBox{"m_btnCheckBox", kMost};

    protected:
        void OnInitialized() override;
        void OnUpdatedBlock(const Filter& filter) override;
    };

    Bound<UISheet> m_SheetOptionList{"m_SheetOptionList"};
    Bound<UIButtonEx> m_btnConfirm{"m_btnConfirm"}, m_btnCancel{"m_btnCancel"};

protected:
    void OnBuilt() override;

private:
    void ShowAll();
    void OnToggle(Filter& filter, int box);
    void OnClickConfirm();
    void OnClickCancel();
    void End(bool isReset);

    PARAM m_param;
};

}  // namespace game
