/*
 * Checks the lists that PostLoad prepares from the tutorial and trigger tables. Tutorials are
 * sorted by their order, and triggers are picked by the commander level they require.
 */
#include <gtest/gtest.h>

#include "data/tables/COMMON_TRIGGEREVENT_INFO.h"
#include "data/tables/COMMON_TUTORIAL_INFO.h"
#include "engine/Log.h"
#include "tools/TableWriter.h"

namespace game {
namespace {

template <class Row>
std::vector<std::int64_t> Kinds(const std::vector<const Row*>& rows) {
    std::vector<std::int64_t> kinds;
    for (const Row* const row : rows) kinds.push_back(row->KIND);
    return kinds;
}

TEST(Tutorials, ComeInTheirOrder) {
    auto& table = LoadSample<COMMON_TUTORIAL_INFO>("[TABLE]\nKIND Order\n10 3\n20 1\n30 0\n40 2");
    // Loading again must not double the list. Order 0 keeps tutorial 30 out of it.
    for (int time = 0; time < 2; ++time) {
        EXPECT_TRUE(table.PostLoad());
        EXPECT_EQ(Kinds(table.GetForcedTutorialList()), (std::vector<std::int64_t>{20, 40, 10}));
    }
    EXPECT_FALSE(table.GetTABLE(30)->IsForcedTutorial());
}

TEST(TriggerEvents, StartOnceTheirRequirementIsMet) {
    auto& table = LoadSample<COMMON_TRIGGEREVENT_INFO>(R"(
        [TABLE]
        KIND  Client  Requirements
        1     true    (Commander.5)
        2     true    (Commander.10)
        3     true    (Commander.5)
        4     false   (Commander.1)
        5     true    (Commander.1)(Commander.2)
        6     true    -
        7     true    (Hero.1)
    )");
    engine::takeLog();
    table.PostLoad();
    // A trigger needs exactly one requirement, so two or none are reported. Row 7 asks for a hero
    // and is left out silently.
    EXPECT_EQ(engine::takeLog().size(), 2u);  // about rows 5 and 6
    const struct {
        int level;
        // Triggers up to the given level count, sorted by level: at 10, row 2 comes behind row 3.
        std::vector<std::int64_t> triggers;
    } cases[] = {{4, {}}, {7, {1, 3}}, {10, {1, 3, 2}}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.level);
        EXPECT_EQ(Kinds(table.GetClientTriggerList(ObjID(EnumCategory::Commander, c.level))), c.triggers);
    }
}

}  // namespace
}  // namespace game
