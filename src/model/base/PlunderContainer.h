// Heroes of other players that the player has captured. They work in the prison camp until they are released.
#pragma once
#include "core/objects/TDefaultObjContainer.h"
#include "events/GameEvent.h"

namespace game {
namespace proto {
struct INFO_AtkPlunder;
}

struct PlunderObj {
    explicit PlunderObj(const ObjID& id) : MyObjID(id) {}
    void SetData(const proto::INFO_AtkPlunder& record);
    bool Expired() const { return State == EnumAtkPlunderState::ForceDeleted; }
    bool CanCollect() const;  // a bail, or what the hero has earned by work

    const ObjID MyObjID;
    std::uint64_t OwnerID = 0;
    std::uint32_t OwnerLV = 0;
    ObjID HeroID;
    EnumAtkPlunderState State{};  // Usual: the hero is held
    std::uint32_t GradeLV = 0, GradePiece = 0, LV = 0;
    std::string Name, GuildNickName;
    std::int64_t NextLaborTime = 0;  // game time, milliseconds
    std::int64_t StartTime = 0, CompleteTime = 0;
    std::vector<ObjID> Rewords;
};

struct DATA_BASE_INFO_PLUNDER {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_PLUNDER;
};

class PlunderContainer final : public TBaseObjContainer<PlunderContainer, PlunderObj, DATA_BASE_INFO_PLUNDER> {
public:
    static ObjID ExportObjID(const proto::INFO_AtkPlunder& record);
    int GetPlunderCount() const;  // heroes that are held
    bool HasPlunder() const { return GetPlunderCount() > 0; }

    // Using a shield frees the captured heroes. Asks the player whether to use it, or to go to the prison camp first.
    static void ShowPlunderMessageBox(std::int64_t shieldItemKind);
};

}  // namespace game
