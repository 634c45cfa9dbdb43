/*
 * Finds words for a window that would otherwise say nothing because a list in it is empty.
 * TellEmptyList is the way in and goes from the special to the general: two windows with their own
 * tests, then a check whether the window says enough already, then the table, then WordsOfOwn, and
 * last a plain sentence that names the chosen tab. It adds one sentence at most, as the search
 * ends with the first match.
 */
#include <algorithm>
#include <cctype>

#include "net/RuntimeData.h"
#include "terminal/Draft.h"
#include "terminal/Screen.h"
#include "terminal/windows/Tellers.h"
#include "terminal/words/Said.h"
#include "ui/buttons/UIButtonEx.h"
#include "ui/guild/GUI_GuildInfoWindow.h"
#include "ui/player/GUI_UserSearchPopup.h"
#include "ui/sheets/UISheet.h"
#include "ui/system/GUIDisplayBase.h"

namespace game {

// What an empty list means in a window. Without words, it doesn't matter there.
struct EmptyList {
    // The name of the class, which must match that of the window exactly. Both views point to
    // literals, so nothing has to be kept alive for them.
    std::string_view window, words;
};
// The order doesn't matter, as a window is found by its name. One that is listed here doesn't get
// to WordsOfOwn or to the general sentence.
static constexpr EmptyList kEmptyLists[] = {{"GUI_BattleBottom", ""},
                                            {"GUI_BattleInfoPopup3", ""},
                                            {"GUI_BattleSuppressionBottom", ""},
                                            {"GUI_ChronicleWindow", "Nothing has happened on your server yet."},
                                            {"GUI_EquipAwakenDirectPopup", ""},
                                            {"GUI_GuildPreferencesWindow", ""},
                                            {"GUI_GuildRaidPopup", ""},
                                            {"GUI_GuildWindow", ""},
                                            {"GUI_HuntReportPopup", ""},
                                            {"GUI_NanoKilledPopup", ""},
                                            {"GUI_OfficerSelectionPopup", "Nobody else can go now."},
                                            {"GUI_PointPurchasePopup", "These points reach no reward yet."},
                                            {"GUI_SniperLvGradePopup", ""}};

// Chooses words that depend on the state of the window, which the table can't do. An empty result
// tells the caller to go on.
static std::string WordsOfOwn(const GUIDisplayBase& window, const PartDraft& part) {
    const std::string_view name = window.classInfo().name;
    const auto isWritten = [](const Thing& thing) { return thing.extra == Extra::Write; };
    const auto* const search = dynamic_cast<const GUI_UserSearchPopup*>(&window);
    // This has to come before the next test, which holds for the same popup before a search has
    // failed.
    if (search && search->m_goEmpty->active()) return Said("No player has this in his name.");
    // The popup for invitations counts only while it has a field to write in.
    if (search || (name == "GUI_GuildInvitePopup" && std::ranges::any_of(part.things, isWritten)))
        return Said("Whoever has the name that you search stands here.");
    if (name == "GUI_CityWindow" && !RuntimeData::IsInInvasionServer())
        return Said("Your guild holds no city now. One that it has taken stands here once the siege is over.");
    return {};
}
// In a window that says more than some numbers, an empty list needs no words.
static bool SaysEnough(const GUIDisplayBase& window, const PartDraft& part) {
    const auto isNumber = [](const Draft::Text& text) {
        // Only the last sign is looked at, so "Level 12" counts as a number and "12%" doesn't. The
        // text mustn't be empty, as back() needs a sign.
        return std::isdigit(static_cast<unsigned char>(text.words.back()));
    };
    const auto hasName = [&](std::string_view name) {
        return std::ranges::any_of(part.things,
                                   [&](const Thing& thing) { return thing.ownName.find(name) != thing.ownName.npos; });
    };
    const bool hasRanks =
        window.classInfo().name == "GUI_RankDetailWindow" && (!part.texts.empty() || hasName("m_TopRanker"));
    // Without any texts, all_of is true, so a window with no texts at all doesn't say enough by
    // them.
    return !part.rows.empty() || !std::ranges::all_of(part.texts, isNumber) || hasRanks ||
           hasName("input_xPos");  // a place that the player types
}
void TellEmptyList(const GUIDisplayBase& window, PartDraft& part) {
    const auto saysNothing = [](const RowDraft& row) { return row.texts.empty() && row.things.empty(); };
    // This and the test for allies come before SaysEnough, because other texts in these windows
    // would end the search there. Rows that are there but hold nothing count as empty, and so does
    // a list without rows.
    if (window.classInfo().name == "GUI_SuppressionOfficerPopup" && std::ranges::all_of(part.rows, saysNothing))
        return part.Tell(Said("There is nobody to choose: fill the places first."));
    const auto* const guild = dynamic_cast<const GUI_GuildInfoWindow*>(&window);
    if (guild && part.rows.empty() && guild->sheetAlliance->object().active())
        return part.Tell(Said("This guild has no allies."));
    if (SaysEnough(window, part)) return;
    const auto* const known = std::ranges::find(kEmptyLists, window.classInfo().name, &EmptyList::window);
    if (known != std::end(kEmptyLists)) return part.Tell(Said(known->words));
    if (const std::string own = WordsOfOwn(window, part); !own.empty()) return part.Tell(own);
    const auto isChosenTab = [](const Thing& thing) {  // the chosen tab is enabled, unlike the others
        const auto* const tab = thing.object->get<UIButtonEx>();
        return tab && tab->allowOnClickEventWhenDisabled && tab->isEnabled();
    };
    const auto tab = std::ranges::find_if(part.things, isChosenTab);
    const auto isEmpty = [](const UISheet* sheet) { return sheet->ItemCount() == 0; };
    // A page without texts under a chosen tab counts as empty even if no empty sheet is found in
    // it.
    const bool isBarePage = part.texts.empty() && tab != part.things.end();
    // With a chosen tab its name goes in front, as in "Friends: The list is empty". If no sheet is
    // empty and the page isn't bare, nothing is added.
    if (isBarePage || std::ranges::any_of(window.object().getAll<UISheet>(), isEmpty))
        part.Tell((tab == part.things.end() ? "" : tab->name + ": ") + Said("The list is empty"));
}

}  // namespace game
