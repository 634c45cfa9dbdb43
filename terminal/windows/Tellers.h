// Adds what a window or a row shows only by pictures, colours and places. Each such window or row has a function in the
// file of its subject, and a line in one of the lists at that file's end.
//     static void TellFree(const GUI_DurabilityPopup& walls, PartDraft& part) { … }
//     extern const std::vector<WindowTeller> kBaseWindows = {Reads<GUI_DurabilityPopup>(&TellFree)};
#pragma once
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "terminal/Draft.h"
#include "ui/sheets/UISheet.h"
#include "ui/system/GUIDisplayBase.h"

namespace game {

class CountSelector;

template <class Shown, class Into>
struct Teller {
    bool (*isFor)(const Shown& shown);
    std::function<void(const Shown& shown, Into& into, PartDraft& part)> tell;
};
using WindowTeller = Teller<GUIDisplayBase, PartDraft>;
using RowTeller = Teller<UISheetBlockBase, RowDraft>;

template <class It, class Shown>
bool Is(const Shown& shown) {
    return dynamic_cast<const It*>(&shown) != nullptr;
}
// Calls `tell` with the object as the first of these classes that it belongs to. None: it belongs to none of them.
//     return ByClass<const BuildingCVTO, const WOViewField>(object, [](const auto& it) { return NameOf(it); });
template <class... Its, class Shown, class Tell>
auto ByClass(Shown& shown, const Tell& tell) {
    using Told = std::common_type_t<decltype(tell(std::declval<Its&>()))...>;
    std::optional<Told> told;
    const auto tells = [&](auto* it) {
        if (it) told = tell(*it);
        return it != nullptr;
    };
    (tells(dynamic_cast<Its*>(&shown)) || ...);
    return told;
}
template <class Window>
WindowTeller Reads(void (*tell)(const Window&, PartDraft&)) {
    return {&Is<Window, GUIDisplayBase>, [tell](const GUIDisplayBase& window, PartDraft& part, PartDraft&) {
                tell(dynamic_cast<const Window&>(window), part);
            }};
}
template <class Block>
RowTeller Reads(void (*tell)(const Block&, RowDraft&)) {
    return {&Is<Block, UISheetBlockBase>, [tell](const UISheetBlockBase& block, RowDraft& row, PartDraft&) {
                tell(dynamic_cast<const Block&>(block), row);
            }};
}
template <class Block>  // also gets the window's part, to note there that the row still moves
RowTeller Reads(void (*tell)(const Block&, RowDraft&, PartDraft&)) {
    return {&Is<Block, UISheetBlockBase>, [tell](const UISheetBlockBase& block, RowDraft& row, PartDraft& part) {
                tell(dynamic_cast<const Block&>(block), row, part);
            }};
}
template <class Block>  // for rows that do nothing when touched
RowTeller OnlyTells() {
    return {&Is<Block, UISheetBlockBase>,
            [](const UISheetBlockBase&, RowDraft& row, PartDraft&) { row.onlyTells = true; }};
}

void TellMore(const GUIDisplayBase& window, PartDraft& part);
void TellEmptyList(const GUIDisplayBase& window, PartDraft& part);  // tells what an empty list means
void TellMore(const UISheetBlockBase& block, RowDraft& row, PartDraft& part);
std::string_view KindOf(const UISheetBlockBase& block);                          // the kind, if only pictures show it
std::vector<const engine::SceneObject*> PartsOf(const UISheetBlockBase& block);  // such as two squads in one row

// What several subjects share
void Warn(PartDraft& part, const engine::Component& attack, const std::string& warning);
void MarkChosen(Thing& thing);                        // unless it says so already
void MarkGrade(std::int64_t grade, PartDraft& part);  // of a hero: its button shows only stars
void AddSlider(const GUIDisplayBase& window, CountSelector& count, PartDraft& part);
void NameHeadquarters(const engine::Label& level, Draft& player);       // the level isn't the player's own
void TellTicks(PartDraft& part);                                        // what is ticked, such as chosen mails
std::string WhetherDone(bool isDone);                                   // goes before a requirement
std::string NewsOfGuild(const std::string& count, std::int64_t gifts);  // gifts: how many of them are donations

}  // namespace game
