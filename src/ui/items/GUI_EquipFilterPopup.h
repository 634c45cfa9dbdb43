// Which pieces of his equipment the player wants to use up when he takes many at once: of which tiers, levels and sets.
// His choice is kept in LocalData, a bit for each box; without any all pieces are taken.
//     Open<GUI_EquipFilterPopup>({.onClosed = {this, &GUI_X::OnFilter}});
#pragma once
#include "ui/sheets/UISheet.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_EquipFilterPopup final : public PopupDisplay {
public:
    struct PARAM {
        Callable<void(bool isReset)> onClosed;  // by a button; reset, all are taken again
    };
    struct Filter {
        std::string title;
        std::vector<std::string> options;
        int chosen = 0;  // a bit for each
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
