// Whether the player may man the machine gun now, and until when.
#pragma once
#include <cstdint>

#include "core/objects/TDefaultObjContainer.h"
#include "events/GameEvent.h"

namespace game {
namespace proto {
struct INFO_BUILDING_DESC_NANOMODE;
}

struct MachineGunModeObj {
    explicit MachineGunModeObj(const ObjID& id) : MyObjID(id) {}
    void SetData(const proto::INFO_BUILDING_DESC_NANOMODE& record);

    const ObjID MyObjID;
    bool State = false;                       // the player may man the gun
    std::int64_t StartTime = 0, EndTime = 0;  // seconds since 1970
};

struct DATA_BASE_INFO_NANOMODE {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_NANOMODE;
    void SetCurr(const MachineGunModeObj* mode, bool removed) {
        if (!removed) Kind = static_cast<std::int64_t>(mode->MyObjID.KIND()), State = mode->State;
    }
    std::int64_t Kind = 0;
    bool State = false;
};

class MachineGunModeContainer final
    : public TBaseObjContainer<MachineGunModeContainer, MachineGunModeObj, DATA_BASE_INFO_NANOMODE> {
public:
    static ObjID ExportObjID(const proto::INFO_BUILDING_DESC_NANOMODE& record);

    using Base::GetData;
    Ptr<const MachineGunModeObj> GetData(std::int64_t kind) const;  // kind: level of the machine gun's building
};

}  // namespace game
