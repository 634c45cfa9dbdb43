// A place on the field map in a window's list, with what stands there.
#pragma once
#include <cstdint>
#include <string>

#include "core/Enums.h"
#include "core/ObjID.h"

namespace game {
namespace proto {
struct INFO_FIELD_POINT_DATA;
}

struct FieldPoint {
    void SetData(const proto::INFO_FIELD_POINT_DATA& record);

    ObjID GameObjID;
    std::int32_t PosX = 0, PosY = 0;
    std::int32_t Level = 0;
    std::uint64_t ImageID = 0;
    std::string Name, GuildNick, GuildName;
    EnumResourcePoint ResourceType = EnumResourcePoint::MAX;
    std::int32_t Kind = 0;
    std::int32_t CommanderRank = 0;
};

}  // namespace game
