/*
 * Shows the bag from three pieces of state: m_param says which tab, item and row are chosen, m_bag
 * is a copy of the contents, and m_chosen is a copy of the chosen entry. Clicks on tabs and things
 * change m_param and call ShowAll, which reads the bag again and redraws the tabs, list, panel and
 * buttons. Data events from the server lead to the same redraw. The function of the chosen thing
 * selects its buttons from a table. An action that leads elsewhere ends in Leave, which can put
 * m_param into the history so that the player comes back to the same place.
 */
#include "ui/items/GUI_InventoryWindow.h"

#include <algorithm>

#include "core/Enums.h"
#include "core/content/Defines.h"
#include "core/time/RealTimer.h"
#include "data/shown/Amount.h"
#include "data/shown/FontColor.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_EVENT_EXCHANGE_INFO.h"
#include "data/tables/COMMON_ITEM_CRAFT_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "engine/Named.h"
#include "events/PlayEvents.h"
#include "events/UIEvents.h"
#include "model/User.h"
#include "model/items/Crafting.h"
#include "model/items/EquipInventoryContainer.h"
#include "model/items/EquipmentSlotContainer.h"
#include "model/items/InventoryContainer.h"
#include "platform/shop/PaymentManager.h"
#include "requests/Player.h"
#include "ui/events/GUI_EventPopup.h"
#include "ui/items/GUI_ItemMixPopup.h"
#include "ui/items/GUI_RewardGetInfoPopup.h"
#include "ui/messages/MessageBox.h"
#include "ui/messages/ToastMessage.h"
#include "ui/player/GUI_CommanderWindow.h"
#include "ui/system/HistoryManager.h"
#include "ui/tooltips/ToolTip.h"
#include "world/sound/SoundManager.h"

namespace game {

void GUI_InventoryWindow::OnBuilt() {
    using Me = GUI_InventoryWindow;
    TakeParam(m_param, &Me::Begin);
    Draws(&Me::ShowAll, {ID::DATA_BASE_INFO_ITEM, ID::DATA_BASE_INFO_ITEM_CLEAR, ID::DATA_BASE_INFO_EQUIPITEM,
                         ID::DATA_BASE_INFO_EQUIPMENT_SLOT, ID::DATA_BASE_INFO_NEWMARK,
                         ID::DATA_BASE_INFO_USER_TIMEDTASK, ID::UPDATE_DATA_BASE_INFO_SHOP_COUPON});
    tabs.Bind(this, &Me::OnTab);
    BindSheetEvent(sheetItemList, eSheetEvent::ItemClicked, &Me::OnClickItem);
    count.Bind(this, &Me::ShowCount);
    BindControlEvent(btn_Use, &Me::OnClickUse);
    BindControlEvent(btn_Make, &Me::OnClickMake);
    BindControlEvent(btn_Change, &Me::OnClickChange);
    BindControlEvent(btn_Event, &Me::OnClickEvent);
    BindControlEvent(btn_RewardGet, &Me::OnClickWhere);
    BindControlEvent(item->btn_lableDesc, &Me::OnClickHelp);
    BindControlEvent(m_btnUse, &Me::OnClickWear);
    BindControlEvent(m_btnSell, &Me::OnClickSell);
    BindControlEvent(m_btnUpgrade, &Me::OnClickUpgrade);
    // A click on these buttons tells why they are disabled.
    btn_Make->allowOnClickEventWhenDisabled = true;
    btn_Event->allowOnClickEventWhenDisabled = true;
    ReceiveGameEvent(&Me::OnUsed);
    ReceiveGameEvent(&Me::OnOpenedPackage);
    ReceiveGameEvent(&Me::OnWorn);
    // Time passes without any data event, so what depends on the clock is checked twice a second.
    Every(500ms, &Me::ShowTimes);
}
void GUI_InventoryWindow::OnOpened(const Param&) {
    SoundManager::Play_SFX(Defines::SFX_UI_BUTTON_INVENTORY);
    Open<GUI_WindowTitleMenuBar>({.targetDisplay = *this});
    m_seen.clear();
    const auto isOver = [](const CouponInfo& coupon) { return coupon.EndTime < RealTimer::UtcNow(); };
    // Asks for the coupons again only if one of the known ones has run out. The answer's event is
    // among those that redraw the window.
    if (std::ranges::any_of(PaymentManager::Instance().CouponInfos, isOver)) PaymentManager::GetCouponList();
}
void GUI_InventoryWindow::Begin() {
    // With no thing chosen before, ShowAll sees a change and resets the count and the scroll
    // positions, even if the same thing is chosen as last time.
    m_chosen = {};
    tabs.Select(static_cast<int>(m_param.tab));
}
void GUI_InventoryWindow::OnClosed(bool) {
    Util::CloseToolTip();
    // Covers the tab that is open at the end. OnTab has done the same for each tab that the player
    // left earlier.
    ForgetMarks();
}
std::string GUI_InventoryWindow::MainTitle() const {
    return Util::Text("INVENTORY_UI_TITLE");
}

// Showing the bag

void GUI_InventoryWindow::ShowAll() {
    // Kept because Choose replaces m_chosen. If the same thing stays chosen, for example after
    // some of it were used, the list and the panel keep their scroll positions.
    const ObjID before = m_chosen.id;
    Choose();
    ShowTabs();
    // Has to follow ShowTabs: the tab's number still counts the chosen thing, while its entry in
    // the list no longer shows the mark. Choose has made sure that the row exists.
    if (!m_chosen.id.IsEmpty()) m_bag[m_param.tab][m_param.row].isNew = false;
    sheetItemList->ShowItems<BagBlock>(m_bag[m_param.tab], &BagItem::id);
    count.SetRange(1, m_chosen.atOnce);
    if (m_chosen.id != before) {
        // With 10 usable at once, UseSome starts at 1 and the other functions start at 10.
        count.Select(m_chosen.function == ItemFunction::UseSome ? 1 : m_chosen.atOnce);
        sheetItemList->SetViewPositionToItemAt(static_cast<int>(m_param.row), EnumScrollMode::Instant,
                                               EnumScrollPlace::Inside);
        item->scroll_packageDetail->resetPosition();
        equipment->m_SheetOption->SetViewPositionToItemAt(0);
        equipment->m_SheetSetOption->SetViewPositionToItemAt(0);
    }
    ShowChosen();
    ShowButtons();
}
// Keeps the same thing chosen. Once it is used up, chooses what has taken its place in the list.
void GUI_InventoryWindow::Choose() {
    // Replaces the whole bag, so references into the old one must not be used after this.
    m_bag = ReadBag();
    // Once the server has dropped a thing's "new" mark, the thing counts as unseen, so that more of it is new again.
    std::set<ObjID> marked;
    // The marks are gathered before the loop below hides the seen ones. Gathered later, they would
    // lack those things, m_seen would forget them, and they would show up as new again.
    for (const auto& [tab, each] : m_bag) {
        for (const BagItem& thing : each) {
            if (thing.isNew) marked.insert(thing.id);
        }
    }
    std::erase_if(m_seen, [&](const ObjID& thing) { return !marked.contains(thing); });
    std::vector<BagItem>& items = m_bag[m_param.tab];
    const auto same = std::ranges::find(items, m_param.item, &BagItem::id);
    if (same != items.end()) m_param.row = static_cast<std::size_t>(same - items.begin());
    // With three things and the last one, row 2, used up, two are left and the row becomes 1. If
    // row 1 is used up instead, the row stays and now means the thing that followed.
    if (m_param.row >= items.size()) m_param.row = items.empty() ? 0 : items.size() - 1;
    const ObjID before = m_chosen.id;
    m_chosen = items.empty() ? BagItem() : items[m_param.row];
    // From now on the thing is found by its id, even if others appear or vanish above it.
    m_param.item = m_chosen.id;
    if (m_chosen.id != before) m_seen.insert(before);  // a new thing counts in its tab's number while it is chosen
    for (auto& [tab, each] : m_bag) {
        for (BagItem& thing : each) thing.isNew = thing.isNew && !m_seen.contains(thing.id);
    }
    // Set after m_chosen was copied, so only the entry in the list carries it.
    if (!items.empty()) items[m_param.row].isSelected = true;
}

struct TabTexts {
    std::string_view name, empty;
};
// Indexed by BagTab, so the rows must stay in the order of that enum.
static constexpr TabTexts kTabTexts[] = {
    {"UI_TAPNAME_ITEM", "COMMON_UI_INVENTORY_EMPTY_ITEM"},
    {"UI_TAPNAME_MATERIAL", "COMMON_UI_INVENTORY_EMPTY_MATERIALS"},
    {"COMMON_UI_TEXT_009", "COMMON_UI_INVENTORY_EMPTY_EQUIPMENT"},
    {"COMMON_UI_POPUP_TITLE_GET_HERO_PIECE", "COMMON_UI_INVENTORY_EMPTY_TOKENS"},
};
void GUI_InventoryWindow::ShowTabs() {
    for (std::size_t i = 0; i < lblTabs.size(); ++i) {
        const auto tab = static_cast<BagTab>(i);
        const std::vector<BagItem>& items = m_bag[tab];
        // Counts entries, not amounts: a stack of 50 is one. With 12 entries, Items and Materials
        // get the 12 formatted into their text, and the other tabs get "(12)" after their name.
        const std::string held = Util::WholeAmount(std::ssize(items));
        const bool hasPlace = tab == BagTab::Items || tab == BagTab::Materials;  // its text has room for the number
        lblTabs[i]->text =
            hasPlace ? Util::TextFormat(kTabTexts[i].name, held) : Util::Text(kTabTexts[i].name) + "(" + held + ")";
        Util::SetCountIconUI(&obj_tabGroupNew.objectAt(i), obj_tabGroupNew[i].lblCount,
                             std::ranges::count_if(items, &BagItem::isNew));
    }
    Show(obj_notice, m_bag[m_param.tab].empty());
    lbl_notice->text = Util::Text(kTabTexts[static_cast<std::size_t>(m_param.tab)].empty);
    Show(obj_noticeDetail, m_bag[m_param.tab].empty() && m_param.tab == BagTab::Equipment);
    lbl_noticeDetail->text = Util::Text("COMMON_NO_EQUIP_SET_NOTICE");
}

void GUI_InventoryWindow::ShowChosen() {
    const auto piece = User::EquipInventoryContainer().GetData(m_chosen.id);
    // The id alone decides between the two panels. If it belongs to a piece that the card can't
    // show, both stay hidden.
    Show(&equipment.object(), piece && equipment->Show(*piece));
    Show(&item.object(), !piece && !m_chosen.id.IsEmpty());
    Show(btn_RewardGet, GUI_RewardGetInfoPopup::CanOpen(m_chosen.id.ContentID()));
    if (piece || m_chosen.id.IsEmpty()) return;
    item->itemDetailIcon->Show(m_chosen.id, {.count = m_chosen.count});
    item->lbl_packageTitle->text = InventoryContainer::GetItemName(m_chosen.id);
    item->lbl_packageSubTitle->text = InventoryContainer::GetItemNameDesc(m_chosen.id);
}

// How many of the item its recipe takes.
static std::int64_t NeededToMix(const ObjID& item) {
    const ItemRow* const row = COMMON_ITEM_INFO::Instance().GetTABLE(static_cast<std::int64_t>(item.KIND()));
    const auto* const recipe =
        row && !row->Recipe.empty() ? COMMON_ITEM_CRAFT_INFO::Instance().GetTABLE(row->Recipe.front().KIND()) : nullptr;
    // Only the first ingredient of the first recipe counts. If there is none, the result is 0, and
    // ShowCount takes any amount as enough.
    return recipe && !recipe->Consumptions.empty() ? recipe->Consumptions.front().Value1() : 0;
}
void GUI_InventoryWindow::ShowCount(std::int64_t chosen) {
    const std::string held = Util::WholeAmount(m_chosen.count);
    // Shows the chosen count and the amount held, such as 3/12. UseOrMix comes here as well.
    if (m_chosen.function != ItemFunction::Mix) {
        item->lbl_packageCountInfo->text = Util::WholeAmount(chosen) + "/" + held;
        return;
    }
    const std::int64_t needed = NeededToMix(m_chosen.id);
    // Here the needed amount comes first and the count selector plays no part. With 10 needed and
    // 4 held, the text reads 10 / 4, with the 4 in red.
    const bool isEnough = m_chosen.count >= needed;
    item->lbl_packageCountInfo->text =
        Util::MakeAmountString(needed) + " / " +
        (isEnough ? Util::MakeAmountString(m_chosen.count) : Util::MakeLabelColorBBCodeText(held, FONT_COLOR::RED_1));
}

// Each control has its own bit, so that a row can combine them: kUse | kCount is 17.
enum Buttons : unsigned { kUse = 1, kMake = 2, kChange = 4, kEvent = 8, kCount = 16 };
struct FunctionButtons {
    ItemFunction function;
    unsigned shown;
    std::string_view use = "COMMON_UI_BUTTON_ITEM_USE", make = "INVENTORY_BUTTON_CONPOUND";
};
static constexpr FunctionButtons kButtons[] = {
    {ItemFunction::None, 0},
    {ItemFunction::Use, kUse},
    {ItemFunction::UseMany, kUse | kCount},
    {ItemFunction::Craft, kMake, "", "INVENTORY_UI_PRODUCT"},
    {ItemFunction::Mix, kMake},
    {ItemFunction::UseOrMix, kUse | kMake},
    {ItemFunction::UseSome, kUse | kCount},
    {ItemFunction::Customize, kUse | kChange, "INVENTORY_UI_BUTTON_ACTIVATE"},
    {ItemFunction::Exchange, kEvent},
};
void GUI_InventoryWindow::ShowButtons() {
    const auto* const found = std::ranges::find(kButtons, m_chosen.function, &FunctionButtons::function);
    // A copy, because the next lines may replace it. A function without a row gets the first one,
    // so None has to stay at the top.
    FunctionButtons buttons = found == std::end(kButtons) ? kButtons[0] : *found;
    // Applies whatever the coupon's own function is.
    if (m_chosen.IsCoupon()) buttons = {ItemFunction::Use, kUse, "COMMON_UI_BUTTON_MOVE_SHOP"};
    const bool lacksEquipment = m_param.tab == BagTab::Equipment && m_chosen.id.IsEmpty();
    // An empty equipment tab still offers the way to the workshop. As this counts as Craft, the
    // button is disabled below if there is no workshop.
    if (lacksEquipment) buttons = {ItemFunction::Craft, kMake, "", "INVENTORY_UI_PRODUCT"};

    Show(btn_Use, buttons.shown & kUse);
    Show(btn_Make, buttons.shown & kMake);
    Show(btn_Change, buttons.shown & kChange);
    Show(btn_Event, buttons.shown & kEvent);
    // With only one usable at once there is nothing to choose, so the slider is left out.
    Show(obj_packageSlide, (buttons.shown & kCount) && m_chosen.atOnce > 1);
    btn_Use->SetTitleText(Util::Text(buttons.use));
    btn_Make->SetTitleText(Util::Text(buttons.make));
    btn_Change->SetTitleText(Util::Text("INVENTORY_UI_BUTTON_CHANGE_NOW"));
    btn_Event->SetTitleText(Util::Text("COMMON_PASS_SHORTCUT"));
    // Only crafting needs the workshop. Mixing stays possible without it.
    SetUsable(btn_Make, buttons.function != ItemFunction::Craft || HasWorkshop());
    SetUsable(btn_Event, !FindExchange(m_chosen.id).IsEmpty());
}
void GUI_InventoryWindow::ShowTimes() {
    // Exchange events begin and end while the window is open.
    SetUsable(btn_Event, !FindExchange(m_chosen.id).IsEmpty());
    for (const int row : sheetItemList->GetItemsInViewport()) {
        // Only rows in view are updated, and a row without a block is skipped.
        if (auto* const block = sheetItemList->GetSheetBlockHandler<BagBlock>(row)) block->ShowTime();
    }
}

// Choosing

void GUI_InventoryWindow::OnTab(int tab) {
    // Going on would replace m_param and lose the item and row that were chosen or given by the
    // opener.
    if (static_cast<BagTab>(tab) == m_param.tab) return;
    // Reads the tab that is being left, so it has to run before m_param changes.
    ForgetMarks();
    m_param = {.tab = static_cast<BagTab>(tab)};
    ShowAll();
}
void GUI_InventoryWindow::OnClickItem(BagItem& clicked) {
    // Only the id is needed, as Choose finds the row from it.
    m_param.item = clicked.id;
    ShowAll();
}
void GUI_InventoryWindow::ForgetMarks() {
    const std::vector<BagItem>& items = m_bag[m_param.tab];
    // Remembered at once, because the server keeps the marks until it has handled the request, and
    // a redraw before that would show them again.
    for (const BagItem& each : items) m_seen.insert(each.id);
    const std::vector<ObjID> marks = MarksOf(items);
    if (!marks.empty()) SendHandle::SendGS_USER_NEWMARK_DELETE_REQ(marks);
}

// What the player can do with the chosen thing

void GUI_InventoryWindow::Leave(BagThen then) {
    if (then == BagThen::Stays) return;
    // Pushed before closing, with the tab, item and row as they are now. Any value other than
    // Stays and Returns just closes the window.
    if (then == BagThen::Returns) HistoryManager::Instance().Push_History<GUI_InventoryWindow>(m_param);
    Close();
}
void GUI_InventoryWindow::OnClickUse() {
    Leave(UseFromBag(m_chosen.id, count.Count()));
}
void GUI_InventoryWindow::OnClickChange() {
    UseCustomizing(m_chosen.id, true);
}
void GUI_InventoryWindow::OnClickMake() {
    const bool isMixed = m_chosen.function == ItemFunction::Mix || m_chosen.function == ItemFunction::UseOrMix;
    if (isMixed) return void(Open<GUI_ItemMixPopup>({.selectItem = m_chosen.id}));
    if (!HasWorkshop()) {
        return void(Util::OpenToolTip(
            "", Util::Text("COMMON_ITEM_CRAFT_ERROR_DESC"),
            {.position = Vec2(btn_Make->object().position()), .direction = Util::TIP_DIRECTION::DOWN_ONLY_CONTENT}));
    }
    SoundManager::Play_SFX(Defines::SFX_UI_FACILITY_WORKSHOP);
    // The bag is left only if the other window has opened. Otherwise the player stays here.
    // OnClickUpgrade and OnWorn do the same.
    if (GuiScene()->OpenDisplay("GUI_EquipmentLaboratoryWindow")) Leave(BagThen::Returns);
}
void GUI_InventoryWindow::OnClickEvent() {
    // Looked up again, as the button's state can be half a second old.
    const ObjID event = FindExchange(m_chosen.id);
    if (!event.IsEmpty()) return void(Open<GUI_EventPopup>({.eventID = event}));
    const int level = COMMON_EVENT_EXCHANGE_INFO::DEFAULT_EXCHANGE_START_LEVEL;
    // Tells the two reasons apart: below the starting level, the text names that level, and from
    // it on, the text is the one for an exchange that has ended.
    ToastMessage::Show(User::CastleLevel() < level ? Util::TextFormat("E_EXCHANGE_EVENT_ITEM", level)
                                                   : Util::Text("E_EXCHANGE_EVENT_ITEMEND"));
}
void GUI_InventoryWindow::OnClickWhere() {
    Open<GUI_RewardGetInfoPopup>({m_chosen.id.ContentID(), {PrefabID()}});
}
void GUI_InventoryWindow::OnClickHelp() {
    ExplainNumbers(m_chosen.function == ItemFunction::Mix, item->btn_lableDesc->object());
}

void GUI_InventoryWindow::OnClickWear() {
    WearEquipment(m_chosen.id);
}
void GUI_InventoryWindow::OnClickSell() {
    MessageBox::ShowEquipmentSell(m_chosen.id);
}
void GUI_InventoryWindow::OnClickUpgrade() {
    if (Open<GUI_CommanderWindow>({.page = GUI_CommanderWindow::Page::Equipment, .upgraded = m_chosen.id}))
        Leave(BagThen::Returns);
}
void GUI_InventoryWindow::OnWorn(const DATA_BASE_INFO_EQUIPMENT_SLOT& changed) {
    // Only a piece that was put on leads to the commander's window. Other changes of the slots
    // just redraw the bag.
    if (changed.eStateEquip != DATA_BASE_INFO_EQUIPMENT_SLOT::State::INSERT) return;
    if (Open<GUI_CommanderWindow>(
            {.page = GUI_CommanderWindow::Page::Equipment, .putOn = CommanderEquipment::PutOn(changed)}))
        Leave(BagThen::Returns);
}

// Answers of the server

void GUI_InventoryWindow::OnUsed(const USE_ITEM_EVENT& used) {
    m_lastUsed = used.UseItemID;  // the event with its rewards comes next
    TellOfUse(used.UseItemID);
    const bool lasts = m_chosen.type == EnumItemType::BUFF || m_chosen.type == EnumItemType::SHIELD;
    // The last one may have been used up, with m_chosen already the next thing. Comparing the
    // contents keeps the animation from playing on the wrong entry.
    if (lasts || used.UseItemID.ContentID() != m_chosen.id.ContentID()) return;
    // There may be no block for the row, for example when it is scrolled out of view.
    if (auto* const block = sheetItemList->GetSheetBlockHandler<BagBlock>(static_cast<int>(m_param.row)))
        block->PlayUse();
}
void GUI_InventoryWindow::OnOpenedPackage(const UI_PACKAGE_OPEN& opened) {
    ShowOpened(m_lastUsed, opened);
}

static const Named<GUI_InventoryWindow> s_named;

}  // namespace game
