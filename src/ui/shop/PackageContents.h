// Shows the first four things that a package holds. A touch explains one of them, another button lists them all.
//     Bound<StaticItemList> items{"StaticItemList"};
//     items->Show(Util::MergeShopPackageItem(package->m_RewardItemList), package->PackageKind, canBuy);
#pragma once
#include "platform/shop/ShopRules.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"

namespace game {

class StaticItemList final : public Component {  // as plain pictures
public:
    static constexpr int kSlots = 4;
    void Show(std::vector<Util::MergedItem> items, int packageKind, bool canBuy);
    void awake() override;

    struct Slot {
        Bound<Button> button{"mBtnItem"};
        Bound<Sprite> icon{"mSprItemIcon"};
        Bound<Label> value{"mLblitemValue"};
    };
    BoundGroups<Slot> mArrGoItems{"mArrGoItems", kSlots};
    Bound<SceneObject> mSprBackGround{"mSprBackGround"}, mSprBackGround3Slots{"mSprBackGround3Slots"};
    Bound<Button> mBtn_Detail{"mBtn_Detail"};

private:
    std::size_t First() const { return m_items.size() == 3 ? 1 : 0; }  // three items leave the first slot empty
    void OnClickItem(std::size_t slot);

    std::vector<Util::MergedItem> m_items;
    int m_packageKind = 0;
    bool m_canBuy = false;
};

class StaticItemSlotWrapper final : public Component {  // as tiles; the first ones may glow
public:
    void Show(std::span<const ObjID> rewards, int packageKind);
    void awake() override;

    BoundGroups<ItemSlot> mArrGoItems{"mArrGoItems", StaticItemList::kSlots};
    Bound<Button> mBtn_Detail{"mBtn_Detail"};

private:
    int m_packageKind = 0;
};

}  // namespace game
