/*
 * Turns what a label shows into a line for a terminal, in the player's language and number format.
 * TextOf reads a label: it drops placeholders, puts lists and columns on one line, repairs the
 * spacing, and converts dates, prices, levels and separators last. That order matters, since the
 * repairs look for the client's own forms, such as "Lv." and "1,020", which the conversion
 * replaces. Counted takes a text and adds what its bare number counts, from known words or else
 * from the label's name, and IsPrice recognizes such a result by its first words.
 */
#include "terminal/Texts.h"

#include <algorithm>
#include <array>
#include <cctype>
#include <optional>

#include "core/text/Format.h"
#include "core/text/Text.h"
#include "data/shown/CultureInfo.h"
#include "data/shown/LocalizedText.h"
#include "terminal/Screen.h"
#include "terminal/words/PlainWords.h"
#include "terminal/words/Said.h"
#include "ui/buttons/UIButtonEx.h"

namespace game {

// Texts

// Length of the unit at the beginning of the text, such as "K", " Tsd." or " min"; 0: there is none.
static std::size_t LengthOfUnit(std::string_view text) {
    // The units come from the client's texts, so they follow its language. The first one that fits
    // wins.
    for (const char* const key : {"COMMON_UNITNUMBER_K", "COMMON_UNITNUMBER_M", "COMMON_UNITNUMBER_B",
                                  "COMMON_UNITNUMBER_T", "COMMON_UI_TIME_DISPLAY_DAY", "COMMON_UI_TIME_DISPLAY_HOUR",
                                  "COMMON_UI_TIME_DISPLAY_MINUTE", "COMMON_UI_TIME_DISPLAY_SECOND"}) {
        const std::string unit = Util::Text(key);
        // A letter right behind the unit means that a longer word begins here: with " M" as a
        // unit, " Mauer" isn't one.
        const bool isWord = text.size() > unit.size() && std::isalpha(static_cast<unsigned char>(text[unit.size()]));
        if (text.starts_with(unit) && !isWord) return unit.size();
    }
    return 0;
}
// Letters that follow a digit belong to the number. In "12K", the K keeps isNumber true; in "5
// walls", the space ends the number, and the w counts.
bool HasLetter(std::string_view text) {
    bool isNumber = false;
    for (std::size_t i = 0; i < text.size(); ++i) {
        // Skips a unit together with the space before it, as in "3 min", while isNumber stays
        // true.
        if (isNumber && text[i] == ' ') i += LengthOfUnit(text.substr(i));
        // A unit at the very end moves i to the size, where there is nothing to read.
        if (i == text.size()) break;
        const unsigned char letter = text[i];
        // Bytes from 0x80 on are parts of UTF-8 letters such as "ä", which isalpha can't judge one
        // by one.
        const bool isLetter = letter >= 0x80 || std::isalpha(letter);
        if (isLetter && !isNumber) return true;
        isNumber = std::isdigit(letter) || (isNumber && isLetter);
    }
    return false;
}
// Adds missing spaces, as in "DepotLv.2", "Shards(2)", "Guild:[OLD]", "5km", "1.Wall" and "(translated)Hello", and
// removes one from "Role : attacker".
static std::string WithRoom(std::string text) {
    for (std::size_t at = 0; (at = text.find(" : ", at)) != text.npos;) text.erase(at, 1);
    if (const std::size_t at = text.find("km");
        at != text.npos && at > 0 && std::isdigit(static_cast<unsigned char>(text[at - 1])))
        text.insert(at, " ");  // "7km", where the map says "7 km"
    if (const std::size_t at = text.find(" /");
        at != text.npos && at + 2 < text.size() && std::isdigit(static_cast<unsigned char>(text[at + 2])))
        text.insert(at + 2, " ");  // "1 /30"
    // Steps over the slash whether or not a space was inserted, so it isn't found again.
    for (std::size_t at = 0; (at = text.find("/ ", at)) != text.npos; at += 2)
        if (at > 0 && text[at - 1] != ' ') text.insert(at, " ");  // "500/ 300", "2%/ 4%/ 6%"
    for (const std::string_view next : {"Lv.", "(", "["}) {
        const std::size_t at = text.find(next);
        if (at == text.npos || at == 0) continue;
        const char before = text[at - 1];
        if (std::isalnum(static_cast<unsigned char>(before)) || before == ':') text.insert(at, " ");
    }
    // Looks for the end of a leading number or of a leading bracket. In "1.Wall", sign is 1 and a
    // letter follows, so a space goes in; "1.5" stays, because 5 is no letter.
    const std::size_t digits = text.find_first_not_of("0123456789");
    const std::size_t sign = text.starts_with('(') ? text.find(')') : digits > 0 ? digits : text.npos;
    // For an empty text, size() - 1 wraps round to the largest value, but sign is npos then, so
    // the comparison is still false.
    const bool isBeforeAWord = sign < text.size() - 1 && HasLetter(text.substr(sign + 1, 1));
    if (isBeforeAWord && (text[sign] == ')' || text[sign] == '.')) text.insert(sign + 1, " ");
    return text;
}
// "12/25 14:05" becomes "25.12. 14:05", and "2026-12-25" becomes "25.12.2026". Without a clock, "12/25" may be a count.
static std::string WithOwnDates(std::string text) {
    // In a form, 0 stands for any digit, and every other character for itself.
    const auto fits = [&text](std::size_t at, std::string_view form) {
        if (at + form.size() > text.size()) return false;
        return std::ranges::equal(form, std::string_view(text).substr(at, form.size()), [](char wanted, char letter) {
            return wanted == '0' ? std::isdigit(static_cast<unsigned char>(letter)) != 0 : wanted == letter;
        });
    };
    for (std::size_t at = 0; at < text.size(); ++at) {
        // A date can't begin in the middle of a number.
        if (at > 0 && std::isdigit(static_cast<unsigned char>(text[at - 1]))) continue;
        if (fits(at, "0000-00-00")) {
            text.replace(at, 10, text.substr(at + 8, 2) + "." + text.substr(at + 5, 2) + "." + text.substr(at, 4));
        } else if (fits(at, "00/00 00:00")) {
            // Only month and day change places; the clock behind them stays.
            text.replace(at, 5, text.substr(at + 3, 2) + "." + text.substr(at, 2) + ".");
        }
    }
    return text;
}
// "$ 4.99" and "$4.99" become "4,99 $".
static std::string WithOwnPrices(std::string text) {
    constexpr char kCurrency = '$';
    const CultureInfo& culture = Util::CurrentCultureInfo();
    for (std::size_t at = 0; (at = text.find(kCurrency, at)) != text.npos;) {
        // Skips the sign and at most one space behind it.
        const std::size_t begin = at + 1 + text.substr(at + 1).starts_with(' ');
        const std::size_t end = std::min(text.find_first_not_of("0123456789.,", begin), text.size());
        std::string price;
        // Builds the number sign by sign. Replacing all commas and then all points in place would
        // change the new separators again where the two are swapped.
        for (const char sign : text.substr(begin, end - begin)) {
            price += sign == ','   ? culture.numberGroupSeparator
                     : sign == '.' ? culture.numberDecimalSeparator
                                   : std::string(1, sign);
        }
        // A sign without a number behind it stays as it is.
        if (!price.empty()) text.replace(at, end - at, price += " $");
        // Goes on behind the "$" just written, which could otherwise claim a number that follows
        // it. Without a price, begin is already past the sign.
        at = std::max(at + price.size(), begin);
    }
    return text;
}
std::string InOwnWriting(std::string text) {
    constexpr std::string_view kLevel = "Lv.", kDays = "D";
    // Without a translation of "Lv.", the client's own writing is kept, with its dates and prices,
    // too.
    if (SaidWords(kLevel) == kLevel) return text;
    const std::string level = Said(kLevel) + " ", days = " " + Said(kDays);
    text = WithOwnPrices(WithOwnDates(std::move(text)));
    for (std::size_t at = 0; (at = text.find(kLevel, at)) != text.npos; at += level.size()) {
        // "Lv.3" and "Lv. 3" both end up with one space, because level brings its own.
        const bool hasRoom = text.substr(at + kLevel.size()).starts_with(' ');
        text.replace(at, kLevel.size() + hasRoom, level);
        const std::size_t end = text.find_first_not_of("0123456789", at + level.size());
        // A capital or a bracket behind the number begins a name. Before a small letter, the
        // sentence just goes on, without a colon.
        const bool isName = end != text.npos && text[end] == ' ' && end + 1 < text.size() &&
                            (std::isupper(static_cast<unsigned char>(text[end + 1])) || text[end + 1] == '[');
        if (isName) text.insert(end, ":");  // "Stufe 3: Räuberlager"
    }
    // Checks the range, so that the loop below may look several places ahead.
    const auto isDigit = [&text](std::size_t i) {
        return i < text.size() && std::isdigit(static_cast<unsigned char>(text[i]));
    };
    for (std::size_t i = 1; i < text.size(); ++i) {
        if (!isDigit(i - 1)) continue;
        // A comma separates groups if exactly three digits follow, as in "1,020"; in "1,5" or
        // "1,0200" it stays.
        const bool endsGroup = isDigit(i + 1) && isDigit(i + 2) && isDigit(i + 3) && !isDigit(i + 4);
        if (text[i] == ',' && endsGroup) text.replace(i, 1, Util::CurrentCultureInfo().numberGroupSeparator);
        // A point is changed only in a percentage, "2.5%", because the dates written above have
        // points between digits as well.
        const std::size_t end = text.find_first_not_of("0123456789", i + 1);
        const bool isPart = text[i] == '.' && isDigit(i + 1) && end != text.npos && text[end] == '%';
        if (isPart) text.replace(i, 1, Util::CurrentCultureInfo().numberDecimalSeparator);
        // "3D" at the end or in "3D 04:05" means days; before other words, as in "3D view", it is
        // left alone.
        const bool isLast = i + 1 == text.size() || (text[i + 1] == ' ' && isDigit(i + 2));
        if (text[i] == kDays[0] && isLast) text.replace(i, 1, days);
        // The sign moves one place on, behind a space, so the next step passes over it and adds no
        // second one.
        if (text[i] == '%') text.insert(i, " ");
    }
    for (const std::string_view before : {": ", " / "}) {  // "Points: 1000"
        for (std::size_t at = 0; (at = text.find(before, at)) != text.npos;) {
            // If the word is missing, find returns npos, which is never below at, so the number is
            // a count.
            const bool isCount = text.find("ummer") >= at;  // unlike "Mitgliedsnummer: 1001"
            at += before.size();
            const std::size_t end = std::min(text.find_first_not_of("0123456789", at), text.size());
            // A number that goes on with a separator, such as "1.000", has its groups already.
            const bool isWhole = end == text.size() || text[end] == ' ';
            // Works from the right, so the places still to come don't shift: "1234567" is first
            // split before 567, then before 234.
            for (std::size_t i = end; isWhole && isCount && i > at + 3;)
                text.insert(i -= 3, Util::CurrentCultureInfo().numberGroupSeparator);
        }
    }
    return text;
}
// Puts a list, such as "- Bring Ann" and below it "- Win within 60 seconds", on one line.
static std::string WithoutPoints(std::string text) {
    // Before a digit, "- " may be a minus, as in "- 6", so it stays.
    if (text.starts_with("- ") && HasLetter(text.substr(2, 1))) text.erase(0, 2);
    for (std::size_t at = 0; (at = text.find("\n- ", at)) != text.npos;) text.replace(at, 3, "; ");
    return text;
}
// Puts a column of figures, such as "Walls: 2 of 4" and below it "On the map: 1", on one line.
static std::string InOneRow(std::string text) {
    const auto isFigure = [](std::string_view line) {
        const std::size_t colon = line.find(": ");
        return colon != line.npos && colon + 2 < line.size() &&
               std::isdigit(static_cast<unsigned char>(line[colon + 2]));
    };
    for (std::size_t begin = 0, end = 0; end != text.npos; begin = end + 1) {
        end = text.find('\n', begin);
        // One line that is no figure leaves the whole text unchanged.
        if (!isFigure(std::string_view(text).substr(begin, end - begin))) return text;
    }
    for (std::size_t at = 0; (at = text.find('\n', at)) != text.npos;) text.replace(at, 1, " | ");
    return text;
}
// Some labels write "1020" where others have "1,020".
static std::string WithGroups(std::string text) {
    const auto isDigit = [](char c) { return std::isdigit(static_cast<unsigned char>(c)) != 0; };
    int digits = 0;
    // Counts digits from the right, and any other sign starts the count again. In "1020", the
    // third digit is at 1 and another stands before it, which gives "1,020"; in "1,020", a comma
    // stands there, so nothing is added.
    for (std::size_t i = text.size(); i-- > 1;) {
        digits = isDigit(text[i]) ? digits % 3 + 1 : 0;
        if (digits == 3 && isDigit(text[i - 1])) text.insert(i, ",");
    }
    return text;
}
std::string_view NameOfParent(const SceneObject& object) {
    return object.parent() ? std::string_view(object.parent()->name) : "";
}
std::string TextOf(const Label& label) {
    if (!label.isVisible()) return {};
    // Lists and columns are recognized by their line breaks, so they have to be joined before
    // OneLine.
    std::string text = OneLine(InOneRow(WithoutPoints(label.shownText())));
    if (text.ends_with('|')) text.pop_back();  // a blinking cursor
    const bool isOfEvent = NameOfParent(label.object()).ends_with("Discount") && label.object().name == "lblValue";
    if (isOfEvent && text.starts_with('-')) text[0] = '+';  // work gets so much faster; elsewhere it has a plus, too
    const bool isChat = label.canSupportEmoji();            // a player may write what means something elsewhere
    if (text == "N" && !isChat) return Said("new");         // a mark on a button
    if (text == "ALL" && label.object().name == "lblBuffText") return {};       // the name beside it says so
    if (text == "0 / 0" && label.object().name == "lbl_SkillPoint") return {};  // skills need none in this fight
    if (text.find_first_not_of("-:") == text.npos && !isChat) return {};        // "-" and "--:--:--": there is none now
    const std::string_view name = label.object().name;
    if (name == "lbl_LogTime" && text.find(':') != text.npos) return Said("today") + " " + text;  // else it is a date
    // These labels write their numbers without groups. The comma from WithGroups then becomes the
    // player's own separator in InOwnWriting.
    const bool isBare = name == "lbl_Point" || name == "lbl_myPoint" || name == "lbl_ResourceCounter" ||
                        name == "lbl_Durability" || name == "lbl_current_energy_num" || name.ends_with("WinningPoint");
    return IsTextKey(text) && !isChat ? PlainWords(text) : InOwnWriting(WithRoom(isBare ? WithGroups(text) : text));
}
// Without a translation for this spelling, it asks for the one in small letters.
std::string Within(std::string_view english) {
    const bool hasOwn = SaidWords(english).data() != english.data();  // a translation, even if it is the same word
    return Said(hasOwn ? english : ToLower(english));
}
std::string Mark(std::string_view english) {
    return " (" + Said(english) + ")";
}
// Signs and brackets aren't part of a number, but commas and points are, so "1,020/30" gives 1,020
// and 30. A number that the text doesn't have, here the third, is the whole text.
std::string Filled(std::string_view known, const std::string& text) {
    std::array<std::string, 3> numbers{text, text, text};
    std::size_t end = 0;
    for (std::string& number : numbers) {
        const std::size_t begin = text.find_first_of("0123456789", end);
        if (begin == text.npos) break;
        end = std::min(text.find_first_not_of("0123456789.,", begin), text.size());
        number = text.substr(begin, end - begin);
    }
    return *Format(known, text, numbers[0], numbers[1], numbers[2]);
}
// Empty parts leave no separator behind, so callers needn't check for them.
void Append(std::string& all, std::string_view text, std::string_view separator) {
    if (!text.empty()) all.append(all.empty() ? "" : separator).append(text);
}
bool IsOn(const UIButtonBase& button) {
    const auto* const own = dynamic_cast<const UIButtonEx*>(&button);
    return button.isEnabled() || (own && own->allowOnClickEventWhenDisabled);  // such as tabs not chosen
}
// An object is within itself, too.
bool IsWithin(const SceneObject& object, const SceneObject& place) {
    const SceneObject* above = &object;
    while (above && above != &place) above = above->parent();
    return above != nullptr;
}

// What numbers count

bool HoldsForTexts(std::string_view known) {
    return known.find("{0}") != known.npos || known.find("{1}") != known.npos;
}
// Adds what a bare number counts, which the label's name tells.
static std::string WithUnit(const std::string& text, const Label& label, std::optional<std::string_view> known) {
    // The order decides: a pattern comes first, even for a text with letters, then texts that
    // explain themselves, then prices, and other names last. An empty known means that the number
    // needs no words; no known at all lets the label's name speak.
    if (known && HoldsForTexts(*known)) return Filled(*known, text);
    if (HasLetter(text)) return text;
    if (text.find('$') != text.npos && ToLower(label.object().name).ends_with("price")) {  // has its unit
        return Said("for") + " " + text;
    }
    const std::string what = ToLower(PlainWords(label.object().name));
    if (what.ends_with("gold") && !known) return Said("for") + " " + text + " " + Said("gold");
    // Here, known is the currency and goes behind the number, while line captions go before it.
    if (what.ends_with("price") || what.ends_with("cost") || what == "pay") {
        return Said(what.ends_with("full price") ? "instead of" : "for") + " " + text +
               (known && !known->empty() ? " " + std::string(*known) : "");
    }
    // Some numbers have a mark that the words make needless: "Server #1", "Soldiers lost: - 6".
    const std::string number = text.substr(text.starts_with("- ") ? 2 : text.starts_with('#'));
    if (known && !known->empty()) return std::string(*known) + " " + number;
    if (known) return text;
    // Equipment has its level as "+5".
    if (what.starts_with("level")) return Said("Level") + " " + text.substr(text.starts_with('+'));
    return what.empty() ? text : Said(PlainWords(label.object().name)) + " " + number;
}
std::string Counted(const std::string& text, const Label& label, std::optional<std::string_view> known) {
    std::string counted = WithUnit(text, label, known);
    // Makes "for 1 gems" singular; " 1" in the comparison keeps numbers such as 21 out.
    if (const std::string gems = " " + Said("gems"); text == "1" && counted.ends_with(" 1" + gems)) {
        counted.replace(counted.size() - gems.size(), gems.size(), " " + Said("gem"));
    }
    return text == "0" && counted.starts_with(Said("for") + " ") ? Said("for free") : counted;
}
// Compares with the player's language, as Counted writes it. The space after the words keeps
// longer words out, and "for free" is checked by itself, since its translation needn't begin like
// "for".
bool IsPrice(std::string_view counted) {
    const auto begins = [counted](std::string_view words) {
        return counted.starts_with(words) && counted.substr(words.size()).starts_with(' ');
    };
    return begins(SaidWords("for")) || begins(SaidWords("instead of")) || counted == SaidWords("for free");
}

}  // namespace game
