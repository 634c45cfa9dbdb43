/*
 * Sells the goods of the guild market building for guild coins. ShowAll turns the building's item
 * list into priced rows, and purchases and refreshes go out as requests, with nothing marked as
 * bought or deducted here. OnBought handles the purchase answer, redraws, and may go on to request
 * new goods. PassTime runs each second to show the time left today and to ask for new goods once
 * the day has changed. Market() can be null throughout, so its users have to check it.
 */
#include "ui/guild/GUI_GuildMarketWindow.h"

#include <algorithm>

#include "core/Enums.h"
#include "core/time/TimeCheck.h"
#include "data/shown/Amount.h"
#include "data/shown/ContentLook.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/TimeText.h"
#include "data/tables/CLIENT_HELP_POPUP_INFO.h"
#include "data/tables/COMMON_BUILDING_GUILD_MARKET_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/base/BuildingKinds.h"
#include "model/player/ResourcePointContainer.h"
#include "net/proto/GS_BUILDING.h"
#include "net/proto/GS_GUILD.h"
#include "requests/Base.h"
#include "requests/Guild.h"
#include "ui/items/ListedContent.h"
#include "ui/messages/ToastMessage.h"
#include "ui/system/GUIScene.h"

namespace game {

static Ptr<const GuildMarketBuildingObj> Market() {  // null: the player has none
    return User::BuildingContainer().GuildMarket();
}
static bool HasCoins(std::int64_t price) {
    return User::ResourcePointContainer().IsEnough(EnumResourcePoint::GuildCoin, price);
}
// The base price of the building's level is multiplied by the refreshes made so far plus one: at a
// base of 10 with 2 refreshes behind, the next costs 30. Without a table row or a market it is 0.
static std::int64_t RefreshPrice() {  // rises with each refresh
    const int level = User::BuildingContainer().GetBuildingHighestLevel(eBuildingKind::GUILD_MARKET);
    const auto* const row = COMMON_BUILDING_GUILD_MARKET_INFO::Instance().GetTABLE(level);
    return row && Market() ? row->ConsumptionsGuildCoin * (Market()->refreshCount + 1) : 0;
}

std::string GUI_GuildMarketWindow::MainTitle() const {
    return Util::GetNameFrom(BuildingContainer::IDOf(eBuildingKind::GUILD_MARKET));
}
void GUI_GuildMarketWindow::OnBuilt() {
    using Me = GUI_GuildMarketWindow;
    // Starting from the login time means that a window opened on the day of login asks for
    // nothing, while one opened after midnight asks on its first tick.
    m_asked = RealTimer::ToUtcTimeFrom(User::Instance().LoginRealTimeMS);  // the login has brought the goods
    // Resource points matter here because each row stores whether its price can be paid.
    Draws(&Me::ShowAll, {ID::DATA_BASE_INFO_RESOURCEPOINT, ID::DATA_BASE_INFO_BUILDING, ID::UI_MARKET_REFRESH});
    BindSheetEvent(sheetGoods, eSheetEvent::ItemNotify, &Me::OnClickBuy);
    BindControlEvent(btn_Refresh, &Me::OnClickRefresh);
    ReceivePacket(&Me::OnBought);
    Every(1s, &Me::PassTime);
    CloseOn({ID::UI_GUILD_KICK_MEMBER, ID::UPDATE_DATA_BASE_INFO_GUILD_QUIT});
}
void GUI_GuildMarketWindow::OnOpened(const Param&) {
    Open<GUI_WindowTitleMenuBar>({.targetDisplay = *this,
                                  .style = eWindowTitleMenuBarStyle::GuildResourcePoint_Help,
                                  .HelpPopupKIND = CLIENT_HELP_POPUP_INFO::KIND_GUILD_SHOP});
}

void GUI_GuildMarketWindow::ShowAll() {
    std::vector<ItemData> rows;
    if (const auto market = Market()) {
        for (const auto& [goods, isBought] : market->itemList) {
            const auto* const row = COMMON_ITEM_INFO::Instance().GetGUILDMARKET(goods.ContentID());
            // Just the first consumption entry of the row counts as the price of one piece. If the
            // row or the entry is missing, the price is 0.
            const std::int64_t each = row && !row->Consumptions.empty() ? row->Consumptions.front().Value1() : 0;
            const std::int64_t full = each * goods.Value1();
            // Keeps the price between 0 and the full price, whatever percentage the data holds.
            const std::int64_t discount = std::clamp<std::int64_t>(goods.Value2(), 0, 100);
            // Multiplies before dividing, because (100 - discount) / 100 alone would be 0 in whole
            // numbers for any discount above 0. Fractions are dropped: 5 pieces at 30 make 150,
            // and 15 percent off gives 12750 / 100 = 127.
            const std::int64_t price = full * (100 - discount) / 100;
            // The index is the place in itemList and is sent to the server on purchase. Skipping
            // or sorting goods in this loop would make a row buy something else.
            rows.push_back({.index = static_cast<int>(rows.size()),
                            .goods = goods,
                            .price = price,
                            .fullPrice = full,
                            .discount = discount,
                            .isBought = isBought,
                            .isAffordable = HasCoins(price)});
        }
    }
    sheetGoods->ShowItems<Block>(std::move(rows), &ItemData::index);
    ShowCost(lbl_RefreshCost, RefreshPrice(), EnumResourcePoint::GuildCoin);
}
void GUI_GuildMarketWindow::Block::OnInitialized() {
    NotifyOnClick(btn_Buy);
}
void GUI_GuildMarketWindow::Block::OnUpdatedBlock(const ItemData& item) {
    itemSlot->Show(ObjID(item.goods.ContentID()), {.count = item.goods.Value1()});
    lbl_Name->text = NameOfContent(ObjID(item.goods.ContentID()));
    ShowCost(lbl_Price, item.price, item.isAffordable);
    // The full price and the percentage are blank unless there is a discount, as they would only
    // repeat the price.
    ShowText(lbl_FullPrice, item.discount > 0 ? Util::MakeAmountString(item.fullPrice, {.fullset = true}) : "");
    ShowText(lbl_Discount, item.discount > 0 ? *Format("{0}%", item.discount) : "");
    go_Bought->setActive(item.isBought);
    // Too few coins do not disable the button; the tap is then answered with a message in
    // OnClickBuy.
    SetUsable(btn_Buy, !item.isBought);
}

void GUI_GuildMarketWindow::PassTime() {
    lbl_Time->text = Util::Text("BASE_UI_MARKET_DETAIL_DESC_03") + " " + Util::DigitalStringRemainTimeToTomorrow();
    // Stands after the label update, so the countdown runs on even without a market or when
    // nothing has to be asked.
    if (!Market() || Util::IsToday(m_asked)) return;
    if (AskOnce<proto::GS_GUILD_REFRESH_TIME_MARKET_ACK>(SendHandle::SendGS_GUILD_REFRESH_TIME_MARKET_REQ,
                                                         Market()->MyObjID)) {
        // Reached just when AskOnce reports success. Until then m_asked keeps its old day and the
        // next tick tries again.
        m_asked = RealTimer::UtcNow();
    }
}

void GUI_GuildMarketWindow::OnClickBuy(ItemData& item) {
    if (item.isBought) return;
    if (!HasCoins(item.price)) return void(ToastMessage::Show(Util::Text("E_BUILDING_CONSUMPTIONS")));
    AskOnceFor<proto::GS_BUILDING_GUILD_MARKET_PURCHASE_ACK>(
        static_cast<std::uint64_t>(item.index), SendHandle::SendGS_BUILDING_GUILD_MARKET_PURCHASE_REQ, item.index,
        static_cast<std::int64_t>(item.goods.ContentID()));
}
void GUI_GuildMarketWindow::OnBought(const proto::GS_BUILDING_GUILD_MARKET_PURCHASE_ACK& answer) {
    // An answer without a product or with a negative index counts as no purchase: no message, no
    // redraw, and no refresh.
    if (answer.ProductContentID() == 0 || answer.ProductIndex() < 0) return;
    const ObjID bought(static_cast<std::uint64_t>(answer.ProductContentID()));
    ToastMessage::Show(Util::TextFormat("COMMON_SYSTEM_MESSAGE_GUILD_MARKET_PRODUCT_BUY", NameOfContent(bought)));
    ShowAll();
    const auto market = Market();
    // all_of is true for an empty list, so that case is ruled out first; otherwise a list without
    // goods would count as sold out and trigger a paid refresh.
    const bool isEmpty = market && !market->itemList.empty() &&
                         std::ranges::all_of(market->itemList, [](const auto& good) { return good.second; });
    // Buying the last good leads straight to a refresh for coins, without a tap, provided the
    // player can pay for it.
    if (isEmpty && HasCoins(RefreshPrice())) Refresh();
}
void GUI_GuildMarketWindow::OnClickRefresh() {
    const auto market = Market();
    if (!market) return;
    // By hand, one bought good is enough to allow a refresh, whereas the automatic one in OnBought
    // waits until all are bought.
    if (std::ranges::none_of(market->itemList, [](const auto& good) { return good.second; })) {
        return void(ToastMessage::Show(Util::Text("COMMON_SYSTEM_MESSAGE_GUILD_MARKET_GOODS_REMAIN")));
    }
    if (!HasCoins(RefreshPrice())) return void(ToastMessage::Show(Util::Text("E_BUILDING_CONSUMPTIONS")));
    Refresh();
}
// Checks nothing itself. Both callers compare the coins with RefreshPrice first, and a new caller
// has to do the same.
void GUI_GuildMarketWindow::Refresh() {
    AskOnce<proto::GS_BUILDING_GUILD_MARKET_REFRESH_ACK>(SendHandle::SendGS_BUILDING_GUILD_MARKET_REFRESH_REQ);
}

static const Named<GUI_GuildMarketWindow> s_named;

}  // namespace game
