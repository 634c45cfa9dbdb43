// Leads the player back after a replay, to the windows from which it was started.
#include <algorithm>

#include "model/Global.h"
#include "model/User.h"
#include "model/battles/GlobalPvpBattleManager.h"
#include "model/mail/MailDetailContainer.h"
#include "model/player/ContentStateManager.h"
#include "ui/battles/GUI_BattleReportDetailPopup.h"
#include "ui/battles/GUI_GlobalPvpBattleLog.h"
#include "ui/battles/GUI_GlobalPvpBattleWindow.h"
#include "ui/mail/GUI_MailBoxWindow.h"
#include "ui/mail/MailKinds.h"
#include "ui/system/HistoryManager.h"
#include "world/battle/BattleEnd.h"
#include "world/battle/BattleManager.h"

namespace game {

// Reopens the window, and the popup that is already in the history, once the next stage has its windows.
template <class Window>
static void ComeBackTo(const typename Window::PARAM& param) {
    HistoryManager& history = HistoryManager::Instance();
    history.Push_History<Window>(param);
    // The reserved function runs after this call has returned. It may hold the history by
    // reference because that is the shared instance, not a local. Two steps match two entries, the
    // caller's popup and the window pushed above, so callers must push exactly one popup first.
    history.SetReserve([&history] {
        for (int window = 0; window < 2; ++window) history.UndoUIHistory();
    });
}
void BattleEnd::PushHistoryData_Replay() {
    if (!BattleManager::IsReplayMode()) return;
    if (BattleManager::IsGlobalPVP()) {
        const auto& arena = GlobalPvpBattleManager::Instance();
        // The season may have ended, or the arena been switched off, while the replay ran. Then
        // nothing is pushed.
        const bool isOpen =
            arena.seasonActive && Global::ContentStateManager().GetContentStateActive(EnumContentState::GLOBAL_PVP);
        // The list is searched by id and may not hold the replay; the iterator must be compared
        // with the end before it's used below.
        const auto replay = std::ranges::find(arena.replays, arena.watchedReplay, &PvpReplay::MyObjID);
        if (!isOpen || replay == arena.replays.end()) return;
        using Arena = GUI_GlobalPvpBattleWindow;
        HistoryManager::Instance().Push_History<GUI_GlobalPvpBattleLog>(GUI_GlobalPvpBattleLog::PARAM{replay->MyObjID});
        // Opens the page on which the replay was listed, attacks or defences.
        return ComeBackTo<Arena>(Arena::PARAM{Arena::REPLAY, replay->IsAttack ? Arena::ATTACK : Arena::DEFENSE});
    }
    const auto id = static_cast<std::uint64_t>(BattleManager::Info().ReplayMailID);
    const auto mail = User::MailDetailContainer().GetData(id);
    // All checks come before the first push, so that a missing mail, or one that isn't about a
    // battle, doesn't leave a popup in the history without its window.
    if (!mail || MailKindOf(mail->MailType).view != MailView::Battle) return;
    HistoryManager::Instance().Push_History<GUI_BattleReportDetailPopup>(GUI_BattleReportDetailPopup::PARAM{id});
    ComeBackTo<GUI_MailBoxWindow>(GUI_MailBoxWindow::PARAM{GUI_MailBoxWindow::UICategory::REPORT});
}

}  // namespace game
