/*
 * Fills a fixed set of slots with the merged contents of a package, once as plain pictures and
 * once as tiles, and explains an item when it is touched. Both views hand their touches to
 * ShowItem, which picks between a tooltip and the hero popup. Each keeps the package kind from its
 * last Show, since the detail buttons are wired once in awake and read it at the touch.
 */
#include "ui/shop/PackageContents.h"

#include "data/shown/ContentLook.h"
#include "data/shown/LocalizedSprite.h"
#include "data/tables/CLIENT_SHOP_PACKAGE_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "model/User.h"
#include "model/heroes/HeroContainer.h"
#include "ui/heroes/GUI_HeroInfoPopup.h"
#include "ui/shop/PurchasePrompts.h"
#include "ui/slots/TileContent.h"
#include "ui/system/GUIScene.h"
#include "ui/tooltips/ToolTip.h"

namespace game {

// Explains an item. Pieces of a hero show the hero, at the grade that the player's own hero has.
static void ShowItem(const Util::MergedItem& item, const SceneObject& at) {
    const auto* const row =
        item.HeroPieceKIND > 0 ? COMMON_HERO_INFO::Instance().GetTABLEByItemKind(item.ID.KIND()) : nullptr;
    // Items without hero pieces, and pieces whose hero has no row, get the plain tooltip.
    if (!row) return Util::OpenShopToolTip(item.ID, at);
    const auto own = User::HeroContainer().FindHeroByKind(row->KIND);
    Util::CloseToolTip();
    Open<GUI_HeroInfoPopup>(
        {.offer = ShownHero(row->KIND, static_cast<std::int32_t>(row->LV),
                            own ? Util::HeroStep{own->GradeLevel, own->GradePiece} : Util::HeroStep{.Grade = 1})});
}

void StaticItemList::awake() {
    for (std::size_t i = 0; i < kSlots; ++i) {
        mArrGoItems[i].button->onClick.add({*this, [this, i] { OnClickItem(i); }});
    }
    mBtn_Detail->onClick.add({*this, [this] { Util::ShowPackageDetail(m_packageKind, {}, {}, m_canBuy); }});
}
void StaticItemList::Show(std::vector<Util::MergedItem> items, int packageKind, bool canBuy) {
    // The items must be stored before the loop, because First() takes the shift from their number.
    m_items = std::move(items);
    m_packageKind = packageKind;
    m_canBuy = canBuy;
    for (std::size_t i = 0; i < kSlots; ++i) {
        // With three items First() is 1, so slots 1 to 3 show items 0 to 2.
        const std::size_t item = i - First();  // wraps around before the first item, which hides the slot
        mArrGoItems.objectAt(i).setActive(item < m_items.size());
        if (item >= m_items.size()) continue;
        Util::SpriteTo(mArrGoItems[i].icon, Util::GetIconSpriteKey(m_items[item].ID.ContentID()));
        mArrGoItems[i].value->text = m_items[item].ValueText;
        mArrGoItems[i].button->object().getOrAdd<TileContent>().id = m_items[item].ID;
    }
    mSprBackGround->setActive(m_items.size() > 3);
    mSprBackGround3Slots->setActive(m_items.size() <= 3);
}
void StaticItemList::OnClickItem(std::size_t slot) {
    // Undoes the shift from Show: with three items a touch on slot 2 explains item 1.
    const std::size_t item = slot - First();
    if (item < m_items.size()) ShowItem(m_items[item], mArrGoItems.objectAt(slot));
}

void StaticItemSlotWrapper::awake() {
    mBtn_Detail->onClick.add({*this, [this] { Util::ShowPackageDetail(m_packageKind); }});
}
void StaticItemSlotWrapper::Show(std::span<const ObjID> rewards, int packageKind) {
    m_packageKind = packageKind;
    const auto* const look = CLIENT_SHOP_PACKAGE_INFO::Instance().GetHIGHLIGHTTABLE(packageKind);
    const auto items = Util::MergeShopPackageItem(rewards, StaticItemList::kSlots);
    for (std::size_t i = 0; i < mArrGoItems.size(); ++i) {
        mArrGoItems.objectAt(i).setActive(i < items.size());
        if (i >= items.size()) continue;
        const Util::MergedItem& item = items[i];
        SceneObject& at = mArrGoItems.objectAt(i);
        GUI_ItemSlot& slot = mArrGoItems[i].wrapper->SLOT();
        slot.Make(item.ID, {.detailView = item.HeroPieceKIND > 0});
        slot.SetCount(item.Value > 0, item.ValueText);
        // The item is captured by value, since the merged list ends with this call while the touch
        // comes later.
        slot.BindButtonEvent({*this, [item, &at] { ShowItem(item, at); }});
        // SlotHighLight counts from the first tile: 2 lets tiles 0 and 1 glow, and without a row
        // none does.
        const bool glows = look && i < look->SlotHighLight;
        if (glows) slot.BindEffect("FX_UI_MISSION_POINT_REWARD");
        slot.SetEffect(glows);
    }
}

}  // namespace game
