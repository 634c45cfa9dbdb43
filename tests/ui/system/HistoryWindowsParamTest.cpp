/*
 * Checks what the shared stack of window parameters keeps and in which order it gives it back.
 */
#include <gtest/gtest.h>

#include "ui/system/HistoryWindowsParamBase.h"

namespace game {
namespace {

TEST(HistoryWindowsParam, ComesBackOnceTheLastFirst) {
    using Base = HistoryWindowsParamBase;
    const Ptr<Base> first = std::make_shared<Base>(), second = std::make_shared<Base>();
    // The repeated first and the null add no entry, so two pops empty the stack.
    for (const auto& param : {first, second, first, Ptr<Base>()}) Base::PushHistory(param);
    EXPECT_EQ(Base::PopHistory(), second);
    EXPECT_EQ(Base::PopHistory(), first);
    EXPECT_FALSE(Base::ExistHistory());
    EXPECT_EQ(Base::PopHistory(), nullptr);
}

}  // namespace
}  // namespace game
