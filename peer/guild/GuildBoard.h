// A guild's notices, log, bookmarks and applications. After a minute somebody applies to a guild founded by the player.
//     board.Begin(id, member, name, seconds, language);  // when the player joins or founds the guild
//     board.Describe(guild);                             // adds all that to the guild's data
#pragma once
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "net/answer/GS_GUILD.h"

namespace peer {

class GuildBoard {
public:
    static constexpr std::uint64_t kJoined = 9501, kFounded = 9502, kBuilt = 9503, kCelebrated = 9504, kDefended = 9505,
                                   kReserved = 9506;  // rows of COMMON_GUILD_LOG_INFO

    using Notice = game::answer::INFO_GUILD_NOTICE;
    using Member = game::answer::INFO_GUILD_MEMBER;
    void Begin(const game::ObjID& guild, const Member& me, const std::string& name, std::int64_t seconds, int language);
    std::optional<game::answer::INFO_GUILD_APPLY> GoOn(std::int64_t seconds);  // an application that comes now
    void Describe(game::answer::INFO_GUILD& guild) const;

    const std::vector<Notice>& Notices() const { return m_notices; }
    const Notice& Write(const std::string& text, const Member& writer, std::int64_t seconds);
    void Remove(const game::ObjID& notice);
    void SetMain(const game::ObjID& notice) { m_main = notice; }

    std::vector<game::answer::INFO_GUILD_LOG> Logs(game::EnumGuildLogType type) const;
    game::answer::INFO_GUILD_LOG Log(std::uint64_t kind, const std::vector<std::string>& about, std::int64_t seconds);

    using Place = game::answer::INFO_GUILD_BOOKMARK;  // on the map, for all members
    const Place& Keep(Place place);
    const Place* Rename(const game::ObjID& place, std::string_view name);  // null: there is none
    bool Forget(const game::ObjID& place);

    std::optional<game::answer::INFO_GUILD_APPLY> Settle(std::int64_t userID);  // none: that user hasn't applied

    void Invite(std::int64_t userID, std::int64_t seconds) { m_invited[userID] = seconds; }
    std::optional<std::int64_t> TakeAnswered(std::int64_t seconds);  // an invited person who has decided; each once

private:
    std::vector<Notice> m_notices;
    game::ObjID m_main;  // empty: the newest
    std::vector<game::answer::INFO_GUILD_LOG> m_logs;
    std::vector<game::answer::INFO_GUILD_APPLY> m_applications;
    std::map<std::int64_t, std::int64_t> m_invited;  // when each person was invited
    game::ObjID m_guild;
    std::int64_t m_applyTime = 0;  // when the next application comes; 0: none
    std::vector<Place> m_places;
    int m_lastID = 0;
};

}  // namespace peer
