/*
 * Holds what the members of a guild write and read together: notices, log, applications, bookmarks
 * and open invitations. Begin sets the board up and may set a time from which GoOn makes one
 * application, which stays until Settle removes it. Notices, log entries and bookmarks share the
 * counter m_lastID for their IDs. No method reads a clock; callers pass the time in seconds.
 */
#include "peer/guild/GuildBoard.h"

#include <algorithm>

#include "core/Enums.h"
#include "peer/Clock.h"
#include "peer/People.h"
#include "peer/Words.h"

namespace peer {

using namespace game;

// Starts the board afresh for one guild. Without other members the player is the founder: the
// notice is his and is dated now. Otherwise the first member writes as master, one day earlier.
void GuildBoard::Begin(const ObjID& guild, const Member& me, const std::string& name, std::int64_t seconds,
                       int language) {
    const auto others = MembersOf(static_cast<int>(guild.DatabaseID()));
    const bool isOwn = others.empty();  // founded by the player; else the first member is the master
    // The counter outlives the reset, so IDs go on: after 12 comes 13 on the new board too, and no
    // entry gets an ID that was used before.
    const int lastID = m_lastID;
    *this = {};
    m_lastID = lastID;
    Write(InLanguage(language,
                     isOwn ? "A new guild! The land near your base is ours now, with our headquarters and a gem "
                             "mine, and all guilds have a festival."
                           : "Be kind, and come by each day. Who asks to join us is an officer at once."),
          isOwn ? me : Member{.UserInfo = others[0].Tell(), .Rank = static_cast<int>(EnumGuildMemberRank::R5)},
          isOwn ? seconds : seconds - kDaySeconds);
    if (isOwn) {
        Log(kFounded, {name}, seconds);
    } else {
        const std::string master(others[0].name);
        // Entries are added from oldest to newest, 30 days ago, one day ago and now, because
        // Describe takes the last one as the most recent.
        Log(kFounded, {master}, seconds - 30 * kDaySeconds);
        Log(kBuilt, {master, "(118,71)"}, seconds - kDaySeconds);  // a wall that GuildYard::Furnish has built
        Log(kJoined, {name}, seconds);
    }
    constexpr std::int64_t kWordGoesRound = 60;
    m_guild = guild;
    // A guild founded at second 1000 gets its application from 1060 on. Zero means that none is
    // expected.
    m_applyTime = isOwn ? seconds + kWordGoesRound : 0;
}
std::optional<answer::INFO_GUILD_APPLY> GuildBoard::GoOn(std::int64_t seconds) {
    if (m_applyTime == 0 || seconds < m_applyTime) return std::nullopt;
    // Clearing the time makes this happen once only. The application itself stays in
    // m_applications until it is settled.
    m_applyTime = 0;
    return m_applications.emplace_back(answer::INFO_GUILD_APPLY{
        .GuildID = m_guild, .UserInfo = KnownPerson(kApplicant).Tell(), .Message = "I can cook"});
}
void GuildBoard::Describe(answer::INFO_GUILD& guild) const {
    guild.MainNoticeID = m_main;
    guild.Notices = m_notices;
    // Only these two logs have a recent entry here, each its last one. An empty log adds nothing.
    for (const auto type : {EnumGuildLogType::NORMAL, EnumGuildLogType::FESTIVAL}) {
        if (const auto logs = Logs(type); !logs.empty()) guild.RecentLog.push_back(logs.back());
    }
    guild.GuildApply = m_applications;
    guild.Bookmarks = m_places;
}

// Any ID that the place brought along is replaced by a new one, which Rename and Forget then look
// for.
const GuildBoard::Place& GuildBoard::Keep(Place place) {
    constexpr int kOfGuild = 1;
    place.GameObjID = ObjID(EnumCategory::Bookmark, kOfGuild, ++m_lastID);
    return m_places.emplace_back(std::move(place));
}
const GuildBoard::Place* GuildBoard::Rename(const ObjID& id, std::string_view name) {
    const auto place = std::ranges::find(m_places, id, &Place::GameObjID);
    if (place == m_places.end()) return nullptr;
    place->Name = name;
    return &*place;
}
bool GuildBoard::Forget(const ObjID& id) {
    return std::erase_if(m_places, [&](const Place& place) { return place.GameObjID == id; }) > 0;
}

// The writer's UserInfo must be filled, since it is read without a test. His name, rank and level
// are stored with the notice as they are at this time.
const GuildBoard::Notice& GuildBoard::Write(const std::string& text, const Member& writer, std::int64_t seconds) {
    const answer::INFO_USER& user = *writer.UserInfo.Get();
    m_notices.push_back({.NoticeID = ObjID(EnumCategory::Guild, 0, ++m_lastID),
                         .Notice = text,
                         .UserID = user.UserID,
                         .Name = user.Name,
                         .Rank = writer.Rank,
                         .Date = seconds * 1000,
                         .LV = user.LV});
    return m_notices.back();
}
void GuildBoard::Remove(const ObjID& notice) {
    std::erase_if(m_notices, [&](const Notice& each) { return ObjID(each.NoticeID) == notice; });
}

// The hundreds of `tells`, which is the entry's type for the client, say in which log the entry belongs.
struct LogKind {
    std::uint64_t kind;
    EnumGuildLogType type;
    std::string_view tells;
};
// Kinds outside the table belong to the normal log and are told as 101. A new kind for another log
// therefore needs a row here, or Logs will list it among the normal ones.
static LogKind Of(std::uint64_t kind) {
    using enum EnumGuildLogType;
    static constexpr LogKind kKinds[] = {{GuildBoard::kCelebrated, FESTIVAL, "1101"},
                                         {GuildBoard::kDefended, INVADER_DEFENSE, "1201"},
                                         {GuildBoard::kReserved, SIEGEWAR_RESERVATION, "1301"}};
    const auto* const known = std::ranges::find(kKinds, kind, &LogKind::kind);
    return known == std::end(kKinds) ? LogKind{kind, NORMAL, "101"} : *known;
}
// The kind is read back from the entry's ID, where Log has put it. The order of m_logs is kept, so
// back() of the result is the entry added last.
std::vector<answer::INFO_GUILD_LOG> GuildBoard::Logs(EnumGuildLogType type) const {
    std::vector<answer::INFO_GUILD_LOG> logs;
    std::ranges::copy_if(m_logs, std::back_inserter(logs),
                         [&](const answer::INFO_GUILD_LOG& log) { return type == Of(log.LogID.KIND()).type; });
    return logs;
}
answer::INFO_GUILD_LOG GuildBoard::Log(std::uint64_t kind, const std::vector<std::string>& about,
                                       std::int64_t seconds) {
    std::string params;
    // Each parameter is put in quotes, with a comma before all but the first. A single name Ann
    // gives {"Params": ["Ann"], "Type": 101, "UserID": 0}; no parameters give an empty list.
    for (const std::string& param : about) params.append(params.empty() ? "\"" : ",\"").append(param).append("\"");
    const std::string text =
        R"({"Params": [)" + params + R"(], "Type": )" + std::string(Of(kind).tells) + R"(, "UserID": 0})";
    // Unlike the date of a notice, which is in milliseconds, this one stays in seconds.
    m_logs.push_back({.LogID = ObjID(EnumCategory::Guild, kind, ++m_lastID),
                      .Date = seconds,
                      .Description = ToBytes(answer::INFO_GUILD_LOG_DESC{.Log = text})});
    return m_logs.back();
}

// Takes a person's application off the board and returns it, or nothing if he has none, so callers
// can use it without asking first.
std::optional<answer::INFO_GUILD_APPLY> GuildBoard::Settle(std::int64_t userID) {
    const auto application = std::ranges::find(m_applications, userID, [](const answer::INFO_GUILD_APPLY& each) {
        return std::int64_t{each.UserInfo.Get()->UserID};
    });
    if (application == m_applications.end()) return std::nullopt;
    // Copied before the erase, which makes the iterator invalid.
    const answer::INFO_GUILD_APPLY settled = *application;
    m_applications.erase(application);
    return settled;
}
// Gives out one invited person whose time to think is over, and forgets the invitation. Others who
// are ready wait for the next call.
std::optional<std::int64_t> GuildBoard::TakeAnswered(std::int64_t seconds) {
    constexpr std::int64_t kThinking = 10;
    // The pair is copied, not referenced, so userID is still valid after the erase. Returning at
    // once also avoids going on with an iterator to an erased entry.
    for (const auto [userID, invited] : m_invited) {
        // Someone invited at second 100 replies from 110 on.
        if (seconds < invited + kThinking) continue;
        m_invited.erase(userID);
        return userID;
    }
    return std::nullopt;
}

}  // namespace peer
