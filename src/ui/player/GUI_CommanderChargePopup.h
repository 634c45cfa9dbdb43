// Fills up one kind of the commander's points, with items that hold some or for gold.
//     Open<GUI_CommanderChargePopup>({.points = EnumResourcePoint::CommanderHaviorPoint});
#pragma once
#include "core/Enums.h"
#include "ui/controls/CountSelector.h"
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_CommanderChargePopup final : public PopupDisplay {
public:
    struct PARAM {
        EnumResourcePoint points{};
    };
    struct Source {
        ObjID id;                 // an item, or the player's gold
        std::int64_t amount = 0;  // points that one item or purchase adds
        std::int64_t held = 0;
        std::string title;
    };
    class Block : public UISheetBlock<Source> {
    public:
        BoundGroup<ItemSlot> m_itemSlot{"m_itemSlot"};
        Bound<Label> m_lblName{"m_lblName"};

    protected:
        void OnUpdatedBlock(const Source& source) override;
        void OnStateSelected() override { (*m_itemSlot)->SetSelected(true); }
        void OnStateUnselected() override { (*m_itemSlot)->SetSelected(false); }
    };
    Bound<Label> lblCaption{"lblCaption"}, m_lblTargetState{"m_lblTargetState"};
    Bound<UISheet> m_sheetItem{"m_sheetItem"};
    Bound<SceneObject> m_goUseItemUI{"m_goUseItemUI"}, m_goUseCashUI{"m_goUseCashUI"};
    CountSelector count{{.slider = "m_goUseItemUI/m_sldItemCountBar",
                         .minus = "m_goUseItemUI/m_btnDecrease",
                         .plus = "m_goUseItemUI/m_btnIncrease",
                         .sliderFromLeast = true}};
    Bound<Label> m_lblItemCount{"m_goUseItemUI/m_lblItemCount"};
    Bound<Label> m_lblChargeByCashDesc{"m_goUseCashUI/m_lblChargeByCashDesc"},
        m_lblChargeCostCash{"m_btnChargeByCash/m_lblChargeCostCash"};
    Bound<UIButtonEx> m_btnChargeByCash{"m_btnChargeByCash"}, m_btnUseItem{"m_btnUseItem"};

protected:
    void OnBuilt() override;

private:
    std::vector<Source> Sources() const;
    std::int64_t Lack() const;  // missing points; 0 or less: full
    void Begin();
    void ShowAll();
    void OnSelect(const Source& source);
    void OnCount(std::int64_t chosen);
    void OnClickUseItem();
    void OnClickChargeByCash();
    PARAM m_param;
    Source m_source;  // the chosen one
};

}  // namespace game
