#include "model/base/PlunderContainer.h"

#include "core/objects/TDefaultObjContainer.inl"
#include "core/time/GameTimer.h"
#include "net/messages/Take.h"
#include "net/proto/INFO_AtkPlunder.h"

namespace game {
template class TDefaultObjContainer<PlunderContainer, ObjID, PlunderObj, DATA_BASE_INFO_PLUNDER>;

void PlunderObj::SetData(const proto::INFO_AtkPlunder& record) {
    Take(OwnerID, record.OwnerID());
    Take(OwnerLV, record.OwnerLV());
    Take(HeroID, record.GameObjID());
    State = static_cast<EnumAtkPlunderState>(record.State());
    Take(GradeLV, record.Grade());
    Take(GradePiece, record.GradePiece());
    Take(LV, record.LV());
    Take(Name, record.Name());
    Take(GuildNickName, record.NickName());
    Take(NextLaborTime, record.NextLaborTime());
    Take(StartTime, record.StartTime());
    Take(CompleteTime, record.CompleteTime());
    Take(Rewords, record.Rewards());
}
bool PlunderObj::CanCollect() const {
    return State == EnumAtkPlunderState::Bail || NextLaborTime <= 0 || NextLaborTime <= GameTimer::Now().count();
}

ObjID PlunderContainer::ExportObjID(const proto::INFO_AtkPlunder& record) {
    return record.PlunderID();
}
int PlunderContainer::GetPlunderCount() const {
    const auto held = [](const PlunderObj& plunder) { return plunder.State == EnumAtkPlunderState::Usual; };
    return static_cast<int>(FindAll(held).size());
}

}  // namespace game
