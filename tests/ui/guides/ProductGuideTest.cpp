/*
 * Checks when a hero's tooltip recommends a product, what it says and where it leads. The fixture
 * sets up one hero, one package in the shop and rows that point to them, some with a condition on
 * his pieces and some as defaults. The tests vary the pieces held or mark the package as bought,
 * then open the guide anew to see the choice change.
 */
#include "data/tables/CLIENT_PRODUCT_GUIDE_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "handlers/Receive.h"
#include "model/heroes/HeroContainer.h"
#include "net/answer/INFO_HERO.h"
#include "net/proto/INFO_HERO.h"
#include "platform/shop/PaymentManager.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/base/GUI_TacticsLaboratoryInfoPopup.h"
#include "ui/guides/GUI_ToolTip_Character.h"
#include "ui/guides/GUI_ToolTip_Character_Mini.h"

namespace game {
namespace {

struct ProductGuide : GameFixture {
    // The hero is at AwakenLV 2 and grade 3 costs ten of item 70; the condition in the main menu
    // counts towards these ten.
    ProductGuide() {
        LoadSample<COMMON_CONST_INFO>("[CONST]\nCONST_PRODUCT_GUIDE_MAX_HERO_GRADE  5");
        LoadSample<COMMON_HERO_INFO>(R"(
            [DEFAULT]
            KIND
            7
            [GRADE]
            KIND  GradeLV  GradePiece  Consumptions
            7     3        0           (Item.70:10))");
        LoadSample<COMMON_ITEM_INFO>("[TABLE]\nKIND  Type\n70  PIECE");
        LoadSample<CLIENT_PRODUCT_GUIDE_INFO>(R"(
            [TABLE]
            KIND  UI_Kind  HeroKind  ProductKind  NotiText        Condition      ShowRate  DefaultGuide
            1     1        7         (91)         (g0;g1;g2)      (Item.70:4)    10000     0
            2     1        7         (92)         (d0;d1;d2)      -              0         1
            3     2        7         (91)         (l0;l1;l2)      -              0         1
            [MAIN_MENU]
            KIND  Category  HeroKind  ProductKind  NotiText  Condition    ShowRate  DefaultGuide  Duration
            1     7         7         (91)         (m0;m1)   (Item.70:4)  10000     0             3
            2     8         7         (91)         (m0;m1)   -            0         1             0)");
        PaymentManager::PackageShop().Add({.row = {.CASHPACK_KIND = 91}});
        const auto hero = ToBytes(answer::INFO_HERO{.HeroID = ObjID(EnumCategory::Hero, 7, 1), .AwakenLV = 2});
        User::HeroContainer().Upsert(*static_cast<const proto::INFO_HERO*>(Root(hero)));
    }
    // The package shop is static state and would carry product 91 into the next test.
    ~ProductGuide() override { PaymentManager::Reset(); }
    const ObjID piece{EnumCategory::Item, 70, 1};
};

TEST_F(ProductGuide, SpeaksOfWhatHelps) {
    using Guide = GUI_ToolTip_Character;
    // Opens the guide afresh at each call, so the row is chosen again from the present pieces and
    // shop.
    const auto says = [] {
        const Ref guide = Open<Guide>({.Kind = Guide::UI_Kind::GUI_BuildingUpgradeWindow});
        return guide->go_Notitext[0].lbl_NotiText->text;
    };
    EXPECT_EQ(says(), "g2");
    Give(piece, 5);
    // Here the 4 is the most he may hold: 0 passes, 5 falls back to the default row.
    EXPECT_EQ(says(), "d2") << "he has more pieces than the condition allows";
    Give(piece, 0);
    PaymentManager::PackageShop().GetbyKind(91)->bBuyItem = true;
    // The pieces fit again, but the product of the first row has been bought.
    EXPECT_EQ(says(), "d2");
    EXPECT_FALSE(Open<Guide>({.Kind = Guide::UI_Kind::GUI_Sniper})) << "nobody has anything to say there";
}

TEST_F(ProductGuide, LeadsFromItsWindowToTheShop) {
    PaymentManager::SetReadyStore(true);
    const Ref window = Open<GUI_TacticsLaboratoryInfoPopup>({.kind = 1});
    // The test doesn't open the guide by hand: it comes with the window.
    const auto guide = Opened<GUI_ToolTip_Character>();
    MessageBox::Show("", "a question");
    engine::pass(0.3);
    EXPECT_GT(guide->pn_Character->depth, scene->Workspace()->m_backBlockerPanel->depth)
        << "he isn't darkened with what lies below";
    MessageBox::RemoveAll();
    guide->go_Notitext[0].btn_Move->click();
    EXPECT_TRUE(LedTo("GUI_ShopWindow"));
    EXPECT_FALSE(window->IsOpened());
    EXPECT_FALSE(guide->IsOpened());
}

TEST_F(ProductGuide, CountsPiecesAndGoes) {
    // The menu counts what is still missing of ten and speaks at one to four: 5 held leaves 5, 6
    // leaves 4, 9 leaves 1 and 10 leaves none.
    const struct {
        int held;
        bool speaks;
    } cases[] = {{5, false}, {6, true}, {9, true}, {10, false}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.held);
        Give(piece, c.held);
        const Ref guide = Open<GUI_ToolTip_Character_Mini>({.Category = 7});
        EXPECT_EQ(guide.get() != nullptr, c.speaks);
        if (!guide) continue;
        EXPECT_EQ(guide->lbl_NotiText->text, "m1");
        guide->object().parent()->setActive(false);  // hides the guide with the bar that it belongs to
        // Just past the Duration of 3, spent entirely hidden; the guide must not come back with
        // its bar.
        engine::pass(3.1);
        guide->object().parent()->setActive(true);
        EXPECT_FALSE(Opened<GUI_ToolTip_Character_Mini>());
    }
    EXPECT_FALSE(Open<GUI_ToolTip_Character_Mini>({.Category = 8})) << "for no time at all";
}

}  // namespace
}  // namespace game
