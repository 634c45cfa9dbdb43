// What stands on the field map. The server describes it in two sizes: in short for all that is in sight, and in detail
// for the one that somebody looks at. Each kind has a class of its own: FODIsle.h, FODMonster.h, FODGuildBuilding.h,
// FODGemMine.h, FODCity.h; what a description doesn't tell stays as it was.
#pragma once
#include <cstdint>
#include <string>

#include "core/Enums.h"
#include "core/FieldCell.h"
#include "core/ObjID.h"
#include "core/containers/BitFlag.h"
#include "core/time/Time.h"

namespace game {
namespace proto {
struct INFO_GAMEOBJECT;
struct INFO_SIMPLE_GAMEOBJECT;
}  // namespace proto

struct FieldObjectData {
    explicit FieldObjectData(const ObjID& id) : MyObjID(id) {}
    virtual ~FieldObjectData() = default;
    virtual void SetData(const proto::INFO_SIMPLE_GAMEOBJECT& record);
    virtual void SetData(const proto::INFO_GAMEOBJECT& record);

    FieldCell Cell() const { return {PosX, PosY}; }
    bool Is(FieldObjectState_EnumKIND state) const { return State.IsIndexedOn(static_cast<int>(state)); }
    bool Shield() const;
    bool Damaged() const { return Is(FieldObjectState_EnumKIND::DAMAGED); }
    bool Fired() const { return Is(FieldObjectState_EnumKIND::FIRED); }
    bool IsExpiredTime() const;                                // its details are older than ten seconds
    virtual bool IsCreateWorldObject() const { return true; }  // whether the map shows it

    const ObjID MyObjID;
    ObjID OwnerID;
    std::int32_t PosX = 0, PosY = 0;
    std::string Name;  // what the player called it, or the key of a text
    std::int32_t Level = 0;
    BitFlag<std::uint32_t> State;
    std::int64_t GuildID = 0;  // the database id; 0 without a guild
    std::string GuildNick;
    bool SuperRewards = false;
    bool HasDetailInfo = false;
    DateTime RecordingTime;  // when the details came
};

}  // namespace game
