// What the player's bag holds, tab by tab, in the order in which it is shown.
//     Bag bag = ReadBag();
//     sheet->ShowItems<BagBlock>(std::move(bag[BagTab::Items]), &BagItem::id);
#pragma once
#include <map>

#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"

namespace game {

enum class BagTab { Items, Materials, Equipment, HeroPieces, Count };

// What can be done with a thing, as the tables number it.
enum class ItemFunction { None, Use, UseMany, Craft, Mix, UseOrMix, UseSome, Customize, Exchange };

struct BagItem {
    ObjID id;  // a coupon's id includes its own number
    std::int64_t count = 1;
    std::int64_t atOnce = 1;  // how many can be used at once
    EnumItemType type{};
    ItemFunction function{};
    ItemSlotEquipment look = {};  // only for equipment
    bool isBetter = false;        // the best for its place, and better than the piece that the commander wears there
    bool isNew = false;
    bool isSelected = false;  // set by the window
    bool operator==(const BagItem&) const = default;

    bool IsEquipment() const { return id.Category() == EnumCategory::Equipment; }
    bool IsCoupon() const { return id.Category() == EnumCategory::Coupon; }
};
using Bag = std::map<BagTab, std::vector<BagItem>>;
Bag ReadBag();
std::vector<ObjID> MarksOf(const std::vector<BagItem>& items);  // the marks that make these items new

class BagBlock : public UISheetBlock<BagItem> {
public:
    BoundGroup<ItemSlot> itemSlot{"itemSlot"};

    void ShowTime();
    void PlayUse();  // call it when some of the item has been used

protected:
    void OnInitialized() override { (*itemSlot)->SetCollider(false); }
    void OnUpdatedBlock(const BagItem& item) override;

private:
    std::string_view m_effect;  // the slot's lasting effect
};

}  // namespace game
