// What the player's guild has on the field map: a headquarters, a raid device, two walls and a gem mine. New buildings
// and new levels are paid for by what the player gives. From the device he starts raids, and once a day he can call
// invaders, whom the guild beats within half a minute. A raid takes two minutes, and brings points for each monster
// that the player beats. Its reward can be taken for a day, and until it is there is no other raid.
//     yard.Furnish(guildID, isNew);                               // when the player joins the guild
//     yard.Describe(guild, seconds);                              // adds all that to the guild's data
//     if (const auto* const changed = yard.Remove(buildingID)) …  // tell the client, and show it on the map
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
    void Furnish(const game::ObjID& id, bool isNew);  // isNew: a new guild has only its headquarters
    void Describe(game::answer::INFO_GUILD& guild, std::int64_t seconds) const;
    static game::answer::INFO_GAMEOBJECT OnTheMap(const Building& building);
    std::vector<game::answer::INFO_GAMEOBJECT> OnTheMap() const;  // all buildings that stand there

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
    static constexpr std::int64_t kGems = 10;  // for the player who harvests it
    bool hasInvited = false;                   // the guild has invited the player to its land, which it does once
    // Points for moving buildings. Each comes back after an hour. Times are seconds of game time.
    game::answer::GS_GUILD_REBUILD_POINT_NFY RebuildPoints(std::int64_t gameSeconds) const;

    // Counts a raid monster that the player has beaten; the raid ends with the last one. False: the raid is over.
    bool Score(std::int64_t seconds, bool isLast);
    // Starts a raid, or the defence against invaders. Times are seconds since 1970, but `gameMS` is game time.
    std::optional<game::answer::INFO_GUILD_INVADER_EVENT> Start(game::EnumGuildInvaderEventKind kind,
                                                                std::int64_t seconds, std::int64_t gameMS);
    // The player's points in the last raid. TakeEnd returns true once, when that raid has ended.
    game::answer::INFO_GUILD_MEMBER_RAID_POINT Points(std::int64_t userID) const;
    bool TakeEnd(std::int64_t seconds);
    std::optional<game::answer::GS_GUILD_INVADER_EVENT_REWARD_ACK> Reward(std::int64_t seconds);  // of the last raid
    game::answer::INFO_GUILD_INVADER_EVENT Raid() const;
    game::answer::INFO_GUILD_INVADER_EVENT Defense(std::int64_t seconds) const;
    game::answer::INFO_GUILD_MEMBER_INVADER_DEFENSE DefensePoints(std::int64_t userID, std::int64_t seconds) const;
    static std::int64_t PointsOfWholeDefense();  // also if it has ended on the next day
    // The next news of the guild's defence: a wave is beaten, or at last the defence is over.
    std::optional<game::answer::GS_GUILD_INVADER_EVENT_ROUND_RESULT_NFY> GoOn(std::int64_t seconds);

private:
    Building* Find(const game::ObjID& id);
    std::int64_t NextRaid() const;  // the next raid may begin after this second
    std::int64_t WavesBeaten(std::int64_t seconds) const;

    game::ObjID m_guild;
    std::int64_t m_tax = 0;  // collected from all members, of each resource
    std::vector<Building> m_buildings;
    std::vector<std::int64_t> m_rebuilt;  // when buildings were moved
    std::int64_t m_raidEnd = 0;           // when all monsters are beaten, or after two minutes
    std::int64_t m_raid = 0, m_raidGameMS = 0, m_defense = 0, m_defenseGameMS = 0;  // when the last ones began
    int m_points = 0;                                                               // of the last raid
    bool m_isRewarded = true, m_hasToldRaid = true;
    std::optional<int> m_toldOfDefense;  // beaten waves that the guild was told of; none: no more to tell
    static constexpr std::int64_t kFull = 20 * kHourSeconds;  // to fill the mine, as in COMMON_JAM_MINE_INFO
    std::int64_t m_harvested = -kFull;                        // when the mine was last harvested; it is full at first
};

}  // namespace peer
