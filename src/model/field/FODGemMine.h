// A gem mine on the field map, which fills for the guild that holds it. World wars have mines of their own.
#pragma once
#include "model/field/FieldObjectData.h"
#include "model/field/GemMineStock.h"

namespace game {

struct FODGemMine final : FieldObjectData, GemMineStock {
    explicit FODGemMine(const ObjID& id);
    void SetData(const proto::INFO_SIMPLE_GAMEOBJECT& record) override;
    void SetData(const proto::INFO_GAMEOBJECT& record) override;

    std::int64_t GetHeadUpDisplayRate() const;  // how full the mine must be to show its icon, in 1/10000
    bool CheckShowHarvestIcon() const;

    std::int32_t PositionKIND = 0;
};

}  // namespace game
