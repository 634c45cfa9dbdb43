// A player's mailbox: a gift, a few lines from another player, and the letters that come while he plays.
//     for (const auto& mail : mailbox.Receive(request.MailIDs())) …
#pragma once
#include <cstdint>
#include <map>
#include <optional>
#include <span>
#include <string_view>
#include <vector>

#include "core/EnumsFwd.h"
#include "net/answer/GS_CHAT.h"
#include "net/answer/GS_MAIL.h"
#include "net/answer/INFO_CHAT.h"
#include "net/proto/GS_MAIL.h"
#include "peer/mail/FieldReports.h"

namespace peer {

class Mailbox {
public:
    static constexpr std::int64_t kGift = 500;              // dollars
    void Begin(std::int64_t now);                           // seconds since 1970
    std::size_t written = 0;                                // letters that the player has sent
    void BringCouponGift(std::int64_t now);                 // only the first time
    static std::uint64_t CouponMail(std::int64_t seconds);  // the id of the letter with that gift

    game::answer::GS_MAIL_INFO_ACK Page(const game::proto::GS_MAIL_INFO_REQ& asked, std::int64_t now) const;
    // Recent scouting reports. The player can view them at their targets on the map before he opens his mailbox.
    game::answer::GS_MAIL_INFO_NFY Scouted(std::int64_t now) const;
    // These return the letters that have changed. Each gift is given only once.
    std::vector<game::answer::INFO_MAIL> Read(const game::proto::List<std::int64_t>& mails);
    std::vector<game::answer::INFO_MAIL> Receive(const game::proto::List<std::int64_t>& mails);
    // Brings what the player has bought. His first purchase has number 0.
    game::answer::INFO_MAIL Deliver(int number, std::string_view title, std::vector<game::ObjID> goods,
                                    std::int64_t now);
    game::answer::GS_MAIL_INFO_NFY Bring(const Letter& letter, std::int64_t now);
    // Returns nothing if the player has blocked the sender.
    game::answer::GS_MAIL_INFO_NFY BringFrom(std::int64_t userID, std::string_view name, std::string_view text,
                                             std::int64_t now, Series series = Series::Counted,
                                             std::int64_t number = 0);
    game::answer::GS_MAIL_DETAIL_INFO_ACK Report(std::int64_t mail) const;
    // Shares a report with the player's guild, where it stays if he deletes his own. None: there is no such report.
    std::optional<int> Share(std::int64_t mail);  // returns the report's type
    std::optional<game::answer::GS_MAIL_SHARE_GET_ACK> Shared(std::int64_t mail, std::int64_t now);
    game::answer::GS_MAIL_NEWFLAGS_GET_ACK Unread(std::int64_t now) const;
    bool Lock(std::int64_t mail, bool isLocked);  // false: it isn't here
    std::vector<std::int64_t> Delete(const game::proto::List<std::int64_t>& mails);
    void Block(const game::answer::INFO_CHAT_BLOCKUSER& user) { m_blocked[user.BlockUserID] = user; }
    void Unblock(std::int64_t userID) { m_blocked.erase(userID); }
    game::answer::GS_CHAT_BLOCK_LIST_GET_ACK Blocked() const;

private:
    void Lay(std::int64_t number, game::EnumMailCategory category, game::EnumMail type, std::string_view properties,
             std::int64_t now);
    void LayFrom(std::int64_t number, std::int64_t userID, std::string_view name, std::string_view text,
                 std::int64_t now);
    std::int64_t Number(Series series, std::int64_t number);
    void AddGift(const game::ObjID& gift);  // to the last letter
    template <class Message>
    void Put(const game::answer::INFO_MAIL& mail, Message& message) const;  // with its report
    bool m_hasCouponGift = false;
    std::vector<game::answer::INFO_MAIL> m_mails;
    std::vector<game::answer::INFO_MAIL_DETAIL> m_reports;
    std::map<std::int64_t, game::answer::GS_MAIL_SHARE_GET_ACK> m_shared;
    std::map<std::int64_t, game::answer::INFO_CHAT_BLOCKUSER> m_blocked;
    int m_letters = 0;  // number of the last one of Series::Counted
    int m_copies = 0;   // copies of shared reports
};

}  // namespace peer
