// Finding banned words in chat: our tree of characters against one regular expression of all words.
#include "data/typed/PlayerText.h"

#include <benchmark/benchmark.h>
#include <unicode/regex.h>

#include "core/text/CodePoints.h"
#include "data/tables/CLIENT_BANNED_INCLUDE_WORDS.h"

namespace game {

// The list is built on the first call and then shared, so both benchmarks look for the same
// thousand words of six small letters. A word that came up twice would stay in twice.
static const std::vector<std::string>& Words() {
    static const std::vector<std::string> words = [] {
        std::vector<std::string> made;
        // The fixed start makes each run produce the same words. The first step gives
        // 1,015,568,748; divided by 7 that is 145,081,249, whose rest by 26 is 1, so the first
        // letter is 'b'. Later steps wrap at 32 bits, which unsigned arithmetic allows.
        std::uint32_t state = 1;
        while (made.size() < 1000) {
            std::string word;
            for (int i = 0; i < 6; ++i)
                word += static_cast<char>('a' + (state = state * 1'664'525 + 1'013'904'223) / 7 % 26);
            made.push_back(word);
        }
        return made;
    }();
    return words;
}
static constexpr std::string_view kChat =
    "Commander, the squads from the north reach our guild's castle in ten minutes: 모두 방어 준비! Send everything.";

static void BannedPartsInChat(benchmark::State& state) {
    std::string rows = "[FIELDNAMES]\nKIND\tText\n[TABLE]\n";
    // The length of the text so far serves as KIND: it grows with each row, so no two rows share a
    // number. The heading has 31 characters, so the first rows get 31 and 41.
    for (const std::string& word : Words()) rows += std::to_string(rows.size()) + "\t" + word + "\n";
    auto& banned = CLIENT_BANNED_INCLUDE_WORDS::Instance();
    if (!banned.LoadText(rows, "banned") || !banned.PostLoad()) return state.SkipWithError("no words");
    for (auto _ : state) benchmark::DoNotOptimize(Util::ChangeColor_BannedWord(kChat));
}
BENCHMARK(BannedPartsInChat);

static void BannedPartsInChatByRegex(benchmark::State& state) {
    std::string pattern;
    // The first word gets no bar before it, since an empty alternative would match at any
    // position.
    for (const std::string& word : Words()) pattern += (pattern.empty() ? "" : "|") + word;
    UErrorCode error = U_ZERO_ERROR;
    icu::RegexMatcher matcher(icu::UnicodeString::fromUTF8(pattern), UREGEX_CASE_INSENSITIVE, error);
    // The matcher keeps a reference to this text instead of a copy, so it must live as long as the
    // searches. Converting it here also keeps that cost out of the loop.
    const icu::UnicodeString chat = icu::UnicodeString::fromUTF8(icu::StringPiece(kChat.data(), kChat.size()));
    for (auto _ : state) benchmark::DoNotOptimize(matcher.reset(chat).find());
}
BENCHMARK(BannedPartsInChatByRegex);

}  // namespace game
