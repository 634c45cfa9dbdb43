/*
 * Reads guild log entries from server records and prepares them for display. Each entry's kind,
 * user and parameters come from a JSON text nested in the record, and the kind's number decides
 * under which type it is listed. Parameters that look like map places become links, and the rest
 * go through the text lookup. The container collects the ids of one type and sorts their logs anew
 * on each request, newest first; the recent and last queries rely on that order.
 */
#include "model/guild/GuildLogContainer.h"

#include <algorithm>
#include <cstdint>
#include <tuple>

#include "core/objects/TDefaultObjContainer.inl"
#include "core/text/JsonRecord.h"
#include "core/text/Number.h"
#include "core/time/RealTimer.h"
#include "data/shown/LocalizedText.h"
#include "data/typed/AsWritten.h"
#include "net/messages/Nested.h"
#include "net/messages/Take.h"
#include "net/proto/INFO_GUILD.h"

namespace game {
template class TDefaultObjContainer<GuildLogContainer, ObjID, GuildLogObj, DATA_BASE_INFO_GUILD_LOG>;

struct GuildLogProperty {
    std::vector<std::string> Params;
    EnumGuildLogKind Type{};
    std::int64_t UserID = 0;
    JSON_RECORD(Params, Type, UserID)
};

void GuildLogObj::SetData(const proto::INFO_GUILD_LOG& record) {
    Take(Date, record.Date());
    const Nested<proto::INFO_GUILD_LOG_DESC> description(record.Description());
    // The date is already taken here, but without a readable description the kind, user and
    // parameters stay as they were.
    if (!description) return;
    const auto log = Util::JsonToObject<GuildLogProperty>(Taken<std::string>(description->Log()));
    if (!log) return;
    LogKind = log->Type;
    TargetUserID = log->UserID;
    // An empty list doesn't wipe parameters from an earlier record.
    if (!log->Params.empty()) Params = log->Params;
}

EnumGuildLogType GuildLogObj::LogType() const {
    // Whole division drops the last two digits, so kinds 1100 to 1199 all give 11.
    switch (static_cast<int>(LogKind) / 100) {
        case 11:
            return EnumGuildLogType::FESTIVAL;
        case 12:
            return EnumGuildLogType::INVADER_DEFENSE;
        case 13:
            return EnumGuildLogType::SIEGEWAR_RESERVATION;
        default:
            return EnumGuildLogType::NORMAL;
    }
}

// Reads a place on the map from a text like "(12,34)"; other texts, such as a player's name, give none.
static std::optional<FieldCell> PlaceIn(std::string_view text) {
    const auto comma = text.find(',');
    // The comma test comes first, as it also rules out an empty text, for which front and back
    // aren't allowed.
    if (comma == text.npos || text.front() != '(' || text.back() != ')') return {};
    // For "(12,34)" the comma is at 3 and the size is 7, so 2 characters from position 4 give
    // "34".
    std::string_view row = text.substr(comma + 1, text.size() - comma - 2);
    // Allows spaces after the comma. If there is nothing but spaces, the search gives npos, and
    // min limits the cut to the text's length.
    row.remove_prefix(std::min(row.size(), row.find_first_not_of(' ')));
    const auto x = ParseNumber<std::uint16_t>(text.substr(1, comma - 1)), y = ParseNumber<std::uint16_t>(row);
    return x && y ? std::optional(FieldCell{*x, *y}) : std::nullopt;
}
std::optional<FieldCell> GuildLogObj::Place() const {
    for (const std::string& param : Params) {
        if (const auto place = PlaceIn(param)) return place;
    }
    return {};
}
std::vector<std::string> GuildLogObj::LogParam() const {
    std::vector<std::string> shown;
    for (const std::string& param : Params) {
        // The link target is the place without its brackets: "(12,34)" becomes
        // "[url=12,34](12,34)[/url]".
        shown.push_back(PlaceIn(param) ? "[url=" + param.substr(1, param.size() - 2) + "]" + param + "[/url]"
                                       : Util::Text(Util::AsWritten(param)));
    }
    return shown;
}
std::string GuildLogObj::GetDateString() const {
    // Date is in seconds, the conversion takes milliseconds. Both days are compared in local time,
    // so the change from hours to a date comes at the player's own midnight.
    const LocalTime time = RealTimer::ToLocalTimeFrom(Date * 1000);
    const bool isToday =
        std::chrono::floor<std::chrono::days>(time) == std::chrono::floor<std::chrono::days>(RealTimer::LocalNow());
    return FormatTime(time, isToday ? "HH:mm:ss" : "yyyy-MM-dd");
}

// An entry of another guild gets an empty id instead of its own.
ObjID GuildLogContainer::ExportObjID(const proto::INFO_GUILD_LOG& record) {
    return MyGuild::Is(record.GuildID()) ? ObjID(record.LogID()) : ObjID();
}
void GuildLogContainer::Sort(Logs& logs) {
    // Entries of the same second are ordered by database id, higher first, so their order doesn't
    // change between calls.
    std::ranges::sort(logs, std::greater(),
                      [](const auto& log) { return std::pair(log->Date, log->MyObjID.DatabaseID()); });
}
GuildLogContainer::Logs GuildLogContainer::GetLogs(EnumGuildLogType type) const {
    Logs logs;
    // Sort reads each log without a null check, so the ids listed by type must belong to logs that
    // the container still holds.
    for (const ObjID& id : m_byType->GetValues(type)) logs.push_back(GetData(id));
    Sort(logs);
    return logs;
}
Ptr<const GuildLogObj> GuildLogContainer::GetRecentLog(EnumGuildLogType type) const {
    const Logs logs = GetLogs(type);
    return logs.empty() ? nullptr : logs.front();
}
std::int64_t GuildLogContainer::GetLastDataTime(EnumGuildLogType type) const {
    const Logs logs = GetLogs(type);
    // The list runs from newest to oldest, so this is the date of the oldest log held, or 0 if
    // there is none.
    return logs.empty() ? 0 : logs.back()->Date;
}

}  // namespace game
