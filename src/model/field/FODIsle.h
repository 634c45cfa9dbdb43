// The bases and outposts of players on the field map, and the resource points that they gather from.
#pragma once
#include "model/field/FieldObjectData.h"

namespace game {

struct FODIsleUser final : FieldObjectData {
    using FieldObjectData::FieldObjectData;
    void SetData(const proto::INFO_SIMPLE_GAMEOBJECT& record) override;
    void SetData(const proto::INFO_GAMEOBJECT& record) override;
    bool IsCreateWorldObject() const override { return !MoveIsleState; }
    bool IsWanted() const;  // whether the player's role shows his base on everybody's map

    std::uint64_t ImageID = 0;
    std::int64_t GuildMark = 0;
    std::int32_t Nationality = 0;
    std::int32_t Rank = 0;  // the commander's
    std::int32_t IsleSkin = 0;
    std::int64_t RoleKind = 0;
    bool MoveIsleState = false;  // the base is moving to another place
    std::int32_t HomeServerID = 0;
};

struct FODIsleOutpost final : FieldObjectData {
    using FieldObjectData::FieldObjectData;
    void SetData(const proto::INFO_SIMPLE_GAMEOBJECT& record) override;
    void SetData(const proto::INFO_GAMEOBJECT& record) override;
    bool ExistTask() const { return Status != EnumOutpostStatus::None && Status != EnumOutpostStatus::Active; }
    std::int64_t TaskDuration() const { return ExistTask() ? TaskEndTime - TaskBeginTime : 0; }
    std::string GetOutpostName() const;  // "Lv.3[ABC] Alpha"
    bool IsChangeNameCoolTimePassed() const;

    EnumOutpostStatus Status{};
    std::int32_t nDefaultNameNumber = 0;
    std::int64_t GuildMark = 0;
    std::int32_t Rank = 0;  // its owner's
    std::int64_t TaskBeginTime = 0, TaskEndTime = 0;
    std::int32_t HomeServerID = 0;
    std::int64_t HP = 0, HPMAX = 0;
    std::int64_t ChangeTime = 0;  // when it was last renamed, in seconds since 1970
};

struct FODIsleResource final : FieldObjectData {
    using FieldObjectData::FieldObjectData;
    void SetData(const proto::INFO_SIMPLE_GAMEOBJECT& record) override;
    void SetData(const proto::INFO_GAMEOBJECT& record) override;

    EnumIsleResourceState Status{};
    std::int64_t TaskEndTime = 0;  // when the current gathering ends
    std::int32_t FieldResourceAmount = 0, FieldResourceCollected = 0;

private:
    void SetName();
};

}  // namespace game
