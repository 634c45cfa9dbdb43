/*
 * Shows timed buffs in tabs by group, with the items of the selected group that can be used or
 * bought, and a banner about the last shield. The selected group lives in m_param.SelectGroup:
 * ShowTabs picks the tab from it, OnTab writes it, and the item list, the banner and the daily
 * price check read it through Group(). Changed data redraws the parts concerned, while a tick each
 * second moves the countdowns on and looks for a new day.
 */
#include "ui/base/GUI_BuffPopup.h"

#include <algorithm>

#include "core/time/RealTimer.h"
#include "data/rows/ResourcePoint.h"
#include "data/shown/FontColor.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/TimeText.h"
#include "data/tables/CLIENT_BUILDING_CATSLE_BUFF_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/player/CShieldHelper.h"
#include "model/player/ResourcePointContainer.h"
#include "model/player/ShieldLogContainer.h"
#include "model/tasks/UserTimedTaskManager.h"
#include "net/proto/GS_USER.h"
#include "requests/Player.h"
#include "ui/base/GUI_BuffLogPopup.h"
#include "ui/controls/Controls.h"
#include "ui/messages/MessageBox.h"

namespace game {

using Offers = CLIENT_BUILDING_CATSLE_BUFF_INFO;

void GUI_BuffPopup::OnBuilt() {
    using Me = GUI_BuffPopup;
    TakeParam(m_param);
    Draws(&Me::ShowTabs, {ID::DATA_BASE_INFO_ITEM, ID::DATA_BASE_INFO_USER_TIMEDTASK});
    Draws(&Me::ShowItems,
          {ID::DATA_BASE_INFO_ITEM, ID::DATA_BASE_INFO_USER_TIMEDTASK, ID::DATA_BASE_INFO_RESOURCEPOINT});
    Draws(&Me::ShowLastShield, {ID::DATA_BASE_INFO_USER_SHIELD_LOG, ID::DATA_BASE_INFO_USER_TIMEDTASK});
    sheetTabButtons->m_selectStyle = UISheet::eStyle::SingleSelect;
    BindSheetEvent(sheetTabButtons, eSheetEvent::ItemSelected, &Me::OnTab);
    BindSheetEvent(sheetBuffList, eSheetEvent::ItemNotify, &Me::OnUse);
    BindControlEvent(btnLog, &Me::OnClickLog);
    Every(1s, &Me::PassTime);
}
void GUI_BuffPopup::OnOpened(const Param&) {
    // With the selection gone, ShowTabs doesn't stop early but selects and scrolls to the tab of
    // the requested group.
    sheetTabButtons->UnselectAllItem();  // so that the first one is chosen again
    lblTitle->text = Util::Text("COMMON_UI_POPUP_TITLE_BASE_BUFF");
    lblPointResetDesc->text = Util::Text("COMMON_UI_POPUP_BASE_BUFF_BUY_DESC");
}

// What is offered

// Some items are offered only to players who already have them.
static bool IsOffered(const Offers::tagTABLE& offer) {
    enum { Always, WhileHeld, Never };
    // Kinds without a row in the item table are dropped here. The sort in OffersOf relies on it,
    // as it reads that row without a null check.
    if (offer.ShowState == Never || !COMMON_ITEM_INFO::Instance().GetTABLE(offer.ItemKind)) return false;
    if (offer.ShowState != WhileHeld) return true;
    const UsableItem item = Usable(offer.ItemKind);
    // A buff that is still running counts as well, so the row doesn't vanish when the last item
    // has just been used.
    return item.held > 0 || item.endTime != 0;
}
static std::vector<const Offers::tagTABLE*> OffersOf(EnumItemBuffGroup group) {
    std::vector<const Offers::tagTABLE*> offers;
    for (const auto& offer : Offers::Instance().GetTABLE()) {
        if (offer.Group == static_cast<int>(group) && IsOffered(offer)) offers.push_back(&offer);
    }
    std::ranges::sort(offers, {}, [](const auto* offer) {
        // Invisible is negated so that higher values come first: 1 becomes -1 and sorts before 0.
        // Then Sort decides, and the item kind settles ties, which keeps the order the same on
        // each redraw.
        return std::tuple(-COMMON_ITEM_INFO::Instance().GetTABLE(offer->ItemKind)->Invisible, offer->Sort,
                          offer->ItemKind);
    });
    return offers;
}

void GUI_BuffPopup::ShowTabs() {
    std::vector<TabData> tabs;
    for (const auto& row : Offers::Instance().GetTABTABLE()) {
        const auto group = static_cast<EnumItemBuffGroup>(row.TabGroup);
        // A group with nothing to offer gets no tab, so the tab's index can't be worked out from
        // the group and is searched for below.
        if (OffersOf(group).empty()) continue;
        TabData& tab = tabs.emplace_back(TabData{.group = group, .name = row.TabName});
        if (const auto running = RunningBuff(group)) {
            tab.beginTime = running->BeginTime;
            tab.endTime = running->EndTime;
            tab.isOfGuild = CShieldHelper::IsGuildShield(running.get());
        }
    }
    std::ranges::sort(tabs, {}, &TabData::group);
    const auto own = std::ranges::find(tabs, Group(), &TabData::group);
    // Falls back to the first tab if the selected group has none. The index is taken before the
    // tabs are moved into the sheet.
    const int tab = own == tabs.end() ? 0 : static_cast<int>(own - tabs.begin());
    sheetTabButtons->ShowItems<TabBlock>(std::move(tabs), &TabData::group);
    // A redraw that finds the right tab selected stops here, so the tab strip stays where the
    // player has scrolled it.
    if (sheetTabButtons->IsSelectedAt(tab)) return;
    sheetTabButtons->SelectItemAt(tab);
    sheetTabButtons->SetViewPositionToItemAt(tab, EnumScrollMode::Instant, EnumScrollPlace::Inside);
}
void GUI_BuffPopup::OnTab(TabData& tab) {
    // Stored in the param itself, so that the same tab can be found again when the param is handed
    // on in OnUse.
    m_param.SelectGroup = static_cast<std::int32_t>(tab.group);
    ShowItems();
    sheetBuffList->SetViewPositionToItemAt(0);
    ShowLastShield();
}
void GUI_BuffPopup::ShowItems() {
    std::vector<UsableItem> items;
    for (const auto* const offer : OffersOf(Group())) items.push_back(Usable(offer->ItemKind));
    sheetBuffList->ShowItems<ItemUseRow>(std::move(items), &UsableItem::kind);
}

void GUI_BuffPopup::ShowLastShield() {
    const bool isShield = Group() == EnumItemBuffGroup::Shield;
    Show(goLog, isShield);
    Show(goInfo, !isShield);
    const auto last = User::ShieldLogContainer().RecentLog();
    Show(goDate, last != nullptr);
    // The text for "no shield yet" is set first and stays if there is no log entry or its item has
    // no row.
    lblLog->text = Util::Text("COMMON_BUFFLOG_BANNER_NONE");
    const ItemRow* const shield = last ? COMMON_ITEM_INFO::Instance().GetTABLE(last->nShieldKIND) : nullptr;
    if (!shield) return;
    const bool hasEnded = RealTimer::IsPastTime(last->nEndTimeSec * 1000);
    lblLog->text = Util::TextFormat(hasEnded ? "COMMON_BUFFLOG_BANNER_END" : "COMMON_BUFFLOG_BANNER_USE",
                                    GUI_BuffLogPopup::IntervalText(last->nIntervalTime), Util::Text(shield->Name));
    // A shield that has ended shows when it ended, a running one when it began.
    lblDate->text = GUI_BuffLogPopup::TimeText(hasEnded ? last->nEndTimeSec : last->nBeginTimeSec);
}

void GUI_BuffPopup::PassTime() {
    // Remaining times shrink without any change in the data, so the visible blocks are redrawn by
    // the clock.
    sheetTabButtons->UpdateItemsInViewport();
    sheetBuffList->UpdateItemsInViewport();
    lblPointResetTime->text =
        Util::TextFormat("COMMON_UI_POPUP_BASE_BUFF_RENEWAL_DESC", Util::DigitalStringRemainTimeToTomorrow());
    AskForNewDay();
}
// Prices rise with each purchase of the day, so a new day brings new prices.
void GUI_BuffPopup::AskForNewDay() {
    const EnumResourcePoint counted = Util::ConvertToResourcePoint(Group());
    // Pairing the count with the UTC day allows one request for each. Without it, a count that the
    // server leaves out would still look old and be asked for every second.
    const std::pair wanted(counted, std::chrono::floor<std::chrono::days>(RealTimer::UtcNow()));
    if (wanted == m_asked || !User::ResourcePointContainer().IsOfEarlierDay(counted)) return;
    // The pair is noted only if the request went out; otherwise the next tick tries again.
    if (AskOnce<proto::GS_USER_DAILYASSET_REFRESH_ACK>(SendHandle::SendGS_USER_DAILYASSET_REFRESH_REQ, counted))
        m_asked = wanted;
}

void GUI_BuffPopup::TabBlock::OnUpdatedBlock(const TabData& tab) {
    const bool works = tab.isOfGuild || (tab.endTime != 0 && !Util::IsTimeExpired(tab.endTime));
    label_text1->text = Util::Text(tab.name);
    // Moves the name up by 16 to make room for the time below it, and back to 0 when no buff
    // works.
    label_text1->object().localPosition = {0, works ? 16 : 0, 0};
    Show(groupTime, works);
    label_Time->text =
        tab.isOfGuild ? Util::Text("BASE_BUFF_TAB_1_GUILD") : Util::GameTimeSpanToDigitalString(tab.endTime);
    Show(prg_Time, !tab.isOfGuild);
    const auto left = static_cast<double>(Util::GetRemainedTime(tab.endTime).count());
    // The bar shows the share that is left: 2 hours of an 8-hour buff give 0.25. Without a buff
    // both times are 0, and the check avoids a division by zero.
    prg_Time->value = tab.endTime > tab.beginTime ? float(left / double(tab.endTime - tab.beginTime)) : 0;
}
void GUI_BuffPopup::TabBlock::ShowSelected(bool isSelected) {
    for (Label* const label : {label_text1.get(), label_Time.get()}) {
        Util::LabelColorTo(label, isSelected ? FONT_COLOR::TOOLTIP_GRAY_1 : FONT_COLOR::GRAY_1);
    }
}

// Buttons

void GUI_BuffPopup::OnUse(UsableItem& item) {
    // A false result is treated as a lack of gold, and the player is led to where gold can be had.
    if (!UseOrBuy(item.kind)) {
        MessageBox::ShowGotoResourceRequirement<GUI_BuffPopup>(EnumResourcePoint::Gold, m_param);
    }
}
void GUI_BuffPopup::OnClickLog() {
    Open<GUI_BuffLogPopup>();
}

static const Named<GUI_BuffPopup> s_named;

}  // namespace game
