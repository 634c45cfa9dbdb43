/*
 * Keeps the player's letters in one list and builds the answers with which the client lists,
 * reads, takes, shares and deletes them. A new letter gets an id made of its time and a number,
 * and later requests find it by the number alone. Lay() adds most kinds of letters, and its
 * callers then complete the last one in the list. Details of marches lie compressed in a second
 * list, to which a letter points with its ReferenceID. Letters that have ended stay stored and are
 * skipped when Page() and Unread() go through the list. Times are in seconds.
 */
#include "peer/mail/Mailbox.h"

#include <algorithm>
#include <utility>

#include "core/Enums.h"
#include "core/system/Gzip.h"
#include "core/text/Json.h"
#include "peer/Clock.h"
#include "peer/People.h"
#include "peer/battles/SampleBattle.h"

namespace peer {

using namespace game;

static constexpr std::int64_t kMonth = 30 * kDaySeconds;
// The client sorts letters by their ids. So an id tells first when the letter came, and then its number.
static constexpr std::int64_t kNumbers = 2'000'000;
// The number must be from 0 to 1'999'999, or it would spill into the time. Number 100 at second 50
// gives 100'000'100, while ids of second 51 start at 102'000'000, so a later letter has the
// greater id.
static std::int64_t IdOf(std::int64_t number, std::int64_t seconds) {
    return seconds * kNumbers + number;
}
// Undoes IdOf() for the number: 100'000'100 gives 100 again, whatever the second was.
static std::int64_t NumberOf(std::int64_t id) {
    return id % kNumbers;
}
// Both the welcome and the coupon letter bring this, so a change here alters both.
static const ObjID kDollars(EnumCategory::Resource, EnumResourcePoint::Dollar, Mailbox::kGift);

// A text that the client looks up by its key in its own language. What isn't a key is shown as it is.
static Json Text(std::string_view key, std::span<const std::string> names = {}) {
    // The names fill the gaps in the order given. Without names, `Params` is still there, as an
    // empty list.
    Json::Array params;
    for (const std::string& name : names) {
        params.push_back(Json::Object{{"Type", static_cast<int>(EnumMailValue::Text)}, {"Value", name}});
    }
    return Json::Object{{"Value", key}, {"Params", std::move(params)}};
}
void Mailbox::Begin(std::int64_t now) {
    Lay(1, EnumMailCategory::Notice, EnumMail::Notice,
        R"({"Title":{"Value":"MAIL_WELCOME"},"Contents":{"Value":"MAIL_WELCOME_TEXT"}})", now);
    // AddGift() works on the last letter, so it has to follow the Lay() of its own letter before
    // the next one is laid.
    AddGift(kDollars);
    const Person& kim = KnownPerson(kKim);
    LayFrom(2, kim.id, kim.name, "Write to me!", now);
    const std::string lucky[] = {"", std::string(KnownPerson(kNeighbour).name), "935001"};  // 935001: a chest
    const Json luck(Json::Object{{"Title", Text("MAIL_LUCK", lucky)},
                                 {"SubTitle", Text("MAIL_LUCK_THING")},
                                 {"Contents", Text("MAIL_LUCK_TEXT", lucky)},
                                 {"Datas", Json::Array{ObjID(EnumCategory::Item, 935'002, 20).ToStringObjID()}}});
    Lay(3, EnumMailCategory::Alarm, EnumMail::SuperlatveItemGet, luck.Write(), now);
    // The player receives these 2. The 20 in `Datas` above is part of the properties, which
    // Receive() doesn't look at.
    AddGift(ObjID(EnumCategory::Item, 935'002, 2));
}
static constexpr int kCouponMail = 100;
// Foretells the id of the coupon letter without needing a mailbox. It only fits if `seconds` is
// the same time that BringCouponGift() gets.
std::uint64_t Mailbox::CouponMail(std::int64_t seconds) {
    return static_cast<std::uint64_t>(IdOf(kCouponMail, seconds));
}
void Mailbox::BringCouponGift(std::int64_t now) {
    // Sets the flag and tests its former value in one step, so the second call and later ones lay
    // nothing.
    if (std::exchange(m_hasCouponGift, true)) return;
    Lay(kCouponMail, EnumMailCategory::Alarm, EnumMail::Notice,
        R"({"Title":{"Value":"MAIL_COUPON"},"Contents":{"Value":"MAIL_COUPON_TEXT"}})", now);
    AddGift(kDollars);
}
// Adds an unread letter without rewards that ends after a week; whoever wants it otherwise changes
// m_mails.back() afterwards. The number should not be in use by another letter, because letters
// with the same number are read and deleted together.
void Mailbox::Lay(std::int64_t number, EnumMailCategory category, EnumMail type, std::string_view properties,
                  std::int64_t now) {
    m_mails.push_back({.MailID = IdOf(number, now),
                       .Category = static_cast<int>(category),
                       .Type = static_cast<int>(type),
                       .NewFlags = 1,
                       .BeginTime = now,
                       .EndTime = now + kWeekSeconds,
                       .Properties = properties});
}
void Mailbox::LayFrom(std::int64_t number, std::int64_t userID, std::string_view name, std::string_view text,
                      std::int64_t now) {
    const std::string names[] = {std::string(name)};
    // The name goes into the title and, once more, into `Datas`. The text takes the place of a
    // key, and as it isn't one, the client shows it as it was written.
    const Json written(Json::Object{{"Title", Text("MAIL_FROM", names)},
                                    {"Contents", Text(text)},
                                    {"HostUser", userID},
                                    {"Datas", Json::Array{name}}});
    Lay(number, EnumMailCategory::Message, EnumMail::UserIndividual, written.Write(), now);
}
// Needs at least one letter in the list. It replaces the rewards instead of adding to them, so a
// second call would drop the first gift.
void Mailbox::AddGift(const ObjID& gift) {
    m_mails.back().RewardState = static_cast<std::int8_t>(EnumMailRewardsState::CanReceive);
    m_mails.back().Rewards = {gift};
}

// Adds a letter and, if it has one, its report to any message with these two lists. The search
// goes by ReferenceID and not by MailID, because a copy made in Shared() has an id of its own but
// still points to the report of its original.
template <class Message>
void Mailbox::Put(const answer::INFO_MAIL& mail, Message& message) const {
    message.Mail.push_back(mail);
    const auto report = std::ranges::find(m_reports, std::int64_t(mail.ReferenceID),
                                          [](const auto& each) { return std::int64_t(each.MailID); });
    if (report != m_reports.end()) message.MailDescriptions.push_back(*report);
}
static bool IsKept(const answer::INFO_MAIL& mail, std::int64_t now) {
    // A locked letter outlives its end. Otherwise the end itself no longer counts: a letter with
    // EndTime 500 is kept at 499 and gone at 500.
    return mail.StateLock != 0 || now < mail.EndTime;
}
answer::GS_MAIL_INFO_ACK Mailbox::Page(const proto::GS_MAIL_INFO_REQ& asked, std::int64_t now) const {
    answer::GS_MAIL_INFO_ACK page{.PivotMailID = asked.PivotMailID(), .Category = asked.Category()};
    for (const answer::INFO_MAIL& mail : m_mails) {
        // Pivot 0 asks for the newest letters; otherwise only smaller ids follow, so the pivot
        // itself isn't sent twice. All letters that match go into one page, in the order in which
        // they were stored.
        const bool isOlder = asked.PivotMailID() == 0 || mail.MailID < asked.PivotMailID();
        if (mail.Category == asked.Category() && isOlder && IsKept(mail, now)) Put(mail, page);
    }
    return page;
}
answer::GS_MAIL_INFO_NFY Mailbox::Scouted(std::int64_t now) const {
    constexpr std::int64_t kFresh = kHourSeconds;  // see COMMON_CONST_INFO
    answer::GS_MAIL_INFO_NFY fresh;
    for (const answer::INFO_MAIL& mail : m_mails) {
        const auto type = static_cast<EnumMail>(int{mail.Type});
        // Relies on the enum keeping the scouts' types next to each other, with both ends
        // included. A type added between them would count as a scouts' report too.
        const bool isScouts = EnumMail::ScoutUser <= type && type <= EnumMail::ScoutOutpost;
        // The age is taken from BeginTime. A copy from Shared() keeps the old one, so it doesn't
        // pass for fresh.
        if (isScouts && now - mail.BeginTime < kFresh) Put(mail, fresh);
    }
    return fresh;
}

// Applies `change` to the letters that are wanted and returns copies of those for which it gave
// true, as they are after the change. The outer loop runs over the letters, so an id listed twice
// changes its letter just once, and unknown ids are passed over.
template <class Change>
static std::vector<answer::INFO_MAIL> ChangeThose(std::vector<answer::INFO_MAIL>& all,
                                                  const proto::List<std::int64_t>& wanted, const Change& change) {
    std::vector<answer::INFO_MAIL> changed;
    for (answer::INFO_MAIL& mail : all) {
        const auto isIt = [&](std::int64_t id) { return NumberOf(id) == NumberOf(mail.MailID); };
        if (std::any_of(wanted.begin(), wanted.end(), isIt) && change(mail)) changed.push_back(mail);
    }
    return changed;
}
// The two flags are set together: Lay() starts a letter with NewFlags 1, but Unread() goes by
// ReadFlags.
static void MarkRead(answer::INFO_MAIL& mail) {
    mail.NewFlags = 0;
    mail.ReadFlags = 1;
}
std::vector<answer::INFO_MAIL> Mailbox::Read(const proto::List<std::int64_t>& mails) {
    return ChangeThose(m_mails, mails, [](answer::INFO_MAIL& mail) {
        MarkRead(mail);
        return true;
    });
}
std::vector<answer::INFO_MAIL> Mailbox::Receive(const proto::List<std::int64_t>& mails) {
    constexpr auto kWaits = static_cast<std::int8_t>(EnumMailRewardsState::CanReceive);
    return ChangeThose(m_mails, mails, [](answer::INFO_MAIL& mail) {
        // The state is checked before it changes. That lets a letter through once; one without
        // rewards, or with rewards already taken, is neither changed nor returned.
        const bool waits = mail.RewardState == kWaits;
        if (waits) mail.RewardState = static_cast<std::int8_t>(EnumMailRewardsState::AlreadyReceive);
        if (waits) MarkRead(mail);  // the player has seen what the letter brings
        return waits;
    });
}
answer::INFO_MAIL Mailbox::Deliver(int number, std::string_view title, std::vector<ObjID> goods, std::int64_t now) {
    constexpr std::int64_t kFirst = 1'000;
    const Json text(Json::Object{{"Title", Json::Object{{"Value", title}}},
                                 {"Contents", Json::Object{{"Value", "MAIL_PURCHASE_TEXT"}}}});
    // Stored without Lay(), as it lasts a month and brings several goods. The numbers start at
    // 1'000, above the fixed letters 1, 2, 3 and 100. `number` has to stay below 99'000 to keep
    // clear of the counted letters.
    m_mails.push_back({.MailID = IdOf(kFirst + number, now),
                       .Category = static_cast<int>(EnumMailCategory::Notice),
                       .Type = static_cast<int>(EnumMail::Notice),
                       .NewFlags = 1,
                       .RewardState = static_cast<std::int8_t>(EnumMailRewardsState::CanReceive),
                       .BeginTime = now,
                       .EndTime = now + kMonth,
                       .Rewards = std::move(goods),
                       .Properties = text.Write()});
    return m_mails.back();
}
// Gives each series its own range below kNumbers. Counted letters start at 100'001. League begins
// at 1'000'000, Step at 1'100'000, and Power, the last, at 1'800'000, so day 20'000 in Step gives
// 1'120'000. `number` must be less than kMostOfSeries, or it would run into the next series. At
// most one more series fits below 2'000'000.
std::int64_t Mailbox::Number(Series series, std::int64_t number) {
    constexpr std::int64_t kFirstLetter = 100'000, kFirstOfSeries = 1'000'000;
    if (series == Series::Counted) return kFirstLetter + ++m_letters;
    return kFirstOfSeries + (static_cast<int>(series) - 1) * kMostOfSeries + number;
}
answer::GS_MAIL_INFO_NFY Mailbox::BringFrom(std::int64_t userID, std::string_view name, std::string_view text,
                                            std::int64_t now, Series series, std::int64_t number) {
    // Returns before Number() is called, so a blocked sender doesn't use up a number. The caller
    // gets a message without letters.
    if (m_blocked.contains(userID)) return {};
    LayFrom(Number(series, number), userID, name, text, now);
    return {.Mail = {m_mails.back()}};
}
answer::GS_MAIL_INFO_NFY Mailbox::Bring(const Letter& letter, std::int64_t now) {
    Json::Object properties{{"Title", Text(letter.title)},
                            {"SubTitle", Text(letter.subtitle)},
                            {"Contents", Text(letter.contents, letter.names)},
                            {"Datas", Json::Array{letter.isLost ? "0" : "1"}}};
    // Optional entries are left out entirely if there is nothing to show.
    if (letter.level > 0) properties.emplace_back("Level", Text(std::to_string(letter.level)));
    if (!letter.plunder.empty()) properties.emplace_back("ContentsTitle", Text("MAIL_BOOTY"));
    if (letter.replay > 0) {
        properties.emplace_back("ReplayID", letter.replay);
        properties.emplace_back("ReplayQDTID", 1);
    }
    Lay(Number(letter.series, letter.number), letter.category, letter.type, Json(std::move(properties)).Write(), now);
    // Taken only after Lay(), because adding a letter may move the others in memory. Nothing below
    // adds to m_mails, so the reference stays valid to the end.
    answer::INFO_MAIL& mail = m_mails.back();
    if (letter.staysLong) mail.EndTime = now + kMonth;
    mail.Plunders = letter.plunder;
    mail.Rewards = letter.rewards;
    if (!letter.rewards.empty()) mail.RewardState = static_cast<std::int8_t>(EnumMailRewardsState::CanReceive);
    if (letter.report.empty()) return {.Mail = {mail}};
    // The letter points to its own id, under which the report is stored. Copies take this value
    // over and so share the one report.
    mail.ReferenceID = std::int64_t{mail.MailID};
    m_reports.push_back({.MailID = std::int64_t{mail.MailID},
                         .Type = static_cast<int>(letter.type),
                         .Description = Util::GZipHelper::Compress(letter.report)});
    return {.Mail = {mail}, .MailDescriptions = {m_reports.back()}};
}
// Finds by number, and also letters that have ended. The report is then looked up through the
// letter's ReferenceID, so that copies lead to it as well.
answer::GS_MAIL_DETAIL_INFO_ACK Mailbox::Report(std::int64_t id) const {
    answer::GS_MAIL_DETAIL_INFO_ACK found;
    for (const auto& mail : m_mails) {
        if (NumberOf(mail.MailID) != NumberOf(id)) continue;
        found.Mails.push_back(mail);
        for (const auto& report : m_reports) {
            if (std::int64_t{report.MailID} == mail.ReferenceID) found.MailDetails.push_back(report);
        }
    }
    return found;
}
std::optional<int> Mailbox::Share(std::int64_t id) {
    const auto own = Report(id);
    if (own.Mails.empty() || own.MailDetails.empty()) return {};
    // Stores copies of the letter and its report, so that a shared letter can still be opened
    // after the player has deleted his own. Sharing it again replaces the entry.
    m_shared[NumberOf(id)] = {.Mail = own.Mails[0], .MailDescription = own.MailDetails[0]};
    return own.Mails[0].Type;
}
// The client then opens the player's newest report, so an older one is copied to the top.
std::optional<answer::GS_MAIL_SHARE_GET_ACK> Mailbox::Shared(std::int64_t id, std::int64_t now) {
    const auto known = m_shared.find(NumberOf(id));
    if (known == m_shared.end()) return {};
    answer::INFO_MAIL mail = *known->second.Mail.Get();
    // Starts with the shared letter itself, which may no longer be in the list. If the category
    // holds nothing newer, it remains the newest and no copy is made.
    const answer::INFO_MAIL* newest = &mail;
    for (const answer::INFO_MAIL& each : m_mails) {
        if (each.Category == mail.Category && each.MailID > newest->MailID) newest = &each;
    }
    // Compares the reports, not the ids. A copy made earlier thus counts as the same letter, and
    // opening it again while it is on top adds no other.
    const bool isOnTop = newest->ReferenceID == mail.ReferenceID;
    if (isOnTop)
        mail = *newest;
    else
        mail.MailID = IdOf(Number(Series::Copy, ++m_copies), now);
    // A letter with two hours left gets a full day, one with five days keeps them. If it is on top
    // already, this changes only the answer and not the stored letter.
    mail.EndTime = std::max<std::int64_t>(mail.EndTime, now + kDaySeconds);  // the client doesn't list what has ended
    // `newest` may point into m_mails and isn't used after this, since adding a letter can make it
    // invalid.
    if (!isOnTop) m_mails.push_back(mail);
    return answer::GS_MAIL_SHARE_GET_ACK{.Mail = mail, .MailDescription = known->second.MailDescription};
}
answer::GS_MAIL_NEWFLAGS_GET_ACK Mailbox::Unread(std::int64_t now) const {
    answer::GS_MAIL_NEWFLAGS_GET_ACK unread;
    for (const auto& mail : m_mails) {
        if (mail.ReadFlags != 0 || !IsKept(mail, now)) continue;
        // Ids and categories are two lists that belong together by position, so both must grow in
        // the same step.
        unread.MailIDs.push_back(mail.MailID);
        unread.MailCategory.push_back(mail.Category);
    }
    return unread;
}
bool Mailbox::Lock(std::int64_t id, bool isLocked) {
    for (answer::INFO_MAIL& mail : m_mails) {
        // Assigns first, then returns true, and stops at the first match. The lock takes effect in
        // IsKept(): once it is removed, a letter past its end disappears from the lists.
        if (NumberOf(mail.MailID) == NumberOf(id)) return mail.StateLock = isLocked, true;
    }
    return false;
}
std::vector<std::int64_t> Mailbox::Delete(const proto::List<std::int64_t>& mails) {
    std::vector<std::int64_t> deleted;
    // ChangeThose() changes nothing here and only collects the stored ids, which may differ from
    // the requested ones in their time. The letters are erased afterwards, as the list must not
    // shrink while it is being gone through. Their reports stay in m_reports, where copies still
    // need them.
    for (const auto& mail : ChangeThose(m_mails, mails, [](answer::INFO_MAIL&) { return true; })) {
        deleted.push_back(mail.MailID);
    }
    std::erase_if(m_mails, [&](const answer::INFO_MAIL& mail) {
        return std::ranges::find(deleted, std::int64_t(mail.MailID)) != deleted.end();
    });
    return deleted;
}
// Lists the same users whose letters BringFrom() turns away.
answer::GS_CHAT_BLOCK_LIST_GET_ACK Mailbox::Blocked() const {
    answer::GS_CHAT_BLOCK_LIST_GET_ACK list;
    for (const auto& [userID, user] : m_blocked) list.BlockUserInfo.push_back(user);
    return list;
}

}  // namespace peer
