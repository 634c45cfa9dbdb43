// How members of a guild help each other. In each hour two of them have work that others can speed up, and members who
// are online help with the player's work when he asks. One has sent some food, and all give for the guild's research,
// one of each type at a time.
//     friends.Meet(id, userID, seconds);                  // when the player joins the guild
//     friends.Describe(guild, members, gameMS, isAtWar);  // adds all that to the guild's data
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
    static constexpr std::int64_t kFood = 300;  // that a member has sent

    using Members = std::vector<game::answer::INFO_GUILD_MEMBER>;  // including the player
    void Meet(const game::ObjID& guild, std::int64_t userID, std::int64_t seconds);
    void Describe(game::answer::INFO_GUILD& guild, const Members& members, std::int64_t gameMS, bool isAtWar) const;
    std::optional<game::answer::INFO_GUILD_SUPPORT_ASSET> Take();  // the food that was sent; only once
    // What the player sends to one or several members.
    const game::answer::INFO_GUILD_SUPPORT_ASSET& Send(const game::proto::GS_GUILD_SUPPORT_ASSET_REQ& asked,
                                                       std::int64_t seconds);
    std::int64_t Given() const { return m_given; }  // of all resources together

    using Work = game::answer::INFO_GUILD_MEMBER_WORKER;
    static constexpr std::int64_t kWorkMS = kHourMS;  // then the members have other works
    // Works of other members that the player hasn't helped with yet.
    std::vector<Work> ToHelp(const Members& members, std::int64_t gameMS) const;
    // Returns how many of these works the player hadn't helped with before.
    int Help(std::span<const std::int64_t> works, const Members& members);

    // The player's works that he has asked help for. Helpers come one after the other, and each takes a minute off.
    std::vector<std::int64_t> Asked() const;
    const Work& Ask(const game::answer::INFO_TIMEDTASK& work, const game::answer::INFO_USER& me, std::int64_t gameMS);
    std::vector<Work> Rename(std::string_view name);         // the player's new name; returns the changed works
    void Forget(std::int64_t work) { m_asked.erase(work); }  // once the work is over
    // Who of the members online helps next. None: it is too early, or nobody is left.
    std::optional<std::int64_t> NextHelper(std::int64_t work, std::span<const std::int64_t> there,
                                           std::int64_t gameMS) const;
    const Work& Help(game::answer::INFO_TIMEDTASK& work, std::int64_t helper, std::int64_t gameMS);

    game::answer::GS_GUILD_MEMBER_DEPOT_INFO_ACK Depots(const Members& members) const;

    game::answer::INFO_GUILD_RESEARCH Research(bool isAtWar) const;  // current research there, and all that is finished
    bool Begin(const game::proto::GS_GUILD_RESEARCH_OPEN_REQ& asked,
               bool isAtWar);                                           // false: other research is needed first
    bool Give(std::int64_t research, std::int64_t food, bool isAtWar);  // false: that isn't researched now

    // How often the player may still give. Each chance comes back after a while. Times are seconds of game time.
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
    const SampleRow* Next(std::int64_t research) const;  // the next level; none after the last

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
    std::set<std::int64_t> m_helped;                // works that the player has helped with
    std::map<std::int64_t, std::int64_t> m_levels;  // of finished research, by kind
    std::map<std::int64_t, std::int64_t> m_gifts;   // food for the next level of each research, by kind
    using Place = std::pair<bool, std::int64_t>;    // whether on the war server, and the type of research
    std::map<Place, std::int64_t> m_open;           // kind of the current research, one for each place
};

}  // namespace peer
