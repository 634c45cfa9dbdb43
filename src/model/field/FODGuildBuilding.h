// A guild's building on the field map. Some are run by the server and belong to no player.
#pragma once
#include "model/field/FieldObjectData.h"

namespace game {

struct FODGuildBuilding final : FieldObjectData {
    explicit FODGuildBuilding(const ObjID& id);
    void SetData(const proto::INFO_SIMPLE_GAMEOBJECT& record) override;
    void SetData(const proto::INFO_GAMEOBJECT& record) override;

    EnumGuildBuildingStatus Status{};
    bool IsAI = false;
    std::int64_t GuildMark = 0;
    std::int32_t SymbolColor = 0;
    std::uint64_t DeployedPriority = 0;  // where areas overlap, the building with the smaller number has the land
    bool AreaFunctionOpen = true;
    std::int64_t HP = 0, HPMAX = 0;
    std::int32_t FieldResourceAmount = 0, FieldResourceCollected = 0;
};

}  // namespace game
