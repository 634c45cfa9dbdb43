// What has happened in the player's guild, in four logs.
#pragma once
#include <optional>
#include <string>
#include <vector>

#include "core/FieldCell.h"
#include "events/GameEvent.h"
#include "model/guild/TGuildContainer.h"

namespace game {
namespace proto {
struct INFO_GUILD_LOG;
}

struct GuildLogObj {
    explicit GuildLogObj(const ObjID& id) : MyObjID(id) {}
    void SetData(const proto::INFO_GUILD_LOG& record);
    EnumGuildLogType LogType() const;
    std::vector<std::string> LogParam() const;  // for the log's text, in the player's language; places become links
    std::optional<FieldCell> Place() const;     // the first place that the log names
    std::string GetDateString() const;          // the time if the log is from today, else the date

    const ObjID MyObjID;    // its kind is the row of COMMON_GUILD_LOG_INFO
    std::int64_t Date = 0;  // seconds since 1970
    EnumGuildLogKind LogKind{};
    std::int64_t TargetUserID = 0;    // the member that the log is about; 0: none
    std::vector<std::string> Params;  // as the server sent them
};

struct DATA_BASE_INFO_GUILD_LOG {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_GUILD_LOG;
};
struct DATA_BASE_INFO_GUILD_ADD_LOG {  // the answer to GS_GUILD_LOG_REQ, the newest first
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_GUILD_ADD_LOG;
    std::vector<Ptr<const GuildLogObj>> LOG_LIST;
};

class GuildLogContainer final
    : public TGuildContainer<GuildLogContainer, ObjID, GuildLogObj, DATA_BASE_INFO_GUILD_LOG> {
public:
    using Logs = std::vector<Ptr<const GuildLogObj>>;
    static ObjID ExportObjID(const proto::INFO_GUILD_LOG& record);
    static void Sort(Logs& logs);  // the newest first

    Logs GetLogs(EnumGuildLogType type) const;  // sorted
    Ptr<const GuildLogObj> GetRecentLog(EnumGuildLogType type) const;
    // Time of the oldest log, from which older ones can be requested; 0 without any log.
    std::int64_t GetLastDataTime(EnumGuildLogType type) const;
    int GetCountLog(EnumGuildLogType type) const { return m_byType->GetValuesCount(type); }

private:
    std::optional<DATA_BASE_INFO_GUILD_LOG> CreateDispatchEvent() override { return std::nullopt; }

    Index<EnumGuildLogType> m_byType{this, [](const GuildLogObj& log) { return log.LogType(); }};
};

}  // namespace game
