/*
 * Shows one running research of the laboratory with its countdown, and keeps the two buttons in
 * step with the time left. The task itself is not kept: the methods that need it look it up by the
 * research's kind through Task, and do nothing once it is gone. ShowAll draws what changes with
 * the laboratory's data and ends in Tick, which redraws time, price and buttons twice a second.
 * The click handlers look the task up again, then send its finish request or open the popup for
 * spending accelerators.
 */
#include "ui/base/GUI_TacticsLaboratoryReserchPopup.h"

#include <algorithm>

#include "data/shown/Amount.h"
#include "data/shown/FontColor.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/TimeText.h"
#include "data/tables/COMMON_LAB_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/base/LabContainer.h"
#include "model/buffs/BuffContents.h"
#include "model/player/Prices.h"
#include "model/player/Requirements.h"
#include "model/player/ResourcePointContainer.h"
#include "model/tasks/UserTimedTaskManager.h"
#include "net/proto/GS_TIMEDTASK.h"
#include "requests/Base.h"
#include "ui/base/GUI_TacticsLabTechTreeWindow.h"
#include "ui/base/GUI_TimedTaskAccelerationPopup.h"
#include "ui/base/NextUpgrade.h"
#include "ui/messages/MessageBox.h"

namespace game {

using Me = GUI_TacticsLaboratoryReserchPopup;
using Tree = GUI_TacticsLabTechTreeWindow;

void Me::OnBuilt() {
    TakeParam(m_param);
    Draws(&Me::ShowAll, {ID::DATA_BASE_INFO_LAB, ID::DATA_BASE_INFO_RESOURCEPOINT});
    Every(500ms, &Me::Tick);
    BindControlEvent(_Button_Left, &Me::OnClickNow);
    BindControlEvent(_Button_Right, &Me::OnClickSooner);
    ReceiveGameEvent(&Me::OnTask);
}
Ptr<const UserTimedTaskObj> Me::Task() const {
    return Util::ResearchOf(m_param.kind);
}
// Once a task is removed, the lookup by kind can't be relied on, so its id is compared with the
// one that ShowAll kept in m_task. Removal of that task closes the popup; other changes to
// learning tasks redraw it.
void Me::OnTask(const DATA_BASE_INFO_USER_TIMEDTASK& changed) {
    if (!UserTimedTaskManager::IsAccelerationOfLearn(changed.accel)) return;
    changed.taskRemoved&& m_task != 0 && changed.timedTaskID == m_task ? Close() : ShowAll();
}

void Me::ShowAll() {
    const LabTechs techs;
    const std::int64_t level = techs.LevelOf(m_param.kind).value_or(0), highest = techs.HighestOf(m_param.kind);
    const auto task = Task();
    m_task = task ? task->MyObjID : 0;
    _Label_Title->text = m_param.title;
    card.Show(techs, m_param.kind);
    _Label_TechBeforeValue->text = TechEffect(techs, m_param.kind, level);
    // At the last level both texts show the same effect: at level 10 of 10, min(11, 10) is 10.
    _Label_TechAfterValue->text = TechEffect(techs, m_param.kind, std::min(level + 1, highest));
    Tick();
}

// Checks the row of the next level, or of the current one if there is no higher row. Both
// requirement lists have to pass, and without any row the answer is no.
bool Me::CanGoOn() const {
    const int level = User::LabContainer().GetLevel(static_cast<std::int32_t>(m_param.kind));
    const auto& table = COMMON_LAB_INFO::Instance();
    const LabRow* const next = table.GetTABLE(m_param.kind, level + 1);
    const LabRow* const row = next ? next : table.GetTABLE(m_param.kind, level);
    return row && Util::VerifyRequirements(row->Requirements) && Util::VerifyRequirementsOR(row->RequirementsOR);
}
// Buffs make some of the remaining seconds free.
std::int64_t Me::Price(const UserTimedTaskObj& task) const {
    const std::int64_t left = Util::GetRemainTimeSec(task.EndTime);
    const auto effect = BuffContents::EffectID(EnumBuffCategory::TimeBonus, EnumCategory::Lab);
    // A buffed time below zero counts as 0, so the price can't come from negative seconds.
    return Util::TimeToGold(std::max<std::int64_t>(BuffContents::Building.GetBuffedTime(effect, left), 0));
}
void Me::Tick() {
    const auto task = Task();
    if (!task) return;
    timer.Update(task->BeginTime, task->EndTime);
    _Label_RightBtnTime->text =
        Util::TimeSpanSecToDigitalString(Util::GetRemainTimeSec(task->EndTime), {.absolutely = true});
    const std::int64_t price = Price(*task);
    const bool isFree = price < 1, canGoOn = CanGoOn(),
               hasGold = User::ResourcePointContainer().IsEnough(EnumResourcePoint::Gold, price);
    SetUsable(_Button_Right, canGoOn);
    SetUsable(_Button_Left, !isFree);
    _Label_LeftBtnValue->text =
        isFree ? Util::Text("COMMON_UI_TEXT_ACCELERATOR_FREE") : Util::MakeAmountString(price, {.fullset = true});
    // Gray goes before red: missing gold is shown only while there is a price and the requirements
    // are met.
    Util::LabelColorTo(_Label_LeftBtnValue, isFree || !canGoOn ? FONT_COLOR::GRAY_1
                                            : hasGold          ? FONT_COLOR::WHITE_1
                                                               : FONT_COLOR::RED_1);
    _go_FreeLabel->setActive(isFree);
    _go_AccelLabel->setActive(!isFree);
}

void Me::OnClickNow() {
    const auto task = Task();
    if (!task) return;
    // The price is worked out anew, since time has passed since the last Tick. Too little gold
    // leads to the shop instead, and nothing is sent.
    if (!User::ResourcePointContainer().IsEnough(EnumResourcePoint::Gold, Price(*task))) {
        return MessageBox::ShowGotoResourceRequirement<Tree>(
            EnumResourcePoint::Gold, Tree::PARAM{.targetLabKind = static_cast<std::int32_t>(m_param.kind)});
    }
    SendHandle::SendGS_TIMEDTASK_FINISH_REQ(task->MyObjID);
    Close();
}
void Me::OnClickSooner() {
    const auto task = Task();
    if (!task) return;
    // The remaining time is in milliseconds. While any is left, the player chooses what to spend
    // on it; with none left, the finish request is enough.
    if (UserTimedTaskManager::GetRemainedTime(task.get(), true) >= 1) {
        GUI_TimedTaskAccelerationPopup::DoOpenByCondition(task->MyObjID);
        return;
    }
    SendHandle::SendGS_TIMEDTASK_FINISH_REQ(task->MyObjID);
    Close();
}

static const Named<Me> s_named;

}  // namespace game
