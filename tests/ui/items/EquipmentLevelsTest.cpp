/*
 * Checks how the levels of a kind of equipment are written onto rows of plates, and how a bar of
 * reward steps is filled. One set of plates is used throughout the first test, so a call also
 * shows what it leaves alone from the call before. The second test needs no fixture, as it checks
 * a plain calculation.
 */
#include "data/tables/CLIENT_ITEM_EQUIP_INFO.h"
#include "data/tables/COMMON_ITEM_EQUIP_INFO.h"
#include "tools/TableWriter.h"
#include "ui/GuiFixture.h"
#include "ui/controls/RewardProgress.h"
#include "ui/items/EquipmentLevels.h"

namespace game {
namespace {

struct LevelPlates : GuiFixture {
    EquipmentLevels::Plates<Label> labels;
    EquipmentLevels::Plates<SceneObject> marks;
    EquipmentLevels::Plates<Sprite> bars;
    LevelPlates() {
        LoadSample<CLIENT_ITEM_EQUIP_INFO>("[COMMANDERLV]\nKIND  Name\n1     One\n2     Two\n3     Three");
        // Kind 7 has three levels. Its rates are parts of 10'000, so 7000 reads as 70.0%. Kind 9
        // has one level and no rates.
        LoadSample<COMMON_ITEM_EQUIP_INFO>(R"(
            [TABLE]
            KIND  LV  Type  EXPMAX  LVRate
            7     1   2     100     (Equipment.1:7000)(Equipment.2:2000)(Equipment.3:1000)
            7     2   2     200     -
            7     3   2     0       -
            9     1   2     0       -
        )");
        // One plate more than there are levels, to see that the spare one is hidden.
        for (int i = 0; i < 4; ++i) {
            labels.emplace_back((new SceneObject("label"))->add<Label>());
            marks.emplace_back(*new SceneObject("mark"));
            bars.emplace_back((new SceneObject("bar"))->add<Sprite>());
        }
    }
};

TEST_F(LevelPlates, ShowTheLevelsOfAPiece) {
    const EquipmentLevels levels(7);
    levels.ShowNames(labels, bars);
    EXPECT_EQ(labels[2]->shownText(), "Three");
    EXPECT_FALSE(labels[3]->object().active() || bars[3]->object().active());
    EXPECT_TRUE(bars[2]->object().active());
    // Levels count from 1 and plates from 0, so level 2 lights mark 1.
    levels.Select(2, marks);
    EXPECT_TRUE(marks[1]->active());
    EXPECT_FALSE(marks[0]->active());
    levels.ShowRates(labels);
    EXPECT_EQ(labels[0]->text + " " + labels[1]->text + " " + labels[2]->text, "70.0% 20.0% 10.0%");
    EXPECT_TRUE(labels[0]->object().active());
    EquipmentLevels(9).ShowRates(labels);
    EXPECT_FALSE(labels[0]->object().active()) << "it is only sold";

    auto& bar = (new SceneObject("bar"))->add<ProgressBar>();
    struct Row {
        int level, exp;
        const char *from, *to;
        float part;
    };
    // Level 1 has 25 of its 100 points, a quarter. Level 3 is the last and its EXPMAX is 0; it
    // shows the step that led to it as full.
    for (const Row& row : {Row{1, 25, "One", "Two", 0.25f}, {3, 0, "Two", "Three", 1}}) {
        levels.ShowExp(row.level, row.exp, labels[0], labels[1], &bar);
        EXPECT_EQ(labels[0]->text, row.from);
        EXPECT_EQ(labels[1]->text, row.to);
        EXPECT_EQ(bar.value, row.part);
    }
    // An unknown kind leaves the plates untouched: "Two" is still there from the last row above.
    EquipmentLevels(8).ShowNames(labels, bars);  // no piece has this kind
    EXPECT_EQ(labels[0]->text, "Two");
}

TEST(RewardProgress, FillsOneStepAfterTheOther) {
    struct Row {
        std::int64_t points;
        float part;
    };
    // Each of the four steps takes a quarter of the bar, however many points it needs. 200 lies
    // halfway between 100 and 300, so it gives 0.25 + 0.125. Points beyond the last step stay at
    // 1.
    for (const Row& row : {Row{0, 0}, {50, 0.125f}, {100, 0.25f}, {200, 0.375f}, {900, 1}, {5000, 1}}) {
        EXPECT_EQ(Util::RewardProgress({100, 300, 500, 900}, row.points), row.part) << row.points;
    }
    EXPECT_EQ(Util::RewardProgress({0, 100}, 50), 0.25f);  // a first step at 0 points fills nothing
    EXPECT_EQ(Util::RewardProgress({}, 5), 0);
}

}  // namespace
}  // namespace game
