/*
 * Checks a stack of shared pointers that holds an item once, can give up one from the middle and
 * answers null when empty.
 */
#include <gtest/gtest.h>

#include "core/containers/StackEx.h"

namespace game {
namespace {

TEST(StackEx, HoldsEachItemOnce) {
    const Ptr<int> one = std::make_shared<int>(1), two = std::make_shared<int>(2), three = std::make_shared<int>(3);
    StackEx<int> stack;
    EXPECT_FALSE(stack.Pop());
    // Pushing one again moves it to the top: two, three, one.
    for (const Ptr<int>& item : {one, two, three, one}) stack.Push(item);
    EXPECT_EQ(stack.Peek(), one);
    EXPECT_EQ(stack.Pop(three), three);
    EXPECT_FALSE(stack.Pop(three));
    EXPECT_EQ(stack.Pop(), one);
    EXPECT_EQ(stack.Pop(), two);
    EXPECT_FALSE(stack.Peek());
}

}  // namespace
}  // namespace game
