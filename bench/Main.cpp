// Runs the benchmarks. For CSV, our own counters are moved into the label: the library makes a column of each counter
// that the first benchmark has, and ends the program at the first benchmark that has others.
#include <benchmark/benchmark.h>

#include <algorithm>
#include <string_view>

static bool HasColumn(const std::string& counter) {
    return counter == "bytes_per_second" || counter == "items_per_second";
}

class CsvOfAll final : public benchmark::CSVReporter {
    void ReportRuns(const std::vector<Run>& runs) override {
        std::vector<Run> plain = runs;
        for (Run& run : plain) {
            for (const auto& [name, value] : run.counters) {
                if (!HasColumn(name)) run.report_label += " " + name + "=" + std::to_string(value.value);
            }
            std::erase_if(run.counters, [](const auto& counter) { return !HasColumn(counter.first); });
        }
        CSVReporter::ReportRuns(plain);
    }
};

int main(int argc, char** argv) {
    // Asked before Initialize removes the option from the arguments: the library has no function that returns it.
    const bool isFileCsv = std::count(argv, argv + argc, std::string_view("--benchmark_out_format=csv")) > 0;
    benchmark::Initialize(&argc, argv);
    if (benchmark::ReportUnrecognizedArguments(argc, argv)) return 1;
    CsvOfAll csv, csvFile;
    const bool isCsv = dynamic_cast<benchmark::CSVReporter*>(benchmark::CreateDefaultDisplayReporter());
    benchmark::RunSpecifiedBenchmarks(isCsv ? &csv : nullptr, isFileCsv ? &csvFile : nullptr);
}
