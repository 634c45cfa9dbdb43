/*
 * Files are packed with ZQCompress, then recognised and unpacked again, from disk and from memory,
 * with and without a password.
 */
#include "data/DataFolder.h"
#include "platform/web/ZQCompress.h"
#include "tools/PatchWriter.h"

namespace game {
namespace {

struct ZQCompressTest : DataFolder {};

TEST_F(ZQCompressTest, PacksAFileAndFindsTheFirstOneInAnArchive) {
    Write("plain", "hello");
    const std::string zip = folder + "/zip";
    // Both rounds write to the same path, so after the loop the archive is the one locked with
    // "secret", which the wrong password below is tried on.
    for (const std::string password : {"", "secret"}) {
        SCOPED_TRACE(password);
        ASSERT_TRUE(ZQCompress::Compress(folder + "/plain", zip, 9, password));
        EXPECT_TRUE(ZQCompress::IsCompressedFile(zip));
        EXPECT_EQ(*ZQCompress::Extract(zip, password), "hello");
        EXPECT_EQ(*ZQCompress::ExtractFrom(*ReadFile(zip), password), "hello");
    }
    EXPECT_FALSE(ZQCompress::Extract(zip, "wrong"));
    EXPECT_FALSE(ZQCompress::IsCompressedFile(folder + "/plain"));
    EXPECT_FALSE(ZQCompress::Compress(folder + "/missing", zip, 9));

    // The folder entry "a/" comes first but has no content, so the first file found is "a/b".
    Write("folders", WriteZip({{"a/", ""}, {"a/b", "inside"}}));
    EXPECT_EQ(*ZQCompress::Extract(folder + "/folders"), "inside");
    Write("empty", WriteZip({{"a/", ""}}));
    // With only a folder inside, extraction fails and leaves no output file behind.
    EXPECT_FALSE(ZQCompress::Extract(folder + "/empty", folder + "/out", ""));
    EXPECT_FALSE(IsExistFile(folder + "/out"));
    EXPECT_TRUE(ZQCompress::IsGZipCompressedData("\x1F\x8B"));
    // A zip entry's signature has four bytes, PK\3\4, so these three aren't enough.
    EXPECT_FALSE(ZQCompress::IsPkZipCompressedData("PK\3"));
}

}  // namespace
}  // namespace game
