// What the player's bag holds, tab by tab, in the order in which it is shown.
//     Bag bag = ReadBag();
//     sheet->ShowItems<BagBlock>(std::move(bag[BagTab::Items]), &BagItem::id);
#pragma once
#include <map>

#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"

namespace game {

enum class BagTab { Items, Materials, Equipment, HeroPieces, Count };

// What a thing is for, as the tables number it.
enum class ItemFunction { None, Use, UseMany, Craft, Mix, UseOrMix, UseSome, Customize, Exchange };

struct BagItem {
    ObjID id;  // of a coupon with its own number
    std::int64_t count = 1;
    std::int64_t atOnce = 1;  // so many of them can be used
    EnumItemType type{};
    ItemFunction function{};
    ItemSlotEquipment look = {};  // of a piece of equipment
    bool isBetter = false;        // than the one that he wears there
    bool isNew = false;
    bool isSelected = false;  // as the window says
    bool operator==(const BagItem&) const = default;

    bool IsEquipment() const { return id.Category() == EnumCategory::Equipment; }
    bool IsCoupon() const { return id.Category() == EnumCategory::Coupon; }
};
using Bag = std::map<BagTab, std::vector<BagItem>>;
Bag ReadBag();
std::vector<ObjID> MarksOf(const std::vector<BagItem>& items);  // those that make them new

class BagBlock : public UISheetBlock<BagItem> {
public:
    BoundGroup<ItemSlot> itemSlot{"itemSlot"};

    void ShowTime();
    void PlayUse();  // some of it has been used

protected:
    void OnInitialized() override { (*itemSlot)->SetCollider(false); }
    void OnUpdatedBlock(const BagItem& item) override;

private:
    std::string_view m_effect;  // that stays
};

}  // namespace game
