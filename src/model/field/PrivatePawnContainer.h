// Monsters that stand on the field map for the player alone.
#pragma once
#include "core/objects/TDefaultObjContainer.h"
#include "events/GameEvent.h"

namespace game {
namespace proto {
struct INFO_PRIVATE_PAWN;
}

struct PrivatePawn {
    explicit PrivatePawn(const ObjID& id) : MyObjID(id) {}
    void SetData(const proto::INFO_PRIVATE_PAWN& record);
    bool Expired() const { return State != EnumPrivatePawnState::Active; }

    const ObjID MyObjID;
    EnumPrivatePawnState State{};
    std::int32_t PosX = 0, PosY = 0;
    std::int32_t Volume = 0;  // how many cells it is wide
};

struct DATA_BASE_INFO_PRIVATE_PAWN {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_PRIVATE_PAWN;
};

class PrivatePawnContainer final
    : public TBaseObjContainer<PrivatePawnContainer, PrivatePawn, DATA_BASE_INFO_PRIVATE_PAWN> {
public:
    static ObjID ExportObjID(const proto::INFO_PRIVATE_PAWN& record);

private:
    bool ValidateID(const ObjID& id) const override { return id.Category() == EnumCategory::IsleExploreMonster; }
};

}  // namespace game
