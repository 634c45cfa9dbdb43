/*
 * Checks containers whose values are found by key or place and also by a KEYIter, a handle given
 * out on insertion. The fixture starts with c and a under x and b under y, and its tests follow
 * these handles through changing, removing, sorting, copying and moving. A handle stays with its
 * value when the order changes, and is no longer accepted once the value is removed.
 * IterDictionary allows one value for a key, IterList has no keys, and Deque is used without
 * handles.
 */
#include <gtest/gtest.h>

#include "core/containers/Deque.h"
#include "core/containers/IterDictionary.h"
#include "core/containers/IterList.h"
#include "core/containers/IterMultiValueDictionary.h"

namespace game {
namespace {

template <class Values>
std::string Text(const Values& values) {
    std::string text;
    for (const std::string& value : values) text += value;
    return text;
}

struct IterMultiValue : testing::Test {
    IterMultiValueDictionary<std::string, std::string> dictionary;
    // Members are initialized in this order, so c arrives before a under x, which gives the
    // sorting test something to change.
    KEYIter c = dictionary.Insert("x", "c"), a = dictionary.Insert("x", "a"), b = dictionary.Insert("y", "b");
};

TEST_F(IterMultiValue, FindsValuesByKeyAndByHandle) {
    EXPECT_EQ(Text(dictionary.GetValues("x")), "ca");
    EXPECT_EQ(Text(dictionary.GetValues("z")), "");
    EXPECT_EQ(dictionary.GetValue(a), "a");
    EXPECT_EQ(dictionary.SeekKey(b), "y");
    EXPECT_EQ(dictionary.at("x", 1), "a");
    EXPECT_THROW(dictionary.at("x", 2), std::out_of_range);
    EXPECT_EQ(dictionary.FindFirst("x"), c);
    EXPECT_EQ(dictionary.FindLast("x"), a);
    EXPECT_EQ(dictionary.Find("x", 2), KEYIter::INVALID);
    EXPECT_EQ(dictionary.Find("x", -1), KEYIter::INVALID);
    EXPECT_EQ(dictionary.Find([](const auto&, const auto& value) { return value == "b"; }), b);
    // The value b lies under y, and a search within x does not see it.
    EXPECT_EQ(dictionary.Find("x", [](const auto&, const auto& value) { return value == "b"; }), KEYIter::INVALID);
    EXPECT_TRUE(dictionary.SetValue(a, "A"));
    EXPECT_EQ(dictionary.TryGetLastValue("x"), "A");
    EXPECT_EQ(dictionary.TryGetFirstValue("z"), "");
}

TEST_F(IterMultiValue, LeavesTheOthersWhenOneGoes) {
    EXPECT_EQ(dictionary.Pop(c), std::pair(std::string("x"), std::string("c")));
    // A handle that is gone and INVALID are both answered with false, without a throw.
    EXPECT_FALSE(dictionary.Contains(c) || dictionary.Delete(c) || dictionary.Delete(KEYIter::INVALID));
    EXPECT_EQ(dictionary.Insert("x", "d"), dictionary.FindLast("x"));
    EXPECT_EQ(Text(dictionary.GetValues("x")), "ad");
    EXPECT_TRUE(dictionary.Delete(b));
    // b was the only value of y, so that key has gone with it.
    EXPECT_EQ(dictionary.KeyCount(), 1);
    EXPECT_TRUE(dictionary.DeleteRange("x"));
    EXPECT_FALSE(dictionary.DeleteRange("x"));
    EXPECT_TRUE(dictionary.Empty());
}

TEST_F(IterMultiValue, SortsEachKeyByItself) {
    dictionary.SortAll(std::less<>());
    EXPECT_EQ(Text(dictionary.GetValues("x")), "ac");
    EXPECT_EQ(dictionary.GetValue(c), "c");
    const auto iters = dictionary.GetIterIDs();
    EXPECT_EQ(std::vector<KEYIter>(iters.begin(), iters.end()), (std::vector{a, c, b}));
    std::string stored;
    for (const auto& cell : dictionary.Iterator()) stored += cell.Value;
    // Sorting changes the order in which handles are listed under a key, while the cells
    // themselves stay in order of arrival.
    EXPECT_EQ(stored, "cab");
}

TEST_F(IterMultiValue, CopiesUnderNewHandles) {
    auto copy = dictionary;
    EXPECT_EQ(copy.Count(), 3);
    // The copy gives its values new handles, so the old ones mean nothing in it; the move below
    // keeps them.
    EXPECT_FALSE(copy.Contains(a) || copy.Contains(b) || copy.Contains(c));
    const auto moved = std::move(dictionary);
    EXPECT_EQ(moved.FindFirst("x"), c);
    copy.Clear();
    EXPECT_EQ(Text(moved.GetValues("x")), "ca");
}

TEST_F(IterMultiValue, RefusesToWalkOnAfterAChange) {
    const auto leaving = [&] {
        // y has a single value, but the step after its removal throws instead of ending the loop
        // quietly.
        for (const auto& cell : dictionary.GetIterator("y")) dictionary.Delete(cell);
    };
    EXPECT_THROW(leaving(), std::logic_error);
    const auto joining = [&] {
        for (const auto& [key, value] : dictionary) dictionary.Insert(key + value, value);
    };
    EXPECT_THROW(joining(), std::logic_error);
}

TEST(IterDictionary, HoldsOneValueForAKey) {
    IterDictionary<int, std::string> dictionary;
    const KEYIter iter = dictionary.Insert(1, "a");
    EXPECT_THROW(dictionary.Insert(1, "b"), std::logic_error);
    EXPECT_EQ(dictionary.Count(), 1);
    dictionary.at(1) = "c";
    EXPECT_EQ(dictionary.TryGetValue(1), "c");
    EXPECT_EQ(dictionary.Find(1), iter);
    EXPECT_THROW(dictionary.at(2), std::out_of_range);
    std::map<int, std::string> target{{1, "kept"}};
    dictionary.Insert(2, "d");
    dictionary.Export(target);
    // Export leaves a key that the target already has: 1 stays "kept", though the dictionary holds
    // "c" for it.
    EXPECT_EQ(target, (std::map<int, std::string>{{1, "kept"}, {2, "d"}}));
    EXPECT_TRUE(dictionary.Delete(iter));
    EXPECT_EQ(dictionary.Find(1), KEYIter::INVALID);
}

TEST(IterList, KeepsHandlesWhenValuesChangePlaces) {
    IterList<std::string> list;
    const std::vector<KEYIter> iters = list.InsertRange(std::vector<std::string>{"b", "c", "a"});
    list.Sort(std::less<>());
    EXPECT_EQ(Text(list), "abc");
    EXPECT_EQ(list.at(2), "c");
    EXPECT_THROW(list.at(3), std::out_of_range);
    EXPECT_EQ(list.GetValue(iters[0]), "b");
    const auto notC = [](const std::string& value) { return value != "c"; };
    EXPECT_EQ(list.Find(notC), iters[2]);
    // Find goes by the sorted order and meets a first; FindFast meets b, the first that was
    // inserted.
    EXPECT_EQ(list.FindFast(notC), iters[0]);
    // The repeated handle and INVALID are skipped and not counted.
    EXPECT_EQ(list.DeleteRange(std::vector{iters[0], KEYIter::INVALID, iters[0]}), 1);
    std::vector<std::string> exported{"z"};
    list.Export(exported);
    EXPECT_EQ(Text(exported), "zac");
}

TEST(Deque, GivesAndTakesAtBothEnds) {
    Deque<int> queue(std::vector{1, 2});
    queue.PushFront(0);
    EXPECT_EQ(queue.ToArray(), (std::vector{0, 1, 2}));
    // The three pops empty the queue, and the sum of 0, 1 and 2 is 3 in whatever order they are
    // evaluated.
    EXPECT_EQ(queue.PopBack() + queue.PopFront() + queue.PopBack(), 3);
    EXPECT_THROW(queue.PopFront(), std::out_of_range);
    EXPECT_THROW(queue.PeekBack(), std::out_of_range);
    EXPECT_EQ(queue.Count(), 0);
}

}  // namespace
}  // namespace game
