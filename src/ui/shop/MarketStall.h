// What a market offers, up to six things at a time, each in a slot with its price. What was bought or renewed gives way
// to other goods before the player's eyes; until then its slot takes no touch.
//     MarketStall stall{"slot"};
//     stall.Bind(*this, {.offers = [] { return Offers(); }, .buy = [this](const MarketOffer& offer) { Buy(offer); }});
//     stall.Show();                  // as the window opens
//     stall.Renew(bought.updateItem);  // after a purchase
//     stall.RenewAll();              // after a new offer has come
#pragma once
#include "core/ObjID.h"
#include "data/loading/Rows.h"
#include "engine/Animator.h"
#include "ui/controls/Controls.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"

namespace game {

struct MarketOffer {
    ObjID slot = {};               // as the server names it: an EnumSlotCategory and a number
    ObjID goods = {}, price = {};  // with their amounts in Value1; empty goods: there are none
    std::int64_t fullPrice = 0;    // before it was lowered; 0: it is a fixed one

    bool IsAffordable() const;
};
// Of the next refresh that isn't free: it grows each time. 0 while one is free.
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
        std::function<std::vector<MarketOffer>()> offers;   // now
        std::function<void(const MarketOffer& offer)> buy;  // for gems once he has said yes
        std::function<void()> onRenewed = {};               // as all goods change
    };
    void Bind(GUIDisplay& window, Trade trade);
    void Show();
    void Renew(const ObjID& bought);
    void RenewAll();
    bool IsRenewing() const { return static_cast<bool>(m_renewingAll); }  // all of them
    bool IsRenewing(const SceneObject* button) const;                     // its slot; the button may be gone

    BoundGroups<Slot> slot;

private:
    void ShowSlot(std::size_t place) const;
    void ShowPrice(const Slot& at, const MarketOffer& offer) const;
    void Buy(const MarketOffer& offer) const;
    Routine Renew(std::size_t place);
    Routine RenewEach();
    std::optional<MarketOffer> Touched(std::size_t place) const;

    Ref<GUIDisplay> m_window;
    Trade m_trade;
    RoutineHandle m_renewing[kSlots], m_renewingAll;
};

}  // namespace game
