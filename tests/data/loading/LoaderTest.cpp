/*
 * Writes small files into a test folder and checks what Loader makes of them: text freed from
 * scrambling and encoding marks, raw bytes read or mapped, names looked up by their hash, and
 * refusals. The loops write every case to the same path, so a read must not return what an earlier
 * case left there.
 */
#include "core/crypto/Cipher.h"
#include "core/text/Text.h"
#include "data/DataFolder.h"
#include "data/loading/Loader.h"
#include "data/loading/NEncrypt.h"

namespace game {
namespace {

struct LoaderTest : DataFolder {};

TEST_F(LoaderTest, ReadsPlainAndScrambledFilesAlike) {
    const std::string table = "[TABLE]\r\n1\tname\r\n";
    struct Case {
        const char* name;
        std::string content;
    };
    const Case cases[] = {
        {"plain", table},
        {"scrambled", *NEncrypt::Encrypt(table, NEncrypt::enc_type::ENC_DEFAULT)},
        {"marked as UTF-8", "\xEF\xBB\xBF" + table},
        {"scrambled with its mark", *NEncrypt::Encrypt("\xEF\xBB\xBF" + table, NEncrypt::enc_type::ENC_DEFAULT)},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        Write("qdt/a.qdt", c.content);
        const auto text = Loader::ReadAllText("qdt/a.qdt");
        ASSERT_TRUE(text) << text.Why();
        // The mark is inside the scrambling in the last case, so the text has to be restored
        // before its mark can be recognised.
        EXPECT_EQ(*text, table);
        const auto mapped = Loader::MapAllBytes("qdt/a.qdt");
        ASSERT_TRUE(mapped) << mapped.Why();
        EXPECT_EQ(mapped->bytes, *Loader::ReadAllBytes("qdt/a.qdt"));
    }
}

TEST_F(LoaderTest, HeedsMarksOfOtherEncodings) {
    using namespace std::string_view_literals;
    // The sv suffix keeps the zero bytes, at which a plain character pointer would end. The first
    // literal is in two pieces because "a" is a hex digit and would be taken into \xFE.
    const std::string_view cases[] = {
        "\xFF\xFE"
        "a\0\xAC\x20"sv,
        "\xFE\xFF\0a\x20\xAC"sv,
        "\0\0\xFE\xFF\0\0\0a\0\0\x20\xAC"sv,
        "+/v8-a+IKw-"sv,
    };
    for (const std::string_view content : cases) {
        Write("qdt/a.qdt", std::string(content));
        EXPECT_EQ(*Loader::ReadAllText("qdt/a.qdt"), "a€");
    }
}

TEST_F(LoaderTest, FindsTextsUnderTheirHashedNames) {
    // The hash is made from the name in small letters, while the read asks for A.qdt; the folder
    // keeps its plain name.
    Write("qdt/" + ToHex(Digest("MD5", "a.qdt")), "table");
    Loader::FileNameEncryption = true;
    const auto text = Loader::ReadAllText("qdt/A.qdt");
    // The flag is static, so it is put back before an assertion can leave the test.
    Loader::FileNameEncryption = false;
    ASSERT_TRUE(text) << text.Why();
    EXPECT_EQ(*text, "table");
}

TEST_F(LoaderTest, SaysWhyItReadsNothing) {
    std::string cut = *NEncrypt::Encrypt(std::string(100, 'a'), NEncrypt::enc_type::ENC_DEFAULT);
    cut.resize(80);
    Write("cut.qdt", cut);
    Write("empty.qdt", "");
    EXPECT_FALSE(Loader::ReadAllBytes("cut.qdt"));
    EXPECT_FALSE(Loader::ReadAllBytes("none.qdt"));
    EXPECT_FALSE(Loader::MapAllBytes("cut.qdt"));
    EXPECT_FALSE(Loader::MapAllBytes("none.qdt"));
    // An empty file is a success with no bytes, unlike a missing one, although the system itself
    // refuses to map a length of zero.
    EXPECT_TRUE(Loader::MapAllBytes("empty.qdt"));
    EXPECT_FALSE(Loader::ReadAllBytes("../empty.qdt"));
    EXPECT_TRUE(Loader::ReadAllBytes("empty.qdt"));
}

}  // namespace
}  // namespace game
