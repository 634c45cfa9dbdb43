/*
 * Checks a lenient JSON reader together with its writer, by reading loose texts and comparing what
 * is written back.
 */
#include <gtest/gtest.h>

#include "core/text/HttpJSON.h"

namespace game {
namespace {

TEST(HttpJSON, ReadsLooseTextsAndWritesThemBack) {
    struct Case {
        const char* text;
        std::optional<std::string> written;
    };
    // Commas may be missing or doubled, and what follows the value is ignored. A repeated name
    // keeps its first place but takes the last value. Fractions pass through a float, which is why
    // 0.1 comes back longer, while integers keep all their digits.
    const Case cases[] = {
        {"[1 2,,3,] x", "[1, 2, 3]"},
        {R"({,"a":true "b" : null, "id":1234567890123456789})", R"({"a":true, "b":null, "id":1234567890123456789})"},
        {R"({"a":1, "b":2, "a":3})", R"({"a":3, "b":2})"},
        {R"("a\qb\/\t\u00E9é😀\ud83d\ude00")", R"("ab/\t\u00e9\u00e9\ud83d\ude00\ud83d\ude00")"},
        {"0.1", "0.100000001490116"},
        {"1.5e3", "1500"},
        {"1.0e+18", "9.99999984306749e+17"},
        {"1e5", {}},
        {"", {}},
        {"[1", {}},
        {R"({"a" 1})", {}},
        {R"("\u12g4")", {}},
        {R"("a\)", {}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.text);
        const std::optional<Json> json = HttpJSON::JsonDecode(c.text);
        EXPECT_EQ(json ? HttpJSON::JsonEncode(*json) : std::nullopt, c.written);
    }
    EXPECT_EQ(HttpJSON::JsonEncode(1e18), "1.0e+18");
    // Deep nesting must be refused before the recursion uses up the stack.
    EXPECT_FALSE(HttpJSON::JsonDecode(std::string(1'000'000, '[')));
}

}  // namespace
}  // namespace game
