/*
 * Checks the lines of text that describe a building's level, the step to a later level and what a
 * new level has brought. The fixture fills several tables, because one building's lines draw on
 * its own row and on the skills, crafts, missiles or treasures tied to it. The tests flatten the
 * returned lines into one string, so that values, changes, marks of newness and order are compared
 * at once.
 */
#include <gtest/gtest.h>

#include "data/tables/COMMON_BUFF_INFO.h"
#include "data/tables/COMMON_BUILDING_CASTLE_INFO.h"
#include "data/tables/COMMON_BUILDING_DEPOT_INFO.h"
#include "data/tables/COMMON_BUILDING_INFO.h"
#include "data/tables/COMMON_ITEM_CRAFT_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "data/tables/COMMON_MISSILE_PRODUCT_INFO.h"
#include "data/tables/COMMON_TREASURE_INFO.h"
#include "tools/TableWriter.h"
#include "ui/base/BuildingLines.h"

namespace game {
namespace {

struct LinesOfBuildings : testing::Test {
    // HEAD_QUARTER is kind 1 here, RADARBASE 5, MISSILE_CENTER 6, SECRETSAFE 8, BARRACK 200, FARM
    // 300, DEPOT 304 and GUILD_MARKET 400. The numbers in the cases below come from these rows, so
    // a change here changes the expected strings.
    LinesOfBuildings() {
        LoadSample<COMMON_BUILDING_INFO>(R"(
            [CONST]
            DEFAULT_SUBLEVEL  0
            [TABLE]
            KIND  Level  Skills               Products              Properties
            1     1      (Buff.10)            (Craft.5:2)           -
            1     2      (Buff.10),(Buff.11)  (Craft.5:2),(Craft.6) -
            5     1      (Buff.10)            -                     (MaxVolumeFieldSearch.0:BASE:3)
            5     2      (Buff.12),(Buff.11)  -                     (MaxVolumeFieldSearch.0:BASE:5)
            6     1      -                    -                     (Capacity.510:BASE:4),(Capacity.99:BASE:7)
            6     2      -                    -                     (Capacity.510:BASE:3)
            8     1      -                    -                     (LimitLevel.402:BASE:3)
            8     2      -                    -                     (LimitLevel.402:BASE:4)
            200   1      -                    (Soldier.1)           (QuantityProduct.0:BASE:1500)
            200   2      -                    (Soldier.1)           (QuantityProduct.0:BASE:1500)
            300   1      -                    (Resource.1)          (OutTurnPerTime.601:BASE:1500),(Capacity.601:BASE:9000)
            300   2      -                    (Resource.1)          (OutTurnPerTime.601:BASE:3030),(Capacity.601:BASE:9000)
            304   1      -                    -                     -
            304   2      -                    -                     -
            400   1      -                    -                     (Capacity.0:BASE:4))");
        LoadSample<COMMON_BUFF_INFO>(R"(
            [TABLE]
            KIND  Name   Type     Properties
            10    Walls  Passive  (MaxLife.0:ADD:5)
            11    Guns   Passive  (BaseDamage.0:ADD:5)
            12    Walls  Passive  (MaxLife.0:ADD:9))");
        // The castle's second value is 3 * 60 / RegenTime: 18 at level 1 with 10, 30 at level 2
        // with 6, hence (+12).
        LoadSample<COMMON_BUILDING_CASTLE_INFO>(
            "[CONST]\nCASTLE_RECOVERY_HP 3\n[TABLE]\nLV RegenTime MaxHP\n1 10 9000\n2 6 9500");
        LoadSample<COMMON_BUILDING_DEPOT_INFO>(
            "[TABLE]\nKIND Level Protection\n304 1 (Resource.1:5000)\n304 2 (Resource.1:4500)");
        LoadSample<COMMON_ITEM_CRAFT_INFO>("[TABLE]\nKIND Product\n5 (Item.7)\n6 (Item.7)");
        LoadSample<COMMON_ITEM_INFO>("[TABLE]\nKIND Name\n7 Steel");
        // Missiles and treasures are found from the other side: their requirements name kind 6 or
        // 8 at level 2, so Rocket and Crown first appear there. The treasure's two rows still give
        // one Crown.
        LoadSample<COMMON_MISSILE_PRODUCT_INFO>("[TABLE]\nKIND Name Requirements\n1 Rocket (Building.6:2)");
        LoadSample<COMMON_TREASURE_INFO>(
            "[TABLE]\nKIND LV Requirements\n1 1 (Building.8:2)\n1 2 (Building.8:2)\n[TREASUREDEFAULT]\nKIND Name\n1 "
            "Crown");
    }
    // The values of the lines: "4 (+1)", or "Steel 2!" for a new line. Lines without a value are left out.
    static std::string Text(const std::vector<BuildingLine>& lines) {
        std::string text;
        for (const BuildingLine& line : lines) {
            if (line.value.empty()) continue;
            text += (text.empty() ? "" : ", ") + line.value;
            if (!line.change.empty()) text += " " + line.change;
            if (line.isNew) text += "!";
        }
        return text;
    }
};

TEST_F(LinesOfBuildings, TellALevelOrTheWayToTheNext) {
    // first is level 1 alone, second level 2 alone, and change the way from 1 to 2. Buff 12 shares
    // its name and property with buff 10, so the radar's +9 isn't new, while the +5 of buff 11 is.
    // The farm's values are shortened, 3030 to 3K, but the difference is exact: 3030 - 1500 =
    // 1,530. GUILD_MARKET has no row for level 2 and still yields an empty text.
    const struct {
        const char* name;
        eBuildingKind kind;
        const char *first, *second, *change;
    } cases[] = {
        {"castle", eBuildingKind::HEAD_QUARTER, "9,000, 18, +5", "9,500, 30, +5, +5!, Steel 0!",
         "9,000 (+500), 18 (+12), +5!, Steel 0"},
        {"radar, whose skill only grows", eBuildingKind::RADARBASE, "3, +5", "5, +9, +5!", "3 (+2), +9, +5!"},
        {"missiles", eBuildingKind::MISSILE_CENTER, "4", "Rocket!, 3", "Rocket!, 4 (-1)"},
        {"safe", eBuildingKind::SECRETSAFE, "3", "4, Crown!", "3 (+1), Crown!"},
        {"barrack", eBuildingKind::BARRACK, "1,500", "1,500", "1,500"},
        {"depot", eBuildingKind::DEPOT, "5,000", "4,500", "5,000 (-500)"},
        {"farm", eBuildingKind::FARM, "1.5K, 9K", "3K, 9K", "1.5K (+1,530), 9K"},
        {"one that does nothing to tell of", eBuildingKind::GUILD_MARKET, "", "", ""},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        EXPECT_EQ(Text(BuildingLines(c.kind, {1, 0})), c.first);
        EXPECT_EQ(Text(BuildingLines(c.kind, {2, 0})), c.second);
        EXPECT_EQ(Text(BuildingLines(c.kind, {1, 0}, ExLV(2, 0))), c.change);
    }
}

TEST_F(LinesOfBuildings, TellOnceWhatIsNewAtALevel) {
    LoadSample<COMMON_BUILDING_INFO>(R"(
        [TABLE]
        KIND  Level  SubLevel  Properties
        6     1      0         (Capacity.510:BASE:3)
        6     2      0         (Capacity.510:BASE:4)
        6     2      1         (Capacity.510:BASE:5))");
    // Level 2.0 unlocks the missile; the step from 2.0 to 2.1 stays on level 2, so Rocket isn't
    // told again.
    EXPECT_EQ(Text(BuildingLines(eBuildingKind::MISSILE_CENTER, {1, 0}, ExLV(2, 0))), "Rocket!, 3 (+1)");
    EXPECT_EQ(Text(BuildingLines(eBuildingKind::MISSILE_CENTER, {2, 0}, ExLV(2, 1))), "4 (+1)");
}

TEST_F(LinesOfBuildings, TellATimeSaverByItsNameAlone) {
    // The -30 must not show up in the line, which tells the name and a 0 as it did for Steel.
    LoadSample<COMMON_ITEM_INFO>("[TABLE]\nKIND Name Properties\n7 Saver (Accelerator.1:ADD:-30)");
    EXPECT_TRUE(Text(BuildingLines(eBuildingKind::HEAD_QUARTER, {2, 0})).ends_with(", Saver 0!"));
}

TEST_F(LinesOfBuildings, TellWhatANewLevelHasBrought) {
    // Unlike Text, this keeps lines without a value: an empty value and an empty after still leave
    // the arrow with its spaces, which is where the odd gaps in the expected strings come from.
    const auto text = [](eBuildingKind kind, int level = 2) {
        std::string all;
        for (const BuildingLine& line : NewLevelLines(kind, level))
            all += line.value + (line.isNew ? "! " : " > " + line.after + " ");
        return all;
    };
    const struct {
        const char* name;
        eBuildingKind kind;
        const char* lines;
    } cases[] = {
        {"castle, without its skills", eBuildingKind::HEAD_QUARTER, "9,000 > 9,500 18 > 30 Steel 0! "},
        {"missiles, the new one last", eBuildingKind::MISSILE_CENTER, "4 > 3  >  Rocket! "},
        {"barrack, whose value stays", eBuildingKind::BARRACK, "1,500 > 1,500  >  "},
        {"depot", eBuildingKind::DEPOT, "5,000 > 4,500 "},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        EXPECT_EQ(text(c.kind), c.lines);
    }
    // Level 1 has no level before it to compare with, so a line counts as new.
    EXPECT_NE(text(eBuildingKind::BARRACK, 1).find("! "), std::string::npos) << "it has just been built";
    // The castle's skills with MaxLife stayed out above, but FieldSpeed.2044 is told. Buff 11 has
    // no row any more and adds nothing.
    LoadSample<COMMON_BUFF_INFO>(R"(
        [TABLE]
        KIND  Type     Properties
        10    Passive  (FieldSpeed.2044:ADD:5)
        12    Passive  (FieldSpeed.2044:ADD:9))");
    EXPECT_EQ(text(eBuildingKind::RADARBASE), "3 > 5 5 > 9 ");
}

}  // namespace
}  // namespace game
