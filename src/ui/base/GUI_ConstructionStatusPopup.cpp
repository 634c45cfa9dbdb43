/*
 * Shows one row for each of the two builders, with the building, the time left and the cost of
 * finishing now. ShowAll fetches the running upgrades into m_tasks when building or task data
 * change, and OnLoop recomputes times and prices from that list. Row i always belongs to
 * m_tasks[i], and the click handlers use the same index. As soon as there are fewer tasks than
 * rows, the popup closes.
 */
#include "ui/base/GUI_ConstructionStatusPopup.h"

#include "data/shown/Amount.h"
#include "data/shown/FontColor.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/TimeText.h"
#include "data/tables/COMMON_BUILDING_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/base/LabContainer.h"
#include "model/player/ItemUse.h"
#include "model/player/Prices.h"
#include "model/player/ResourcePointContainer.h"
#include "model/tasks/TaskSlots.h"
#include "model/tasks/UserTimedTaskManager.h"
#include "net/proto/GS_TIMEDTASK.h"
#include "requests/Base.h"
#include "ui/base/GUI_TimedTaskAccelerationPopup.h"

namespace game {

// Seconds that gold has to cover, once the free time is off.
static std::int64_t SecondsToPay(const UserTimedTaskObj& task) {
    // Milliseconds are rounded up to whole seconds, so a started second is still paid: 1 gives 1,
    // 1000 gives 1 and 1001 gives 2. Zero stays 0, which the callers take as free.
    return (UserTimedTaskManager::GetRemainedTime(&task, true) + 999) / 1000;
}
static bool CanPay(std::int64_t gold) {
    return User::ResourcePointContainer().IsEnough(EnumResourcePoint::Gold, gold);
}

void GUI_ConstructionStatusPopup::OnBuilt() {
    using Me = GUI_ConstructionStatusPopup;
    Draws(&Me::ShowAll, {ID::DATA_BASE_INFO_BUILDING, ID::DATA_BASE_INFO_USER_TIMEDTASK});
    for (int row = 0; row < kBuilders; ++row) {
        const UpgradeInfo& info = m_infoBuilding[static_cast<std::size_t>(row)];
        // The row number is bound to the handler, so both rows share the same two methods.
        BindControlEvent(info.btnAcceleration, &Me::OnClickAccelerate, row);
        BindControlEvent(info.btnComplete, &Me::OnClickComplete, row);
    }
}

void GUI_ConstructionStatusPopup::ShowAll() {
    m_tasks = Util::RunningUpgrades();
    if (m_tasks.size() < m_infoBuilding.size()) return Close();  // somebody is free again
    for (std::size_t i = 0; i < m_infoBuilding.size(); ++i) m_infoBuilding[i].ShowBuilding(*m_tasks[i]);
    // The text about the hired builder's end is hidden once the static buff is learned.
    Show(m_lblTime, !User::LabContainer().IsLearned(COMMON_CONST_INFO::CONSTRUCTION_STATIC_BUFF_KIND));
    // Fills in times and prices at once, so that new tasks don't show the old ones until the next
    // loop.
    OnLoop();
}
void GUI_ConstructionStatusPopup::OnLoop() {
    // ShowAll may have stored a shorter list before closing; without this check m_tasks[i] would
    // run past its end.
    if (m_tasks.size() < m_infoBuilding.size()) return;
    for (std::size_t i = 0; i < m_infoBuilding.size(); ++i) m_infoBuilding[i].ShowTime(*m_tasks[i]);
    const auto hired = Util::GetTimedTaskBuff(EnumItemBuffGroup::ConstructSlot);
    if (!hired) return;
    m_lblTime->text =
        Util::TextFormat("COMMON_UI_POPUP_BUILD_SLOT_DESC_02", Util::GameTimeSpanToDigitalString(hired->EndTime));
}

void GUI_ConstructionStatusPopup::UpgradeInfo::ShowBuilding(const UserTimedTaskObj& task) const {
    const auto building = User::BuildingContainer().GetData(task.TargetObjID);
    // A building that can't be found leaves the level blank, and a kind without a table row leaves
    // title and picture empty.
    lblLevel->text = building ? std::to_string(building->BuildingLevel) : "";
    const auto* const row = COMMON_BUILDING_INFO::Instance().GetDEFAULT(task.TargetKind());
    lblTitle->text = row ? Util::TextFormat("COMMON_UI_POPUP_BUILD_SLOT_DESC_01", Util::Text(row->Name)) : "";
    Util::SpriteTo(sprImage, row ? row->PortraitRoundKey : std::string_view());
}
void GUI_ConstructionStatusPopup::UpgradeInfo::ShowTime(const UserTimedTaskObj& task) const {
    // Clamped at 0, so a task past its end doesn't push the bar beyond full.
    const std::int64_t left = std::max<std::int64_t>(UserTimedTaskManager::GetRemainedTime(&task), 0);
    const std::int64_t toPay = SecondsToPay(task), gold = Util::TimeToGold(toPay);
    const std::int64_t whole = task.Duration();
    // With 150000 left of 600000 the bar stands at 0.75. A duration below 1 counts as done, which
    // also avoids dividing by zero.
    prgProgress->value = whole < 1 ? 1 : 1 - static_cast<float>(left) / static_cast<float>(whole);
    lblTime->text = left > 0 ? Util::TimeSpanToDigitalString(left) : "";
    lblAcceleration->text = Util::Text(toPay > 0 ? "COMMON_ACCELERATOR_1_NAME" : "COMMON_UI_FREE");
    // Needs a price above 0 as well as enough gold: when finishing costs nothing, the acceleration
    // button does it for free.
    SetUsable(btnComplete, gold > 0 && CanPay(gold));
    lblCompleteCost->text =
        gold < 1 ? Util::Text("COMMON_UI_FREE_TIME") : Util::MakeAmountString(gold, {.fullset = true});
    Util::LabelColorTo(lblCompleteCost, CanPay(gold) ? FONT_COLOR::WHITE_1 : FONT_COLOR::RED_1);
}

void GUI_ConstructionStatusPopup::OnClickAccelerate(int row) {
    const UserTimedTaskObj& task = *m_tasks[static_cast<std::size_t>(row)];
    // The time is computed anew at the click, since the free phase may have begun after the last
    // draw. While seconds remain to be paid, the acceleration popup opens; otherwise the finish
    // request goes out directly.
    if (SecondsToPay(task) > 0) return void(GUI_TimedTaskAccelerationPopup::DoOpenByCondition(task.MyObjID));
    AskOnce<proto::GS_TIMEDTASK_FINISH_ACK>(SendHandle::SendGS_TIMEDTASK_FINISH_REQ, task.MyObjID);
}
void GUI_ConstructionStatusPopup::OnClickComplete(int row) {
    const UserTimedTaskObj& task = *m_tasks[static_cast<std::size_t>(row)];
    // Checks the gold again, as it may have been spent since the button was last drawn.
    if (!CanPay(Util::TimeToGold(SecondsToPay(task)))) return;
    SendHandle::SendGS_TIMEDTASK_FINISH_REQ(task.MyObjID);
    Close();
}

static const Named<GUI_ConstructionStatusPopup> s_named;

}  // namespace game
