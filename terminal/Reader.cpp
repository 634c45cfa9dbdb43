/*
 * Reads the tree of objects in one window into a draft of its title, texts, rows and buttons, with
 * a function for each thing that touches it. Look decides what an object is; LookInside gathers
 * the labels, pictures, fields and ticks below it into a Written, and that becomes the name of the
 * button or the text of the row around them. When the walk is done, several steps in a fixed order
 * add scrolling and headings and improve the names. All of them share the state of one
 * WindowReader, which ReadWindow makes anew for each window.
 */
#include "terminal/Reader.h"

#include <algorithm>
#include <cctype>
#include <functional>
#include <map>
#include <optional>
#include <span>

#include "core/Enums.h"
#include "core/ObjID.h"
#include "core/text/Format.h"
#include "core/text/Text.h"
#include "engine/Touch.h"
#include "terminal/Draft.h"
#include "terminal/Screen.h"
#include "terminal/Texts.h"
#include "terminal/Written.h"
#include "terminal/windows/Tellers.h"
#include "terminal/words/KnownWords.h"
#include "terminal/words/PlainWords.h"
#include "terminal/words/Said.h"
#include "ui/buttons/UIButtonEx.h"
#include "ui/items/ListedContent.h"
#include "ui/main/GUI_WindowTitleMenuBar.h"
#include "ui/sheets/UISheet.h"
#include "ui/shop/FlipClock.h"
#include "ui/slots/GUI_HeroSlot.h"
#include "ui/slots/GUI_UnitSlot.h"
#include "ui/slots/TileContent.h"
#include "ui/system/GUIDisplayBase.h"
#include "ui/system/PopupDisplay.h"

namespace game {

// Pictures of items are often buttons, too, but in many places nothing listens to them.
static bool IsHeard(UIButtonBase& button) {
    // A button that has no click event to ask counts as heard. A UIButtonEx may also be listened
    // to by press or release alone.
    const Event<void()>* const clicks = button.eventOnClick();
    const auto* const own = dynamic_cast<const UIButtonEx*>(&button);
    return !clicks || clicks->size() > 0 || (own && own->onPress.size() + own->onRelease.size() > 0);
}
static bool AnswersTouches(UIButtonBase& button) {
    return IsOn(button) && IsHeard(button);
}
bool HearsTouches(const UISheetBlockBase& row) {
    UIButtonBase* const button = row.object().get<UIButtonBase>();
    if (!button || !AnswersTouches(*button)) return false;
    UISheet& sheet = *row.Sheet();
    const Event<void()>* const clicks = button->eventOnClick();  // the first listener is the sheet itself
    // One listener alone proves nothing here. The touch leads somewhere if the sheet passes clicks
    // on, selects rows or centres them, or if somebody besides the sheet listens to the button.
    return sheet.onEvent[eSheetEvent::ItemClicked].size() > 0 || sheet.m_selectStyle != UISheet::eStyle::NonSelect ||
           sheet.m_itemCenterFocused || !clicks || clicks->size() > 1;
}
static bool MarksChosen(const SceneObject& object) {
    constexpr std::string_view kMarks[] = {
        "select",       "goSelect",   "go_Select",       "goSelected",         "go_Selected", "obj_Selected",
        "spr_Selected", "now_Pick",   "go_spriteSelect", "obj_buildingSelect", "m_sprSelect", "spr_tabSelect",
        "m_goSelected", "m_goSelect", "spr_Select",      "sprSelect",          "selected"};
    // The mark must be showing: a hidden one means that the thing isn't chosen.
    return object.active() && std::ranges::count(kMarks, object.name) > 0;
}
static bool MarksNew(const SceneObject& object) {  // only marks without a number
    constexpr std::string_view kMarks[] = {"goNewMark", "m_goNewMark", "go_NewMark", "go_Newmark",
                                           "newMark",   "goNew",       "go_New"};
    // A mark with a label in it is left to LookAt, which reads its text.
    return object.active() && std::ranges::count(kMarks, object.name) > 0 && object.getAll<Label>().empty();
}
static bool IsMarkedBeside(const SceneObject& button) {
    const SceneObject* const place = button.parent();
    // A mark beside a button may belong to a neighbour. It counts only where the place seems to
    // hold one button: the button is called "btn", or the place's name ends in a digit, as in
    // "slot3".
    const bool isOneOfSeveral = place && !place->name.empty() &&
                                (button.name == "btn" || std::isdigit(static_cast<unsigned char>(place->name.back())));
    return isOneOfSeveral &&
           std::ranges::any_of(place->children(), [](const auto* child) { return MarksChosen(*child); });
}

// An empty name means that the picture tells nothing; Look then treats it like any other object.
std::string NameOf(const TileContent& tile) {
    if (tile.id.Category() == EnumCategory::IsleResource) return Said("Gold mine");  // a prize for servers
    const bool isCoupon = tile.id.Category() == EnumCategory::Coupon;  // an item that the shop's server keeps
    // A coupon is looked up as the item of the same KIND.
    const ObjID id = isCoupon ? ObjID(EnumCategory::Item, tile.id.KIND()) : tile.id;
    const std::string name = id.IsEmpty() ? "" : OneLine(NameOfContent(id));
    return name.starts_with('(') ? "" : name;  // "(Coupon.7)" is no name; its name stands beside it
}
static std::string WrittenIn(const Input& input) {
    const std::string text = OneLine(*input.value);
    return text.starts_with("Lv.") ? InOwnWriting(text) : text;  // the client proposes such a name for a place
}
// The kind of troops that the number on this part's card counts, since a squad may have several.
static std::string CountedTroops(const SceneObject& part) {
    const auto* const card = part.getAbove<GUI_UnitSlot>();
    // Where either is hidden the result is empty, and LookAt reads the number and the portrait as
    // usual.
    const bool isCounted = card && card->lbl_level->isVisible() && card->spr_portrait->isVisible();
    return isCounted ? std::string(SaidWords(PlainWords(card->spr_portrait->spriteName))) : "";
}
static std::string LostTroops(const SceneObject& losses) {  // the card beside the number shows which troops
    const auto cards = losses.parent() ? losses.parent()->getAll<GUI_UnitSlot>() : std::vector<GUI_UnitSlot*>();
    if (cards.empty()) return "";
    // The second argument is the mark "{1}" itself, so the mark survives this Format and the
    // number can be filled in later.
    return *Format(Said("{0} lost: {1}"), SaidWords(PlainWords(cards[0]->spr_portrait->spriteName)), "{1}");
}
static bool HasValue(const SceneObject& title) {  // if so, the title belongs to that number, not to the window
    return title.parent() && title.parent()->child("lblValue");
}
// In such a list the row with index 0 is at the bottom. Insert and AddFurther turn their
// directions round for it.
static bool IsFromBelow(const UISheet& sheet) {
    return sheet.m_itemAccumDirection == eDirection::BottomToTop;
}
// A tab's button and its text are separate objects. Their names end with the same digit, which this returns.
static std::optional<int> TabOf(std::string_view name) {
    // "btn_Tab2" gives 2. "Tab2" is too short to count, and "ategories" fits with a capital or a
    // small C before it.
    const bool isTab = name.size() > 4 && std::isdigit(static_cast<unsigned char>(name.back())) &&
                       (ToLower(name).find("tab") != std::string::npos || name.find("ategories") != name.npos);
    return isTab ? std::optional(name.back() - '0') : std::nullopt;
}
// A touch of the picture that shows what a row is about only explains it.
static void NamePictures(RowDraft& row) {
    for (Thing& thing : row.things) {
        const auto* const tile = thing.object->get<TileContent>();
        const std::string content = tile ? NameOf(*tile) : "";
        // Only where the row's first text is just the name of what the picture shows. With a
        // picture "Bread 5" in a row "Bread", the row becomes "Bread 5" and the picture "About
        // it".
        if (content.empty() || row.texts.empty() || row.texts.front().words != content) continue;
        if (thing.name.starts_with(content)) row.texts.front().words = thing.name;  // with the number on the picture
        thing.name = Said("About it");
    }
}

// Serves for a single Read: m_part is moved out at its end, and m_windowsWords points to a local
// variable of it.
class WindowReader {
public:
    PartDraft Read(const GUIDisplayBase& window) {
        m_part.window = window.OpenStamp();
        // Must be set before TitleOf and Look, which find words by the class.
        m_class = window.classInfo().name;
        m_part.title = TitleOf(window);
        Written words;
        // LookAt compares addresses with this to know that a label stands in the window itself,
        // not in a button or row.
        m_windowsWords = &words;
        Look(window.object(), words, nullptr);
        m_part.texts = words.OfWindow();
        // Comes before AddFurther, so that the scrolling things stay at the end. Things in the
        // same place keep the order of the tree.
        std::ranges::stable_sort(m_part.things, [](const Thing& a, const Thing& b) {  // top to bottom, left to right
            const Vec3 left = a.object->position(), right = b.object->position();
            return left.y != right.y ? left.y > right.y : left.x < right.x;
        });
        for (UISheet* const sheet : window.object().getAll<UISheet>()) AddFurther(*sheet);
        AddHeadings();
        NameTabs();
        NameChosen();
        // Comes before TellApart: stalls that are named after different goods no longer share a
        // name, and need no further text.
        NameStalls();
        TellApart();
        // Must be last, since NameTabs and NameStalls go by the names of the objects, and
        // "stall/btn_buy" would no longer be "btn_buy".
        NameNamesakes();
        return std::move(m_part);
    }

private:
    std::string TitleOf(const GUIDisplayBase& window) {
        std::string title;
        if (const auto* const popup = dynamic_cast<const PopupDisplay*>(&window)) {
            for (const auto& label : popup->m_titleLabels) {
                if (!label) continue;
                Append(title, TextOf(*label), " ");
                // LookInside skips these labels, or the title would be told again among the texts.
                m_titles.push_back(label.get());
            }
        }
        m_hasTitle = !title.empty() || dynamic_cast<const IUseWindowTitleMenuBar*>(&window);  // the title bar has it
        if (!title.empty()) return title;
        // A title made from the class is a stopgap: while m_hasTitle is false, LookAt may replace
        // it with a label from the window.
        const auto known = KnownWords(m_class, "");
        return known ? std::string(*known) : Said(PlainWords(m_class));
    }

    // Words for the nearest parent come first.
    std::optional<std::string_view> Known(const SceneObject& object) const {
        // Goes up as far as the window, so the same object name can have other words in another
        // place. The words "-" mean that a thing is to be left out.
        for (const SceneObject* above = object.parent(); above; above = above->parent()) {
            const auto known = above->name.empty() ? std::nullopt : KnownWords(above->name, object.name);
            if (known) return known;
            if (above->get<GUIDisplayBase>()) break;
        }
        // Then come the words for this class of window, and last those that hold in any window.
        const auto known = KnownWords(m_class, object.name);
        return known ? known : KnownWords("", object.name);
    }

    void Look(const SceneObject& object, Written& words, RowDraft* row) {
        // Nothing below a hidden object is read, so its buttons can't be offered.
        if (!object.active()) return;
        const auto* const block = object.get<UISheetBlockBase>();
        // A block without an item is passed over. The others become rows of the part, even when
        // their sheet lies inside another row.
        if (block) return block->LinkedWithItem() ? LookAtRow(object, *block) : void();
        if (const auto* const clock = object.get<FlipClock>()) return words.Add(*clock);
        UIButtonBase* const button = object.get<UIButtonBase>();
        const auto* const tile = object.get<TileContent>();
        const std::string content = tile ? game::NameOf(*tile) : "";
        // Pictures inside rows don't count for the subject: they say what is listed, not what the
        // window is about.
        if (!row && tile) m_part.subject += std::to_string(tile->id.ContentID()) + " ";
        const bool isButton = button && AnswersTouches(*button);
        // In a row, a button that is off gives no grey name; its texts go to the row instead.
        // Buttons without listeners are no grey buttons either, since they wouldn't do anything
        // when on.
        const bool isGrey = button && !row && content.empty() && !IsOn(*button) && IsHeard(*button);
        if (!isButton && !isGrey && content.empty()) return LookInside(object, words, row);
        // Catches the texts inside the button, so that they make its name and don't appear among
        // those of the window.
        Written own;
        // A title on a button isn't the window's title.
        const bool hadTitle = std::exchange(m_hasTitle, m_hasTitle || isButton || isGrey);
        LookInside(object, own, row);
        m_hasTitle = hadTitle;
        if (!isButton && !isGrey) return words.AddContent(content, own);
        if (isButton && !content.empty()) {
            // The content is added to a fresh Written, because `own` is itself read from in that
            // call.
            Written all;
            all.AddContent(content, own);
            own = std::move(all);
        }
        if (isButton) own.TellContents();
        // Has to come after `own` was replaced above, or the mark would be lost.
        own.isChosen |= IsMarkedBeside(object);
        // A price with its unit needs no picture of the currency.
        const auto tellsUnit = [](const Written::Text& text) {
            return IsPrice(text.counted) && std::isalpha(text.counted.back());
        };
        if (isButton && std::ranges::any_of(own.texts, tellsUnit)) own.pictures.clear();
        const std::string name = NameOf(*button, own);
        if (name.empty()) return;
        auto& things = isGrey ? m_part.grey : Things(row);
        // The touch holds a Ref and gives false if the button is gone by then, so it may be called
        // long after the reading.
        things.push_back({name, object.name, [it = Ref<UIButtonBase>(*button)] { return it && tap(*it); }, &object});
        things.back().isChosen = own.isChosen;
    }
    // Number of a star, from 1; 0: no star. Several rows of stars may show the same grade.
    int StarOf(const SceneObject& object) const {
        // The digits count from 0: "m_ListStar4" is the fifth star. LookForMarks keeps the highest
        // one it meets, which is the grade.
        constexpr std::string_view kStars[] = {"m_listTierActive", "listGradeUIActive", "spr_tier_right",
                                               "go_ActiveGrade",   "m_ListStar",        "spr_Awaken"};
        const std::string_view name = object.name;
        const bool isNumbered = !name.empty() && std::isdigit(static_cast<unsigned char>(name.back()));
        const bool isStar = isNumbered && std::ranges::count(kStars, name.substr(0, name.size() - 1)) > 0;
        return isStar && Known(object) != "-" ? name.back() - '0' + 1 : 0;
    }
    void LookInside(const SceneObject& object, Written& words, RowDraft* row) {
        // Notes how many texts came before this card. The portrait inside is stored with that
        // number, so it must be set before the children are read.
        if (object.get<GUI_HeroSlot>()) words.card = words.texts.size();
        const auto* const label = object.get<Label>();
        if (label && std::ranges::find(m_titles, label) == m_titles.end()) LookAt(*label, words);
        LookForMarks(object, words);
        if (const auto* const picture = object.get<Sprite>(); picture && picture->isVisible()) LookAt(*picture, words);
        if (Input* const input = object.get<Input>()) {
            const auto known = Known(object);  // only given where there are several fields
            const std::string what = known ? *Format(Said("Write {0}"), *known) : Said("Write");
            // A field is selected rather than tapped. It may vanish in doing so, so the answer is
            // taken afterwards.
            const auto write = [it = Ref<Input>(*input)] {
                if (it) it->setSelected(true);
                return bool(it);
            };
            // An empty field is called "Write", one with a text "Write: Kim". Its own name starts
            // with "write ", which keeps it apart from a button on the same object.
            Things(row).push_back({what + (input->value->empty() ? "" : ": " + WrittenIn(*input)),
                                   "write " + object.name, write, &object, Extra::Write, input->value->empty()});
        }
        if (const Toggle* const toggle = object.get<Toggle>()) {
            const auto known = Known(object);
            const std::string what = known ? std::string(*known) : Said(PlainWords(object.name));
            Things(row).push_back({what + Mark(*toggle->value ? "on" : "off"), object.name,
                                   [it = Ref<const Toggle>(*toggle)] { return it && tap(*it); }, &object});
        }
        constexpr std::string_view kTicks[] = {"tick", "m_goAutoAccelerationCheck", "spr_ToggleAutoRefill",
                                               "sprAutoSkillTargetSelect", "go_Pinned"};
        for (const SceneObject* const child : object.children()) {
            // Asked here because Look turns back at hidden children. Without any tick isTicked
            // stays unset, and that is not the same as "off".
            if (std::ranges::count(kTicks, child->name) > 0) words.isTicked = child->active();
            Look(*child, words, row);
        }
    }
    void LookForMarks(const SceneObject& object, Written& words) const {
        constexpr std::string_view kTaken[] = {"goChecked", "goCheckCompletion", "spr_Check", "go_Taken",
                                               "go_Received"};
        const SceneObject* const above = object.parent();
        // "obj_select" means chosen only on the card of a hero or a unit.
        const bool isOnCard = above && (above->get<GUI_HeroSlot>() || above->get<GUI_UnitSlot>());
        words.stars = std::max(words.stars, StarOf(object));
        // Marks may lie anywhere inside a button or row, so one is enough and none of the others
        // takes it back.
        words.isTaken |= std::ranges::count(kTaken, object.name) > 0;
        words.isChosen |= MarksChosen(object) || (isOnCard && object.name == "obj_select");
        words.isNew |= MarksNew(object);
        words.hasLook |= object.get<TextureWidget>() != nullptr;
    }
    void LookAt(const Label& label, Written& words) {
        const SceneObject& object = label.object();
        auto known = Known(object);
        const std::string troops = object.name == "lbl_level"       ? CountedTroops(object) + ":"
                                   : object.name == "lbl_DeadCount" ? LostTroops(object)
                                                                    : "";
        // The colon alone has a length of 1, so this asks whether any troops were found. They then
        // replace the words known for the label.
        if (troops.size() > 1) known = troops;
        std::string text = known == "-" ? "" : TextOf(label);
        const bool isAmount = !text.empty() && std::isdigit(static_cast<unsigned char>(text[0]));
        if (object.name == "lblBuffText" && !isAmount) known.reset();  // it is a level, say, or the reason for the buff
        // True for "0:00" and "00:00:00", but for an empty text as well, which is why the line for
        // "(at once)" asks again.
        const bool isOver = text.find_first_not_of("0:") == text.npos;
        if (known && known->ends_with(" in") && isOver) text.clear();  // nothing to wait for
        if (known == SaidWords("(it takes {0})") && isOver && !text.empty()) {
            text.clear();
            words.Add(Said("(at once)"));
        }
        if (const auto tab = TabOf(object.name)) {
            // The text is kept for NameTabs and isn't told with the window, since the button it
            // belongs to is a separate object.
            m_tabs[*tab] = text;
        } else if (!m_hasTitle && !known && &words == m_windowsWords && !HasValue(object) && !text.empty() &&
                   ToLower(object.name).find("title") != std::string::npos) {
            // The first such label wins. Later ones are ordinary texts, and so are those on
            // buttons, for which Look sets m_hasTitle meanwhile.
            m_hasTitle = true;
            m_part.title = text;
        } else if (!text.empty() && (words.texts.empty() || words.texts.back().plain != text)) {
            // Two labels in a row with the same text are told once.
            words.Add(text, label, known);
        }
    }
    void LookAt(const Sprite& picture, Written& words) const {
        const SceneObject& object = picture.object();
        // CountedTroops has already put this picture into the words for the number.
        if (object.name == "spr_portrait" && !CountedTroops(object).empty()) return;
        // Set before the name is looked for, so a picture without words still keeps its row from
        // passing for a gap.
        words.hasLook = true;
        const std::string& look = picture.spriteName;
        const bool isFrame = look.starts_with("Win32_");  // of a button, say
        // "Icon_RankMark_03" becomes "Rank 3".
        const std::string shown = isFrame                               ? ""
                                  : look.starts_with("Icon_RankMark_0") ? Said("Rank") + " " + look.back()
                                                                        : PlainWords(look);
        const auto known = shown.empty() ? std::nullopt : Known(object);
        // Known words with a place in them take the picture's name into it, and the result is told
        // as a text rather than a picture.
        if (known && HoldsForTexts(*known)) {
            const bool isNoun = object.name == "m_sprHero" || object.name == "sprRank" || known->starts_with("{0} ") ||
                                known->ends_with(": {0}");  // stands first, so it keeps its capital
            words.Add(*Format(*known, isNoun ? Said(shown) : Within(shown)));
            words.caption = PlainWords(object.name);  // a number may follow
            return;
        }
        const std::string name = Said(shown);
        // The same picture is told once for each button or row.
        if (known == "-" || words.pictures.find(name) != std::string::npos) return;
        const bool isFace = object.name.find("ortrait") != std::string::npos;
        if (isFace && object.parent() && object.parent()->get<GUI_HeroSlot>())
            words.heroes.emplace_back(words.card, name);
        words.AddPicture(name, isFace);
    }

    // Rows

    void LookAtRow(const SceneObject& object, const UISheetBlockBase& block) {
        RowDraft row;
        Written words;
        std::string several;
        // A block may show several things side by side. Each is read into its own Written; their
        // texts are joined with " | " and the things with "; ".
        const std::vector<const SceneObject*> parts = PartsOf(block);
        for (const SceneObject* const part : parts) {
            words = {};
            words.pictures = Said(KindOf(block));
            LookInside(*part, words, &row);
            words.TellContents();
            Append(several, words.Joined(" | "), "; ");
        }
        row.texts = parts.size() > 1 ? std::vector<Draft::Text>{{several}} : words.OfRow();
        row.isTaken = words.isTaken;
        row.isChosen = words.isChosen || block.IsSelected();
        row.isNew = words.isNew;
        TellMore(block, row, m_part);
        // Must come before the row itself is made a thing: that clears the texts which are
        // compared here, and puts a further thing among the pictures.
        NamePictures(row);
        // Said again because TellMore had the row in between: a selected block ends up chosen in
        // any case.
        row.isChosen |= block.IsSelected();
        if (row.isTaken) row.Tell(Said("taken"));
        if (row.isNew) row.Tell(Said("new"));
        const bool isGap = !words.hasLook && row.things.empty();
        // A row with a picture and nothing else is not empty, and gets a number for a name. One
        // with buttons but no text is empty: its buttons stand for it.
        const bool isEmpty = row.texts.empty() && (isGap || !row.things.empty());  // the things in it say everything
        const std::string place = *Format("{0} {1}", block.Sheet()->object().name, block.Index() + 1);
        if (!row.onlyTells && !isEmpty && HearsTouches(block)) {
            // Index 2 is called "No. 3". LinesOf puts rows with such names on a shared line.
            std::string name = row.texts.empty() ? *Format("{0} {1}", Said("No."), block.Index() + 1) : row.Joined();
            if (row.isChosen) Append(name, Said("chosen"), " | ");
            const auto touch = [it = Ref<UIButtonBase>(object.get<UIButtonBase>())] { return it && tap(*it); };
            // Goes to the front, where NameChosen looks for the name of the row. The texts are
            // cleared next, since this name holds them now.
            row.things.insert(row.things.begin(), {name, place, touch, &object});
            row.things.front().isChosen = row.isChosen;
            row.texts.clear();
        }
        for (Thing& thing : row.things) thing.subject = place;  // another row may soon use the same button
        Insert(std::move(row), block);
    }
    void Insert(RowDraft row, const UISheetBlockBase& block) {
        const UISheet* const sheet = block.Sheet();
        // Kept sorted. If rows 4 and 6 were read and 5 comes, it goes between them. In a list from
        // below with rows 0 and 1, row 2 goes before both: 2 - 2 = 0.
        auto& places = m_places[sheet];  // blocks serve rows in any order
        const auto place = std::ranges::upper_bound(places, block.Index());
        // Counted before the new index is put in, which makes `place` invalid and the list longer.
        auto before = static_cast<std::ptrdiff_t>(place - places.begin());
        if (IsFromBelow(*sheet)) before = std::ssize(places) - before;
        places.insert(place, block.Index());
        // The first row of a sheet starts its list at the end of all rows; later ones find that
        // start again.
        const auto first = m_firstRows.try_emplace(sheet, m_part.rows.size()).first->second;
        m_part.rows.insert(m_part.rows.begin() + static_cast<std::ptrdiff_t>(first) + before, std::move(row));
        // Lists further down move by one: if this one starts at 0 and another at 3, the other now
        // starts at 4.
        for (auto& [other, start] : m_firstRows) start += other != sheet && start > first;
    }
    // Adds things that scroll a long list, of which only some rows are in view.
    void AddFurther(UISheet& sheet) {
        const auto& places = m_places[&sheet];
        if (places.empty()) return;
        // Scrolls by about what is in view. With rows 5 to 12 the step is 7: up leads to row 0, as
        // 5 - 7 would be below it, and down to row 19 or the last one. A single row still gives a
        // step of 1.
        const int first = places.front(), last = places.back(), step = std::max(last - first, 1);
        const auto scroll = [&](Extra extra, int row) {
            const std::string name = extra == Extra::UpTheList ? "Up the list" : "Down the list";
            m_part.things.push_back(
                {Said(name), name,
                 [it = Ref<UISheet>(sheet), row] {
                     if (!it) return false;
                     it->SetViewPositionToItemAt(row, EnumScrollMode::Instant, EnumScrollPlace::Inside);
                     // As after a drag: some windows then ask the server for more rows.
                     for (const auto moved :
                          {eSheetEvent::DragFinish, eSheetEvent::MomentumMoving, eSheetEvent::StopViewMoving}) {
                         // Asked before each event, since a listener may do away with the sheet.
                         if (it) it->onEvent[moved]({});
                     }
                     return true;
                 },
                 &sheet.object(), extra});
        };
        // There, smaller indices lie further down, so the two names change places.
        const bool isFromBelow = IsFromBelow(sheet);
        if (first > 0) scroll(isFromBelow ? Extra::DownTheList : Extra::UpTheList, std::max(first - step, 0));
        if (last + 1 < sheet.ItemCount())
            scroll(isFromBelow ? Extra::UpTheList : Extra::DownTheList, std::min(last + step, sheet.ItemCount() - 1));
    }
    // Puts a heading above each list that has words of its own, for example where several lists look alike.
    void AddHeadings() {
        std::map<std::size_t, const UISheet*, std::greater<>> headings;  // bottom up, so that indices stay valid
        for (const auto& [sheet, first] : m_firstRows) {
            // The rows of a sheet stand together, as Insert has placed them, so its start and
            // their count are enough to find them.
            const auto rows = std::span(m_part.rows).subspan(first, m_places[sheet].size());
            const auto saysNothing = [](const RowDraft& row) { return row.texts.empty() && row.things.empty(); };
            const bool isEmpty = std::ranges::all_of(rows, saysNothing);  // such as places that are still free
            if (!isEmpty && Known(sheet->object())) headings[first] = sheet;
        }
        for (const auto& [first, sheet] : headings) {
            RowDraft heading;
            heading.Tell(std::string(*Known(sheet->object())));
            heading.heading = &sheet->object();
            // From here on m_firstRows no longer fits the rows, and no later step may use it.
            m_part.rows.insert(m_part.rows.begin() + static_cast<std::ptrdiff_t>(first), std::move(heading));
        }
    }

    // Names

    std::string NameOf(const UIButtonBase& button, const Written& own) const {  // empty when it leads nowhere
        const SceneObject& object = button.object();
        const auto known = Known(object);
        const std::string written = own.Joined(" ");
        const bool saysEnough = own.hasWords || !own.pictures.empty();
        // Empty known words mark a button that is left out unless it has words or pictures of its
        // own; Look drops it for its empty name.
        if (known && known->empty() && !saysEnough) return {};
        // Known words go first. Without them the button's own texts and pictures are enough, and
        // only a bare button is called after its object, or else after the parent of that.
        std::string words(known ? *known : saysEnough ? "" : Said(PlainWords(object.name)));
        if (words.empty() && !saysEnough) words = Said(PlainWords(NameOfParent(object)));
        // Keeps words from being said twice: "Upgrade" before "Upgrade 500 gold" falls away.
        if (written.starts_with(words)) words.clear();
        const bool isAround = HoldsForTexts(words);
        if (isAround) words = *Format(words, written);
        // With a colon: "The last reward: Barrel of oil". Without: "Go to Nora".
        const bool isPhrase = (std::ranges::count(words, ' ') > 1 || words.size() - words.rfind(' ') - 1 > 3) &&
                              words.find(' ') != words.npos && !words.ends_with(':') && !written.empty() &&
                              std::isupper(static_cast<unsigned char>(written[0]));
        const bool isCount = written.starts_with(SaidWords("time left:")) ||
                             (!written.empty() && std::islower(static_cast<unsigned char>(written[0])) &&
                              written.find(": ") != written.npos);  // "new: 2"
        // "Go to" has one blank and a last word of two letters, so no colon follows it. "The last
        // reward" has two blanks and gets one, provided that the text behind it starts with a
        // capital.
        if (!isAround) Append(words, written, isCount ? " | " : isPhrase ? ": " : " ");
        return WithMarks(std::move(words), object, own);
    }
    static std::string WithMarks(std::string words, const SceneObject& object, const Written& own) {
        if (own.isTaken) words += Mark("taken");
        if (own.isTicked) words += Mark(*own.isTicked ? "on" : "off");
        const bool isOfPass = object.name == "normal" || object.name == "special";  // a pass marks what can be taken
        if (own.isChosen) words += Mark(isOfPass ? "to take" : "chosen");
        if (own.isNew) Append(words, Said("new"), " | ");
        // Asked after the marks, so a button that has nothing but a mark is called by it.
        if (words.empty()) words = Said("Touch it");
        if (words.ends_with(':')) words.pop_back();  // nothing is chosen yet
        return words;
    }
    // Waits until the whole window is read, because the label of a tab may come after its button.
    void NameTabs() {
        for (Thing& thing : m_part.things) {
            const auto tab = TabOf(thing.ownName);
            if (!tab || Known(*thing.object)) continue;
            const std::string& words = m_tabs[*tab];
            const bool isNamed = thing.name != Said(PlainWords(thing.ownName));
            // For "btn_Tab2" the label's text is taken if there is one. If there is none, and the
            // name was only made from that of the object, it becomes "Page 3". A name found on the
            // button itself stays.
            if (!words.empty() || !isNamed) thing.name = words.empty() ? *Format(Said("Page {0}"), *tab + 1) : words;
        }
    }
    // A touch of the picture of the chosen row only explains it, too.
    void NameChosen() {
        for (Thing& thing : m_part.things) {
            const auto* const tile = thing.object->get<TileContent>();
            const std::string content = tile ? game::NameOf(*tile) : "";
            // The first thing of a chosen row carries the row's name. If that is "Bread 5 |
            // chosen", a picture "Bread 5" outside the list becomes "About Bread 5".
            const auto isIt = [&](const RowDraft& row) {
                return row.isChosen && !row.things.empty() && row.things.front().name.starts_with(content);
            };
            if (!content.empty() && std::ranges::any_of(m_part.rows, isIt))
                thing.name = *Format(Said("About {0}"), thing.name);
        }
    }
    // Several offers may have the same button. The text beside each button tells them apart.
    void TellApart() {
        // The additions are gathered first and put behind the names at the end. Otherwise the
        // first button renamed would no longer look like its namesakes.
        std::map<const Thing*, std::string> more;
        for (const Thing& thing : m_part.things) {
            if (thing.object->get<TileContent>()) continue;  // named after what it shows
            std::vector<const SceneObject*> others;
            for (const Thing& other : m_part.things) {
                if (&other != &thing && other.name == thing.name) others.push_back(other.object);
            }
            // Climbs from the button to the largest place that holds none of its namesakes: that
            // is its offer. If the parent already holds another, or no other has the name, it
            // stays at the button and nothing is added.
            const SceneObject* offer = thing.object;
            const auto holdsOther = [&](const SceneObject& place) {
                return std::ranges::any_of(others, [&](const auto* other) { return IsWithin(*other, place); });
            };
            while (!others.empty() && offer->parent() && !holdsOther(*offer->parent())) offer = offer->parent();
            if (offer == thing.object) continue;
            for (const Label* const label : offer->getAll<Label>()) {
                // Takes the first label with a text that isn't on the button itself: two buttons
                // "Buy" become "Buy: Small chest" and "Buy: Big chest".
                if (IsWithin(label->object(), *thing.object) || !more[&thing].empty()) continue;
                const auto known = Known(label->object());
                const std::string text = known == "-" ? "" : TextOf(*label);
                if (!text.empty()) more[&thing] = Counted(text, *label, known);
            }
        }
        for (Thing& thing : m_part.things) {
            if (!more[&thing].empty()) thing.name += ": " + more[&thing];
        }
    }
    // A market stall shows what it sells beside its button.
    void NameStalls() {
        const std::string buy = Said("Buy"), buyIt = Said("Buy {0}");
        for (Thing& thing : m_part.things) {
            SceneObject* const stall = thing.ownName == "btn_buy" ? thing.object->parent() : nullptr;
            if (!stall || !thing.name.starts_with(buy)) continue;
            // Only a picture below the same parent as the button belongs to this stall.
            const auto isSold = [&](const Thing& other) {
                const auto* const tile = other.object->get<TileContent>();
                return tile && !game::NameOf(*tile).empty() &&
                       std::ranges::count(stall->getAll<TileContent>(), tile) > 0;
            };
            const auto sold = std::ranges::find_if(m_part.things, isSold);
            // Replaces just the word at the beginning: "Buy for 500" with bread beside it becomes
            // "Buy Bread for 500".
            if (sold != m_part.things.end()) thing.name.replace(0, buy.size(), *Format(buyIt, sold->name));
        }
    }
    void NameNamesakes() {  // adds their parents' names
        std::vector<Thing*> all;
        for (Thing& thing : m_part.things) all.push_back(&thing);
        for (RowDraft& row : m_part.rows) {
            for (Thing& thing : row.things) all.push_back(&thing);
        }
        // Counted before any name changes, so the last of several namesakes is renamed like the
        // first: "left/btn_ok" and "right/btn_ok".
        std::map<std::string, int> counts;
        for (const Thing* const thing : all) ++counts[thing->ownName];
        for (Thing* const thing : all) {
            const SceneObject* const above = thing->object->parent();
            if (counts[thing->ownName] > 1 && above) thing->ownName = above->name + "/" + thing->ownName;
        }
    }
    std::vector<Thing>& Things(RowDraft* row) { return row ? row->things : m_part.things; }

    PartDraft m_part;
    std::string_view m_class;
    // Labels that TitleOf has already used.
    std::vector<const Label*> m_titles;
    std::map<int, std::string> m_tabs;                    // texts of the tabs, by number
    bool m_hasTitle = false;                              // false: the title is only that of its class
    const Written* m_windowsWords = nullptr;              // texts of the window itself, not on its buttons and rows
    // Sorted for each sheet, so AddFurther finds the first and last row at the two ends.
    std::map<const UISheet*, std::vector<int>> m_places;  // indices of the rows that were read
    // Where the rows of each sheet begin in m_part.rows; right only until AddHeadings puts its
    // headings in.
    std::map<const UISheet*, std::size_t> m_firstRows;
};
PartDraft ReadWindow(const GUIDisplayBase& window) {
    return WindowReader().Read(window);
}

}  // namespace game
