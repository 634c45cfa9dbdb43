/*
 * Plays the opening of new places one by one and tells the server once the player has seen them.
 * m_seen holds the marks that have played but are still listed by OpenedMarks; NextMark finds the
 * others. UnlockSlots moves marks into m_seen, redrawing after each, and then sends them off.
 * ShowSlots drops a mark from m_seen once OpenedMarks no longer lists it, which also ends the
 * routine's repeated requests.
 */
#include "ui/main/SlotBar.h"

#include <algorithm>

#include "events/GameEvent.h"
#include "model/guild/GuildManager.h"
#include "model/tasks/TaskSlots.h"
#include "net/proto/GS_USER.h"
#include "requests/Player.h"
#include "ui/system/GUIScene.h"

namespace game {

void SlotBar::ShowSlots() {
    std::erase_if(m_seen, [marks = OpenedMarks()](const ObjID& mark) { return !std::ranges::count(marks, mark); });
    DrawSlots();
}

ObjID SlotBar::NextMark() const {
    const std::vector<ObjID> marks = OpenedMarks();
    const auto next = std::ranges::find_if(marks, [&](const ObjID& mark) { return !std::ranges::count(m_seen, mark); });
    return next == marks.end() ? ObjID() : *next;
}
void SlotBar::TryUnlockSlots() {
    // One routine at a time: a running one picks up later marks by itself.
    if (!m_unlock && !NextMark().IsEmpty()) m_unlock = run(UnlockSlots());
}
Routine SlotBar::UnlockSlots() {
    while (!NextMark().IsEmpty()) {  // more marks may arrive meanwhile
        for (ObjID mark = NextMark(); !mark.IsEmpty(); mark = NextMark()) {
            co_await seconds(0.1);
            m_seen.push_back(mark);
            ShowSlots();
        }
        co_await seconds(Util::kSlotUnlockSeconds);
        while (!m_seen.empty() && !DeleteMarks(m_seen)) co_await seconds(1);  // the last request is still unanswered
    }
}
bool SlotBar::DeleteMarks(const std::vector<ObjID>& marks) {
    return AskOnce<proto::GS_USER_NEWMARK_DELETE_ACK>(
        [&] { return SendHandle::SendGS_USER_NEWMARK_DELETE_REQ(marks); });
}

void SlotBar::Listen() {
    ReceiveGameEvent(ID::UI_GUILD_RECOMMEND_POPUP, &SlotBar::OpenRecommendedGuild);
    RefreshOn({ID::UPDATE_LOAD_ASYNC_COMPLATE_NOTICE}, &SlotBar::OnNewLogin);
}
void SlotBar::OnNewLogin() {  // the last request may have been lost with the connection
    // A running UnlockSlots repeats the request itself.
    if (!m_unlock && !m_seen.empty()) DeleteMarks(m_seen);
}
void SlotBar::TryOpenRecommendedGuild() {
    if (GuildManager::HasRecommendGuild()) OpenRecommendedGuild();
}
void SlotBar::OpenRecommendedGuild() {
    GuiScene()->OpenDisplay("GUI_GuildRecommendWindow");
}

void SlotBar::OnClosed(bool) {
    // Sent before m_seen is cleared, since the request is built from it.
    if (!m_seen.empty()) DeleteMarks(m_seen);
    m_seen.clear();
    GuiScene()->CloseDisplay("GUI_GuildRecommendWindow");
}

}  // namespace game
