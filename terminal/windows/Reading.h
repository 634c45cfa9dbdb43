// What readers of windows share, and how one is made: a function for each window or row that says more than what stands
// on it, in the file of its subject, and a line in that file's list.
//     static void TellFree(const GUI_DurabilityPopup& walls, SeenPart& part);
//     const std::vector<WindowReader> kBaseWindows = {Reads<GUI_DurabilityPopup>(&TellFree)};
#pragma once
#include <functional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "data/loading/Rows.h"
#include "engine/SceneObject.h"
#include "engine/Widgets.h"
#include "terminal/Screen.h"
#include "ui/sheets/UISheet.h"
#include "ui/system/GUIDisplayBase.h"

namespace game {

class GUI_HeroCampWindow2;
class UIButtonEx;
struct CampHero;

using WindowTeller = std::function<void(const GUIDisplayBase& window, SeenPart& part)>;
template <class Window>
WindowTeller Reads(void (*tell)(const Window&, SeenPart&)) {
    return [tell](const GUIDisplayBase& window, SeenPart& part) {
        if (const auto* const it = dynamic_cast<const Window*>(&window)) tell(*it, part);
    };
}
// What pictures on a row say of it.
struct RowMarks {
    bool isTaken = false;   // as a reward
    bool isChosen = false;  // among others
    bool isNew = false;     // without a word
};
using RowTeller = std::function<void(const UISheetBlockBase& block, SeenRow& row, RowMarks& marks)>;
template <class Block>
RowTeller Reads(void (*tell)(const Block&, SeenRow&)) {
    return [tell](const UISheetBlockBase& block, SeenRow& row, RowMarks&) {
        if (const auto* const it = dynamic_cast<const Block*>(&block)) tell(*it, row);
    };
}
template <class Block>
RowTeller Marks(void (*tell)(const Block&, RowMarks&)) {
    return [tell](const UISheetBlockBase& block, SeenRow&, RowMarks& marks) {
        if (const auto* const it = dynamic_cast<const Block*>(&block)) tell(*it, marks);
    };
}
extern const std::vector<RowTeller> kGuildRows;
// One list a subject.
extern const std::vector<WindowTeller> kBaseWindows;
extern const std::vector<WindowTeller> kBattlesWindows;
extern const std::vector<WindowTeller> kEventsWindows;
extern const std::vector<WindowTeller> kFieldWindows;
extern const std::vector<WindowTeller> kGuildWindows;
extern const std::vector<WindowTeller> kHeroesWindows;
extern const std::vector<WindowTeller> kItemsWindows;
extern const std::vector<WindowTeller> kMailWindows;
extern const std::vector<WindowTeller> kMissionsWindows;
extern const std::vector<WindowTeller> kModesWindows;
extern const std::vector<WindowTeller> kPlayerWindows;
extern const std::vector<WindowTeller> kTroopsWindows;

std::size_t LengthOfUnit(std::string_view text);
bool HasLetter(std::string_view text);
std::string WithRoom(std::string text);
std::string WithOwnDates(std::string text);
std::string WithOwnPrices(std::string text);
std::string WithoutPoints(std::string text);
std::string InOneRow(std::string text);
std::string WithGroups(std::string text);
std::string_view NameOfParent(const SceneObject& object);
std::string TextOf(const Label& label);
std::string Within(std::string_view english);
std::string Mark(std::string_view english);
std::string Filled(std::string_view known, const std::string& text);
void Append(std::string& all, std::string_view text, std::string_view separator);
bool IsOn(const UIButtonBase& button);
bool IsWithin(const SceneObject& object, const SceneObject& place);
ObjID ItemAmong(List<ObjID> prices);
ObjID PriceOfHero(std::int64_t kind);
inline constexpr double kLook = 0.2;  // seconds until the view is there
void Warn(SeenPart& part, const Button& attack, const std::string& warning);
const CampHero* ChosenHero(const GUI_HeroCampWindow2& window);  // null: none
void MarkGrade(std::int64_t grade, SeenPart& part);
void TellAsGrey(const UIButtonEx& button, SeenPart& part);

}  // namespace game
