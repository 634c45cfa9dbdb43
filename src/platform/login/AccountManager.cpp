/*
 * Looks up the player's blocks and shows the matching message with its period. A login block also
 * starts a timer that restarts the game when the block ends, while the player's answer either
 * quits the game or stops the timer and logs out.
 */
#include "platform/login/AccountManager.h"

#include "core/Enums.h"
#include "core/GameFlow.h"
#include "core/QDebug.h"
#include "core/time/RealTimer.h"
#include "core/time/TimeoutTimer.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/TimeText.h"
#include "model/User.h"
#include "model/battles/ServerInvasionManager.h"
#include "model/player/BlockContainer.h"
#include "platform/device/Phone.h"
#include "platform/login/CorvaneLoginManager.h"
#include "ui/messages/MessageBox.h"

namespace game {

// Defined here because the header only declares TimeoutTimer, and releasing the pointer may need
// the full type.
AccountManager::~AccountManager() = default;

bool AccountManager::IsBlocked(EnumBlockType type) {
    return User::BlockContainer().Contains(BlockContainer::IDOf(type));
}

static void AnswerLoginBlock(const MessageBox::Feedback& answer) {
    // A touch beside the box counts as a yes, so it quits the game too.
    if (answer.Yes() || answer.touchSpace) {
        CorvaneLoginManager::ShowCSView();  // at once: a question about the phone's storage would end with the game
        Util::AppQuit();
    } else {
        // Stopped before the logout, or the old block's timer would restart the game during a
        // later login.
        AccountManager::Instance().StopLoginBlockTimer();
        CorvaneLoginManager::OnPlatformLogout();
    }
}

bool AccountManager::ShowBlockMsg(EnumBlockType type) {
    // A server invasion goes first: its message replaces the block's, whatever `type` is.
    if (ServerInvasionManager::Instance().ShowBlockMsg()) return true;
    const Ptr<const InfoBlock> block = User::BlockContainer().GetData(BlockContainer::IDOf(type));
    if (!block || Util::IsTimeExpired(Util::ConvertUTCSecondsToDateTime(block->EndTime))) return false;
    const std::string period = Util::DateTimeToStringFully(Util::ConvertUTCSecondsToDateTime(block->BeginTime)) +
                               " ~ " + Util::DateTimeToStringFully(Util::ConvertUTCSecondsToDateTime(block->EndTime));
    static int s_refundNotice = 0;
    switch (type) {
        case EnumBlockType::RefundBlock:
            // Removing the last box first keeps repeated refusals from piling up.
            MessageBox::Remove(s_refundNotice);  // each refused request shows it
            s_refundNotice = MessageBox::Show(Util::Text("UI_COMMON_NOTICE"), block->Message + "\n" + period,
                                              MessageBox::OkCancel, [](const MessageBox::Feedback& answer) {
                                                  if (answer.Yes()) CorvaneLoginManager::OpenCSView();
                                              });
            return true;
        case EnumBlockType::ChattingBlock:
            MessageBox::ShowConfirmMsg(Util::TextFormat("USER_BLOCK_CHAT_DESC", period), {});
            return true;
        case EnumBlockType::LoginBlock:
            Instance().StartLoginBlockTimer(*block);
            MessageBox::ShowConfirmLogoutOrShutDown(Util::TextFormat("USER_BLOCK_DESC", block->Message, period),
                                                    &AnswerLoginBlock);
            return true;
        default:
            QDebug::LogError("Should do something. {0}", type);
            return false;
    }
}

void AccountManager::StartLoginBlockTimer(const InfoBlock& block) {
    StopLoginBlockTimer();
    // A block ending at 12:00 gives a timer of 15 minutes at 11:45. ShowBlockMsg has already
    // turned expired blocks away.
    m_loginBlockTimer = TimeoutTimer::CreateTimer(Util::ConvertUTCSecondsToDateTime(block.EndTime) - RealTimer::Now());
    m_loginBlockTimer->callback.add([](TimerBase&, bool invoked) {
        if (!invoked) return;
        Instance().StopLoginBlockTimer();
        GameFlow::Reboot();
    });
    // Started last, when the callback is in place.
    m_loginBlockTimer->Start();
}
void AccountManager::StopLoginBlockTimer() {
    // Does nothing without a timer, so it may be called at any time.
    if (m_loginBlockTimer) m_loginBlockTimer->ReleaseTimer();
    m_loginBlockTimer = nullptr;
}

}  // namespace game
