/*
 * Offers a button that asks the server to finish a timed task. The click only sends the request;
 * the icon closes later, when a timed task event arrives and the user's container no longer holds
 * the task.
 */
#include "ui/hud/GUI_HUDVIPAssignIcon.h"

#include "engine/Named.h"
#include "model/User.h"
#include "model/tasks/UserTimedTaskManager.h"
#include "net/proto/GS_TIMEDTASK.h"
#include "requests/Base.h"

namespace game {

void GUI_HUDVIPAssignIcon::OnBuilt() {
    using Me = GUI_HUDVIPAssignIcon;
    TakeParam(m_param);
    BindControlEvent(m_btnAction, &Me::OnClick);
    RefreshOn({ID::DATA_BASE_INFO_USER_TIMEDTASK}, &Me::CloseWhenDone);
}
void GUI_HUDVIPAssignIcon::OnClick() {
    // The task may be gone before the icon has closed.
    if (!User::UserTimedTaskManager().Contains(m_param.timedTaskID)) return;
    AskOnce<proto::GS_TIMEDTASK_FINISH_ACK>(SendHandle::SendGS_TIMEDTASK_FINISH_REQ, m_param.timedTaskID);
}
void GUI_HUDVIPAssignIcon::CloseWhenDone() {
    if (!User::UserTimedTaskManager().Contains(m_param.timedTaskID)) Close();
}

static const Named<GUI_HUDVIPAssignIcon> s_named;

}  // namespace game
