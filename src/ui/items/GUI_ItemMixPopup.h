// Makes one kind of thing out of several of another.
//     Open<GUI_ItemMixPopup>({.selectItem = ore});
#pragma once
#include "ui/controls/CountSelector.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_ItemMixPopup final : public PopupDisplay {
public:
    struct PARAM {
        ObjID selectItem;  // the material
    };
    struct Mix {
        std::int32_t recipe = 0;  // 0: nothing can be made of the material
        ObjID product = {};
        std::int64_t needed = 0, held = 0;  // materials that one product takes, and that the player has
        std::int64_t Most() const { return needed > 0 ? held / needed : 0; }
    };
    static Mix MixOf(const ObjID& material);

    BoundGroup<ItemSlot> beforeItemSlot{"beforeItemSlot"}, AfterItemSlot{"AfterItemSlot"};
    Bound<Label> lblBeforItemName{"lblBeforItemName"}, lblAfterItemName{"lblAfterItemName"};
    Bound<Label> lblItemDecs{"lblItemDecs"}, lblSliderCount{"lblSliderCount"}, lblTotalCount{"lblTotalCount"};
    CountSelector count{{.slider = "sldrCount",
                         .minus = "btnMinus",
                         .plus = "btnPlus",
                         .input = "lblInputSliderCount",
                         .stepsClick = false,
                         .zeroIsNone = true}};  // counts products
    Bound<Input> lblInputSliderCount{"lblInputSliderCount"};
    Bound<UIButtonEx> btnCreate{"btnCreate"}, btnLabelDesc{"btnLabelDesc"};

protected:
    void OnBuilt() override;

private:
    void Begin();
    void ShowAll();
    void ShowCount(std::int64_t products);
    void OnClickMake();
    void OnClickHelp();

    PARAM m_param;
};

}  // namespace game
