/*
 * Checks players' text against the banned tables and fixed character sets, and builds coloured or
 * blotted copies of it. Sentences are cut into words, and each word is looked up as a whole or, on
 * request, searched for banned parts. The ChangeColor functions and the full correction share
 * Rewrite, which walks through the text and leaves it to a finder to name the offending piece at
 * the front. Nothing is kept between calls; the banned words and characters come from the table
 * singletons, so those must be loaded first.
 */
#include "data/typed/PlayerText.h"

#include <algorithm>

#include "core/text/CodePoints.h"
#include "core/text/Number.h"
#include "core/text/Text.h"
#include "data/tables/CLIENT_BANNED_INCLUDE_WORDS.h"
#include "data/tables/COMMON_BANNED_CHARACTER.h"
#include "data/tables/COMMON_BANNED_WORDS.h"

namespace game::Util {

std::string FindBannedCharacter(std::string_view word) {
    return std::string(HasBannedCharacterInWord(word) ? word : "");
}
std::string FindBannedWord(std::string_view word) {
    return std::string(HasBannedWordInWord(word) ? word : "");
}
std::string FindIncludeBannedWord(std::string_view word) {
    const auto& banned = CLIENT_BANNED_INCLUDE_WORDS::Instance();
    std::string_view part;
    // The table is asked again from each character on, because it only finds a part at the start
    // of what it gets. TakeCodePoint moves on by whole characters, so no search begins in the
    // middle of one.
    for (; part.empty() && !word.empty(); TakeCodePoint(word)) part = banned.FindIncludeBannedWord(word);
    return ToLowerCase(part);
}

bool HasBannedCharacterInWord(std::string_view word) {
    return COMMON_BANNED_CHARACTER::Instance().IsBannedCharacter(word);
}
bool HasBannedWordInWord(std::string_view word, CheckFull full) {
    // The search for parts runs only when the whole word isn't banned and the caller asked for it.
    return !word.empty() && (COMMON_BANNED_WORDS::Instance().IsBannedWord(word) ||
                             (full == CheckFull::Yes && !FindIncludeBannedWord(word).empty()));
}
bool HasBannedWordInSentence(std::string_view sentence, CheckFull full) {
    while (!sentence.empty()) {
        const std::string_view word =
            sentence.substr(0, sentence.find_first_of(BannedWordDefine::SPLIT_WORD_FOR_CHECK));
        if (HasBannedWordInWord(word, full)) return true;
        // Skips the word and the separator behind it. The last word has no separator, so "ab"
        // would remove 3 of 2 bytes without the min. Two separators in a row give an empty word,
        // which is never banned.
        sentence.remove_prefix(std::min(sentence.size(), word.size() + 1));
    }
    return false;
}

// The first character with all its bytes: what TakeCodePoint removed from the copy is the length
// to keep.
static std::string_view FirstCharacter(std::string_view text) {
    std::string_view rest = text;
    TakeCodePoint(rest);
    return text.substr(0, text.size() - rest.size());
}

// Copies a text. `find` gets the rest of a word and returns the offending piece at its start, if any; `write` adds such
// a piece to the result.
template <class Find, class Write>
static std::string Rewrite(std::string_view text, Find find, Write write) {
    std::string result;
    while (!text.empty()) {
        // A piece can't reach across a blank, as `find` sees only the text up to the next one. At
        // a blank the word is empty; `find` is then not called, so finders may read word[0], and
        // the blank is copied below.
        const std::string_view word = text.substr(0, text.find(BannedWordDefine::SPLIT_WORD_FOR_CORRECT));
        std::string_view piece = word.empty() ? word : find(word);
        if (!piece.empty()) {
            write(result, piece);
        } else {
            // Also sets the piece, so that the line below the branches steps over exactly what was
            // copied.
            result += piece = FirstCharacter(text);
        }
        text.remove_prefix(piece.size());
    }
    return result;
}

// Wraps each offending piece in red: with FORMAT_CHAR, "a<b" becomes "a[D7433E]<[-]b". Two such
// characters in a row get a pair of marks each.
template <class Find>
static std::optional<std::string> Mark(std::string_view text, Find find) {
    bool isMarked = false;
    std::string marked = Rewrite(text, find, [&](std::string& result, std::string_view piece) {
        result.append("[D7433E]").append(piece).append("[-]");
        isMarked = true;
    });
    return isMarked ? std::optional(std::move(marked)) : std::nullopt;
}

// Looks at a single byte. That is enough because the sets are ASCII, and no byte of a longer UTF-8
// character is.
static auto OneOf(std::string_view characters) {
    return [characters](std::string_view word) {
        return characters.find(word[0]) == characters.npos ? std::string_view() : word.substr(0, 1);
    };
}
std::optional<std::string> ChangeColor_BanChar(std::string_view text) {
    return Mark(text, OneOf(BannedWordDefine::BAN_CHAR));
}
std::optional<std::string> ChangeColor_FormatChar(std::string_view text) {
    return Mark(text, OneOf(BannedWordDefine::FORMAT_CHAR));
}
std::optional<std::string> ChangeColor_BannedCharacter(std::string_view text) {
    return Mark(text, [](std::string_view word) {
        const std::string_view character = FirstCharacter(word);
        return HasBannedCharacterInWord(character) ? character : std::string_view();
    });
}
static auto BannedPart() {
    return [&banned = CLIENT_BANNED_INCLUDE_WORDS::Instance()](std::string_view word) {
        return banned.FindIncludeBannedWord(word);
    };
}
std::optional<std::string> ChangeColor_BannedWord(std::string_view text) {
    return Mark(text, BannedPart());
}

// Writes one star per character, not per byte, so a word of three Korean characters becomes "***"
// although it has nine bytes.
static void Blot(std::string& result, std::string_view piece) {
    for (; !piece.empty(); TakeCodePoint(piece)) result += BannedWordDefine::CORRECT_CHAR;
}
std::string CorrectBannedWord(std::string_view text, CheckFull full) {
    std::string corrected;
    for (const std::string_view word : Split(text, BannedWordDefine::SPLIT_WORD_FOR_CORRECT[0])) {
        // Asks for whole words only, even with CheckFull::Yes. Otherwise one banned part would
        // blot the entire word; the Rewrite at the end blots just the part.
        if (HasBannedWordInWord(word)) {
            Blot(corrected, word);
        } else {
            corrected += word;
        }
        corrected += ' ';
    }
    // Each word got a blank behind it, so the last one is surplus. This relies on Split returning
    // at least one part, also for an empty text.
    corrected.pop_back();
    return full == CheckFull::Yes ? Rewrite(corrected, BannedPart(), Blot) : corrected;
}

bool IsNumericWord(std::string_view text) {
    text = Trim(text);
    // One leading plus is dropped before parsing. "+-5" keeps its plus, as it would otherwise be
    // read as "-5".
    if (text.starts_with('+') && !text.starts_with("+-")) text.remove_prefix(1);
    return ParseNumber<std::int32_t>(text).has_value();
}
bool IsAlphaNumericWord(std::string_view text) {
    // In UTF-8, each byte of a character beyond ASCII has the top bit set. An empty text gives
    // false.
    return !text.empty() && std::ranges::all_of(text, [](char letter) { return (letter & 0x80) == 0; });
}
static bool HasAny(std::string_view text, std::string_view characters) {
    return text.find_first_of(characters) != text.npos;
}
bool IsBanChar(std::string_view text) {
    return HasAny(text, BannedWordDefine::BAN_CHAR);
}
bool IsSpecialChar(std::string_view text) {
    return HasAny(text, BannedWordDefine::SPECIAL_CHAR);
}
bool IsSpecialCharAllowSpace(std::string_view text) {
    return HasAny(text, BannedWordDefine::SPECIAL_CHAR_ALLOW_SPACE);
}
bool IsFormatChar(std::string_view text) {
    return HasAny(text, BannedWordDefine::FORMAT_CHAR);
}

}  // namespace game::Util
