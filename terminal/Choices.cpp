#include "terminal/Choices.h"

#include <algorithm>
#include <set>

#include "core/text/CodePoints.h"
#include "core/text/Format.h"
#include "core/text/Number.h"
#include "engine/Frame.h"
#include "terminal/Names.h"
#include "terminal/words/Said.h"
#include "ui/sheets/UISheet.h"

namespace game {

std::size_t Choices::PlaceOf(const Thing& thing) const {
    const auto isIt = [&](const Thing& other) { return IsSame(other, thing); };
    return static_cast<std::size_t>(std::ranges::find_if(m_read, isIt) - m_read.begin());
}
std::string Choices::Numbered(const Thing& thing) {
    const std::size_t place = PlaceOf(thing);
    if (place == m_read.size()) {
        m_read.push_back(thing);
    } else {
        m_read[place] = thing;
    }
    return *Format("[{0}] {1}", place + 1, thing.name);
}
const Thing* Choices::AsRead(const Thing& thing) const {
    const std::size_t place = PlaceOf(thing);
    return place < m_read.size() ? &m_read[place] : nullptr;
}

void Choices::Renumber(const Seen& seen, bool goesOn) {
    m_readBefore = goesOn ? std::vector<Thing>() : std::exchange(m_read, {});
    if (FrontWindow(seen) != m_window) m_readBefore.clear();
    m_window = FrontWindow(seen);
    m_renumberedAt = engine::frame().realTime;
}
void Choices::Keep(const Seen& seen) {
    const int window = FrontWindow(seen);
    const bool isOfPhone = window < 0;  // it only asks meanwhile
    m_places.erase(m_places.lower_bound(window), isOfPhone ? m_places.lower_bound(0) : m_places.end());
    const std::string title = seen.parts.empty() || window == 0 ? "" : seen.parts.front().title;
    const auto isIt = [&](const auto& each) { return !title.empty() && each.second.title == title; };
    // He is back in it, and what lay above it is gone.
    m_places.erase(std::ranges::find_if(m_places, isIt), m_places.end());
    Place& place = m_places[window] = {title, {}};
    for (const Thing* const thing : ThingsIn(seen)) place.things.push_back(*thing);
}

// A list may have moved on since he read it: its next row then has the buttons of the one before. Null: the thing is
// gone, or in no row.
static const Thing* FindRow(const Thing& read, const Seen& seen) {
    const Thing* elsewhere = nullptr;
    for (const SeenPart& part : seen.parts) {
        for (const SeenRow& row : part.rows) {
            const std::string name = NameOf(row);  // which may say more by now, such as "taken"
            if (read.row.empty() || !(name.starts_with(read.row) || read.row.starts_with(name))) continue;
            for (const Thing& thing : row.things) {
                if (IsSame(thing, read)) return &read;
                if (!elsewhere && thing.name == read.name) elsewhere = &thing;
            }
        }
    }
    return elsewhere;
}
// Who types one as soon as a list has moved on means the row that had it before, if that is still there.
const Thing* Choices::FindNumber(std::size_t number, const Seen& seen) const {
    constexpr double kReading = 1;  // seconds
    const auto find = [&](const std::vector<Thing>& things) {
        return number > 0 && number <= things.size() ? FindRow(things[number - 1], seen) : nullptr;
    };
    const bool hasMoved = engine::frame().realTime < m_renumberedAt + kReading;
    if (const Thing* const before = hasMoved ? find(m_readBefore) : nullptr) return before;
    if (const Thing* const now = find(m_read)) return now;
    return number > 0 && number <= m_read.size() ? &m_read[number - 1] : nullptr;
}
const Thing* Choices::Find(std::string_view words, const Seen& seen) const {
    const auto number = ParseNumber<std::size_t>(words);
    return number ? FindNumber(*number, seen) : FindIn(seen, words);
}
bool Choices::LeafTo(std::string_view words, Seen& seen) const {
    std::set<UISheet*> lists;
    for (const Thing* const thing : ThingsIn(seen)) {
        if (thing->ownName == "Up the list" || thing->ownName == "Down the list")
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
    return FindIn(m_read, words);
}

bool Choices::LiesBelow(const Thing& thing, const Seen& seen) const {
    const int window = FrontWindow(seen);
    if (window <= 0 || seen.isBlocked || IsThere(thing, seen)) return false;  // nobody leaves the wait for an answer
    const auto isIt = [&](const Thing& each) { return IsSame(each, thing); };
    return std::any_of(m_places.lower_bound(0), m_places.lower_bound(window),
                       [&](const auto& below) { return std::ranges::any_of(below.second.things, isIt); });
}
Choices::Left Choices::FindLeft(std::string_view words, int window) const {
    for (auto place = m_places.upper_bound(window); place != m_places.begin();) {
        --place;
        if (const Thing* const thing = FindIn(place->second.things, words)) return {thing, place->first};
    }
    return {};
}
std::string Choices::Ask(std::string_view words) const {
    constexpr std::size_t kFew = 6;
    const std::string small = ToLowerCase(words);
    std::vector<std::string> namesakes, beside;  // what has these words, and what only stands in their row
    std::set<std::string> rows;
    for (std::size_t i = 0; i < m_read.size(); ++i) {
        const Thing& thing = m_read[i];
        const bool isNamesake = HasWords(thing.name, small);
        if (!isNamesake && !HasWords(thing.row, small)) continue;
        (isNamesake ? namesakes : beside).push_back(*Format("  [{0}] {1}", i + 1, thing.name));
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
