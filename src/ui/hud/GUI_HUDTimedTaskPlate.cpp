/*
 * Shows progress from one of three sources, tried in this order: a fixed percentage, a begin and
 * end time in the parameter, or a live task of the user. ShowClock picks the source and closes the
 * plate when none applies. CountItems caches the seconds that items can save, and ShowAcceleration
 * compares them with the time left, twice a second.
 */
#include "ui/hud/GUI_HUDTimedTaskPlate.h"

#include "core/text/Format.h"
#include "data/shown/TimeText.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/tasks/UserTimedTaskManager.h"
#include "ui/base/GUI_TimedTaskAccelerationPopup.h"
#include "ui/system/WorldGUIManager.h"

namespace game {

void GUI_HUDTimedTaskPlate::OnBuilt() {
    using Me = GUI_HUDTimedTaskPlate;
    TakeParam(m_param);
    Draws(&Me::ShowAll);
    BindControlEvent(btn_Acceleration, &Me::OnClickAcceleration);
    ReceiveGameEvent(ID::UPDATE_UI_ACCELERATION_BY_INVEN, &Me::CountItems);
    Every(500ms, &Me::ShowAcceleration);
}

void GUI_HUDTimedTaskPlate::ShowAll() {
    const bool isOutpost = m_param.EndTime != 0, isCount = m_param.fPercent && !m_param.fTime;
    go_DefaultRoot->localPosition = {0, isOutpost ? -50 : isCount ? -20 : 0, 0};
    // This must come before ShowAcceleration, which compares the time left with the seconds
    // counted here.
    CountItems();
    ShowClock();
    ShowAcceleration();
}
void GUI_HUDTimedTaskPlate::OnLoop() {
    if (!m_param.fPercent) ShowClock();
}

void GUI_HUDTimedTaskPlate::ShowClock() {
    const auto task = User::UserTimedTaskManager().GetData(m_param.timedTaskID);
    const bool isHero = task && task->TargetCategory() == EnumCategory::Hero;
    Show(go_HeroRoot, isHero);
    Show(go_DefaultRoot, !isHero);
    if (m_param.fPercent) {
        const float part = *m_param.fPercent;
        // A part of 0.375 without a time is written as 37.5%, while the gauge takes the fraction
        // itself.
        m_default.ShowText(m_param.fTime ? Util::TimeSpanSecToDigitalString(static_cast<std::int64_t>(*m_param.fTime))
                                         : *Format("{0:f1}%", part * 100),
                           part);
    } else if (m_param.EndTime != 0) {
        // These times come with the parameter, so the plate stays open even when the user has no
        // task with this id.
        m_default.Update(m_param.BeginTime, m_param.EndTime);
    } else if (isHero || (task && task->TargetCategory() == EnumCategory::Building)) {
        (isHero ? m_hero : m_default).Update(task->BeginTime, task->EndTime);
    } else {
        // The task is gone, or it belongs to neither a hero nor a building.
        Close();
    }
}

void GUI_HUDTimedTaskPlate::CountItems() {
    m_itemSeconds =
        m_param.timedTaskID ? UserTimedTaskManager::GetAccelTime_FromUserItem(EnumAcceleration::Upgrade) : 0;
}
void GUI_HUDTimedTaskPlate::ShowAcceleration() {
    const auto task = User::UserTimedTaskManager().GetData(m_param.timedTaskID);
    const bool isBuilding = !m_param.fPercent && task && task->TargetCategory() == EnumCategory::Building;
    // Integer division drops the part of a second: 999 left becomes 0, and the offer disappears.
    const std::int64_t left = isBuilding ? UserTimedTaskManager::GetRemainedTime(task.get(), true) / 1000 : 0;
    const bool offered = left > 0 && !GUIScene::WorldGUIManager()->MenuShown();
    Show(go_Acceleration, offered);
    // With 300 seconds left the effect needs items worth at least 300 seconds; 299 are not enough.
    Show(go_AccelerationEffect, offered && left <= m_itemSeconds);
}
void GUI_HUDTimedTaskPlate::OnClickAcceleration() {
    if (m_param.timedTaskID > 0) GUI_TimedTaskAccelerationPopup::DoOpenByCondition(m_param.timedTaskID);
}

static const Named<GUI_HUDTimedTaskPlate> s_named;

}  // namespace game
