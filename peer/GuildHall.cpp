/*
 * Keeps the guilds that the player can see, join, found and ally with. The other guilds and their
 * people are fixed; what changes in a guild is kept as a Staff in m_staffs, and Members lays it
 * over the fixed people each time it is asked. Most questions about people go through Members, so
 * a change to Staff shows at once. Join and Leave set where the player is: m_userID is 0 while he
 * is in no guild, though m_guild keeps the last one. Alliances are told by m_above and m_below for
 * his guild and by a fixed pair for the others.
 */
#include "GuildHall.h"

#include <algorithm>
#include <ctime>

#include "People.h"
#include "SampleRows.h"
#include "core/Enums.h"
#include "core/text/ByteText.h"
#include "core/text/CodePoints.h"
#include "data/shown/GuildMark.h"

namespace peer {

using namespace game;

// FindGuild must not know the number kOwn: NameOf and Describe take a guild that it doesn't find
// for the player's own.
static constexpr int kOwn = 3, kMemberCap = 30;
static constexpr std::int64_t kDay = 24 * 60 * 60;

static ObjID GuildID(int number) {
    return ObjID(EnumCategory::Guild, 0, number);
}
static answer::INFO_GUILD_MEMBER Member(const answer::INFO_USER& user, EnumGuildMemberRank rank) {
    return {.UserInfo = user,
            .Rank = static_cast<int>(rank),
            .LoginStatus = 1,
            .Properties = R"({"LabBonus":{"Count":20},"BuildBonus":{"Count":20}})"};
}

std::vector<answer::INFO_GUILD_LIST> GuildHall::List(std::string_view word) const {
    std::vector<ObjID> guilds;
    for (const OtherGuild& guild : OtherGuilds()) guilds.push_back(GuildID(guild.number));
    // His own guild is listed only if others carried it on after he left and he isn't back in it.
    if (m_isLeftToOthers && OfPlayer() != GuildID(kOwn)) guilds.push_back(GuildID(kOwn));
    std::vector<answer::INFO_GUILD_LIST> list;
    for (const ObjID& id : guilds) {
        // Compares in lower case and by the name alone, not the nickname. An empty word is found
        // in every name, so it lists all guilds.
        if (ToLowerCase(NameOf(id)).find(ToLowerCase(word)) == std::string::npos) continue;
        const auto guild = Describe(id);
        list.push_back({.GuildID = id,
                        .Name = guild.Name,
                        .NickName = guild.NickName,
                        .Mark = guild.Mark,
                        .JoinType = guild.JoinType,
                        .BattlePower = guild.BattlePower,
                        .MemberCount = guild.MemberCount,
                        .MemberCap = kMemberCap});
    }
    return list;
}
std::string GuildHall::NameOf(const ObjID& id) const {
    const OtherGuild* const guild = FindGuild(static_cast<int>(id.DatabaseID()));
    return guild ? std::string(guild->name) : m_ownName;
}
answer::INFO_GUILD_BASE GuildHall::Describe(const ObjID& id) const {
    const OtherGuild* const guild = FindGuild(static_cast<int>(id.DatabaseID()));
    const auto members = Members(id);
    // The stored record of his own guild goes out as a copy, with the count taken from the current
    // members. The master's name is looked up anew, as MakeMaster changes only the ID; if he is no
    // known person, the stored name stays.
    if (!guild) {
        answer::INFO_GUILD_BASE own = m_own;
        const Person* const master = FindPerson(static_cast<std::int64_t>(ObjID(own.MasterID).DatabaseID()));
        if (master) own.MasterName = master->name;
        own.MemberCount = static_cast<int>(members.size());
        return own;
    }
    // The first person of a fixed guild is its master, the same one to whom Members gives R5.
    const Person master = MembersOf(guild->number).front();
    std::int64_t power = 0;
    for (const answer::INFO_GUILD_MEMBER& member : members) power += member.UserInfo.Get()->BattlePower;
    return {.GuildID = id,
            .Name = guild->name,
            .NickName = guild->nickName,
            .Description = "Be kind",
            .Level = 2,
            .JoinType = static_cast<int>(guild->joinType),
            .JoinLevel = 1,
            .BattlePower = power,
            .MemberCount = static_cast<int>(members.size()),
            .MemberCap = kMemberCap,
            .MasterName = master.name,
            .MasterID = ObjID(EnumCategory::User, 0, master.id)};
}
// Builds the list in layers whose order matters: the fixed people, the player, minus those put
// out, plus those taken in, and finally the ranks that were given. A guild without a Staff has
// just its fixed people, with their first ranks and no time of attendance.
std::vector<answer::INFO_GUILD_MEMBER> GuildHall::Members(const ObjID& guild) const {
    using enum EnumGuildMemberRank;
    std::vector<answer::INFO_GUILD_MEMBER> members;
    for (const Person& person : MembersOf(static_cast<int>(guild.DatabaseID()))) {
        members.push_back(Member(person.Tell(), members.empty() ? R5 : R1));
    }
    const auto known = m_staffs.find(guild);
    if (known == m_staffs.end()) return members;
    const Staff& staff = known->second;
    // The player shows only in a guild with a Staff, which is why Join creates one.
    if (guild == m_guild && m_userID != 0) {
        // He starts with R5 as master of his own guild and with R4 otherwise. A rank in the Staff
        // replaces either below.
        const bool leads = guild == GuildID(kOwn) && ObjID(m_own.MasterID) == ObjID(EnumCategory::User, 0, m_userID);
        members.push_back(Member({.UserID = m_userID}, leads ? R5 : R4));
    }
    // Has to come before those taken in are added: a fixed member who was put out and then taken
    // in again is still in putOut, and would be removed once more.
    std::erase_if(members, [&](const answer::INFO_GUILD_MEMBER& member) {
        return staff.putOut.contains(member.UserInfo.Get()->UserID);
    });
    for (const answer::INFO_USER& user : staff.takenIn) members.push_back(Member(user, R1));  // some for a second time
    for (answer::INFO_GUILD_MEMBER& member : members) {
        const std::int64_t userID = member.UserInfo.Get()->UserID;
        if (staff.ranks.contains(userID)) member.Rank = staff.ranks.at(userID);
        member.AttendTime = userID == m_userID ? m_attended : m_othersAttended;
    }
    return members;
}
// Only for a player who is in a guild: the result of the search is used without asking whether he
// was found.
answer::INFO_GUILD_MEMBER GuildHall::Player() const {
    const auto members = Members(m_guild);
    const auto isHim = [&](const answer::INFO_GUILD_MEMBER& each) { return each.UserInfo.Get()->UserID == m_userID; };
    return *std::ranges::find_if(members, isHim);
}
std::optional<GuildHall::Membership> GuildHall::Of(std::int64_t userID) const {
    std::vector<ObjID> guilds;
    if (m_userID != 0) guilds.push_back(m_guild);
    for (const OtherGuild& guild : OtherGuilds()) guilds.push_back(GuildID(guild.number));
    if (m_isLeftToOthers) guilds.push_back(GuildID(kOwn));
    // The player's guild is searched first, and the first guild that has the user decides.
    for (const ObjID& id : guilds) {
        for (const answer::INFO_GUILD_MEMBER& member : Members(id)) {
            if (member.UserInfo.Get()->UserID == userID) return Membership{Describe(id), member.Rank};
        }
    }
    return std::nullopt;
}
void GuildHall::CallOthers(std::int64_t seconds) {
    // Only the first call of a day counts, so the time stays that of the morning's call. Days
    // change at midnight UTC.
    if (m_othersAttended / kDay != seconds / kDay) m_othersAttended = seconds;
}
// Compares whole days since 1970: 172,805 and 200,000 are both day 2. Somebody who hasn't attended
// has time 0, which is day 0, so he isn't counted.
int GuildHall::Present(std::int64_t seconds) const {
    const auto members = Members();
    return static_cast<int>(std::ranges::count_if(
        members, [&](const answer::INFO_GUILD_MEMBER& member) { return member.AttendTime / kDay == seconds / kDay; }));
}
answer::INFO_GUILD_MEMBER GuildHall::TakeIn(const answer::INFO_USER& user) {
    Here().takenIn.push_back(user);
    // Members adds those taken in last and in order, so the last one is the user just added, with
    // rank and attendance filled in.
    return Members(m_guild).back();
}
std::optional<answer::GS_GUILD_KICK_MEMBER_ACK> GuildHall::PutOut(std::int64_t userID) {
    for (const answer::INFO_GUILD_MEMBER& member : Members()) {
        const answer::INFO_USER& user = *member.UserInfo.Get();
        // The player can't put himself out; his way is Leave.
        if (user.UserID != userID || userID == m_userID) continue;
        const auto isHim = [&](const answer::INFO_USER& each) { return each.UserID == userID; };
        // One who was taken in is just dropped from that list. A fixed member comes back with each
        // call of Members, so he must be remembered as put out. If he was taken in again later, he
        // is still remembered, and dropping him from takenIn is enough.
        if (std::erase_if(Here().takenIn, isHim) == 0) Here().putOut.insert(userID);
        // If he is taken in again, he starts at R1.
        Here().ranks.erase(userID);
        for (auto& [post, holder] : Here().posts) {
            // The post stays in the list with holder 0, which means vacant.
            if (holder == static_cast<std::uint64_t>(userID)) holder = 0;
        }
        return answer::GS_GUILD_KICK_MEMBER_ACK{.UserID = ObjID(EnumCategory::User, 0, userID), .UserName = user.Name};
    }
    return std::nullopt;
}
// Works only in his own guild, and only for another member. The ranks and MasterID must change
// together: Members shows the ranks, while Describe and Leave go by MasterID.
bool GuildHall::MakeMaster(std::int64_t userID) {
    const auto members = Members();
    const auto isHim = [&](const answer::INFO_GUILD_MEMBER& each) { return each.UserInfo.Get()->UserID == userID; };
    if (!Own() || userID == m_userID || std::ranges::none_of(members, isHim)) return false;
    Here().ranks[m_userID] = static_cast<int>(EnumGuildMemberRank::R1);
    Here().ranks[userID] = static_cast<int>(EnumGuildMemberRank::R5);
    m_own.MasterID = ObjID(EnumCategory::User, 0, userID);
    return true;
}
// A member holds one post at most, so his others are vacated first. If user 7 has post 2 and gets
// post 5, the result tells of post 2 with holder 0, then of post 5 with holder 7. User 0 vacates
// the post.
std::vector<answer::INFO_ROLE_GUILD> GuildHall::GivePost(std::uint64_t kind, std::uint64_t userID) {
    std::vector<answer::INFO_ROLE_GUILD> changed;
    const auto give = [&](std::uint64_t post, std::uint64_t holder) {
        Here().posts[post] = holder;
        changed.push_back({.UserID = holder, .RoleID = ObjID(EnumCategory::Role, post).ContentID()});
    };
    for (const auto& [post, holder] : Here().posts) {
        // Writes only to a post that is already in the list, so nothing is inserted while the loop
        // runs over it.
        if (post != kind && holder != 0 && holder == userID) give(post, 0);
    }
    give(kind, userID);
    return changed;
}

std::vector<ObjID> GuildHall::Applied() const {
    std::vector<ObjID> guilds;
    for (const auto& [guild, seconds] : m_applied) guilds.push_back(guild);
    return guilds;
}
// A guild answers 30 seconds after the application: one sent at 100 is granted from 130 on. This
// only names the guild; the application stays until Join clears it.
std::optional<ObjID> GuildHall::TakesHimIn(std::int64_t seconds) {
    constexpr std::int64_t kReading = 30;
    for (const auto& [guild, applied] : m_applied) {
        if (!HasPlayer() && seconds >= applied + kReading) return guild;
    }
    return std::nullopt;
}
void GuildHall::Join(const ObjID& guild, std::int64_t userID) {
    // Going to another guild forgets the changes in the others, so they are found as they were at
    // first. His own guild keeps its staff, and with m_keepsStaffs all do.
    if (guild != m_guild && !m_keepsStaffs)
        std::erase_if(m_staffs, [](const auto& staff) { return staff.first != GuildID(kOwn); });
    m_isNew = false;
    m_guild = guild;
    m_userID = userID;
    m_applied.clear();
    m_reserved.clear();
    // Creates the Staff if there is none, without which Members wouldn't show him. Rank and posts
    // from an earlier stay are removed.
    Staff& staff = m_staffs[guild];
    staff.ranks.erase(userID);
    std::erase_if(staff.posts, [&](const auto& post) { return post.second == static_cast<std::uint64_t>(userID); });
    m_attended = 0;
    // These three lines set the alliance he finds: one of the fixed pair has the other above or
    // below it, as Leader tells for guilds he isn't in. His own guild starts alone, with an
    // application waiting.
    m_above = guild == GuildID(kOpenDoor) ? GuildID(kOldGuard) : ObjID();
    m_isAsked = guild == GuildID(kOwn);
    m_below = guild == GuildID(kOldGuard) ? std::vector{GuildID(kOpenDoor)} : std::vector<ObjID>();
}
void GuildHall::Leave() {
    if (Own()) {
        auto others = Members();
        std::erase_if(others, [&](const auto& member) { return member.UserInfo.Get()->UserID == m_userID; });
        // The highest rank follows him; among equals it is the first in the list.
        const auto next = std::ranges::max_element(others, {}, [](const auto& member) { return int{member.Rank}; });
        m_isLeftToOthers = next != others.end();
        const bool leads = ObjID(m_own.MasterID) == ObjID(EnumCategory::User, 0, m_userID);
        // MakeMaster works only while he still belongs to the guild, so m_userID is cleared after
        // it.
        if (m_isLeftToOthers && leads) MakeMaster(next->UserInfo.Get()->UserID);
    }
    m_userID = 0;
}
answer::INFO_GUILD GuildHall::Guild() const {
    const std::int64_t now = std::time(nullptr);
    answer::INFO_GUILD_BASE base = Describe(m_guild);
    if (const auto given = m_given.find(m_guild); given != m_given.end()) base.Exp = given->second;
    // Turns the collected experience into levels, anew on each call and without storing them. With
    // 250 at level 1 and rows asking 100 and then 200, the guild shows level 2 with 150 left. It
    // is a single pass, so the rows must come in rising order of level.
    for (const SampleRow& row : SampleRows("COMMON_GUILD_INFO", "[TABLE]")) {  // one after the other
        if (row.Number("GuildLv") != base.Level || base.Exp < row.Number("ExpMax")) continue;
        base.Exp = base.Exp - row.Number("ExpMax");
        base.Level = base.Level + 1;
    }
    answer::INFO_GUILD guild{.GuildBase = base};
    if (const auto staff = m_staffs.find(m_guild); staff != m_staffs.end()) {
        for (const auto& [post, holder] : staff->second.posts) {
            guild.GuildRole.push_back({.UserID = holder, .RoleID = ObjID(EnumCategory::Role, post).ContentID()});
        }
    }
    // Rounds down to midnight UTC. The reservation runs from there to the next midnight, so the
    // present moment is always within it.
    const std::int64_t today = now - now % kDay;  // on each day anew
    guild.SiegeWarReserveSchedule = answer::INFO_SIEGEWAR_RESERVATION_SCHEDULE{.NextStartRealTime = today + kDay,
                                                                               .StartRealTime = today,
                                                                               .EndRealTime = today + kDay,
                                                                               .GuildSiegeWarReserveCnt = 2};
    guild.SiegeWarReserve = m_reserved;
    if (!m_above.IsEmpty() || !m_below.empty()) guild.AllianceGroup = Alliance();
    guild.AllianceApply = Applications();
    return guild;
}
void GuildHall::Found(const proto::GS_GUILD_CREATE_REQ& asked, std::int64_t userID) {
    m_given.erase(GuildID(kOwn));  // to the one before
    m_own = {.GuildID = GuildID(kOwn),
             .NickName = Util::GetString(asked.NickName()),
             .Level = 1,
             .Mark = Util::MakeGuildMarkValue(asked.Background(), asked.Symbol()),
             .SymbolColor = 1,
             .JoinType = static_cast<int>(EnumGuildJoinType::Confirm),
             .JoinLevel = 1,
             .BattlePower = 5'000,
             .MemberCount = 1,
             .MemberCap = kMemberCap,
             .Language = asked.Language(),
             .Nationality = asked.Nationality(),
             .MasterID = ObjID(EnumCategory::User, 0, userID)};
    // Comes after m_own was replaced, which would wipe the name. Rename also sets m_ownName, from
    // which NameOf reads.
    Rename(Util::GetString(asked.Name()));
    m_staffs.erase(GuildID(kOwn));  // one that he had before is no more
    m_isLeftToOthers = false;
    Join(GuildID(kOwn), userID);
    // Join clears this mark, so it is set after it.
    m_isNew = true;
}

// Null unless the player is in the guild he founded, so callers use it both as a test and to
// change the record.
answer::INFO_GUILD_BASE* GuildHall::Own() {
    return m_userID != 0 && m_guild == GuildID(kOwn) ? &m_own : nullptr;
}
void GuildHall::Rename(const std::string& name) {
    m_own.Name = m_ownName = name;
}
void GuildHall::NameRank(int rank, std::string_view name) {
    // Removing the old name first leaves one name per rank.
    std::erase_if(m_own.RankNames, [&](const answer::INFO_GUILD_RANKNAME& each) { return each.Rank == rank; });
    m_own.RankNames.push_back({.Rank = rank, .Name = name});
}

// Alliances

static constexpr int kMiddleLayer = 4, kMiddleCell = 112, kMapTime = 1;  // see COMMON_GUILD_INFO

// An empty ID means that nobody leads the guild. His own ties come first, since they can differ
// from the fixed pair that applies otherwise.
ObjID GuildHall::Leader(const ObjID& guild) const {
    if (guild == m_guild) return m_above;
    if (std::ranges::count(m_below, guild) > 0) return m_guild;
    return guild == GuildID(kOpenDoor) ? GuildID(kOldGuard) : ObjID();
}
// Climbs from leader to leader until it meets the one asked for or runs out. A guild counts as led
// by itself, on which Ally relies. The climb ends only because Ally lets no ring arise.
bool GuildHall::IsLedBy(ObjID guild, const ObjID& leader) const {
    while (!guild.IsEmpty() && guild != leader) guild = Leader(guild);
    return !guild.IsEmpty();
}
std::vector<answer::INFO_GUILD_ALLIANCE_LIST> GuildHall::OnTheMap() const {
    std::vector<answer::INFO_GUILD_ALLIANCE_LIST> guilds;
    for (const OtherGuild& guild : OtherGuilds()) {
        guilds.push_back({.GuildID = GuildID(guild.number), .NickName = guild.nickName});
    }
    if (m_isLeftToOthers || OfPlayer() == GuildID(kOwn)) {
        guilds.push_back({.GuildID = GuildID(kOwn), .NickName = m_own.NickName, .Mark = m_own.Mark});
    }
    // Finds the guild at the head of the alliance; one without a leader is its own head.
    const auto top = [&](ObjID guild) {
        for (ObjID leader = Leader(guild); !leader.IsEmpty(); leader = Leader(guild)) guild = leader;
        return guild;
    };
    // The copy is filled in while guilds stays as it was, to be compared with in the inner loop.
    std::vector<answer::INFO_GUILD_ALLIANCE_LIST> placed = guilds;
    for (auto& guild : placed) {
        const ObjID first = top(guild.GuildID);
        guild.ParentID = Leader(guild.GuildID);
        // One cell is for the alliance that his own guild heads, the other for all the rest.
        guild.MapIndex = first == GuildID(kOwn) ? kMiddleCell + 1 : kMiddleCell;
        std::int64_t power = 0;
        for (const auto& other : guilds) {
            if (Leader(other.GuildID) == guild.GuildID) guild.ChildID.push_back(other.GuildID);
            // The power of an alliance is the sum over all guilds with the same head, so each of
            // its members shows the same number.
            if (top(other.GuildID) == first) power += Describe(other.GuildID).BattlePower;
        }
        if (guild.ParentID.IsEmpty() && guild.ChildID.empty()) continue;  // in no alliance
        guild.AllianceID = static_cast<std::int64_t>(first.DatabaseID());
        guild.AllianceBattlePower = power;
    }
    return placed;
}
answer::GS_ALLIANCE_LIST_ACK GuildHall::Alliances(int layer) const {
    answer::GS_ALLIANCE_LIST_ACK list{.CurLayerIndex = layer, .RefreshTime = kMapTime, .IndexList = {kMiddleLayer}};
    // Only the middle layer has guilds; any other gets an empty list.
    if (layer == kMiddleLayer) list.AllianceList = OnTheMap();
    return list;
}
answer::GS_ALLIANCE_SEARCH_ACK GuildHall::Find(std::string_view word, std::int64_t guildID) const {
    answer::GS_ALLIANCE_SEARCH_ACK found{
        .CurLayerIndex = kMiddleLayer, .RefreshTime = kMapTime, .AllianceList = OnTheMap()};
    const auto named = List(word);
    // A guild ID goes before the word; without one, the first guild whose name fits is the target.
    // The map is sent in full either way, even if nothing was found.
    if (guildID != 0) {
        found.TargetGuildID = GuildID(static_cast<int>(guildID));
    } else if (!named.empty()) {
        found.TargetGuildID = named.front().GuildID;
    }
    return found;
}

// Tells the alliance as seen from the player's guild: itself, the guild above it and those right
// below. If one is above, that one is listed with his guild as its only child.
answer::INFO_GUILD_ALLIANCE_GROUP GuildHall::Alliance() const {
    const auto describe = [&](const ObjID& id) {
        const auto guild = Describe(id);
        return answer::INFO_GUILD_ALLIANCE_DESC{
            .AllianceGuildID = id, .NickName = guild.NickName, .Nationality = guild.Nationality, .Mark = guild.Mark};
    };
    const bool isBelow = !m_above.IsEmpty();
    answer::INFO_GUILD_ALLIANCE_GROUP group{
        .Depth = static_cast<std::int32_t>(isBelow ? EnumAllianceDepth::Depth_1 : EnumAllianceDepth::Depth_Top),
        .GuildList = {{.GuildID = m_guild, .ParentID = m_above, .ChildID = m_below}}};
    if (isBelow) {
        group.ParentID = describe(m_above);
        group.GuildList.push_back({.GuildID = m_above, .ChildID = {m_guild}});
    }
    for (const ObjID& guild : m_below) {
        group.ChildID.push_back(describe(guild));
        group.GuildList.push_back({.GuildID = guild, .ParentID = m_guild});
    }
    const bool isAlone = !isBelow && m_below.empty();  // called as the guild at its top
    // An alliance goes by the number of the guild at its top, as in OnTheMap; 0 means none.
    group.AllianceID = isAlone ? 0 : static_cast<std::int64_t>((isBelow ? m_above : m_guild).DatabaseID());
    return group;
}
bool GuildHall::Ally(const ObjID& guild, Place place) {
    const bool isBelow = place == Place::Below;
    // Refuses the guild itself, one that leads it already, directly or higher up, and one that is
    // already below.
    if (IsLedBy(m_guild, guild) || std::ranges::count(m_below, guild) > 0) return false;
    // A guild has one leader at most, and it can't be led by a guild that it leads itself, or
    // Leader would go round in a ring.
    if (!isBelow && (!m_above.IsEmpty() || IsLedBy(guild, m_guild))) return false;
    isBelow ? m_below.push_back(guild) : void(m_above = guild);
    if (guild == GuildID(kOpenDoor)) m_isAsked = false;  // it has what it wanted, or the contrary
    return true;
}
std::vector<answer::INFO_GUILD_ALLIANCE_APPLY> GuildHall::Applications() const {
    if (!m_isAsked) return {};
    return {{.RecvGuildID = m_guild,
             .SendGuildID = GuildID(kOpenDoor),
             .NickName = FindGuild(kOpenDoor)->nickName,
             .SenderType = static_cast<std::int32_t>(EnumGuildAlliancApplyType::Child)}};
}
// The application is gone whatever he decides. Turning it down succeeds; accepting succeeds only
// if Ally allows the tie.
bool GuildHall::Settle(const ObjID& guild, bool isWelcome) {
    if (!m_isAsked || guild != GuildID(kOpenDoor)) return false;
    m_isAsked = false;
    return !isWelcome || Ally(guild, Place::Below);
}
std::optional<std::string> GuildHall::Part(const ObjID& guild) {
    // An empty ID stands for the guild above, so he can leave an alliance without naming its head.
    const ObjID gone = guild.IsEmpty() ? m_above : guild;
    if (gone.IsEmpty() || (gone != m_above && std::ranges::count(m_below, gone) == 0)) return std::nullopt;
    if (gone == m_above) m_above = {};
    std::erase(m_below, gone);
    const OtherGuild* const known = FindGuild(static_cast<int>(gone.DatabaseID()));
    // Empty for a guild that isn't one of the fixed ones. That differs from nullopt, which means
    // there was no such tie.
    return known ? std::string(known->nickName) : std::string();
}

GuildHall::Reservations GuildHall::Reserve(const std::vector<ObjID>& cities) {
    for (const ObjID& city : cities) {
        const auto id = static_cast<std::int64_t>(city.KIND());
        // DatabaseID takes the kind of the city and CityID its content ID; Cancel finds the
        // reservation by the latter.
        m_reserved.push_back({.DatabaseID = id, .CityID = static_cast<std::int64_t>(city.ContentID())});
    }
    return m_reserved;
}
GuildHall::Reservations GuildHall::Cancel(const std::vector<ObjID>& cities) {
    std::erase_if(m_reserved, [&](const answer::INFO_SIEGEWAR_RESERVATION& reserved) {
        // The stored number is signed and ContentID isn't, so it is converted before the two are
        // compared.
        return std::ranges::count(cities, static_cast<std::uint64_t>(std::int64_t{reserved.CityID}),
                                  &ObjID::ContentID) > 0;
    });
    return m_reserved;
}
answer::GS_RANK_GUILD_CITY_ACK GuildHall::RankByCities() const {  // there is one
    // The city belongs to his guild if m_holdsCity is set, and otherwise to a fixed one, so the
    // ranking always has exactly one entry.
    const answer::INFO_GUILD_BASE holder = Describe(m_holdsCity ? m_guild : GuildID(kOldGuard));
    return {.RankInfos = {{.Rank = 1,
                           .GuildID = holder.GuildID,
                           .Name = holder.Name,
                           .NickName = holder.NickName,
                           .GuildMark = holder.Mark,
                           .MasterName = holder.MasterName,
                           .CityCount = 1}},
            .MyGuildRank = m_holdsCity ? 1 : 0};
}

}  // namespace peer
