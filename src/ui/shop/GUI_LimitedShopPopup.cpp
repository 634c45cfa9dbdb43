/*
 * Shows the running limited sales as pages, one for each price group, and keeps them current.
 * ShowPages turns the groups into ShopRows for the sheet, and each Block looks up its selected
 * package by kind when it draws. ShowStock rebuilds the pages only if an offer on them has ended;
 * otherwise it redraws those in view. ShowDots records the focused page in m_page, from which
 * ShowPages learns what the player was looking at, so that GoTo can return there. Tick polls for
 * changes that come with time alone.
 */
#include "ui/shop/GUI_LimitedShopPopup.h"

#include <algorithm>

#include "core/content/Defines.h"
#include "core/scene/AnimatorExtension.h"
#include "core/scene/TransformExtensionMethods.h"
#include "core/time/RealTimer.h"
#include "data/local/LocalData.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_SHOP_PACKAGE_INFO.h"
#include "engine/Named.h"
#include "platform/shop/PaymentManager.h"
#include "platform/shop/ShopRules.h"
#include "ui/controls/WebPicture.h"
#include "ui/messages/GUI_NoticePopup.h"
#include "ui/shop/PageIndicator.h"
#include "ui/system/GUIScene.h"
#include "world/sound/SoundManager.h"

namespace game {

void GUI_LimitedShopPopup::OpenUI() {
    if (PaymentManager::PackageShop().GetPackageListBySubGroup(SubGroupCode::LIMIT_SHOP).empty()) return;
    if (Open<GUI_LimitedShopPopup>()) SoundManager::Play_SFX(Defines::SFX_UI_BUTTON_STORE);
}

void GUI_LimitedShopPopup::OnBuilt() {
    using Me = GUI_LimitedShopPopup;
    m_closeButtons = {mBtn_Exit};
    mSheet_Product->m_itemCenterFocused = true;
    mSheet_Product->m_itemAccumDirection = eDirection::LeftToRight;
    Draws(&Me::ShowPages);
    RefreshOn({ID::SHOP_CATALOGUE_CHANGED, ID::DISPATCH_USER_SHOP_LIMITED_REFRESH}, &Me::ShowStock);
    BindSheetEvent(mSheet_Product, eSheetEvent::ItemFocused, &Me::ShowDots);
    BindControlEvent(mBtn_Info, &Me::OnClickInfo);
    Every(300ms, &Me::Tick);
}
void GUI_LimitedShopPopup::OnOpened(const Param&) {
    LocalData::ReadLimitedShopNewmark();
}
void GUI_LimitedShopPopup::OnClickInfo() {
    Open<GUI_NoticePopup>({"UI_SERVERSHOP_HELP_TITLE", "UI_SERVERSHOP_HELP_CONTENTS"});
}

// The pages

static bool IsRunning(const PackageShopData& package) {
    const auto* const limit = Util::FindLimit(package.PackageKind);
    // EndOfSale and EndOfEvent dereference the limit and the event info without a test, so they
    // may only be given packages that have passed this check.
    return limit && package.EventPackageInfo && !RealTimer::IsPastTime(limit->EndTime_UTC);
}
static Util::PackageList RunningSales() {  // the shop keeps ended sales until it is loaded again
    auto packages = PaymentManager::PackageShop().GetPackageListBySubGroup(SubGroupCode::LIMIT_SHOP);
    std::erase_if(packages, [](const auto& package) { return !IsRunning(*package); });
    return packages;
}
// Of the packages that the player can buy, the one whose sale ends first; null when there is none.
template <class EndOf>
static Ptr<PackageShopData> FirstToEnd(const Util::PackageList& packages, const EndOf& endOf) {
    Ptr<PackageShopData> first;
    for (const auto& package : packages) {
        // The strict comparison keeps the earlier package on a tie: with ends at 12:00, 10:00 and
        // 10:00, the second one wins.
        if (Util::CanBuyLimited(*package) && (!first || endOf(*package) < endOf(*first))) first = package;
    }
    return first;
}
static DateTime EndOfSale(const PackageShopData& package) {
    return Util::FindLimit(package.PackageKind)->EndTime_UTC;
}
static DateTime EndOfEvent(const PackageShopData& package) {
    return package.EventPackageInfo->EndTime;
}

void GUI_LimitedShopPopup::ShowPages() {
    const Util::PackageList packages = RunningSales();
    if (packages.empty()) return Close();
    auto groups = Util::DistributePriceGroup(packages);
    // Moves groups with something left to buy to the front and keeps the order within both parts.
    // If only B and D of A, B, C, D can be bought, the result is B, D, A, C.
    std::ranges::stable_partition(groups, [](const Util::PackageList& group) {
        return std::ranges::any_of(group, [](const auto& package) { return Util::CanBuyLimited(*package); });
    });
    std::vector<int> seen;  // the package in view, then the others of its pack
    // The kinds are copied here, before ShowItems replaces the rows that page points into. Without
    // a page at m_page, seen stays empty and no earlier view is restored.
    if (const ShopRow* const page = mSheet_Product->GetItemData<ShopRow>(m_page)) {
        seen = {page->Kind()};
        // This adds the package in view a second time, which does no harm, since GoTo stops at the
        // first kind that has a page.
        seen.insert(seen.end(), page->kinds.begin(), page->kinds.end());
    }
    std::vector<ShopRow> rows;
    for (const Util::PackageList& group : groups) {
        ShopRow row;
        for (const auto& package : group) row.kinds.push_back(package->PackageKind);
        const auto first = FirstToEnd(group, &EndOfSale);
        // When nothing in the group can be bought, its last package is selected instead.
        row.Select(first ? first->PackageKind : row.kinds.back());
        // Restores the tab that the player had chosen. The call goes to each row, so Select has to
        // leave a row alone when it doesn't hold this kind.
        if (!seen.empty()) row.Select(seen.front());
        rows.push_back(std::move(row));
    }
    mSheet_Product->ShowItems<Block>(std::move(rows), &ShopRow::kinds);
    GoTo(seen);
}
void GUI_LimitedShopPopup::GoTo(const std::vector<int>& kinds) {
    int page = -1;
    // Tries the kinds in order until one has a page. With {7, 7, 8}, where the sale of 7 has ended
    // and 8 still runs, the page of 8 is found.
    for (auto kind = kinds.begin(); page < 0 && kind != kinds.end(); ++kind)
        page = mSheet_Product->FindItemIndexByData<ShopRow>(
            [&](const ShopRow& row) { return std::ranges::count(row.kinds, *kind) > 0; });
    // The page number is capped, because there may be fewer pages than before: m_page 3 with three
    // pages left gives index 2.
    mSheet_Product->FocusItemAt(page < 0 ? std::min(m_page, mSheet_Product->ItemCount() - 1) : page);
    ShowDots();
}
void GUI_LimitedShopPopup::OnRefreshed(const Param&, bool) {  // reorders the pages and shows the sale that ends first
    // With no rows left, ShowPages finds nothing in view, so it restores no earlier tab and
    // selects in each group the package whose sale ends first.
    mSheet_Product->ClearAllItems();
    m_page = 0;
    ShowPages();
    // The page is chosen by the end of the event, while ShowPages chooses the tab within a page by
    // the end of the sale. GoTo moves only the page and leaves the tabs alone.
    if (const auto first = FirstToEnd(RunningSales(), &EndOfEvent)) GoTo({first->PackageKind});
}
void GUI_LimitedShopPopup::ShowDots() {
    // Keeps m_page at 0 or above even if the sheet reports a negative index for no focus.
    m_page = std::max(mSheet_Product->FocusedItemIndex(), 0);
    mSheet_PageIndicator->SetItems<PageIndicator::Block>(PageIndicator::Pages(mSheet_Product->ItemCount(), m_page));
}
static bool HaveEnded(const UISheet& pages) {  // whether any offer on the pages has ended
    return std::ranges::any_of(pages.GetAllItemDatas<ShopRow>(), [](const ShopRow* row) {
        return std::ranges::any_of(row->kinds, [](int kind) {
            const auto package = PaymentManager::PackageShop().GetbyKind(kind);
            // A package that has left the catalogue counts as ended, too.
            return !package || !IsRunning(*package);
        });
    });
}
// The pages keep their order while other players buy.
void GUI_LimitedShopPopup::ShowStock() {
    HaveEnded(*mSheet_Product) ? ShowPages() : mSheet_Product->UpdateItemsInViewport();
}
void GUI_LimitedShopPopup::Tick() {
    const auto onSale =
        std::ranges::count_if(RunningSales(), [](const auto& package) { return Util::CanBuyLimited(*package); });
    // The exchange stands first so that the new count is stored on each tick; one change then
    // leads to one redraw and not to one every 300 ms.
    if (std::exchange(m_onSale, onSale) != onSale || HaveEnded(*mSheet_Product)) ShowStock();  // a sale may begin, too
    for (int i = 0; i < mSheet_Product->ItemCount(); ++i) {
        // A page may have no block at the moment. It gets its time from OnUpdatedBlock when it is
        // drawn.
        if (auto* const page = mSheet_Product->GetSheetBlockHandler<Block>(i)) page->ShowTime();
    }
}

// One page

void GUI_LimitedShopPopup::Block::OnInitialized() {
    mUi_PackegePriceTab->onSelect.add({this, &Block::OnClickTab});
}
void GUI_LimitedShopPopup::Block::OnClickTab(int tab) {
    ShopRow* const row = GetItemData();
    if (!row) return;
    // Written into the sheet's own row, so the choice survives later redraws, and ShowPages can
    // read it from there when it rebuilds.
    row->selected = static_cast<std::size_t>(tab);
    OnUpdatedBlock(*row);
}
void GUI_LimitedShopPopup::Block::OnUpdatedBlock(const ShopRow& row) {
    const auto package = PaymentManager::PackageShop().GetbyKind(row.Kind());
    const auto* const limit = Util::FindLimit(row.Kind());
    // The offer may have vanished since the row was made. The page then keeps its old contents
    // until HaveEnded notices and ShowStock rebuilds the pages.
    if (!package || !package->EventPackageInfo || !limit) return;
    const bool canBuy = Util::CanBuyLimited(*package);
    constexpr std::size_t kPicture = ShopImageIndex::PopupImage;
    mUi_ItemLists->Show(Util::MergeShopPackageItem(package->m_RewardItemList), package->PackageKind, canBuy);
    mUi_PurchaseButton->Show(*package, canBuy);
    mUi_PackegePriceTab->Show(static_cast<int>(row.selected), static_cast<int>(row.kinds.size()));
    Util::TextureFromPackageShopData(mTex_MainProduct, mTextureLoading, *package, kPicture);
    mLblTitle->text = Util::Text(package->GetPackageName());
    mLblDesc->text = Util::Text(package->GetPackageContents());
    mLblPuchaseCount->text = std::to_string(package->EventPackageInfo->DuringEventPurchaseCnt) + "/" +
                             std::to_string(limit->UserLimitPurchaseCount);
    ShowStock(limit->ServerLimitPurchaseCount, limit->ServerNowCount);
    ShowTime();
}
void GUI_LimitedShopPopup::Block::ShowStock(int limit, int sold) {
    using Texts = CLIENT_SHOP_PACKAGE_INFO;
    // The limits must fall from entry to entry, because the first one that is exceeded wins. With
    // 90 of 200 sold, 55 percent is left: not above 80 or 60, but above 20, so the third entry
    // applies. Exactly 80 percent already gets the second.
    const struct {
        float above;  // shown while more than this percentage is left
        std::string_view text, effect;
    } kNotices[] = {{80, Texts::LIMITEDSHOP_SERVER_REMAIN_100, ""},
                    {60, Texts::LIMITEDSHOP_SERVER_REMAIN_80, ""},
                    {20, Texts::LIMITEDSHOP_SERVER_REMAIN_60, "fx_ui_soldout_00"},
                    {0, Texts::LIMITEDSHOP_SERVER_REMAIN_20, "fx_ui_soldout_01"}};
    // A limit of zero counts as sold out and avoids a division by zero. The casts come before the
    // division, which would otherwise cut 110 / 200 down to 0.
    const float left = limit > 0 ? static_cast<float>(limit - sold) / static_cast<float>(limit) * 100 : 0;
    const auto* const notice = std::ranges::find_if(kNotices, [left](const auto& each) { return left > each.above; });
    // Nothing left, or more sold than the limit, matches no entry. notice then points past the
    // array, so the lines below may read it only when isGone is false.
    const bool isGone = notice == std::end(kNotices);
    mLblNotice->text = Util::TextFormat(isGone ? Texts::LIMITEDSHOP_SERVER_REMAIN_0 : notice->text, limit);
    mGoPurchased->setActive(isGone);
    mLblNotAvailable->text = Util::Text(Texts::LIMITEDSHOP_SERVER_SOLDOUT);
    const std::string_view effect = isGone ? "" : notice->effect;
    // The effect has to be shown before its animator is looked up beneath mEffectSoldOut.at.
    mEffectSoldOut.Show(effect.empty() ? "" : "FX_LIMITEDSHOP_SOLDOUT");
    if (!effect.empty()) AnimatorExtension::Play(GetComponentRecursive<Animator>(*mEffectSoldOut.at), effect, false);
}
void GUI_LimitedShopPopup::Block::ShowTime() {
    const ShopRow* const row = GetItemData();
    // Tick calls this outside of a redraw, so both the row and its package are tested again.
    const auto package = row ? PaymentManager::PackageShop().GetbyKind(row->Kind()) : nullptr;
    if (package && package->EventPackageInfo) mUi_FlipClock->Update(package->EventPackageInfo->EndTime);
}

static const Named<GUI_LimitedShopPopup> s_named;

}  // namespace game
