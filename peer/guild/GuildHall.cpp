/*
 * Computes the state of the guilds on demand from the fixed sample guilds and a few maps of what
 * the player has changed. Members is the core: it takes the fixed people of a guild and lays the
 * Staff record for that guild over them, and power, member count, attendance and membership are
 * all derived from its result. Join, Found and Leave move the player by setting m_guild and
 * m_userID, and the methods about his guild rely on these. Alliances are one map from each guild
 * to the one above it, which Ally and Part change and the map of alliances climbs. Since answers
 * are built anew on each call, a change to the maps shows up in the next answer.
 */
#include "peer/guild/GuildHall.h"

#include <algorithm>
#include <stdexcept>

#include "core/Enums.h"
#include "core/text/ByteText.h"
#include "core/text/CodePoints.h"
#include "data/shown/GuildMark.h"
#include "peer/Clock.h"
#include "peer/People.h"
#include "peer/SampleRows.h"

namespace peer {

using namespace game;

// Guilds that the player founds are numbered from 3 on. NameOf and Badge ask FindGuild by number
// before they look in m_founded, so the numbers of the other guilds must not reach into this
// range.
static constexpr int kFirstOwn = 3, kMemberCap = 30;

static ObjID GuildID(int number) {
    return ObjID(EnumCategory::Guild, 0, number);
}
// AttendTime isn't set here. Members fills it in later, and only for guilds that have a Staff
// record.
static answer::INFO_GUILD_MEMBER Member(const answer::INFO_USER& user, EnumGuildMemberRank rank) {
    static const request::Bytes properties = R"({"LabBonus":{"Count":20},"BuildBonus":{"Count":20}})";
    return {.UserInfo = user, .Rank = static_cast<int>(rank), .LoginStatus = 1, .Properties = properties};
}

std::vector<ObjID> GuildHall::All() const {
    std::vector<ObjID> guilds;
    for (const OtherGuild& guild : OtherGuilds()) guilds.push_back(GuildID(guild.number));
    for (const auto& [id, guild] : m_founded) guilds.push_back(id);
    return guilds;
}
std::vector<answer::INFO_GUILD_LIST> GuildHall::List(std::string_view word) const {
    std::vector<answer::INFO_GUILD_LIST> list;
    for (const ObjID& id : All()) {
        // Leaves out only a guild that the player has founded and is in now. One that he merely
        // joined stays in the list.
        if (id == OfPlayer() && m_founded.contains(id)) continue;
        // Both sides are put in lower case, so case doesn't matter. An empty word is found at
        // position 0 of any name and thus lets every guild through.
        if (ToLowerCase(NameOf(id)).find(ToLowerCase(word)) == std::string::npos) continue;
        const auto guild = Describe(id);
        list.push_back({.GuildID = id,
                        .Name = guild.Name,
                        .NickName = guild.NickName,
                        .Mark = guild.Mark,
                        .JoinType = guild.JoinType,
                        .Language = guild.Language,
                        .BattlePower = guild.BattlePower,
                        .MemberCount = guild.MemberCount,
                        .MemberCap = kMemberCap,
                        .Nationality = guild.Nationality});
    }
    return list;
}
// Gives an empty string for a guild that is neither among the others nor founded and still alive.
std::string GuildHall::NameOf(const ObjID& id) const {
    const OtherGuild* const guild = FindGuild(static_cast<int>(id.DatabaseID()));
    if (guild) return std::string(guild->name);
    const auto own = m_founded.find(id);
    return own == m_founded.end() ? std::string() : own->second.name;
}
answer::INFO_GUILD_BASE GuildHall::Describe(const ObjID& id) const {
    const OtherGuild* const guild = FindGuild(static_cast<int>(id.DatabaseID()));
    const auto members = Members(id);
    std::int64_t power = 0;
    for (const answer::INFO_GUILD_MEMBER& member : members) power += member.UserInfo.Get()->BattlePower;
    // For a founded guild the stored base holds what the player chose, while master's name, power
    // and member count are filled into a copy at each call. The stored base therefore needs no
    // update when members come or go.
    if (const auto known = m_founded.find(id); known != m_founded.end()) {
        answer::INFO_GUILD_BASE own = known->second.base;
        // The master may be somebody FindPerson doesn't know. Then the name stays as it is stored.
        const Person* const master = FindPerson(static_cast<std::int64_t>(ObjID(own.MasterID).DatabaseID()));
        if (master) own.MasterName = master->name;
        own.BattlePower = power;
        own.MemberCount = static_cast<int>(members.size());
        return own;
    }
    if (!guild) return {.GuildID = id};  // the guild no longer exists
    // The first person is the master, just as Members gives R5 to the first one, so the two must
    // agree on this order. The list must not be empty.
    const Person master = MembersOf(guild->number).front();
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
// Reads the names directly instead of calling Describe, which would build the whole list of
// members just to add up their power.
answer::INFO_GUILD_BASE GuildHall::Badge() const {
    if (!HasPlayer()) return {};
    const OtherGuild* const other = FindGuild(static_cast<int>(m_guild.DatabaseID()));
    if (other) return {.GuildID = m_guild, .Name = other->name, .NickName = other->nickName};
    const auto own = m_founded.find(m_guild);
    if (own == m_founded.end()) return {.GuildID = m_guild};
    const answer::INFO_GUILD_BASE& base = own->second.base;
    return {.GuildID = m_guild, .Name = base.Name, .NickName = base.NickName, .Mark = base.Mark};
}
// Builds the list in a fixed order: the fixed people, the player, then those taken in. Ranks and
// attendance come last, so that they apply to all of them. TakeIn relies on the newest user being
// at the end.
std::vector<answer::INFO_GUILD_MEMBER> GuildHall::Members(const ObjID& guild) const {
    using enum EnumGuildMemberRank;
    std::vector<answer::INFO_GUILD_MEMBER> members;
    for (const Person& person : MembersOf(static_cast<int>(guild.DatabaseID()))) {
        // The list is still empty only for the first person, who thus becomes the master with R5.
        // All others start as R1.
        members.push_back(Member(person.Tell(), members.empty() ? R5 : R1));
    }
    // Looks the record up with find, because operator[] would add one and can't be used in a const
    // method. Without a record the player has changed nothing here, and the fixed people are the
    // whole answer.
    const auto known = m_staffs.find(guild);
    if (known == m_staffs.end()) return members;
    const Staff& staff = known->second;
    if (guild == m_guild && m_userID != 0) {
        const auto own = m_founded.find(guild);
        // Only a founded guild has a stored master to compare with. In any other guild the player
        // gets R4, unless a rank was given to him.
        const bool leads =
            own != m_founded.end() && ObjID(own->second.base.MasterID) == ObjID(EnumCategory::User, 0, m_userID);
        members.push_back(Member({.UserID = m_userID}, leads ? R5 : R4));
    }
    // This must come before takenIn is added. Somebody who was put out and later taken in again is
    // still in putOut, and would otherwise be removed once more.
    std::erase_if(members, [&](const answer::INFO_GUILD_MEMBER& member) {
        return staff.putOut.contains(member.UserInfo.Get()->UserID);
    });
    for (const answer::INFO_USER& user : staff.takenIn) members.push_back(Member(user, R1));  // some for a second time
    for (answer::INFO_GUILD_MEMBER& member : members) {
        const std::int64_t userID = member.UserInfo.Get()->UserID;
        // Ranks that were given win over the defaults above. After MakeMaster, for example, the
        // player would get R4 because he no longer leads, but his entry in ranks makes him R1.
        if (staff.ranks.contains(userID)) member.Rank = staff.ranks.at(userID);
        member.AttendTime = userID == m_userID ? m_attended : m_othersAttended;
    }
    return members;
}
// The player must be in a guild. After Leave no member has his id, and this throws.
answer::INFO_GUILD_MEMBER GuildHall::Player() const {
    const auto members = Members(m_guild);
    const auto isHim = [&](const answer::INFO_GUILD_MEMBER& each) { return each.UserInfo.Get()->UserID == m_userID; };
    const auto player = std::ranges::find_if(members, isHim);
    if (player == members.end()) throw std::logic_error("the player is in no guild");
    return *player;
}
std::optional<GuildHall::Membership> GuildHall::Of(std::int64_t userID) const {
    std::vector<ObjID> guilds;
    // The player's guild is searched first, because somebody he took in may also be among the
    // fixed people of another guild. The first match wins, so such a user counts as a member of
    // the player's guild.
    if (m_userID != 0) guilds.push_back(m_guild);
    for (const ObjID& id : All()) guilds.push_back(id);
    for (const ObjID& id : guilds) {
        for (const answer::INFO_GUILD_MEMBER& member : Members(id)) {
            if (member.UserInfo.Get()->UserID == userID) return Membership{Describe(id), member.Rank};
        }
    }
    return std::nullopt;
}
void GuildHall::CallOthers(std::int64_t seconds) {
    // The division gives the number of the day, so a second call on the same day keeps the earlier
    // time.
    if (m_othersAttended / kDaySeconds != seconds / kDaySeconds) m_othersAttended = seconds;
}
int GuildHall::Present(std::int64_t seconds) const {
    const auto members = Members();
    return static_cast<int>(std::ranges::count_if(members, [&](const answer::INFO_GUILD_MEMBER& member) {
        return member.AttendTime / kDaySeconds == seconds / kDaySeconds;
    }));
}
answer::INFO_GUILD_MEMBER GuildHall::TakeIn(const answer::INFO_USER& user) {
    Here().takenIn.push_back(user);
    return Members(m_guild).back();
}
// The player himself can't be put out this way: he is skipped, and the result is none.
std::optional<answer::GS_GUILD_KICK_MEMBER_ACK> GuildHall::PutOut(std::int64_t userID) {
    for (const answer::INFO_GUILD_MEMBER& member : Members()) {
        const answer::INFO_USER& user = *member.UserInfo.Get();
        if (user.UserID != userID || userID == m_userID) continue;
        const auto isHim = [&](const answer::INFO_USER& each) { return each.UserID == userID; };
        // Somebody who was taken in is just dropped from that list. One of the fixed people comes
        // back with each call of MembersOf, so he has to be remembered in putOut. If he was put
        // out, taken in and is now put out again, the first step suffices, as putOut still has
        // him.
        if (std::erase_if(Here().takenIn, isHim) == 0) Here().putOut.insert(userID);
        // Without this, his old rank would return with him if he is taken in again.
        Here().ranks.erase(userID);
        for (auto& [post, holder] : Here().posts) {
            // The post stays in the map with holder 0, so Guild still reports it, as vacant.
            if (holder == static_cast<std::uint64_t>(userID)) holder = 0;
        }
        return answer::GS_GUILD_KICK_MEMBER_ACK{.UserID = ObjID(EnumCategory::User, 0, userID), .UserName = user.Name};
    }
    return std::nullopt;
}
// Works only in a guild that the player has founded and is in, as only there a master is stored.
// The new master must be another member.
bool GuildHall::MakeMaster(std::int64_t userID) {
    const auto members = Members();
    const auto isHim = [&](const answer::INFO_GUILD_MEMBER& each) { return each.UserInfo.Get()->UserID == userID; };
    if (!Own() || userID == m_userID || std::ranges::none_of(members, isHim)) return false;
    // Ranks and MasterID have to change together: Members shows the ranks, while Leave and
    // Describe go by MasterID.
    Here().ranks[m_userID] = static_cast<int>(EnumGuildMemberRank::R1);
    Here().ranks[userID] = static_cast<int>(EnumGuildMemberRank::R5);
    Own()->MasterID = ObjID(EnumCategory::User, 0, userID);
    return true;
}
std::vector<answer::INFO_ROLE_GUILD> GuildHall::GivePost(std::uint64_t kind, std::uint64_t userID) {
    std::vector<answer::INFO_ROLE_GUILD> changed;
    const auto give = [&](std::uint64_t post, std::uint64_t holder) {
        // For a post that is already in the map this changes only the value, so the loop below may
        // call it while it walks the map. A new post is added only after the loop.
        Here().posts[post] = holder;
        changed.push_back({.UserID = holder, .RoleID = ObjID(EnumCategory::Role, post).ContentID()});
    };
    for (const auto& [post, holder] : Here().posts) {
        // Frees the other posts of the same user first. If user 7 holds post 2 and gets post 5,
        // the result is post 2 with holder 0, then post 5 with holder 7. The test for holder 0
        // keeps vacant posts out of the result when `userID` is 0.
        if (post != kind && holder != 0 && holder == userID) give(post, 0);
    }
    give(kind, userID);
    return changed;
}

// Can't use Here, which would add a record. A guild without one has no posts.
std::uint64_t GuildHall::PostOf(std::int64_t userID) const {
    const auto staff = m_staffs.find(m_guild);
    if (staff == m_staffs.end()) return 0;
    for (const auto& [post, holder] : staff->second.posts) {
        if (holder == static_cast<std::uint64_t>(userID)) return post;
    }
    return 0;
}

std::vector<ObjID> GuildHall::Applied() const {
    std::vector<ObjID> guilds;
    for (const auto& [guild, seconds] : m_applied) guilds.push_back(guild);
    return guilds;
}
std::optional<ObjID> GuildHall::TakesHimIn(std::int64_t seconds) {
    constexpr std::int64_t kReading = 30;
    for (const auto& [guild, applied] : m_applied) {
        // An application made at second 100 is accepted from second 130 on. If several are due,
        // the first in the order of guild ids wins, not the oldest. The entry stays until Join
        // clears them all.
        if (!HasPlayer() && seconds >= applied + kReading) return guild;
    }
    return std::nullopt;
}
void GuildHall::Join(const ObjID& guild, std::int64_t userID) {
    m_isNew = false;
    m_guild = guild;
    m_userID = userID;
    m_applied.clear();
    // Creates the record if there is none yet. From then on Members treats this guild as one that
    // the player can change, and the record outlives his leaving.
    Staff& staff = m_staffs[guild];
    // A player who returns starts without the rank and posts he had before. In his own guild he is
    // then R5 only if MasterID still names him.
    staff.ranks.erase(userID);
    std::erase_if(staff.posts, [&](const auto& post) { return post.second == static_cast<std::uint64_t>(userID); });
    m_isBack = true;
}
// The order matters: the successor is chosen and made master while m_userID is still set, because
// Own and MakeMaster need it. m_guild keeps its value, since Part works with it below.
bool GuildHall::Leave() {
    auto others = Members();
    std::erase_if(others, [&](const auto& member) { return member.UserInfo.Get()->UserID == m_userID; });
    // The highest rank succeeds. Among equals max_element takes the first, so an R4 goes before
    // any R1, and the earliest R1 is next if there is no higher rank.
    const auto next = std::ranges::max_element(others, {}, [](const auto& member) { return int{member.Rank}; });
    const bool goesOn = next != others.end();
    const bool leads = Own() && ObjID(Own()->MasterID) == ObjID(EnumCategory::User, 0, m_userID);
    if (goesOn && leads) MakeMaster(next->UserInfo.Get()->UserID);
    m_userID = 0;
    // The guild is erased only when nobody else is left, as the second test isn't run otherwise. A
    // guild that the player didn't found isn't in the map, so it always counts as going on.
    if (goesOn || m_founded.erase(m_guild) == 0) return true;
    // LedBy returns a list of its own, so Part may change m_leaders during the loop. Both steps
    // clear away links to the dead guild, whose number Found may give out again.
    for (const ObjID& guild : LedBy(m_guild)) Part(guild);
    m_leaders.erase(m_guild);
    return false;
}
answer::INFO_GUILD GuildHall::Guild() const {
    const std::int64_t now = NowMS() / 1'000;
    answer::INFO_GUILD_BASE base = Describe(m_guild);
    // This is the total of all gifts. The loop below splits it into levels and what is left
    // towards the next one.
    if (const auto given = m_given.find(m_guild); given != m_given.end()) base.Exp = given->second;
    for (const SampleRow& row : SampleRows("COMMON_GUILD_INFO", "[TABLE]")) {  // the rows are in order of level
        // One pass is enough, because each rise makes the next row match. With limits of 100 for
        // level 1 and 200 for level 2, a total of 250 gives level 2 with 150 left. Rows below the
        // guild's starting level are skipped.
        if (row.Number("GuildLv") != base.Level || base.Exp < row.Number("ExpMax")) continue;
        base.Exp = base.Exp - row.Number("ExpMax");
        base.Level = base.Level + 1;
    }
    answer::INFO_GUILD guild{.GuildBase = base};
    if (const auto staff = m_staffs.find(m_guild); staff != m_staffs.end()) {
        for (const auto& [post, holder] : staff->second.posts) {
            guild.GuildRole.push_back({.UserID = holder, .RoleID = ObjID(EnumCategory::Role, post).ContentID()});
        }
        guild.SiegeWarReserve = staff->second.reserved;
    }
    const std::int64_t today = now - now % kDaySeconds;  // reservations begin anew each day
    guild.SiegeWarReserveSchedule = answer::INFO_SIEGEWAR_RESERVATION_SCHEDULE{.NextStartRealTime = today + kDaySeconds,
                                                                               .StartRealTime = today,
                                                                               .EndRealTime = today + kDaySeconds,
                                                                               .GuildSiegeWarReserveCnt = 2};
    // A guild that has nobody above or below it gets no group at all.
    if (!Leader(m_guild).IsEmpty() || !LedBy(m_guild).empty()) guild.AllianceGroup = Alliance();
    guild.AllianceApply = Applications();
    return guild;
}
void GuildHall::Found(const proto::GS_GUILD_CREATE_REQ& asked, std::int64_t userID) {
    // Takes the lowest free number. A guild that is gone frees its own, so its gifts and staff
    // have to be cleared before reuse.
    int number = kFirstOwn;
    while (m_founded.contains(GuildID(number))) ++number;
    const ObjID id = GuildID(number);
    m_given.erase(id);  // left by an earlier guild with this number
    m_staffs.erase(id);
    m_founded[id].base = {.GuildID = id,
                          .NickName = Util::GetString(asked.NickName()),
                          .Level = 1,
                          .Mark = Util::MakeGuildMarkValue(asked.Background(), asked.Symbol()),
                          .SymbolColor = 1,
                          .JoinType = static_cast<int>(EnumGuildJoinType::Confirm),
                          .JoinLevel = 1,
                          .MemberCap = kMemberCap,
                          .Language = asked.Language(),
                          .Nationality = asked.Nationality(),
                          .MasterID = ObjID(EnumCategory::User, 0, userID)};
    // The entry in m_founded must exist by now and Join must come before Rename, which looks the
    // guild up by m_guild. Join also resets m_isNew, so that is set only afterwards.
    Join(id, userID);
    Rename(Util::GetString(asked.Name()));
    m_isNew = true;
    m_isAsked = !m_founded.contains(Leader(GuildID(kOpenDoor)));  // unless it follows one of the player's guilds
}

// The pointer leads into m_founded and stays valid while other guilds are added, but not once
// Leave erases this one.
answer::INFO_GUILD_BASE* GuildHall::Own() {
    const auto own = m_founded.find(OfPlayer());
    return own == m_founded.end() ? nullptr : &own->second.base;
}
void GuildHall::Rename(const std::string& name) {
    // Throws if the player's guild isn't one he founded.
    Founded& own = m_founded.at(m_guild);
    // The name is kept twice and both must match: NameOf, and with it the search in List, reads
    // one, while Describe and Badge read the other.
    own.base.Name = own.name = name;
}
void GuildHall::NameRank(int rank, std::string_view name) {
    // The player must be in a guild he founded, as Own is null otherwise. Removing the old entry
    // first keeps one name for each rank.
    auto& names = Own()->RankNames;
    std::erase_if(names, [&](const answer::INFO_GUILD_RANKNAME& each) { return each.Rank == rank; });
    names.push_back({.Rank = rank, .Name = name});
}

// Alliances

static constexpr int kMiddleLayer = 4, kMiddleCell = 112, kMapTime = 1;  // see COMMON_GUILD_INFO

// Also the state that Part goes back to when one of these guilds loses a later leader.
GuildHall::Leaders GuildHall::FirstLeaders() {
    return {{GuildID(kOpenDoor), GuildID(kOldGuard)}};
}
ObjID GuildHall::Leader(const ObjID& guild) const {
    const auto leader = m_leaders.find(guild);
    return leader == m_leaders.end() ? ObjID() : leader->second;
}
std::vector<ObjID> GuildHall::LedBy(const ObjID& leader) const {
    std::vector<ObjID> guilds;
    for (const auto& [guild, above] : m_leaders) {
        if (above == leader) guilds.push_back(guild);
    }
    return guilds;
}
// A guild counts as led by itself, which Ally makes use of. The climb ends only if the leaders
// form no loop.
bool GuildHall::IsLedBy(ObjID guild, const ObjID& leader) const {
    while (!guild.IsEmpty() && guild != leader) guild = Leader(guild);
    return !guild.IsEmpty();
}
std::vector<answer::INFO_GUILD_ALLIANCE_LIST> GuildHall::OnTheMap() const {
    std::vector<answer::INFO_GUILD_ALLIANCE_LIST> guilds;
    for (const OtherGuild& guild : OtherGuilds()) {
        guilds.push_back({.GuildID = GuildID(guild.number), .NickName = guild.nickName});
    }
    for (const auto& [id, guild] : m_founded) {
        guilds.push_back({.GuildID = id, .NickName = guild.base.NickName, .Mark = guild.base.Mark});
    }
    // Climbs to the guild that has nobody above it. A guild in no alliance is its own top.
    const auto top = [&](ObjID guild) {
        for (ObjID leader = Leader(guild); !leader.IsEmpty(); leader = Leader(guild)) guild = leader;
        return guild;
    };
    // The loop fills in this copy and compares against the plain list, which stays unchanged.
    std::vector<answer::INFO_GUILD_ALLIANCE_LIST> placed = guilds;
    for (auto& guild : placed) {
        const ObjID first = top(guild.GuildID);
        guild.ParentID = Leader(guild.GuildID);
        // All guilds of an alliance share the cell of their top guild. Old Guard at the top gives
        // 112, the guild with the next number 113, and max keeps lower numbers at 112 as well.
        guild.MapIndex = kMiddleCell + std::max(static_cast<int>(first.DatabaseID()) - kOldGuard, 0);
        std::int64_t power = 0;
        for (const auto& other : guilds) {
            if (Leader(other.GuildID) == guild.GuildID) guild.ChildID.push_back(other.GuildID);
            // Adds up the whole alliance, including guilds further down, whereas ChildID has only
            // those directly below.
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
    // Other layers get an empty list, with IndexList still naming the one layer that has guilds.
    if (layer == kMiddleLayer) list.AllianceList = OnTheMap();
    return list;
}
answer::GS_ALLIANCE_SEARCH_ACK GuildHall::Find(std::string_view word, std::int64_t guildID) const {
    answer::GS_ALLIANCE_SEARCH_ACK found{
        .CurLayerIndex = kMiddleLayer, .RefreshTime = kMapTime, .AllianceList = OnTheMap()};
    const auto named = List(word);
    // An id goes before the word. The word is searched with List, so it doesn't find the guild
    // that the player founded and is in, and an empty one yields the first guild listed.
    if (guildID != 0) {
        found.TargetGuildID = GuildID(static_cast<int>(guildID));
    } else if (!named.empty()) {
        found.TargetGuildID = named.front().GuildID;
    }
    return found;
}

// Shows only one step up and one step down from the player's guild. Other guilds below the same
// leader aren't included.
answer::INFO_GUILD_ALLIANCE_GROUP GuildHall::Alliance() const {
    const auto describe = [&](const ObjID& id) {
        const auto guild = Describe(id);
        return answer::INFO_GUILD_ALLIANCE_DESC{
            .AllianceGuildID = id, .NickName = guild.NickName, .Nationality = guild.Nationality, .Mark = guild.Mark};
    };
    const ObjID above = Leader(m_guild);
    const std::vector<ObjID> below = LedBy(m_guild);
    const bool isBelow = !above.IsEmpty();
    answer::INFO_GUILD_ALLIANCE_GROUP group{
        .Depth = static_cast<std::int32_t>(isBelow ? EnumAllianceDepth::Depth_1 : EnumAllianceDepth::Depth_Top),
        .GuildList = {{.GuildID = m_guild, .ParentID = above, .ChildID = below}}};
    if (isBelow) {
        group.ParentID = describe(above);
        group.GuildList.push_back({.GuildID = above, .ChildID = {m_guild}});
    }
    for (const ObjID& guild : below) {
        group.ChildID.push_back(describe(guild));
        group.GuildList.push_back({.GuildID = guild, .ParentID = m_guild});
    }
    const bool isAlone = !isBelow && below.empty();
    // An alliance has the id of the guild at its top. 0: the guild is in none.
    group.AllianceID = isAlone ? 0 : static_cast<std::int64_t>((isBelow ? above : m_guild).DatabaseID());
    return group;
}
bool GuildHall::Ally(const ObjID& guild, Place place) {
    const bool isBelow = place == Place::Below;
    // IsLedBy is also true for the guild itself, so a guild can't ally with itself. This test also
    // refuses to put a guild below one that it already leads, near or far, which would close a
    // loop.
    if (IsLedBy(m_guild, guild) || Leader(guild) == m_guild) return false;
    // The player's guild can have just one leader, and it can't go below a guild that is somewhere
    // below itself.
    if (!isBelow && (!Leader(m_guild).IsEmpty() || IsLedBy(guild, m_guild))) return false;
    // A guild that goes below the player's leaves its former leader, as each has one entry. Open
    // Door thus moves away from Old Guard.
    isBelow ? m_leaders[guild] = m_guild : m_leaders[m_guild] = guild;
    if (guild == GuildID(kOpenDoor)) m_isAsked = false;  // its application is settled, one way or the other
    return true;
}
std::vector<answer::INFO_GUILD_ALLIANCE_APPLY> GuildHall::Applications() const {
    if (!m_isAsked || !m_founded.contains(m_guild)) return {};
    return {{.RecvGuildID = m_guild,
             .SendGuildID = GuildID(kOpenDoor),
             .NickName = FindGuild(kOpenDoor)->nickName,
             .SenderType = static_cast<std::int32_t>(EnumGuildAlliancApplyType::Child)}};
}
bool GuildHall::Settle(const ObjID& guild, bool isWelcome) {
    // Once answered, the application is gone, so a second answer gives false.
    if (Applications().empty() || guild != GuildID(kOpenDoor)) return false;
    m_isAsked = false;
    // A refusal counts as settled and gives true. A welcome gives whatever Ally returns.
    return !isWelcome || Ally(guild, Place::Below);
}
std::optional<std::string> GuildHall::Part(const ObjID& guild) {
    const ObjID above = Leader(m_guild), gone = guild.IsEmpty() ? above : guild;
    // The test for an empty id must come first: without a leader and an argument, both ids are
    // empty and equal, and the second test would let them pass.
    if (gone.IsEmpty() || (gone != above && Leader(gone) != m_guild)) return std::nullopt;
    // The link is stored under the lower guild, so that is the player's own when he parts from the
    // one above.
    const ObjID follower = gone == above ? m_guild : gone;
    const Leaders first = FirstLeaders();
    const auto before = first.find(follower);
    // Open Door falls back to Old Guard instead of standing alone. The casts to void give both
    // branches the same type.
    before == first.end() ? void(m_leaders.erase(follower)) : void(m_leaders[follower] = before->second);
    const OtherGuild* const known = FindGuild(static_cast<int>(gone.DatabaseID()));
    return known ? std::string(known->nickName) : std::string();
}

GuildHall::Reservations GuildHall::Reserve(const std::vector<ObjID>& cities) {
    for (const ObjID& city : cities) {
        // The kind of the city's id goes into DatabaseID, and its content id into CityID, by which
        // Cancel finds it again.
        const auto id = static_cast<std::int64_t>(city.KIND());
        Here().reserved.push_back({.DatabaseID = id, .CityID = static_cast<std::int64_t>(city.ContentID())});
    }
    return Here().reserved;
}
GuildHall::Reservations GuildHall::Cancel(const std::vector<ObjID>& cities) {
    // Removes each reservation whose city is in the list, so cities that weren't reserved make no
    // difference.
    std::erase_if(Here().reserved, [&](const answer::INFO_SIEGEWAR_RESERVATION& reserved) {
        return std::ranges::count(cities, static_cast<std::uint64_t>(std::int64_t{reserved.CityID}),
                                  &ObjID::ContentID) > 0;
    });
    return Here().reserved;
}
void GuildHall::EndReservations() {
    // Goes through all guilds where the player has been, not just the present one. The rest of
    // each record stays.
    for (auto& [guild, staff] : m_staffs) staff.reserved.clear();
}
answer::GS_RANK_GUILD_CITY_ACK GuildHall::RankByCities() const {  // only one city can be taken here
    const answer::INFO_GUILD_BASE holder = Describe(m_cityHolder.IsEmpty() ? GuildID(kOldGuard) : m_cityHolder);
    // The holder is always first, so the player's guild has rank 1 if it is the holder and 0
    // otherwise.
    return {.RankInfos = {{.Rank = 1,
                           .GuildID = holder.GuildID,
                           .Name = holder.Name,
                           .NickName = holder.NickName,
                           .GuildMark = holder.Mark,
                           .MasterName = holder.MasterName,
                           .CityCount = 1}},
            .MyGuildRank = holder.GuildID == OfPlayer() ? 1 : 0};
}

}  // namespace peer
