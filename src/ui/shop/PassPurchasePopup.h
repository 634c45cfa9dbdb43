// Sells points or tiers of a pass for gems, and shows which rewards they would bring. Each derived popup tells in its
// Plan what it sells.
#pragma once
#include "model/events/Pass.h"
#include "ui/controls/CountSelector.h"
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class PassPurchasePopup : public PopupDisplay {
public:
    class RewardBlock : public UISheetBlock<ObjID> {
    public:
        static constexpr const char* OBJECTID = "RewardBloock";
        BoundGroup<ItemSlot> m_ItemSlot{"m_ItemSlot"};

    protected:
        void OnUpdatedBlock(const ObjID& reward) override;
    };
    Bound<Label> m_lblMyPoint{"m_lblMyPoint"}, m_lblPostPoint{"m_lblPostPoint"};  // now, and after the purchase
    Bound<UISheet> m_SheetItem{"m_SheetItem"};
    Bound<UIButtonEx> m_btnUseGem{"m_btnUseGem"};
    Bound<Label> m_lblPay{"m_btnUseGem/m_lblPay"};
    CountSelector count;

protected:
    struct Plan {
        Pass pass;
        bool isSold = false;
        std::int64_t has = 0, most = 0;  // points or tiers
        std::int64_t gemsEach = 1;
        std::int64_t first = 1;                             // the amount selected at first
        std::int64_t (*needed)(const PassTier&) = nullptr;  // points or tiers needed for a tier's rewards
        std::string_view title, question;                   // keys of the question before the purchase
    };
    explicit PassPurchasePopup(std::int64_t step)
        : count({.slider = "m_Slider",
                 .minus = "m_btnMinus",
                 .plus = "m_btnPlus",
                 .input = "m_InputBuyPoint",
                 .step = step}) {}
    virtual Plan MakePlan() const = 0;
    virtual std::string TextOf(std::int64_t amount) const { return std::to_string(amount); }
    virtual bool Buy(std::int64_t amount) = 0;  // returns whether the request was sent

    void OnBuilt() override;
    void OnRefreshed(const Param& param, bool opening) override;

private:
    void ShowRange();
    void ShowAll();
    void OnCount(std::int64_t) { ShowAll(); }
    void OnClickBuy();
};

}  // namespace game
