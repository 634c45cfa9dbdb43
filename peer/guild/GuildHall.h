// All guilds and their alliances. Two guilds are there from the start, in one alliance: one takes everybody, the other
// wants an application, and reads it half a minute later. The player can also found a guild, where he is alone at
// first, change it as he likes, and reserve sieges of cities. It goes on without him as long as it has members. A
// player who has no guild after an hour is told of one.
//     hall.Join(id, userID);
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
    std::vector<game::answer::INFO_GUILD_LIST> List(std::string_view word = {}) const;  // names that contain the word
    game::answer::INFO_GUILD_BASE Describe(const game::ObjID& guild) const;
    std::vector<game::answer::INFO_GUILD_MEMBER> Members(const game::ObjID& guild) const;

    void Join(const game::ObjID& guild, std::int64_t userID);
    void Found(const game::proto::GS_GUILD_CREATE_REQ& asked, std::int64_t userID);
    // If the player led his own guild, another member does from then on. False: nobody is left, and the guild is gone.
    bool Leave();
    void Rename(const std::string& name);  // of the player's own guild
    std::string NameOf(const game::ObjID& guild) const;
    bool IsNew() const { return m_isNew; }  // the player has just founded his guild
    void Apply(const game::ObjID& guild, std::int64_t seconds) { m_applied[guild] = seconds; }
    std::vector<game::ObjID> Applied() const;                     // where the player's application isn't read yet
    std::optional<game::ObjID> TakesHimIn(std::int64_t seconds);  // a guild that has read it and takes the player in
    bool HasPlayer() const { return m_userID != 0; }              // the player is in a guild
    game::answer::INFO_GUILD_BASE Badge() const;                  // of his guild: its names and flag alone; empty: none
    game::ObjID OfPlayer() const { return HasPlayer() ? m_guild : game::ObjID(); }
    struct Membership {
        game::answer::INFO_GUILD_BASE guild;
        int rank = 0;
    };
    std::optional<Membership> Of(std::int64_t userID) const;  // none: the user is in no guild
    game::answer::INFO_GUILD_BASE* Own();                     // the player's guild, if he has founded it; else null
    game::answer::INFO_GUILD_MEMBER Player() const;           // the player as a member; of his user data only the id

    // About the guild that the player is in.
    game::answer::INFO_GUILD Guild() const;  // only what is known here; GuildNow adds the rest
    std::vector<game::answer::INFO_GUILD_MEMBER> Members() const { return Members(m_guild); }
    game::answer::INFO_GUILD_MEMBER TakeIn(const game::answer::INFO_USER& user);
    // None or false: the user isn't a member.
    std::optional<game::answer::GS_GUILD_KICK_MEMBER_ACK> PutOut(std::int64_t userID);
    bool MakeMaster(std::int64_t userID);  // in the player's place
    void SetRank(std::int64_t userID, int rank) { Here().ranks[userID] = rank; }
    void Attend(std::int64_t seconds) { m_attended = seconds, m_isBack = false; }
    bool IsBack() const { return m_isBack; }  // the player has joined a guild since he last attended
    void CallOthers(std::int64_t seconds);    // the others attend at once, unless they have done so
    int Present(std::int64_t seconds) const;  // members who have attended on that day
    // Each member has at most one post. `userID` 0: nobody has the post any more. Returns all posts that have changed.
    std::vector<game::answer::INFO_ROLE_GUILD> GivePost(std::uint64_t kind, std::uint64_t userID);
    std::uint64_t PostOf(std::int64_t userID) const;  // 0: none
    void NameRank(int rank, std::string_view name);

    // The map of alliances, with all guilds in its middle.
    game::answer::GS_ALLIANCE_LIST_ACK Alliances(int layer) const;
    game::answer::GS_ALLIANCE_SEARCH_ACK Find(std::string_view word, std::int64_t guildID) const;

    // The guild's place in its alliance. Other guilds agree at once to whatever the player's wants.
    game::answer::INFO_GUILD_ALLIANCE_GROUP Alliance() const;
    game::ObjID Leader(const game::ObjID& guild) const;  // the guild above it in its alliance; empty: none
    enum class Place { Above, Below };
    bool Ally(const game::ObjID& guild, Place place);                           // false: allied already
    std::vector<game::answer::INFO_GUILD_ALLIANCE_APPLY> Applications() const;  // to the player's own guild
    bool Settle(const game::ObjID& guild, bool isWelcome);                      // false: that guild hasn't applied
    // Ends the alliance with this guild, by default the one above, and returns its short name.
    std::optional<std::string> Part(const game::ObjID& guild = {});

    void Earn(std::int64_t given) { m_given[m_guild] += given; }  // what members give raises the guild's level

    using Reservations = std::vector<game::answer::INFO_SIEGEWAR_RESERVATION>;  // all that the player's guild has
    Reservations Reserve(const std::vector<game::ObjID>& cities);
    Reservations Cancel(const std::vector<game::ObjID>& cities);
    void EndReservations();                                            // at the end of the day
    void HoldCity(const game::ObjID& guild) { m_cityHolder = guild; }  // empty: Old Guard
    game::answer::GS_RANK_GUILD_CITY_ACK RankByCities() const;

private:
    bool IsLedBy(game::ObjID guild, const game::ObjID& leader) const;  // directly, or through other guilds
    std::vector<game::answer::INFO_GUILD_ALLIANCE_LIST> OnTheMap() const;
    std::vector<game::ObjID> All() const;
    std::vector<game::ObjID> LedBy(const game::ObjID& leader) const;

    struct Founded {
        game::answer::INFO_GUILD_BASE base;
        std::string name;
    };
    std::map<game::ObjID, Founded> m_founded;     // by the player; each as long as it has members
    std::map<game::ObjID, std::int64_t> m_given;  // what members gave to each guild
    using Leaders = std::map<game::ObjID, game::ObjID>;
    static Leaders FirstLeaders();
    Leaders m_leaders = FirstLeaders();             // the guild above each one, in alliances
    bool m_isAsked = false;                         // Open Door has applied to be below the player's guild
    game::ObjID m_guild;                            // the player's guild, while m_userID isn't 0
    std::int64_t m_userID = 0;                      // 0: the player is in no guild
    std::map<game::ObjID, std::int64_t> m_applied;  // when the player applied to each
    struct Staff {
        std::vector<game::answer::INFO_USER> takenIn;
        std::set<std::int64_t> putOut;
        std::map<std::int64_t, int> ranks;             // that the player has given
        std::map<std::uint64_t, std::uint64_t> posts;  // who holds each post
        Reservations reserved;
    };
    Staff& Here() { return m_staffs[m_guild]; }
    std::map<game::ObjID, Staff> m_staffs;  // for each guild where the player has been
    bool m_isNew = false;
    game::ObjID m_cityHolder;
    std::int64_t m_attended = 0, m_othersAttended = 0;  // when they last attended
    bool m_isBack = false;
};

}  // namespace peer
