// What the player has of each resource, in the title bar of a window.
#include "data/tables/COMMON_GACHA_INFO.h"
#include "engine/Named.h"
#include "model/Holdings.h"
#include "model/player/NewMarkContainer.h"
#include "net/answer/INFO_NEWMARK.h"
#include "platform/shop/FilledShop.h"
#include "platform/shop/ShopFixture.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/main/GUI_WindowTitleMenuBar.h"
#include "ui/system/HistoryManager.h"

namespace game {
namespace {

using PointType = ResourcePointTopMenuBar::PointType;
using Style = eWindowTitleMenuBarStyle;

// Has nothing of its own; it gives the bar a target display that a click can leave or keep open.
class GUI_CountedWindow final : public WindowDisplay {};
const Named<GUI_CountedWindow> s_window;

struct ResourceCounters : GameFixture {
    ResourceCounters() { window = Open<GUI_CountedWindow>(); }
    GUI_WindowTitleMenuBar& OpenBar(Style style = Style::ResourcePointOnly) {
        return *Open<GUI_WindowTitleMenuBar>({.targetDisplay = window, .style = style});
    }
    // Finds a counter by the identity of its icon sprite, which GetAmountIcon supplies for a type.
    // It throws if none matches, so that a test stops there with a reason.
    static auto& Counter(const ResourcePointTopMenuBar& bar, const Sprite* icon) {
        for (auto& counter : bar.m_resourcePointGroups) {
            if (counter.m_sprIcon.get() == icon) return counter;
        }
        throw std::runtime_error("no such counter");
    }
    Ref<GUI_CountedWindow> window;
};

// Each style is compared with the full list of its counters, so one too many fails like one too
// few.
TEST_F(ResourceCounters, AreThoseOfTheBarsStyle) {
    struct Case {
        Style style;
        std::vector<PointType> shown;
    };
    const Case cases[] = {
        {Style::ResourcePointOnly, {PointType::Food, PointType::Oil, PointType::Iron, PointType::Gold, PointType::Gem}},
        {Style::GuildResourcePoint_Help,
         {PointType::Food, PointType::Oil, PointType::Iron, PointType::Gold, PointType::GuildCoin, PointType::Gem}},
        {Style::ShopResourcePointOnly, {PointType::Gold, PointType::Gem}},
        {Style::GoldOnly, {PointType::Gold}},
        {Style::PassPointOnly, {PointType::ChallengePassPoint}},
        {Style::Gacha, {PointType::GachaBasicTicket, PointType::GachaPremiumTicket, PointType::GachaGem}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(static_cast<int>(c.style));
        const auto& bar = OpenBar(c.style);
        std::vector<PointType> shown;
        // Walks through the types in the order of the enum, so the lists above must keep to that
        // order too.
        for (int type = 0; type < static_cast<int>(PointType::MAX); ++type) {
            if (bar.CheckActiveStatusByType(static_cast<PointType>(type)))
                shown.push_back(static_cast<PointType>(type));
        }
        EXPECT_EQ(shown, c.shown);
    }
}

TEST_F(ResourceCounters, ShowWhatTheServerTellsAndPlayWhatHasChanged) {
    const auto& bar = OpenBar();
    const auto& food = Counter(bar, bar.GetAmountIcon(PointType::Food));
    const auto& gold = Counter(bar, bar.GetAmountIcon(PointType::Gold));
    // The same amount is given twice because the counters write it differently: food is shortened
    // to "12.3K", while gold keeps all its digits as "12,345".
    game::Give(EnumResourcePoint::Food, 12'345);
    game::Give(EnumResourcePoint::Gold, 12'345);
    step();
    EXPECT_EQ(food.m_lblAmount->text, "12.3K");
    EXPECT_EQ(gold.m_lblAmount->text, "12,345");
    EXPECT_EQ(food.m_lblPlusValue->text, "+12.3K");
    EXPECT_EQ(food.m_Animator->state().name, "fx_ui_getresource_action");
    // Give sets the amount and does not add to it: food goes from 12,345 to 345, a change of
    // -12,000, which shows as "-12K" and plays the falling animation.
    game::Give(EnumResourcePoint::Food, 345);
    step();
    EXPECT_EQ(food.m_lblPlusValue->text, "-12K");
    EXPECT_EQ(food.m_Animator->state().name, "fx_ui_getresource_fall");
    EXPECT_EQ(bar.GetAmountPoint(PointType::Food), 345);
    // -1 sets a resource that was never received apart from one that is used up, which would be 0.
    EXPECT_EQ(bar.GetAmountPoint(PointType::Dollar), -1) << "he has never got any";
}

TEST_F(ResourceCounters, LeadToMoreOfTheirKind) {
    LoadSample<COMMON_GACHA_INFO>("[CONST]\nCONST_BASIC_GACHA_KIND  1");
    const auto& early = OpenBar();
    // Clicked before there is a shop: the window must stay, or the player would lose it without
    // getting anywhere.
    Counter(early, early.GetAmountIcon(PointType::Gold)).m_btnGotoShop->click();
    step();
    EXPECT_TRUE(window->IsOpened()) << "the shop can't open yet";
    // Has to live until the last case, since the buttons lead nowhere without it.
    const FilledShop shop;
    struct Case {
        Style style;
        PointType type;
        const char* opened;  // the window that opens; empty: any
        bool leaves;
    };
    const Case cases[] = {
        {Style::GuildResourcePoint_Help, PointType::GuildCoin, "GUI_GuildMarketCoinPopup", false},
        {Style::Gacha, PointType::GachaBasicTicket, "GUI_GachaTicketPurchasePopup", false},
        {Style::ShopResourcePointOnly, PointType::Gem, "GUI_ShopWindow", true},
        {Style::ResourcePointOnly, PointType::Food, "", true},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(static_cast<int>(c.type));
        // The case before may have left this window, so each starts with a fresh one.
        window = Open<GUI_CountedWindow>();
        const auto& bar = OpenBar(c.style);
        Counter(bar, bar.GetAmountIcon(c.type)).m_btnGotoShop->click();
        step();
        if (*c.opened) EXPECT_TRUE(LedTo(c.opened));
        EXPECT_EQ(window->IsOpened(), !c.leaves);
        // A window that was left must be in the history, so that the player can go back to it; one
        // under a popup must not be there.
        EXPECT_EQ(HistoryManager::Instance().CheckPreviousWindow<GUI_CountedWindow>(), c.leaves);
        scene->CloseDisplay(c.opened);
    }
    // The history is shared, so a window left there would be found by later tests.
    HistoryManager::Instance().ClearUIStack();
}

using ResourceCountersOfAShop = ShopFixture;

// The coupon button must appear by itself when the list arrives, without the bar being opened
// again.
TEST_F(ResourceCountersOfAShop, OfferCouponsOnceTheyHaveCome) {
    LocalData::ServerID = 1;
    RuntimeData::HomeServerID = RuntimeData::CurrServerID();
    answers["CouponList"] = R"({"ResultCode": 0, "CouponInfos": [{"UniqueID": 5}]})";
    const Ref window = Open<GUI_CountedWindow>();
    const Ref bar = Open<GUI_WindowTitleMenuBar>({.targetDisplay = window, .style = Style::ShopResourcePointOnly});
    PaymentManager::GetCouponList();
    // Laid out while the answer is still on its way, so the button has to be hidden now. Until
    // then waits for the answer, with no further call to the bar.
    bar->UpdateResourcePointGroupPosition();
    EXPECT_FALSE(bar->m_BtnCoupon->active());
    EXPECT_TRUE(Until([&] { return bar->m_BtnCoupon->active(); }));
    // Puts back the shared server ID, which this test alone sets.
    LocalData::ServerID = 0;
}

}  // namespace
}  // namespace game
