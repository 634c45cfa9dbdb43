/*
 * Runs the functions that other files list for classes of windows and rows, and holds helpers that
 * those functions share. TellMore is the way in: TellersOf picks the functions whose class test
 * accepts the shown object, remembers them by class, and TellMore calls them in list order on the
 * same draft, so a later one sees what an earlier one changed. Most helpers look up an entry that
 * is already in the draft and change its words, so they need a filled draft and leave it alone
 * when the entry isn't there.
 */
#include "terminal/windows/Tellers.h"

#include <algorithm>
#include <optional>
#include <typeindex>
#include <unordered_map>

#include "core/text/Format.h"
#include "core/text/Text.h"
#include "terminal/Draft.h"
#include "terminal/Screen.h"
#include "terminal/Texts.h"
#include "terminal/words/Said.h"
#include "ui/controls/CountSelector.h"
#include "ui/system/GUIDisplayBase.h"

namespace game {

// A list takes part only if it is declared here and also named in WindowsBySubject. Constants at
// namespace scope are private to their file unless they say extern, so the definitions have to say
// it too.
extern const std::vector<WindowTeller> kBaseWindows, kBattlesWindows, kChatWindows, kEventsWindows, kFieldWindows,
    kGuildWindows, kHeroesWindows, kItemsWindows, kMailWindows, kMainWindows, kMissionsWindows, kModesWindows,
    kPlayerWindows, kShopWindows, kStoryWindows, kTroopsWindows;
// Mail, modes and story have no list of rows.
extern const std::vector<RowTeller> kBaseRows, kBattlesRows, kChatRows, kEventsRows, kFieldRows, kGuildRows,
    kHeroesRows, kItemsRows, kMainRows, kMissionsRows, kPlayerRows, kShopRows, kTroopsRows;

template <class Teller>
using Subjects = std::vector<std::reference_wrapper<const std::vector<Teller>>>;
// The table refers to the lists instead of copying them, so the pointers that TellersOf keeps
// point into the lists themselves.
static const Subjects<WindowTeller>& WindowsBySubject() {
    static const Subjects<WindowTeller> all = {kBaseWindows,   kBattlesWindows, kChatWindows,     kEventsWindows,
                                               kFieldWindows,  kGuildWindows,   kHeroesWindows,   kItemsWindows,
                                               kMailWindows,   kMainWindows,    kMissionsWindows, kModesWindows,
                                               kPlayerWindows, kShopWindows,    kStoryWindows,    kTroopsWindows};
    return all;
}
static const Subjects<RowTeller>& RowsBySubject() {
    static const Subjects<RowTeller> all = {kBaseRows,   kBattlesRows, kChatRows,  kEventsRows, kFieldRows,
                                            kGuildRows,  kHeroesRows,  kItemsRows, kMainRows,   kMissionsRows,
                                            kPlayerRows, kShopRows,    kTroopsRows};
    return all;
}
// Looks up the functions for each class only once.
template <class Teller>
static const std::vector<const Teller*>& TellersOf(const auto& shown, const Subjects<Teller>& subjects) {
    // Windows and rows have a map each, since every instantiation has its own static. The key is
    // the object's real class, not the base class it is passed as, so isFor may depend on nothing
    // but the class.
    static std::unordered_map<std::type_index, std::vector<const Teller*>> known;
    // A class without functions keeps an empty vector. A call before the lists are filled at
    // program start would also leave an empty one for good.
    const auto [own, isNew] = known.try_emplace(typeid(shown));
    for (const auto& subject : subjects) {
        for (const Teller& teller : subject.get()) {
            if (isNew && teller.isFor(shown)) own->second.push_back(&teller);
        }
    }
    return own->second;
}
void TellMore(const GUIDisplayBase& window, PartDraft& part) {
    // A window is its own part, so the draft goes in twice to fit the signature shared with rows.
    for (const WindowTeller* const teller : TellersOf(window, WindowsBySubject())) teller->tell(window, part, part);
}
void TellMore(const UISheetBlockBase& block, RowDraft& row, PartDraft& part) {
    for (const RowTeller* const teller : TellersOf(block, RowsBySubject())) teller->tell(block, row, part);
}

void Warn(PartDraft& part, const Component& attack, const std::string& warning) {
    if (Thing* const thing = part.Of(attack)) thing->warning = warning;
}
void MarkChosen(Thing& thing) {
    // The exchange sets the flag and returns its old value, so a second call adds no second mark.
    if (!std::exchange(thing.isChosen, true)) thing.name += Mark("chosen");
}
void MarkGrade(std::int64_t grade, PartDraft& part) {
    // Grades count from 1 and the buttons from 0: grade 3 is m_listBtnSelect2.
    const auto known = std::ranges::find(part.things, "m_listBtnSelect" + std::to_string(grade - 1), &Thing::ownName);
    if (known != part.things.end()) MarkChosen(*known);
}
// Where the window has a slider for how many, this adds a field in which the player types the number.
void AddSlider(const GUIDisplayBase& window, CountSelector& count, PartDraft& part) {
    const auto isPlus = [](const Thing& thing) {
        const std::string name = ToLower(thing.ownName);
        return name.find("plus") != name.npos || name.find("increase") != name.npos;
    };
    const auto more = std::ranges::find_if(part.things, isPlus);
    // The field goes next to a plus button, so without one there is none. It also takes a choice
    // of three or more.
    if (more == part.things.end() || count.Most() <= 2) return;
    const auto slide = [it = Ref<const GUIDisplayBase>(window),
                        &count](std::optional<std::int64_t> typed) -> std::optional<std::int64_t> {
        // The selector is held by plain reference, so the window has to be checked before it is
        // used.
        if (!it || !it->IsOpened()) return std::nullopt;
        if (typed) count.Choose(*typed);
        // Reports what the selector holds after the choice, which need not be the number typed.
        return count.Count();
    };
    const std::string name = *Format(Said("Write {0}"), Said("how many")) + ": " + std::to_string(count.Count());
    const auto touch = [it = Ref<const GUIDisplayBase>(window)] { return bool(it); };
    // Inserting can move the other things, so a pointer to one taken before this call must not be
    // used after it.
    part.things.insert(more + 1, {name, "count", touch, more->object, Extra::None, false, slide});
}
void NameHeadquarters(const Label& level, Draft& player) {
    // Keeps everything from the first digit on: "Lv. 12" becomes "Headquarters 12". A text without
    // digits stays as it is.
    std::string* const told = player.Of(level);
    const std::size_t digit = told ? told->find_first_of("0123456789") : std::string::npos;
    if (digit != std::string::npos) *told = Said("Headquarters") + " " + told->substr(digit);
}
void TellTicks(PartDraft& part) {
    const auto tell = [](Thing& thing, const char* tick, std::string_view ticked) {  // false: it isn't ticked
        const SceneObject* const mark = thing.object->child(tick);
        if (mark) thing.name += Mark(mark->active() ? ticked : "not chosen");
        // A thing without such a mark counts as ticked, so it doesn't spoil the answer for the
        // whole list.
        return !mark || mark->active();
    };
    bool isAll = true;
    for (RowDraft& row : part.rows) {
        // The right side runs even when isAll is false already, so later things still get their
        // marks.
        for (Thing& thing : row.things)
            isAll &= tell(thing, "sprCheckMark", "chosen") && tell(thing, "check", "chosen");
    }
    // Has to follow the rows, because the words for the mark that selects all depend on isAll.
    for (Thing& thing : part.things) {
        tell(thing, "check", "chosen");
        tell(thing, "spr_allSelectCheck", isAll ? "chosen" : "chosen, but for some");
    }
}
std::string WhetherDone(bool isDone) {
    return Said(isDone ? "Needed, and done:" : "Needed:") + " ";
}

}  // namespace game
