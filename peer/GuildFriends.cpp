#include "GuildFriends.h"

#include <algorithm>

#include "SampleRows.h"
#include "core/Enums.h"

namespace peer {

using namespace game;

static constexpr std::int64_t kAda = 501, kBob = 502;

static answer::INFO_GUILD_MEMBER_WORKER Worker(std::int64_t userID, std::string_view name, eBuildingKind building,
                                               std::int64_t gameMS) {
    constexpr std::int64_t kHour = 60 * 60 * 1000, kMost = 1'000'000;
    const std::int64_t hour = gameMS / kHour;
    return {.UserID = userID,
            .Name = name,
            .MaxCount = 5,
            .TimedTask = {{.TaskUID = userID * kMost + hour,
                           .GameObjID = ObjID(EnumCategory::Building, building, building),
                           .OwnerID = ObjID(EnumCategory::User, 0, userID),
                           .BeginTime = hour * kHour,
                           .EndTime = (hour + 1) * kHour,
                           .Acceleration = static_cast<std::int16_t>(EnumAcceleration::Upgrade),
                           .LV = 4}}};
}
void GuildFriends::Meet(const ObjID& guild, std::int64_t userID, std::int64_t seconds, bool isNew) {
    *this = {};
    m_isAlone = isNew;
    m_sent = {.SupportID = ObjID(EnumCategory::Guild, 0, 1),
              .GuildID = static_cast<std::int64_t>(guild.DatabaseID()),
              .ReceiverID = userID,
              .SenderID = kAda,
              .SenderName = "Ada",
              .SupportType = static_cast<int>(EnumGuildSupportAssetType::Support_Personal),
              .Date = seconds,
              .DateUTC = seconds,
              .Assets = {ObjID(EnumCategory::Resource, EnumResourcePoint::Food, kFood)}};
    if (isNew) m_sent.Assets.clear();
}
void GuildFriends::Describe(answer::INFO_GUILD& guild, std::int64_t gameMS) const {
    guild.Research = Research();
    if (m_isAlone) return;
    for (const auto& worker :
         {Worker(kAda, "Ada", eBuildingKind::BARRACK, gameMS), Worker(kBob, "Bob", eBuildingKind::DEPOT, gameMS)}) {
        if (!m_helped.contains(worker.TimedTask[0].TaskUID)) guild.MemberWorkers.push_back(worker);
    }
    guild.SupportAsset = {m_sent};
}
std::optional<answer::INFO_GUILD_SUPPORT_ASSET> GuildFriends::Take() {
    if (m_sent.RewardFlag > 0 || m_sent.Assets.empty()) return std::nullopt;
    m_sent.RewardFlag = 1;
    return m_sent;
}

answer::GS_GUILD_MEMBER_DEPOT_INFO_ACK GuildFriends::Depots() const {
    if (m_isAlone) return {.GuildID = m_sent.GuildID};
    return {.GuildID = m_sent.GuildID,
            .MemberDepotInfo = {{.UserID = ObjID(EnumCategory::User, 0, kAda), .DepotLv = 2},
                                {.UserID = ObjID(EnumCategory::User, 0, kBob), .DepotLv = 1}}};
}
answer::INFO_GUILD_RESEARCH GuildFriends::Research() const {
    answer::INFO_GUILD_RESEARCH research;
    for (const auto& [kind, level] : m_levels) {
        research.Research.push_back({.KIND = static_cast<int>(kind), .LV = static_cast<int>(level)});
    }
    if (m_open == 0) return research;
    const auto level = m_levels.find(m_open);
    research.OpenedResearch = {{.Type = static_cast<int>(eLabCategory::GuildGrow),
                                .KIND = static_cast<int>(m_open),
                                .LV = static_cast<int>(level == m_levels.end() ? 1 : level->second + 1)}};
    research.Contribution = {
        {.LabKIND = m_open, .KIND = static_cast<std::int64_t>(EnumResourcePoint::Food), .Value = m_given}};
    return research;
}
void GuildFriends::Begin(const proto::GS_GUILD_RESEARCH_OPEN_REQ& asked) {
    m_open = asked.Kind();
    m_given = 0;
}
bool GuildFriends::Give(std::int64_t research, std::int64_t food) {
    if (research != m_open) return false;
    m_given += food;
    for (const SampleRow& row : SampleRows("COMMON_GUILD_RESEARCH_INFO", "[TABLE]")) {
        const bool isNext = row.Number("KIND") == m_open && row.Number("LV") == m_levels[m_open] + 1;
        if (!isNext || m_given < row.Value("Consumptions", "Resource.1")) continue;
        ++m_levels[m_open];
        m_open = 0;
        break;
    }
    return true;
}

static constexpr std::int64_t kMostChances = 20;
std::int64_t GuildFriends::Chances::Left(std::int64_t now) const {
    return kMostChances - std::max<std::int64_t>(0, m_used - (now - m_since) / m_wait);
}
void GuildFriends::Chances::Take(std::int64_t now) {
    const std::int64_t used = kMostChances - Left(now);
    m_since = used == 0 ? now : now - (now - m_since) % m_wait;
    m_used = used + 1;
}
std::string GuildFriends::Chances::Tell(std::int64_t now) const {
    const std::int64_t lastBack = now - (now - m_since) % m_wait;
    return R"({"Count":)" + std::to_string(Left(now)) + R"(,"EndTime":)" + std::to_string(lastBack) + "}";
}

}  // namespace peer
