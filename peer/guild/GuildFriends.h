// What members of a guild do for each other: in each hour two of them have work that others can speed up, and who is
// there helps the player with his when he asks; one has sent some food, and all give for the guild's research, one of
// each kind at a time.
//     friends.Meet(guild, userID, seconds);      // as he joins it
//     friends.Describe(guild, members, gameMS);  // adds all that to what a guild is
#pragma once
#include <cstdint>
#include <map>
#include <optional>
#include <set>
#include <span>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "net/answer/GS_GUILD.h"
#include "net/proto/GS_GUILD.h"
#include "peer/Clock.h"
#include "peer/SampleRows.h"

namespace peer {

class GuildFriends {
public:
    static constexpr std::int64_t kFood = 300;  // that was sent

    using Members = std::vector<game::answer::INFO_GUILD_MEMBER>;  // with the player
    void Meet(const game::ObjID& guild, std::int64_t userID, std::int64_t seconds);
    void Describe(game::answer::INFO_GUILD& guild, const Members& members, std::int64_t gameMS, bool isAtWar) const;
    std::optional<game::answer::INFO_GUILD_SUPPORT_ASSET> Take();  // the food; once
    // What the player gives to one of them, or to several.
    const game::answer::INFO_GUILD_SUPPORT_ASSET& Send(const game::proto::GS_GUILD_SUPPORT_ASSET_REQ& asked,
                                                       std::int64_t seconds);
    std::int64_t Given() const { return m_given; }  // of all resources together

    using Work = game::answer::INFO_GUILD_MEMBER_WORKER;
    static constexpr std::int64_t kWorkMS = kHourMS;                              // then they have other works
    std::vector<Work> ToHelp(const Members& members, std::int64_t gameMS) const;  // theirs, which he hasn't helped yet
    int Help(std::span<const std::int64_t> works, const Members& members);        // how many of these he hadn't either

    // His own works that he has asked help for. Each helper takes a minute off, one after the other.
    std::vector<std::int64_t> Asked() const;
    const Work& Ask(const game::answer::INFO_TIMEDTASK& work, const game::answer::INFO_USER& me, std::int64_t gameMS);
    std::vector<Work> Rename(std::string_view name);         // who has asked: the works as they are then
    void Forget(std::int64_t work) { m_asked.erase(work); }  // it is over
    // Who of those who are there helps now; none: nobody yet, or nobody else.
    std::optional<std::int64_t> NextHelper(std::int64_t work, std::span<const std::int64_t> there,
                                           std::int64_t gameMS) const;
    const Work& Help(game::answer::INFO_TIMEDTASK& work, std::int64_t helper, std::int64_t gameMS);

    game::answer::GS_GUILD_MEMBER_DEPOT_INFO_ACK Depots(const Members& members) const;

    game::answer::INFO_GUILD_RESEARCH Research(bool isAtWar) const;  // what goes on there, and all that is learned
    bool Begin(const game::proto::GS_GUILD_RESEARCH_OPEN_REQ& asked,
               bool isAtWar);                                           // false: something else comes first
    bool Give(std::int64_t research, std::int64_t food, bool isAtWar);  // false: that isn't researched now

    // The player may give so often, and once more after a while. Times are seconds of the game.
    class Chances {
    public:
        explicit Chances(int regenerationSeconds) : m_wait(regenerationSeconds) {}
        std::int64_t Left(std::int64_t now) const;
        void Take(std::int64_t now);
        std::string Tell(std::int64_t now) const;  // as members' properties have it

    private:
        std::int64_t m_wait, m_used = 0, m_since = 0;
    };
    Chances forResearch{600}, forBuildings{600};  // as COMMON_CONST_INFO has them

private:
    std::optional<SampleRow> Next(std::int64_t research) const;  // the level that comes; none after the last

    game::answer::INFO_GUILD_SUPPORT_ASSET m_sent;
    std::vector<game::answer::INFO_GUILD_SUPPORT_ASSET> m_ofPlayer;
    std::int64_t m_given = 0;
    struct OwnWork {
        void Tell(const game::answer::INFO_TIMEDTASK& work);
        Work told;
        std::int64_t asked = 0;
        std::vector<std::int64_t> helpers;
    };
    std::map<std::int64_t, OwnWork> m_asked;
    std::set<std::int64_t> m_helped;                // works
    std::map<std::int64_t, std::int64_t> m_levels;  // by kind
    struct Open {
        std::int64_t kind = 0, given = 0;
    };
    using Place = std::pair<bool, std::int64_t>;  // whether on the server for wars, and the type
    std::map<Place, Open> m_open;                 // what they research now: one in each
};

}  // namespace peer
