/*
 * Checks a hash map that walks in order of arrival, reuses the places of removed entries and
 * notices when it is changed during a walk. The map is compared with std::map over many random
 * steps, then tried with iterators and references that outlast a change and with destructors that
 * cause one. The set tests add the hash of texts and the refusal of repeated keys.
 */
#include <gtest/gtest.h>

#include <random>
#include <set>

#include "core/containers/HashMap.h"
#include "core/containers/HashSet.h"

namespace game {
namespace {

static_assert(std::forward_iterator<HashMap<int, int>::iterator>);
static_assert(std::forward_iterator<HashSet<int>::const_iterator>);

std::string Keys(const HashMap<std::string, int>& map) {
    std::string keys;
    for (const auto& [key, value] : map) keys += key;
    return keys;
}

TEST(HashMap, WalksInOrderOfArrivalAndFillsTheLastGapFirst) {
    HashMap<std::string, int> map{{"a", 1}, {"b", 2}, {"c", 3}, {"d", 4}};
    map.erase("a");
    map.erase("c");
    EXPECT_EQ(Keys(map), "bd");
    // Gaps are left at the places of a and c. The one made last is filled first, so e goes to the
    // place of c, f to that of a, and g to the end.
    map["e"], map["f"], map["g"];
    EXPECT_EQ(Keys(map), "fbedg");
    EXPECT_EQ(Keys(HashMap(map)), "fbedg");
    map.erase("b");
    // Clearing must also forget the gap that b has left, or x and y could land out of order.
    map.clear();
    map["x"], map["y"];
    EXPECT_EQ(Keys(map), "xy");
}

// Compares HashMap with the standard map, with keys that collide and many removals.
TEST(HashMap, HoldsWhatWasPutIntoIt) {
    HashMap<int, std::string> map;
    std::map<int, std::string> expected;
    std::mt19937 random;
    for (int i = 0; i < 20'000; ++i) {
        // Odd steps use keys from 0 to 499, even steps multiples of 1 << 20, which all have the
        // same low 20 bits.
        const int key = static_cast<int>(random() % 500) * (i % 2 ? 1 : 1 << 20);
        if (random() % 2) {
            EXPECT_EQ(map.erase(key), expected.erase(key));
        } else {
            EXPECT_EQ(map.emplace(key, std::to_string(i)).second, expected.emplace(key, std::to_string(i)).second);
        }
    }
    EXPECT_EQ(map.size(), expected.size());
    EXPECT_EQ((std::map<int, std::string>(map.begin(), map.end())), expected);
    for (const auto& [key, value] : expected) EXPECT_EQ(map.at(key), value);
    EXPECT_EQ(erase_if(map, [](const auto& entry) { return entry.first % 2 == 0; }),
              std::erase_if(expected, [](const auto& entry) { return entry.first % 2 == 0; }));
    EXPECT_EQ((std::map<int, std::string>(map.begin(), map.end())), expected);
}

TEST(HashMap, RefusesToWalkOnAfterAChange) {
    struct Case {
        const char* name;
        void (*change)(HashMap<int, int>&);
    };
    const Case cases[] = {
        {"a new entry", [](auto& map) { map[4]; }},
        {"a removed entry", [](auto& map) { map.erase(1); }},
        {"an entry set anew", [](auto& map) { map.insert_or_assign(2, 5); }},
        {"cleared", [](auto& map) { map.clear(); }},
        {"moved away", [](auto& map) { HashMap<int, int> other(std::move(map)); }},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        HashMap<int, int> map{{1, 1}, {2, 2}, {3, 3}};
        auto entry = map.begin();
        c.change(map);
        EXPECT_THROW(++entry, std::logic_error);
    }
    HashMap<int, int> map{{1, 1}};
    auto entry = map.begin();
    map[1] = 2;  // changing a value is allowed
    EXPECT_EQ(++entry, map.end());
}

TEST(HashMap, KeepsReferencesWhileItGrows) {
    HashMap<int, int> map;
    int& first = map[0];
    for (int i = 1; i < 1000; ++i) map[i] = i;
    first = 7;
    EXPECT_EQ(map.at(0), 7);
}

// The destructor of a model object may remove or look up others in the container that held it.
TEST(HashMap, MayBeUsedByEntriesThatEnd) {
    struct Leaver {
        HashMap<int, std::shared_ptr<Leaver>>& map;
        int other;
        ~Leaver() { map.contains(other) ? void(map.erase(other)) : void(map[other + 10]); }
    };
    HashMap<int, std::shared_ptr<Leaver>> map;
    for (int i = 0; i < 3; ++i) map[i] = std::make_shared<Leaver>(map, i + 1);
    // Entry 0 takes 1 with it, 1 takes 2, and 2 finds no 3 and adds 13, so erase must cope with
    // being called again while it runs.
    map.erase(0);
    EXPECT_EQ(map.size(), 1u);
    EXPECT_TRUE(map.contains(13));
    map[20] = std::make_shared<Leaver>(map, 20);
    // The map must look empty before the entry's destructor runs: it then does not find 20 and
    // adds 30, which has to survive the clear.
    map.clear();
    EXPECT_EQ(map.size(), 1u);
    EXPECT_TRUE(map.contains(30));

    for (int i = 0; i < 3; ++i) map[i] = std::make_shared<Leaver>(map, i + 1);
    map.erase(30);
    auto next = map.erase(map.find(0));
    // The end of entry 0 has again removed 1 and 2 and added 13, so the iterator that erase
    // returns is already out of date.
    EXPECT_THROW(++next, std::logic_error);
}

TEST(HashSet, TellsTextsOfAnyLengthApartByEachByteAndNothingAround) {
    const KeyHash<std::string> hash;
    std::set<std::size_t> hashes;
    for (std::size_t size = 0; size < 40; ++size) {
        const std::string text(size, 'a'), longer = "x" + text + "x";
        // The same bytes at another address and between other letters must give the same hash.
        EXPECT_EQ(hash(text), hash(std::string_view(longer).substr(1, size)));
        EXPECT_TRUE(hashes.insert(hash(text)).second) << size;
        for (std::size_t i = 0; i < size; ++i) {
            std::string other = text;
            other[i] = 'b';
            // Together with the plain texts, 820 hashes must all differ: 40 lengths and 780 texts
            // with one b.
            EXPECT_TRUE(hashes.insert(hash(other)).second) << other;
        }
    }
}

TEST(HashSet, HoldsEachKeyOnce) {
    HashSet<std::pair<int, std::string>> set{{1, "a"}, {2, "b"}, {1, "a"}};
    EXPECT_EQ(set.size(), 2u);
    EXPECT_FALSE(set.insert({2, "b"}).second);
    EXPECT_EQ(set.erase({1, "a"}), 1u);
    EXPECT_FALSE(set.contains({1, "a"}));
}

}  // namespace
}  // namespace game
