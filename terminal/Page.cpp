/*
 * Lays a seen screen out as lines of text, and tells which lines differ from those printed before.
 * LinesOf goes through the parts and hands their titles, texts, rows, things and grey names to
 * Put, which breaks them into lines. WordsOf and FrontOf press the same parts into single strings,
 * the second with far less in it. NewIn and ChangedIn compare lines without their clocks, so a
 * running countdown alone doesn't make a line differ. NewIn also needs the order that LinesOf
 * gives: orders last.
 */
#include "terminal/Page.h"

#include <algorithm>
#include <cctype>
#include <set>

#include "core/text/Format.h"
#include "terminal/Choices.h"
#include "terminal/Names.h"
#include "terminal/words/Said.h"

namespace game {

static std::size_t Letters(std::string_view text) {  // its width: UTF-8 characters, not bytes
    return static_cast<std::size_t>(std::ranges::count_if(text, [](char byte) { return (byte & 0xC0) != 0x80; }));
}
void Put(Lines& lines, std::string_view about, const std::vector<std::string>& words) {
    constexpr std::size_t kMargin = 9, kWidth = 110;
    std::string line = Said(about);
    // Fills up to the margin, but leaves at least one blank: a label of 6 letters gets 3, one of
    // 12 gets 1. NewIn looks for that blank behind the label of the orders.
    line.append(std::max(Letters(line) + 1, kMargin) - Letters(line), ' ');
    bool isEmpty = true;
    for (const std::string& word : words) {
        // The 2 is for the blanks between words. A word that is too long for any line still goes
        // out whole, since a line without words is never broken.
        if (!isEmpty && Letters(line) + Letters(word) + 2 > kWidth) {
            lines.push_back(line);
            line.assign(kMargin, ' ');
            isEmpty = true;
        }
        line.append(isEmpty ? "" : "  ").append(word);
        isEmpty = false;
    }
    // Without words nothing is added, not even the label; LinesOf then keeps the label for the
    // next words of the part.
    if (!isEmpty) lines.push_back(line);
}
static std::string Joined(const std::vector<std::string>& texts, std::string_view separator) {
    std::string all;
    for (const std::string& text : texts) all.append(all.empty() ? "" : separator).append(text);
    return all;
}
Lines LinesOf(const Seen& seen, Choices& choices) {
    choices.Read(seen);
    Lines lines;
    // Both stay 0 where there are no orders, and the rotation at the end then moves nothing.
    std::ptrdiff_t orders = 0, ordersEnd = 0;
    for (const SeenPart& part : seen.parts) {
        std::string_view about = part.about;
        if (about == "orders") orders = std::ssize(lines);
        // The label stands before the first line that a part really prints; what follows is
        // indented under it.
        const auto put = [&](const std::vector<std::string>& words) {
            const std::size_t before = lines.size();
            Put(lines, about, words);
            if (lines.size() > before) about = "";
        };
        if (!part.title.empty()) put({part.title});
        if (const std::string texts = Joined(part.texts, " | "); !texts.empty()) put({texts});
        std::vector<std::string> words;  // rows without a name share a line
        for (const SeenRow& row : part.rows) {
            // Such a row comes from WindowReader, which calls a row "No. 3" when it has a picture
            // but no text.
            const bool isNameless = row.things.size() == 1 && row.things[0].name.starts_with(Said("No.") + " ");
            // Prints the nameless rows gathered so far, so that they don't run into the named row.
            if (!isNameless && !words.empty()) put(std::exchange(words, {}));
            if (!row.text.empty()) words.push_back(row.text);
            for (const Thing& thing : row.things) words.push_back(choices.Numbered(thing));
            if (!isNameless) put(std::exchange(words, {}));
        }
        if (!words.empty()) put(std::exchange(words, {}));
        std::vector<const Thing*> things;  // those that came later stand behind the others
        for (const Thing& thing : part.things) things.push_back(&thing);
        std::ranges::sort(things, {}, [&](const Thing* thing) { return choices.PlaceOf(*thing); });
        for (const Thing* const thing : things) words.push_back(choices.Numbered(*thing));
        put(words);
        if (!part.grey.empty()) put({Said("Not now:") + " " + Joined(part.grey, ", ")});
        // Asks part.about, because `about` is already empty once the part has printed a line.
        if (part.about == "orders") ordersEnd = std::ssize(lines);
    }
    // The orders go to the end, right above the line where the player types: he reads them first.
    std::rotate(lines.begin() + orders, lines.begin() + ordersEnd, lines.end());
    return lines;
}

// Leaves out the numbers that Choices gives, so renumbering alone doesn't change the result.
std::string WordsOf(const Seen& seen) {
    std::string shape;
    for (const SeenPart& part : seen.parts) {
        shape += part.about + part.title;
        for (const std::string& text : part.texts) shape += text;
        for (const SeenRow& row : part.rows) {
            shape += "\n" + row.text;
            for (const Thing& thing : row.things) shape += thing.name;
        }
        for (const Thing& thing : part.things) shape += thing.name;
        for (const std::string& name : part.grey) shape += name;
    }
    return shape;
}
std::string FrontOf(const Seen& seen) {
    std::string front;
    for (const SeenPart& part : seen.parts) {
        const bool isPlace = part.about == "home" || part.about == "field";
        // Parts without a window are passed over, except the two main screens.
        if (part.window == 0 && !isPlace) continue;
        front += part.about + std::to_string(part.window);
        // Of a main screen only its name and window number count: buttons that come and go there
        // change nothing.
        if (isPlace) continue;
        for (const Thing& thing : part.things) front += WithoutNumbers(thing.name);
    }
    return front;
}

// Takes the digits before a unit back out of `rest`, and skips those behind a colon. "Ready in
// 1:05:30" becomes "Ready in ", while "Level 3: 5" stays, since a blank follows its colon.
std::string WithoutClocks(std::string_view text) {
    std::string rest;
    for (std::size_t i = 0; i < text.size(); ++i) {
        const auto isDigit = [&](std::size_t at) {
            return at < text.size() && std::isdigit(static_cast<unsigned char>(text[at]));
        };
        const std::string_view word = text.substr(i, text.find_first_of(" |)", i) - i);
        const bool isUnit = word == "h" || word == "m" || word == "min" || word == "s";  // "2h 5m 10s"
        const bool isClock = i > 0 && isDigit(i - 1) && (isUnit || (text[i] == ':' && isDigit(i + 1)));
        if (!isClock) {
            rest += text[i];
            continue;
        }
        while (!rest.empty() && std::isdigit(static_cast<unsigned char>(rest.back()))) rest.pop_back();
        while (isDigit(i + 1) || (i + 1 < text.size() && text[i + 1] == ':')) ++i;
    }
    return rest;
}
// "Wood 1,250" and "Wood 980" both become "Wood ".
std::string WithoutNumbers(std::string text) {
    std::erase_if(text, [](unsigned char letter) {
        return std::isdigit(letter) || letter == ',' || letter == '.' || letter == ':';
    });
    return text;
}

// Place doesn't matter here: a line that has only moved is known.
Lines NewIn(const Lines& lines, const Lines& before) {
    std::set<std::string> known;
    for (const std::string& line : before) known.insert(WithoutClocks(line));
    Lines news;
    bool isOfOrders = false;  // orders stand last, and are always printed: those of two buildings may look alike
    for (const std::string& line : lines) {
        // Stays true once set, so the indented lines that continue the orders are printed, too.
        isOfOrders |= line.starts_with(Said("orders") + " ");
        if (isOfOrders || !known.contains(WithoutClocks(line))) news.push_back(line);
    }
    if (news.empty() && !lines.empty()) news.push_back(lines.front());
    return news;
}
// Compares by position, so a line put in at the top can make all below it count as changed. Lines
// that have vanished aren't told.
Lines ChangedIn(const Lines& lines, const Lines& before) {
    Lines changed;
    for (std::size_t i = 0; i < lines.size(); ++i) {
        if (i >= before.size() || WithoutClocks(before[i]) != WithoutClocks(lines[i])) changed.push_back(lines[i]);
    }
    return changed;
}

}  // namespace game
