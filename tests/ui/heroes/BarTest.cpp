// The bar, where heroes are recruited.
#include "core/jobs/Held.h"
#include "data/tables/COMMON_HERO_GRADE_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "net/answer/GS_BUILDING.h"
#include "net/proto/GS_BUILDING.h"
#include "ui/heroes/GUI_BarMainWindow.h"
#include "ui/heroes/GUI_BarWindow.h"
#include "ui/heroes/GUI_HeroListPopup.h"
#include "ui/system/HistoryManager.h"
#include "ui/troops/SquadsFixture.h"

namespace game {
namespace {

// Follows the player through the bar: the sorted list of heroes, the page of a single hero, the
// hiring and the way back. The fixture loads five heroes with their prices in pieces, and the
// tests change what the player holds and then read the list or the page again. Windows replace
// each other over time, so pass() has to let a change finish before the next check. HistoryManager
// keeps the window to which Escape returns.
struct Bar : SquadsFixture {
    Bar() {
        LoadSample<COMMON_HERO_GRADE_INFO>(
            "[CONST]\nDEFAULT_GRADE_LEVEL 5\nMAX_PIECE_COUNT 0\n[STARUI]\nKIND NormalBigStarSprite\n0 STAR");
        LoadSample<COMMON_ITEM_INFO>(
            "[TABLE]\nKIND Type Name\n70 PIECE Shard1\n77 PIECE Shard7\n74 PIECE Shard4\n75 PIECE Shard5\n76 PIECE "
            "Shard6");
        // Each hero costs 10 pieces of an item of his own, so giving one item changes the chances
        // of one hero. Fay is as rare as Gus, but HideInPUB keeps her out of the bar.
        LoadSample<COMMON_HERO_INFO>(R"(
            [TABLE]
            KIND  LV  Consumptions
            1     1   (Item.70:10)
            7     1   (Item.77:10)
            4     1   (Item.74:10)
            5     1   (Item.75:10)
            6     1   (Item.76:10)
            [DEFAULT]
            KIND  Name  UnitType  Rare  HideInPUB
            1     Ann   Soldier   1     false
            7     Gus   Soldier   4     false
            4     Dot   Soldier   1     false
            5     Eve   Soldier   2     false
            6     Fay   Soldier   4     true
            [GRADE]
            KIND  GradeLV  GradePiece  Consumptions
            1     1        0           (Item.70:10)
            1     2        0           (Item.70:20)
            7     1        0           (Item.77:10)
            4     1        0           (Item.74:10)
            5     1        0           (Item.75:10))");
        Own({{.units = {}}});
    }
    void GivePieces(int item, int count) { Give(ObjID(EnumCategory::Item, item, 1), count); }
    // The kinds are joined without a separator, which stays readable while each has a single
    // digit.
    std::string Order() const {  // the heroes' kinds, as the window lists them
        step();
        std::string order;
        for (const BarHero* hero : Opened<GUI_BarMainWindow>()->m_sheet_herolist->GetAllItemDatas<BarHero>())
            order += std::to_string(hero->kind);
        return order;
    }
};

TEST_F(Bar, ShowsFirstWhomThePlayerCanHaveOrRaise) {
    Receive(answer::GS_BASE_ASSET_UPDATE_NFY{
        .Squads = {{.GameObjID = Squad(1), .Heroes = {{.HeroID = Hero(1), .LV = 1, .AwakenLV = 1, .SquadID = 1}}}}});
    const GUI_BarMainWindow& bar = *Open<GUI_BarMainWindow>();
    // Gus has rarity 4, Eve 2 and Dot 1; Ann, whom he has, comes last although she is as rare as
    // Dot.
    EXPECT_EQ(Order(), "7541") << "those that he lacks, by their rarity";
    // Twenty pieces cover either of Ann's grade rows, 10 and 20.
    GivePieces(70, 20);
    EXPECT_EQ(Order(), "1754") << "she can rise";
    // Ten pieces are Dot's full price. A hero who can be hired goes before one who can rise, and
    // both go before the rest.
    GivePieces(74, 10);
    EXPECT_EQ(Order(), "4175") << "she can join him";
    // The taps lead round in a ring that starts and ends with the unfiltered list; each filter
    // keeps the order within it.
    const struct {
        const char *filter, *order;
    } taps[] = {{"COMMON_BUTTON_NOT_POSSESS", "475"}, {"COMMON_BUTTON_POSSESS", "1"}, {"COMMON_BUTTON_ALL", "4175"}};
    for (const auto& tapped : taps) {
        bar.btn_Filter->click();
        EXPECT_EQ(Order(), tapped.order) << tapped.filter;
        EXPECT_EQ(bar.lbl_Filter->text, tapped.filter);
    }
}

TEST_F(Bar, HiresAHeroWithOneTapAndForgetsTheWayBack) {
    // Dot can be hired now and so moves to row 0, which is tapped below.
    GivePieces(74, 10);
    auto& bar = *Open<GUI_BarMainWindow>();
    pass(1);
    EXPECT_TRUE(tap(*bar.m_sheet_herolist->FindBlockGameObjectAt(0)));
    // Touches are held while one window gives way to the other, and must be free again once the
    // page is there.
    EXPECT_TRUE(Held::Is(Hold::Touches));
    pass(3);
    EXPECT_FALSE(Held::Is(Hold::Touches));
    ASSERT_TRUE(Opened<GUI_BarWindow>());
    EXPECT_FALSE(Opened<GUI_BarMainWindow>());
    EXPECT_TRUE(HistoryManager::Instance().CheckPreviousWindow<GUI_BarMainWindow>());
    const auto page = Opened<GUI_BarWindow>();
    EXPECT_EQ(page->page->lbl_HeroName->text, "Dot");
    page->page->btn_Hire->click();
    // The first click has already sent the request, so a second one must not hire him twice. The
    // page closes without waiting for the answer, and the history is emptied with it.
    page->page->btn_Hire->click();
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_BUILDING_PRODUCT_ASSIGN_REQ), 1);
    EXPECT_FALSE(Opened<GUI_BarWindow>() || HistoryManager::Instance().HasHistory());
}

TEST_F(Bar, LeadsBackToTheHeroWhomHeLookedAt) {
    Open<GUI_BarMainWindow>();
    // The popup lies over the bar, and choosing a hero in it has to close both.
    Open<GUI_HeroListPopup>();
    auto& list = *Opened<GUI_HeroListPopup>()->sheet_List;
    EXPECT_EQ(list.GetItemData<GUI_HeroListPopup::ItemData>(0)->hero.kind, 1) << "his own come first";
    EXPECT_TRUE(tap(*list.FindBlockGameObjectAt(2)));
    pass(2);
    ASSERT_TRUE(Opened<GUI_BarWindow>());
    EXPECT_FALSE(Opened<GUI_HeroListPopup>() || Opened<GUI_BarMainWindow>());
    // The way back leads to the bar itself and not to the popup in which the hero was chosen.
    Escape();
    pass(2);
    EXPECT_TRUE(Opened<GUI_BarMainWindow>());
    EXPECT_FALSE(Opened<GUI_BarWindow>());
}

TEST_F(Bar, LeavesThePlayerAloneWithTheHero) {
    GUI_BarWindow& window = *Open<GUI_BarWindow>({.l_Kind = 7});
    pass(2);
    window.page->btn_ActiveShowCaseUI->click();
    pass(0.5);
    EXPECT_TRUE(window.showcase.object().active());
    EXPECT_FALSE(window.page.object().active());
    // The showcase was still there after half a second and has to be gone after 4.5 without a
    // touch.
    pass(4);
    EXPECT_FALSE(window.showcase.object().active()) << "nobody has touched anything for a while";
    // A press that hits no object counts as a touch, too.
    UiCamera::onAnyPress(nullptr, true);
    EXPECT_TRUE(window.showcase.object().active());
    // The showcase hides once more, so the first Escape has to bring it back and the second one
    // the page. Neither closes the window.
    pass(4);
    for (const SceneObject* const shown : {&window.showcase.object(), &window.page.object()}) {
        Escape();
        pass(0.5);
        EXPECT_TRUE(shown->active()) << "a step back at a time";
    }
    EXPECT_TRUE(Opened<GUI_BarWindow>());
}

TEST_F(Bar, ShowsNothingOfTheHeroBefore) {
    GivePieces(70, 5);
    GUI_BarWindow& window = *Open<GUI_BarWindow>({.l_Kind = 1});
    EXPECT_TRUE(window.page->go_HireComp->active());
    EXPECT_FALSE(window.page->btn_Hire->active());
    // Opens the same window for another hero while it is still shown, so whatever isn't set anew
    // would remain from Ann.
    Open<GUI_BarWindow>({.l_Kind = 4});
    EXPECT_EQ(window.page->lbl_HeroName->text, "Dot");
    EXPECT_FALSE(window.page->go_HireComp->active());
    // The button is there although he has none of Dot's pieces; what is missing shows in the
    // label, out of 10.
    EXPECT_TRUE(window.page->btn_Hire->active());
    EXPECT_NE(window.page->lbl_require->text.find("/10"), std::string::npos);
}

}  // namespace
}  // namespace game
