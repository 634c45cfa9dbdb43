#include "ui/main/SlotBar.h"

#include "events/GameEvent.h"
#include "model/guild/GuildManager.h"
#include "model/tasks/TaskSlots.h"
#include "net/proto/GS_USER.h"
#include "requests/Player.h"
#include "ui/system/GUIScene.h"

namespace game {

void SlotBar::ShowSlots() {
    if (OpenedMarks().empty()) m_unlocked = 0;
    DrawSlots();
}

void SlotBar::TryUnlockSlots() {
    const std::int64_t opened = std::ssize(OpenedMarks());
    if (opened > m_unlocked && !m_unlock) m_unlock = run(UnlockSlots(opened));
}
Routine SlotBar::UnlockSlots(std::int64_t count) {
    while (m_unlocked < count) {
        co_await seconds(0.1);
        ++m_unlocked;
        ShowSlots();
    }
    co_await seconds(Util::kSlotUnlockSeconds);
    DeleteMarks();
}
void SlotBar::DeleteMarks() {
    AskOnce<proto::GS_USER_NEWMARK_DELETE_ACK>([&] { return SendHandle::GS_USER_NEWMARK_DELETE_REQ(OpenedMarks()); });
}

void SlotBar::ReceiveRecommendedGuild() {
    ReceiveGameEvent(GameEvent::ID::UI_GUILD_RECOMMEND_POPUP, &SlotBar::OpenRecommendedGuild);
}
void SlotBar::TryOpenRecommendedGuild() {
    if (GuildManager::HasRecommendGuild()) OpenRecommendedGuild();
}
void SlotBar::OpenRecommendedGuild() {
    GuiScene()->OpenDisplay("GUI_GuildRecommendWindow");
}

void SlotBar::OnClosed(bool) {
    if (m_unlocked > 0) DeleteMarks();
    m_unlocked = 0;
    GuiScene()->CloseDisplay("GUI_GuildRecommendWindow");
}

}  // namespace game
