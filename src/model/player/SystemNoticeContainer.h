// The server's notices to all players: rolling messages, lines in the chat, and what the obelisk tells.
#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "core/objects/TDefaultObjContainer.h"
#include "events/GameEvent.h"

namespace game {
namespace proto {
struct INFO_NOTICEINFO;
}

enum class NOTICE_TYPE { ROLLING = 1, CHATTING = 2, NPC = 3 };

struct SystemNoticeObj {
    enum class ShowStatus { Shown, Coming, Over };

    explicit SystemNoticeObj(std::uint64_t id) : MyObjID(id) {}
    void SetData(const proto::INFO_NOTICEINFO& record);
    ShowStatus GetShowStatus() const;
    std::string MaintenancePeriod() const;

    const std::uint64_t MyObjID;
    NOTICE_TYPE noticeType{};
    std::string message, url;
    std::int64_t beginTime = 0, endTime = 0;  // all times are in seconds, since 1970 in UTC
    std::int64_t displayTime = 0;             // how long the chat shows it
    std::int64_t interval = 0;                // until a rolling notice is shown again
    bool isMaintenance = false;
    std::int64_t maintenanceBeginTime = 0, maintenanceEndTime = 0;
};

struct DATA_BASE_INFO_SYSTEM_NOTICE {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_SYSTEM_NOTICE;
};

class SystemNoticeContainer final
    : public TDatabaseContainer<SystemNoticeContainer, SystemNoticeObj, DATA_BASE_INFO_SYSTEM_NOTICE> {
public:
    static std::uint64_t ExportObjID(const proto::INFO_NOTICEINFO& record);

    // Both lists begin with the earliest notice.
    std::vector<Ptr<const SystemNoticeObj>> GetNoticeList(NOTICE_TYPE type) const;
    std::vector<Ptr<const SystemNoticeObj>> GetShownNoticeList(NOTICE_TYPE type) const;

    // A chat line, with the time of any maintenance in front. Empty before the notice begins and once it is removed.
    std::string GetChattingNotice(std::uint64_t noticeID) const;
    std::string GetChattingNoticeURL(std::uint64_t noticeID) const;
    std::int64_t GetChattingNoticeDisplayTime(std::uint64_t noticeID) const;
};

}  // namespace game
