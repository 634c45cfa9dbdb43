// The targets that the player can shoot at as a sniper, in groups.
#pragma once
#include <cstdint>
#include <vector>

#include "core/objects/TDefaultObjContainer.h"
#include "events/GameEvent.h"

namespace game {
namespace proto {
struct INFO_SNIPERMODE;
}

struct SniperModeObj {
    explicit SniperModeObj(const ObjID& id) : MyObjID(id) {}
    void SetData(const proto::INFO_SNIPERMODE& record);

    const ObjID MyObjID;
    struct Target {
        ObjID unit;               // category: row of its ways, KIND: the enemy, Value1: hit points, Value2: which way
        std::int64_t userID = 0;  // the player whose target it is; 0: nobody's
    };
    std::vector<Target> Targets;
};

struct DATA_BASE_INFO_SNIPERMODE {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_SNIPERMODE;
    std::int64_t ComboCnt = 0;  // hits in a row
};

class SniperModeContainer final
    : public TBaseObjContainer<SniperModeContainer, SniperModeObj, DATA_BASE_INFO_SNIPERMODE> {
public:
    static ObjID ExportObjID(const proto::INFO_SNIPERMODE& record);

    using Base::GetData;
    Ptr<const SniperModeObj> GetData(std::int64_t group) const;
    std::vector<SniperModeObj::Target> GetAllTargets() const;

    std::int64_t ComboCount = 0;

private:
    std::optional<DATA_BASE_INFO_SNIPERMODE> CreateDispatchEvent() override { return {}; }
};

}  // namespace game
