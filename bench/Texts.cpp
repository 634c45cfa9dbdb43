// Texts for players: our short amounts against ICU's, and our filled-in texts against fmt.
#include <benchmark/benchmark.h>
#define FMT_HEADER_ONLY
#include <fmt/format.h>
#include <unicode/numberformatter.h>

#include <unordered_map>

#include "core/system/File.h"
#include "data/shown/Amount.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/QdtText.h"
#include "engine/Application.h"

namespace game {

// Times the making of short amounts and of filled-in texts, each next to a library that does a
// like job. Both amount benchmarks go through kAmounts. Both text benchmarks fill kMembers, found
// by its key among 20,000 other texts, so the lookup counts along with the formatting.
constexpr std::int64_t kAmounts[] = {999, 12'345, 99'999'999, 1'234'567'890'123};

static void Amounts(benchmark::State& state) {
    for (auto _ : state) {
        for (const std::int64_t amount : kAmounts) benchmark::DoNotOptimize(Util::MakeAmountString(amount));
    }
}
BENCHMARK(Amounts);

static void AmountsByICU(benchmark::State& state) {
    using namespace icu::number;
    // Built once, so that the loop measures formatting alone. One decimal at most and rounding
    // down turn 99,999,999 into 99.9M and not 100M.
    const auto formatter = NumberFormatter::with()
                               .notation(Notation::compactShort())
                               .precision(Precision::maxFraction(1))
                               .roundingMode(UNUM_ROUND_DOWN)
                               .locale(icu::Locale::getEnglish());
    for (auto _ : state) {
        for (const std::int64_t amount : kAmounts) {
            UErrorCode error = U_ZERO_ERROR;
            std::string text;
            benchmark::DoNotOptimize(formatter.formatInt(amount, error).toString(error).toUTF8String(text));
        }
    }
}
BENCHMARK(AmountsByICU);

static constexpr std::string_view kMembers = "Members {0} of {1}";

static void FilledText(benchmark::State& state) {
    engine::setAssetsFolder(engine::dataFolder() + "/assets");
    std::string rows = "[Table]\nMEMBERS\t" + std::string(kMembers) + "\n";
    for (int i = 0; i < 20'000; ++i) rows += "TEXT_" + std::to_string(i) + "\ttext\n";
    // The file has to be there before the texts are registered and loaded below.
    if (!WriteFile(engine::assetsFolder() + "/resources/qdt/language/eng/text_fixed", rows)) {
        return state.SkipWithError("no texts");
    }
    QdtText::RegistFixedTextFiles();
    QdtText::LoadAllRegisted();
    int count = 0;
    // The number changes each time, so no two results are alike: "Members 1 of fifty", then
    // "Members 2 of fifty".
    for (auto _ : state) benchmark::DoNotOptimize(Util::TextFormat("MEMBERS", ++count, "fifty"));
}
BENCHMARK(FilledText);

static void FilledTextByFmt(benchmark::State& state) {
    std::unordered_map<std::string, std::string> texts{{"MEMBERS", std::string(kMembers)}};
    for (int i = 0; i < 20'000; ++i) texts["TEXT_" + std::to_string(i)] = "text";
    int count = 0;
    for (auto _ : state) {
        // The text comes from a map, so fmt::runtime is needed to pass a format that is not known
        // while compiling.
        benchmark::DoNotOptimize(fmt::format(fmt::runtime(texts.at("MEMBERS")), ++count, "fifty"));
    }
}
BENCHMARK(FilledTextByFmt);

}  // namespace game
