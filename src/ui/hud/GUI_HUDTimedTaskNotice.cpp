/*
 * Draws a building's current work as an icon with a clock and gauge. A percentage in the parameter
 * makes the display fixed; without one, each loop reads the task from the user's task container
 * and closes the display once the task is gone.
 */
#include "ui/hud/GUI_HUDTimedTaskNotice.h"

#include "data/shown/LocalizedSprite.h"
#include "data/shown/TimeText.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/tasks/UserTimedTaskManager.h"
#include "ui/hud/ProductIcon.h"

namespace game {

void GUI_HUDTimedTaskNotice::OnBuilt() {
    using Me = GUI_HUDTimedTaskNotice;
    TakeParam(m_param);
    Draws(&Me::ShowAll);
    BindControlEvent(m_btnAction, &Me::OnClick);
}
void GUI_HUDTimedTaskNotice::ShowAll() {
    spr_portrait->spriteName = {};  // it may still be the previous building's
    Util::SpriteTo(spr_portrait, ProductIcon(m_param.iconCategory, m_param.iconKind));
    // Without a fixed percentage the first draw takes the same path as the loop, which may already
    // close the display.
    if (!m_param.fPercent) return OnLoop();
    // A percentage without a time shows the clock at zero. Fractions are cut off, so 59.9 is
    // passed on as 59.
    m_timer.ShowText(Util::TimeSpanSecToDigitalString(static_cast<std::int64_t>(m_param.fTime.value_or(0))),
                     *m_param.fPercent);
}
void GUI_HUDTimedTaskNotice::OnLoop() {
    if (m_param.fPercent) return;
    const auto task = User::UserTimedTaskManager().GetData(m_param.timedTaskID);
    task ? void(m_timer.Update(task->BeginTime, task->EndTime)) : Close();
}
void GUI_HUDTimedTaskNotice::OnClick() {
    LogTouch(OwnerObjID(), eWorldObjectOrder::InternalWorkAcceleration);
    GiveOrder(eWorldObjectOrder::InternalWorkAcceleration);
}

static const Named<GUI_HUDTimedTaskNotice> s_named;

}  // namespace game
