/*
 * Collects what a row or a window shows and hands it on as texts for a draft. Each text has two
 * forms: plain, as it stands or with its name, and counted, with what its number means. OfWindow
 * tells the counted form and adds contents, grade and heroes itself. OfRow, which Joined uses,
 * changes nothing and prefers the plain form beside words or pictures, so TellStars or
 * TellContents has to run before it if their words are to appear.
 */
#include "terminal/Written.h"

#include <algorithm>
#include <cctype>
#include <optional>

#include "core/text/Format.h"
#include "terminal/Draft.h"
#include "terminal/Texts.h"
#include "terminal/words/PlainWords.h"
#include "terminal/words/Said.h"
#include "ui/shop/FlipClock.h"

namespace game {

// Some clocks have "00:" in one label, and the seconds in the next.
static bool IsHalfAClock(std::string_view text) {
    return text.size() > 1 && text.back() == ':' && std::isdigit(static_cast<unsigned char>(text[text.size() - 2]));
}
// In a row, most numbers stand alone beside words. These have a name there, too.
static bool IsNamedInRows(const Label& label) {
    const std::string what = PlainWords(label.object().name);
    return what.starts_with("Level") || what == "Battle power";
}
static bool Tells(const std::vector<Written::Text>& texts, const std::string& name) {
    return std::ranges::any_of(texts, [&](const auto& text) { return text.plain.find(name) != text.plain.npos; });
}

void Written::Add(const std::string& text, const Label& label, std::optional<std::string_view> known) {
    const auto goOn = [&](std::string_view separator) {
        texts.back().plain.append(separator) += text;
        texts.back().counted.append(separator) += text;
        texts.back().from.push_back(&label.object());
    };
    // The rest of a clock joins first, before its label's name or meaning is looked at.
    if (!texts.empty() && IsHalfAClock(texts.back().counted)) return goOn("");
    std::string about = PlainWords(label.object().name);  // a caption and its number are "lblExpName" and "lblExp"
    if (about.ends_with(" name")) about.resize(about.size() - std::string_view(" name").size());
    // A number joins the text before it if both labels have the same name, apart from " name".
    if (!HasLetter(text) && about == caption && !about.empty()) return goOn(" ");
    hasWords |= HasLetter(text) && label.object().name != "lbl_lock";  // "lbl_lock" is on a unit, which has a picture
    const std::string counted = Counted(text, label, known);
    // A price stays bare in the plain form; OfRow takes its counted form instead.
    const bool isNamed = (known || IsNamedInRows(label)) && !IsPrice(counted);
    texts.push_back({isNamed ? counted : text, counted, {&label.object()}});
    caption = HasLetter(text) ? about : "";
}
void Written::Add(const std::string& text) {
    texts.push_back({text, text});
}
void Written::Add(const FlipClock& clock) {
    std::string time;
    for (std::size_t i = 0; i < clock.arrlbl_Time.size(); ++i) {
        const std::string text = clock.arrlbl_Time[i]->text;
        // Days are told only if there are any: "02", "14", "05" gives "02D 14:05" in English, and
        // "00" gives "14:05".
        if (i == 0 && text != "00") time = text + Said("D");
        if (i > 0) Append(time, text, i == 1 ? " " : ":");
    }
    Add(Said("time left:") + " " + time);
}
void Written::AddPicture(const std::string& name, bool isFace) {
    // The separator depends on the picture before this one: behind a face, a new group begins.
    Append(pictures, name, std::exchange(endsWithFace, isFace) ? " | " : " ");
}
void Written::AddContent(const std::string& name, Written tile) {
    hasLook = true;
    // Joined doesn't tell stars, so they have to become a text first.
    tile.TellStars();
    tile.pictures.clear();
    isTaken |= tile.isTaken;
    isChosen |= tile.isChosen;
    contents.emplace_back(name, tile.Joined(" "));
}
void Written::TellStars() {
    // Resets the stars, so a second call adds nothing.
    const std::string grade = stars > 0 ? *Format(Said("grade {0}"), std::exchange(stars, 0)) : "";
    if (!grade.empty() && std::ranges::find(texts, grade, &Text::plain) == texts.end()) Add(grade);
}
void Written::TellContents() {
    TellStars();
    for (const auto& [name, more] : std::exchange(contents, {})) {
        if (Tells(texts, name)) continue;
        // Lets OfRow tell words instead of pictures from now on.
        hasWords = true;
        Add(more.empty() ? name : name + " " + more);
    }
}

std::vector<Draft::Text> Written::OfWindow() {
    TellContents();
    // Goes from the last hero to the first, so that an insertion doesn't shift the earlier places.
    for (; !heroes.empty(); heroes.pop_back()) {  // a window's pictures aren't told, so heroes need their names
        const auto& [at, hero] = heroes.back();
        const auto names = [&](const Text& text) { return text.counted.find(hero) != text.counted.npos; };
        if (std::ranges::none_of(texts, names))
            texts.insert(texts.begin() + static_cast<std::ptrdiff_t>(at), {hero, hero});
    }
    std::vector<Draft::Text> all;
    for (const Text& text : texts) all.push_back({text.counted, text.from});
    return all;
}
std::vector<Draft::Text> Written::OfRow() const {
    std::vector<Draft::Text> all;
    const bool isClear = hasWords || !pictures.empty();
    if (!hasWords && !pictures.empty()) all.push_back({pictures});
    // Runs one step past the last text, for heroes that stand behind it.
    for (std::size_t i = 0; i <= texts.size(); ++i) {
        for (const auto& [at, hero] : heroes) {  // beside words, no other pictures are told
            if (at == i && hasWords && !Tells(texts, hero)) all.push_back({hero});
        }
        if (i == texts.size()) break;
        const std::string& words = isClear && !IsPrice(texts[i].counted) ? texts[i].plain : texts[i].counted;
        if (words.empty()) continue;
        // A number at the beginning joins the picture or hero already there.
        if (i > 0 || HasLetter(words) || all.empty()) {
            all.push_back({words, texts[i].from});
        } else {  // "Oil 500"
            all.back().words += " " + words;
            all.back().from = texts[i].from;
        }
    }
    return all;
}
std::string Written::Joined(std::string_view separator) const {
    std::string all;
    for (const Draft::Text& text : OfRow()) Append(all, text.words, separator);
    return all;
}

}  // namespace game
