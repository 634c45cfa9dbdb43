/*
 * Checks that a priority queue gives 5, 1, 3, 1 back as 1, 1, 3, 5, smallest first and with
 * repeats kept.
 */
#include <gtest/gtest.h>

#include "core/containers/PriorityQueue.h"

namespace game {
namespace {

TEST(PriorityQueue, GivesTheSmallestFirst) {
    PriorityQueue<int> queue;
    for (const int item : {5, 1, 3, 1}) queue.Enqueue(item);
    std::vector<int> order;
    while (queue.Count()) order.push_back(queue.Dequeue());
    EXPECT_EQ(order, (std::vector{1, 1, 3, 5}));
}

}  // namespace
}  // namespace game
