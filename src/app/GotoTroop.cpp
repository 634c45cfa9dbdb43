
#include <cmath>

#include "core/FieldMove.h"
#include "model/User.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "model/field/FieldTaskContainer.h"
#include "model/guild/GuildBuildingContainer.h"
#include "model/guild/MyGuild.h"
#include "model/troops/SquadContainer.h"

namespace game {

static FieldCell CellAt(engine::Vec3 place) {
    return {static_cast<int>(std::floor(place.x)), static_cast<int>(std::floor(place.z))};
}

void Util::GotoSquad(const ObjID& squad, FieldZoom zoom) {
    const auto known = User::SquadContainer().GetData(squad);
    if (!known || known->HostID.IsEmpty()) return;
    const auto building = MyGuild::GuildBuildingContainer().GetData(known->HostID);  // known even out of sight
    const auto host = Field::FieldObjectContainer().GetData(known->HostID);
    if (!building && !host) return GotoFieldMap();  // at home, the bases of allies aren't known
    const FieldCell cell = building ? FieldCell{building->PosX, building->PosY} : host->Cell();
    ShowOnField({.cell = cell, .target = known->HostID, .click = true, .zoom = zoom});
}

void Util::GotoFieldTask(const ObjID& id, FieldZoom zoom) {
    const auto& marches = Field::FieldTaskContainer();
    auto march = marches.GetData(id);
    if (!march) return;
    if (march->IsMovingState()) {
        const auto leader =
            march->IsGotoRallyAttackTarget() ? marches.GetData(march->RallyInfo.LeaderFieldTaskID) : nullptr;
        if (leader) march = leader;
        return ShowOnField(
            {.cell = CellAt(march->CalcProgressPos()), .target = march->MyObjID, .click = true, .zoom = zoom});
    }
    const bool waitsForOthers = march->IsRallyWait() && march->IsRallyLeader();
    const bool isThere = march->IsCityWait() || (march->IsArrivedAtTarget() && !waitsForOthers);
    ShowOnField({.cell = CellAt(isThere ? march->GetTargetPos() : march->GetStartPos()),
                 .target = isThere ? march->DefenderID : march->AttackerID,
                 .click = true,
                 .zoom = zoom});
}

}  // namespace game
