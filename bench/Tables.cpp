// Loading a data table of 20,000 building levels from text and binary files, against a plain loop that reads the same
// columns into standard containers.
#include <benchmark/benchmark.h>

#include <boost/unordered/unordered_flat_map.hpp>
#include <charconv>
#include <thread>

#include "core/EnumNames.h"
#include "core/containers/HashTable.h"
#include "core/time/Time.h"
#include "data/loading/TableLayout.h"
#include "data/loading/ThreadJobManager.h"
#include "data/tables/COMMON_BUILDING_INFO.h"
#include "tools/TableWriter.h"

namespace game {

// Times the loading of one generated table and the lookup of its rows. Text() makes the input
// once, and the benchmarks use it directly or through a table loaded from it. Loading is measured
// from text, on eight threads, from binary and through ByHand(), which cuts the same text into
// standard containers. The last two benchmarks find rows by three keys, in the table itself and in
// a flat hash map filled from it.
static constexpr int kKinds = 200, kLevels = 100;

// The text is a function-local static: the first call builds it, and the language makes other
// threads wait until it is done. That lets the jobs on eight threads share it without a lock.
static const std::string& Text() {
    static const std::string text = [] {
        std::string made =
            "[CONST]\n[FIELDNAMES]"
            "\nKIND\tLevel\tSubLevel\tMEMO\tRequirements\tConsumptions\tProperties\tFood\tOil\tIron\t"
            "Dollar\tTimeUpgrade\tFixedPoint\tBattlePower\tProducts\n[TABLE]\n";
        for (int kind = 1; kind <= kKinds; ++kind) {
            for (int level = 1; level <= kLevels; ++level) {
                const std::string number = std::to_string(level);
                // Numbers grow by appending digits to the level. Level 5 gives 500 of Item.76's
                // neighbour Item.75, Food 5000 and TimeUpgrade 560. Properties stays empty, so
                // that an empty cell is read as well.
                made += std::to_string(kind) + "\t" + number + "\t0\tmemo\t(Building.1001:" + number +
                        ")(Lab.20:1)\t(Item.75:" + number + "00)(Item.76:50)(Item.77:1)\t\t" + number +
                        "000\t2000\t3000\t4000\t" + number + "60\t7\t8\t(Resource.3:5)\n";
            }
        }
        // The other sections get a field line but no rows. The bracket that opens the first of
        // them also ends the loop in ByHand().
        for (const TableSection& section : COMMON_BUILDING_INFO().Layout().sections) {
            if (section.name != "TABLE") made += "[FIELDNAMES]\nKIND\n[" + std::string(section.name) + "]\n";
        }
        return made;
    }();
    return text;
}

static void TableFromText(benchmark::State& state) {
    for (auto _ : state) {
        COMMON_BUILDING_INFO table;
        // The count catches a load that reports success but loses rows: 200 kinds by 100 levels
        // must give 20,000.
        if (!table.LoadText(Text(), "bench") || table.GetTABLE().size() != kKinds * kLevels)
            state.SkipWithError("rows");
    }
}
BENCHMARK(TableFromText)->Unit(benchmark::kMillisecond);

// Enough tables to keep the threads busy: it takes a while until each new thread has a core.
static void SixtyFourTablesFromTextOnEightThreads(benchmark::State& state) {
    for (auto _ : state) {
        // Made inside the loop, so starting and ending the threads is part of the measured time.
        ThreadJobManager jobs(8);
        for (int i = 0; i < 64; ++i) jobs.Queueing([] { COMMON_BUILDING_INFO().LoadText(Text(), "bench"); });
        while (!jobs.IsDone()) std::this_thread::sleep_for(1ms);
    }
}
// Real time is needed because the work runs on other threads, whose processor time the measuring
// thread does not show.
BENCHMARK(SixtyFourTablesFromTextOnEightThreads)->Unit(benchmark::kMillisecond)->UseRealTime();

static void TableFromBinary(benchmark::State& state) {
    COMMON_BUILDING_INFO table;
    table.LoadText(Text(), "bench");
    const std::string binary = WriteTableBinary(table);
    for (auto _ : state) {
        if (!table.LoadBinary(binary, "bench")) state.SkipWithError("no table");
        // Freeing counts as well, just as the destructor of the table does in TableFromText.
        table.Free();
    }
}
BENCHMARK(TableFromBinary)->Unit(benchmark::kMillisecond);

// By hand

struct PlainRow {
    std::int64_t kind, level, subLevel, food, oil, iron, dollar, time, fixedPoint, power;
    std::string memo;
    std::vector<ObjID> requirements, consumptions, properties, products;
};

// Cuts at each single separator and keeps empty parts, so "(a)(b)" cut at "()" gives "", "a", "",
// "b" and "". An empty text gives one empty part, so the result has at least one element. The
// parts are views and must not outlive the text.
static std::vector<std::string_view> Cut(std::string_view text, std::string_view separators) {
    std::vector<std::string_view> parts;
    while (true) {
        const std::size_t end = text.find_first_of(separators);
        parts.push_back(text.substr(0, end));
        if (end == text.npos) return parts;
        text.remove_prefix(end + 1);
    }
}
// Reads up to the first character that is no digit. An empty, unreadable or too large number
// leaves 0.
static std::int64_t Number(std::string_view text) {
    std::int64_t number = 0;
    std::from_chars(text.data(), text.data() + text.size(), number);
    return number;
}
// "(Lab.20:1)" yields the group "Lab.20:1" and then the parts "Lab", "20" and "1". A group needs
// both separators, since three parts are read without a check; an unknown category becomes the
// default one.
static std::vector<ObjID> Ids(std::string_view text) {
    std::vector<ObjID> ids;
    for (const std::string_view group : Cut(text, "()")) {
        if (group.empty()) continue;
        const auto parts = Cut(group, ".:");
        ids.emplace_back(ParseEnum<EnumCategory>(parts[0]).value_or(EnumCategory()), Number(parts[1]),
                         Number(parts[2]));
    }
    return ids;
}

using PlainTable =
    std::unordered_map<std::int64_t, std::unordered_map<std::int64_t, std::unordered_map<std::int64_t, PlainRow>>>;

static PlainTable ByHand() {
    PlainTable table;
    // Skips the 8 characters of "[TABLE]" and its line break, to stand on the first row.
    std::size_t rows = Text().find("[TABLE]\n") + 8;
    while (rows < Text().size() && Text()[rows] != '[') {
        const std::size_t end = Text().find('\n', rows);
        const auto cells = Cut(std::string_view(Text()).substr(rows, end - rows), "\t");
        rows = end + 1;
        // The numeric cells come first because PlainRow declares them first, so the indexes jump
        // over cells 3 to 6, the memo and the id lists.
        PlainRow row{Number(cells[0]),      Number(cells[1]),  Number(cells[2]),  Number(cells[7]),  Number(cells[8]),
                     Number(cells[9]),      Number(cells[10]), Number(cells[11]), Number(cells[12]), Number(cells[13]),
                     std::string(cells[3]), Ids(cells[4]),     Ids(cells[5]),     Ids(cells[6]),     Ids(cells[14])};
        // Moving a row merely copies its integers, so subLevel can still serve as the key.
        table[row.kind][row.level].emplace(row.subLevel, std::move(row));
    }
    return table;
}

static void TableFromTextByHand(benchmark::State& state) {
    for (auto _ : state) {
        if (ByHand().size() != kKinds) state.SkipWithError("rows");
    }
}
BENCHMARK(TableFromTextByHand)->Unit(benchmark::kMillisecond);

// Lookups

static void RowByThreeKeys(benchmark::State& state) {
    COMMON_BUILDING_INFO table;
    table.LoadText(Text(), "bench");
    int i = 0;
    for (auto _ : state) {
        // 7919 shares no factor with 20,000, so the walk is scattered yet meets every row once
        // before it repeats. The first i, 7919, asks for kind 80 and level 20.
        i = (i + 7919) % (kKinds * kLevels);
        benchmark::DoNotOptimize(table.GetTABLE(i / kLevels + 1, i % kLevels + 1, 0)->Food);
    }
}
BENCHMARK(RowByThreeKeys);

static void RowByThreeKeysInAFlatMap(benchmark::State& state) {
    COMMON_BUILDING_INFO table;
    table.LoadText(Text(), "bench");
    using Key = std::tuple<std::int64_t, std::int64_t, std::int64_t>;
    boost::unordered_flat_map<Key, COMMON_BUILDING_INFO::tagTABLE, KeyHash<Key>> rows;
    for (const auto& row : table.GetTABLE()) rows.emplace(Key(row.KIND, row.Level, row.SubLevel), row);
    int i = 0;
    for (auto _ : state) {
        // The same walk as in RowByThreeKeys, so both ask for the same rows in the same order.
        i = (i + 7919) % (kKinds * kLevels);
        benchmark::DoNotOptimize(rows.find(Key(i / kLevels + 1, i % kLevels + 1, 0))->second.Food);
    }
}
BENCHMARK(RowByThreeKeysInAFlatMap);

}  // namespace game
