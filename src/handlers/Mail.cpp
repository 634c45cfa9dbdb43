// The mail box: its pages, what a mail brought, and what other players shared or sent.
#include "core/containers/HashSet.h"
#include "core/events/Raise.h"
#include "data/shown/LocalizedText.h"
#include "events/UIEvents.h"
#include "handlers/OnRecvHandle.h"
#include "handlers/Rewards.h"
#include "handlers/Store.h"
#include "model/User.h"
#include "model/mail/MailContainer.h"
#include "model/mail/MailDetailContainer.h"
#include "net/NetErrorHelper.h"
#include "net/RuntimeData.h"
#include "net/proto/GS_MAIL.h"
#include "platform/shop/PaymentManager.h"
#include "ui/mail/GUI_MailBoxWindow.h"
#include "ui/messages/ToastMessage.h"
#include "ui/system/GUIScene.h"
#include "ui/system/HistoryManager.h"
#include "world/battle/BattleReplay.h"

namespace game {

// Takes the new flag from each mail in the list by its id. The handlers for details, rewards and
// read flags call it once the mails are stored.
static void RemoveNewFlags(const proto::List<proto::INFO_MAIL>& mails) {
    for (const auto& mail : mails) User::MailContainer().RemoveMailNewFlag(mail.MailID());
}

void OnRecvHandle::GS_MAIL_INFO_ACK(const proto::GS_MAIL_INFO_ACK& message) {
    MailContainer& mails = User::MailContainer();
    const auto category = static_cast<EnumMailCategory>(message.Category());
    // Taken before the loop adds this page's mails to the same container, so that RemoveGone gets
    // the value as it stood when the answer arrived.
    const std::uint64_t pivot = mails.GetLastReqMailID(category);
    for (const auto& mail : message.Mail()) mails.MailDataReqAdd(category, MailContainer::ExportObjID(mail));
    Store(message.Mail());  // before the details, whose event makes a plate look for both
    User::MailDetailContainer().Upsert(message.MailDescriptions());
    // Comes after the page is stored, so that its mails are known when the container looks for
    // those that are gone. It is also told whether the page was empty. The result keeps marks and
    // mails apart, and each event is raised only if its part changed.
    const MailContainer::Gone gone = mails.RemoveGone(category, pivot, message.Mail().empty());
    if (gone.marks) Raise(GameEvent::ID::UI_MAIL_NEWMARK_RELOAD);
    if (gone.mails) Raise(DATA_BASE_INFO_MAIL{});
}

void OnRecvHandle::GS_MAIL_INFO_NFY(const proto::GS_MAIL_INFO_NFY& message) {
    Store(message.Mail());
    User::MailDetailContainer().Upsert(message.MailDescriptions());
    for (const auto& record : message.Mail()) {
        const auto type = static_cast<EnumMail>(record.Type());
        // The title is taken from the stored mail, not from the record, so the lookup has to
        // follow Store. It may find nothing, and then there is no toast.
        const auto mail = User::MailContainer().GetData(MailContainer::ExportObjID(record));
        if (mail && (type == EnumMail::EventChallengeNormal || type == EnumMail::EventChallengeExtreme)) {
            ToastMessage::Show(mail->GetTitle());
        }
        // This text is fixed and needs no stored mail, so the test stands outside the one above.
        if (type == EnumMail::PayBack) ToastMessage::Show(Util::Text("COMMON_SYSTEM_MESSAGE_PAYBACK"));
    }
}

void OnRecvHandle::GS_MAIL_DETAIL_INFO_ACK(const proto::GS_MAIL_DETAIL_INFO_ACK& message) {
    Store(message.Mails());
    User::MailDetailContainer().Upsert(message.MailDetails());
    RemoveNewFlags(message.Mails());
}

void OnRecvHandle::GS_MAIL_DELETE_ACK(const proto::GS_MAIL_DELETE_ACK& message) {
    // The set drops repeated ids and holds them unsigned, as the container expects: 5, 5 and 9
    // become 5 and 9. Each mail is thus removed once and named once in the event.
    HashSet<std::uint64_t> deleted;
    for (const std::int64_t id : message.MailIDs()) deleted.insert(static_cast<std::uint64_t>(id));
    for (const std::uint64_t id : deleted) User::MailContainer().RemoveMail(id);
    // Requested mails are recorded apart from the mails themselves, so the ids have to be taken
    // out there as well.
    for (const std::uint64_t id : deleted) User::MailContainer().MailDataReqDelete(id);
    if (!deleted.empty()) Raise(UI_MAIL_DELETE{{deleted.begin(), deleted.end()}});
}

void OnRecvHandle::GS_MAIL_RECEIVE_REWARD_ACK(const proto::GS_MAIL_RECEIVE_REWARD_ACK* message,
                                              const IPACKET_ERROR* error) {
    // Released before the error is checked, so that a failed attempt doesn't block the next one.
    RuntimeData::ReleaseMailRewardReceivePacket();
    if (NetErrorHelper::ShowErrorMsg(error) || !message) return;
    Store(message->Mail());
    RemoveNewFlags(message->Mail());
    Store(message->Asset());
    StoreFor(EnumCategory::Item, message->Item());
    Store(message->TimedTask(), message->Lab(), message->Customizing(), message->NewMarks());
    Raise(GameEvent::ID::UI_MAIL_REWARD_RECEIVE);
    // Coins and coupons are not read from this message but asked for anew.
    PaymentManager::RequestCurCoin();
    PaymentManager::GetCouponList();
}

void OnRecvHandle::GS_MAIL_LOCK_STATE_UPSERT_ACK(const proto::GS_MAIL_LOCK_STATE_UPSERT_ACK& message) {
    // Zero means unlocked and any other number locked, so 1 and 2 have the same effect.
    const bool isLock = message.LockState() != 0;
    User::MailContainer().ChangeLockState(static_cast<std::uint64_t>(message.MailID()), isLock);
    Raise(UI_MAIL_STATE_CHANGE{message.MailID(), isLock});
}

void OnRecvHandle::GS_MAIL_READFLAGS_UPSERT_ACK(const proto::GS_MAIL_READFLAGS_UPSERT_ACK& message) {
    Store(message.Mails());
    RemoveNewFlags(message.Mails());
    Raise(GameEvent::ID::UI_MAIL_NEWMARK_RELOAD);
}
void OnRecvHandle::GS_MAIL_NEWFLAGS_GET_ACK(const proto::GS_MAIL_NEWFLAGS_GET_ACK& message) {
    // Ids and categories come as two lists that belong together by position. The shorter one sets
    // the limit: with 3 ids and 2 categories, two flags are added and the third id is passed over.
    const std::size_t count = std::min(message.MailIDs().size(), message.MailCategory().size());
    for (std::size_t i = 0; i < count; ++i) {
        User::MailContainer().AddMailNewFlag(message.MailIDs()[i],
                                             static_cast<EnumMailCategory>(message.MailCategory()[i]));
    }
    if (count > 0) Raise(GameEvent::ID::UI_MAIL_NEWMARK_RELOAD);
}

void OnRecvHandle::GS_MAIL_INDIVIDUAL_SEND_ACK(const proto::GS_MAIL_INDIVIDUAL_SEND_ACK&) {
    ToastMessage::ShowFirst(Util::Text("COMMON_MESSAGE_SEND_PERSONAL_MAIL"));
}
void OnRecvHandle::GS_MAIL_SHARE_ACK(const proto::GS_MAIL_SHARE_ACK&) {
    Raise(GameEvent::ID::UI_MAIL_SHARE_NOTICE);
}
// The player tapped a report in the chat.
void OnRecvHandle::GS_MAIL_SHARE_GET_ACK(const proto::GS_MAIL_SHARE_GET_ACK& message) {
    User::MailDetailContainer().Upsert(message.MailDescription());
    User::MailContainer().Upsert(message.Mail());
    // Checks that the container really holds the mail before any window is closed. If the report
    // is missing, the player's screen stays as it was.
    if (!message.Mail() || !User::MailContainer().Contains(MailContainer::ExportObjID(*message.Mail()))) return;
    if (GUIScene* const scene = GUIScene::Instance()) scene->CloseAllWindowExceptMainScreenWindows();
    // Must precede the opening of the mail box, so that clearing the stack can't take away an
    // entry made for that window.
    HistoryManager::Instance().ClearUIStack();
    Open<GUI_MailBoxWindow>({.eCategory = GUI_MailBoxWindow::UICategory::REPORT});
}

void OnRecvHandle::GS_MAIL_REPLAY_ACK(const proto::GS_MAIL_REPLAY_ACK& message) {
    if (message.Description().empty()) return;
    const auto& mail = message.Description()[0];
    // Only the first description is considered, and a mail of another type starts nothing.
    if (mail.Type() == static_cast<std::int32_t>(EnumMail::Replay)) {
        PlayBattleReplay(mail.Description(), message.ReplayQDTID(), message.ReplayQDTData());
    }
}

}  // namespace game
