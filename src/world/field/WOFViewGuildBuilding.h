// A guild's building on the field map, of any kind: its construction, its land, and the effects of some kinds.
#pragma once
#include "engine/Routine.h"
#include "model/field/FODGuildBuilding.h"
#include "world/field/WOFViewResource.h"

namespace game {

class WOFViewGuildBuilding final : public WOViewField {
public:
    Link<SceneObject> trFXRootBuild{"trFXRootBuild"}, trFXRootHarvest{"trFXRootHarvest"};  // none: in the middle

    // Which of the 16 wall models fits the neighbouring walls of the same guild.
    static int WallModelOf(const FieldObjectData& wall);
    static bool IsWall(const ObjID& id);

    void Refresh() override;
    void OnGameEvent(std::string_view eventID, const EventParam& param) override;
    double Leave() override;
    bool OnVerifyOrder(eWorldObjectOrder order) override;
    bool IsOrderDimmed(eWorldObjectOrder order) const override;
    std::string GetSelectDescription() const override;
    void OnClick() override;
    void PlaySummonEffect();  // for raid devices

protected:
    int MenuType() const override;
    std::span<const eWorldObjectOrder> Orders() const override;
    void ShowPlates(WorldPlates& plates, bool isOnScreen) override;
    void ShowArea() const override;

private:
    const FODGuildBuilding& Building() const { return static_cast<const FODGuildBuilding&>(Record()); }
    EnumGuildBuildingKind Kind() const { return static_cast<EnumGuildBuildingKind>(OID().KIND()); }
    bool IsOurs() const;
    void Open();
    Routine Fire(ObjID march);

    std::optional<EnumGuildBuildingStatus> m_status;  // as it was shown last
    int m_level = 0;
    RoutineHandle m_firing;
    KeptEffect m_summon;
    GatheringEffect m_gathering;
};

}  // namespace game
