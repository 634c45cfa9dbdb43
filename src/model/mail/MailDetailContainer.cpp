#include "model/mail/MailDetailContainer.h"

#include <algorithm>

#include "core/objects/TDefaultObjContainer.inl"
#include "events/UIEvents.h"
#include "model/mail/ScoutReport.h"
#include "net/messages/Take.h"
#include "net/proto/INFO_MAIL.h"

namespace game {
template class TDefaultObjContainer<MailDetailContainer, std::uint64_t, MailDetailObj, DATA_BASE_INFO_MAIL_DETAIL>;

void MailDetailObj::SetData(const proto::INFO_MAIL_DETAIL& record) {
    Take(MailType, record.Type());
    Take(Version, record.Version());
    if (!record.Description().empty()) Take(description, record.Description());
    const bool hasSeen = EnumMail::ScoutUser <= MailType && MailType <= EnumMail::ScoutOutpost;
    ScoutTarget = hasSeen ? ScoutReport(*this).targetFieldObjID : ObjID();
}

std::uint64_t MailDetailContainer::ExportObjID(const proto::INFO_MAIL_DETAIL& record) {
    return static_cast<std::uint64_t>(record.MailID());
}

std::vector<Ptr<const MailDetailObj>> MailDetailContainer::GetScoutMail(const ObjID& target) const {
    std::vector<Ptr<const MailDetailObj>> reports;
    for (const std::uint64_t id : m_byScoutTarget->GetValues(target)) reports.push_back(GetData(id));
    std::ranges::sort(reports, {}, [](const auto& report) { return report->MyObjID; });
    return reports;
}

void MailDetailContainer::OnPostProcessData(eObjContainerProcess result, const std::uint64_t& id,
                                            const Ptr<MailDetailObj>& detail, DATA_BASE_INFO_MAIL_DETAIL* event) {
    Base::OnPostProcessData(result, id, detail, event);
    if (result == eObjContainerProcess::PostFailed || detail->ScoutTarget.IsEmpty()) return;
    GameEventHandler::Instance().InvokeDispatchedEvent(UI_NAMETAG_SCOUNTINFO_CHANGE{detail->ScoutTarget});
}

}  // namespace game
