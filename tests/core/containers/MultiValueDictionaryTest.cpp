/*
 * Checks dictionaries that keep a container of values, here called a bucket, for a key. The typed
 * tests run the same steps on lists, sets and their sorted forms, with values that come out alike
 * in all four; later tests cover repeats, order and popping. A key goes when its last value is
 * removed through the dictionary, but stays when its bucket is emptied from outside.
 * MultiDictionary instead finds a single value by two or three keys together.
 */
#include <gtest/gtest.h>

#include "core/containers/MultiDictionary.h"
#include "core/containers/MultiValueDictionary.h"
#include "core/containers/MultiValueSetDictionary.h"
#include "core/containers/MultiValueSortedDictionary.h"
#include "core/containers/MultiValueSortedSetDictionary.h"

namespace game {
namespace {

using Lists = MultiValueDictionary<std::string, int>;
using Sets = MultiValueSetDictionary<std::string, int>;
using SortedLists = MultiValueSortedDictionary<std::string, int>;
using SortedSets = MultiValueSortedSetDictionary<std::string, int>;

template <class Dictionary>
std::string Text(const Dictionary& dictionary) {
    std::string text;
    for (const auto& [key, value] : dictionary.Repository()) text += key + std::to_string(value) + ' ';
    return text;
}

bool Odd(int value) {
    return value % 2 != 0;
}

template <class Dictionary>
struct MultiValue : testing::Test {};
using Dictionaries = testing::Types<Lists, Sets, SortedLists, SortedSets>;
TYPED_TEST_SUITE(MultiValue, Dictionaries);

TYPED_TEST(MultiValue, KeepsAKeyWhileItHasValues) {
    TypeParam dictionary;
    dictionary.Add("a", 1);
    dictionary.AddRange("a", {2, 3});
    dictionary.AddRange("b", {5, 7});
    // An empty range still makes the key c, with no values.
    dictionary.AddRange("c", {});
    EXPECT_EQ(Text(dictionary), "a1 a2 a3 b5 b7 ");
    EXPECT_EQ(dictionary.ValueCount(), 5);
    EXPECT_EQ(dictionary.GetValuesCount("a"), 3);
    EXPECT_EQ(dictionary.FindValue("a", Odd), 1);
    EXPECT_EQ(dictionary.FindValue("z", Odd), 0);
    EXPECT_TRUE(dictionary.ContainsValue("b", 7) && dictionary.ContainsValue(7));
    EXPECT_FALSE(dictionary.ContainsValue("a", 7) || dictionary.ContainsValue(8));

    EXPECT_TRUE(dictionary.contains("c"));
    // There is nothing to remove, hence false, but the empty bucket is noticed and its key
    // dropped.
    EXPECT_FALSE(dictionary.Remove("c", 1));
    EXPECT_FALSE(dictionary.contains("c"));
    EXPECT_TRUE(dictionary.Remove("a", 1));
    EXPECT_FALSE(dictionary.Remove("a", 1));
    // These are 3 in a, and 5 and 7 in b; b is left empty and goes, so only a with 2 remains.
    EXPECT_EQ(dictionary.RemoveAll(Odd), 3);
    EXPECT_EQ(dictionary.size(), 1u);
    EXPECT_EQ(dictionary.RemoveAll("a", [](int) { return true; }), 1);
    EXPECT_TRUE(dictionary.empty());
    EXPECT_TRUE(dictionary.GetValues("a").empty());
}

TYPED_TEST(MultiValue, SharesBucketsOnlyWhereAsked) {
    TypeParam dictionary;
    dictionary.Add("a", 1);
    TypeParam copy = dictionary;
    copy.Merge(dictionary);
    // Neither copying nor merging may share the bucket, or clearing it here would empty the copy
    // too.
    dictionary.GetValueContainer("a")->clear();
    EXPECT_TRUE(copy.ContainsValue("a", 1));
    EXPECT_TRUE(dictionary.contains("a"));
    EXPECT_FALSE(dictionary.GetValueContainer("z"));
    // With true, a missing key yields an empty container instead of null, yet the key is not
    // added.
    EXPECT_TRUE(dictionary.GetValueContainer("z", true)->empty());
    EXPECT_FALSE(dictionary.contains("z"));
}

TYPED_TEST(MultiValue, RefusesToWalkOnAfterAChange) {
    TypeParam dictionary;
    dictionary.AddRange("a", {1, 2});
    dictionary.Add("b", 3);
    const auto removing = [&] {
        // Remove gets copies of key and value, because references into the entry could die with it
        // during the call.
        for (const auto& [key, value] : dictionary.Repository()) dictionary.Remove(std::string(key), int(value));
    };
    EXPECT_THROW(removing(), std::logic_error);
    const auto values = dictionary.GetValues("a");
    auto value = values.begin();
    dictionary.RemoveAll([](int) { return true; });
    EXPECT_THROW(++value, std::logic_error);
    EXPECT_TRUE(values.empty());  // it refers to the list that the key had
}

// The predicate throws when it dereferences an empty Ptr. The other values must stay.
TEST(MultiValueDictionary, LosesNothingWhenAPredicateThrows) {
    MultiValueDictionary<int, std::shared_ptr<int>> dictionary;
    dictionary.AddRange(1, {std::make_shared<int>(1), std::make_shared<int>(2), nullptr});
    EXPECT_THROW(dictionary.RemoveAll([](const auto& value) { return value ? *value == 1 : throw 1; }), int);
    // The 1 matches the predicate and still stays: a throw leaves even the matches in place.
    EXPECT_EQ(*dictionary.GetValueContainer(1)->at(0), 1);
    EXPECT_EQ(*dictionary.GetValueContainer(1)->at(1), 2);
}

TEST(MultiValueDictionary, KeepsOrderAndRepeats) {
    Lists lists;
    lists.AddRange("a", {3, 1, 3});
    // The source is the very list that grows, so its values must not be read from memory that the
    // growth has given up.
    lists.AddRange("a", lists.GetValues("a"));
    EXPECT_EQ(Text(lists), "a3 a1 a3 a3 a1 a3 ");
    lists.Remove("a", 3);
    EXPECT_EQ(Text(lists), "a1 a3 a3 a1 a3 ");
    // The cast picks the constructor that shares the buckets; a plain copy of Lists would get its
    // own.
    Lists sharing(static_cast<const HashMap<std::string, std::shared_ptr<std::vector<int>>>&>(lists));
    sharing.Add("a", 8);
    EXPECT_TRUE(lists.ContainsValue("a", 8));
}

TEST(MultiValueSetDictionary, TellsWhetherAValueIsNew) {
    Sets sets;
    EXPECT_TRUE(sets.Add("a", 1));
    EXPECT_FALSE(sets.Add("a", 1));
    sets.Merge(sets);
    EXPECT_EQ(sets.ValueCount(), 1);
}

TEST(MultiValueSortedSetDictionary, FollowsItsOrder) {
    MultiValueSortedSetDictionary<std::string, int, std::greater<>> sets;
    sets.AddRange("a", {3, 1, 2, 3});
    EXPECT_EQ(Text(sets), "a3 a2 a1 ");
}

TEST(MultiValueSortedDictionary, PopsTheFirstValueOfTheSmallestKeyThatHasOne) {
    MultiValueSortedDictionary<int, char> lists;
    lists.AddRange(20, {'c'});
    lists.AddRange(10, {'a', 'b', 'a'});
    lists.Add(5, 'x');
    lists.GetValueContainer(5)->clear();
    std::string popped;
    while (lists.ValueCount() > 0) popped += lists.PopFirstValue();
    EXPECT_EQ(popped, "abac");
    // Keys 10 and 20 went with their last values. Key 5, emptied from outside, was passed over by
    // the pops and is still there.
    EXPECT_EQ(lists.size(), 1u);
    // With no value left, the result is a default one, a char of 0.
    EXPECT_EQ(lists.PopFirstValue(), 0);
}

TEST(MultiDictionary, FindsAValueByAllItsKeys) {
    MultiDictionary<int, std::string, int> two;
    two.Add("a", 1, 5);
    two.Add("a", 1, 6);
    two["a"][2] = 7;
    // This makes b without inner keys, so it counts for size but not for ContainsKey.
    two["b"];
    EXPECT_EQ(two.at("a", 1), 6);
    EXPECT_TRUE(two.ContainsKey("a", 2));
    EXPECT_FALSE(two.ContainsKey("b", 1) || two.ContainsKey("c", 1));
    EXPECT_EQ(two.size(), 2u);
    EXPECT_THROW(two.at("a", 3), std::out_of_range);
    EXPECT_THROW(two.at("c", 1), std::out_of_range);
    int sum = 0;
    for (const int value : two.Values()) sum += value;
    EXPECT_EQ(sum, 13);

    MultiDictionary<int, std::string, std::string, int> three;
    three.Add("object", "material", 3, 9);
    EXPECT_EQ(three.at("object", "material", 3), 9);
    EXPECT_EQ(three.at("other", "material", 3), 0);
    EXPECT_THROW(three.at("object", "other", 3), std::out_of_range);
}

}  // namespace
}  // namespace game
