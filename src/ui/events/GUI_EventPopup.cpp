/*
 * Decides which event is on display, draws the menu of events, and hands the chosen event to the
 * page that fits its look. Opening and tapping just put an id into m_wanted; ShowEvents uses it up
 * and records the result in m_shown. The same method runs when the underlying data changes, so it
 * has to tell a new choice from a mere redraw. One page is visible at a time, and m_page points to
 * it.
 */
#include "ui/events/GUI_EventPopup.h"

#include <algorithm>
#include <utility>

#include "core/content/Defines.h"
#include "core/events/Raise.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "engine/Named.h"
#include "events/UIEvents.h"
#include "model/base/AchievementContainer.h"
#include "model/events/MissionEventManager.h"
#include "platform/shop/RouletteEvents.h"
#include "requests/Player.h"
#include "ui/messages/ToastMessage.h"
#include "world/sound/SoundManager.h"

namespace game {
using enum EnumEvent_UIType;

void GUI_EventPopup::OnBuilt() {
    using Me = GUI_EventPopup;
    TakeParam(m_param, &Me::Begin);
    Draws(&Me::ShowEvents, {ID::DATA_BASE_INFO_MISSION_SCHEDULE, ID::DATA_BASE_INFO_MISSION_USER_SCHEDULE,
                            ID::DATA_BASE_INFO_ACHIEVEMENT_EVENT, ID::DATA_BASE_INFO_MISSION,
                            ID::DATA_BASE_INFO_RESOURCEPOINT, ID::DATA_BASE_INFO_ITEM, ID::DATA_BASE_INFO_POINTREWARD,
                            ID::DATA_BASE_INFO_PASS_EVENT, ID::DATA_BASE_INFO_NEWMARK, ID::UI_PAYMENT_COMPLETE,
                            ID::UI_EXCHANGE_EVENT_UPDATE, ID::DATA_BASE_INFO_PAYMENT, ID::SHOP_CATALOGUE_CHANGED});
    m_closeButtons = {m_ExitButton};
    for (EventPage* const page : object().getAll<EventPage>(true)) {
        page->Bind(*this);
        page->Hide();
    }
    BindSheetEvent(m_sheetMenu, eSheetEvent::ItemClicked, &Me::OnTapRow);
    ReceiveGameEvent(&Me::OnAchievementRewarded);
    Every(500ms, &Me::Tick);
}
// An empty id tells ShowEvents that the popup has just opened. It then plays the sound and treats
// the event it picks as newly chosen.
void GUI_EventPopup::OnOpened(const Param&) {
    m_shown = {};
}
void GUI_EventPopup::OnClosed(bool) {
    if (m_page) m_page->Hide();
    Raise(UI_ROULETTE_PURCHASE_NOTICE{});  // the harbour checks again whether something waits there
}
void GUI_EventPopup::Begin() {
    m_wanted = m_param.eventID;
}

// Looks other than the pass and the roulette share the exchange page. The cast gives both branches
// of the conditional one type.
EventPage* GUI_EventPopup::PageOf(EnumEvent_UIType look) const {
    if (look == Event_ChallengePass) return ChallengePass;
    return look == Event_Roulette ? static_cast<EventPage*>(RouletteBoard) : ExChange;
}

void GUI_EventPopup::ShowEvents() {
    const std::vector<LiveEvent> events = ListOfEventPopup();
    // The wish is cleared as it is read, so a later redraw doesn't jump back to it. The event
    // found is used until the end of the method, so the list must stay unchanged until then.
    const LiveEvent* event = FindEvent(events, std::exchange(m_wanted, {}));
    // When a roulette is over, the popup closes instead of going on to another event.
    const bool isRouletteOver = !event && Util::IsTempRouletteMissionID(m_shown) &&
                                std::ranges::find(events, m_shown, &LiveEvent::id) == events.end();
    if (events.empty() || isRouletteOver) {
        ToastMessage::Show(Util::Text("E_EVENT_END_TIME"));
        return Close();
    }
    if (m_shown.IsEmpty()) SoundManager::Play_SFX(Defines::SFX_UI_BUTTON_EVENT);  // the popup has just opened
    // The order of choice is the wanted event, the one already shown, the first with a reward,
    // then the first of all. The list can't be empty here, because that case has closed the popup
    // above.
    if (!event) event = FindEvent(events, m_shown);
    if (!event) {  // the first event with a reward, or else the first one
        const auto found = std::ranges::find_if(events, [](const LiveEvent& each) { return each.rewards > 0; });
        event = found == events.end() ? &events.front() : &*found;
    }
    // The swap returns the id shown before, so this is true just when the event changes. It has to
    // come before the rows are built, since they compare themselves with the new m_shown.
    const bool isChosen = event->id != std::exchange(m_shown, event->id);
    std::vector<Row> rows;
    for (const LiveEvent& each : events) rows.push_back({each, each.id == m_shown});
    m_sheetMenu->ShowItems<Block>(std::move(rows), &Row::Key);

    EventPage* const page = PageOf(event->look);
    if (m_page && m_page != page) m_page->Hide();
    m_page = page;
    // The page is shown again even when the event is the same, so that it gets the fresh data.
    // Clearing the new marks is left to a real change of event.
    page->Show(*event);
    if (!isChosen) return;
    MissionEventManager::PopCollectEventNewMark(event->id);
    if (event->look == Event_ChallengePass && !event->newMark.IsEmpty()) {
        SendHandle::SendGS_USER_NEWMARK_DELETE_REQ(event->newMark);
    }
}
void GUI_EventPopup::OnTapRow(const Row& row) {
    // The id is copied before ShowEvents gives the sheet new rows.
    m_wanted = row.event.id;
    ShowEvents();
}
void GUI_EventPopup::OnAchievementRewarded(const DATA_BASE_INFO_ACHIEVEMENT_EVENT& changed) {
    if (!changed.listReward.empty()) SoundManager::Play_SFX(Defines::SFX_UI_NEWMAIL);
}
void GUI_EventPopup::Tick() {
    if (m_page) m_page->Tick();
}

void GUI_EventPopup::Block::OnUpdatedBlock(const Row& row) {
    const LiveEvent& event = row.event;
    game::Show(m_goComplete, event.isComplete);
    game::Show(m_goSelect, row.isChosen);
    Util::TextTo(m_lblTitle, event.look == Event_ChallengePass ? event.tabType : event.tabTitle);
    Util::SpriteTo(m_sprImage_Square, event.tabSprite);
    const bool isExchange = event.look == Event_ExChange || event.look == Event_Collect;
    game::Show(m_goNewMark, !event.newMark.IsEmpty() || event.rewards > 0);
    // A new mark outranks the count: three rewards show as "3", but as "N" if the event is also
    // new. Exchanges and collections show the mark without text.
    m_lblNewMark->text = isExchange ? "" : !event.newMark.IsEmpty() ? "N" : std::to_string(event.rewards);
}

static const Named<GUI_EventPopup> s_named;

}  // namespace game
