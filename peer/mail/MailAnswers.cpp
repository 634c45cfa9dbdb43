// What the game server answers about letters.
#include "core/Enums.h"
#include "core/text/ByteText.h"
#include "net/answer/GS_CHAT.h"
#include "net/answer/GS_MAIL.h"
#include "net/proto/GS_MAIL.h"
#include "peer/Clock.h"
#include "peer/OnRequest.h"
#include "peer/People.h"
#include "peer/Player.h"
#include "peer/Words.h"
#include "peer/chat/ChatRooms.h"
#include "peer/guild/GuildHall.h"
#include "peer/items/Purse.h"
#include "peer/mail/Mailbox.h"
#include "peer/shop/Payments.h"

namespace peer {

using namespace game;

Answers OnRequest::GS_MAIL_INFO_REQ(Player& me, const proto::GS_MAIL_INFO_REQ& asked) {
    // Redeemed() is in milliseconds and the mailbox counts in seconds, hence the division. A time
    // still ahead brings nothing yet. The gift has to be laid before Page() is called, or this
    // answer would lack it. Asking again has no effect, since the mailbox brings it once.
    if (const auto redeemed = me.world.payments.Redeemed(me.id); redeemed && *redeemed <= NowMS()) {
        me.mail->BringCouponGift((*redeemed > 0 ? *redeemed : NowMS()) / 1000);  // older files don't say when
    }
    return {Make(me.mail->Page(asked, NowMS() / 1000))};
}

Answers OnRequest::GS_MAIL_DETAIL_INFO_REQ(Player& me, const proto::GS_MAIL_DETAIL_INFO_REQ& asked) {
    // An unknown id gives empty lists, and the client still gets an answer.
    return {Make(me.mail->Report(asked.MailID()))};
}

Answers OnRequest::GS_MAIL_NEWFLAGS_GET_REQ(Player& me, const proto::GS_MAIL_NEWFLAGS_GET_REQ&) {
    return {Make(me.mail->Unread(NowMS() / 1000))};
}

Answers OnRequest::GS_MAIL_READFLAGS_UPSERT_REQ(Player& me, const proto::GS_MAIL_READFLAGS_UPSERT_REQ& asked) {
    // Letters that were read before come back too, so a repeated request is answered again. The
    // list is empty only if no id matches a letter.
    const auto mails = me.mail->Read(asked.MailIDs());
    if (mails.empty()) return {};
    return {Make(answer::GS_MAIL_READFLAGS_UPSERT_ACK{.Mails = mails})};
}

Answers OnRequest::GS_MAIL_RECEIVE_REWARD_REQ(Player& me, const proto::GS_MAIL_RECEIVE_REWARD_REQ& asked) {
    // Receive() returns just the letters whose rewards were still waiting, and marks them as taken
    // in the same step. A repeated request therefore finds none and gives nothing twice.
    const auto mails = me.mail->Receive(asked.MailIDs());
    if (mails.empty()) return {};
    for (const auto& mail : mails) {
        for (const ObjID& reward : mail.Rewards) Give(me, reward);
    }
    // Supplies and belongings are read after the loop, so that they include what was just given.
    return {Make(answer::GS_MAIL_RECEIVE_REWARD_ACK{.Mail = mails, .Asset = Supplies(me), .Item = Belongings(me)})};
}

Answers OnRequest::GS_MAIL_INDIVIDUAL_SEND_REQ(Player& me, const proto::GS_MAIL_INDIVIDUAL_SEND_REQ& letter) {
    const Person* const person = FindPerson(static_cast<std::int64_t>(letter.UserID()));
    // The sending is confirmed even if no such person is found; the confirmation goes ahead of the
    // reply.
    Answers answers{Make(answer::GS_MAIL_INDIVIDUAL_SEND_ACK{})};
    if (person) {  // other players answer at once
        // `written` goes up with each reply, also when BringFrom() then drops it because the
        // person is blocked.
        const std::string text = InLanguage(me.language, me.chat->Reply(person->id, me.mail->written++));
        answers.push_back(Make(me.mail->BringFrom(person->id, person->name, text, NowMS() / 1000)));
    }
    return answers;
}

Answers OnRequest::GS_MAIL_DELETE_REQ(Player& me, const proto::GS_MAIL_DELETE_REQ& asked) {
    const auto mails = me.mail->Delete(asked.MailIDs());
    if (mails.empty()) return {};
    // These are the ids as the mailbox held them, not as the client sent them.
    return {Make(answer::GS_MAIL_DELETE_ACK{.MailIDs = mails})};
}

Answers OnRequest::GS_MAIL_LOCK_STATE_UPSERT_REQ(Player& me, const proto::GS_MAIL_LOCK_STATE_UPSERT_REQ& asked) {
    if (!me.mail->Lock(asked.MailID(), asked.LockState() != 0)) return {};
    // Any state other than 0 locks, but the client gets back the very value it sent.
    return {Make(answer::GS_MAIL_LOCK_STATE_UPSERT_ACK{.MailID = asked.MailID(), .LockState = asked.LockState()})};
}

Answers OnRequest::GS_MAIL_SHARE_REQ(Player& me, const proto::GS_MAIL_SHARE_REQ& asked) {
    const std::int64_t now = NowMS() / 1'000;
    // The check comes first, so that without a guild nothing is put among the shared letters.
    // Share() also gives none for a letter that has no report.
    const auto type = me.guilds->HasPlayer() ? me.mail->Share(asked.MailID()) : std::nullopt;
    if (!type) return {};
    // The order of the values matters, since they fill the gaps of the text: type, level, name,
    // letter id, and the game time one day ahead in seconds.
    const auto line =
        me.chat->Notice(ChatRooms::kGuild, eChatSystemType::CHATTYPE_MAIL_SHARE, "CHAT_REPORT_SHARED",
                        {std::to_string(*type), std::to_string(asked.LV()), Util::GetString(asked.Name()),
                         std::to_string(asked.MailID()), std::to_string(GameTimeMS(me) / 1'000 + kDaySeconds)},
                        now);
    return {Make(answer::GS_MAIL_SHARE_ACK{}), Make(answer::GS_CHAT_GUILD_SET_ACK{.ChatInfo = line})};
}

Answers OnRequest::GS_MAIL_SHARE_GET_REQ(Player& me, const proto::GS_MAIL_SHARE_GET_REQ& asked) {
    const std::int64_t now = NowMS() / 1'000;
    // This isn't a mere lookup: Shared() may add a copy of the letter to the player's mailbox.
    const auto shared = me.mail->Shared(asked.MailID(), now);
    if (!shared) return {};
    return {Make(*shared)};
}

}  // namespace peer
