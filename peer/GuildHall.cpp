#include "GuildHall.h"

#include <algorithm>
#include <ctime>

#include "core/Enums.h"
#include "core/text/ByteText.h"

namespace peer {

using namespace game;

struct SampleGuild {
    int number;
    std::string_view name, nickName;
    EnumGuildJoinType joinType;
    std::int64_t battlePower;
};
static constexpr SampleGuild kGuilds[] = {{1, "Open Door", "OPN", EnumGuildJoinType::Free, 12'000},
                                          {2, "Old Guard", "OLD", EnumGuildJoinType::Confirm, 950'000}};
static constexpr int kOwn = 3, kMemberCap = 30;

static ObjID GuildID(int number) {
    return ObjID(EnumCategory::Guild, 0, number);
}
static answer::INFO_GUILD_MEMBER Member(std::int64_t userID, std::string_view name, EnumGuildMemberRank rank) {
    return {.UserInfo = answer::INFO_USER{.UserID = userID, .Name = name, .CastleLV = 3},
            .Rank = static_cast<int>(rank),
            .LoginStatus = 1,
            .Properties = R"({"LabBonus":{"Count":20},"BuildBonus":{"Count":20}})"};
}

std::vector<answer::INFO_GUILD_LIST> GuildHall::List(std::string_view word) const {
    std::vector<answer::INFO_GUILD_LIST> list;
    for (const SampleGuild& guild : kGuilds) {
        if (guild.name.find(word) == guild.name.npos) continue;
        list.push_back({.GuildID = GuildID(guild.number),
                        .Name = guild.name,
                        .NickName = guild.nickName,
                        .JoinType = static_cast<int>(guild.joinType),
                        .BattlePower = guild.battlePower,
                        .MemberCount = 2,
                        .MemberCap = kMemberCap});
    }
    return list;
}
answer::INFO_GUILD_BASE GuildHall::Describe(const ObjID& id) const {
    const auto* const guild =
        std::ranges::find(kGuilds, id, [](const SampleGuild& each) { return GuildID(each.number); });
    if (guild == std::end(kGuilds)) {
        return {.GuildID = id,
                .Name = m_name,
                .NickName = m_nickName,
                .Level = 1,
                .MasterID = ObjID(EnumCategory::User, 0, m_userID)};
    }
    return {.GuildID = id,
            .Name = guild->name,
            .NickName = guild->nickName,
            .Description = "Be kind",
            .Level = 2,
            .JoinType = static_cast<int>(guild->joinType),
            .JoinLevel = 1,
            .BattlePower = guild->battlePower,
            .MemberCount = 2,
            .MemberCap = kMemberCap,
            .MasterName = "Ada",
            .MasterID = ObjID(EnumCategory::User, 0, 501)};
}
std::vector<answer::INFO_GUILD_MEMBER> GuildHall::Members(const ObjID& guild) const {
    using enum EnumGuildMemberRank;
    std::vector<answer::INFO_GUILD_MEMBER> members;
    const bool isOwn = guild == GuildID(kOwn);
    if (!isOwn) members = {Member(501, "Ada", R5), Member(502, "Bob", R1)};
    if (m_userID != 0 && guild == m_guild) {
        members.push_back(Member(m_userID, "Player" + std::to_string(m_userID), isOwn ? R5 : R4));
    }
    return members;
}

answer::GS_GUILD_JOIN_ACK GuildHall::Join(const ObjID& guild, std::int64_t userID) {
    constexpr std::int64_t kHour = 60 * 60;
    m_guild = guild;
    m_userID = userID;
    m_reserved.clear();
    const std::int64_t now = std::time(nullptr);
    const answer::INFO_SIEGEWAR_RESERVATION_SCHEDULE schedule{.NextStartRealTime = now + 24 * kHour,
                                                              .StartRealTime = now - kHour,
                                                              .EndRealTime = now + kHour,
                                                              .GuildSiegeWarReserveCnt = 2};
    return {.GuildMember = Members(guild),
            .GuildInfo = answer::INFO_GUILD{.GuildBase = Describe(guild), .SiegeWarReserveSchedule = schedule}};
}
answer::GS_GUILD_CREATE_ACK GuildHall::Found(const proto::GS_GUILD_CREATE_REQ& asked, std::int64_t userID) {
    m_name = Util::GetString(asked.Name());
    m_nickName = Util::GetString(asked.NickName());
    auto joined = Join(GuildID(kOwn), userID);
    return {.GuildInfo = std::move(joined.GuildInfo), .GuildMember = std::move(joined.GuildMember)};
}

GuildHall::Reservations GuildHall::Reserve(const std::vector<ObjID>& cities) {
    for (const ObjID& city : cities) {
        const auto id = static_cast<std::int64_t>(city.KIND());
        m_reserved.push_back({.DatabaseID = id, .CityID = static_cast<std::int64_t>(city.ContentID())});
    }
    return m_reserved;
}
GuildHall::Reservations GuildHall::Cancel(const std::vector<ObjID>& cities) {
    std::erase_if(m_reserved, [&](const answer::INFO_SIEGEWAR_RESERVATION& reserved) {
        return std::ranges::count(cities, static_cast<std::uint64_t>(std::int64_t{reserved.CityID}),
                                  &ObjID::ContentID) > 0;
    });
    return m_reserved;
}
answer::GS_RANK_GUILD_CITY_ACK GuildHall::RankByCities() const {
    answer::GS_RANK_GUILD_CITY_ACK ranking;
    for (const SampleGuild& guild : kGuilds) {
        ranking.RankInfos.push_back({.Rank = guild.number,
                                     .GuildID = GuildID(guild.number),
                                     .Name = guild.name,
                                     .NickName = guild.nickName,
                                     .MasterName = "Ada",
                                     .CityCount = 3 - guild.number});
    }
    return ranking;
}

}  // namespace peer
