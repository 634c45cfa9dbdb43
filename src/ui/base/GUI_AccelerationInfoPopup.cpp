#include "ui/base/GUI_AccelerationInfoPopup.h"

#include "data/local/LocalData.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/TimeText.h"
#include "engine/Named.h"
#include "ui/messages/ToastMessage.h"

namespace game {

void GUI_AccelerationInfoPopup::OnBuilt() {
    using Me = GUI_AccelerationInfoPopup;
    TakeParam(m_param, &Me::Begin);
    Draws(&Me::ShowAll);
    BindControlEvent(m_btnUse, &Me::OnClickUse);
    BindControlToOnPlaySfx(m_tgCheck, kClickSound);
}

void GUI_AccelerationInfoPopup::Begin() {
    m_tgCheck->value.set(false);
}
void GUI_AccelerationInfoPopup::ShowAll() {
    std::vector<ItemData> rows;
    for (const ObjID& item : m_param.plan.Items()) rows.push_back({item});
    m_sheetItem->SetItems<Block>(std::move(rows));
    m_sheetItem->SetViewPositionToItemAt(0);
    m_lblTime->text = Util::TextFormat("COMMON_UI_BUTTON_WORK_BUNDLE_SPEED_UP_04",
                                       Util::TimeSpanSecToDigitalString(m_param.plan.Seconds()));
}

void GUI_AccelerationInfoPopup::OnClickUse() {
    if (m_param.onUse) m_param.onUse();
    if (*m_tgCheck->value) {
        LocalData::NotUse_AccelerationList = true;
        ToastMessage::Show(Util::Text("COMMON_UI_TOAST_RECHECK"));
    }
    Close();
}

static const Named<GUI_AccelerationInfoPopup> s_named;

}  // namespace game
