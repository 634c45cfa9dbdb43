/*
 * Runs the shop window around one shared value, PaymentManager's m_ShopTabKind, which names the
 * current tab. Opening parameters, tab clicks and banners set it through ShowTab or ShowProduct;
 * ShowAll then rebuilds the tab strip, shows the one page that fits the tab's form and fills its
 * list. A catalogue change redraws through ShowAll as well. m_seenTabs remembers the tabs already
 * visited, which keeps their new marks off until the window closes.
 */
#include "ui/shop/GUI_ShopWindow.h"

#include <algorithm>

#include "core/content/Defines.h"
#include "data/local/LocalData.h"
#include "data/shown/FontColor.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "engine/Named.h"
#include "platform/sdk/Common.h"
#include "ui/controls/WebPicture.h"
#include "ui/shop/PurchasePrompts.h"
#include "ui/system/HistoryManager.h"
#include "ui/tooltips/ToolTip.h"
#include "world/sound/SoundManager.h"

namespace game {

// Opening and leaving the shop

void GUI_ShopWindow::OpenTabGroup(int group, int historyCount) {
    // A count of 0 also asks for a background update of the catalogue; with a count above 0,
    // OnOpened leaves that update out.
    OpenShop<GUI_ShopWindow>(
        {.IsBackgroudLoading = historyCount == 0, .historyCount = historyCount, .TabGroup = group});
}
void GUI_ShopWindow::OpenPackage(std::int64_t packageKind) {
    // The kind is narrowed to int and must fit in one. OnRefreshed takes only values above 0 for a
    // product.
    OpenShop<GUI_ShopWindow>({.PackageKind = static_cast<int>(packageKind), .IsBackgroudLoading = true});
}

std::string GUI_ShopWindow::MainTitle() const {
    return Util::Text("COMMON_UI_SHOP");
}
void GUI_ShopWindow::OnGoBackFromTitleMenu() {
    HistoryManager& history = HistoryManager::Instance();
    // Undoes historyCount + 1 steps: one for the default 0, three for 2.
    for (int i = 0; i <= m_param.historyCount; ++i) history.UndoUIHistory();
    // While GUI_ItemUseWindow is open the rest of the history is kept; otherwise it is dropped.
    if (!GuiScene()->IsDisplayOpened("GUI_ItemUseWindow")) history.ClearUIStack();
    Close();
}

void GUI_ShopWindow::OnBuilt() {
    using Me = GUI_ShopWindow;
    TakeParam(m_param);
    Draws(&Me::ShowAll, {ID::SHOP_CATALOGUE_CHANGED});
    Sheet_TabList->m_selectStyle = UISheet::eStyle::SingleSelect;
    BindSheetEvent(Sheet_TabList, eSheetEvent::ItemClicked, &Me::OnClickTab);
    // A click on an item as a whole leads to OnBuy on the COIN_SHOP page only, whereas
    // notifications from the lists of all pages go to OnFollow.
    BindSheetEvent(pages[UIFormType::COIN_SHOP].list, eSheetEvent::ItemClicked, &Me::OnBuy);
    for (const Page& page : pages) BindSheetEvent(page.list, eSheetEvent::ItemNotify, &Me::OnFollow);
    // Keeps the remaining times of the packages current without redrawing the lists.
    Every(1s, &Me::ShowTimes);
}
void GUI_ShopWindow::OnOpened(const Param& param) {
    // Leaving here skips everything below, so a store that isn't ready gets no menu bar and no
    // requests.
    if (!PaymentManager::ReadyStore()) return Close();  // OpenShop has told the player why
    auto* const bar = Open<GUI_WindowTitleMenuBar>(
        {.targetDisplay = *this, .style = eWindowTitleMenuBarStyle::ShopResourcePointOnly});
    if (bar) bar->SetAnimatorForEffect(false);
    if (!param || m_param.IsBackgroudLoading) PaymentManager::BackgroundUpdateShop();
    if (PaymentManager::CurrentPurchaseMode() == PurchaseMode::QAMode) PaymentManager::RequestCumulativePayment();
    PaymentManager::RestoreItems();
    PaymentManager::RequestGiveMonthlyBonus();
    SoundManager::Play_SFX(Defines::SFX_UI_BUTTON_STORE);
}
void GUI_ShopWindow::OnRefreshed(const Param& param, bool) {
    // Without a parameter the current tab stays. With one, a PackageKind above 0 wins over
    // TabGroup.
    if (param) {
        m_param.PackageKind > 0 ? ShowProduct(m_param.PackageKind)
                                : ShowTab(PaymentManager::GetPackageTabKindByGroup(m_param.TabGroup));
    }
    // Comes after the choice above, so that the tab just settled on counts as seen. A selected tab
    // shows no mark anyway; this keeps the mark off once another tab is selected.
    m_seenTabs.insert(PaymentManager::Instance().m_ShopTabKind);
}
void GUI_ShopWindow::OnClosed(bool) {
    // Other code shares this value, so the tab is dropped here and doesn't carry over to the next
    // opening. ShowAll stores the same -1 when nothing is offered.
    PaymentManager::Instance().m_ShopTabKind = -1;
    m_seenTabs.clear();
    Util::CloseToolTip();
    if (auto* const bar = GuiScene()->GetDisplay<GUI_WindowTitleMenuBar>()) bar->SetCumulative_amount(false);
}

// Tabs and pages

static const ShopTabInfoEx* CurrentTab() {
    return PaymentManager::GetTabInfoByKind(PaymentManager::Instance().m_ShopTabKind);
}
static bool IsMonthly(const ShopTabInfoEx& tab) {
    return tab.PRODUCT_TYPE == static_cast<int>(ProductType::MONTHLY);
}
// Gives an index for both pages and kShow. Forms from 1 to LEVELUP_SHOP are taken as they are;
// anything outside that range, and every monthly tab, falls back to PACKAGE_SHOP, so bad table
// data can't index past the end.
static std::size_t FormOf(const ShopTabInfoEx& tab) {
    const bool isKnown = tab.FORM_TYPE > 0 && tab.FORM_TYPE <= UIFormType::LEVELUP_SHOP;
    return static_cast<std::size_t>(isKnown && !IsMonthly(tab) ? tab.FORM_TYPE : UIFormType::PACKAGE_SHOP);
}
const GUI_ShopWindow::Page* GUI_ShopWindow::CurrentPage() const {
    const ShopTabInfoEx* const tab = CurrentTab();
    return tab ? &pages[FormOf(*tab)] : nullptr;
}

template <class Row>
static void ShowRows(UISheet& list, const ShopTabInfoEx& tab) {
    list.ShowItems<Row>(RowsOf(tab), &ShopRow::kinds);
}
// The tab is ignored, because the banners come from PaymentManager and not from the tab's groups.
// Rows carry only the banner's ID, which OnFollow looks up again on a click.
template <class Row, auto banners>
static void ShowBanners(UISheet& list, const ShopTabInfoEx&) {
    std::vector<ShopBanner> rows;
    for (const UserEventBannerInfo& banner : banners()) rows.push_back({banner.BannerID});
    list.ShowItems<Row>(std::move(rows), &ShopBanner::id);
}
// Indexed by FormOf, so the order must follow the values of UIFormType. A new form needs an entry
// here at its own index, and a page too.
static constexpr void (*kShow[])(UISheet& list, const ShopTabInfoEx& tab) = {
    &ShowRows<PackageRow>,
    &ShowRows<HeroPackageRow>,
    &ShowRows<GemGoldRow>,
    &ShowBanners<BannerRow, &PaymentManager::GetShopPurchaseBannerList>,
    &ShowBanners<PurchaseGuideRow, &PaymentManager::GetPurchaseGuideBannerList>,
    &ShowRows<LevelUpRow>,
};

// Tabs without an offer are hidden, also when the last product has just been bought.
void GUI_ShopWindow::ShowAll() {
    PaymentManager& shop = PaymentManager::Instance();
    std::vector<const ShopTabInfoEx*> offered;
    for (const ShopTabInfoEx& tab : shop.m_ShopTabInfos) {
        if (!RowsOf(tab).empty()) offered.push_back(&tab);
    }
    // Compares addresses, which relies on GetTabInfoByKind returning an element of m_ShopTabInfos
    // itself. If the current tab has just lost its last product and tabs 2 and 4 remain, in that
    // order, 2 becomes current.
    if (std::ranges::find(offered, CurrentTab()) == offered.end()) {
        shop.m_ShopTabKind = offered.empty() ? -1 : offered.front()->TAB_KIND;
    }
    // Must follow the choice above, since ShowTabs selects the tab that m_ShopTabKind names.
    ShowTabs(offered);
    const Page* const current = CurrentPage();
    for (std::size_t i = 0; i < pages.size(); ++i) {
        Show(&pages.objectAt(i), &pages[i] == current);
        if (&pages[i] != current) pages[i].list->ClearAllItems();  // their products are no longer new to the player
    }
    // With no current tab, the loop has already hidden and emptied every page.
    if (!current) return;
    // Fills the list before ShowHeader, which takes its package from the first row.
    kShow[FormOf(*CurrentTab())](*current->list, *CurrentTab());
    const std::size_t form = FormOf(*CurrentTab());
    if (form == UIFormType::COIN_SHOP || form == UIFormType::LEVELUP_SHOP) ShowHeader();
    if (form == UIFormType::LEVELUP_SHOP) LocalData::ReadLvShopNewmark();
}
void GUI_ShopWindow::ShowHeader() {
    // The header describes the first row's package and needs a current page. If there is no row,
    // or its kind is no package, the header keeps what it showed before.
    const ShopRow* const first = CurrentPage()->list->GetItemData<ShopRow>(0);
    const auto package = first ? PaymentManager::PackageShop().GetbyKind(first->Kind()) : nullptr;
    if (!package) return;
    constexpr int kGemTab = 5;
    const Page& page = *CurrentPage();
    // Tab kind 5 gets the gem look; any other tab with a header, level-up tabs included, gets the
    // gold one.
    const bool isForGems = CurrentTab()->TAB_KIND == kGemTab;
    page.lbl_Title->text = package->GetUI_Title();
    page.lbl_Desc->text = package->GetUI_Contents();
    Util::SpriteTo(page.spr_Header, isForGems ? "SHOP_TOP_GEM" : "SHOP_TOP_GOLD");
    Show(page.go_HeaderBG_Gem, isForGems);
    Show(page.go_HeaderBG_Gold, !isForGems);
    const bool hasPicture = FormOf(*CurrentTab()) == UIFormType::LEVELUP_SHOP;
    if (hasPicture) Util::TextureFromPackageShopData(page.tex_MainImage, nullptr, *package, ShopImageIndex::PopupImage);
}

void GUI_ShopWindow::ShowTabs(const std::vector<const ShopTabInfoEx*>& offered) {
    std::vector<Tab> tabs;
    for (const ShopTabInfoEx* const each : offered) {
        const ShopTabInfoEx& tab = *each;
        const auto& icons = tab._pictograms;  // one icon, or two: the second is for the selected tab
        // Two icons {a, b} give a normally and b when selected. With one icon, or more than two,
        // the first serves for both states; with none, both names stay empty.
        const std::string icon = icons.empty() ? "" : icons.front();
        // A tab counts as new only if it isn't monthly, wasn't seen since the window opened, and
        // the package shop still reports news for its groups.
        tabs.push_back({.kind = tab.TAB_KIND,
                        .title = tab.TabName,
                        .recommendation = tab.SHOW_RECOMMEND_TEXT > 0 ? tab.RecommendText : "",
                        .icon = icon,
                        .iconSelected = icons.size() == 2 ? icons.back() : icon,
                        .isNew = !IsMonthly(tab) && !m_seenTabs.contains(tab.TAB_KIND) &&
                                 PaymentManager::PackageShop().IsShopTabNewNotify(tab._groups)});
    }
    Sheet_TabList->ShowItems<TabBlock>(std::move(tabs), &Tab::kind);
    // Looked up after ShowItems, because the index must refer to the new items.
    const int current = Sheet_TabList->FindItemIndexByData<Tab>(
        [](const Tab& tab) { return tab.kind == PaymentManager::Instance().m_ShopTabKind; });
    Sheet_TabList->SelectItemAt(current);
    Sheet_TabList->SetViewPositionToItemAt(current, EnumScrollMode::Instant, EnumScrollPlace::Inside);
}
void GUI_ShopWindow::TabBlock::OnUpdatedBlock(const Tab& tab) {
    m_lblTabName->text = tab.title;
    ShowText(lbl_RedLabel, tab.recommendation);
    ShowState();
}
// Runs for new data and for each change of selection, so it works everything out from the item and
// IsSelected.
void GUI_ShopWindow::TabBlock::ShowState() {
    const Tab& tab = *GetItemData();
    const bool isSelected = IsSelected();
    m_lblTabName->color = Util::MakeRGBToColor(isSelected ? 0x413E3E : 0x828282);
    Util::SpriteTo(m_sprSetGroupBG, isSelected ? "Win32_Button_05" : "Win32_Button_07");
    Util::SpriteTo(m_sprPicto, isSelected ? tab.iconSelected : tab.icon);
    Show(m_newMark, tab.isNew && !isSelected);
}

// Going to a tab or a product

void GUI_ShopWindow::ShowTab(const ShopTabInfoEx* tab) {
    if (tab) PaymentManager::Instance().m_ShopTabKind = tab->TAB_KIND;
    ShowAll();
    // ShowAll may have replaced the requested tab if it offers nothing, or found no tab at all, so
    // the page is asked for only now.
    if (!CurrentPage()) return;
    UISheet& list = *CurrentPage()->list;
    // Finds the first row with neither bBuyItem nor IsLock set. A row whose kind is no package,
    // such as a monthly product, counts as a match too.
    const int first = list.FindItemIndexByData<ShopRow>([](const ShopRow& row) {
        const auto package = PaymentManager::PackageShop().GetbyKind(row.Kind());
        return !package || (!package->bBuyItem && !package->IsLock);
    });
    // If no row matches, a negative index becomes 0 and the list starts at its top.
    list.SetViewPositionToItemAt(std::max(first, 0));
}
// A package of a running event is listed among the events, whatever its own group is.
const ShopTabInfoEx* GUI_ShopWindow::TabOf(const PackageShopData& package) {
    // The first tab that lists the package wins; its own group decides only when no tab lists it.
    for (const ShopTabInfoEx& tab : PaymentManager::Instance().m_ShopTabInfos) {
        const auto listed = PaymentManager::PackageShop().GetPackageListByGroups(tab._groups, false);
        const auto isIt = [&](const auto& each) { return each->PackageKind == package.PackageKind; };
        if (std::ranges::any_of(listed, isIt)) return &tab;
    }
    return PaymentManager::GetPackageTabKindByGroup(package.GroupCode);
}
void GUI_ShopWindow::ShowProduct(int kind) {
    const auto package = PaymentManager::PackageShop().GetbyKind(kind);
    // Packages are tried first, monthly products second. A kind that is neither leaves the current
    // tab in place.
    const bool isMonthly = !package && PaymentManager::MonthlyShop().GetbyMonthlyKind(kind);
    ShowTab(package ? TabOf(*package) : isMonthly ? PaymentManager::GetMonthlyTab() : nullptr);
    if (!CurrentPage()) return;
    UISheet& list = *CurrentPage()->list;
    // Replaces the scroll position that ShowTab chose. A row that accepts the kind was drawn
    // before its selection, so it is updated first. The loop doesn't stop at a match: with two,
    // the view ends at the later one.
    for (ShopRow* const row : list.GetAllItemDatas<ShopRow>()) {
        if (!row->Select(kind)) continue;
        list.UpdateItem(*row);
        list.SetViewPositionToItem(*row);
    }
}
void GUI_ShopWindow::ShowTimes() {
    if (!CurrentPage()) return;
    const UISheet& list = *CurrentPage()->list;
    for (int i = 0; i < list.ItemCount(); ++i) {
        // Rows for which the list has no PackageRow block are passed over.
        if (auto* const row = list.GetSheetBlockHandler<PackageRow>(i)) row->ShowTime();
    }
}

// Clicks

void GUI_ShopWindow::OnClickTab(Tab& tab) {
    const ShopTabInfoEx* const info = PaymentManager::GetTabInfoByKind(tab.kind);
    const ShopTabInfoEx* const before = CurrentTab();
    // A click on the current tab changes nothing, not even the scroll position.
    if (!info || info == before) return;
    PackageShopInfo& shop = PaymentManager::PackageShop();
    if (before) {  // the player has seen this tab, even if he didn't choose it himself
        // Must precede ShowTab, so that the strip is rebuilt with the mark of the tab being left
        // already off.
        shop.SetShopTabNewNotify(before->_groups, false);
        m_seenTabs.insert(before->TAB_KIND);
    }
    // Rebuilds the strip that `tab` belongs to, so the lines after it use only info.
    ShowTab(info);
    // Waits until the page has been drawn, so its groups still count as new during that drawing.
    shop.SetShopTabNewNotify(info->_groups, false);
    m_seenTabs.insert(info->TAB_KIND);
}
void GUI_ShopWindow::OnBuy(ShopRow& row) {
    Util::ShowPackagePurchaseCheckBox(row.Kind());
}
void GUI_ShopWindow::OnFollow(ShopBanner& banner) {
    const UserEventBannerInfo* const info = PaymentManager::GetPurchaseBannerByBannerID(banner.id);
    // The banner may have gone from the shop since the row was made; the click then does nothing.
    if (!info) return;
    SoundManager::Play_SFX(kClickSound);
    if (info->BannerType != BannerType::PRODUCT)
        return Corvane::Common::ShowWebviewByUI(true, info->BannerInfo.m_nBanner_ClickURL, {});
    const auto& kinds = info->BannerInfo.m_nPaymentKind;
    // Takes the first kind that the package shop knows: with {101, 102} and only 102 known, 102 is
    // shown. If none is known, the click has no effect beyond its sound.
    const auto offered =
        std::ranges::find_if(kinds, [](int kind) { return PaymentManager::PackageShop().GetbyKind(kind) != nullptr; });
    if (offered != kinds.end()) ShowProduct(*offered);
}

static const Named<GUI_ShopWindow> s_named;

}  // namespace game
