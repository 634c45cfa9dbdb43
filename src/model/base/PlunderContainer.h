// Heroes of others that the player has captured. They work in his camp until he lets them go.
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
    bool CanCollect() const;  // a bail or what he has worked for

    const ObjID MyObjID;
    std::uint64_t OwnerID = 0;
    std::uint32_t OwnerLV = 0;
    ObjID HeroID;
    EnumAtkPlunderState State{};  // Usual: held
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
    int GetPlunderCount() const;  // those held
    bool HasPlunder() const { return GetPlunderCount() > 0; }

    // A shield would free them: lets the player choose whether to let them go first.
    static void ShowPlunderMessageBox(std::int64_t shieldItemKind);
};

}  // namespace game
