/*
 * Lets the texts and buttons read from a window be changed before they become a SeenPart. The
 * lookups go by the label's or button's object and return pointers into the vectors, so such a
 * pointer must not be used after a text, thing or row has been added or removed there. Finished
 * comes last, as it moves the contents out.
 */
#include "terminal/Draft.h"

#include <algorithm>

#include "terminal/Names.h"
#include "terminal/Screen.h"
#include "terminal/Texts.h"
#include "ui/sheets/UISheet.h"

namespace game {

static auto TextOf(auto& draft, const SceneObject& label) {
    return std::ranges::find_if(draft.texts,
                                [&](const Draft::Text& text) { return std::ranges::count(text.from, &label) > 0; });
}
std::string* Draft::Of(const Label& label) {
    const auto text = TextOf(*this, label.object());
    return text == texts.end() ? nullptr : &text->words;
}
std::string* Draft::OfLabel(std::string_view name) {
    const auto isIt = [&](const Text& text) { return !text.from.empty() && text.from.front()->name == name; };
    const auto text = std::ranges::find_if(texts, isIt);
    return text == texts.end() ? nullptr : &text->words;
}
Thing* Draft::Of(const Component& button) {
    const auto thing = std::ranges::find(things, &button.object(), &Thing::object);
    return thing == things.end() ? nullptr : &*thing;
}
void Draft::Hide(const Component& control) {
    // The whole text goes, even if other labels show it as well.
    if (const auto text = TextOf(*this, control.object()); text != texts.end()) texts.erase(text);
    std::erase_if(things, [&](const Thing& thing) { return thing.object == &control.object(); });
}
void Draft::HideWithin(const SceneObject& place) {
    std::erase_if(things, [&](const Thing& thing) { return IsWithin(*thing.object, place); });
}
void Draft::Tell(std::string words) {
    // An added text has no label, so neither Of nor OfLabel finds it later.
    if (!words.empty()) texts.push_back({std::move(words)});
}
void Draft::TellFirst(std::string words) {
    if (!words.empty()) texts.insert(texts.begin(), {std::move(words)});
}
void Draft::TellOnly(std::string words) {
    texts.clear();
    Tell(std::move(words));
}
void Draft::BeginWith(std::string_view words) {
    // Without a text the words need an empty one to go into, and then stand alone.
    if (texts.empty()) texts.emplace_back();
    texts.front().words.insert(0, words);
}

std::string RowDraft::Joined() const {
    std::string all;
    for (const Draft::Text& text : texts) Append(all, text.words, " | ");
    return all;
}
void RowDraft::PutFirst(const Label& name) {
    const auto text = TextOf(*this, name.object());
    // Only this text moves, and the others keep their order: A, B, C with C as the name becomes C,
    // A, B.
    if (text != texts.end()) std::rotate(texts.begin(), text, text + 1);
}

std::string* PartDraft::HeadingOf(const UISheet& list) {
    const auto heading = std::ranges::find(rows, &list.object(), &RowDraft::heading);
    // A row with `heading` set must have at least one text, as front() needs one.
    return heading == rows.end() ? nullptr : &heading->texts.front().words;
}
Thing* PartDraft::GreyOf(const Component& button) {
    const auto thing = std::ranges::find(grey, &button.object(), &Thing::object);
    return thing == grey.end() ? nullptr : &*thing;
}
void PartDraft::TellAsGrey(const Component& button) {
    const auto thing = std::ranges::find(things, &button.object(), &Thing::object);
    if (thing == things.end()) return;
    grey.push_back(std::move(*thing));
    things.erase(thing);
}
// `at` may run from 0 to the number of rows, which appends.
void PartDraft::InsertRow(std::ptrdiff_t at, std::string words) {
    rows.insert(rows.begin() + at, RowDraft())->Tell(std::move(words));
}
SeenPart PartDraft::Finished() && {
    SeenPart part{.about = "window", .title = std::move(title), .window = window, .subject = std::move(subject)};
    for (Draft::Text& text : texts) part.texts.push_back(std::move(text.words));
    for (RowDraft& row : rows) {
        part.rows.push_back({row.Joined(), std::move(row.things)});
        // Set only now, since NameOf takes the finished row. `news` and the flags aren't carried
        // over; they stay in the draft.
        for (Thing& thing : part.rows.back().things) thing.row = NameOf(part.rows.back());
    }
    for (Thing& thing : grey) part.grey.push_back(std::move(thing.name));
    part.things = std::move(things);
    return part;
}

}  // namespace game
