// The cities that guilds fight over in siege wars, and the towers that stand beside them.
#pragma once
#include "data/loading/Rows.h"
#include "model/field/FieldObjectData.h"

namespace game {

struct FODCity final : FieldObjectData {
    explicit FODCity(const ObjID& id);
    void SetData(const proto::INFO_SIMPLE_GAMEOBJECT& record) override;
    void SetData(const proto::INFO_GAMEOBJECT& record) override;

    bool IsDuringSiegeWar() const { return ScheduleStatus == EnumSiegeWarStatus::Run; }
    bool HasSiegeWar() const { return IsDuringSiegeWar() || NextStartRealTime > 0; }  // now or in the future
    bool IsHeldBy(const ObjID& guild) const;  // during a siege war, the previous holder counts
    List<ObjID> BuffsOfMyGuild() const;       // what it gives the player's guild now, if anything

    EnumSiegeWarStatus ScheduleStatus{};
    EnumCityStatus CityStatus{};
    ObjID SeizeGuildID;      // the holder when the details were last told
    ObjID PreSeizedGuildID;  // the holder before the current siege war
    std::string GuildName;
    std::int64_t GuildMark = 0;
    std::int32_t SiegeWarCnt = 0;
    std::int64_t NextStartRealTime = 0, StartRealTime = 0, EndRealTime = 0;  // seconds since 1970
    std::int64_t StartGameTime = 0, EndGameTime = 0;                         // start and end in seconds of game time

private:
    template <class Description>
    void Take(const Description& city);
};

struct FODCityTower final : FieldObjectData {
    explicit FODCityTower(const ObjID& id);
    void SetData(const proto::INFO_SIMPLE_GAMEOBJECT& record) override;
    void SetData(const proto::INFO_GAMEOBJECT& record) override;

    ObjID OwnerCityID;
    ObjID SeizeGuildID;  // the holder when the details were last told
    std::string GuildName;
    std::int64_t GuildMark = 0;
    EnumCityTowerSkill UseSkillType{};
};

}  // namespace game
