#include "terminal/Choices.h"

#include <algorithm>
#include <cctype>
#include <cstdint>
#include <set>
#include <utility>

#include "core/text/CodePoints.h"
#include "core/text/Format.h"
#include "core/text/Number.h"
#include "engine/Frame.h"
#include "terminal/Names.h"
#include "terminal/Page.h"
#include "terminal/words/Said.h"
#include "ui/sheets/UISheet.h"

namespace game {

// What a text is about, without the parts that change: "Bread" for "Bread 5 | chosen".
static std::string KindOf(std::string_view text) {
    while (!text.empty()) {
        const std::size_t end = std::min(text.find(" | "), text.size());
        const std::string_view part = text.substr(0, end);
        const std::string kind =
            WithoutNumbers(std::string(part.substr(0, std::min(part.find(" ("), part.find(": ")))));
        if (std::ranges::any_of(kind, [](unsigned char letter) { return letter >= 0x80 || std::isalpha(letter); }))
            return kind;
        text.remove_prefix(std::min(end + 3, text.size()));
    }
    return {};
}
// The marks by which a thing is known again, the surest first: the same text in the same place, the same text elsewhere
// in its list, another text in the same place. On the main screen the second also serves for the base, which is rebuilt
// after a battle, and for bars that are rebuilt after a window.
std::array<std::string, 3> Choices::MarksOf(const Thing& thing, const Seen& seen) {
    const bool isInRow = !thing.row.empty();  // any button may serve any row
    const std::string kind = isInRow ? "" : thing.ownName + " " + thing.subject + "\n";
    const std::string place =
        isInRow ? thing.subject : *Format("{0} {1}", reinterpret_cast<std::uintptr_t>(thing.object), kind);
    const auto plain = [&](const std::string& text) {  // "chosen" doesn't count: a thing may become it by moving up
        return std::string(thing.isChosen ? WithoutMark(text) : text);
    };
    const std::string words = WithoutClocks(plain(thing.row) + "\n" + plain(thing.name));
    return {place + "\n" + words, isInRow || seen.isMainScreen ? kind + words : "",
            place + "\n" + KindOf(thing.row) + "\n" + KindOf(thing.name)};
}
std::vector<const Thing*> Choices::Recognize(std::vector<const Thing*>& things, const Seen& seen) const {
    std::vector<std::array<std::string, 3>> marks;
    for (const Thing* const thing : things) marks.push_back(MarksOf(*thing, seen));
    std::vector<const Thing*> known(m_choices.size());
    for (std::size_t mark = 0; mark < 3; ++mark) {
        for (std::size_t i = 0; i < known.size(); ++i) {
            const std::string& wanted = m_choices[i].marks[mark];
            for (std::size_t k = 0; k < things.size() && !known[i] && !wanted.empty(); ++k) {
                if (things[k] && marks[k][mark] == wanted) known[i] = std::exchange(things[k], nullptr);
            }
        }
    }
    return known;
}
void Choices::Read(const Seen& seen) {
    std::vector<const Thing*> things = ThingsIn(seen);
    const std::vector<const Thing*> known = Recognize(things, seen);
    for (std::size_t i = 0; i < known.size(); ++i) {
        m_choices[i].inView = known[i];
        if (known[i]) m_choices[i] = {m_choices[i].number, *known[i], MarksOf(*known[i], seen), known[i]};
    }
    std::size_t number = 1;
    for (const Thing* const thing : things) {
        if (!thing) continue;
        while (std::ranges::count(m_choices, number, &Choice::number) > 0) ++number;
        m_choices.push_back({number, *thing, MarksOf(*thing, seen), thing});
    }
}
std::size_t Choices::PlaceOf(const Thing& thing) const {
    return static_cast<std::size_t>(std::ranges::find(m_choices, &thing, &Choice::inView) - m_choices.begin());
}
std::string Choices::Numbered(const Thing& thing) const {
    return *Format("[{0}] {1}", m_choices.at(PlaceOf(thing)).number, thing.name);
}
std::vector<const Thing*> Choices::InView(const std::vector<Choice>& choices) {
    std::vector<const Thing*> things;
    for (const Choice& choice : choices) {
        if (choice.inView) things.push_back(&choice.thing);
    }
    return things;
}
bool Choices::IsEmpty() const {
    return InView(m_choices).empty();
}
const Thing* Choices::AsRead(const Thing& thing) const {
    const std::vector<const Thing*> read = InView(m_choices);
    const auto isIt = [&](const Thing* each) { return IsSame(*each, thing) && each->subject == thing.subject; };
    const auto found = std::ranges::find_if(read, isIt);
    return found == read.end() ? nullptr : *found;
}

Choices::Place Choices::PlaceIn(const Seen& seen) {
    const int window = FrontWindow(seen);
    return {window, window == 0 ? MainScreen(seen) : seen.parts.front().title};
}
bool Choices::IsSamePlace(const Place& one, const Place& other) {  // a window's title may change with its tabs
    return one.window == other.window && (one.window != 0 || one.title == other.title);
}
void Choices::Renumber(const Seen& seen) {
    constexpr int kGap = 3;  // pages until the number of a thing that is gone is free again
    const Place place = PlaceIn(seen);
    if (!IsSamePlace(place, m_place)) {
        const auto before = m_places.find(place.window);
        const bool isKnown = before != m_places.end() && place.window >= 0 && IsSamePlace(place, before->second);
        m_choices = isKnown ? before->second.choices : std::vector<Choice>();
    } else if (std::vector<const Thing*> things = ThingsIn(seen);
               std::ranges::all_of(Recognize(things, seen), [](const Thing* thing) { return !thing; })) {
        m_choices.clear();  // nothing is left of what the player has read, as if in another window
    }
    for (Choice& choice : m_choices) ++choice.pagesAgo;
    std::erase_if(m_choices, [](const Choice& choice) { return choice.pagesAgo > kGap; });
    m_place = place;
    m_renumberedAt = engine::frame().realTime;
}
void Choices::Keep(const Seen& seen) {
    Place place = PlaceIn(seen);
    const bool isOfPhone = place.window < 0;  // the phone's alerts only interrupt, and other windows stay
    m_places.erase(m_places.lower_bound(place.window), isOfPhone ? m_places.lower_bound(0) : m_places.end());
    const auto isIt = [&](const auto& each) { return !place.title.empty() && each.second.title == place.title; };
    // The player is back in this window, and those above it are gone.
    m_places.erase(std::ranges::find_if(m_places, isIt), m_places.end());
    place.choices = m_choices;
    m_places[place.window] = std::move(place);
}

// Null: nothing has this number, or another thing is in its place.
const Thing* Choices::FindNumber(std::size_t number, const Seen& seen) const {
    const auto choice = std::ranges::find(m_choices, number, &Choice::number);
    if (choice == m_choices.end()) return nullptr;
    std::vector<const Thing*> things = ThingsIn(seen);
    if (const Thing* const now = Recognize(things, seen)[static_cast<std::size_t>(choice - m_choices.begin())])
        return now;
    const Thing& read = choice->thing;
    const bool isAnother = IsThere(read, seen) && !HasGivenWay(read, seen);  // if it has given way, the touch says so
    return choice->pagesAgo > 0 || isAnother ? nullptr : &read;
}
const Thing* Choices::Find(std::string_view words, const Seen& seen) const {
    const auto number = ParseNumber<std::size_t>(words);
    return number ? FindNumber(*number, seen) : FindIn(seen, words);
}
bool Choices::LeafTo(std::string_view words, Seen& seen) const {
    std::set<UISheet*> lists;
    for (const Thing* const thing : ThingsIn(seen)) {
        if (thing->extra == Extra::UpTheList || thing->extra == Extra::DownTheList)
            lists.insert(thing->object->get<UISheet>());
    }
    for (UISheet* const list : lists) {
        const float across = list->GetViewPositionHorizontal(), down = list->GetViewPositionVertical();
        const auto leaf = [&](int row) {
            list->SetViewPositionToItemAt(row, EnumScrollMode::Instant, EnumScrollPlace::Inside);
            list->UpdateAllItems();
        };
        const int last = list->ItemCount() - 1, step = static_cast<int>(std::ssize(list->GetItemsInViewport()));
        for (int row = 0; step > 0 && row < last + step; row += step) {
            leaf(std::min(row, last));
            seen = LookAround();
            if (Find(words, seen)) return true;
        }
        list->SetViewPosition(across, down);
        list->UpdateAllItems();
        seen = LookAround();
    }
    return false;
}
const Thing* Choices::FindRead(std::string_view words) const {
    std::vector<const Thing*> read;
    for (const Choice& choice : m_choices) {
        if (choice.pagesAgo == 0) read.push_back(&choice.thing);
    }
    return FindIn(read, words);
}

bool Choices::LiesBelow(const Thing& thing, const Seen& seen) const {
    const int window = FrontWindow(seen);
    if (window <= 0 || seen.isBlocked || IsThere(thing, seen)) return false;  // the wait for an answer can't be left
    const auto isIt = [&](const Thing* each) { return IsSame(*each, thing); };
    return std::any_of(m_places.lower_bound(0), m_places.lower_bound(window),
                       [&](const auto& below) { return std::ranges::any_of(InView(below.second.choices), isIt); });
}
Choices::Left Choices::FindLeft(std::string_view words, int window) const {
    for (auto place = m_places.upper_bound(window); place != m_places.begin();) {
        --place;
        if (const Thing* const thing = FindIn(InView(place->second.choices), words)) return {thing, place->first};
    }
    return {};
}
std::string Choices::Ask(std::string_view words) const {
    constexpr std::size_t kFew = 6;
    const std::string small = ToLowerCase(words);
    std::vector<std::string> namesakes, beside;  // things with these words, and those that only have them in their row
    std::set<std::string> rows;
    for (const Choice& choice : m_choices) {
        const Thing& thing = choice.thing;
        if (choice.pagesAgo > 0) continue;
        const bool isNamesake = HasWords(thing.name, small);
        if (!isNamesake && !HasWords(thing.row, small)) continue;
        (isNamesake ? namesakes : beside).push_back(*Format("  [{0}] {1}", choice.number, thing.name));
        if (!isNamesake) rows.insert(thing.row);
    }
    const auto& all = namesakes.empty() ? beside : namesakes;
    if (all.empty() || all.size() > kFew || (namesakes.empty() && rows.size() > 1)) return {};
    std::string question = Said(namesakes.empty() ? "Beside it stands:"
                                : all.size() == 1 ? "Do you mean this?"
                                                  : "Which one?");
    for (const std::string& each : all) question += each;
    return question;
}

}  // namespace game
