/*
 * Loads the math library of the platform, looks up functions by name and checks that failures are
 * reported.
 */
#include <gtest/gtest.h>

#include "core/system/NativeDll.h"

namespace {
using namespace game;

TEST(NativeDll, FindsFunctionsByName) {
    void* const library = NativeDll::LoadLibrary("libm.so.6");
    ASSERT_TRUE(library);
    double (*cosine)(double) = nullptr;
    EXPECT_TRUE(NativeDll::SetFieldFunction(cosine, library, "cos"));
    EXPECT_EQ(cosine(0), 1);
    // A failed lookup must leave the pointer as it was, so callers have to look at the result and
    // not at the field.
    EXPECT_FALSE(NativeDll::SetFieldFunction(cosine, library, "no such function"));
    EXPECT_TRUE(cosine) << "a field keeps what it has";
    EXPECT_TRUE(NativeDll::FreeLibrary(library));
    EXPECT_FALSE(NativeDll::LoadLibrary("no such library"));
}

}  // namespace
