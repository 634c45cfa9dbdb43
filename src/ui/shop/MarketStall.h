// Shows up to six offers of a market, each in a slot with its price. After a purchase or a refresh an animation
// replaces the goods; until it ends, the slot ignores touches.
//     MarketStall stall{"slot"};
//     stall.Bind(*this, {.offers = [] { return Offers(); }, .buy = [this](const MarketOffer& offer) { Buy(offer); }});
//     stall.Show();                    // as the window opens
//     stall.Renew(bought.updateItem);  // after a purchase
//     stall.RenewAll();                // after new offers have come
#pragma once
#include "core/ObjID.h"
#include "data/loading/Rows.h"
#include "engine/Animator.h"
#include "ui/controls/Controls.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"

namespace game {

struct MarketOffer {
    ObjID slot = {};               // as the server names it: an EnumSlotCategory and a number
    ObjID goods = {}, price = {};  // amounts in Value1; empty goods: the slot is empty
    std::int64_t fullPrice = 0;    // the price without the discount; 0: there is no discount

    bool IsAffordable() const;
};
// The gold that the next refresh costs; it grows with each paid one. 0 while free refreshes are left.
std::int64_t GoldForRefresh(List<ObjID> price, int growth, std::int64_t refreshes, std::int64_t freeOnes);

class MarketStall : WindowPart {
public:
    static constexpr int kSlots = 6;
    struct Slot {
        Bound<Label> lbl_itemDetail{"lbl_itemDetail"}, lbl_discountRate{"spr_discountBG/lbl_discountRate"};
        Bound<Sprite> spr_discountBG{"spr_discountBG"};
        Bound<Button> btn_buy{"btn_buy"};
        Bound<SceneObject> obj_discountInfo{"btn_buy/obj_discountInfo"},
            obj_fixedPriceInfo{"btn_buy/obj_fixedPriceInfo"};
        Bound<Label> lbl_discountInfo_discountvalue{"btn_buy/obj_discountInfo/lbl_discountInfo_discountvalue"};
        Bound<Label> lbl_discountInfo_value{"btn_buy/obj_discountInfo/lbl_discountInfo_value"};
        Bound<Sprite> spr_discountIcon{"btn_buy/obj_discountInfo/spr_discountIcon"};
        Bound<Label> lbl_fixedPriceInfo_value{"btn_buy/obj_fixedPriceInfo/lbl_fixedPriceInfo_value"};
        Bound<Sprite> spr_fixedIcon{"btn_buy/obj_fixedPriceInfo/spr_fixedIcon"};
        BoundGroup<ItemSlot> itemSlot{"itemSlot"};
        Bound<Animator> fx_ui_marketwindow{"fx_ui_marketwindow"};
    };
    explicit MarketStall(const char* slots) : slot(slots, kSlots) {}

    struct Trade {
        std::function<std::vector<MarketOffer>()> offers;   // the current offers
        std::function<void(const MarketOffer& offer)> buy;  // for gems only after the player has confirmed
        std::function<void()> onRenewed = {};               // called as all goods change
    };
    void Bind(GUIDisplay& window, Trade trade);
    void Show();
    void Renew(const ObjID& bought);
    void RenewAll();
    bool IsRenewing() const { return static_cast<bool>(m_renewingAll); }  // whether all goods are being renewed
    bool IsRenewing(const SceneObject* button) const;                     // the slot of this button, which may be gone

    BoundGroups<Slot> slot;

private:
    void ShowSlot(std::size_t place);
    void ShowPrices();
    void ShowPrice(const Slot& at, const MarketOffer& offer) const;
    void Buy(const MarketOffer& offer) const;
    Routine Renew(std::size_t place);
    Routine RenewEach();
    std::optional<MarketOffer> Touched(std::size_t place);

    Ref<GUIDisplay> m_window;
    Trade m_trade;
    RoutineHandle m_renewing[kSlots], m_renewingAll;
    ObjID m_shown[kSlots];  // which offer the player sees
};

}  // namespace game
