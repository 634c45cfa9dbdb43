/*
 * Checks how requirements and costs become rows with a name, an amount and a state, how such rows
 * are sorted, and when a click on one leads elsewhere. The fixture fills the tables and gives the
 * player a building, food, items and a hero through the same message handling that the game uses.
 * The first two tests look at the Need values alone, and the last one shows them in a small
 * window.
 */
#include "data/tables/COMMON_BUILDING_INFO.h"
#include "data/tables/COMMON_HERO_GRADE_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "data/tables/COMMON_LAB_INFO.h"
#include "engine/Named.h"
#include "handlers/Receive.h"
#include "model/Holdings.h"
#include "model/User.h"
#include "net/answer/INFO_HERO.h"
#include "tools/TableWriter.h"
#include "ui/GuiFixture.h"
#include "ui/sheets/NeedSheet.h"
#include "ui/system/WindowDisplay.h"

namespace game {
namespace {

class GUI_NeedyWindow final : public WindowDisplay {
public:
    NeedSheet needs{"needs"};

protected:
    void OnBuilt() override {
        needs.Bind(*this, [] { return Param(7); });
    }
};
// Constructing this object is its whole use, as no other code here refers to it.
const Named<GUI_NeedyWindow> s_window;

// What the cases measure against: a lab building at level 2, 500 food, 5 Steel, 1200 Piece, and
// hero 3 at level 12 with skills at 4 and 3.
struct Needs : GuiFixture {
    Needs() {
        LoadSample<COMMON_HERO_GRADE_INFO>("[CONST]\nDEFAULT_GRADE_LEVEL 5\nMAX_PIECE_COUNT 4");
        LoadSample<COMMON_ITEM_INFO>("[TABLE]\nKIND Name Type\n7 Steel NORMAL\n8 Piece PIECE");
        LoadSample<COMMON_BUILDING_INFO>("[DEFAULT]\nKIND Name\n2 Lab");
        LoadSample<COMMON_LAB_INFO>("[DEFAULT]\nKIND Name\n4 Ballistics");
        LoadSample<COMMON_HERO_INFO>(R"(
            [GRADE]
            KIND  GradeLV  GradePiece  MaxSkillLevel  Requirements
            3     2        4           4              -
            3     3        0           9              (HeroSkill.1),(HeroSkill.2),(Building.2:3))");
        Build(eBuildingKind::LAB, 2);
        Give(EnumResourcePoint::Food, 500);
        answer::INFO_HERO record{.HeroID = ObjID(EnumCategory::Hero, 3, 3), .LV = 12, .AwakenLV = 2};
        record.SkillEnhances = {ObjID(EnumCategory::HeroSkill, 1, 0, 4), ObjID(EnumCategory::HeroSkill, 2, 0, 3)};
        Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.Items = {{.ItemID = ObjID(EnumCategory::Item, 7, 1), .Count = 5},
                                                           {.ItemID = ObjID(EnumCategory::Item, 8, 2), .Count = 1200}},
                                                 .Heroes = {record}});
    }
    const HeroObj* Hero() const { return User::HeroContainer().FindHeroByKind(3).get(); }
};

TEST_F(Needs, SayWhatIsThere) {
    const auto item = [](int kind, int count) { return ObjID(EnumCategory::Item, kind, count); };
    // Amounts are compared as exact text, with the space after the slash where there is one and
    // with grouped thousands. For the skills, 4 + 3 = 7 are held, and grade 2 allows 4 for each of
    // two skills, which makes 8. Grade 2 itself has no row before it, so its need stays empty and
    // unmet. Of 9 Steel wanted 5 are held, which leaves 4 short and reads "1,200/4"; with 5 wanted
    // nothing is short and only the held number stands.
    const struct {
        const char* name;
        Need need;
        const char* text;
        const char* amount;
        bool met;
    } cases[] = {
        {"a building", NeedOf(ObjID(EnumCategory::Building, 2, 3)), "Lab", "", false},
        {"a lower one", NeedOf(ObjID(EnumCategory::Building, 2, 2)), "Lab", "", true},
        {"a research", NeedOf(ObjID(EnumCategory::Lab, 4, 1)), "Ballistics", "", false},
        {"food", NeedOfCost(ObjID(EnumCategory::Resource, 1, 400)), "500/ 400", "", true},
        {"items", NeedOfCost(item(7, 6)), "Steel", "5/ 6", false},
        {"an unknown item", NeedOfCost(item(99, 6)), "", "", false},
        {"skills, as the grade before allows", NeedOf(ObjID(EnumCategory::HeroSkill, 1), Hero(), {3, 0}),
         "BASE_HERO_UPGRADE_LIMIT_BREAK_REQUIREMENT_02", "7/ 8", false},
        {"skills of the first grade", NeedOf(ObjID(EnumCategory::HeroSkill, 1), Hero(), {2, 4}), "", "", false},
        {"the hero's level", NeedOf(ObjID(EnumCategory::Hero, 0, 13), Hero()), "BASE_UI_HERO_CAMP_DETAIL_DESC_06", "",
         false},
        {"nobody's level", NeedOf(ObjID(EnumCategory::Hero, 0, 1)), "BASE_UI_HERO_CAMP_DETAIL_DESC_06", "", false},
        {"other pieces make up for it", NeedOfCombinePieces(item(8, 1), item(7, 9), true), "Piece", "1,200/4", true},
        {"they needn't", NeedOfCombinePieces(item(8, 1), item(7, 5), true), "Piece", "1,200", true},
        {"only what he has", HeldOf(item(8, 1)), "Piece", "1,200", false},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        EXPECT_EQ(c.need.name, c.text);
        EXPECT_EQ(c.need.amount, c.amount);
        EXPECT_EQ(c.need.met, c.met);
    }
    // Only 5 of the 6 are held in both calls, so the flag alone decides whether the need passes.
    EXPECT_TRUE(NeedOfPieces(item(7, 6), {}, true).passes);
    EXPECT_FALSE(NeedOfPieces(item(7, 6), {}, false).passes);
}

TEST_F(Needs, StandInTheOrderOfTheUpgrade) {
    const auto order = [](NeedOrder wanted) {
        // Every KIND is a single digit, so the joined text shows where each need went. 1 and 4 are
        // met, 4 and 5 are costs.
        std::vector<Need> needs = {{.id = ObjID(EnumCategory::Building, 1), .met = true, .passes = true},
                                   {.id = ObjID(EnumCategory::Building, 2)},
                                   {.id = ObjID(EnumCategory::Awaken, 3)},
                                   {.id = ObjID(EnumCategory::Item, 4), .met = true, .passes = true, .isCost = true},
                                   {.id = ObjID(EnumCategory::Item, 5), .isCost = true}};
        Sort(needs, wanted);
        std::string kinds;
        for (const Need& need : needs) kinds += std::to_string(need.id.KIND());
        return kinds;
    };
    EXPECT_EQ(order(NeedOrder::AsGiven), "12345");
    // Unmet needs 5, 3, 2 come before the met 4, 1, and within both groups items stand before
    // buildings.
    EXPECT_EQ(order(NeedOrder::GradeUp), "53241");
    // The costs 4 and 5 lead here whether they are met or not.
    EXPECT_EQ(order(NeedOrder::EquipmentLevelUp), "45321");
    // Within the unmet 2, 3, 5 and the met 1, 4 the given order stays.
    EXPECT_EQ(order(NeedOrder::MetLast), "23514");
}

TEST_F(Needs, LeadOnlyToWhatIsLacking) {
    GUI_NeedyWindow& window = *Open<GUI_NeedyWindow>();
    // The same need as the third row but for leads, so a difference between the two rows comes
    // from that field alone.
    Need hidden = NeedOf(ObjID(EnumCategory::Building, 2, 9));
    hidden.leads = false;
    window.needs.Show(
        {NeedOf(ObjID(EnumCategory::Building, 2, 1)), hidden, NeedOf(ObjID(EnumCategory::Building, 2, 9))});
    step();
    const auto row = [&](int index) -> NeedBlock& {
        return *window.needs.sheet->GetSheetBlockHandler<NeedBlock>(index);
    };
    EXPECT_TRUE(row(0).sprCheck->active());
    // Row 0 is met, as level 1 is wanted and 2 is built. Row 1 is unmet but doesn't lead.
    EXPECT_FALSE(row(0).sprGoto->active() || row(1).sprGoto->active());
    EXPECT_EQ(row(2).lblLevelUI->text, "9");
    row(1).btnRequirement->click();
    EXPECT_TRUE(window.IsOpened());
    // This click has to come last, because following the need closes the window.
    row(2).btnRequirement->click();
    EXPECT_FALSE(window.IsOpened());
}

}  // namespace
}  // namespace game
