/*
 * Gives Parser single cells of text and checks both the value and whether the read counts as a
 * success. The two are separate: a list that stops at a bad entry fails but keeps what it has,
 * while an unknown enum name succeeds with 0. Callers that need a whole value must therefore look
 * at the flag.
 */
#include <gtest/gtest.h>

#include "core/Enums.h"
#include "data/loading/IParamConverter.h"
#include "data/loading/Parser.h"
#include "engine/Log.h"

namespace game {
namespace {

template <class T>
std::pair<T, bool> Read(std::string_view column) {
    // Starts from zero, so a number that could not be read comes back as 0 with false.
    T value{};
    const bool read = Parser::GetColumn(column, value);
    return {value, read};
}

TEST(Parser, ReadsNumbersAsSpreadsheetsWriteThem) {
    struct Case {
        const char* column;
        std::pair<int, bool> integer;
        std::pair<float, bool> real;
    };
    // Both readers trim spaces and take a plus sign, but only the real one takes thousands
    // separators, fractions and exponents: "1,000" is 1000 as a float and a failure as an integer.
    const Case cases[] = {
        {" 42 ", {42, true}, {42, true}}, {"+7", {7, true}, {7, true}},         {"1,000", {0, false}, {1000, true}},
        {"3.5", {0, false}, {3.5, true}}, {"-1.5e2", {0, false}, {-150, true}}, {"", {0, false}, {0, false}},
        {" ", {0, false}, {0, false}},    {"nan", {0, false}, {0, false}},      {"0x10", {0, false}, {0, false}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.column);
        EXPECT_EQ(Read<std::int32_t>(c.column), c.integer);
        EXPECT_EQ(Read<float>(c.column), c.real);
    }
    // 300 is beyond the largest 8-bit value, 255. It is refused, not wrapped round to 44.
    EXPECT_EQ(Read<std::uint8_t>("300"), std::pair(std::uint8_t(0), false));
    EXPECT_EQ(Read<bool>(" TRUE"), std::pair(true, true));
    EXPECT_EQ(Read<bool>("1"), std::pair(false, false));
}

TEST(Parser, ReadsListsUpToTheFirstBadEntry) {
    using Numbers = std::vector<std::int32_t>;
    EXPECT_EQ(Read<Numbers>("(1, 2, 3)"), std::pair(Numbers({1, 2, 3}), true));
    // Commas, bars and semicolons all part entries, and the empty entry between two separators is
    // passed over.
    EXPECT_EQ(Read<Numbers>("1|2;;3"), std::pair(Numbers({1, 2, 3}), true));
    // The 3 could be read, but nothing after the bad entry is.
    EXPECT_EQ(Read<Numbers>("1, x, 3"), std::pair(Numbers({1}), false));
    // A surplus number makes a single vector fail, though its first two are kept.
    EXPECT_EQ(Read<engine::Vec2>("1,2,3"), std::pair(engine::Vec2(1, 2), false));
    using Places = std::vector<engine::Vec3>;
    // Within a list, the surplus 7 is dropped and the read still succeeds.
    EXPECT_EQ(Read<Places>("(1,2,3)(4,5,6,7)"), std::pair(Places({{1, 2, 3}, {4, 5, 6}}), true));
}

TEST(Parser, ReadsObjectIds) {
    struct Case {
        const char* column;
        ObjID id;
    };
    // An id reads as category.kind:values, with spaces allowed around the parts. A kind left out
    // is 0, a named operator becomes its number (ge is 6), and of several brackets a single id
    // takes the first.
    const Case cases[] = {
        {"Item.1001:5", ObjID(EnumCategory::Item, 1001, 5)},
        {"(item . 1001 : 5)(Item.7)", ObjID(EnumCategory::Item, 1001, 5)},
        {"(Resource:1000)", ObjID(EnumCategory::Resource, 0, 1000)},
        {"(Item.abc:5)", ObjID(EnumCategory::Item, 0, 0, 5)},  // a kind that isn't a number counts as the first value
        {"(Item.1:ge:-3)", ObjID(EnumCategory::Item, 1, 6, -3)},
        {"( )", ObjID()},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.column);
        ObjID id;
        EXPECT_TRUE(Parser::GetColumn(c.column, id, "EnumCategory"));
        EXPECT_EQ(id, c.id);
    }
    ObjID buff;
    // With this enum the part after the dot is a category name, so Building is looked up and not
    // treated as a broken number.
    EXPECT_TRUE(Parser::GetColumn("(TimeUpgrade.Building:MUL:2000)", buff, "EnumBuffCategory"));
    EXPECT_EQ(buff, ObjID(EnumBuffCategory::TimeUpgrade, EnumCategory::Building, EnumBuffOperator::MUL, 2000));

    std::vector<ObjID> ids;
    // Empty brackets and a bare 0 add nothing, so four brackets give two ids.
    EXPECT_TRUE(Parser::GetColumn("(Item.1);(Item.2)()(0)", ids, "EnumCategory"));
    EXPECT_EQ(ids, (std::vector<ObjID>{ObjID(EnumCategory::Item, 1), ObjID(EnumCategory::Item, 2)}));
    EXPECT_FALSE(Parser::GetColumn("(Food.1)", ids, "EnumResourcePoint"));

    std::vector<ObjValue> values;
    EXPECT_TRUE(Parser::GetColumn("(Item.3:4:5:6)", values, "EnumCategory"));
    ASSERT_EQ(values.size(), 1u);
    // Category and kind are folded into one ContentID; the first number after them goes to First
    // and the others to Values.
    EXPECT_EQ(values[0].ContentID, ObjID::MakeContentID(EnumCategory::Item, 3));
    EXPECT_EQ(values[0].First, 4);
    EXPECT_EQ(values[0].Values, (std::vector<std::int32_t>{5, 6}));
}

TEST(Parser, ReadsEnumsByNameOrNumber) {
    const EnumNames& names = *EnumNames::Find("EnumBuffOperator");
    struct Case {
        const char* column;
        std::int32_t value;
        std::size_t logged;
    };
    // Names match in any case, and names joined by a comma are combined: ADD is 2, and with BASE
    // it gives 3. An unknown name becomes 0 and logs one line.
    for (const Case& c : {Case{"mul", 3, 0}, Case{" 77 ", 77, 0}, Case{"BASE, ADD", 3, 0}, Case{"most", 0, 1}}) {
        SCOPED_TRACE(c.column);
        engine::takeLog();
        // No case expects 9, so a 0 afterwards was written by the parser.
        std::int32_t value = 9;
        EXPECT_TRUE(Parser::GetColumn(c.column, value, names));
        EXPECT_EQ(value, c.value);
        EXPECT_EQ(engine::takeLog().size(), c.logged);
    }
    std::vector<std::int32_t> values;
    EXPECT_TRUE(Parser::GetColumn("ADD|most|MUL", values, names));
    // An unknown name holds its place in the list as 0, where a list of numbers would stop.
    EXPECT_EQ(values, (std::vector<std::int32_t>{2, 0, 3}));
}

TEST(Parser, ReadsTimesAndPeriods) {
    // One number is minutes, two are hours and minutes, three are days, hours and minutes. Parts
    // may exceed their usual range, so 1:0:90 is a day and 90 minutes. A fourth part or an empty
    // one spoils the whole span.
    EXPECT_EQ(Parser::ParseTimeSpan("30"), 30min);
    EXPECT_EQ(Parser::ParseTimeSpan("2:30"), 150min);
    EXPECT_EQ(Parser::ParseTimeSpan("1:0:90"), 24h + 90min);
    EXPECT_EQ(Parser::ParseTimeSpan("1:2:3:4"), TimeSpan());
    EXPECT_EQ(Parser::ParseTimeSpan("1::5"), TimeSpan());

    const DateTime day = std::chrono::sys_days(std::chrono::year(2021) / 3 / 5);
    EXPECT_EQ(Parser::ParseDateTime("2021/3/5"), day);
    EXPECT_EQ(Parser::ParseDateTime("2021-03-05"), day);
    // Nothing rolls over: 30 February becomes kNoDate and not a day in March.
    for (const char* wrong : {"2021.3.5", "2021/13/5", "2021/2/30", "21/3/5", "5"}) {
        EXPECT_EQ(Parser::ParseDateTime(wrong), kNoDate) << wrong;
    }

    EXPECT_EQ(Read<DurTime>("10~20"), std::pair(DurTime{10min, 20min}, true));
    // An end of 0 is replaced by the start.
    EXPECT_EQ(Read<DurTime>("10~0"), std::pair(DurTime{10min, 10min}, true));
    // Short and full day names both count, in any case, and a lone day is start and end at once.
    EXPECT_EQ(Read<DurWeek>("SAT~Sunday"), std::pair(DurWeek{EnumDayOfWeek::SAT, EnumDayOfWeek::SUN}, true));
    EXPECT_EQ(Read<DurWeek>("mon"), std::pair(DurWeek{EnumDayOfWeek::MON, EnumDayOfWeek::MON}, true));
    using Times = std::vector<DurTime>;
    // The empty period ends the list, so (3~4) is lost, yet the read succeeds.
    EXPECT_EQ(Read<Times>("(1~2)(~)(3~4)"), std::pair(Times({{1min, 2min}}), true));
}

}  // namespace
}  // namespace game
