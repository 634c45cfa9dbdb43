// Asks how many times the player wants to exchange things for a reward of an event.
//     Open<GUI_ItemExchangePopup>({.eventRun = run, .reward = reward, .needs = {price}, .limit = 3,
//                                  .counter = points});
#pragma once
#include <vector>

#include "core/EnumsFwd.h"
#include "core/ObjID.h"
#include "ui/controls/CountSelector.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_ItemExchangePopup final : public PopupDisplay {
public:
    struct PARAM {
        std::int64_t eventRun = 0;      // identifies the event to the server
        ObjID reward = {};              // of one exchange
        std::vector<ObjID> needs = {};  // price of one exchange
        std::int64_t limit = 0;         // how many exchanges the event allows
        EnumResourcePoint counter{};    // counts the exchanges that the player has made
        bool isCollection = false;      // an exchange takes several things
    };
    Bound<Label> m_lbl_Title{"m_lbl_Title"}, m_lbl_SubTitle{"m_lbl_SubTitle"}, m_lbl_SliderCount{"m_lbl_SliderCount"};
    BoundGroup<ItemSlot> m_Item_Slot{"m_Item_Slot"};
    CountSelector count{{.slider = "m_prograssBar",
                         .minus = "m_btn_Minus",
                         .plus = "m_btn_Plus",
                         .input = "m_input_Value",
                         .sliderRoundsDown = true}};
    Bound<SceneObject> m_go_btnGroup_Exchange{"m_go_btnGroup_Exchange"}, m_go_btnGroup_Collect{"m_go_btnGroup_Collect"};
    Bound<UIButtonEx> m_btn_useExchange{"m_go_btnGroup_Exchange/m_btn_useExchange"};
    Bound<Label> m_lbl_ConsumptionItemCount{"m_go_btnGroup_Exchange/m_lbl_ConsumptionItemCount"};
    Bound<Sprite> m_spr_ConsumptionSpr{"m_go_btnGroup_Exchange/m_spr_ConsumptionSpr"};
    Bound<UIButtonEx> m_btn_useCollect{"m_go_btnGroup_Collect/m_btn_useCollect"};
    Bound<Label> m_lbl_useCollect{"m_go_btnGroup_Collect/m_btn_useCollect/m_lbl_useCollect"};
    Bound<Button> m_btn_Cancel{"m_btn_Cancel"};

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;

private:
    std::int64_t Most() const;
    void Begin() { count.Select(1); }
    void ShowAll();
    void ShowCount(std::int64_t chosen);
    void OnClickExchange();

    PARAM m_param;
};

}  // namespace game
