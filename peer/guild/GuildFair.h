// A guild's gifts and its festival. Each hunt of the player brings another gift, and gifts fill the guild's box. The
// festival began an hour before the player joined; a mission on its board is done by itself after some seconds.
//     fair.Open(id, me, {.seconds = now, .gameMS = gameTime}, language);  // when the player joins the guild
//     fair.Describe(guild);                                               // adds all that to the guild's data
//     for (auto& member : members) fair.Complete(member);
#pragma once
#include <cstdint>
#include <map>
#include <optional>
#include <set>
#include <vector>

#include "net/answer/GS_GUILD.h"
#include "net/answer/GS_MISSION.h"
#include "net/answer/INFO_ASSET.h"
#include "net/proto/GS_GUILD.h"
#include "net/proto/GS_MISSION.h"

namespace peer {

class GuildFair {
public:
    using Slot = game::answer::INFO_GUILD_FESTIVAL_MISSION;
    struct Time {
        std::int64_t seconds = 0, gameMS = 0;  // since 1970, and of the game's clock
    };
    // A guild that was just founded has only a welcome gift, and has won nothing yet.
    void Open(const game::ObjID& guild, const game::answer::INFO_GUILD_MEMBER& me, const Time& now, int language);
    bool Renew(std::int64_t now);  // true: the next festival has begun; now in seconds since 1970
    void Describe(game::answer::INFO_GUILD& guild) const;
    void Complete(game::answer::INFO_GUILD_MEMBER& member) const;  // adds the player's data, if he is the member

    game::answer::GS_GUILD_GIFT_NFY Share(const game::ObjID& monster, std::string_view hunter, const Time& now);
    // Gifts raise the box's level. A box that the player has already shot at then needs as many more hits as before.
    game::answer::GS_GUILD_GIFT_REWARD_ACK Take(const game::proto::GS_GUILD_GIFT_REWARD_REQ& asked);
    game::answer::GS_GUILD_GIFT_DELETE_ACK Delete(std::int64_t tab);
    std::optional<game::answer::GS_GUILD_GIFTBOX_REWARD_ACK> OpenBox();
    game::answer::GS_GUILD_USE_BULLET_POINT_ACK Shoot(std::int64_t points);

    game::answer::GS_GUILD_GIFTBOX_NFY TellBox() const { return {.GiftBox = Box(), .GiftRewardCount = m_boxes}; }

    bool HasDone() const;  // a mission waits for its reward, which also comes when the player starts another
    // Start, GiveUp and Remove return none when that isn't possible now.
    std::optional<std::vector<Slot>> Start(int slot, const std::string& name,
                                           const Time& now);  // all slots that this changes
    std::optional<Slot> GiveUp(int slot, const Time& now);
    std::optional<Slot> Remove(int slot, const Time& now);
    std::vector<Slot> GoOn(const Time& now);  // slots whose mission is done, or ready, by now
    std::optional<game::answer::GS_MISSION_REWARD_ACK> Reward(const game::proto::GS_MISSION_REWARD_REQ& asked,
                                                              const Time& now);
    static std::map<int, game::ObjID> RewardsOf(int rank);  // by number; the player chooses one, or buys all for gems
    bool CanReward(int rank) const;                         // the next rank, if the guild has passed it
    bool RewardRank(int rank);
    bool RewardPoints(std::int64_t kind);
    const std::set<std::int64_t>& RewardedPoints() const { return m_pointRewards; }
    bool CanCharge() const;
    void Charge();

    game::answer::INFO_GUILD_FESTIVAL_BASE Festival() const;
    const std::vector<Slot>& Board() const { return m_board; }
    std::vector<game::answer::INFO_ASSET> Assets() const;  // points, and tries left and bought
    const game::ObjID& Guild() const { return m_guild; }

private:
    struct Gift {
        game::ObjID id;
        int value = 0;
        game::answer::INFO_GUILD_GIFT record;
        bool isTaken = false, isDeleted = false;
    };
    Gift& Add(game::EnumGuildGiftKind kind, std::string_view from, std::string_view param, const Time& now);
    game::answer::INFO_GUILD_GIFTBOX Box() const;
    void FillBox(std::int64_t exp);
    Slot* Find(int slot);
    void Empty(Slot& slot, const Time& now);
    void FillBoard();
    void Pay();

    game::answer::INFO_GUILD_MEMBER m_me;
    game::ObjID m_guild;
    std::vector<Gift> m_gifts;
    std::int64_t m_exp = 0, m_level = 1, m_damage = 0, m_boxes = 1, m_bullets = 300;
    std::vector<Slot> m_board;
    std::int64_t m_begin = 0, m_points = 0, m_guildPoints = 0;
    int m_rank = 2, m_rewardRank = 0, m_tries = 3, m_bought = 0;
    std::set<std::int64_t> m_pointRewards;
};

}  // namespace peer
