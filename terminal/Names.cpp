/*
 * Finds the thing that the player means by his words, and tells whether a thing seen earlier is
 * still the same one. FindIn on a Seen gathers all things with ThingsIn, tries the names from the
 * strictest rule to the loosest, then ignores clocks, and at last takes the words as a button and
 * its row. FindGrey, IsRatherGrey and IsThing weigh a found thing against disabled entries and
 * typed commands. Returned pointers lead into the Seen that was passed in and are valid only as
 * long as it is unchanged.
 */
#include "terminal/Names.h"

#include <algorithm>
#include <cctype>
#include <functional>

#include "core/text/CodePoints.h"
#include "core/text/Format.h"
#include "core/text/Number.h"
#include "core/text/Text.h"
#include "terminal/Page.h"
#include "terminal/Screen.h"
#include "terminal/words/Said.h"

namespace game {

int FrontWindow(const Seen& seen) {
    return seen.parts.empty() ? 0 : seen.parts.front().window;
}
// The order matters, because many searches take the first match: parts from the front, and in each
// part the things in rows before the others.
std::vector<const Thing*> ThingsIn(const Seen& seen) {
    std::vector<const Thing*> things;
    for (const SeenPart& part : seen.parts) {
        for (const SeenRow& row : part.rows) {
            for (const Thing& thing : row.things) things.push_back(&thing);
        }
        for (const Thing& thing : part.things) things.push_back(&thing);
    }
    return things;
}
// The subject isn't compared, so a button that now serves something else still counts as the same.
// HasGivenWay finds that case.
bool IsSame(const Thing& thing, const Thing& other) {
    return thing.object == other.object && thing.ownName == other.ownName;
}
bool IsThere(const Thing& thing, const Seen& seen) {
    return std::ranges::any_of(ThingsIn(seen), [&](const Thing* each) { return IsSame(*each, thing); });
}
bool HasGivenWay(const Thing& thing, const Seen& seen) {
    return std::ranges::any_of(ThingsIn(seen), [&](const Thing* now) {
        // A new subject alone isn't enough. A thing in a row must also have a different row text,
        // and one outside rows must have kept its own name.
        const bool isAnother = thing.row.empty() ? now->ownName == thing.ownName : now->row != thing.row;
        return now->object == thing.object && now->subject != thing.subject && isAnother;
    });
}
bool Leaves(const Thing& thing) {
    return thing.name == Said("Close") || thing.name == Said("Back");
}
const Thing* FindScreen(const Seen& seen) {
    const std::vector<const Thing*> things = ThingsIn(seen);
    const auto screen = std::ranges::find(things, Extra::TouchScreen, &Thing::extra);
    return screen == things.end() ? nullptr : *screen;
}
std::string SubjectOf(const Seen& seen) {
    return seen.parts.empty() ? "" : seen.parts[0].subject;
}
std::string MainScreen(const Seen& seen) {
    const auto isPlace = [](const SeenPart& part) { return part.about == "home" || part.about == "field"; };
    const auto place = std::ranges::find_if(seen.parts, isPlace);
    return seen.isMainScreen && place != seen.parts.end() ? place->about : "";
}
std::string NameOf(const SeenRow& row) {
    return row.text.empty() && !row.things.empty() ? row.things[0].name : row.text;
}

std::string ShortName(std::string_view name) {
    const std::size_t end = name.find(" | ");
    // The name is a clock if nothing but digits and colons comes before the first " | ". In "00:05
    // | Lv.3 Crawler" both positions are 5, so the rest is shortened instead. "Battle | 1 / 3" has
    // a letter at 0 and becomes "Battle".
    const bool isClock = end != name.npos && name.find_first_not_of("0123456789:") >= end;  // "00:05 | Lv.3 Crawler"
    return isClock ? ShortName(name.substr(end + 3)) : std::string(name.substr(0, end));
}

bool IsLetterAt(std::string_view text, std::size_t at) {
    // Past the end a space is assumed, so a word that ends the text is complete. Bytes from 0x80
    // on belong to letters outside ASCII in UTF-8 and count as letters. The cast is needed because
    // isalnum must not get a negative value.
    const auto letter = static_cast<unsigned char>(at < text.size() ? text[at] : ' ');
    return letter >= 0x80 || std::isalnum(letter);
}
// The words must be in lower case already, since only the name is converted. "gold" is found in
// "Learn for 8 gold" but not in "Golden key", where a letter follows.
bool HasWords(std::string_view name, std::string_view words) {
    const std::string small = ToLowerCase(name);
    const std::size_t at = small.find(words);
    return at != std::string::npos && !(at > 0 && IsLetterAt(small, at - 1)) && !IsLetterAt(small, at + words.size());
}
static bool IsPriceIn(std::string_view name, std::string_view words) {  // "gems" in "Buy it for 120 gems"
    constexpr std::string_view kMoney[] = {"gems", "gold", "dollars"};
    const std::string small = ToLowerCase(name);
    // In "buy it for 120 gems" the space before "gems" is at 14, and the "0" at 13 makes it a
    // price. The check of at > 0 keeps the look at the sign before it inside the text.
    const std::size_t at = small.find(" " + std::string(words));
    return std::ranges::any_of(kMoney, [&](std::string_view unit) { return words == ToLowerCase(Said(unit)); }) &&
           at != small.npos && at > 0 && std::isdigit(static_cast<unsigned char>(small[at - 1]));
}
std::string_view WithoutGuild(std::string_view name) {
    // If there is no ']', npos + 1 wraps round to 0 and the name stays whole.
    return name.starts_with('[') ? name.substr(name.find(']') + 1) : name;
}
// The name without its remark: "Summoned crawler (5 km)" and "Summoned crawler (7 km)" are of the same kind.
static std::string_view KindOf(const Thing& thing) {
    return std::string_view(thing.name).substr(0, thing.name.find(" ("));
}
std::string_view WithoutMark(std::string_view name) {
    const std::size_t mark = name.rfind(" ("), remark = name.rfind(" | ");
    // Cuts off only the last addition: "Day 1 (2) | new" becomes "Day 1 (2)". As npos is the
    // greatest value, std::max may only be asked when both were found, or nothing would be cut.
    return name.substr(0, remark == name.npos ? mark : mark == name.npos ? remark : std::max(mark, remark));
}
// What costs gold is only found if nothing else fits.
const Thing* FindIn(const std::vector<const Thing*>& things, std::string_view words) {
    const std::string small = ToLowerCase(words);
    const auto begins = [&](const Thing* thing) {  // "Battle" also finds "Battle | 1 / 3"
        const std::string_view name =
            words.starts_with('[') ? std::string_view(thing->name) : WithoutGuild(thing->name);
        // The sign after the typed words must not be a letter or digit, so "Battle" doesn't find
        // "Battlefield".
        return !IsLetterAt(name, words.size()) && ToLowerCase(name).starts_with(small);
    };
    // Each rule goes through all things before the next one is tried, so a better fit further down
    // beats a weaker one above. With "Learn at once for 8 gold" listed before "Learn | 2 h",
    // "learn" finds the second by the fourth rule. If the first stands alone, the plain "begins"
    // finds it. The last rule compares the internal name, with its capitals.
    const std::function<bool(const Thing*)> rules[] = {
        [&](const Thing* thing) { return ToLowerCase(thing->name) == small; },
        [&](const Thing* thing) { return thing->isChosen && ToLowerCase(WithoutMark(thing->name)) == small; },
        [&](const Thing* thing) { return begins(thing) && thing->isUnwritten; },  // "Write" finds the empty field
        [&](const Thing* thing) { return begins(thing) && !HasWords(thing->name, "gold"); },
        begins,
        [&](const Thing* thing) { return thing->ownName == words; },
    };
    for (const auto& rule : rules) {
        if (const auto found = std::ranges::find_if(things, rule); found != things.end()) return *found;
    }
    // "Day 1" finds "2 | Day 1" if no other name has these words. Prices and what the player has written into fields
    // don't count.
    const std::string write = *Format(Said("Write {0}"), "");
    const auto has = [&](const Thing* thing) {
        return HasWords(thing->name, small) && !thing->name.starts_with(write) && !IsPriceIn(thing->name, small);
    };
    const auto found = std::ranges::find_if(things, has);
    // Refers to *found, so it may only run once found is known not to be the end. Matches of one
    // kind differ in their remark alone, and then the first will do. Different kinds make the
    // words ambiguous, and nothing is chosen here.
    const auto isAnother = [&](const Thing* thing) { return has(thing) && KindOf(*thing) != KindOf(**found); };
    if (found != things.end() && std::ranges::none_of(things, isAnother)) return *found;
    const auto isShortened = [&](const Thing* thing) {  // "Forgotten lab" finds "Forgotten laboratory"
        return ToLowerCase(WithoutGuild(thing->name)).starts_with(small) && !HasWords(thing->name, "gold");
    };
    constexpr std::size_t kTelling = 4;  // letters: fewer say too little
    // Two names with the same beginning would leave open which is meant, so exactly one must fit.
    const bool isTelling = small.size() >= kTelling && std::ranges::count_if(things, isShortened) == 1;
    return isTelling ? *std::ranges::find_if(things, isShortened) : nullptr;
}
const Thing* FindIn(const std::vector<Thing>& things, std::string_view words) {
    std::vector<const Thing*> seen;
    for (const Thing& thing : things) seen.push_back(&thing);
    return FindIn(seen, words);
}
// "Fight Sven" means the button "Fight" in the only row that has "Sven".
static const Thing* FindBeside(const Seen& seen, std::string_view words) {
    std::vector<const Thing*> found;
    // Tries each space as the border between button and row, from the left, until one gives a
    // match. "Send back Sven" is first read as "send" beside "back sven", then as "send back"
    // beside "sven". If several rows fit at the same border, the result is null and not a guess.
    for (std::size_t end = words.find(' '); end != words.npos && found.empty(); end = words.find(' ', end + 1)) {
        const std::string button = ToLowerCase(words.substr(0, end)), row = ToLowerCase(words.substr(end + 1));
        for (const SeenPart& part : seen.parts) {
            for (const SeenRow& each : part.rows) {
                const auto isIt = [&](const Thing& thing) {
                    return !IsLetterAt(thing.name, button.size()) && ToLowerCase(thing.name).starts_with(button);
                };
                const auto thing =
                    HasWords(each.text, row) ? std::ranges::find_if(each.things, isIt) : each.things.end();
                if (thing != each.things.end()) found.push_back(&*thing);
            }
        }
    }
    return found.size() == 1 ? found[0] : nullptr;
}
const Thing* FindIn(const Seen& seen, std::string_view words) {
    // Empty words would otherwise equal an empty name, or begin any name that starts with neither
    // a letter nor a digit.
    if (words.empty()) return nullptr;
    const std::vector<const Thing*> things = ThingsIn(seen);
    if (const Thing* const found = FindIn(things, words)) return found;
    const std::string name = ToLowerCase(WithoutClocks(words));  // its clock has gone on since the player read it
    const auto isIt = [&](const Thing* thing) { return ToLowerCase(WithoutClocks(thing->name)) == name; };
    // If the typed words contain no clock, nothing has been cut from them and this search is
    // skipped.
    const auto later = name == ToLowerCase(words) ? things.end() : std::ranges::find_if(things, isIt);
    return later == things.end() ? FindBeside(seen, words) : *later;
}

const std::string* FindGrey(const Seen& seen, std::string_view words) {
    const std::string* dearer = nullptr;  // costs gold, and is only found if nothing else fits
    for (const SeenPart& part : seen.parts) {
        for (const std::string& grey : part.grey) {
            // Any beginning fits here, even in the middle of a word: "train" also finds a grey
            // "Training ground". IsRatherGrey looks at where the word ends.
            if (!ToLowerCase(grey).starts_with(ToLowerCase(words))) continue;
            if (!HasWords(grey, "gold")) return &grey;
            if (!dearer) dearer = &grey;
        }
    }
    return dearer;
}
// If "Learn" is grey, "Learn" doesn't mean "Learn at once for 8 gold", nor does "Train" mean the "Training ground".
bool IsRatherGrey(const Thing& thing, std::string_view grey, std::string_view typed) {
    // A bare number is not weighed by names, so the thing that was found for it stands.
    if (ParseNumber<std::size_t>(typed)) return false;
    const bool isDearer = HasWords(thing.name, "gold") && !HasWords(grey, "gold") && !HasWords(typed, "gold");
    // For "train", the thing "Training ground" goes on with a letter at 5 while the grey "Train"
    // ends there, so the grey one is meant. Typing the thing's internal name exactly rules this
    // out.
    const bool isLonger =
        thing.ownName != typed && IsLetterAt(WithoutGuild(thing.name), typed.size()) && !IsLetterAt(grey, typed.size());
    return isDearer || isLonger;
}
// What is on the screen comes before commands: "buy" touches "Buy for 5 gold". But "back" doesn't touch "Back to work",
// nor "help" "Help all 2", unless the player types more of the name. "buy" alone never touches what costs dollars,
// since it also asks what the shop sells.
bool IsThing(const Thing& thing, std::string_view typed, std::string_view command) {
    const std::string whole = thing.name.substr(0, thing.name.find(" | "));  // "Help | to do: 2"
    // Without a command of that name there is nothing to compete with, and a full name wins over
    // any command. So "help" touches "Help | to do: 2".
    if (command.empty() || ToLowerCase(whole) == ToLowerCase(typed)) return true;
    constexpr std::string_view kOfTheirOwn[] = {"back", "help", "look"};
    const bool isOfItsOwn =
        std::ranges::count(kOfTheirOwn, command) > 0 || (command == "buy" && thing.name.find('$') != std::string::npos);
    const bool isAsked = typed.find(' ') == typed.npos;
    // One word of its own, such as "help", goes to the command even beside "Help all 2", while
    // "help all" has a space and touches it. What was found by words inside its name, and not by
    // its beginning, also gives way to the command.
    return !(isAsked && isOfItsOwn) && ToLowerCase(thing.name).starts_with(ToLowerCase(typed));
}

}  // namespace game
