// Reads, loads and post-loads the data tables as the game does at its start, but one after another. The tables in
// kLarge have 5,000 rows, the others 200. The counters are milliseconds; the label names the tables that take longest.
#include <benchmark/benchmark.h>
#include <malloc.h>

#include <algorithm>
#include <chrono>
#include <filesystem>
#include <map>

#include "core/system/File.h"
#include "data/loading/Loader.h"
#include "data/loading/TableLayout.h"
#include "data/loading/TblSingleton.h"
#include "data/settings/NBuildSettings.h"
#include "engine/Application.h"
#include "engine/Log.h"
#include "tools/TableWriter.h"

namespace game {

// Times how the registered tables are read, loaded and post-loaded, and how much memory loaded
// rows take. PatchedTables writes generated files for all tables into a temporary folder and
// points the global settings at it for as long as it lives. TablesAtStart then walks the tables
// once for each step, hands the contents from reading to loading by table index, and adds up the
// time both by step and by table. MemoryOfTables needs no files: it loads generated text and
// compares the heap before and after.
static constexpr std::string_view kLarge[] = {
    "CLIENT_SOUND_INFO",      "CLIENT_SPRITE_INFO",  "COMMON_BUFF_INFO",    "COMMON_BUILDING_INFO",
    "COMMON_HERO_INFO",       "COMMON_ITEM_INFO",    "COMMON_LAB_INFO",     "COMMON_ITEM_EQUIP_INFO",
    "COMMON_ITEM_CRAFT_INFO", "COMMON_MISSION_INFO", "COMMON_MONSTER_INFO", "COMMON_PACKAGE_INFO",
    "COMMON_PROJECTILE_INFO", "COMMON_REWARDS_INFO",
};

// A patched folder with the files of all tables.
struct PatchedTables {
    const std::filesystem::path folder = std::filesystem::temp_directory_path() / "tables_at_start";
    // Members are initialized before the constructor's body runs, so this and oldUsePatch hold the
    // values from before the change.
    const std::string oldFolder = engine::dataFolder();
    const bool oldUsePatch = NBuildSettings::Instance().usePatch;

    PatchedTables() {
        engine::setDataFolder(folder);
        NBuildSettings::Instance().usePatch = true;
        for (const TableLayout* const layout : AllTables()) {
            // The match is by the layout's name, so an entry of kLarge that fits no layout has no
            // effect.
            const bool isLarge = std::ranges::find(kLarge, layout->name) != std::end(kLarge);
            const std::string text = FillTableText(*layout, isLarge ? 5000 : 200);
            const std::unique_ptr<Table> table = layout->make();
            table->LoadText(text, layout->file);
            WriteFile(folder / (std::string(layout->file) + ".qdt"), text);
            // The text file is written in any case. A table without a binary form is read from it
            // in both modes, as isText decides below.
            if (!layout->hasBinaryForm) continue;
            WriteFile(folder / (std::string(layout->file) + "_b.qfb"), WriteTableBinary(*table));
        }
    }
    // Puts the global folder and setting back before the files go, so that later benchmarks do not
    // look into a removed folder.
    ~PatchedTables() {
        engine::setDataFolder(oldFolder);
        NBuildSettings::Instance().usePatch = oldUsePatch;
        std::filesystem::remove_all(folder);
    }
};

static void TablesAtStart(benchmark::State& state) {
    const PatchedTables files;
    const bool isBinary = state.range(0);
    std::map<std::string, double> steps;
    std::map<std::string_view, double> tables;
    for (auto _ : state) {
        TblRepository::DestroyAll();
        const std::span<const TableLayout* const> all = AllTables();
        // Runs one step over all registered tables. The index in AllTables() also picks the
        // instance in TblRepository and the slot in contents, so unregistered tables are skipped
        // without shifting the others. Fetching the instance is part of the measured time.
        const auto walk = [&](const std::string& step, const auto& work) {
            for (std::size_t number = 0; number < all.size(); ++number) {
                if (!all[number]->isRegistered) continue;
                const auto start = std::chrono::steady_clock::now();
                work(TblRepository::Instance(number), number);
                const double time =
                    std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
                steps[step] += time;
                tables[all[number]->name] += time;
            }
        };
        // Keeps the raw contents between two walks, so that the time for reading stays apart from
        // the time for parsing.
        std::vector<std::string> contents(all.size());
        const auto isText = [&](const Table& table) { return !isBinary || !table.Layout().hasBinaryForm; };
        walk("reading", [&](const Table& table, std::size_t number) {
            const std::string path(table.Layout().file);
            // The result is dereferenced without a check, so the file must exist; PatchedTables
            // wrote it under this name.
            contents[number] =
                *(isText(table) ? Loader::ReadAllText(path + ".qdt") : Loader::ReadAllBytes(path + "_b.qfb"));
        });
        walk("loading", [&](Table& table, std::size_t number) {
            // Taking the string out of the vector frees it as soon as its table is loaded, and
            // within that table's time.
            const std::string content = std::move(contents[number]);
            isText(table) ? table.LoadText(content, "bench") : table.LoadBinary(content, "bench");
        });
        walk("postLoad", [](Table& table, std::size_t) { table.PostLoad(); });
        engine::takeLog();
    }
    for (const auto& [step, time] : steps) state.counters[step] = time / state.iterations();
    std::vector<std::pair<double, std::string_view>> slowest;
    for (const auto& [name, time] : tables) slowest.emplace_back(time / state.iterations(), name);
    // Pairs compare by their first member, the time, so the slowest table comes first.
    std::ranges::sort(slowest, std::greater());
    std::string label;
    // Needs at least five registered tables, as first(5) does not check the length.
    for (const auto& [time, name] : std::span(slowest).first(5))
        label += " " + std::string(name) + "=" + std::to_string(time);
    state.SetLabel(label);
    TblRepository::DestroyAll();
}
BENCHMARK(TablesAtStart)->ArgName("binary")->Arg(false)->Arg(true)->Unit(benchmark::kMillisecond);

// How much memory a row of a loaded table takes on average, with something in every cell.
static void MemoryOfTables(benchmark::State& state) {
    // Large blocks are mapped on their own and missing from uordblks, so hblkhd is added to count
    // them too.
    const auto used = [] {
        const auto heap = ::mallinfo2();
        return heap.uordblks + heap.hblkhd;
    };
    // Holds all tables until the heap is measured the second time; a table freed earlier would not
    // show in the result.
    std::vector<std::unique_ptr<Table>> tables;
    std::size_t rows = 0;
    const std::size_t before = used();
    for (auto _ : state) {
        for (const TableLayout* const layout : AllTables()) {
            tables.push_back(layout->make());
            tables.back()->LoadText(FillTableText(*layout, 5000), "bench");
            for (std::size_t i = 0; i < layout->sections.size(); ++i) rows += tables.back()->All(i).count;
        }
    }
    state.counters["bytes"] = static_cast<double>(used() - before) / rows;
}
// One iteration is enough, since the result is an amount of memory and each further one would keep
// another set of tables.
BENCHMARK(MemoryOfTables)->Iterations(1)->Unit(benchmark::kMillisecond);

}  // namespace game
