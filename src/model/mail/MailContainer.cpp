/*
 * Keeps the mails together with two records of its own: where each category's next page begins,
 * and which mails are new. Both work with mail ids alone, so a new mark can exist for a mail that
 * hasn't been loaded. After a login, old mails are only marked as stale; each page that arrives
 * renews its mails, and RemoveGone then clears what the page should have contained. Removing a
 * mail here also removes its detail from the detail container.
 */
#include "model/mail/MailContainer.h"

#include <algorithm>

#include "core/objects/TDefaultObjContainer.inl"
#include "core/time/RealTimer.h"
#include "model/User.h"
#include "model/mail/MailDetailContainer.h"
#include "net/proto/INFO_MAIL.h"

namespace game {
// Creates the container's members here, where the .inl file with their bodies is included.
template class TDefaultObjContainer<MailContainer, std::uint64_t, MailObj, DATA_BASE_INFO_MAIL>;

std::uint64_t MailContainer::ExportObjID(const proto::INFO_MAIL& record) {
    return static_cast<std::uint64_t>(record.MailID());
}

static bool IsTime(std::int64_t seconds) {
    // The limit is rounded down to whole seconds, so a time that passes can be multiplied by 1000
    // without exceeding kLastMS.
    return seconds >= 0 && seconds <= RealTimer::kLastMS / 1000;
}
// A locked mail stays visible after its end, but an impossible time hides even a locked one.
static bool IsShown(const MailObj& mail) {
    // A single mail with an impossible time would keep all others from being listed.
    return IsTime(mail.BeginTime) && IsTime(mail.EndTime) && (mail.IsLock || !mail.IsPastEnd());
}
std::vector<Ptr<const MailObj>> MailContainer::GetCategoryList(EnumMailCategory category) const {
    return FindAll([&](const MailObj& mail) { return mail.category == category && IsShown(mail); });
}
Ptr<const MailObj> MailContainer::FindMailObjByReferenceID(std::uint64_t referenceID) const {
    // Otherwise 0 would match some unrelated mail whose ReferenceID is 0.
    if (referenceID == 0) return nullptr;
    return Find([&](const MailObj& mail) { return mail.ReferenceID == static_cast<std::int64_t>(referenceID); });
}

// The mail is fetched first because its ReferenceID is needed to remove the detail. An unknown id
// changes nothing, not even a new mark.
void MailContainer::RemoveMail(std::uint64_t mailID) {
    const auto mail = GetData(mailID);
    if (!mail) return;
    RemoveMailNewFlag(static_cast<std::int64_t>(mailID));
    User::MailDetailContainer().Remove(static_cast<std::uint64_t>(mail->ReferenceID));
    Remove(mailID);
}
void MailContainer::ChangeLockState(std::uint64_t mailID, bool isLock) {
    Modify(mailID, [&](MailObj& mail) { mail.IsLock = isLock; });
}
void MailContainer::SetInviteFlag(std::uint64_t mailID) {
    Modify(mailID, [](MailObj& mail) { mail.PurchaseFlags = true; });
}
void MailContainer::SetTranslation(std::uint64_t mailID, std::string_view text, std::string_view language) {
    Modify(mailID, [&](MailObj& mail) {
        mail.TraslatedText = text;
        mail.TraslatedLanguage = language;
    });
}
void MailContainer::ForgetPages() {
    MarkStale();
    m_lastReqMailIDs.clear();
    m_newMarks.clear();
}

// Pages

std::uint64_t MailContainer::GetLastReqMailID(EnumMailCategory category) const {
    const auto found = m_lastReqMailIDs.find(category);
    return found == m_lastReqMailIDs.end() ? 0 : found->second;
}
void MailContainer::MailDataReqAdd(EnumMailCategory category, std::uint64_t mailID) {
    std::uint64_t& last = m_lastReqMailIDs[category];
    // 0 stands for no page yet and must not take part in the minimum. Adding 50, 40 and 45 gives
    // 40.
    last = last ? std::min(last, mailID) : mailID;
}
// Call this after the mail has been removed; otherwise the search would find the same id again.
void MailContainer::MailDataReqDelete(std::uint64_t mailID) {
    for (const auto& [category, last] : m_lastReqMailIDs) {
        // This assigns to an existing key, so the map can be changed during the loop.
        if (last == mailID) UpdateLastReqMailID(category);
    }
}
void MailContainer::UpdateLastReqMailID(EnumMailCategory category) {
    std::uint64_t lowest = 0;
    for (const auto& [id, mail] : Repository()) {
        if (mail->category == category) lowest = lowest ? std::min(lowest, id) : id;
    }
    m_lastReqMailIDs[category] = lowest;
}

// New marks

void MailContainer::AddMailNewFlag(std::int64_t mailID, EnumMailCategory category) {
    // A mail that already has a mark keeps its first category.
    if (mailID > 0) m_newMarks.emplace(mailID, category);
}
bool MailContainer::IsListed(std::int64_t mailID) const {
    const auto mail = GetData(static_cast<std::uint64_t>(mailID));
    // A mail that isn't loaded counts as listed, since its mark may belong to a later page.
    return !mail || IsShown(*mail);
}
int MailContainer::GetMailNewFlagAllCount() const {
    return static_cast<int>(std::ranges::count_if(m_newMarks, [&](auto& mark) { return IsListed(mark.first); }));
}
int MailContainer::GetMailNewFlagCount(EnumMailCategory category) const {
    return static_cast<int>(
        std::ranges::count_if(m_newMarks, [&](auto& mark) { return mark.second == category && IsListed(mark.first); }));
}
MailContainer::Gone MailContainer::RemoveGone(EnumMailCategory category, std::uint64_t pivot, bool isEmpty) {
    // The page must already have been added with MailDataReqAdd. With pivot 100 and a new lowest
    // id of 80, ids 80 to 99 are checked. An empty page means that nothing is left below the
    // pivot, so the range goes down to 0.
    const std::uint64_t lowest = isEmpty ? 0 : GetLastReqMailID(category);
    const auto isOfPage = [=](EnumMailCategory of, std::uint64_t id) {
        return of == category && id >= lowest && (pivot == 0 || id < pivot);
    };
    Gone gone;
    // Mails go before marks, because the marks below are only erased if their mail is no longer
    // there.
    gone.mails = RemoveStale([&](const MailObj& mail) { return isOfPage(mail.category, mail.MyObjID); }) > 0;
    for (const auto& mail : LastHandledObjs(eObjState::Removed)) {
        User::MailDetailContainer().Remove(static_cast<std::uint64_t>(mail->ReferenceID));
    }
    gone.marks = std::erase_if(m_newMarks, [&](const auto& mark) {
                     const auto id = static_cast<std::uint64_t>(mark.first);
                     return isOfPage(mark.second, id) && !Contains(id);
                 }) > 0;
    return gone;
}

std::optional<DATA_BASE_INFO_MAIL> MailContainer::CreateDispatchEvent() {
    // Holds the count at the moment the event is created; curCount follows as mails are stored.
    return DATA_BASE_INFO_MAIL{.prevCount = Count()};
}
void MailContainer::OnPostProcessData(eObjContainerProcess result, const std::uint64_t& id, const Ptr<MailObj>& mail,
                                      DATA_BASE_INFO_MAIL* event) {
    Base::OnPostProcessData(result, id, mail, event);
    if (!event || result != eObjContainerProcess::PostUpserted) return;
    event->curCount = Count();
    // Only unread mails from a server record get a mark, so that locking or translating a mail
    // doesn't make it new again.
    if (IsSameInputDataTypeOnMethod<proto::INFO_MAIL>() && !mail->ReadFlags) {
        AddMailNewFlag(static_cast<std::int64_t>(id), mail->category);
    }
}

}  // namespace game
