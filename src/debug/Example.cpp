/*
 * Runs one of four demonstrations, chosen by the first word of a console line: reading a built-in
 * text, timing how long a file takes to load, running the patcher, and listing a patch. Run splits
 * the line and passes the other words on as arguments. The reading, timing and listing ones report
 * through the given printer, and stop with the reason at the first thing that fails.
 */
#include "debug/Example.h"

#include <algorithm>

#include "core/text/Format.h"
#include "core/text/Number.h"
#include "core/text/Text.h"
#include "data/settings/NDataReader.h"
#include "engine/Clock.h"
#include "platform/patch/FinalPatchList.h"
#include "platform/patch/Launcher.h"
#include "platform/patch/LauncherHandler.h"

namespace game {

// Tabs separate the columns of a row, and LoadText counts them from 0. It prints the first row as
// "1: 500 Food".
std::string Example::MakeText() {
    return "[KeyTypes]\nname = sample\ncount = 3\nrate = 1.5\n"
           "[Table]\n1\tFood\t500\n2\tOil\t250\n3\tIron\t125\n";
}

void Example::LoadText(const Printer& print) {
    NDataReader reader;
    if (const auto read = reader.LoadFrom(MakeText()); !read) return print(read.Why());
    for (const NDataRow& row : reader["Table"]) {
        print(*Format("{0}: {1} {2}", row.GetColumn(0), row.GetColumn<int>(2).value_or(0), row.GetColumn(1)));
    }
}

void Example::TimeLoading(const std::string& file, int count, const Printer& print) {
    double longest = 0, shortest = 0, all = 0;
    for (int i = 0; i < count; ++i) {
        const engine::Stopwatch watch;
        // A new reader for each pass, so that none starts with rows from the pass before. Creating
        // it is part of the measured time.
        NDataReader reader;
        if (const auto read = reader.LoadFromFile(file); !read) return print(read.Why());
        const double seconds = watch.seconds();
        longest = std::max(longest, seconds);
        // The first pass sets the value; the initial 0 would otherwise stay the shortest time for
        // good.
        shortest = i == 0 ? seconds : std::min(shortest, seconds);
        all += seconds;
    }
    // With a count of 0 the average is printed as 0, since dividing 0 by 0 would give NaN.
    print(*Format("{0} times: longest {1:F4} s, shortest {2:F4} s, average {3:F4} s", count, longest, shortest,
                  count > 0 ? all / count : 0));
}

void Example::PatchOnce(std::string folder, std::string url) {
    auto& handler = QPatch::LauncherHandler::CreateInstance<QPatch::LauncherHandler>();
    QPatch::Launcher::Instance().PatchOnce(std::move(folder), std::move(url), handler);
}

void Example::ListPatch(const std::string& listFile, const std::string& folder, int patchLevel, const Printer& print) {
    auto& list = QPatch::FinalPatchList::Instance();
    // A list that can't be read ends the demonstration here, before the folder's patch level is
    // touched.
    if (const auto read = list.Load(listFile); !read) return print(read.Why());
    for (const auto& [path, file] : list.FilesList) print(*Format("{0} {1}", path, file));
    QPatch::LocalState state{.root = folder};
    if (const auto saved = state.SavePatchLevel(patchLevel, QPatch::Launcher::Instance().systemInfo); !saved)
        print(saved.Why());
}

void Example::Run(std::string_view words, const Printer& print) {
    std::vector<std::string> word;
    for (const std::string_view part : Split(Trim(words), ' ')) word.emplace_back(part);
    // Fills up with empty words, so word[1] to word[3] can be read even if they weren't typed.
    // Words that a demonstration doesn't use are ignored.
    word.resize(std::max<std::size_t>(word.size(), 4));
    if (word[0] == "text") return LoadText(print);
    if (word[0] == "time") return TimeLoading(word[1], 10, print);
    if (word[0] == "patch") return PatchOnce(word[1], word[2]);
    if (word[0] == "list") return ListPatch(word[1], word[2], ParseNumber<int>(word[3]).value_or(0), print);
    print("There are: text, time, patch, list.");
}

}  // namespace game
