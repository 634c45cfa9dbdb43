/*
 * Keeps a menu of live events in groups that fold, and beside it the one page that suits the shown
 * event. Data changes and taps lead to ShowEvents, which reads the list anew, settles on an event
 * and then draws the menu and the page. An event asked for by the opening parameter or a tap waits
 * in m_wanted until that pass uses it up, while m_shown keeps the result between passes. The
 * folding lives in local data and so outlasts the window. Ticks and step rewards are handed to the
 * current page, if there is one.
 */
#include "ui/events/GUI_EventWindow.h"

#include <algorithm>

#include "core/content/Defines.h"
#include "data/local/LocalData.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_MISSION_SPECIAL_EVENT.h"
#include "data/tables/COMMON_MISSION_INFO.h"
#include "engine/Named.h"
#include "events/UIEvents.h"
#include "model/User.h"
#include "model/base/AchievementContainer.h"
#include "net/RuntimeData.h"
#include "requests/Player.h"
#include "ui/controls/WebPicture.h"
#include "ui/items/GUI_RewardItemDirector.h"
#include "ui/main/GUI_ResourceDirector.h"
#include "ui/messages/ToastMessage.h"
#include "world/sound/SoundManager.h"

namespace game {

static bool IsUnfolded(const LiveEvent& event) {
    // Stored by group, so all events of one group give the same answer, and unfolding one unfolds
    // them all.
    return LocalData::GetEventWindowOpenTabCategory(event.group);
}
static void Unfold(const LiveEvent& event) {
    LocalData::SetEventWindowOpenTabCategory(event.group, true);
}

// Returns null on an away server, where only a message is shown, so callers must not rely on
// getting a window.
GUI_EventWindow* GUI_EventWindow::OpenUI(const ObjID& eventID) {
    if (!RuntimeData::IsInAwayServer()) return Open<GUI_EventWindow>({.eventID = eventID});
    ToastMessage::Show(Util::Text("E_SERVER_INVASION_NOT_AVAILABLE_IN_PROGRESS"));
    return nullptr;
}
std::string GUI_EventWindow::MainTitle() const {
    return Util::Text("COMMON_SPECIAL_EVENT");
}

void GUI_EventWindow::OnBuilt() {
    using Me = GUI_EventWindow;
    TakeParam(m_param, &Me::Begin);
    RefreshOn({ID::UPDATE_LOAD_ASYNC_COMPLATE_NOTICE}, &Me::AskAgain);
    Draws(&Me::ShowEvents,
          {ID::DATA_BASE_INFO_MISSION_SCHEDULE, ID::DATA_BASE_INFO_MISSION_USER_SCHEDULE,
           ID::DATA_BASE_INFO_SPECIAL_EVENT_SCHEDULE, ID::DATA_BASE_INFO_ACHIEVEMENT_EVENT, ID::DATA_BASE_INFO_MISSION,
           ID::DATA_BASE_INFO_RESOURCEPOINT, ID::DATA_BASE_INFO_POINTREWARD, ID::DATA_BASE_INFO_NEWMARK,
           ID::DATA_BASE_INFO_RANKING_SEASON_POINT, ID::UPDATE_DATA_BASE_INFO_RANKING, ID::UI_PAYMENT_COMPLETE,
           ID::SHOP_CATALOGUE_CHANGED});
    // Every page starts hidden, so ShowPage later needs to hide only the page that was shown
    // before.
    for (EventPage* const page : object().getAll<EventPage>(true)) {
        page->Bind(*this);
        page->Hide();
    }
    BindSheetEvent(m_sheetMenu, eSheetEvent::ItemClicked, &Me::OnTapRow);
    ReceiveGameEvent(&Me::OnMissionRewarded);
    ReceiveGameEvent(&Me::OnStepRewarded);
    ReceiveGameEvent(&Me::OnAchievementRewarded);
    Every(500ms, &Me::Tick);
}
void GUI_EventWindow::OnOpened(const Param&) {
    // With nothing remembered, the next pass treats its event as newly chosen, and so scrolls to
    // it and clears its new mark.
    m_shown = {};
    if (m_page) m_page->Hide();  // else it would go on where it was the last time
    User::AchievementContainer().ClearLastEvent();
    SoundManager::Play_SFX(Defines::SFX_UI_BUTTON_EVENT);
    Open<GUI_WindowTitleMenuBar>({.targetDisplay = *this});
}
void GUI_EventWindow::AskAgain() {
    if (m_page) m_page->AskAgain();
}
void GUI_EventWindow::Begin() {
    m_wanted = m_param.eventID;
    if (m_wanted.IsEmpty()) return;  // then Choose begins with a new event
    // If the wanted event is found, Choose is not reached, so the groups with new events are
    // unfolded here instead.
    for (const LiveEvent& event : ListOfEventWindow()) {
        if (!event.newMark.IsEmpty()) Unfold(event);
    }
}

EventPage* GUI_EventWindow::PageOf(EnumEvent_UIType look) const {
    switch (look) {
        case EnumEvent_UIType::New_Hero:
            return NewHeroEvent;
        case EnumEvent_UIType::Buy_Event:
            return Buy_Event;
        case EnumEvent_UIType::Begginer_Guide:
            return BegginerGuide;
        case EnumEvent_UIType::TotalWar:
            return TotalWarEvent;
        case EnumEvent_UIType::Commander_Upgrade:
            return Commander_Upgrade;
        case EnumEvent_UIType::Step3:
            return Step3Event;
        default:
            // A look without a page gives null, which makes ShowPage hide the current page and
            // show none.
            return nullptr;
    }
}

// Prefers a new event in a folded group, then an event with a reward, then the first that is visible.
static const LiveEvent& Choose(const std::vector<LiveEvent>& events) {
    // The list must not be empty, because the result is dereferenced at the end without a test.
    // ShowEvents calls this only when there are events.
    const LiveEvent* chosen = nullptr;
    for (const LiveEvent& event : events) {
        // The loop doesn't stop at the first match, so every folded group with a new event gets
        // unfolded. Further events of a group just unfolded are passed over.
        if (event.newMark.IsEmpty() || IsUnfolded(event)) continue;
        Unfold(event);
        if (!chosen) chosen = &event;
    }
    if (chosen) return *chosen;
    // If all groups are folded, no event is visible, so all of them may be chosen from.
    const bool isAllFolded = std::ranges::none_of(events, IsUnfolded);
    for (const LiveEvent& event : events) {
        if (!isAllFolded && !IsUnfolded(event)) continue;
        // The first event is replaced only while it has no rewards: counts of 0, 2 and 5 settle on
        // the event with 2.
        if (!chosen || (chosen->rewards == 0 && event.rewards > 0)) chosen = &event;
    }
    Unfold(*chosen);
    return *chosen;
}

void GUI_EventWindow::ShowEvents() {
    const std::vector<LiveEvent> events = ListOfEventWindow();
    // The wish is used up even if its event isn't found, so a later data change can't jump back to
    // it.
    const LiveEvent* event = FindEvent(events, std::exchange(m_wanted, {}));
    if (event) Unfold(*event);
    // An event that is merely still shown isn't unfolded. The player can thus fold its group while
    // its page stays open.
    if (!event) event = FindEvent(events, m_shown);
    if (!event && !events.empty()) event = &Choose(events);
    const bool isChosen = event && event->id != m_shown;
    // Set after the comparison above, which needs the old value, and before ShowList, which marks
    // the chosen row by the new one.
    m_shown = event ? event->id : ObjID();
    ShowList(events);
    ShowPage(event ? *event : LiveEvent());
    // A plain data refresh ends here, so it doesn't scroll the menu under the player's hand. Past
    // this line event is not null.
    if (!isChosen) return;
    const auto isShown = [](const Row& row) { return row.isChosen; };
    m_sheetMenu->SetViewPositionToItemAt(m_sheetMenu->FindItemIndexByData<Row>(isShown), EnumScrollMode::Instant,
                                         EnumScrollPlace::Inside);
    if (!event->newMark.IsEmpty()) SendHandle::SendGS_USER_NEWMARK_DELETE_REQ(event->newMark);
}
void GUI_EventWindow::ShowList(const std::vector<LiveEvent>& events) {
    std::vector<Row> rows;
    // An index rather than a pointer, because adding rows may move them in memory.
    std::size_t title = 0;
    for (const LiveEvent& event : events) {
        // A title is added whenever the group differs from the one before, so events of a group
        // must be adjacent. Groups A, A, B give two titles, but A, B, A would give three.
        if (rows.empty() || rows[title].group != event.group) {
            title = rows.size();
            rows.push_back({.group = event.group, .isUnfolded = IsUnfolded(event)});
        }
        // Folded events are counted too, so a title tells of rewards that can't be seen: events
        // with 2 and 3 rewards give 5.
        rows[title].rewards += event.rewards;
        if (IsUnfolded(event)) rows.push_back({.group = event.group, .event = event, .isChosen = event.id == m_shown});
    }
    m_sheetMenu->ShowItems<Block>(std::move(rows), &Row::Key);
}
void GUI_EventWindow::ShowPage(const LiveEvent& event) {
    EventPage* const page = PageOf(event.look);
    // If two events share a page, it stays visible and is simply given the other event.
    if (m_page && m_page != page) m_page->Hide();
    m_page = page;
    if (page) page->Show(event);
}
void GUI_EventWindow::OnTapRow(const Row& row) {
    // A row without an event id is a group's title, and a tap on it flips the folding that was
    // drawn. Other rows become the wanted event.
    if (row.event.id.IsEmpty()) {
        LocalData::SetEventWindowOpenTabCategory(row.group, !row.isUnfolded);
    } else {
        m_wanted = row.event.id;
    }
    ShowEvents();
}

// Items from the usual missions aren't handled here: they fly wherever the player is.
void GUI_EventWindow::OnMissionRewarded(const UI_MISSION_REWARD_RECEIVE& received) {
    const MissionRow* const row = COMMON_MISSION_INFO::Instance().GetTABLE(received.KIND);
    const SceneObject* const place = m_page ? m_page->PlaceOfReward(received.KIND) : nullptr;
    // Without a page that names a place for this mission nothing flies, and the received items are
    // left out as well.
    if (!row || !place) return;
    for (const ObjID& reward : row->Rewards) {
        if (reward.Category() == EnumCategory::Resource) GUI_ResourceDirector::ReserveResourceDirector(reward, place);
    }
    const bool isUsual =
        received.type == EnumMissionType::EventPeriod || received.type == EnumMissionType::EventServerLife;
    if (!isUsual) GUI_RewardItemDirector::ReserveResourceDirector(received.items);
}
void GUI_EventWindow::OnStepRewarded(const UI_POINT_REWARD_RECEIVE_NOTICE& granted) {
    if (m_page) m_page->OnStepRewarded(granted);
}
void GUI_EventWindow::OnAchievementRewarded(const DATA_BASE_INFO_ACHIEVEMENT_EVENT& changed) {
    // This event is also raised with no rewards in it, for example by the attendance popup to
    // refresh the marks. That must not bring the sound and the message.
    if (changed.listReward.empty()) return;
    SoundManager::Play_SFX(Defines::SFX_UI_NEWMAIL);
    ToastMessage::ShowFirst(Util::Text("COMMON_LEVELUP_REWARD_GET"));
}
void GUI_EventWindow::Tick() {
    if (m_page) m_page->Tick();
}

static void ShowBadge(SceneObject* badge, Label* label, const std::string& text) {
    Show(badge, !text.empty());
    label->text = text;
}
void GUI_EventWindow::Block::OnUpdatedBlock(const Row& row) {
    const bool isTitle = row.event.id.IsEmpty();
    title.object().setActive(isTitle);
    tab.object().setActive(!isTitle);
    if (!isTitle) {
        ShowTab(row.event);
        return Show(tab->m_goSelect, row.isChosen);
    }
    const auto* const group = CLIENT_MISSION_SPECIAL_EVENT::Instance().GetCATEGORY_EVENT(row.group);
    Util::TextTo(title->Label_Category, group ? group->Category_TitleText : "NONE_CATEGORY");
    title->Spr_Arrow->object().localRotation = fromEuler({0, 0, row.isUnfolded ? 90 : -90});
    ShowBadge(title->m_goNotice, title->m_lblNoticeCount, row.rewards > 0 ? std::to_string(row.rewards) : "");
}
void GUI_EventWindow::Block::ShowTab(const LiveEvent& event) {
    using enum LiveEvent::TabLook;
    Show(tab->m_goComplete, event.isComplete);
    Util::TextTo(tab->lblType, event.tabType);
    Util::TextTo(tab->lblTitle, event.tabLook == PictureRight ? "" : event.tabTitle);
    // A tab has either a picture from the web or a sprite. With a web address, all three sprites
    // are hidden whatever the look says.
    const bool isFromWeb = !event.tabAddress.empty();
    const auto show = [&](const Ref<Sprite>& sprite, LiveEvent::TabLook look) {
        Show(sprite, !isFromWeb && event.tabLook == look);
        Util::SpriteTo(sprite, event.tabSprite);
    };
    show(tab->sprLeft, PictureLeft);
    show(tab->sprRight, PictureRight);
    show(tab->sprSquare, Square);
    if (!isFromWeb) {
        tab->texture->textureName = {};  // so that the same picture can be set again
        Show(tab->texture, false);
    } else if (tab->texture->textureName != event.tabAddress) {
        // Reached only if the address differs from the one the texture already names, so a redraw
        // of the same tab doesn't load its picture again.
        Util::SetTexture(tab->texture, event.tabAddress, nullptr);
    }
    // The new mark goes before the count: a new event with 3 rewards shows N, and shows 3 once the
    // mark is gone.
    ShowBadge(tab->m_goNewMark, tab->m_lblNewMark,
              !event.newMark.IsEmpty() ? "N"
              : event.rewards > 0      ? std::to_string(event.rewards)
                                       : "");
}

static const Named<GUI_EventWindow> s_named;

}  // namespace game
