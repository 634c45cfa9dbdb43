// What a player's guild has on the field map: a headquarters, a raid device, two walls and a gem mine. New buildings
// and new levels take what the player gives. From the device he starts raids, and once a day invaders can be called;
// the guild beats them within half a minute. A raid takes two minutes, and brings points for each monster that the
// player beats. Its reward waits for a day, and the next raid for who takes it.
//     yard.Furnish(id, false);                              // as he joins it
//     yard.Describe(guild, seconds);                        // adds all that to what a guild is
//     if (const auto* const changed = yard.Remove(id)) …    // to be told, and shown on the map
#pragma once
#include <cstdint>
#include <optional>
#include <vector>

#include "net/answer/GS_GUILD.h"
#include "net/answer/INFO_GAMEOBJECT.h"
#include "net/proto/GS_GUILD.h"
#include "peer/Clock.h"

namespace peer {

class GuildYard {
public:
    using Building = game::answer::INFO_GUILD_BUILDING;
    void Furnish(const game::ObjID& id, bool isNew);  // one just founded has its headquarters alone
    void Describe(game::answer::INFO_GUILD& guild, std::int64_t seconds) const;
    static game::answer::INFO_GAMEOBJECT OnTheMap(const Building& building);
    std::vector<game::answer::INFO_GAMEOBJECT> OnTheMap() const;  // all that stands there

    // Null: the building isn't there, or can't do that now.
    const Building& Construct(const game::proto::GS_GUILD_BUILDING_CONSTRUCT_REQ& asked);
    const Building* Rebuild(const game::proto::GS_GUILD_BUILDING_REBUILD_REQ& asked, std::int64_t gameSeconds);
    const Building* Remove(const game::ObjID& id);
    const Building* Upgrade(const game::ObjID& id);
    const Building* Cancel(const game::ObjID& id);
    const Building* Give(const game::ObjID& building, std::int64_t food);
    static constexpr game::ObjID kMine{game::EnumCategory::Mine, 1, 1};
    // Times of the mine are seconds of game time. False: it isn't full yet.
    bool Harvest(const game::ObjID& mine, std::int64_t gameSeconds);
    std::int64_t Harvested() const { return m_harvested; }
    static constexpr std::int64_t kGems = 10;  // for who does so
    bool hasInvited = false;                   // the player to move his base there, which it does once
    // For moving buildings. Each comes back after an hour; times are seconds of game time.
    game::answer::GS_GUILD_REBUILD_POINT_NFY RebuildPoints(std::int64_t gameSeconds) const;

    // He has beaten a monster of the raid, which ends with the last one. False: it is over.
    bool Score(std::int64_t seconds, bool isLast);
    // Against invaders; times are seconds since 1970, `gameMS` game time.
    std::optional<game::answer::INFO_GUILD_INVADER_EVENT> Start(game::EnumGuildInvaderEventKind kind,
                                                                std::int64_t seconds, std::int64_t gameMS);
    // Of the last raid, whose end `TakeEnd` tells once.
    game::answer::INFO_GUILD_MEMBER_RAID_POINT Points(std::int64_t userID) const;
    bool TakeEnd(std::int64_t seconds);
    std::optional<game::answer::GS_GUILD_INVADER_EVENT_REWARD_ACK> Reward(std::int64_t seconds);  // of the last raid
    game::answer::INFO_GUILD_INVADER_EVENT Raid() const;
    game::answer::INFO_GUILD_INVADER_EVENT Defense(std::int64_t seconds) const;
    game::answer::INFO_GUILD_MEMBER_INVADER_DEFENSE DefensePoints(std::int64_t userID, std::int64_t seconds) const;
    // What the guild hears of its defence next: that a wave is beaten, at last that it is over.
    std::optional<game::answer::GS_GUILD_INVADER_EVENT_ROUND_RESULT_NFY> GoOn(std::int64_t seconds);

private:
    Building* Find(const game::ObjID& id);
    std::int64_t NextRaid() const;  // after which second it may begin
    std::int64_t WavesBeaten(std::int64_t seconds) const;

    game::ObjID m_guild;
    std::int64_t m_tax = 0;  // gathered by all, of each kind
    std::vector<Building> m_buildings;
    std::vector<std::int64_t> m_rebuilt;  // when
    std::int64_t m_raidEnd = 0;           // once all are beaten, or after two minutes
    std::int64_t m_raid = 0, m_raidGameMS = 0, m_defense = 0, m_defenseGameMS = 0;  // when they began
    int m_points = 0;                                                               // of the last raid
    bool m_isRewarded = true, m_hasToldRaid = true;
    std::optional<int> m_toldOfDefense;  // how many waves are beaten; none: there is nothing more to tell
    static constexpr std::int64_t kFull = 20 * kHourSeconds;  // as COMMON_JAM_MINE_INFO has it
    std::int64_t m_harvested = -kFull;                        // the mine, which is full at first
};

}  // namespace peer
