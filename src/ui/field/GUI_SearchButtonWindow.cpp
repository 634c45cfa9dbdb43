/*
 * Offers for a few seconds to continue the last search, and tells once what that search used up.
 * It works on the radar container: the selection to search for again, the notes on the last
 * result, and the mark of the search now on show. Begin remembers that mark, and OnClosed clears
 * the container's state only if the mark is still the same, so a window that closes late does not
 * wipe out a newer search.
 */
#include "ui/field/GUI_SearchButtonWindow.h"

#include "core/GameFlow.h"
#include "data/shown/LocalizedText.h"
#include "engine/Named.h"
#include "engine/Timer.h"
#include "events/ClientEvents.h"
#include "model/User.h"
#include "model/field/RaderSearchContainer.h"
#include "model/player/ResourcePointContainer.h"
#include "requests/Field.h"
#include "ui/messages/ToastMessage.h"
#include "ui/system/GUIScene.h"

namespace game {

// Holds the waiting opening. It lives outside the class because there is no window yet while the
// wait runs.
static engine::Subscription s_soon;

void GUI_SearchButtonWindow::OpenSoon() {
    s_soon.end();
    s_soon = engine::after(1, [] {  // unless the player has gone to his base meanwhile
        if (!GameFlow::IsAt(StageType::StageTerritory)) Open<GUI_SearchButtonWindow>(PARAM());
    });
}

void GUI_SearchButtonWindow::OnBuilt() {
    using Me = GUI_SearchButtonWindow;
    TakeParam(m_param, &Me::Begin);
    Draws(&Me::ShowAll, {ID::DATA_BASE_INFO_RESOURCEPOINT});
    // The change in points may arrive after the window has opened, so the message gets another
    // chance here besides the call in Begin.
    RefreshOn({ID::DATA_BASE_INFO_RESOURCEPOINT}, &Me::TellWhatItTook);
    search.Bind(*this, [this] { SearchOn(); });
}
void GUI_SearchButtonWindow::Begin() {
    constexpr double kSeconds = 3.5;  // no new search is possible in the first half second
    // With full screen on, this stays empty and so differs from a search in progress, whose state
    // OnClosed then leaves alone.
    m_shown.reset();
    if (GuiScene()->FullScreenMode()) return;  // the window closes at once, and the search goes on
    m_shown = User::RaderSearchContainer().nowSearching;
    TellWhatItTook();
    CloseAfter(kSeconds);
}
void GUI_SearchButtonWindow::OnOpened(const Param&) {
    OnLoop();
}
void GUI_SearchButtonWindow::OnLoop() {
    if (GuiScene()->FullScreenMode()) Close();
}
void GUI_SearchButtonWindow::OnClosed(bool) {
    auto& radar = User::RaderSearchContainer();
    if (radar.nowSearching == m_shown) {  // otherwise another search has found something meanwhile
        radar.nowSearching.reset();
        radar.searching = {};
    }
    // An opening that is still waiting is dropped too, or the window would come back after it was
    // closed.
    s_soon.end();
}

void GUI_SearchButtonWindow::ShowAll() {
    lbl_rediscover->text = lbl_rediscoverCash->text = Util::Text("COMMON_UI_BUTTON_SEARCH_AGAIN");
    Util::TextFormatTo(lbl_rediscoverRemainCount, "BASE_UI_RADAR_DETAIL_DESC_10",
                       User::ResourcePointContainer().GetAmount(SearchButtons::kPoint));
    search.Show();
}
void GUI_SearchButtonWindow::TellWhatItTook() {
    // The notes are emptied as they are read, so a later change in points does not repeat the
    // message. A changed target takes precedence over the cost, and only one message appears.
    const auto told = std::exchange(User::RaderSearchContainer().searching, {});
    if (told.targetChanged) {
        ToastMessage::Show(Util::Text("BASE_UI_RADAR_DETAIL_DESC_18"));
    } else if (told.consumedPoint == SearchButtons::kPoint) {
        ToastMessage::Show(Util::TextFormat("BASE_UI_RADAR_DETAIL_DESC_08",
                                            User::ResourcePointContainer().GetAmount(SearchButtons::kPoint)));
    }
}

// Shows the remaining results of the last answer first, each farther away than the one before.
void GUI_SearchButtonWindow::SearchOn() {
    auto& radar = User::RaderSearchContainer();
    const auto& selected = radar.selected;
    // A click without a complete selection, or too soon after the last request, sends nothing but
    // still closes the window. Otherwise the search goes one layer out: after layer 2 it asks for
    // layer 3, and counts as new only when no earlier results remain.
    if (selected.category != EnumCategory::NoneCategory && !selected.startObjID.IsEmpty() &&
        radar.CheckRequestInterval()) {
        SendHandle::SendGS_FIELD_SEARCH_REQ({.category = selected.category,
                                             .kind = selected.kind,
                                             .level = selected.level,
                                             .startObjID = selected.startObjID,
                                             .includeAlly = selected.includeAlly,
                                             .layer = radar.LastSearchLayer + 1,
                                             .isNewSearch = radar.GetSearchTargetListSorted().empty()});
        radar.NoteRequest();
    }
    Close();
}

static const Named<GUI_SearchButtonWindow> s_named;

}  // namespace game
