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
    std::vector<std::string> LogParam() const;  // for the text of its row, in the player's language; places are links
    std::optional<FieldCell> Place() const;     // the first one that it names
    std::string GetDateString() const;          // today only the time, else the day

    const ObjID MyObjID;    // its kind is the row of COMMON_GUILD_LOG_INFO
    std::int64_t Date = 0;  // seconds since 1970
    EnumGuildLogKind LogKind{};
    std::int64_t TargetUserID = 0;    // the member whom it is about; 0: none
    std::vector<std::string> Params;  // as they came
};

struct DATA_BASE_INFO_GUILD_LOG {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_GUILD_LOG;
};
struct DATA_BASE_INFO_GUILD_ADD_LOG {  // what GS_GUILD_LOG_REQ asked for, the newest first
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
    std::int64_t GetLastDataTime(EnumGuildLogType type) const;  // of the oldest, before which to ask on; 0 without any
    int GetCountLog(EnumGuildLogType type) const { return m_byType->GetValuesCount(type); }

private:
    std::optional<DATA_BASE_INFO_GUILD_LOG> CreateDispatchEvent() override { return std::nullopt; }

    Index<EnumGuildLogType> m_byType{this, [](const GuildLogObj& log) { return log.LogType(); }};
};

}  // namespace game
