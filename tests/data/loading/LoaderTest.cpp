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
        EXPECT_EQ(*text, table);
    }
    Write("qdt/a.qdt", std::string("\xFF\xFE"
                                   "a\0\xAC\x20",
                                   6));
    EXPECT_EQ(*Loader::ReadAllText("qdt/a.qdt"), "a€");
}

TEST_F(LoaderTest, SaysWhyItReadsNothing) {
    std::string cut = *NEncrypt::Encrypt(std::string(100, 'a'), NEncrypt::enc_type::ENC_DEFAULT);
    cut.resize(80);
    Write("cut.qdt", cut);
    Write("empty.qdt", "");
    EXPECT_FALSE(Loader::ReadAllBytes("cut.qdt"));
    EXPECT_FALSE(Loader::ReadAllBytes("none.qdt"));
    EXPECT_FALSE(Loader::ReadAllBytes("../empty.qdt"));
    EXPECT_TRUE(Loader::ReadAllBytes("empty.qdt"));
}

}  // namespace
}  // namespace game
