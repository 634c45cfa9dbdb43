/*
 * Checks the arithmetic of buffs, from single properties to the numbers a player gets. Properties
 * packed into an ObjID add up to a BuffValue, which holds an amount, a rate and a factor, the last
 * two in ten-thousandths. Buff applies these to a number, REQUIREMENT and ALLOWABLE round the
 * result, and BuffProperties keeps the properties grouped by effect.
 */
#include <gtest/gtest.h>

#include <cmath>
#include <limits>

#include "core/content/BuffProperties.h"
#include "core/content/BuffValue.h"

namespace game {
namespace {

ObjID Property(EnumBuffOperator op, std::int64_t value, EnumBuffCategory effect = EnumBuffCategory::TimeUpgrade) {
    return ObjID(effect, EnumCategory::Building, op, value);
}
constexpr auto ADD = EnumBuffOperator::ADD, MUL = EnumBuffOperator::MUL, DIS = EnumBuffOperator::DIS;

TEST(BuffValue, AddsUpProperties) {
    // Sums are written as amount, rate, factor. Two factors of 3333 give 3333 * 3333 / 10000 =
    // 1110.88, cut to 1110.
    const struct {
        const char* name;
        std::vector<ObjID> properties;
        BuffValue sum;
    } cases[] = {
        {"amounts and rates", {Property(ADD, 100), Property(MUL, 5), Property(ADD, -30)}, {70, 5}},
        {"factors multiply and are cut", {Property(DIS, 3333), Property(DIS, 3333)}, {0, 0, 1110}},
        {"factors that don't count", {Property(DIS, 0), Property(DIS, -5), Property(DIS, 10000)}, {}},
        {"other operators", {Property(EnumBuffOperator::BASE, 7), Property(EnumBuffOperator::PRICE, 7)}, {}},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        BuffValue sum;
        for (const ObjID& property : c.properties) sum += property;
        EXPECT_EQ(sum, c.sum);
    }
    // Amounts and rates are subtracted but factors divided: 22500 / 15000 is 1.5, written 15000.
    EXPECT_EQ(BuffValue(5, 6, 22500) - BuffValue(1, 2, 15000), BuffValue(4, 4, 15000));
}

TEST(BuffValue, ChangesNumbers) {
    // With {50, 2000, 5000}, 1000 gains 20% to 1200, then 50 to 1250, and is halved to 625. A
    // negative rate divides instead: -30000 turns 1000 into 1000 / (1 + 3) = 250. The comparison
    // is exact, so 3600 * 1.1 must keep its rounding error, which 3600 + 360 wouldn't have.
    const struct {
        const char* name;
        BuffValue buffs;
        double original, buffed;
    } cases[] = {
        {"no buff", {}, -1.5, -1.5},
        {"the rate comes before the amount", {50, 2000}, 1000, 1250},
        {"a negative rate never reaches zero", {0, -30000}, 1000, 250},
        {"the factor comes last", {50, 2000, 5000}, 1000, 625},
        {"a factor of zero", Property(DIS, -5), 1000, 0},
        {"the rate is made first", {0, 1000}, 3600, 3960.0000000000005},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        EXPECT_EQ(c.buffs.Buff(c.original), c.buffed);
    }
    EXPECT_EQ(BuffValue(10, 1000, 5000).Buff(100, 2), 130);
}

TEST(BuffValue, RoundsRequirementsUpAndAllowancesDown) {
    // Requirements round away from zero and allowances towards it, so -2.2 gives -3 and -2. A
    // value as close to zero as 0.00005 counts as zero, while 2.00001 still becomes 3. Too large a
    // number stops at the largest integer, and NaN gives 0.
    const struct {
        double value;
        std::int64_t up, down;
    } cases[] = {
        {2.00001, 3, 2},
        {-2.2, -3, -2},
        {0.00005, 0, 0},
        {-0.9, -1, 0},
        {1e30, std::numeric_limits<std::int64_t>::max(), std::numeric_limits<std::int64_t>::max()},
        {std::nan(""), 0, 0},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.value);
        EXPECT_EQ(BuffValue::REQUIREMENT(c.value), c.up);
        EXPECT_EQ(BuffValue::ALLOWABLE(c.value), c.down);
    }
    EXPECT_EQ(BuffValue::FromFactor(1.25).DIS, 12500);
}

TEST(BuffValue, ShowsItsPartsUntilToldToStop) {
    std::vector<EnumBuffOperator> seen;
    // Returning true ends the walk, so only ADD is seen, yet the result still counts both parts
    // that are present.
    const auto stop = [&](EnumBuffOperator op, std::int64_t) { return seen.push_back(op), true; };
    EXPECT_EQ(BuffValue(5, 0, 9000).CheckExistValues(stop), 2);
    EXPECT_EQ(seen, std::vector{ADD});
}

TEST(BuffProperties, KeepsPropertiesOfOneEffectTogether) {
    const ObjID first = Property(ADD, 1), other = Property(ADD, 2, EnumBuffCategory::TimeProduct),
                last = Property(MUL, 3);
    BuffProperties properties(std::vector{first, other, last});
    EXPECT_EQ(std::vector(properties.begin(), properties.end()), (std::vector{first, last, other}));
    EXPECT_EQ(properties.GetValues(first.ContentID()).size(), 2u);
    EXPECT_TRUE(properties.GetValues(1).empty());

    EXPECT_TRUE(properties.DelValue(first));
    // Deleting a property that is already gone returns true as well, so the result doesn't tell
    // whether anything was removed.
    EXPECT_TRUE(properties.DelValue(first));
    EXPECT_FALSE(properties.AddValue(ObjID::Empty));
    EXPECT_EQ(std::vector(properties.begin(), properties.end()), (std::vector{last, other}));
}

}  // namespace
}  // namespace game
