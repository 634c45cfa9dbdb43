/*
 * Turns the server's record of one march member into a model: plain fields for the sender, plus
 * the march itself and its squads.
 */
#include "model/field/FieldTaskDetailData.h"

#include "net/messages/Take.h"
#include "net/proto/INFO_FIELD.h"

namespace game {

FieldTaskDetailData::FieldTaskDetailData(const proto::INFO_FIELD_TASK_DETAIL& member)
    : FieldTask(OrEmpty(member.FieldTaskInfo()).GameObjID()) {
    Take(UserID, member.UserID());
    Take(Name, member.Name());
    Take(Level, member.Level());
    Take(Rank, member.CommanderRank());
    Take(ImageID, member.ImageID());
    Take(BattlePower, member.BattlePower());
    Take(Capacity, member.Capacity());
    Take(RallyCombatOrder, member.RallyCombatOrder());
    // Without march info, FieldTask keeps its defaults and Squads stays empty.
    const auto* const march = member.FieldTaskInfo();
    if (!march) return;
    FieldTask.SetData(*march);
    Squads = SquadDatas(march->AttackerSquads());
}

}  // namespace game
