// Keeps the details of reports and guild mails as the server sent them. A mail names its detail in ReferenceID, and
// each window parses what it shows:
//     if (const auto detail = User::MailDetailContainer().GetData(mail.ReferenceID)) Show(BattleReport(*detail));
#pragma once
#include <vector>

#include "core/objects/ArrivalOrder.h"
#include "core/objects/TDefaultObjContainer.h"
#include "events/GameEvent.h"

namespace game {
namespace proto {
struct INFO_MAIL_DETAIL;
}

struct MailObj;

struct MailDetailObj : ArrivalOrder {
    explicit MailDetailObj(std::uint64_t id) : MyObjID(id) {}
    void SetData(const proto::INFO_MAIL_DETAIL& record);  // a record without a description leaves the old one

    const std::uint64_t MyObjID;
    EnumMail MailType{};
    std::int32_t Version = 0;
    std::vector<std::uint8_t> description;  // a serialized message, packed or plain
    ObjID ScoutTarget;                      // the field object that was scouted; empty for all other mails
};

struct DATA_BASE_INFO_MAIL_DETAIL {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_MAIL_DETAIL;
    void Add(std::uint64_t detailID, bool removed) { updatedMailDetailDic[detailID] = removed; }

    HashMap<std::uint64_t, bool> updatedMailDetailDic;  // true: removed
};

class MailDetailContainer final
    : public TDatabaseContainer<MailDetailContainer, MailDetailObj, DATA_BASE_INFO_MAIL_DETAIL> {
public:
    static std::uint64_t ExportObjID(const proto::INFO_MAIL_DETAIL& record);

    std::vector<Ptr<const MailDetailObj>> GetScoutMail(const ObjID& target) const;  // in order of arrival
    Ptr<const MailObj> FindFreshScoutMail(const ObjID& target) const;  // the newest; null once it is too old

private:
    void OnPostProcessData(eObjContainerProcess result, const std::uint64_t& id, const Ptr<MailDetailObj>& detail,
                           DATA_BASE_INFO_MAIL_DETAIL* event) override;

    Index<std::optional<ObjID>> m_byScoutTarget{
        this, [](const MailDetailObj& detail) {
            return detail.ScoutTarget.IsEmpty() ? std::nullopt : std::optional(detail.ScoutTarget);
        }};
};

}  // namespace game
