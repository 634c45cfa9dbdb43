/*
 * Scrambles content of several kinds in memory and restores it, then does the same to a file on
 * disk. IsForwarded has to tell the kind from the bytes alone, with ENC_NONE for plain content.
 * The second test takes one file from plain to encrypted and back, so its steps depend on their
 * order.
 */
#include <gtest/gtest.h>

#include "core/system/File.h"
#include "data/loading/NEncrypt.h"

namespace game {
namespace {
using NEncrypt::enc_type;

TEST(NEncrypt, RestoresWhatItScrambled) {
    std::string noise;
    // 37 is odd, so i * 37 gives a different byte for each of the 103 steps, zero and values above
    // 127 among them.
    for (int i = 0; i < 103; ++i) noise += static_cast<char>(i * 37);
    struct Case {
        const char* name;
        enc_type kind;
        std::string content;
    };
    // 103 bytes leave three over after whole groups of four, while 76 divides evenly.
    const Case cases[] = {
        {"table", enc_type::ENC_DEFAULT, noise},
        {"table of whole words", enc_type::ENC_DEFAULT, noise.substr(0, 76)},
        {"tiny table", enc_type::ENC_DEFAULT, "abc"},
        {"empty table", enc_type::ENC_DEFAULT, ""},
        {"model", enc_type::ENC_NIF, "Gamebryo File Format, Version\n" + noise},
        {"texture", enc_type::ENC_DDS, "DDS " + noise},
        {"image", enc_type::ENC_TGA, std::string("\0\0\x0A", 3) + noise},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        EXPECT_EQ(NEncrypt::IsForwarded(c.content), enc_type::ENC_NONE);
        const auto scrambled = NEncrypt::Encrypt(c.content, c.kind);
        ASSERT_TRUE(scrambled);
        EXPECT_EQ(NEncrypt::IsForwarded(*scrambled), c.kind);
        // Up to four bytes could turn up in the scrambled content by chance, and an empty string
        // is found in any string.
        if (c.content.size() > 4) EXPECT_EQ(scrambled->find(c.content), scrambled->npos);
        EXPECT_EQ(NEncrypt::Decrypt(*scrambled, c.kind), c.content);
    }
}

TEST(NEncrypt, TurnsFilesRoundAndKeepsTheirTime) {
    const auto file = std::filesystem::path(testing::TempDir()) / "NEncryptTest.qdt";
    const std::string text = "a\t\xED\x95\x9C, a text whose third byte could be an image's";
    ASSERT_TRUE(WriteFile(file, text));
    const auto time = std::filesystem::last_write_time(file) - std::chrono::hours(5);
    // Five hours back differs clearly from now, so a rewrite that left a new time on the file
    // would fail the last check.
    std::filesystem::last_write_time(file, time);

    EXPECT_FALSE(NEncrypt::ProcessFile(file, NEncrypt::PT::PT_DEC));  // there is nothing to decrypt
    // PT_AUTO turns the file to its other state: it encrypts here and decrypts in the second call
    // below.
    EXPECT_TRUE(NEncrypt::ProcessFile(file, NEncrypt::PT::PT_AUTO));
    EXPECT_TRUE(NEncrypt::CheckCrypt(file));
    EXPECT_TRUE(NEncrypt::ProcessFile(file, NEncrypt::PT::PT_ENC));  // already encrypted, so it stays as it is
    EXPECT_TRUE(NEncrypt::ProcessFile(file, NEncrypt::PT::PT_AUTO));
    EXPECT_EQ(*ReadFile(file), text);
    EXPECT_EQ(std::filesystem::last_write_time(file), time);
    std::filesystem::remove(file);
}

}  // namespace
}  // namespace game
