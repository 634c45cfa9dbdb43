/*
 * Keeps the records of captured heroes and handles the question that comes up when a shield would
 * free them. Records are filled by SetData, and their State decides whether a hero counts as held,
 * can be collected from or has expired. The message box works apart from the stored records: its
 * answer either sends the shield request or leads to the prison camp.
 */
#include "model/base/PlunderContainer.h"

#include "core/FieldMove.h"
#include "core/Windows.h"
#include "core/objects/TDefaultObjContainer.inl"
#include "core/time/GameTimer.h"
#include "data/shown/LocalizedText.h"
#include "model/base/BuildingContainer.h"
#include "net/Error.h"
#include "net/NetErrorHelper.h"
#include "net/messages/Take.h"
#include "net/proto/INFO_AtkPlunder.h"
#include "requests/Player.h"
#include "ui/messages/MessageBox.h"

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
    // A bail can be collected at once, whatever the labor time. Otherwise the time must have come,
    // and 0 or less counts as due.
    return State == EnumAtkPlunderState::Bail || NextLaborTime <= 0 || NextLaborTime <= GameTimer::Now().count();
}

ObjID PlunderContainer::ExportObjID(const proto::INFO_AtkPlunder& record) {
    return record.PlunderID();
}
int PlunderContainer::GetPlunderCount() const {
    // Records in other states, such as Bail, can still be in the container, so its size would not
    // do as the count.
    const auto held = [](const PlunderObj& plunder) { return plunder.State == EnumAtkPlunderState::Usual; };
    return static_cast<int>(FindAll(held).size());
}

void PlunderContainer::ShowPlunderMessageBox(std::int64_t shieldItemKind) {
    // The item kind is captured by value because the answer may arrive after this function has
    // returned.
    const auto onAnswer = [shieldItemKind](const MessageBox::Feedback& answer) {
        if (answer.result == 1) {
            // The request is sent only on this answer; the way to the prison camp leaves the
            // shield unused.
            SendHandle::SendGS_USE_SHIELD_AFTER_PAROLE_REQ(shieldItemKind);
        } else if (answer.result == 2 && !answer.touchSpace) {
            Windows::CloseAll();
            // The prison window is opened from the callback, after CloseAll, so that it isn't
            // closed along with the others.
            Util::ShowAtHome(BuildingContainer::IDOf(eBuildingKind::POWCAMP), {.showHUD = false},
                             [] { Windows::Open("GUI_PrisonCampWindow"); });
        }
    };
    MessageBox::Show(Util::Text("UI_COMMON_NOTICE"),
                     NetErrorHelper::GetErrorMsg(proto::Error::E_ITEM_CANNOT_USE_SHIELD_PLUNDER), onAnswer,
                     {Util::Text("COMMON_UI_BUTTON_ITEM_USE"), Util::Text("BASE_UI_POWCAMP_DETAIL_DESC_03")});
}

}  // namespace game
