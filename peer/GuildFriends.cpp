/*
 * Makes the player's fellow members look alive: they send him food, have work he can help with,
 * own depots and research together with him. Meet starts anew for a guild and has to come first,
 * because the other methods use the receiver and guild that it notes in m_sent. Begin opens a
 * research and Give collects food for it until its level rises, while Describe and Depots turn the
 * current state into answers. Chances is separate: it counts tries that come back with time.
 */
#include "GuildFriends.h"

#include <algorithm>

#include "People.h"
#include "SampleRows.h"
#include "core/Enums.h"

namespace peer {

using namespace game;

// Derives a task of one hour from the game's time, so nothing has to be stored. At 7,300,000 ms
// the hour is 2: user 12 gets task 12,000,002, which lasts from 7,200,000 to 10,800,000. The next
// hour brings a new ID, so he can be helped again. IDs stay apart while the hour is below kMost.
static answer::INFO_GUILD_MEMBER_WORKER Worker(const answer::INFO_USER& user, eBuildingKind building,
                                               std::int64_t gameMS) {
    constexpr std::int64_t kHour = 60 * 60 * 1000, kMost = 1'000'000;
    const std::int64_t hour = gameMS / kHour;
    return {.UserID = user.UserID,
            .Name = user.Name,
            .MaxCount = 5,
            .TimedTask = {{.TaskUID = user.UserID * kMost + hour,
                           .GameObjID = ObjID(EnumCategory::Building, building, building),
                           .OwnerID = ObjID(EnumCategory::User, 0, std::int64_t{user.UserID}),
                           .BeginTime = hour * kHour,
                           .EndTime = (hour + 1) * kHour,
                           .Acceleration = static_cast<std::int16_t>(EnumAcceleration::Upgrade),
                           .LV = user.CastleLV}}};
}
void GuildFriends::Meet(const ObjID& guild, std::int64_t userID, std::int64_t seconds) {
    *this = {};
    m_sent = {.SupportID = ObjID(EnumCategory::Guild, 0, 1),
              .GuildID = static_cast<std::int64_t>(guild.DatabaseID()),
              .ReceiverID = userID};
    const auto others = MembersOf(static_cast<int>(guild.DatabaseID()));
    // Without other members there is no sender and Assets stays empty, by which Describe and Take
    // know that nothing was sent.
    if (others.empty()) return;
    m_sent.SenderID = others[0].id;
    m_sent.SenderName = others[0].name;
    m_sent.SupportType = static_cast<int>(EnumGuildSupportAssetType::Support_Personal);
    m_sent.Date = m_sent.DateUTC = seconds;
    m_sent.Assets = {ObjID(EnumCategory::Resource, EnumResourcePoint::Food, kFood)};
}
void GuildFriends::Describe(answer::INFO_GUILD& guild, const Members& members, std::int64_t gameMS) const {
    constexpr eBuildingKind kWork[] = {eBuildingKind::BARRACK, eBuildingKind::DEPOT};
    guild.Research = Research();
    std::size_t count = 0;
    for (const auto& member : members) {
        const answer::INFO_USER& user = *member.UserInfo.Get();
        if (user.UserID == m_sent.ReceiverID || count == std::size(kWork)) continue;
        // The count goes up for a helped member too, so his work isn't passed on to the next one;
        // he is just left out.
        const auto worker = Worker(user, kWork[count++], gameMS);
        if (!m_helped.contains(worker.TimedTask[0].TaskUID)) guild.MemberWorkers.push_back(worker);
    }
    if (!m_sent.Assets.empty()) guild.SupportAsset = {m_sent};
}
std::optional<answer::INFO_GUILD_SUPPORT_ASSET> GuildFriends::Take() {
    // The gift can be taken once after each Meet. Describe goes on showing it, with its flag set.
    if (m_sent.RewardFlag > 0 || m_sent.Assets.empty()) return std::nullopt;
    m_sent.RewardFlag = 1;
    return m_sent;
}

answer::GS_GUILD_MEMBER_DEPOT_INFO_ACK GuildFriends::Depots(const Members& members) const {
    answer::GS_GUILD_MEMBER_DEPOT_INFO_ACK depots{.GuildID = m_sent.GuildID};
    for (const auto& member : members) {  // each as high as his headquarters
        const answer::INFO_USER& user = *member.UserInfo.Get();
        if (user.UserID == m_sent.ReceiverID) continue;  // the player knows his own
        depots.MemberDepotInfo.push_back(
            {.UserID = ObjID(EnumCategory::User, 0, std::int64_t{user.UserID}), .DepotLv = int{user.CastleLV}});
    }
    return depots;
}
answer::INFO_GUILD_RESEARCH GuildFriends::Research() const {
    answer::INFO_GUILD_RESEARCH research;
    for (const auto& [kind, level] : m_levels) {
        research.Research.push_back({.KIND = static_cast<int>(kind), .LV = static_cast<int>(level)});
    }
    if (m_open == 0) return research;
    const auto level = m_levels.find(m_open);
    // Shows the level being worked on, not the one reached: 3 after level 2, and 1 for a kind
    // without any.
    research.OpenedResearch = {{.Type = static_cast<int>(eLabCategory::GuildGrow),
                                .KIND = static_cast<int>(m_open),
                                .LV = static_cast<int>(level == m_levels.end() ? 1 : level->second + 1)}};
    research.Contribution = {
        {.LabKIND = m_open, .KIND = static_cast<std::int64_t>(EnumResourcePoint::Food), .Value = m_given}};
    return research;
}
bool GuildFriends::Begin(const proto::GS_GUILD_RESEARCH_OPEN_REQ& asked) {
    // Looks with find, since the index operator would add an entry of level 0 that Research then
    // lists.
    const auto levelOf = [&](std::int64_t kind) {
        const auto known = m_levels.find(kind);
        return known == m_levels.end() ? 0 : known->second;
    };
    // The table must have a row for the next level, so a kind at its highest level can't be
    // opened. Each requirement names a kind and the level it must have reached.
    const auto row = SampleRowOf("COMMON_GUILD_RESEARCH_INFO", "[TABLE]",
                                 {{"KIND", asked.Kind()}, {"LV", levelOf(asked.Kind()) + 1}});
    const auto isKnown = [&](const ObjID& other) {
        return levelOf(static_cast<std::int64_t>(other.KIND())) >= other.Value1();
    };
    if (!row || !std::ranges::all_of(row->Things("Requirements"), isKnown)) return false;
    m_open = asked.Kind();
    // Food given to a research that was open before doesn't count for this one.
    m_given = 0;
    return true;
}
bool GuildFriends::Give(std::int64_t research, std::int64_t food) {
    if (research != m_open) return false;
    m_given += food;
    for (const SampleRow& row : SampleRows("COMMON_GUILD_RESEARCH_INFO", "[TABLE]")) {
        const bool isNext = row.Number("KIND") == m_open && row.Number("LV") == m_levels[m_open] + 1;
        // If a level costs 1,000, gifts of 600 and 500 raise it at the second one. The 100 left
        // over are dropped, as Begin sets the sum to 0.
        if (!isNext || m_given < row.Value("Consumptions", "Resource.1")) continue;
        ++m_levels[m_open];
        m_open = 0;
        break;
    }
    return true;
}

static constexpr std::int64_t kMostChances = 20;
std::int64_t GuildFriends::Chances::Left(std::int64_t now) const {
    // One chance comes back per full m_wait. With 3 used, a wait of 600 and 1,300 gone by, 2 are
    // back, so 19 are left.
    return kMostChances - std::max<std::int64_t>(0, m_used - (now - m_since) / m_wait);
}
// Needs a chance to be left, or the count falls below zero.
void GuildFriends::Chances::Take(std::int64_t now) {
    const std::int64_t used = kMostChances - Left(now);
    // Moves the start to the last return, so that the part of a wait already gone by isn't lost.
    // In the example above, with m_since at 0, it becomes 1,200 and m_used 2, and the next chance
    // comes at 1,800. With none used, the wait starts now.
    m_since = used == 0 ? now : now - (now - m_since) % m_wait;
    m_used = used + 1;
}
// EndTime is when the last full wait ended, not when the next one will.
std::string GuildFriends::Chances::Tell(std::int64_t now) const {
    const std::int64_t lastBack = now - (now - m_since) % m_wait;
    return R"({"Count":)" + std::to_string(Left(now)) + R"(,"EndTime":)" + std::to_string(lastBack) + "}";
}

}  // namespace peer
