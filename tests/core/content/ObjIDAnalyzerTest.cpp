/*
 * Checks how meaning is read from the numbers in an ObjID: the value and operator of a property,
 * matches in lists of costs, and sums of buffs. Which number is the value depends on the category.
 * Searches by content leave Value1 aside, so that different amounts of the same thing match.
 */
#include <gtest/gtest.h>

#include "core/content/ObjIDAnalyzer.h"

namespace game {
namespace {

TEST(ObjIDAnalyzer, FindsTheValueOfAProperty) {
    const struct {
        const char* name;
        ObjID property;
        EnumBuffOperator op;
        std::int64_t value;
    } cases[] = {
        {"plain", ObjID(EnumCategory::Building, 5, 150, 7), EnumBuffOperator::NONE, 150},
        {"accelerator", ObjID(EnumCategory::Accelerator, 3, 2, 150), EnumBuffOperator::ADD, 150},
        {"first buff", ObjID(EnumBuffCategory::__BUFFFIRST, 1, 3, -25), EnumBuffOperator::MUL, -25},
        {"last buff", ObjID(EnumBuffCategory::__BUFFMAX, 1, 4, 25), EnumBuffOperator::DIS, 25},
        {"beyond the buffs", ObjID(EnumBuffCategory(3093), 1, 4, 25), EnumBuffOperator::NONE, 4},
        {"nothing", {}, EnumBuffOperator::NONE, 0},
    };
    // Buffs hold the operator in the third number and the value in the fourth. The accelerator has
    // its value there too, but counts as ADD without naming it. The other cases take the third
    // number: beyond the buffs the value is 4, not 25.
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        EXPECT_EQ(ObjIDAnalyzer::GetPropertyBuffOperator(c.property), c.op);
        EXPECT_EQ(ObjIDAnalyzer::GetPropertyValue(c.property), c.value);
    }
}

TEST(ObjIDAnalyzer, SearchesListsOfContent) {
    using namespace ObjIDAnalyzer;
    const ObjID nothing, food(EnumCategory::Resource, EnumResourcePoint::Food, 500), moreFood = food.ModValue1(700),
                                                                                     piece(0, 5);
    const std::vector costs{nothing, piece, food, moreFood};
    EXPECT_EQ(FindInConsumptions(costs, EnumCategory::Resource, EnumResourcePoint::Food), food);
    // The first match counts, so the 700 of moreFood is not added.
    EXPECT_EQ(FindValueInConsumptions(costs, EnumCategory::Resource, EnumResourcePoint::Food), 500);
    EXPECT_EQ(FindValueInConsumptions(costs, EnumCategory::Resource, EnumResourcePoint::Oil), 0);
    EXPECT_EQ(FindAllInElements(costs, food.ContentID()), (std::vector{food, moreFood}));
    // An ID of 0 is not found, although the list begins with an empty ObjID.
    EXPECT_FALSE(ExistsInElements(costs, std::uint64_t(0)));
    // The empty ObjID comes first but is passed over, so piece is the answer.
    EXPECT_EQ(FindInElements(costs, [](const ObjID& id) { return id.Value1() != 500; }), piece);
}

TEST(ObjIDAnalyzer, SumsUpBuffProperties) {
    const ObjID property(EnumBuffCategory::TimeProduct, EnumCategory::Unit);
    const auto with = [&](EnumBuffOperator op, int value) { return property.ModValues(op, value); };
    const BuffProperties properties(std::vector{with(EnumBuffOperator::BASE, 100), with(EnumBuffOperator::ADD, 50),
                                                with(EnumBuffOperator::BASE, 20), with(EnumBuffOperator::DIS, 5000)});
    // The two BASE values add up to 120 and stay out of the BuffValue below, which has 50 for ADD,
    // 0 for the absent MUL and 5000 for DIS.
    EXPECT_EQ(ObjIDAnalyzer::FindBaseValueInBuffProperties(properties, property.ContentID()), 120);
    EXPECT_EQ(ObjIDAnalyzer::FindBuffValueInBuffProperties(properties, property.ContentID()), BuffValue(50, 0, 5000));
    EXPECT_TRUE(ObjIDAnalyzer::FindBuffValueInBuffProperties(properties, 1).IsEmpty());
}

}  // namespace
}  // namespace game
