// How far the player has enhanced the stats of units. Each level grants buffs.
#pragma once
#include "core/objects/TDefaultObjContainer.h"
#include "events/GameEvent.h"

namespace game {
namespace proto {
struct INFO_UNIT_STAT;
}

struct UnitStatObj {
    explicit UnitStatObj(std::uint64_t id) : MyObjID(id) {}
    void SetData(const proto::INFO_UNIT_STAT& record);
    EnumCategory UnitCategory() const { return ObjID::GetCategory(UnitContentID); }

    const std::uint64_t MyObjID;
    std::uint64_t TargetContentID = 0;  // what the stat belongs to: an attack, or the unit itself
    std::uint64_t UnitContentID = 0;
    std::uint32_t StatKind = 0, EnhanceLv = 0;
};

struct DATA_BASE_INFO_UNIT_STAT {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_UNIT_STAT;
};

class UnitStatContainer final : public TContentContainer<UnitStatContainer, UnitStatObj, DATA_BASE_INFO_UNIT_STAT> {
public:
    static std::uint64_t ExportObjID(const proto::INFO_UNIT_STAT& record);
    std::uint32_t GetEnhanceLv(std::uint64_t statID) const;
    std::uint32_t GetTotalEnhanceLV(EnumCategory units) const;  // missiles of aircraft don't count

private:
    std::optional<DATA_BASE_INFO_UNIT_STAT> CreateDispatchEvent() override { return {}; }
    void OnPostWork(eObjContainerMethod method) override;
    void OnPostProcessData(eObjContainerProcess result, const std::uint64_t& id, const Ptr<UnitStatObj>& stat,
                           DATA_BASE_INFO_UNIT_STAT* event) override;
};

namespace Util {
int GetUnitStatEnhanceValue(std::uint64_t targetContentID, EnumBuffCategory stat);  // what the current level adds
}

}  // namespace game
