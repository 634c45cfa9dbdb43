/*
 * Checks the popup that trades food and oil for items, and how it moves on when an event ends. The
 * fixture fills the event table, reports two running events as server messages and leaves the
 * player one food short of the price. Each test then opens the popup, changes holdings or events,
 * and reads the labels and buttons. The popup has to be open before Offer() is called, since
 * Offer() reads the sheet of its page.
 */
#include "core/events/GameEventHandler.h"
#include "data/tables/CLIENT_MISSION_SPECIAL_EVENT.h"
#include "events/UIEvents.h"
#include "model/Holdings.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/events/GUI_EventPopup.h"
#include "ui/items/GUI_ItemExchangePopup.h"

namespace game {
namespace {

using Popup = GUI_EventPopup;

// Event 1, MARKET, takes 50 food, twice at most. Event 2, SCRAPS, takes 50 food and 10 oil together.
struct EventPopup : GameFixture {
    EventPopup() {
        RuntimeData::HomeServerID = RuntimeData::CurrServerID();
        LoadSample<CLIENT_MISSION_SPECIAL_EVENT>(R"(
            [EXCHANGE_EVENT]
            KIND  UI_Type  Tab_TitleText
            1     102      MARKET
            2     104      SCRAPS
            3     999      SECRET
        )");
        // Both events carry this same text. Event 1 shows only the first consumption, event 2
        // shows both. Resource 20001 counts the uses against Limit 2.
        const std::string offer =
            R"({"Item":[{"ContentID":302000000000000003,"Count":1,"Limit":2,"EnumResourcePoint":20001,
            "Consumption":[{"ContentID":302000000000000001,"Count":50},{"ContentID":302000000000000002,"Count":10}]}]})";
        Run(EnumEventCategory::Event_Item_Exchange, 1, true, offer);
        Run(EnumEventCategory::Event_Item_Collect, 2, true, offer);
        game::Give(EnumResourcePoint::Food, 49);
    }
    // DataBaseID tells a running event from an ended one: 9 keeps it, 0 ends it. EndTime is the
    // same in both cases.
    static void Run(EnumEventCategory category, int event, bool goesOn, const std::string& offer = "") {
        game::Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.MissionSchedule = {{.GroupID = static_cast<int>(category),
                                                                            .KIND = event,
                                                                            .DataBaseID = goesOn ? 9 : 0,
                                                                            .EndTime = 9'000'000'000,
                                                                            .Properties = offer}}});
    }
    // A missing block throws, so the test fails with a message instead of reading through null.
    // Callers fetch the block anew for each check, because the sheet may show another event by
    // then.
    EventExchangePage::Block& Offer() const {
        auto* const block = popup->ExChange->m_Sheet->GetSheetBlockHandler<EventExchangePage::Block>(0);
        if (!block) throw std::runtime_error("nothing is offered");
        return *block;
    }
    Ref<Popup> popup;
};

TEST_F(EventPopup, ExchangesWhatThePlayerHas) {
    popup = Open<Popup>({.eventID = ObjID(EnumCategory::Mission, 1)});
    EXPECT_EQ(Offer().m_lblLimitCount->text, "2/2");
    EXPECT_EQ(Offer().needs[0].lblCount->text, "50");
    EXPECT_FALSE(Offer().needs[1].slot.object().active()) << "it takes one thing alone";
    Offer().m_btnExChange->click();
    EXPECT_EQ(Toast(), "E_EXCHANGE_CONSUMPTION_ITEM_LACK");
    game::Give(EnumResourcePoint::Food, 50);
    step();
    Offer().m_btnExChange->click();
    step();
    Opened<GUI_ItemExchangePopup>()->Close();
    // Two uses counted against a limit of two leave "0/2", which also turns the button off.
    game::Give(EnumResourcePoint(20001), 2);
    step();
    EXPECT_EQ(Offer().m_lblLimitCount->text, "0/2");
    EXPECT_FALSE(Offer().m_btnExChange->isEnabled());
}

TEST_F(EventPopup, DoesNotListWhatHasNoPage) {
    // UI_Type 999 belongs to no page, so three events run but the menu holds two.
    Run(EnumEventCategory::Event_Item_Exchange, 3, true);
    popup = Open<Popup>();
    EXPECT_EQ(popup->m_sheetMenu->ItemCount(), 2);
}

TEST_F(EventPopup, GoesOnToTheNextEventAndClosesAfterTheLast) {
    popup = Open<Popup>({.eventID = ObjID(EnumCategory::Mission, 2)});
    EXPECT_EQ(Offer().needs[1].lblCount->text, "0/10") << "a collection takes several things";
    Run(EnumEventCategory::Event_Item_Collect, 2, false);
    step();
    EXPECT_EQ(Offer().needs[0].lblCount->text, "50") << "the market";
    bool isTold = false;
    // Attached before the last event ends, as a later listener would miss the notice.
    GameEventHandler::Instance().Dispatcher().AttachListener(
        [&](std::string_view, const EventParam&) { isTold = true; }, eEventPriority::Normal,
        {UI_ROULETTE_PURCHASE_NOTICE::ID});
    Run(EnumEventCategory::Event_Item_Exchange, 1, false);
    EXPECT_EQ(Toast(), "E_EVENT_END_TIME");
    EXPECT_TRUE(isTold) << "the harbour waits for it";
    EXPECT_FALSE(scene->IsDisplayOpened<Popup>());
}

}  // namespace
}  // namespace game
