/*
 * Checks a reader of binary data on a small handmade file: numbers with the low byte first, a
 * four-byte count, and texts that follow their length. Failure is tested once at the end, because
 * a reader that has failed stays so.
 */
#include <gtest/gtest.h>

#include "core/ByteReader.h"

namespace {
using namespace game;
using namespace std::string_view_literals;

// A count of two, the two numbers, and texts of 3 and 130 bytes.
static std::string File() {
    // The length 130 takes two bytes of seven bits each, \x82 and \1: 2 + 1 * 128. The sv suffix
    // keeps the zero bytes, at which a plain C string would end.
    return std::string("\2\0\0\0\1\2\xFF\xFF\3a\xC3\xA9\x82\1"sv) + std::string(130, 'x');
}
static bool ReadsFile(std::string_view bytes) {
    ByteReader reader(bytes);
    std::vector<std::int16_t> numbers;
    for (int left = reader.ReadCount(2); left > 0; --left) numbers.push_back(reader.Read<std::int16_t>());
    const std::string_view first = reader.ReadText(), second = reader.ReadText();
    if (!reader) return false;
    EXPECT_EQ(numbers, (std::vector<std::int16_t>{0x201, -1}));
    EXPECT_EQ(first, "aé");
    EXPECT_EQ(second.size(), 130u);
    EXPECT_EQ(reader.Left(), 0u);
    return true;
}

TEST(ByteReader, ReadsAFileButNoPartOfIt) {
    const std::string file = File();
    EXPECT_TRUE(ReadsFile(file));
    for (std::size_t size = 0; size < file.size(); ++size) EXPECT_FALSE(ReadsFile(file.substr(0, size))) << size;
}

TEST(ByteReader, RefusesForgedLengthsAndStaysFailed) {
    // The second count claims three items of two bytes where only four bytes are left.
    for (const std::string_view bytes : {"\xFF\xFF\xFF\xFF\1\1\1\1"sv, "\3\0\0\0\1\1\1\1"sv}) {
        ByteReader reader(bytes);
        EXPECT_EQ(reader.ReadCount(2), 0);
        EXPECT_EQ(reader.Read<std::uint8_t>(), 0);
        EXPECT_FALSE(reader);
    }
    // Each byte says that the length goes on, so it never ends.
    EXPECT_EQ(ByteReader("\xFF\xFF\xFF\xFF\xFF\xFF\xFF"sv).ReadText(), "");
}

}  // namespace
