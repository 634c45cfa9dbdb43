/*
 * Stores mail details by their own id and finds scout reports by the object that was scouted. When
 * a record arrives, the target is read out of the description once and kept, and the index is
 * built on it. Searches go from target to detail ids, and from there to the mails that refer to
 * them.
 */
#include "model/mail/MailDetailContainer.h"

#include <algorithm>

#include "core/events/Raise.h"
#include "core/objects/TDefaultObjContainer.inl"
#include "core/time/RealTimer.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "events/UIEvents.h"
#include "model/User.h"
#include "model/mail/MailContainer.h"
#include "model/mail/ScoutReport.h"
#include "net/messages/Take.h"
#include "net/proto/INFO_MAIL.h"

namespace game {
template class TDefaultObjContainer<MailDetailContainer, std::uint64_t, MailDetailObj, DATA_BASE_INFO_MAIL_DETAIL>;

// Type and description are taken first, because the scout report is parsed from this very object.
void MailDetailObj::SetData(const proto::INFO_MAIL_DETAIL& record) {
    Take(MailType, record.Type());
    Take(Version, record.Version());
    if (!record.Description().empty()) Take(description, record.Description());
    const bool hasSeen = EnumMail::ScoutUser <= MailType && MailType <= EnumMail::ScoutOutpost;
    ScoutTarget = hasSeen ? ScoutReport(*this).targetFieldObjID : ObjID();
}

// This id is the one that a mail holds in ReferenceID.
std::uint64_t MailDetailContainer::ExportObjID(const proto::INFO_MAIL_DETAIL& record) {
    return static_cast<std::uint64_t>(record.MailID());
}

std::vector<Ptr<const MailDetailObj>> MailDetailContainer::GetScoutMail(const ObjID& target) const {
    std::vector<Ptr<const MailDetailObj>> reports;
    for (const std::uint64_t id : ByArrival(*this, m_byScoutTarget->GetValues(target))) reports.push_back(GetData(id));
    return reports;
}
Ptr<const MailObj> MailDetailContainer::FindFreshScoutMail(const ObjID& target) const {
    Ptr<const MailObj> newest;
    for (const std::uint64_t id : m_byScoutTarget->GetValues(target)) {
        const auto mail = User::MailContainer().FindMailObjByReferenceID(id);
        // Details whose mail is gone are skipped.
        if (mail && (!newest || mail->BeginTime > newest->BeginTime)) newest = mail;
    }
    const std::chrono::seconds recent(COMMON_CONST_INFO::LASTEST_SCOUT_INFO_TIME);
    // BeginTime is in seconds, the timer works in milliseconds. The span to a past time is
    // negative, so it is negated to get the age; a mail exactly as old as the limit is already too
    // old.
    return newest && -RealTimer::GetTimeSpanFrom(newest->BeginTime * 1000) < recent ? newest : nullptr;
}

void MailDetailContainer::OnPostProcessData(eObjContainerProcess result, const std::uint64_t& id,
                                            const Ptr<MailDetailObj>& detail, DATA_BASE_INFO_MAIL_DETAIL* event) {
    Base::OnPostProcessData(result, id, detail, event);
    // Details without a target, such as battle reports, change nothing on the map.
    if (result == eObjContainerProcess::PostFailed || detail->ScoutTarget.IsEmpty()) return;
    Raise(UI_NAMETAG_SCOUNTINFO_CHANGE{detail->ScoutTarget});
}

}  // namespace game
