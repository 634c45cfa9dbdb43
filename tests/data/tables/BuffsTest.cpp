/*
 * Checks the buff table and the report table. A row with steps stands for a family of buffs, which
 * are found by category, KIND and index or by one combined KIND, and a lookup has to return the
 * same object each time, from whatever thread. Further tests follow the effects that count for
 * other effects, and find the report line for a target, an effect and a recipient.
 */
#include <gtest/gtest.h>

#include <thread>

#include "core/content/BuffProperties.h"
#include "data/rows/CBuffHelper.h"
#include "data/tables/COMMON_BUFF_INFO.h"
#include "data/tables/COMMON_BUFF_REPORT_INFO.h"
#include "engine/Log.h"
#include "tools/TableWriter.h"

namespace game {
namespace {

// Each test starts with a new table, so buffs handed out for one sample can't turn up in another
// that uses the same KINDs.
struct Buffs : testing::Test {
    Buffs() { COMMON_BUFF_INFO::DestroyInstance(); }
};

TEST_F(Buffs, GrowWithTheirIndex) {
    const auto& table = LoadSample<COMMON_BUFF_INFO>(R"(
        [TABLE]
        KIND  Name   IndexDepth  IndexMultiplier  Properties                                  ShownProperties
        1     PLAIN  0           0                (MaxLife.1006:2:100)                        -
        2     STEPS  3           50               (MaxLife.1006:2:1000)(MaxLife.1006:1:1000)  -
        3     SHOWN  9           -5               (MaxLife.1006:3:100)                        (Defense.1006:4:900)
        4     ONE    0           5                (MaxLife.1006:2:100)                        -
        5     DEEP   60000       1                (MaxLife.1006:2:100)                        -
    )");
    struct Case {
        const char* name;
        EnumCategory category;
        int KIND, index;
        std::vector<int> amounts, shownAmounts;  // empty: there is no such buff
    };
    // A step adds index * IndexMultiplier: 1000 + 3 * 50 = 1150 for STEPS, whose second property
    // stays at 1000. SHOWN falls to 100 - 2 * 5 = 90 and displays 900 - 10 = 890, but at step 0 it
    // displays its real properties. IndexDepth is the last step allowed. With a depth of 0, a
    // multiplier other than 0 still permits step 0, as in ONE, while PLAIN has none.
    const Case cases[] = {
        {"a row, whatever the index", EnumCategory::Buff, 2, 3, {1000, 1000}, {1000, 1000}},
        {"a step", EnumCategory::IndexBuff, 2, 3, {1150, 1000}, {1150, 1000}},
        {"a random buff's step", EnumCategory::RandomBuff, 2, 1, {1050, 1000}, {1050, 1000}},
        {"a step too far", EnumCategory::IndexBuff, 2, 4, {}, {}},
        {"a falling step, shown in another way", EnumCategory::IndexBuff, 3, 2, {90}, {890}},
        {"step 0 shows everything", EnumCategory::IndexBuff, 3, 0, {100}, {100}},
        {"only a step 0", EnumCategory::IndexBuff, 4, 0, {100}, {100}},
        {"no steps at all", EnumCategory::IndexBuff, 1, 0, {}, {}},
        {"the last step that a KIND can name", EnumCategory::IndexBuff, 5, 9999, {10099}, {10099}},
        {"a step that no KIND can name", EnumCategory::IndexBuff, 5, 10003, {}, {}},
        {"no such row", EnumCategory::Buff, 6, 0, {}, {}},
        {"a line of reports", EnumCategory::BuffReport, 2, 0, {}, {}},
    };
    const auto amounts = [](const BuffProperties& properties) {
        std::vector<int> all;
        for (const ObjID& property : properties) all.push_back(static_cast<int>(property.Value2()));
        return all;
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        const IQDTBuff* const buff = table.GetQDTBuffData(ObjID(c.category, c.KIND, c.index));
        ASSERT_EQ(buff != nullptr, !c.amounts.empty());
        if (!buff) continue;
        EXPECT_EQ(amounts(buff->GetProperties()), c.amounts);
        EXPECT_EQ(amounts(buff->GetShownProperties()), c.shownAmounts);
        // The buff's own KIND must lead back to the very same object, not to an equal copy.
        EXPECT_EQ(table.GetBuffTable(buff->GetKIND()), buff);
    }
    const IQDTBuff* const step = table.GetBuffTable(CBuffHelper::MakeIndexBuffKIND(2, 3));
    EXPECT_EQ(step->GetName(), "STEPS");
    EXPECT_EQ(step->GetIndex(), 3);
    EXPECT_EQ(step->GetRef(), table.GetTABLE(2));
    EXPECT_FALSE(step->IsSourceOfIndexBuff());
    // The KIND is put together by hand: the step is counted in units of 10^10, above the digits of
    // the row's KIND. Step 10003 is within the depth of 60000 but needs a fifth digit, so nothing
    // may be found.
    EXPECT_FALSE(table.GetBuffTable(CBuffHelper::INDEXBUFF_KIND_MARKER + 10003 * 10'000'000'000 + 5));
}

TEST_F(Buffs, AreTheSameForAllThreads) {
    const auto& table = LoadSample<COMMON_BUFF_INFO>("[TABLE]\nKIND IndexDepth\n1 999");
    // The four lists exist before the threads start, and each thread fills its own, so the lists
    // need no lock. The only thing shared is the table.
    std::vector<std::vector<const IQDTBuff*>> found(4);
    {
        // A jthread joins when it is destroyed. The end of this block therefore waits for all
        // four, and the lists can be compared after it.
        std::vector<std::jthread> threads;
        for (auto& buffs : found) {
            threads.emplace_back([&] {
                for (int i = 0; i < 1000; ++i) {
                    buffs.push_back(table.GetBuffTable(CBuffHelper::MakeIndexBuffKIND(1, i)));
                }
            });
        }
    }
    // Pointers are compared here: two threads that ask for the same step at once must not get two
    // objects.
    for (const auto& buffs : found) EXPECT_EQ(buffs, found[0]);
}

TEST_F(Buffs, CountForOtherEffectsThroughChains) {
    auto& table = LoadSample<COMMON_BUFF_INFO>(R"(
        [DEFAULT]
        BuffContentID  CompatibleContentIDs
        (Level.1)      (Level.2)
        (Level.2)      (Level.3)
        (Level.4)      (Level.5)(Level.6)
        (Level.5)      (Level.4)
        (Level.7:1)    (Level.8)
        (Level.9)      (Level.7)
    )");
    // The chains are worked out here, after all the rows are known.
    table.PostLoad();
    // Each row says what its effect counts for, and the lookup goes the other way. Effect 1 counts
    // for 2 and 2 for 3, so 3 collects 1 and 2. The loop of 4 and 5 must end, and puts each into
    // its own set. Level.7:1 is another ID than Level.7, so 8 gets 7 but not the 9 behind it.
    const std::pair<int, std::set<int>> cases[] = {
        {1, {}}, {2, {1}}, {3, {1, 2}}, {4, {4, 5}}, {5, {4, 5}}, {6, {4, 5}}, {7, {9}}, {8, {7}},
    };
    for (const auto& [effect, expected] : cases) {
        std::set<int> compatible;
        for (const std::uint64_t id :
             table.GetCompatibleEffectIDs(ObjID::MakeContentID(EnumBuffCategory::Level, effect))) {
            compatible.insert(static_cast<int>(ObjID::GetKIND(id)));
        }
        EXPECT_EQ(compatible, expected) << effect;
    }
    const std::uint64_t mutual = ObjID::MakeContentID(EnumBuffCategory::Level, 4);
    // Effect 4 is in its own set through the loop. Its 10 must not be added a second time for
    // that.
    const ObjID ten(mutual, static_cast<std::int64_t>(EnumBuffOperator::ADD), 10);
    EXPECT_EQ(CBuffHelper::GetBuffValue(BuffProperties({&ten, 1}), mutual).ADD, 10) << "counts once";
}

TEST_F(Buffs, AreNamedInReports) {
    auto& table = LoadSample<COMMON_BUFF_REPORT_INFO>(R"(
        [TABLE]
        KIND  BuffContentID      BuffTarget       Recipient
        1     (MaxLife.1006)     (Battle.1006)    Own
        2     (MaxLife.1006:5)   (Battle.1006:1)  Own
        3     (MaxLife.1006)     (Battle.1006)    Enemy
    )");
    engine::takeLog();
    // The clash of two rows is logged but doesn't make the load fail.
    EXPECT_TRUE(table.PostLoad());
    EXPECT_EQ(engine::takeLog().size(), 1u);  // rows 1 and 2 differ only in their values, so the first one counts
    const std::uint64_t target = ObjID::MakeContentID(EnumCategory::Battle, EnumCategory::Soldier);
    const std::uint64_t effect = ObjID::MakeContentID(EnumBuffCategory::MaxLife, EnumCategory::Soldier);
    // Without a recipient the line for Own is found. No line at all gives 0, as for Alliance.
    EXPECT_EQ(table.GetBuffReportKIND(target, effect), 1u);
    EXPECT_EQ(table.GetBuffReportKIND(target, effect, EnumBuffRecipient::Enemy), 3u);
    EXPECT_EQ(table.GetBuffReportKIND(target, effect, EnumBuffRecipient::Alliance), 0u);
}

}  // namespace
}  // namespace game
