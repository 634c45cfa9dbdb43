/*
 * Lists the items that give one resource, with a tab for each resource, and opens a popup to use
 * or buy the one clicked. Begin derives the needs from the parameter and selects the tab. OnTab
 * stores a new tab in m_param.eTabCategory, which ShowAll reads to rebuild the rows before it
 * calls ShowNeeds for the texts and marks. OnClickItem later reads the same needs to tell the use
 * popup how much is wanted.
 */
#include "ui/items/GUI_ItemUseWindow.h"

#include "core/Enums.h"
#include "core/content/Defines.h"
#include "data/shown/Amount.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_RESOURCE_CHARGE_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/items/InventoryContainer.h"
#include "model/player/ResourceNeeds.h"
#include "model/player/ResourcePointContainer.h"
#include "ui/items/GUI_ItemBuyPopup.h"
#include "ui/items/GUI_ItemUsePopup.h"
#include "ui/messages/MessageBox.h"
#include "ui/system/HistoryManager.h"
#include "world/sound/SoundManager.h"

namespace game {

static EnumResourcePoint ResourceAt(int tab) {
    // Tab 0 is Food and tab 2 is the value two above it, so the resources must have consecutive
    // values in the order of the tabs. Begin does the reverse when it selects a tab.
    return static_cast<EnumResourcePoint>(static_cast<int>(EnumResourcePoint::Food) + tab);
}
static std::int64_t Amount(EnumResourcePoint resource) {
    return User::ResourcePointContainer().GetAmount(resource);
}

void GUI_ItemUseWindow::OnBuilt() {
    using Me = GUI_ItemUseWindow;
    TakeParam(m_param, &Me::Begin);
    Draws(&Me::ShowAll, {ID::DATA_BASE_INFO_ITEM, ID::DATA_BASE_INFO_RESOURCEPOINT});
    tabs.Bind(this, &Me::OnTab);
    BindSheetEvent(m_Sheet, eSheetEvent::ItemNotify, &Me::OnClickItem);
}
void GUI_ItemUseWindow::OnOpened(const Param&) {
    SoundManager::Play_SFX(Defines::SFX_UI_BUTTON_INVENTORY);
    Open<GUI_WindowTitleMenuBar>({.targetDisplay = *this, .style = eWindowTitleMenuBarStyle::GoldOnly});
}
void GUI_ItemUseWindow::Begin() {
    const bool isLack = m_param.eOpenType == OpenType::RESOURCE_LACK;
    const ObjID& wanted = m_param.requirement;
    // Without a lack the needs are emptied, so that those of an earlier parameter don't stay on
    // the tabs.
    m_needs = isLack ? Util::ResourceNeeds(wanted) : decltype(m_needs)();
    // When the player comes back to this window, the open tab may not be that of the resource he lacks.
    m_lacking = !isLack                                       ? EnumResourcePoint()
                : wanted.Category() == EnumCategory::Resource ? static_cast<EnumResourcePoint>(wanted.KIND())
                                                              : m_param.eTabCategory;
    tabs.Select(static_cast<int>(m_param.eTabCategory) - static_cast<int>(EnumResourcePoint::Food));
}
void GUI_ItemUseWindow::OnRefreshed(const Param& param, bool) {
    // A refresh without a parameter leaves the list where the player has scrolled it.
    if (param) GoToHeld();
}
// Scrolls to the last item that the player has, or to the first row.
void GUI_ItemUseWindow::GoToHeld() {
    int row = 0;
    for (int i = 0; i < m_Sheet->ItemCount(); ++i) {
        if (m_Sheet->GetItemData<ItemData>(i)->held > 0) row = i;
    }
    m_Sheet->SetViewPositionToItemAt(row);
}
std::string GUI_ItemUseWindow::MainTitle() const {
    return Util::Text("COMMON_UI_RESOURCE_CHARGE_TITLE");
}
void GUI_ItemUseWindow::OnGoBackFromTitleMenu() {
    // Copied first, so that nothing the base call does to this window can change the number of
    // steps. A count of 2 means the base call and then two more steps back.
    const int others = m_param.nHistoryCount;
    IUseWindowTitleMenuBar::OnGoBackFromTitleMenu();
    for (int i = 0; i < others; ++i) HistoryManager::Instance().UndoUIHistory();
}

void GUI_ItemUseWindow::OnTab(int tab) {
    // Choosing the open tab again neither rebuilds the list nor moves it.
    if (ResourceAt(tab) == m_param.eTabCategory) return;
    // Kept in m_param, so that the parameter passed on when gold is short names the tab the player
    // was looking at.
    m_param.eTabCategory = ResourceAt(tab);
    ShowAll();
    GoToHeld();
}
void GUI_ItemUseWindow::ShowAll() {
    std::vector<ItemData> rows;
    for (const auto& offer :
         CLIENT_RESOURCE_CHARGE_INFO::Instance().GetCollectTABLE(static_cast<std::int64_t>(m_param.eTabCategory))) {
        const ItemRow* const row = COMMON_ITEM_INFO::Instance().GetTABLE(offer.ItemList);
        const auto held =
            User::InventoryContainer().GetItemCount(ObjID::MakeContentID(EnumCategory::Item, offer.ItemList));
        // An item that the player doesn't have is listed only if its offer has ShowType set. Items
        // without a table row are left out, which Block::OnUpdatedBlock relies on.
        if (!row || (held < 1 && !offer.ShowType)) continue;
        // An item without a price counts as costing 0, so canBuy holds for it even with no gold.
        const std::int64_t price = row->Consumptions.empty() ? 0 : row->Consumptions.front().Value1();
        rows.push_back({row->KIND, held, m_param.eTabCategory, Amount(EnumResourcePoint::Gold) >= price});
    }
    m_Sheet->ShowItems<Block>(std::move(rows), &ItemData::kind);
    ShowNeeds();
}
void GUI_ItemUseWindow::ShowNeeds() {
    static constexpr std::string_view kTexts[] = {
        "COMMON_UI_RESOURCE_CHARGE_DESC_004", "COMMON_UI_RESOURCE_CHARGE_DESC_005",
        "COMMON_UI_RESOURCE_CHARGE_DESC_006", "COMMON_UI_RESOURCE_CHARGE_DESC_007"};
    const bool isNeeded = m_needs[m_param.eTabCategory] != 0;
    Show(m_Root_SpriteType_1, !isNeeded);
    Show(m_Root_SpriteType_2, isNeeded);
    m_lbl_Desc->text = Util::Text("COMMON_UI_RESOURCE_CHARGE_DESC_001");
    // Reading m_needs with [] adds a zero entry for a missing resource, so the map's size says
    // nothing. Only a value other than 0 shows that amounts are known.
    const bool isKnown = std::ranges::any_of(m_needs, [](const auto& need) { return need.second != 0; });
    for (int tab = 0; tab < kTabs; ++tab) {
        const auto place = static_cast<std::size_t>(tab);
        const std::int64_t held = Amount(ResourceAt(tab)), need = m_needs[ResourceAt(tab)];
        m_lbl_Tab[place]->text = Util::MakeAmountString(held);
        const bool isAsked = ResourceAt(tab) == m_lacking && m_lacking == m_param.eTabCategory;
        // With known amounts, every tab that falls short is marked: 300 held of 500 is, while a
        // need of 0 never is. Without them, only the lacking resource is marked, and only while
        // its tab is open.
        Show(goNotEnough[place], isKnown ? held < need : isAsked);
        // The description goes with the open tab alone. The general text set before the loop stays
        // if that tab has no need.
        if (ResourceAt(tab) != m_param.eTabCategory || need == 0) continue;
        const auto* const outcome =
            held < need ? "COMMON_UI_RESOURCE_CHARGE_DESC_003" : "COMMON_UI_RESOURCE_CHARGE_DESC_002";
        m_lbl_Desc->text = Util::Text(kTexts[place]) + " " +
                           Util::TextFormat(outcome, Util::WholeAmount(held), Util::WholeAmount(need));
    }
}

void GUI_ItemUseWindow::OnClickItem(ItemData& item) {
    if (item.held > 0) {
        const std::int64_t need = m_needs[item.resource];
        // Passes the whole need, not the shortage, because the popup subtracts what is held
        // itself: for a need of 10,000 with 4,000 held it gets 10,000 and works out 6,000.
        Open<GUI_ItemUsePopup>({item.kind, need > 0 ? OpenType::RESOURCE_LACK : OpenType::RESOURCE_CHARGE, need});
    } else if (item.canBuy) {
        Open<GUI_ItemBuyPopup>({.resource = item.resource, .itemKind = item.kind});
    } else {
        MessageBox::ShowGotoResourceRequirement<GUI_ItemUseWindow>(EnumResourcePoint::Gold, m_param);
    }
}

void GUI_ItemUseWindow::Block::OnInitialized() {
    // Both buttons send the same notice. OnClickItem tells using from buying by the number held,
    // which also decides which of the two is shown.
    NotifyOnClick(btn_UseContinue);
    NotifyOnClick(btn_Buy);
}
void GUI_ItemUseWindow::Block::OnUpdatedBlock(const ItemData& item) {
    // Dereferenced without a check because ShowAll adds no row for a kind that the table lacks.
    const ItemRow& row = *COMMON_ITEM_INFO::Instance().GetTABLE(item.kind);
    const ItemSlot& slot = *slot_Item;
    // The slot shows the resource, but its amount is the number of items held. What a single item
    // gives goes into the buff text.
    slot->Make(EnumCategory::Resource, item.resource, item.held, {.itemType = EnumItemType::RESOURCE});
    if (!row.Properties.empty()) slot->SetBuffText(true, Util::MakeAmountString(row.Properties.front().Value1()));
    lbl_Title->text = Util::Text(row.Name);
    lbl_SubTitle->text = Util::Text(row.NameDesc);
    Show(btn_UseContinue, item.held > 0);
    Show(btn_Buy, item.held < 1);
    ShowCost(lbl_Gold, row.Consumptions.empty() ? 0 : row.Consumptions.front().Value1(), item.canBuy);
}

static const Named<GUI_ItemUseWindow> s_named;

}  // namespace game
