/*
 * Turns names from the code into words for the player, and foreign texts into one printable line.
 * A name is split at capitals and other signs, loses the words about how a control is made, and
 * has the rest replaced by plainer ones where the table has them; the results are kept by name.
 * Texts are walked one UTF-8 character at a time, so that a character is judged as a whole and
 * broken bytes can't swallow what follows.
 */
#include "terminal/words/PlainWords.h"

#include <algorithm>
#include <cctype>
#include <functional>
#include <map>
#include <vector>

#include "core/text/Text.h"

namespace game {

static bool IsUpper(char letter) {
    // The cast is needed: std::isupper is undefined for negative values other than EOF, and bytes
    // beyond ASCII are negative where char is signed.
    return std::isupper(static_cast<unsigned char>(letter));
}
static bool IsLetter(char letter) {
    return std::isalpha(static_cast<unsigned char>(letter));
}

// "m_btnGotoShop2" gives "m", "btn", "goto" and "shop".
static std::vector<std::string> WordsOf(std::string_view name) {
    std::vector<std::string> words(1);
    for (std::size_t i = 0; i < name.size(); ++i) {
        // A capital begins a word after anything but a capital, or as the last of several capitals
        // when a small letter follows. So "GUIButton" splits before the "B" into "gui" and
        // "button", while the "U" and "I" stay with the "G".
        const bool begins =
            i > 0 && IsUpper(name[i]) && (!IsUpper(name[i - 1]) || (i + 1 < name.size() && std::islower(name[i + 1])));
        if (!IsLetter(name[i]) || begins) words.emplace_back();
        if (IsLetter(name[i])) words.back() += name[i];
    }
    for (std::string& word : words) word = ToLower(word);
    // Digits and underscores each open a new word without adding a letter, and a capital behind
    // them opens another, so empty words are normal here and have to go.
    std::erase(words, "");
    return words;
}

// Words that say how a control is made, not what it is for.
static constexpr std::string_view kEmptyWords[] = {
    "m",          "btn",    "btns",  "button", "lbl",    "label",  "spr",   "sprite", "go",      "obj",     "gui",
    "ui",         "hud",    "popup", "window", "sheet",  "list",   "group", "root",   "text",    "wrapper", "mbtn",
    "common",     "fx",     "desc",  "detail", "block",  "value",  "num",   "number", "title",   "content", "contents",
    "cnt",        "custom", "slot",  "slots",  "parent", "layout", "def",   "bar",    "menu",    "icon",    "val",
    "sheetblock", "binder", "lable", "panel",  "wnd",    "rdo",    "txt",   "info",   "getinfo", "able",    "arr"};

// `word` has to be in lower case, as WordsOf gives it. A word without a row is shown as it is.
struct PlainWord {
    std::string_view word, plain;
};
static constexpr PlainWord kPlain[] = {{"accel", "speed up"},
                                       {"acceleration", "speed up"},
                                       {"amount", "amount"},
                                       {"aquire", "take it"},
                                       {"awaken", "awaken"},
                                       {"cc", "squad"},
                                       {"citys", "city"},
                                       {"combo", "in a row"},
                                       {"conpound", "combine"},
                                       {"contents", "more about it"},
                                       {"coord", "place"},
                                       {"curr", "now"},
                                       {"deploy", "send"},
                                       {"dimmed", "locked"},
                                       {"enhance", "improve"},
                                       {"enter", "enter"},
                                       {"exec", "go ahead"},
                                       {"exp", "experience"},
                                       {"goto", "go to"},
                                       {"havior", "action"},
                                       {"hp", "health"},
                                       {"isle", "base"},
                                       {"lv", "level"},
                                       {"minus", "less"},
                                       {"nano", "machine gun"},
                                       {"obtain", "take it"},
                                       {"ok", "OK"},
                                       {"org", "line-up"},
                                       {"plus", "more"},
                                       {"prev", "before"},
                                       {"prg", "progress"},
                                       {"rate", "chance"},
                                       {"sack", "raids"},
                                       {"squadedit", "line-up"},
                                       {"toggle", "switch"},
                                       {"usegold", "pay with gold"},
                                       {"vip", "honour"},
                                       {"work", "work"}};

// "m_btnGotoShop2" becomes "m", "btn", "goto", "shop"; the first two are dropped, "goto" turns
// into "go to", and the result is "Go to shop".
static std::string MakePlainWords(std::string_view name) {
    std::string plain;
    bool isAbout = false;
    for (const std::string& word : WordsOf(name)) {
        // Has to be noted before the next line drops these words as empty. It counts only if
        // nothing else is left: "btnInfo" gives "About it", but "btnShopInfo" gives "Shop".
        isAbout |= word == "info" || word == "getinfo";
        if (std::ranges::find(kEmptyWords, word) != std::end(kEmptyWords)) continue;
        const auto* const known = std::ranges::find(kPlain, word, &PlainWord::word);
        plain.append(plain.empty() ? "" : " ")
            .append(known == std::end(kPlain) ? std::string_view(word) : known->plain);
    }
    if (plain.empty() && isAbout) return "About it";
    if (!plain.empty()) plain[0] = static_cast<char>(std::toupper(static_cast<unsigned char>(plain[0])));
    return plain;
}
std::string PlainWords(std::string_view name) {
    static std::map<std::string, std::string, std::less<>> known;  // the same screen is read again and again
    const auto found = known.find(name);
    return found == known.end() ? known.emplace(name, MakePlainWords(name)).first->second : found->second;
}

// Length in bytes of the UTF-8 character at the beginning of the text; 0: it isn't valid.
static std::size_t LengthOfLetter(std::string_view text) {
    // The text must not be empty. The leading bits of the first byte tell the length: 0xC3 is 110
    // and five more bits, so 2. A byte that can only continue a character, such as 0x80, gives 0.
    const auto first = static_cast<unsigned char>(text[0]);
    const std::size_t length = first < 0x80            ? 1
                               : first >> 5 == 0b110   ? 2
                               : first >> 4 == 0b1110  ? 3
                               : first >> 3 == 0b11110 ? 4
                                                       : 0;
    // A character cut off at the end of the text isn't valid.
    if (length > text.size()) return 0;
    const auto goesOn = [](char next) { return (static_cast<unsigned char>(next) >> 6) == 0b10; };
    // For length 0 the range is empty and all_of is true, so the 0 is returned as it is.
    return std::ranges::all_of(text.substr(1, length ? length - 1 : 0), goesOn) ? length : 0;
}
// Control characters, which a terminal obeys, and characters that change the direction of the text behind them.
static bool Steers(std::string_view letter) {
    // Expects one whole character that LengthOfLetter has accepted, so its size is the number of
    // its bytes.
    const auto first = static_cast<unsigned char>(letter[0]);
    if (letter.size() == 1) return first < 0x20 || first == 0x7F;
    // U+0080 to U+009F, the second set of control characters, are 0xC2 and a byte from 0x80 to
    // 0x9F.
    if (letter.size() == 2) return first == 0xC2 && static_cast<unsigned char>(letter[1]) < 0xA0;
    // UTF-8 sorts by bytes in the same order as by code points, so comparing the strings compares
    // the characters. Four-byte characters begin with 0xF0 or more and lie behind all three
    // ranges.
    const auto isOneOf = [&](std::string_view low, std::string_view high) { return letter >= low && letter <= high; };
    return isOneOf("\u200E", "\u200F") || isOneOf("\u2028", "\u202E") || isOneOf("\u2066", "\u2069");
}
std::string OneLine(std::string_view text) {
    std::string line;
    while (!text.empty()) {
        const std::size_t length = LengthOfLetter(text);
        // A broken byte is taken alone, which keeps the loop moving and lets the text behind it be
        // read normally: "\xFFab" becomes "?ab".
        const std::string_view letter = text.substr(0, std::max<std::size_t>(length, 1));
        text.remove_prefix(letter.size());
        if (length == 0) {
            line += '?';
        } else if (!Steers(letter) && letter != " ") {
            line += letter;
        } else if (!line.empty() && line.back() != ' ') {
            line += ' ';
        }
    }
    return std::string(Trim(line));
}

bool IsTextKey(std::string_view text) {  // "RED_FOX" may be a player
    const auto belongs = [](char letter) {
        return IsUpper(letter) || letter == '_' || std::isdigit(static_cast<unsigned char>(letter));
    };
    // "RED_FOX" has one underscore and is no key; "COMMON_UI_BUTTON_BUY" has three. The letter is
    // asked for so that "1__2" isn't taken for one. An empty text fails at the count.
    return std::ranges::count(text, '_') > 1 && std::ranges::all_of(text, belongs) &&
           std::ranges::any_of(text, IsLetter);
}

}  // namespace game
