// The way through the arena: who defends the player, whom the player attacks, and with which heroes.
#include "core/Windows.h"
#include "core/system/Gzip.h"
#include "core/time/RealTimer.h"
#include "data/tables/COMMON_COMMANDER_POINT.h"
#include "data/tables/COMMON_GLOBAL_PVP_INFO.h"
#include "data/tables/COMMON_GLOBAL_PVP_MARKET_INFO.h"
#include "model/Global.h"
#include "model/player/ContentStateManager.h"
#include "net/answer/GS_GLOBALPVP.h"
#include "net/answer/GS_SERVER.h"
#include "net/proto/GS_GLOBALPVP.h"
#include "peer/battles/BattleStandIn.h"
#include "peer/battles/SampleBattle.h"
#include "story/followups/FollowUps.h"
#include "ui/battles/GUI_GlobalPvPMarketWindow.h"
#include "ui/battles/GUI_GlobalPvpBattleListWindow.h"
#include "ui/battles/GUI_GlobalPvpBattleLog.h"
#include "ui/battles/GUI_GlobalPvpBattleReadyWindow.h"
#include "ui/battles/GUI_GlobalPvpBattleWindow.h"
#include "ui/battles/GUI_GlobalPvpDailyPopup.h"
#include "ui/battles/GUI_GlobalPvpEndPopup.h"
#include "ui/battles/GUI_GlobalPvpStartPopup.h"
#include "ui/system/HistoryManager.h"
#include "ui/troops/GUI_OfficerSelectionPopup.h"
#include "ui/troops/SquadsFixture.h"
#include "world/battle/BattleAPI.h"
#include "world/battle/BattleEnd.h"
#include "world/battle/BattleManager.h"

namespace game {
namespace {

using Arena = GUI_GlobalPvpBattleWindow;
using Opponents = GUI_GlobalPvpBattleListWindow;
using Ready = GUI_GlobalPvpBattleReadyWindow;

struct ArenaDay : SquadsFixture {  // a season runs, and each part has two open places
    ArenaDay() {
        // The third place waits for level 9 of building 2, which leaves two open. The points of
        // RETRY are ten-thousandths: a second battle with the same opponent brings 7550 of 10000,
        // or 75.5 percent. UpdateScale doubles the price with each paid refresh.
        LoadSample<COMMON_GLOBAL_PVP_INFO>(R"(
            [SLOT]
            KIND  Requirements
            1     -
            2     -
            3     (Building.2:9)
            [RETRY]
            KIND  Point
            1     10000
            2     7550
            [MATCHREFRESH]
            KIND  FreeMaxCount  UpdateConsumptions  UpdateScale
            1     1             (Resource.5:10)     2)");
        LoadSample<COMMON_COMMANDER_POINT>("[TABLE]\nKIND MaxPoint RegenTime\n121 5 600");
        arena().seasonActive = true;
        SwitchOn(true);
    }
    // The manager outlives a test unless it is destroyed. Seasons, rewards, opponents and the
    // defence would otherwise pass into the next test; arena() makes a new one when it is called
    // again.
    ~ArenaDay() override { GlobalPvpBattleManager::DestroyInstance(); }
    static GlobalPvpBattleManager& arena() { return GlobalPvpBattleManager::Instance(); }
    // Clearing comes first in both cases, since the message can only name what is on. Without a
    // message after it the arena counts as switched off.
    static void SwitchOn(bool on) {
        Global::ContentStateManager().Clear();
        if (on) {
            Receive(answer::GS_SERVER_CONTENTSTATE_NFY{
                .ContentStates = {{.ContentStateID = static_cast<std::uint32_t>(EnumContentState::GLOBAL_PVP)}}});
        }
    }
    // The battle power equals the ID, so that a test can tell from the IDs in which order
    // opponents are listed: 20 comes before 50.
    static answer::INFO_PVP_USER Enemy(std::int64_t id) {
        return {.ServerID = 1, .UserID = id, .Name = "Enemy" + std::to_string(id), .BattlePower = id};
    }
    // Sends a list as the answer to a refresh does; what was offered before is replaced.
    static void Offer(std::initializer_list<std::int64_t> ids) {
        answer::GS_GLOBALPVP_MATCH_REFRESH_ACK offer;
        for (const std::int64_t id : ids) offer.MatchList.push_back({.BaseInfo = Enemy(id)});
        Receive(offer);
    }
    // The message type decides what the report stands for: by default it confirms a defence that
    // was saved, and with GS_GLOBALPVP_DECK_GET_ACK it answers the question who defends the
    // player. Its battle power is fixed at 1, which the test of the stronger defence relies on.
    template <class Message = answer::GS_GLOBALPVP_DECK_SET_ACK>
    void Defend(const std::vector<std::vector<int>>& parts) {  // the server reports this defence
        answer::INFO_PVP_DEF_DECK deck{.BattlePower = 1};
        for (const auto& heroes : parts) {
            auto& part = deck.HeroParts.emplace_back();
            // Parts count from 0, and the new part is already in the list when its number is
            // taken, hence the - 1.
            part.PartNum = static_cast<int>(deck.HeroParts.size()) - 1;
            for (const int hero : heroes) part.Squads.push_back({.SquadID = Squad(hero)});
        }
        // The deck travels compressed, together with its size before compression. The bytes are
        // kept in a variable because both values are needed of the same data.
        const auto bytes = ToBytes(deck);
        Answer(Message{.BattleData = Util::GZipHelper::Compress(bytes),
                       .OriginalSize = static_cast<std::int32_t>(bytes.size())});
    }
    // The heroes of the request, part by part: "2 3 | 1 | ".
    template <class Request>
    std::string AskedDeck() {
        // The bar is written for each part after the first, even for an empty one, so that "2 | 1
        // | " tells three parts from two. Asked takes the request away, and one must have been
        // sent, since its result is used without a check.
        std::string text;
        const auto* const request = Asked<Request>();
        for (const auto& part : request->DeckSquads()) {
            if (part.PartNum() > 0) text += "| ";
            for (const auto& squad : part.SquadIDs()) text += std::to_string(ObjID(squad).DatabaseID()) + " ";
        }
        return text;
    }
    // Clicks one place of one part, both counted from 0. On a taken place this removes the hero,
    // on an empty one it opens the choice of heroes. The step before lets the sheet build its
    // blocks, and the one after lets the click take effect.
    void Touch(const PvpDeckEditor& deck, int part, int place) {
        step();
        UISheet& sheet = *deck.sheets[static_cast<std::size_t>(part)];
        sheet.GetSheetBlockHandler<PvpPlaceBlock>(place)->object().get<Button>()->click();
        step();
    }
};

TEST_F(ArenaDay, OpensOpponentsOnceItIsKnownWhoDefendsHim) {
    Arena& window = *Open<Arena>();
    // It isn't known yet whether anybody defends him, so the click can neither open the list nor
    // complain about an empty defence. The answer then carries on by itself, without a second
    // click.
    window.btn_battle->click();
    EXPECT_EQ(Toast(), "");
    EXPECT_EQ(window.tabs.Selected(), Arena::MAIN);
    Defend<answer::GS_GLOBALPVP_DECK_GET_ACK>({{1}, {}, {}});
    EXPECT_TRUE(Opened<Opponents>());
}

TEST_F(ArenaDay, SavesWhoDefendsHim) {
    Arena& window = *Open<Arena>({.tab = Arena::ORGANIZATION});
    EXPECT_TRUE(Asked<proto::GS_GLOBALPVP_DECK_GET_REQ>());
    window.btn_orgSave->click();
    EXPECT_EQ(Toast(), "BASE_UI_COMBAT_DEFENSIVE_UNIT_DESC") << "there is nobody yet";

    // Filling gives 2 and 3 to the first part and 1 to the second. Touching place 1 of part 0
    // takes out hero 3, which leaves "2 | 1 | ".
    window.deck.fill->click();
    Touch(window.deck, 0, 1);
    window.btn_orgSave->click();
    Press("COMMON_UI_BUTTON_OK");
    EXPECT_EQ(AskedDeck<proto::GS_GLOBALPVP_DECK_SET_REQ>(), "2 | 1 | ") << "the best first, without whom he took out";
    Defend({{2}, {1}, {}});

    // Taking hero 1 out makes the deck differ from the saved one, so leaving the tab has to ask.
    // Cancel doesn't keep him on the tab: it drops the change and lets him go on.
    Touch(window.deck, 1, 0);
    window.tabs.Tab(Arena::MAIN)->click();
    Press("COMMON_UI_BUTTON_CANCEL");
    EXPECT_EQ(window.tabs.Selected(), Arena::MAIN);
    pass(1);  // taps right after each other count as one
    window.tabs.Tab(Arena::ORGANIZATION)->click();
    EXPECT_EQ(window.deck.Deck().Squads(), (std::vector{Squad(2), Squad(1)})) << "what wasn't saved is dropped";
    window.tabs.Tab(Arena::MAIN)->click();
    EXPECT_EQ(Box(), "") << "nothing has changed";
    EXPECT_EQ(window.tabs.Selected(), Arena::MAIN);
    EXPECT_GT(CountAsked(ePACKET_ID::GS_GLOBALPVP_ENTER_MAIN_REQ), 0) << "the season may be another one";
}

TEST_F(ArenaDay, AsksBeforeAChangedDefenceIsLostOnTheWayBack) {
    const struct {
        const char* name;
        bool byKey, changes;
        const char* answer;  // the button that answers the question, if there is one
        bool saves;
    } cases[] = {
        {"button, saved", false, true, "COMMON_UI_BUTTON_OK", true},
        {"button, dropped", false, true, "COMMON_UI_BUTTON_CANCEL", false},
        {"key, saved", true, true, "COMMON_UI_BUTTON_OK", true},
        {"key, dropped", true, true, "COMMON_UI_BUTTON_CANCEL", false},
        {"nothing changed", false, false, nullptr, false},
    };
    // With the defence known beforehand each case can start to change it at once.
    Defend({{2}, {1}, {}});
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        const Ref window = Open<Arena>({.tab = Arena::ORGANIZATION});
        pass(1);
        if (c.changes) Touch(window->deck, 1, 0);
        // The title bar and the Escape key are two ways out that have to ask the same question;
        // one of them could easily slip past it.
        const auto goBack = [&] {
            c.byKey ? keyPressed(Key::Escape) : Opened<GUI_WindowTitleMenuBar>()->m_btnMenuBarGoBack->click();
            step();
        };
        goBack();
        EXPECT_EQ(Box(), c.answer ? "BASE_UI_COMBAT_DEFENSIVE_UNIT_DESC_01" : "");
        if (c.answer) Press(c.answer);
        step();
        EXPECT_EQ(Box(), "") << "one question is enough";
        // The flag counts as a number here: one request when he saves, none when he doesn't or
        // when nothing has changed.
        EXPECT_EQ(CountAsked(ePACKET_ID::GS_GLOBALPVP_DECK_SET_REQ), c.saves);
        EXPECT_FALSE(window->IsOpened());
        // The answer ends the saving. Without it the next case would begin with a request still on
        // its way, and that changes what the window does.
        if (c.saves) Answer(answer::GS_GLOBALPVP_DECK_SET_ACK{});
    }
}

TEST_F(ArenaDay, SavesTheLastChangeThoughOneIsStillBeingSaved) {
    Defend({{2}, {1}, {}});
    Arena& window = *Open<Arena>({.tab = Arena::ORGANIZATION});
    pass(1);
    // No answer comes in this whole test. The double tap makes one request, and the save after the
    // touch makes the second, because the deck is a different one by then.
    for (int taps = 0; taps < 2; ++taps) window.btn_orgSave->click();
    Touch(window.deck, 1, 0);
    window.btn_orgSave->click();
    Press("COMMON_UI_BUTTON_OK");
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_GLOBALPVP_DECK_SET_REQ), 2);
    // The deck is changed once more and left by the key instead of the button. This way has to
    // send the latest state too, though two requests are still unanswered.
    Touch(window.deck, 0, 0);
    window.deck.fill->click();
    Escape();
    Press("COMMON_UI_BUTTON_OK");
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_GLOBALPVP_DECK_SET_REQ), 1);
}

TEST_F(ArenaDay, SavesADefenceThatHasGrownStrongerUnlessAnotherOneIsOnItsWay) {
    // Each hero now has a power of 9, more than the 1 the server reported for the whole defence.
    // Opening the window is enough to send the same heroes again with their new strength.
    LoadSample<COMMON_HERO_INFO>("[TABLE]\nKIND LV BattlePower\n1 1 9\n2 9 9\n3 5 9");
    Defend({{2}, {1}, {}});
    const auto open = [&] {
        Open<Arena>({.tab = Arena::ORGANIZATION});
        return CountAsked(ePACKET_ID::GS_GLOBALPVP_DECK_SET_REQ);
    };
    EXPECT_EQ(open(), 1);
    pass(1);
    Touch(Opened<Arena>()->deck, 1, 0);
    Escape();
    Press("COMMON_UI_BUTTON_OK");
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_GLOBALPVP_DECK_SET_REQ), 1);
    // The manager still holds the defence of the last answer, with hero 1 in it, while the request
    // without him is on its way. Sending the old one for its strength now would undo what the
    // player has just saved.
    EXPECT_EQ(open(), 0) << "it would be the old one";
}

TEST_F(ArenaDay, SendsNoOldDefenceAfterALostConnection) {
    LoadSample<COMMON_HERO_INFO>("[TABLE]\nKIND LV BattlePower\n1 1 9\n2 9 9\n3 5 9");
    Defend({{2}, {1}, {}});
    // The heroes are stronger than reported, as in the test above, but the defence known here may
    // be outdated. So it is fetched first, and nothing is sent on the strength of the old one.
    GlobalPvpBattleManager::Instance().isDefenceOld = true;  // as after each login
    Open<Arena>({.tab = Arena::ORGANIZATION});
    EXPECT_TRUE(Asked<proto::GS_GLOBALPVP_DECK_GET_REQ>()) << "the server may have a newer one";
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_GLOBALPVP_DECK_SET_REQ), 0);
}

TEST_F(ArenaDay, KeepsWhatIsChosenWhileItIsSaved) {
    Defend({{2}, {1}, {}});
    Arena& window = *Open<Arena>({.tab = Arena::ORGANIZATION});
    pass(1);
    const auto save = [&] {
        window.btn_orgSave->click();
        Press("COMMON_UI_BUTTON_OK");
    };
    // The first save holds hero 2 alone. Before its answer arrives he fills the deck with all
    // three, so the answer is older than what is on the screen and must not replace it.
    Touch(window.deck, 1, 0);
    save();
    Touch(window.deck, 0, 0);
    window.deck.fill->click();
    Defend({{2}, {}, {}});
    EXPECT_EQ(window.deck.Deck().Squads().size(), 3u);
    save();
    // The second save covers the deck as it stands. There is nothing left to lose, so leaving asks
    // no question even though the answer is missing.
    Escape();
    EXPECT_EQ(Box(), "") << "all is on its way";
    EXPECT_FALSE(window.IsOpened());
    // After opening the window again the player hasn't touched the deck, and now the server's
    // report may replace it: 2, 3 and 1 are the three squads.
    Open<Arena>({.tab = Arena::ORGANIZATION});
    Defend({{2, 3}, {1}, {}});
    EXPECT_EQ(window.deck.Deck().Squads().size(), 3u) << "he has changed nothing since";
}

TEST_F(ArenaDay, TellsOfTheLastSeasonFirstAndOfEachOnce) {
    // Season 5 runs, and the rank is one of season 4, so there is an end to tell of as well as a
    // start.
    arena().Season = 5;
    arena().me.user.winningPoint = 10;
    arena().SeasonRankInfo = {.season = 4, .ranking = 150, .userID = 7, .point = 900};
    const auto open = [&] {
        Open<Arena>();
        // The event stands for the arrival of the main data; the popups follow it and not the
        // opening of the window itself.
        GameEventHandler::Instance().InvokeDispatchedEvent(GameEvent::ID::UI_UPDATE_GLOBAL_PVP_BATTLE_MAIN);
        step();
    };
    open();
    const auto end = Opened<GUI_GlobalPvpEndPopup>();
    ASSERT_TRUE(end);
    EXPECT_FALSE(Opened<GUI_GlobalPvpStartPopup>());
    // The start of the new season waits behind the end of the old one: it appears when this button
    // is pressed, along with the request for the reward. On the second visit neither has anything
    // left to tell.
    end->m_btnOK->click();
    EXPECT_TRUE(Asked<proto::GS_GLOBALPVP_SEASONREWARD_GET_REQ>());
    EXPECT_TRUE(Opened<GUI_GlobalPvpStartPopup>());
    Answer(answer::GS_GLOBALPVP_SEASONREWARD_GET_ACK{});
    scene->CloseAllWindowExceptMainScreenWindows();
    open();
    EXPECT_FALSE(Opened<GUI_GlobalPvpEndPopup>());
    EXPECT_FALSE(Opened<GUI_GlobalPvpStartPopup>());
}

TEST_F(ArenaDay, ShowsATierToWhoHasPoints) {
    for (const int points : {0, 10}) {
        // Without points a player has no tier yet, and the picture has to stay hidden; 10 points
        // are enough to show one.
        arena().me.user.winningPoint = points;
        const Ref window = Open<Arena>();
        EXPECT_EQ(window->me->spr_tier->active(), points > 0);
        window->Close();
    }
}

TEST_F(ArenaDay, GivesTheRewardOfATierOnce) {
    LoadSample<COMMON_GLOBAL_PVP_INFO>("[REWARDINFO]\nMinTier Rewards\n101 (Item.1:1)\n201 (Item.1:1)");
    // Tiers 201 and 301 are reached, but the table has rewards for 101 and 201. Just 201 is both
    // reached and rewarded, so the count is 1 and not 2.
    arena().TierAcheiveInfo[201] = arena().TierAcheiveInfo[301] = {.completed = true};  // the last one brings nothing
    const Ref window = Open<Arena>();
    EXPECT_EQ(window->lbl_dailyRewardCount->text, "1");
    window->Close();
    auto& popup = *Open<GUI_GlobalPvpDailyPopup>();
    popup.tabs.Tab(1)->click();
    // Fetches the button anew after a step, since the rows may have been filled again after a
    // click or an answer.
    const auto button = [&](int row) -> UIButtonEx& {
        step();
        return *popup.sheet_achieveRewardList->GetSheetBlockHandler<GUI_GlobalPvpDailyPopup::Block>(row)->btn_Reward;
    };
    EXPECT_EQ(popup.lbl_rewardCount->text, "1");
    EXPECT_NE(button(1).normalSprite, button(0).normalSprite) << "it stands out";
    // Row 1 is tier 201. The second click comes before the answer and must not ask for the reward
    // again; after the answer the button is closed and the count disappears.
    button(1).click();
    button(1).click();
    EXPECT_EQ(Asked<proto::GS_GLOBALPVP_REWARD_GET_REQ>()->Tier(), 201);
    Answer(answer::GS_GLOBALPVP_REWARD_GET_ACK{.UserID = 7, .Tier = 201});
    EXPECT_TRUE(HasAskedNothing());
    EXPECT_FALSE(button(1).isEnabled());
    EXPECT_FALSE(popup.lbl_rewardCount->active());

    // Tier 101 isn't reached, so its button leads to the arena instead of asking for a reward.
    button(0).click();
    step();
    EXPECT_FALSE(popup.IsOpened());
    EXPECT_EQ(Opened<Arena>()->tabs.Selected(), Arena::ORGANIZATION) << "nobody defends him yet";
}

TEST_F(ArenaDay, SellsForItsCoins) {
    constexpr auto kCoins = EnumResourcePoint::GlobalPVPCoin;
    // He has no tier of his own here, so the market takes the row of the starting tier, 201, for
    // its refresh costs.
    LoadSample<COMMON_GLOBAL_PVP_INFO>("[CONST]\nSTART_TIER_KIND 201");
    LoadSample<COMMON_GLOBAL_PVP_MARKET_INFO>(R"(
        [TABLE]
        Tier  FreeMaxCount  UpdateConsumptions  UpdateScale
        201   1             (Resource.5:100)    2
        [GOODS]
        KIND  Goods       Price
        1     (Item.1:3)  (Resource.122:50)
        2     (Item.2:1)  (Resource.122:80))");
    const auto slot = [](int place, int goods) { return ObjID(EnumSlotCategory::Normal, place, goods); };
    // The goods arrive with place 2 before place 1, but the stall sorts them by place: 50 coins
    // for goods 1, then 80 for goods 2. With 70 coins he can afford the first and not the second.
    Receive(answer::GS_GLOBALPVP_MARKET_REFRESH_NFY{.Goods = {slot(2, 2), slot(1, 1)}});
    Give(kCoins, 70);
    const auto window = Ref(Open<GUI_GlobalPvPMarketWindow>());
    const auto price = [&](std::size_t place) { return window->stall.slot[place].lbl_fixedPriceInfo_value->text; };
    const auto buy = [&](std::size_t place) { window->stall.slot[place].btn_buy->click(); };
    EXPECT_EQ(price(0) + " " + price(1), "50 80");
    buy(1);
    EXPECT_EQ(Toast(), "BASE_UI_BUNKER_DETAIL_DESC_13");
    buy(0);
    buy(0);  // before the answer
    EXPECT_EQ(ObjID(Asked<proto::GS_GLOBALPVP_MARKET_PURCHASE_REQ>()->SlotItem()), slot(1, 1));
    EXPECT_TRUE(HasAskedNothing());
    // A refusal has to end the waiting just as an answer does. If it didn't, the button would stay
    // dead after one failed purchase.
    Refuse(ePACKET_ID::GS_GLOBALPVP_MARKET_PURCHASE_ACK, 31006);
    buy(0);
    EXPECT_TRUE(Asked<proto::GS_GLOBALPVP_MARKET_PURCHASE_REQ>()) << "he may try again";
    // The answer puts goods 2 into the place he bought from, so its price turns from 50 into 80.
    // The window takes about a second to show it.
    Answer(answer::GS_GLOBALPVP_MARKET_PURCHASE_ACK{.SlotItem = slot(1, 2)});
    pass(1.1);
    EXPECT_EQ(price(0), "80");

    const auto renew = [&] { window->btn_itemListRefresh->click(); };
    renew();
    renew();
    EXPECT_TRUE(Asked<proto::GS_GLOBALPVP_MARKET_REFRESH_REQ>()) << "the first is free";
    EXPECT_TRUE(HasAskedNothing());
    // At a count of 3 the first refresh was free and the price has doubled twice: 100 * 2 * 2 =
    // 400. The answer fills place 1 alone, and the second place has to vanish rather than show its
    // old goods.
    Answer(answer::GS_GLOBALPVP_MARKET_REFRESH_ACK{.RefreshCount = 3, .Goods = {slot(1, 1)}});
    step();
    EXPECT_EQ(window->lbl_itemListRefreshCost->text, "400");
    pass(2.1);
    EXPECT_EQ(price(0), "50");
    EXPECT_FALSE(window->stall.slot.objectAt(1).active());
    renew();
    EXPECT_EQ(Box(), "COMMON_UI_POPUP_MOVE_GOLD_SHOP");
}

TEST_F(ArenaDay, MarksPrisonersOnlyAmongThoseWhoMayDefendHim) {
    Own({{.state = EnumHeroState::Imprisoned}});
    // Tells whether the choice of heroes marks anybody. The place touched has to be empty, or the
    // touch would remove a hero instead of opening the choice. Closing it again keeps it from
    // being found by the next call.
    const auto isMarked = [&](const PvpDeckEditor& deck) {
        Touch(deck, 0, 0);
        const auto choice = Opened<GUI_OfficerSelectionPopup>();
        const bool isMarked = choice->sheet_Hero->FindItemIndexByData<SquadRow>(
                                  [](const SquadRow& row) { return row.use.Flag != 0; }) >= 0;
        choice->Close();
        step();
        return isMarked;
    };
    EXPECT_TRUE(isMarked(Open<Arena>({.tab = Arena::ORGANIZATION})->deck));
    PvpUser opponent;
    opponent.userID = 20;
    EXPECT_FALSE(isMarked(Open<Ready>({.opponent = opponent})->deck)) << "he fights nevertheless";
}

struct ArenaAttack : ArenaDay {  // two opponents, one ticket, and a battle library
    ArenaAttack() {
        StandIn::Restart();
        BattleAPI::Init();
        Give(EnumResourcePoint::GlobalPVPTicket, 1);
        // The offer arrives before the list opens, so the list has its two rows from the start and
        // needn't wait for the server.
        Offer({50, 20});
        opponents = Open<Opponents>();
    }
    // The step comes first because the rows are built during a frame; a row asked for right after
    // a change could still be the old one.
    Opponents::Block& Row(int row) {
        step();
        return *opponents->sheet_userList->GetSheetBlockHandler<Opponents::Block>(row);
    }
    Ref<Opponents> opponents;
};

TEST_F(ArenaAttack, LeadsFromTheListIntoABattleAndBack) {
    EXPECT_EQ(Row(0).user->tag->m_lblUserName->text, "Enemy20") << "the weakest first";
    Row(0).btn_gotoBattle->click();
    step();
    EXPECT_FALSE(opponents->IsOpened());
    const auto ready = Opened<Ready>();
    EXPECT_EQ(Asked<proto::GS_GLOBALPVP_BATTLE_READY_REQ>()->UserID(), 20);
    // The deck is empty, so the click must not reach the server.
    ready->btn_battle->click();
    EXPECT_TRUE(HasAskedNothing()) << "he sends nobody";

    ready->deck.fill->click();
    ready->btn_battle->click();
    // Tapped twice, but AskedDeck finds one request. After the refusal nothing may follow either,
    // neither the second tap nor another try by itself.
    ready->btn_battle->click();
    EXPECT_EQ(AskedDeck<proto::GS_GLOBALPVP_BATTLE_START_REQ>(), "2 3 | 1 | ");
    Refuse(ePACKET_ID::GS_GLOBALPVP_BATTLE_START_ACK, 31006);
    EXPECT_TRUE(HasAskedNothing());

    EXPECT_FALSE(ready->obj_paneltyNotice->active());
    // The defeated opponent is noted while the window is open; the notice is looked at again after
    // he has gone back and returned.
    arena().matches.AddDefeatedUser(20, 100, 5);
    ready->OnGoBackFromTitleMenu();
    step();
    EXPECT_TRUE(opponents->IsOpened());
    Row(0).btn_gotoBattle->click();
    step();
    EXPECT_EQ(Opened<Ready>()->deck.Deck().Squads().size(), 3u) << "as he chose last";
    EXPECT_TRUE(Opened<Ready>()->obj_paneltyNotice->active());
    // The second battle brings 7550 of 10000 points, so 24.5 percent are lost, which the text
    // rounds to 25.
    EXPECT_EQ(Opened<Ready>()->lbl_peneltyNotice->text, Util::TextFormat("COMMON_UI_COMBAT_SCORE_DECREASE_DESC", 25))
        << "another battle with him brings less";
}
TEST_F(ArenaAttack, AvengesALostDefenceForADay) {
    const std::int64_t now = Util::ConvertDateTimeToUTCSeconds(RealTimer::UtcNow());
    constexpr std::int64_t kHour = 60 * 60;
    // A defence he has lost: AddPoint is what it cost him. The opponent's points are 0, so the
    // window must not judge by them who has won. The time is given in seconds, like RegDate.
    const auto lost = [&](std::int64_t id, std::int64_t hours) {
        return answer::INFO_PVP_BATTLE_LOG{.DatabaseID = id,
                                           .AddPoint = -20,
                                           .TargetInfo = Enemy(90),
                                           .TargetAddPoint = 0,  // a repeated victory brings no more points
                                           .RegDate = now - hours * kHour,
                                           .ReplayID = id};
    };
    Arena& window = *Open<Arena>({.tab = Arena::REPLAY});
    // The tab begins with the battles in which he was attacked; it is these that he can avenge.
    EXPECT_FALSE(Asked<proto::GS_GLOBALPVP_ENTER_REPLAY_REQ>()->IsAttack());
    Answer(answer::GS_GLOBALPVP_ENTER_REPLAY_ACK{.BattleLog = {lost(3, 23), lost(4, 25)}});
    step();
    const auto row = [&](int index) -> auto& {
        return *window.sheet_record->GetSheetBlockHandler<Arena::RecordBlock>(index);
    };
    // The limit is 24 hours: the battle of 23 hours ago may still be avenged, the one of 25 hours
    // ago may not. The popup with its details has to follow the same rule, since it has a button
    // of its own.
    EXPECT_FALSE(row(1).btn_Revenge->active()) << "too late";
    row(1).btn_replay->click();
    step();
    EXPECT_FALSE(Opened<GUI_GlobalPvpBattleLog>()->btn_Revenge->active());
    EXPECT_TRUE(Opened<GUI_GlobalPvpBattleLog>()->go_LoseTitle->active());
    Opened<GUI_GlobalPvpBattleLog>()->Close();
    step();
    row(0).btn_Revenge->click();
    step();
    Opened<GUI_GlobalPvpBattleLog>()->btn_Revenge->click();
    step();
    const auto ready = Opened<Ready>();
    EXPECT_EQ(Asked<proto::GS_GLOBALPVP_BATTLE_READY_REQ>()->UserID(), 90);
    ready->deck.fill->click();
    ready->btn_battle->click();
    const auto* const battle = Asked<proto::GS_GLOBALPVP_BATTLE_START_REQ>();
    // The request carries two things that tell it from a normal attack: the mark of a revenge and
    // the number of the lost battle, 3, which isn't the ID of the opponent, 90.
    EXPECT_TRUE(battle->Revenge());
    EXPECT_EQ(battle->TargetDBID(), 3);
    ready->OnGoBackFromTitleMenu();
    step();
    // He came from the records and not from the list of opponents, so going back leads to the
    // records.
    EXPECT_EQ(window.tabs.Selected(), Arena::REPLAY);
}
TEST_F(ArenaDay, NoticesTheEndOfItsSeason) {
    const auto asked = [this] { return CountAsked(ePACKET_ID::GS_GLOBALPVP_ENTER_MAIN_REQ); };
    // The season ends three seconds from now by the real clock, which is a different one from the
    // game clock. The first look at the requests also clears those of the opening, so that the
    // later counts start from 0.
    arena().CompleteTime = Util::ConvertDateTimeToUTCSeconds(RealTimer::UtcNow()) + 3;
    Open<Arena>();
    EXPECT_GT(asked(), 0);
    pass(1);
    EXPECT_EQ(asked(), 0);
    // The clock jumps past the end. In the three seconds that follow the window has to ask once,
    // and not again with each tick while the answer is missing.
    RealTimer::Instance().Set(RealTimer::UtcNow() + 5s);
    pass(3);
    EXPECT_EQ(asked(), 1);
}
TEST_F(ArenaAttack, ReturnsFromAReplayToItsBattle) {
    Receive(answer::GS_GLOBALPVP_ENTER_REPLAY_ACK{
        .IsAttack = true, .BattleLog = {{.DatabaseID = 3, .IsAttack = true, .AddPoint = 20, .ReplayID = 3}}});
    // The replay he watched is remembered by its ID. It belongs to an attack, while the records
    // begin with the defences, so the way back has to choose the other list before it opens the
    // battle.
    arena().watchedReplay = arena().replays[0].MyObjID;
    BattleManager::Info().CombatID = peer::SampleBattle::CombatOf(EnumBattle::BATTLE_GLOBAL_PVP);
    BattleManager::Info().ReplayMode = EnumReplayMode::Normal;
    // Two steps bring him back: the first notes the windows to return to, from the kind of battle
    // and the replay mode set above, and the second opens them.
    BattleEnd::PushHistoryData_Replay();
    HistoryManager::Instance().PlayReserve();
    step();
    EXPECT_EQ(Opened<Arena>()->records.Selected(), Arena::ATTACK);
    EXPECT_TRUE(Opened<GUI_GlobalPvpBattleLog>());
    // The battle's data is shared by the whole program, and a test that runs later would still
    // find a replay in it.
    BattleManager::Info() = {};
}
TEST_F(ArenaAttack, BringsOtherOpponentsForMoreAndMoreGold) {
    EXPECT_EQ(opponents->lbl_btnRefreshCost->text, "10");
    opponents->btn_refreshList->click();
    // The refresh costs 10 and he has nothing, so a message appears. It is removed, and a second
    // passes before the next tap, since taps close together count as one.
    EXPECT_NE(Box(), "") << "he has no gold";
    MessageBox::RemoveAll();

    Give(EnumResourcePoint::Gold, 100);
    pass(1);
    opponents->btn_refreshList->click();
    opponents->btn_refreshList->click();
    EXPECT_TRUE(Asked<proto::GS_GLOBALPVP_MATCH_REFRESH_REQ>());
    // The list is emptied with the request and not with the answer. When the server refuses, the
    // two opponents come back, because they are still the ones he may attack.
    EXPECT_EQ(opponents->sheet_userList->ItemCount(), 0) << "whom he leaves can't be attacked any more";
    Refuse(ePACKET_ID::GS_GLOBALPVP_MATCH_REFRESH_ACK, 31006);
    step();
    EXPECT_TRUE(HasAskedNothing());
    EXPECT_EQ(opponents->sheet_userList->ItemCount(), 2);

    Answer(answer::GS_GLOBALPVP_MATCH_REFRESH_ACK{.RefreshCount = 3, .MatchList = {{.BaseInfo = Enemy(7)}}});
    step();
    EXPECT_EQ(opponents->sheet_userList->ItemCount(), 1);
    // At a count of 3 the price has doubled twice: 10 * 2 * 2 = 40.
    EXPECT_EQ(opponents->lbl_btnRefreshCost->text, "40");
}
TEST_F(ArenaAttack, AsksForItsListsAgainAfterALogin) {
    const std::pair<std::string_view, int> windows[] = {
        {DisplayID<Opponents>(), 1},  // also as it opens: after a restart in a battle nobody else is known
        {DisplayID<GUI_GlobalPvPMarketWindow>(), 0}};
    // Counting also clears the count, so what the fixture caused by opening the list isn't taken
    // for a request of the loop.
    CountAsked(ePACKET_ID::GS_GLOBALPVP_ENTER_MAIN_REQ);
    for (const auto& [window, atFirst] : windows) {
        SCOPED_TRACE(window);
        scene->CloseAllWindowExceptMainScreenWindows();
        ASSERT_TRUE(Windows::Open(window));
        step();
        EXPECT_EQ(CountAsked(ePACKET_ID::GS_GLOBALPVP_ENTER_MAIN_REQ), atFirst);
        // The event stands for the end of the loading after a login. Each window has to ask once
        // more then, whether or not it asked as it opened.
        GameEventHandler::Instance().AddUpdatedEvent(ID::UPDATE_LOAD_ASYNC_COMPLATE_NOTICE);
        step();
        EXPECT_EQ(CountAsked(ePACKET_ID::GS_GLOBALPVP_ENTER_MAIN_REQ), 1);
    }
}
TEST_F(ArenaAttack, ClosesWhenTheServerHasSwitchedItOff) {
    FollowUps::CreateInstance();
    SwitchOn(false);
    Row(0).btn_gotoBattle->click();
    EXPECT_EQ(Toast(), "E_UNIT_CONTENTS_OFF_MESSAGE");
    EXPECT_FALSE(opponents->IsOpened());
    EXPECT_FALSE(Opened<Ready>());
    // Each of these buttons has to notice the switch by itself. The click closes the window, so
    // every round opens it again.
    for (const auto button : {&Arena::btn_help, &Arena::btn_icon_Tier, &Arena::btn_battle}) {
        const Ref window = Open<Arena>();
        ((*window).*button)->click();
        step();
        EXPECT_FALSE(window->IsOpened());
    }
    // The popup needs a battle to show. Its button closes the popup and the arena behind it, as
    // nothing of the arena may stay open once it is off.
    Receive(answer::GS_GLOBALPVP_ENTER_REPLAY_ACK{.BattleLog = {{.DatabaseID = 3}}});
    const Ref window = Open<Arena>();
    Open<GUI_GlobalPvpBattleLog>({.battle = arena().replays[0].MyObjID})->btn_Ok->click();
    step();
    EXPECT_FALSE(window->IsOpened());
    FollowUps::DestroyInstance();
}

}  // namespace
}  // namespace game
