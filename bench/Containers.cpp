// Our containers against those that we could have taken from Boost or the standard library. Compare the two lines of a
// pair: their ratio holds on any machine.
#include <benchmark/benchmark.h>

#include <boost/multi_index/hashed_index.hpp>
#include <boost/multi_index/member.hpp>
#include <boost/multi_index_container.hpp>
#include <boost/unordered/unordered_flat_map.hpp>
#include <map>
#include <memory>
#include <random>

#include "core/ObjID.h"
#include "core/containers/HashMap.h"
#include "core/containers/IterMultiValueDictionary.h"
#include "core/containers/MultiValueDictionary.h"

namespace game {
namespace {

constexpr int kObjects = 5000;

// The last part, 7,000,000 + i, makes each id different, while the middle part repeats after 100.
// The default seed gives the same order at each call, so both containers of a pair are filled
// alike.
std::vector<ObjID> Ids() {
    std::vector<ObjID> ids;
    for (std::uint64_t i = 0; i < kObjects; ++i) ids.emplace_back(EnumCategory::Hero, i % 100, 7'000'000 + i);
    std::shuffle(ids.begin(), ids.end(), std::mt19937());
    return ids;
}

// A key for each object, in random order. The number behind a benchmark's name says how many different keys there are.
std::vector<int> Keys(const benchmark::State& state) {
    // With 50 keys each one occurs 100 times, with 500 keys 10 times. The fixed seed deals them
    // out in the same order to both containers of a pair.
    std::vector<int> keys;
    for (int i = 0; i < kObjects; ++i) keys.push_back(i % static_cast<int>(state.range(0)));
    std::shuffle(keys.begin(), keys.end(), std::mt19937());
    return keys;
}

// Fills either kind of map through the same calls, so a pair differs in nothing but the container.
// Each object is an allocation of its own, as the map holds only a pointer to it.
template <class Map>
Map Objects() {
    Map map;
    for (const ObjID& id : Ids()) map.emplace(id, std::make_shared<int>(1));
    return map;
}
using OurObjects = HashMap<ObjID, std::shared_ptr<int>>;
using FlatObjects = boost::unordered_flat_map<ObjID, std::shared_ptr<int>, std::hash<ObjID>>;

template <class Map>
void LookUp(benchmark::State& state) {
    const Map map = Objects<Map>();
    std::vector<ObjID> ids = Ids();
    // Another seed than in Ids(), so that the lookups don't follow the order of insertion, in
    // which neighbours in memory would help.
    std::shuffle(ids.begin(), ids.end(), std::mt19937(1));
    for (auto _ : state) {
        // The result of find is used without a check, which holds because the same ids were
        // inserted. DoNotOptimize keeps the compiler from dropping a lookup whose result nobody
        // reads.
        for (const ObjID& id : ids) benchmark::DoNotOptimize(map.find(id)->second.get());
    }
}
BENCHMARK(LookUp<OurObjects>);
BENCHMARK(LookUp<FlatObjects>);

template <class Map>
void Walk(benchmark::State& state) {
    const Map map = Objects<Map>();
    for (auto _ : state) {
        // Only the pointer is taken, not the number behind it, so the time is that of stepping
        // through the map's own memory.
        for (const auto& [id, object] : map) benchmark::DoNotOptimize(object.get());
    }
}
BENCHMARK(Walk<OurObjects>);
BENCHMARK(Walk<FlatObjects>);

void ValuesOfAKey_Ours(benchmark::State& state) {
    const std::vector<int> keys = Keys(state);
    MultiValueDictionary<int, ObjID> dictionary;
    // Keys() and Ids() both have kObjects entries, so keys[i++] stays in range and every id gets
    // one key.
    for (int i = 0; const ObjID& id : Ids()) dictionary.Add(keys[i++], id);
    for (auto _ : state) {
        // The keys are 0 up to the argument, and each exists. An iteration visits all 5,000 values
        // in either run, as 50 lookups of 100 values or as 500 lookups of 10, so the difference
        // between the runs comes from starting a lookup.
        for (int key = 0; key < state.range(0); ++key) {
            for (const ObjID& id : dictionary.GetValues(key)) benchmark::DoNotOptimize(id.DatabaseID());
        }
    }
}
BENCHMARK(ValuesOfAKey_Ours)->Arg(50)->Arg(500);

void ValuesOfAKey_StdMultimap(benchmark::State& state) {
    const std::vector<int> keys = Keys(state);
    std::multimap<int, ObjID> map;
    for (int i = 0; const ObjID& id : Ids()) map.emplace(keys[i++], id);
    for (auto _ : state) {
        for (int key = 0; key < state.range(0); ++key) {
            // One search in the tree finds both ends. The walk between them then follows the nodes
            // of the tree, each of which was allocated separately.
            const auto [first, last] = map.equal_range(key);
            for (auto entry = first; entry != last; ++entry) benchmark::DoNotOptimize(entry->second.DatabaseID());
        }
    }
}
BENCHMARK(ValuesOfAKey_StdMultimap)->Arg(50)->Arg(500);

using Handled = IterMultiValueDictionary<int, std::shared_ptr<int>>;

// The Boost counterpart of a dictionary with handles: `iter` is the unique number by which an
// entry is erased, `key` is what several entries can share. Each of the two gets a hashed index
// below.
struct Entry {
    std::uint32_t iter;
    int key;
    std::shared_ptr<int> value;
};
namespace mi = boost::multi_index;
using Indexed =
    mi::multi_index_container<Entry, mi::indexed_by<mi::hashed_unique<mi::member<Entry, std::uint32_t, &Entry::iter>>,
                                                    mi::hashed_non_unique<mi::member<Entry, int, &Entry::key>>>>;

void HandledValuesOfAKey_Ours(benchmark::State& state) {
    const std::vector<int> keys = Keys(state);
    Handled dictionary;
    // The handles that Insert returns are dropped, since nothing is deleted in this benchmark.
    for (int i = 0; i < kObjects; ++i) dictionary.Insert(keys[i], std::make_shared<int>(1));
    for (auto _ : state) {
        for (int key = 0; key < state.range(0); ++key) {
            for (const auto& value : dictionary.GetValues(key)) benchmark::DoNotOptimize(value.get());
        }
    }
}
BENCHMARK(HandledValuesOfAKey_Ours)->Arg(50)->Arg(500);

void HandledValuesOfAKey_MultiIndex(benchmark::State& state) {
    const std::vector<int> keys = Keys(state);
    Indexed entries;
    // Numbers start at 1, as in InsertAndDelete_MultiIndex. They have to differ, because the
    // unique index refuses an entry whose number is already there.
    for (std::uint32_t i = 0; i < kObjects; ++i) entries.insert({i + 1, keys[i], std::make_shared<int>(1)});
    for (auto _ : state) {
        for (int key = 0; key < state.range(0); ++key) {
            // Index 1 is the one by key; index 0 is by number. A non-unique hashed index keeps
            // entries with equal keys next to each other, so the range can be walked directly.
            const auto [first, last] = entries.get<1>().equal_range(key);
            for (auto entry = first; entry != last; ++entry) benchmark::DoNotOptimize(entry->value.get());
        }
    }
}
BENCHMARK(HandledValuesOfAKey_MultiIndex)->Arg(50)->Arg(500);

void InsertAndDelete_Ours(benchmark::State& state) {
    const std::vector<int> keys = Keys(state);
    // One value shared by all entries, so that the loop measures the containers and not the
    // allocation of values.
    const auto value = std::make_shared<int>(1);
    std::vector<KEYIter> iters(kObjects);
    Handled dictionary;
    for (auto _ : state) {
        for (int i = 0; i < kObjects; ++i) {
            // The old entry has to go first, because the next line overwrites its handle. In the
            // first pass the handles are still default ones; from the second on, each step
            // replaces one entry and the dictionary stays at about 5,000.
            dictionary.Delete(iters[i]);
            iters[i] = dictionary.Insert(keys[i], value);
        }
    }
}
BENCHMARK(InsertAndDelete_Ours)->Arg(50)->Arg(500);

void InsertAndDelete_MultiIndex(benchmark::State& state) {
    const std::vector<int> keys = Keys(state);
    const auto value = std::make_shared<int>(1);
    std::vector<std::uint32_t> iters(kObjects);
    Indexed entries;
    std::uint32_t last = 0;
    for (auto _ : state) {
        for (int i = 0; i < kObjects; ++i) {
            // In the first pass iters[i] is 0, which no entry has because ++last starts at 1, so
            // nothing is erased. Later it is the number given in the pass before.
            entries.erase(iters[i]);
            // The new number is stored for the next pass and put into the entry in one expression.
            // Taking a fresh one each time keeps the unique index from refusing the entry.
            entries.insert({iters[i] = ++last, keys[i], value});
        }
    }
}
BENCHMARK(InsertAndDelete_MultiIndex)->Arg(50)->Arg(500);

}  // namespace
}  // namespace game
