/*
 * Cuts paths at their last slash, which stays with the folder; without one, the folder is empty
 * and the whole text is the file name.
 */
#include <gtest/gtest.h>

#include "core/text/Url.h"

namespace game {
namespace {

TEST(Url, IsCutAtItsLastSlash) {
    EXPECT_EQ(Util::GetURLPath("a/b/c.png"), "a/b/");
    EXPECT_EQ(Util::GetURLFileName("a/b/c.png"), "c.png");
    EXPECT_EQ(Util::GetURLPath("c.png"), "");
    EXPECT_EQ(Util::GetURLFileName("c.png"), "c.png");
    EXPECT_EQ(Util::GetURLFileName("a/b/"), "");
}

}  // namespace
}  // namespace game
