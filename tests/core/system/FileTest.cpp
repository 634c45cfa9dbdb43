/*
 * Checks that files are written whole, replaced whole and read back byte for byte, and that
 * failures leave no stray entry.
 */
#include <gtest/gtest.h>

#include "core/system/File.h"

namespace game {
namespace {

TEST(File, WritesWholeFilesAndLeavesNothingBeside) {
    const auto folder = std::filesystem::path(testing::TempDir()) / "FileTest";
    std::filesystem::remove_all(folder);
    // The explicit length keeps the zero byte, where a plain literal would end.
    const std::string content("a\0b\r\n", 5);
    ASSERT_TRUE(WriteFile(folder / "deep" / "file.bin", "old and longer"));
    ASSERT_TRUE(WriteFile(folder / "deep" / "file.bin", content));
    EXPECT_EQ(*ReadFile(folder / "deep" / "file.bin"), content);

    EXPECT_FALSE(WriteFile(folder / "deep", "a folder stands there"));
    EXPECT_FALSE(ReadFile(folder / "none"));
    EXPECT_FALSE(ReadFile(folder / "deep"));
    // Only "deep" may stand in the folder, also after the failed write to that name.
    EXPECT_EQ(std::distance(std::filesystem::directory_iterator(folder), {}), 1);
}

}  // namespace
}  // namespace game
