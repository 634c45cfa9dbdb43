/*
 * Checks rules that decide what is possible on the field: whether an object meets requirements,
 * which field bonus an attacker and a defender get, and whether the radar allows a monster search.
 * The bonus rules build on the requirements, which are written as object IDs with level bounds or
 * a type in them. The radar tests run in the game fixture, since their results are boxes, toasts
 * and requests.
 */
#include "data/tables/COMMON_BUILDING_INFO.h"
#include "data/tables/COMMON_DISTRICT_INFO.h"
#include "data/tables/COMMON_FIELD_BONUS_INFO.h"
#include "data/tables/COMMON_MONSTER_INFO.h"
#include "model/Holdings.h"
#include "model/field/FODIsle.h"
#include "model/field/FODMonster.h"
#include "model/field/FieldRules.h"
#include "model/field/RadarSearch.h"
#include "net/proto/GS_FIELD.h"
#include "requests/Field.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"

namespace game {
namespace {

struct FieldRules : testing::Test {
    FieldRules() {
        // Type 2 is what the elite requirement below asks for.
        LoadSample<COMMON_MONSTER_INFO>(R"(
            [TABLE]
            KIND  Type
            1     2)");
        // Level 7 lies right on the bounds that the tests use: a minimum of 7 is met, a minimum of
        // 8 and a maximum of 6 are not.
        base.Level = 7;
    }
    FODIsleUser base{ObjID(EnumCategory::IsleUser, 0, 7)};
    FODMonster bear{ObjID(EnumCategory::Monster, 1, 1)};
};

TEST_F(FieldRules, AskForKindLevelAndMonster) {
    using enum EnumFieldConCategory;
    // For a base, the third number of a requirement is the lowest level and the fourth the
    // highest, so 0, 1, 6 means levels 1 to 6. A Category_Monster requirement passes even for the
    // base, whatever its number.
    const struct {
        const char* name;
        ObjID requirement;
        bool baseMeetsIt, bearMeetsIt;
    } cases[] = {
        {"nothing", {}, true, true},
        {"a base of at least level 7", ObjID(Category_IsleUser, 0, 7), true, false},
        {"a base of at least level 8", ObjID(Category_IsleUser, 0, 8), false, false},
        {"a base of up to level 6", ObjID(Category_IsleUser, 0, 1, 6), false, false},
        {"any monster, which is never checked", ObjID(Category_Monster, 0, 50), true, true},
        {"an elite monster", ObjID(MonsterType, 0, 2), false, true},
        {"on the land of a guild that there isn't", ObjID(InsideGuildArea, 0), false, false},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        EXPECT_EQ(Util::VerifyRequirementFO(base, c.requirement, 50), c.baseMeetsIt);
        EXPECT_EQ(Util::VerifyRequirementFO(bear, c.requirement, 50), c.bearMeetsIt);
    }
    // The base fails the first entry and meets the second, which tells the check for all entries
    // from the check for one.
    const ObjID both[] = {ObjID(Category_IsleUser, 0, 8), ObjID(Category_IsleUser, 0, 7)};
    EXPECT_FALSE(Util::VerifyRequirementsFO(base, List<ObjID>(both), 0));
    EXPECT_TRUE(Util::VerifyRequirementsORFO(base, List<ObjID>(both), 0));
    // An empty list asks for nothing, so it passes although no entry is met.
    EXPECT_TRUE(Util::VerifyRequirementsORFO(base, {}, 0));
}

TEST_F(FieldRules, GiveTheBonusOfTheLowestPriorityThatFits) {
    // The base attacking the bear matches the three rows with categories 3 and 2. Priority 1 needs
    // level 8 and drops out, so priority 2 with its minimum of 7 wins over priority 3.
    LoadSample<COMMON_FIELD_BONUS_INFO>(R"(
        [TABLE]
        CategoryAttacker  CategoryDefender  KIND  RequirementsAttacker       Priority
        0                 0                 1     -                          9
        3                 2                 1     -                          3
        3                 2                 2     (Category_IsleUser.0:7:0)  2
        3                 2                 3     (Category_IsleUser.0:8:0)  1)");
    EXPECT_EQ(Util::GetFieldBonusData(&base, &bear, 0)->KIND, 2);
    // With the roles swapped, or without a defender, just the row with categories 0 and 0 fits.
    // Priority is compared here because KIND 1 occurs in two rows.
    EXPECT_EQ(Util::GetFieldBonusData(&bear, &base, 0)->Priority, 9u);
    EXPECT_EQ(Util::GetFieldBonusData(&base, nullptr, 0)->Priority, 9u);
}

// Radar level 1 reaches monsters up to level 10, level 2 up to 20; the search for level 11 falls
// between them.
struct RadarSearches : GameFixture {
    RadarSearches() {
        LoadSample<COMMON_BUILDING_INFO>(R"(
            [CONST]
            DEFAULT_SUBLEVEL  0
            [TABLE]
            KIND  Level  SubLevel  Max_target_level
            5     1      0         10
            5     2      0         20)");
        LoadSample<COMMON_DISTRICT_INFO>(R"(
            [DISTRICT]
            KIND  ConstructBuilding
            4     (Building.5))");
    }
};

TEST_F(RadarSearches, LeaveWhenTheRadarIsGoodEnough) {
    const SendHandle::FieldSearch search{.category = EnumCategory::Monster, .kind = 1, .level = 11};
    Util::SendMonsterSearchRequest(search);
    EXPECT_EQ(Box(), "BASE_UI_RADAR_DETAIL_DESC_14");  // no radar yet
    Build(eBuildingKind::RADARBASE, 1);
    Util::SendMonsterSearchRequest(search);
    // A missing radar opens a box, but one that is too weak just shows a toast.
    EXPECT_EQ(Toast(), "BASE_UI_RADAR_DETAIL_DESC_11");
    // Covers both refused searches: neither may have reached the server.
    EXPECT_TRUE(HasAskedNothing());
    Build(eBuildingKind::RADARBASE, 2);
    Util::SendMonsterSearchRequest(search);
    const auto* const asked = Asked<proto::GS_FIELD_SEARCH_REQ>();
    ASSERT_TRUE(asked);
    EXPECT_TRUE(asked->IsNewSearch());
}

}  // namespace
}  // namespace game
