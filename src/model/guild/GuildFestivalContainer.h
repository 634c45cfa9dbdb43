// The guild's festival: a board of missions that members take, ranks that the guild climbs with the points they earn,
// and rewards for the player's own points.
//     if (const auto mission = MyGuild::GuildFestivalContainer().Seek_UserID(User::UserID())) ...
#pragma once
#include <string>

#include "core/objects/TDefaultObjContainer.h"
#include "events/GameEvent.h"
#include "model/guild/MyGuild.h"

namespace game {
namespace proto {
struct INFO_GUILD_FESTIVAL_BASE;
struct INFO_GUILD_FESTIVAL_MISSION;
struct INFO_GUILD_FESTIVAL_USER_POINT_REWARD;
}  // namespace proto
struct MissionObj;

struct GuildFestivalMissionObj {  // a slot of the board
    explicit GuildFestivalMissionObj(std::int64_t slot) : SlotNumber(slot) {}
    void SetData(const proto::INFO_GUILD_FESTIVAL_MISSION& record);

    const std::int64_t SlotNumber;
    std::int64_t UserID = 0;  // the member who has taken the mission; 0: it is free
    std::string UserName;
    Ptr<const MissionObj> UserMission;        // that member's progress
    std::int64_t BeginTime = 0, EndTime = 0;  // of the mission, or of the wait for the next one; seconds of game time
    std::int64_t MissionKind = 0;
    EnumFestivalMissionState State{};
};

struct DATA_BASE_INFO_GUILD_FESTIVAL {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_GUILD_FESTIVAL;
};
struct DATA_BASE_INFO_GUILD_FESTIVAL_MISSION {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_GUILD_FESTIVAL_MISSION;
    std::vector<std::int16_t> slotNumbers;  // slots that have changed
};
struct DATA_BASE_INFO_GUILD_FESTIVAL_RANK_REWARD {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_GUILD_FESTIVAL_RANK_REWARD;
    std::int32_t Rank = 0;
    std::vector<ObjID> Reward;
};

class GuildFestivalContainer final
    : public TTimedTaskContainer<GuildFestivalContainer, GuildFestivalMissionObj, DATA_BASE_INFO_GUILD_FESTIVAL> {
public:
    struct Festival {
        std::int16_t rank = 0;
        std::int64_t point = 0;                                      // in this rank
        std::int64_t beginTime = 0, activeEndTime = 0, endTime = 0;  // seconds since 1970; below 0: none is planned
    };

    static std::int64_t ExportObjID(const proto::INFO_GUILD_FESTIVAL_MISSION& record);
    const Festival& State() const { return m_state; }
    void SetState(const proto::INFO_GUILD_FESTIVAL_BASE* record);

    Ptr<const GuildFestivalMissionObj> Seek_UserID(std::int64_t userID) const;  // slot whose mission that user took
    bool IsProcessingMission() const;                                           // the player has taken a mission
    std::int64_t Get_TotalPoint() const;                                        // of all ranks together
    std::int64_t GetNextStartTimeSec() const;                                   // once the festival runs, its end

private:
    std::optional<DATA_BASE_INFO_GUILD_FESTIVAL> CreateDispatchEvent() override { return {}; }
    bool ValidateID(const std::int64_t&) const override { return MyGuild::Exists(); }

    Festival m_state;
};

// A reward for the player's own points that has been claimed.
struct GuildFestivalUserRewardObj {
    explicit GuildFestivalUserRewardObj(std::uint64_t kind) : MyObjID(kind) {}
    void SetData(const proto::INFO_GUILD_FESTIVAL_USER_POINT_REWARD&) {}

    const std::uint64_t MyObjID;
};
struct DATA_BASE_INFO_GUILD_FESTIVAL_POINT_REWARD {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_GUILD_FESTIVAL_POINT_REWARD;
};

class GuildFestivalPointRewardContainer final
    : public TContentContainer<GuildFestivalPointRewardContainer, GuildFestivalUserRewardObj,
                               DATA_BASE_INFO_GUILD_FESTIVAL_POINT_REWARD> {
public:
    static std::uint64_t ExportObjID(const proto::INFO_GUILD_FESTIVAL_USER_POINT_REWARD& record);
    int GetNewMarkCount() const;  // rewards that the player can claim

private:
    std::optional<DATA_BASE_INFO_GUILD_FESTIVAL_POINT_REWARD> CreateDispatchEvent() override { return {}; }
};

}  // namespace game
