/*
 * Looks up the words for a thing on the screen, and the reason to give when a button did nothing,
 * in the word files. Both pass through SaidWords, which picks the language; the words for things
 * then go through WithFigures, which puts the tables' current numbers in place of the names in
 * braces. The translation has to come first, because the files' lines are keyed by the English
 * words with those names still in them.
 */
#include "terminal/words/KnownWords.h"

#include <map>
#include <string>
#include <utility>

#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_GACHA_INFO.h"
#include "terminal/words/Said.h"
#include "terminal/words/WordFiles.h"

namespace game {

// Numbers from the server's tables, which the words contain by name.
using Figure = std::int64_t();
static constexpr std::pair<std::string_view, Figure*> kFigures[] = {
    {"{CONST_PLURAL_GACHA_COUNT}", [] { return std::int64_t{COMMON_GACHA_INFO::CONST_PLURAL_GACHA_COUNT}; }},
    {"{GUILD_NAME_MIN}", [] { return std::int64_t{COMMON_CONST_INFO::GUILD_NAME_MIN}; }},
    {"{GUILD_NAME_MAX}", [] { return std::int64_t{COMMON_CONST_INFO::GUILD_NAME_MAX}; }},
    {"{GUILD_NICK_LENGTH}", [] { return std::int64_t{COMMON_CONST_INFO::GUILD_NICK_LENGTH}; }},
    {"{OUTPOST_NAME_MIN}", [] { return std::int64_t{COMMON_CONST_INFO::OUTPOST_NAME_MIN}; }},
    {"{OUTPOST_NAME_MAX}", [] { return std::int64_t{COMMON_CONST_INFO::OUTPOST_NAME_MAX}; }},
    {"{USER_NAME_MIN}", [] { return std::int64_t{COMMON_CONST_INFO::USER_NAME_MIN}; }},
    {"{USER_NAME_MAX}", [] { return std::int64_t{COMMON_CONST_INFO::USER_NAME_MAX}; }}};
static std::string_view WithFigures(std::string_view words) {
    static std::map<std::string_view, std::string> s_filled;  // callers get views of these
    if (words.find('{') == words.npos) return words;
    std::string filled(words);
    for (const auto& [name, figure] : kFigures) {
        // Only the first place of each name is filled. Braces with other contents, such as "{0}",
        // stay for the caller to fill.
        if (const std::size_t at = filled.find(name); at != filled.npos)
            filled.replace(at, name.size(), std::to_string(figure()));
    }
    if (filled == words) return words;
    std::string& kept = s_filled[words];
    if (kept != filled) kept = std::move(filled);  // the tables have changed since
    return kept;
}

std::optional<std::string_view> KnownWords(std::string_view place, std::string_view name) {
    const auto english = WordFiles::Instance().OfThing(place, name);
    return english ? std::optional(WithFigures(SaidWords(*english))) : std::nullopt;
}

std::string_view WhyNothing(std::string_view button) {
    const auto find = [](std::string_view name) { return WordFiles::Instance().WhyNothing(name); };
    auto reason = find(button);
    // A numbered button shares the line of its plain name: "btnSlot12" is looked up as "btnSlot".
    // A name of digits alone becomes empty and so finds the general reason at once.
    if (!reason) reason = find(button.substr(0, button.find_last_not_of(" 0123456789") + 1));
    const auto isOf = [&](std::string_view one, std::string_view other) {
        return button.ends_with(one) || button.ends_with(other);
    };
    // The endings lack their first letter so that "Minus" and "minus" both match.
    if (!reason && isOf("inus", "ecrease")) reason = find("btnMinus");
    if (!reason && isOf("lus", "ncrease")) reason = find("btnPlus");
    return SaidWords(reason ? *reason : find("").value_or(""));
}

}  // namespace game
