// Raises the player's honor with items that bring points for it. He uses those that he has, or buys some for gold.
#pragma once
#include "ui/player/HonorLevel.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"
#include "ui/system/PopupDisplay.h"

namespace game {
namespace MessageBoxDefine {
// Declared here so that OnGoToShop can take a reference without including the header of the
// message box.
struct Feedback;
}

class GUI_HonorPurchasePopup final : public PopupDisplay {
public:
    // The blocks send these with a click, and OnClickItem tells them apart; it treats whatever
    // isn't kUseMany or kUse as a purchase.
    enum { kUse, kUseMany, kBuy };
    // A snapshot for one row. ShowItems makes it anew at each redraw, so held and canPay can lag
    // behind the player's real stock until the next event.
    struct ItemData {
        std::int64_t kind = 0;
        std::int64_t held = 0;
        std::int64_t price = 0;  // in gold; 0: no price
        bool canPay = false;
        // Being defaulted, it compares each field, and a field added later is taken in without a
        // change here.
        bool operator==(const ItemData&) const = default;
    };
    class Block : public UISheetBlock<ItemData> {
    public:
        static constexpr const char* OBJECTID = "SheetBlock_UseItem";
        Bound<Label> lbl_itemName{"lbl_itemName"}, lbl_itemDec{"lbl_itemDec"}, lbl_buyPrice{"btn_buyItem/lbl_buyPrice"};
        Bound<UIButtonEx> btn_useItem{"btn_useItem"}, btn_useMultiItem{"btn_useMultiItem"}, btn_buyItem{"btn_buyItem"};
        BoundGroup<ItemSlot> itemSlot{"itemSlot"};

    protected:
        void OnInitialized() override;
        void OnUpdatedBlock(const ItemData& item) override;
    };
    HonorBar honor{"lbl_currentLevel", "lbl_nextLevel", "prog_exp"};
    Bound<SceneObject> go_expEffectFX{"go_expEffectFX"};
    Bound<UISheet> sheet_useItem{"sheet_useItem"};

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;

private:
    void ShowHonor() { honor.Show(); }
    void ShowItems();
    void PlayGain();
    void OnClickItem(ItemData& item, int button);
    void OnGoToShop(const MessageBoxDefine::Feedback& answer);
};

}  // namespace game
