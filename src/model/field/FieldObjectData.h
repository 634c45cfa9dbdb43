// An object on the field map. The server sends short descriptions of everything in sight, and a detailed one of an
// object that the player looks at. What a short one lacks usually stays as it was. Each kind of object has its
// own class: FODIsle.h, FODMonster.h, FODGuildBuilding.h, FODGemMine.h, FODCity.h.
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
    std::string Name;  // chosen by a player, or a text key
    std::int32_t Level = 0;
    BitFlag<std::uint32_t> State;
    std::int64_t GuildID = 0;  // the database id; 0 without a guild
    std::string GuildNick;
    bool SuperRewards = false;
    bool HasDetailInfo = false;
    DateTime RecordingTime;  // when the details came
};

}  // namespace game
