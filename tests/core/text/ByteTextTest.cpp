/*
 * Checks how texts with an end mark are taken out of raw message bytes.
 */
#include <gtest/gtest.h>

#include "core/text/ByteText.h"

namespace game {
namespace {

using Bytes = std::vector<std::uint8_t>;

TEST(ByteText, TakesTextsOutOfMessages) {
    struct Case {
        const char* name;
        Bytes bytes;
        const char* text;
    };
    // The bytes are UTF-16 with the low byte first, so 0x00, 0xAC is U+AC00. The last two bytes
    // are the end mark, and an odd byte is ignored.
    const Case cases[] = {
        {"nothing", {}, ""},
        {"one byte", {'A'}, ""},
        {"only its end", {0, 0}, ""},
        {"with its end", {'A', 0, 0x00, 0xAC, 0, 0}, "A가"},
        {"an odd byte more", {'A', 0, 0, 0, 0}, "A"},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        EXPECT_EQ(Util::GetString(c.bytes), c.text);
    }
    // A zero inside is kept, and a byte beyond ASCII becomes a question mark.
    EXPECT_EQ(Util::GetAnsiString(Bytes{0, 'A', 0, 0xE9, 0, 0}), std::string("A\0?", 3));
}

}  // namespace
}  // namespace game
