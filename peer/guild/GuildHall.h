// Two guilds in one alliance: one takes everybody, the other wants a letter first, and reads it half a minute later.
// Who founds his own is alone there, changes what he likes about it, and reserves the sieges of cities. It goes on
// without him as long as it has members. Who is still in no guild after an hour is told of one.
//     hall.Join(guild, userID);
//     answer::INFO_GUILD guild = hall.Guild();
#pragma once
#include <map>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "net/answer/GS_ALLIANCE.h"
#include "net/answer/GS_GUILD.h"
#include "net/answer/GS_RANK.h"
#include "net/answer/GS_USER.h"
#include "net/proto/GS_GUILD.h"

namespace peer {

class GuildHall {
public:
    std::vector<game::answer::INFO_GUILD_LIST> List(std::string_view word = {}) const;  // whose names hold it
    game::answer::INFO_GUILD_BASE Describe(const game::ObjID& guild) const;
    std::vector<game::answer::INFO_GUILD_MEMBER> Members(const game::ObjID& guild) const;

    void Join(const game::ObjID& guild, std::int64_t userID);
    void Found(const game::proto::GS_GUILD_CREATE_REQ& asked, std::int64_t userID);
    // If he leads his own, another member does from then on. False: nobody is left, and it is no more.
    bool Leave();
    void Rename(const std::string& name);  // his own
    std::string NameOf(const game::ObjID& guild) const;
    bool IsNew() const { return m_isNew; }  // he has just founded it
    void Apply(const game::ObjID& guild, std::int64_t seconds) { m_applied[guild] = seconds; }
    std::vector<game::ObjID> Applied() const;                     // where his letter isn't read yet
    std::optional<game::ObjID> TakesHimIn(std::int64_t seconds);  // one that has read it
    bool HasPlayer() const { return m_userID != 0; }              // he is in one of them
    game::ObjID OfPlayer() const { return HasPlayer() ? m_guild : game::ObjID(); }
    struct Membership {
        game::answer::INFO_GUILD_BASE guild;
        int rank = 0;
    };
    std::optional<Membership> Of(std::int64_t userID) const;  // none: he is in no guild
    game::answer::INFO_GUILD_BASE* Own();                     // that he has founded and is in; else null
    game::answer::INFO_GUILD_MEMBER Player() const;           // as a member, but for who he is

    // Of the guild where the player is.
    game::answer::INFO_GUILD Guild() const;  // what this part knows of it
    std::vector<game::answer::INFO_GUILD_MEMBER> Members() const { return Members(m_guild); }
    game::answer::INFO_GUILD_MEMBER TakeIn(const game::answer::INFO_USER& user);
    // None, or false: he isn't there.
    std::optional<game::answer::GS_GUILD_KICK_MEMBER_ACK> PutOut(std::int64_t userID);
    bool MakeMaster(std::int64_t userID);  // in the player's place
    void SetRank(std::int64_t userID, int rank) { Here().ranks[userID] = rank; }
    void Attend(std::int64_t seconds) { m_attended = seconds; }
    void CallOthers(std::int64_t seconds);    // who come at once, unless they are there
    int Present(std::int64_t seconds) const;  // on that day
    // Of each member at most one. 0: nobody has it any more. What has changed.
    std::vector<game::answer::INFO_ROLE_GUILD> GivePost(std::uint64_t kind, std::uint64_t userID);
    std::uint64_t PostOf(std::int64_t userID) const;  // 0: none
    void NameRank(int rank, std::string_view name);

    // The map of alliances has all of them in its middle.
    game::answer::GS_ALLIANCE_LIST_ACK Alliances(int layer) const;
    game::answer::GS_ALLIANCE_SEARCH_ACK Find(std::string_view word, std::int64_t guildID) const;

    // Where the guild stands in one. Others agree at once to whatever it wishes.
    game::answer::INFO_GUILD_ALLIANCE_GROUP Alliance() const;
    game::ObjID Leader(const game::ObjID& guild) const;  // in its alliance; none: it leads
    enum class Place { Above, Below };
    bool Ally(const game::ObjID& guild, Place place);                           // false: it is in one already
    std::vector<game::answer::INFO_GUILD_ALLIANCE_APPLY> Applications() const;  // to his own guild
    bool Settle(const game::ObjID& guild, bool isWelcome);                      // false: that one hasn't applied
    std::optional<std::string> Part(const game::ObjID& guild = {});  // its short name; without one, that above

    void Earn(std::int64_t given) { m_given[m_guild] += given; }  // what members give raises its level

    using Reservations = std::vector<game::answer::INFO_SIEGEWAR_RESERVATION>;  // all that his guild has
    Reservations Reserve(const std::vector<game::ObjID>& cities);
    Reservations Cancel(const std::vector<game::ObjID>& cities);
    void HoldCity(const game::ObjID& guild) { m_cityHolder = guild; }  // empty: Old Guard
    game::answer::GS_RANK_GUILD_CITY_ACK RankByCities() const;

private:
    bool IsLedBy(game::ObjID guild, const game::ObjID& leader) const;  // or by a guild that this one leads
    std::vector<game::answer::INFO_GUILD_ALLIANCE_LIST> OnTheMap() const;
    std::vector<game::ObjID> All() const;
    std::vector<game::ObjID> LedBy(const game::ObjID& leader) const;

    struct Founded {
        game::answer::INFO_GUILD_BASE base;
        std::string name;
    };
    std::map<game::ObjID, Founded> m_founded;     // by him; each as long as it has members
    std::map<game::ObjID, std::int64_t> m_given;  // to each guild
    using Leaders = std::map<game::ObjID, game::ObjID>;
    static Leaders FirstLeaders();
    Leaders m_leaders = FirstLeaders();             // in alliances
    bool m_isAsked = false;                         // by Open Door, which wants to be below his own
    game::ObjID m_guild;                            // where he is a member
    std::int64_t m_userID = 0;                      // 0: nowhere
    std::map<game::ObjID, std::int64_t> m_applied;  // when
    struct Staff {
        std::vector<game::answer::INFO_USER> takenIn;
        std::set<std::int64_t> putOut;
        std::map<std::int64_t, int> ranks;             // that he has given
        std::map<std::uint64_t, std::uint64_t> posts;  // who has them
        Reservations reserved;
    };
    Staff& Here() { return m_staffs[m_guild]; }
    std::map<game::ObjID, Staff> m_staffs;  // of each guild where he has been
    bool m_isNew = false;
    game::ObjID m_cityHolder;
    std::int64_t m_attended = 0, m_othersAttended = 0;  // when last
};

}  // namespace peer
