// A monster of the field map. Some belong to a guild, and some are fought by many.
#pragma once
#include "model/field/FieldObjectData.h"

namespace game {

struct FODMonster final : FieldObjectData {
    explicit FODMonster(const ObjID& id);
    void SetData(const proto::INFO_SIMPLE_GAMEOBJECT& record) override;
    void SetData(const proto::INFO_GAMEOBJECT& record) override;
    bool isMyGuildRaidMonster() const;
    bool IsMultiAttackable() const {
        return eMonsterType == EnumMonsterType::Empire || eMonsterType == EnumMonsterType::GuildRaid;
    }

    EnumMonsterType eMonsterType = EnumMonsterType::Normal;
    std::int64_t HP = 0, HPMax = 0;
    std::uint64_t RaidOwnerID = 0;  // the database id of the guild that raids it
    std::int64_t RaidEndTime = 0;

private:
    void TakeMyGuild();
};

}  // namespace game
