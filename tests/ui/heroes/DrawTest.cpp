// Drawing heroes, from the tickets to the rewards.
#include "core/jobs/Held.h"
#include "data/shown/FontColor.h"
#include "data/tables/CLIENT_ITEM_INFO.h"
#include "data/tables/CLIENT_PACKAGE_INFO.h"
#include "data/tables/COMMON_GACHA_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "data/tables/COMMON_PACKAGE_INFO.h"
#include "data/tables/COMMON_TUTORIAL_INFO.h"
#include "engine/Cutscene.h"
#include "engine/Named.h"
#include "events/jobs/HeroJobs.h"
#include "net/answer/GS_GACHA.h"
#include "net/proto/GS_GACHA.h"
#include "platform/shop/PaymentManager.h"
#include "story/cutscenes/CutSceneManager.h"
#include "story/tutorial/TutorialManager.h"
#include "ui/heroes/GUI_DirectOfficerWindow.h"
#include "ui/heroes/GUI_DirectingGachaWindow.h"
#include "ui/heroes/GUI_GachaListPopup.h"
#include "ui/heroes/GUI_GachaResultWindow.h"
#include "ui/shop/GUI_GachaTicketPurchasePopup.h"
#include "ui/troops/SquadsFixture.h"

namespace game {
namespace {

struct cutscene_draw : Cutscene {
    cutscene_draw() { length = 5; }
};
// The name of the type has to equal the CutsceneName cells in the tables, since the scene is found
// by it.
const Named<cutscene_draw> s_scene;

struct DrawOfHeroes : SquadsFixture {
    DrawOfHeroes() {
        // A single draw takes one ticket and the plural one ten. In the second price row, a rate
        // of 2000 in ten thousand takes a fifth off the fixed 200, which gives the cost of 160.
        LoadSample<COMMON_GACHA_INFO>(R"(
            [CONST]
            CONST_BASIC_GACHA_KIND 1
            CONST_PREMIUM_GACHA_KIND 2
            CONST_TUTORIAL_GACHA_KIND 3
            CONST_PLURAL_GACHA_COUNT 10
            [TABLE]
            KIND  Consumption    PackageID     CutsceneName   TicketPurchaseName  TicketPurchaseDesc
            1     (Item.90:1)    (Package.5)   cutscene_draw  Basic               BUY
            2     (Item.91:1)    (Package.6)   cutscene_draw  Premium             BUY
            [TICKETPRICE]
            GachaKIND  ProductKIND  Product        Cost  DiscountRate  GoodsKind  FixedCost
            1          3            (Item.90:5)    50    0             90         50
            1          7            (Item.90:20)   160   2000          90         200)");
        LoadSample<CLIENT_PACKAGE_INFO>("[TABLE]\nKIND EffectActive\n5 true\n6 false");
        LoadSample<CLIENT_ITEM_INFO>("[TABLE]\nKIND SpritePortraitKey\n90 TICKET\n91 TICKET");
        LoadSample<COMMON_ITEM_INFO>(
            "[TABLE]\nKIND Type Rare ITEM_SORTING_GROUP\n70 PIECE 1 9\n71 PIECE 1 8\n90 TICKET 0 1\n91 TICKET 0 1");
        // Ten of item 70 make hero 4 complete, while item 71 belongs to no hero.
        LoadSample<COMMON_HERO_INFO>(R"(
            [TABLE]
            KIND  LV  Consumptions
            1     1   -
            4     1   (Item.70:10)
            [DEFAULT]
            KIND  Name  UnitType
            1     Ann   Soldier
            4     Dot   Soldier)")
            .PostLoad();
    }
    static ObjID Item(int kind, int count = 0) { return ObjID(EnumCategory::Item, kind, count); }
    // This hides the fixture's own Answer, so the call inside has to name GameFixture or it would
    // look no further than this one.
    void Answer(int count, std::vector<ObjID> rewards) {
        GameFixture::Answer(answer::GS_GACHA_PLAY_ACK{.GachaKIND = 1, .GachaCount = count, .Rewards = rewards});
        step();
    }
    // The player needs a ticket of item 90 beforehand, or the click asks for nothing and no result
    // opens.
    GUI_GachaResultWindow& Draw(std::vector<ObjID> rewards) {  // draws once, and skips the cutscene
        Open<GUI_DirectingGachaWindow>();
        pass(1);
        Opened<GUI_DirectingGachaWindow>()->listGachaButton[0].listButton[0].btnGacha->click();
        Answer(1, std::move(rewards));
        // The scene doesn't start at once. The loop waits up to 50 * 0.1 = 5 seconds and stops as
        // soon as it runs, so that the touch below meets a running scene.
        for (int i = 0; i < 50 && !CutSceneManager::IsRunning(); ++i) pass(0.1);
        UiCamera::onAnyPress(nullptr, true);
        pass(2);
        return *Opened<GUI_GachaResultWindow>();
    }
};

TEST_F(DrawOfHeroes, IsPaidOnceAndShownAtOnceToWhoSkipsIt) {
    Give(Item(90, 1), 7);
    auto& window = *Open<GUI_DirectingGachaWindow>();
    const auto& buttons = window.listGachaButton[0].listButton;
    buttons[0].btnGacha->click();
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_GACHA_PLAY_REQ), 0) << "it still unfolds";
    pass(1);
    EXPECT_EQ(buttons[0].lblConsum->text, "7/1");
    // Ten draws need 10 tickets and he has 7, so his number turns red while the price keeps its
    // colour.
    EXPECT_EQ(buttons[1].lblConsum->text, Util::MakeLabelColorBBCodeText("7", FONT_COLOR::RED_1) + "/10");
    // Too few tickets lead to the purchase instead of a request; the count of 1 below would show
    // one sent here.
    buttons[1].btnGacha->click();
    step();
    EXPECT_TRUE(Opened<GUI_GachaTicketPurchasePopup>());
    scene->CloseDisplay<GUI_GachaTicketPurchasePopup>();
    step();
    buttons[0].btnGacha->click();
    buttons[0].btnGacha->click();
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_GACHA_PLAY_REQ), 1);

    Answer(1, {Item(70, 3), Item(71, 1), Item(90, 1)});
    for (int i = 0; i < 50 && !CutSceneManager::IsRunning(); ++i) pass(0.1);
    EXPECT_TRUE(CutSceneManager::IsRunningWithName("cutscene_draw"));
    EXPECT_FALSE(Opened<GUI_GachaResultWindow>());
    UiCamera::onAnyPress(nullptr, true);
    // Two seconds are fewer than the scene's 5, so the result can be there only because of the
    // touch.
    pass(2);
    ASSERT_TRUE(Opened<GUI_GachaResultWindow>()) << "long before the scene's end";
    EXPECT_FALSE(CutSceneManager::bWillCutscene);
    auto& result = *Opened<GUI_GachaResultWindow>();
    pass(2);
    EXPECT_TRUE(result.btn_OK->active());
    const auto rows = result.sheetGachaResult->GetAllItemDatas<GUI_GachaResultWindow::ItemData>();
    // Three rewards fill two rows, and the last row holds a single one.
    ASSERT_EQ(rows.size(), 2u);
    EXPECT_EQ(rows[1]->rewards.size(), 1u) << "the odd one isn't lost";
    EXPECT_TRUE(rows[1]->isShown && rows[1]->isBonus);
    result.btn_OK->click();
    pass(1);
    // The buttons belong to the window opened at the start, so that very window has to have
    // outlived the cutscene and the result.
    buttons[0].btnGacha->click();
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_GACHA_PLAY_REQ), 1) << "the window is back";
}

TEST_F(DrawOfHeroes, BringsWhatItsTutorialHasPrepared) {
    // While tutorial 5 runs, the button of gacha 1 asks for kind 3, the one that
    // CONST_TUTORIAL_GACHA_KIND names.
    LoadSample<COMMON_TUTORIAL_INFO>(R"(
        [CONST]
        CONST_GACHA_FORCE_TUTORIAL_KIND 5
        [TABLE]
        KIND  Order  CutsceneName
        5     0      cutscene_draw)")
        .PostLoad();
    Give(Item(90, 1), 7);
    const auto& window = *Open<GUI_DirectingGachaWindow>();
    pass(1);
    TutorialManager::PlayFreeTutorial(5);
    window.listGachaButton[0].listButton[0].btnGacha->click();
    EXPECT_EQ(Asked<proto::GS_GACHA_PLAY_REQ>()->GachaKIND(), 3);
    // The manager outlives the test, and a tutorial still running would change the kind of later
    // draws.
    TutorialManager::Reset();
}

TEST_F(DrawOfHeroes, CanGoOnAfterARefusal) {
    Give(Item(90, 1), 7);
    GUI_GachaResultWindow& result = Draw({Item(71, 1)});
    pass(3);
    // Counting takes the requests away, here the one from Draw, so that the next count begins at
    // none.
    CountAsked(ePACKET_ID::GS_GACHA_PLAY_REQ);
    result.listButton[0].btnGacha->click();
    step();
    EXPECT_FALSE(Opened<GUI_GachaResultWindow>());
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_GACHA_PLAY_REQ), 1);
    const auto& again = Opened<GUI_DirectingGachaWindow>()->listGachaButton[0].listButton[0].btnGacha;
    again->click();
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_GACHA_PLAY_REQ), 0) << "folded away until the answer";
    // The refusal has to undo what the click prepared: the buttons unfold again, and no cutscene
    // is expected any more.
    Refuse(ePACKET_ID::GS_GACHA_PLAY_ACK, 1005);
    pass(1);
    EXPECT_FALSE(CutSceneManager::bWillCutscene) << "for which new heroes would wait";
    again->click();
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_GACHA_PLAY_REQ), 1);
}

TEST_F(DrawOfHeroes, WaitsWhileANewHeroIntroducesHimself) {
    Give(Item(90, 1), 1);
    // Opens the result by itself, without a draw. Its four rewards make two rows, which appear one
    // after the other.
    GUI_GachaResultWindow& result = *Open<GUI_GachaResultWindow>(
        {.GachaKIND = 1, .GachaCount = 2, .lstReward = {Item(71, 1), Item(71, 1), Item(71, 1), Item(71, 1)}});
    const auto shown = [&] {
        return std::ranges::count_if(result.sheetGachaResult->GetAllItemDatas<GUI_GachaResultWindow::ItemData>(),
                                     [](const auto* row) { return row->isShown; });
    };
    pass(1.6);
    EXPECT_EQ(shown(), 1);
    // The hero arrives between the first row and the second. As long as he is there, the second
    // must not appear, however much time passes.
    Open<GUI_DirectOfficerWindow>({.HeroKIND = 4});
    pass(0.5);
    Escape();
    EXPECT_TRUE(Opened<GUI_DirectOfficerWindow>()) << "nobody sees him if an old touch closes him at once";
    pass(1);
    EXPECT_EQ(shown(), 1);
    for (int touch = 0; touch < 3; ++touch) {
        // These touches hit a button of the hero's window. If they reached the result below, they
        // could hurry it on or close it.
        UiCamera::onAnyPress(&Opened<GUI_DirectOfficerWindow>()->btn_changeStatType->object(), true);
        pass(1);
    }
    EXPECT_TRUE(Opened<GUI_GachaResultWindow>()) << "he touches the hero, not what lies below him";
    Escape();
    EXPECT_FALSE(Opened<GUI_DirectOfficerWindow>());
    // The rows go on from where they stopped, and with the second one the buttons come.
    pass(2);
    EXPECT_EQ(shown(), 2);
    // One ticket is enough for the single draw, while the other button needs 10.
    EXPECT_TRUE(result.listButton[0].btnGacha->active());
    EXPECT_FALSE(result.listButton[1].btnGacha->active()) << "for which he lacks tickets";
}

// The result lists the places in the rewards at which a hero reaches his price, counted from 0.
TEST_F(DrawOfHeroes, KnowsWithWhichPieceAHeroIsComplete) {
    const struct {
        const char* name;
        int held;  // pieces that the player has, including the rewards
        std::vector<ObjID> rewards;
        std::vector<std::size_t> completing;
    } cases[] = {
        {"the second of three", 13, {Item(70, 4), Item(70, 5), Item(70, 1)}, {1}},
        {"too few", 9, {Item(70, 5)}, {}},
        {"he had enough before", 20, {Item(70, 5)}, {}},
        {"nobody's pieces", 20, {Item(71, 20)}, {}},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        Give(Item(70, 1), c.held);
        EXPECT_EQ(GUI_GachaResultWindow::CompletingHeroes(c.rewards), c.completing);
    }
}

TEST_F(DrawOfHeroes, SellsTheTicketsThatAreShown) {
    // Exactly the price of the larger offer, so that one gem fewer would not pay for it.
    PaymentManager::UpdateGemCount(160);
    auto& popup = *Open<GUI_GachaTicketPurchasePopup>({.gachaKind = 1});
    EXPECT_EQ(popup.m_purchaseSlots[1].lbl_price->text, "160");
    EXPECT_TRUE(popup.m_purchaseSlots[1].go_sale->active());
    // The first offer has a rate of 0 and so no sale mark. Two price rows fill two slots, and the
    // third is hidden.
    EXPECT_FALSE(popup.m_purchaseSlots[0].go_sale->active() || popup.m_purchaseSlots.objectAt(2).active());
    popup.m_purchaseSlots[1].btn_purchase->click();
    Press("COMMON_UI_BUTTON_ITEM_USE");
    // The request names the ProductKIND of the row, 7, and not the slot or the number of tickets.
    EXPECT_EQ(Asked<proto::GS_GACHA_TICKET_PURCHASE_REQ>()->ProductKind(), 7);
}

TEST_F(DrawOfHeroes, ListWhatTheyCanBring) {
    // Item 999 is not in the item table and has to be left out, so five of the six entries remain.
    LoadSample<COMMON_PACKAGE_INFO>(
        "[TABLE]\nKIND Properties\n5 "
        "(Item.90:1:50)(Item.70:1:10)(Item.71:1:10)(Item.71:1:50)(Item.999:1:1)(Item.91:1:1)\n6 (Item.90:1:7)");
    const auto& sheet = *Open<GUI_GachaListPopup>()->rewardSheet;
    step();
    std::string shown;
    for (int row = 0; row < sheet.ItemCount(); ++row) {
        // The sheet mixes two kinds of blocks, and asking for the wrong kind gives null, which
        // tells titles from rows of items.
        if (auto* const title = sheet.GetSheetBlockHandler<GUI_GachaListPopup::TitleBlock>(row)) {
            shown += title->titleLabel->text + ":";
        } else if (auto* const block = sheet.GetSheetBlockHandler<GUI_GachaListPopup::ItemBlock>(row)) {
            // A row has five slots. The five items of package 5 fill one, and the single item of
            // package 6 leaves four slots hidden, written as minus signs.
            for (const ItemSlot& slot : block->itemSlotList) {
                shown += " " + (slot.wrapper->active() ? slot->Layout().lblCount->text : "-");
            }
            shown += "\n";
        }
    }
    EXPECT_EQ(shown, "COMMON_UI_RECRUIT_GET_LIST_01: 50 10 10 50 1\nCOMMON_UI_RECRUIT_GET_LIST_02: 7 - - - -\n");
}

}  // namespace
}  // namespace game
