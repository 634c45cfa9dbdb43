/*
 * Holds the player's timed tasks, ends them when their time is up and carries out their results on
 * the player's other data. SetData fills a task from a record, and the timer calls EndTimedOut,
 * which marks late tasks as over through Modify. OnPostProcessData then deals with a single task,
 * applying its result by Finish if it was removed, and OnPostWork shows text and plays sounds for
 * the removed ones. While m_reloading or m_canceling is set, removed tasks have no result, text or
 * sound.
 */
#include "model/tasks/UserTimedTaskManager.h"

#include <algorithm>
#include <numeric>

#include "core/content/Defines.h"
#include "core/objects/TDefaultObjContainer.inl"
#include "core/text/Json.h"
#include "core/text/Text.h"
#include "core/time/GameTimer.h"
#include "core/time/IntervalTimer.h"
#include "core/time/TimeCheck.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_BUILDING_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "data/tables/COMMON_LAB_INFO.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/base/LabContainer.h"
#include "model/buffs/BuffContents.h"
#include "model/events/GameAlarms.h"
#include "model/events/MissionScheduleContainer.h"
#include "model/field/DummyFieldTask.h"
#include "model/items/InventoryContainer.h"
#include "net/RuntimeData.h"
#include "net/messages/Take.h"
#include "net/proto/INFO_TIMEDTASK.h"
#include "platform/reports/CorvaneTrackerManager.h"
#include "ui/messages/ToastMessage.h"
#include "world/sound/SoundManager.h"

namespace game {
// Makes the compiler build the container's bodies from the .inl file for this type.
template class TDefaultObjContainer<UserTimedTaskManager, std::int64_t, UserTimedTaskObj,
                                    DATA_BASE_INFO_USER_TIMEDTASK>;

// Milliseconds by which a task ends later here than on the server, so that the server is done with it.
static constexpr std::int64_t kGrace = 500;

// "(5;10);(6;20)" means ten of unit 5 and twenty of unit 6.
static std::vector<std::pair<std::uint64_t, std::int32_t>> ReadUnits(std::string_view text) {
    std::vector<std::pair<std::uint64_t, std::int32_t>> units;
    // For the example above the pieces are "5;10);" and "6;20)", and the cut at ')' drops the
    // separator as well. Nothing stands before the first '(', and an empty piece is skipped.
    for (const std::string_view opened : Split(text, '(')) {
        const std::string_view unit = opened.substr(0, opened.find(')'));
        if (unit.empty()) continue;
        const auto numbers = Split(unit, ';');
        const std::string_view count = numbers.size() > 1 ? numbers[1] : std::string_view();
        // A number that is missing or can't be read becomes 0, and the entry stays in the list.
        units.emplace_back(ParseNumber<std::uint64_t>(numbers[0]).value_or(0),
                           ParseNumber<std::int32_t>(count).value_or(0));
    }
    return units;
}

void UserTimedTaskObj::SetData(const proto::INFO_TIMEDTASK& record) {
    Take(IsOver, record.RemoveFlag());
    Take(TargetObjID, record.GameObjID());
    Take(OwnerID, record.OwnerID());
    // Begin and end shift together: a record from 1000 to 61000 becomes 1500 to 61500, still one
    // minute long.
    BeginTime = record.BeginTime() + kGrace;
    EndTime = record.EndTime() + kGrace;
    Take(Acceleration, record.Acceleration());
    Take(SubType, record.SubType());
    Take(AccelAmount, record.AccelAmount());
    Take(HelpAccelAmount, record.HelpAccelAmount());

    // Only the fields that suit the target and kind are filled below. Without this reset, a task
    // that is filled again could keep values from its former kind.
    WorkingKind = WorkingLevel = WorkingSubLevel = WorkingCount = 0;
    const bool ofBuilding = TargetCategory() == EnumCategory::Building;
    const bool ofHero = TargetCategory() == EnumCategory::Hero;
    const bool upgrades = Acceleration == EnumAcceleration::Upgrade;
    // The same word covers different kinds: for a building all the research kinds, for a hero only
    // SkillUpgrade.
    const bool learns = ofBuilding ? AccelerationOfLearn() : Acceleration == EnumAcceleration::SkillUpgrade;
    const bool produces = ofBuilding && AccelerationOfProduct();
    // Tasks of other targets, such as the user himself, keep zeros in the working fields.
    if (!ofBuilding && !ofHero) return;
    if (learns || produces) Take(WorkingKind, record.KIND());
    if (learns || upgrades) Take(WorkingLevel, record.LV());
    if (produces) Take(WorkingCount, record.Count());
    // Sublevels and properties are read for buildings only.
    if (ofHero) return;
    if (upgrades) Take(WorkingSubLevel, record.SubLV());

    const auto properties = Taken<std::string>(record.Properties());
    // Cleared before the check for empty properties, so a repair that comes without them has no
    // units left over from an earlier record. HelperIDs, by contrast, stay until properties that
    // can be parsed arrive.
    if (Acceleration == EnumAcceleration::Repair) WorkingObjects.clear();
    // The text "null" counts as no properties too.
    if (properties.empty() || properties == "null") return;
    const Result<Json> json = Json::Parse(properties);
    if (!json.Ok()) return;
    if (Acceleration == EnumAcceleration::Repair) {
        WorkingObjects = ReadUnits(json->At("Units").As<std::string>());
    } else {
        HelperIDs.clear();
        // If HelperID isn't an array, the list stays empty.
        if (const auto* const helpers = json->At("HelperID").If<Json::Array>()) {
            for (const Json& helper : *helpers) HelperIDs.push_back(helper.As<std::int64_t>());
        }
    }
}

void UserTimedTaskObj::SetAccelTimeStamp(std::int64_t stamp) {
    // Gets the same shift as EndTime, because FinishedByAccel subtracts one from the other. A
    // stamp of 0 or less keeps the earlier one.
    if (stamp > 0) AccelTimeStamp = stamp + kGrace;
}
eBuildingKind UserTimedTaskObj::WorkingBuilding() const {
    // A hero's task names the hero as its target, not a building, so the building is fixed here.
    if (TargetCategory() == EnumCategory::Hero) return eBuildingKind::HEROCAMP;
    return TargetCategory() == EnumCategory::Building ? static_cast<eBuildingKind>(TargetKind())
                                                      : eBuildingKind::INVALID;
}
bool UserTimedTaskObj::IsRunning() const {
    // A task whose begin and end are equal never runs. At the very millisecond of EndTime a task
    // has stopped running, but EndTimedOut picks it up only after that.
    return BeginTime < EndTime && EndTime > GameTimer::Now().count();
}
bool UserTimedTaskObj::FinishedByAccel() const {
    // True if the acceleration came less than a second before the end, or after it. With EndTime
    // 60500, a stamp of 60000 leaves 500 and counts, while 40000 leaves 20500 and doesn't. A 0 in
    // either field means there's nothing to compare.
    return AccelTimeStamp != 0 && EndTime != 0 && EndTime - AccelTimeStamp < 1000;
}
bool UserTimedTaskObj::AccelerationOfLearn() const {
    return UserTimedTaskManager::IsAccelerationOfLearn(Acceleration);
}
bool UserTimedTaskObj::AccelerationOfProduct() const {
    return UserTimedTaskManager::IsAccelerationOfProduct(Acceleration);
}
std::int64_t UserTimedTaskObj::TotalCount() const {
    // The starting value sets the type of the sum, so counts of 32 bits are added up in 64.
    return std::accumulate(WorkingObjects.begin(), WorkingObjects.end(), std::int64_t{0},
                           [](std::int64_t sum, const auto& unit) { return sum + unit.second; });
}

// Kinds of tasks

static bool IsBetween(EnumAcceleration kind, EnumAcceleration first, EnumAcceleration last) {
    // Relies on the order of the enum: a new kind placed between `first` and `last` joins the
    // group.
    return first <= kind && kind <= last;
}
bool UserTimedTaskManager::IsAccelerationOfLearn(EnumAcceleration kind) {
    return kind == EnumAcceleration::Learn ||
           IsBetween(kind, EnumAcceleration::Learn_Hero, EnumAcceleration::Learn_Battleadvanced);
}
bool UserTimedTaskManager::IsAccelerationOfProduct(EnumAcceleration kind) {
    return kind == EnumAcceleration::Product ||
           IsBetween(kind, EnumAcceleration::Product_Soldier, EnumAcceleration::Product_Missile);
}
EnumAcceleration UserTimedTaskManager::ConvertRootAccel(EnumAcceleration kind) {
    // Learn_Hero becomes Learn and Product_Soldier becomes Product. Missiles count as a product
    // elsewhere but keep their own kind here, and kinds outside both groups come back unchanged.
    return IsAccelerationOfLearn(kind)                                                  ? EnumAcceleration::Learn
           : IsAccelerationOfProduct(kind) && kind != EnumAcceleration::Product_Missile ? EnumAcceleration::Product
                                                                                        : kind;
}
EnumAcceleration UserTimedTaskManager::VerifyAcceleration(EnumAcceleration kind) {
    // Unlike ConvertRootAccel, this merges only research, so the product kinds stay apart.
    return IsAccelerationOfLearn(kind) ? EnumAcceleration::Learn : kind;
}
bool UserTimedTaskManager::CanAccelerate(const UserTimedTaskObj* task, EnumAcceleration itemKind) {
    // The item's kind is compared with the root kind: an item for Product fits a Product_Soldier
    // task, but one marked Learn_Hero fits no task, since the root of that is Learn. Product_Item
    // and Product_Missile tasks take no items at all.
    return task && itemKind != EnumAcceleration::None && task->Acceleration != EnumAcceleration::Product_Item &&
           task->Acceleration != EnumAcceleration::Product_Missile && itemKind == ConvertRootAccel(task->Acceleration);
}

// The container

UserTimedTaskManager::UserTimedTaskManager() {
    m_timer = IntervalTimer::CreateTimer({}, 50ms, 1000ms);
    // The callback keeps a plain pointer to this object, which is why the destructor has to
    // release the timer.
    m_timer->callback.add({this, &UserTimedTaskManager::OnTimer});
    m_timer->Start();
}
UserTimedTaskManager::~UserTimedTaskManager() {
    m_timer->ReleaseTimer();
}
std::int64_t UserTimedTaskManager::ExportObjID(const proto::INFO_TIMEDTASK& record) {
    return record.TaskUID();
}

template <class IDs>
static std::vector<UserTimedTaskManager::Task> TasksOf(const UserTimedTaskManager& tasks, const IDs& ids) {
    std::vector<UserTimedTaskManager::Task> found;
    // Looks up each id in the order the index gives. The result is a vector of its own, so a
    // caller may filter it without touching the container.
    for (const std::int64_t id : ids) found.push_back(tasks.GetData(id));
    return found;
}
std::vector<UserTimedTaskManager::Task> UserTimedTaskManager::Of(const ObjID& target) const {
    return TasksOf(*this, m_byTarget->GetValues(target));
}
std::vector<UserTimedTaskManager::Task> UserTimedTaskManager::Of(EnumCategory target) const {
    return TasksOf(*this, m_byCategory->GetValues(target));
}
std::vector<UserTimedTaskManager::Task> UserTimedTaskManager::Of(EnumAcceleration kind) const {
    return TasksOf(*this, m_byKind->GetValues(kind));
}

void UserTimedTaskManager::Reload(const proto::List<proto::INFO_TIMEDTASK>& records) {
    // Stays set for the whole replacement, so that tasks which drop out of it aren't taken for
    // finished work. It must be cleared afterwards, or later tasks would end without their
    // results.
    m_reloading = true;
    if (records.empty()) {
        Clear();
    } else {
        Refresh(records);
    }
    m_reloading = false;
}

void UserTimedTaskManager::OnTimer(TimerBase&, bool invoked) {
    // Ending tasks changes the container, so a tick that falls into other work on it is skipped.
    // Nothing is lost, because the next one looks through all the tasks again.
    if (invoked && !IsWorkingNow()) EndTimedOut();
}
void UserTimedTaskManager::EndTimedOut() {
    std::vector<std::int64_t> over;
    for (const auto& [id, task] : Repository()) {
        // Only gathers ids, since changing tasks inside the loop could alter the repository being
        // walked.
        if (task->EndTime < GameTimer::Now().count()) over.push_back(id);
    }
    // One by one, because an event describes only one task.
    for (const std::int64_t id : over) Modify(id, [](UserTimedTaskObj& task) { task.IsOver = true; });
}

void UserTimedTaskManager::OnPostProcessData(eObjContainerProcess result, const std::int64_t& id,
                                             const Ptr<UserTimedTaskObj>& task, DATA_BASE_INFO_USER_TIMEDTASK* event) {
    if (result == eObjContainerProcess::PostFailed) return;
    const bool removed = result == eObjContainerProcess::PostRemoved;
    // A removal counts as completed work only outside a reload or a cancellation. It's applied
    // before the event is filled in.
    if (removed && !m_reloading && !m_canceling) Finish(*task);
    // Done on every successful change, not just on removal, so the buff is granted anew both when
    // its task appears and when it goes. The event category of the target decides which container
    // does it.
    if (task->Acceleration == EnumAcceleration::ItemBuff) {
        const bool isHotTime = task->TargetObjID.Category<EnumEventCategory>() == EnumEventCategory::Event_Hot_Time;
        if (isHotTime) User::MissionScheduleContainer().GrantHotTime(task->TargetObjID);
        if (!isHotTime) User::InventoryContainer().GrantBuff(task->TargetObjID);
    }
    // The grants above don't depend on there being an event to fill.
    if (!event) return;
    *event = {.taskRemoved = removed,
              .taskCanceled = removed && m_canceling,
              .taskExpired = task->IsOver,
              .taskFinishedByAccel = task->FinishedByAccel(),
              .timedTaskID = id,
              .targetObjID = task->TargetObjID,
              .accel = task->Acceleration};
}
void UserTimedTaskManager::OnPostWork(eObjContainerMethod) {
    std::string text;
    for (const Task& task : LastHandledObjs(eObjState::Removed)) {
        // The flags concern the whole batch, so the first removed task already ends the loop.
        if (m_reloading || m_canceling) break;
        // Each text replaces the one before, so a batch shows only the last that isn't empty. The
        // sound below is asked for once per finished research.
        if (std::string next = CompletionText(*task); !next.empty()) text = std::move(next);
        if (task->TargetCategory() == EnumCategory::Building && task->AccelerationOfLearn()) {
            SoundManager::Play_SFX(Defines::SFX_UI_PRODUCTION_COMPLETE);
        }
    }
    if (!text.empty() && !RuntimeData::RequestedServerInvade) ToastMessage::ShowFirst(text);
    // Runs after any work, even if nothing was removed or the tasks were just reloaded.
    AskForBuffAlarms();
    // A march that waits for one of these tasks begins now, even while the field map isn't shown.
    DummyFieldTask::Current();
}

// Applies the result of a task that has ended, since the server sends no record of it.
void UserTimedTaskManager::Finish(const UserTimedTaskObj& task) const {
    // Tasks of heroes and of the user change no data here, though CompletionText may still have
    // words for them.
    if (task.TargetCategory() != EnumCategory::Building) return;
    if (task.AccelerationOfLearn()) {
        // Research in a building other than the lab leaves the lab levels alone.
        if (task.WorkingBuilding() != eBuildingKind::LAB) return;
        User::LabContainer().Upsert(LabLevel{task.WorkingKind, task.WorkingLevel});
    } else if (task.Acceleration == EnumAcceleration::Upgrade) {
        // Writes the target level that SetData took from the record, rather than adding one to the
        // present level.
        User::BuildingContainer().Modify(task.TargetObjID, [&](BuildingObj& building) {
            building.BuildingLevel = task.WorkingLevel;
            building.BuildingSubLevel = task.WorkingSubLevel;
        });
        // The reports below are about the headquarters only, and reaching level 2 sends one more.
        if (task.WorkingBuilding() != eBuildingKind::HEAD_QUARTER) return;
        if (task.WorkingLevel == 2) CorvaneTrackerManager::TrackerEventFunnelKpi(100'016);
        CorvaneTrackerManager::TrackerAppsflyerLevel(task.WorkingLevel);
        CorvaneTrackerManager::TrackerEventChangeUserInfo();
    } else if (task.Acceleration == EnumAcceleration::Destroy) {
        User::BuildingContainer().Remove(task.TargetObjID);
    }
}

template <class Table>
static std::string NameOf(std::int64_t kind) {
    const auto* const row = Table::Instance().GetDEFAULT(kind);
    // A kind without a table row gives an empty name, and the message is still built around it.
    return row ? Util::Text(row->Name) : std::string();
}
// An empty result means there's nothing to announce. The target's category is checked first and
// the kind of task after it, because the same kind, such as Upgrade, has text for one category and
// none for another.
std::string UserTimedTaskManager::CompletionText(const UserTimedTaskObj& task) const {
    const eBuildingKind building = task.WorkingBuilding();
    const std::int64_t target = task.TargetKind();
    // A lambda, so the table is searched only in the branches that name the hero.
    const auto hero = [&] { return NameOf<COMMON_HERO_INFO>(target); };
    if (task.TargetCategory() == EnumCategory::User) {
        return task.Acceleration == EnumAcceleration::ShieldRestriction
                   ? Util::Text("COMMON_SYSTEM_MESSAGE_SHIELD_NOT_USE_RELEASE")
                   : std::string();
    }
    if (task.TargetCategory() == EnumCategory::Hero) {
        return task.Acceleration == EnumAcceleration::Awaken ? Util::TextFormat("BASE_UI_BAR_DETAIL_DESC_12", hero())
               : task.Acceleration == EnumAcceleration::SkillUpgrade
                   ? Util::TextFormat("BASE_UI_BAR_DETAIL_DESC_11", hero())
                   : std::string();
    }
    if (task.TargetCategory() != EnumCategory::Building) return {};

    if (task.Acceleration == EnumAcceleration::Repair) {
        const std::string_view key = building == eBuildingKind::HOSPITAL      ? "BASE_UI_HOSPITAL_DETAIL_DESC_08"
                                     : building == eBuildingKind::MAINTENANCE ? "BASE_UI_MAINTENANCE_DETAIL_DESC_11"
                                                                              : "";
        // Repairs in buildings other than these two end without a message. The number shown is the
        // sum of all units, 30 for ten of one and twenty of another.
        return key.empty() ? std::string() : Util::TextFormat(key, task.TotalCount());
    }
    if (task.Acceleration == EnumAcceleration::Upgrade) {
        if (building == eBuildingKind::HEAD_QUARTER && task.WorkingSubLevel == 0)
            return {};  // this upgrade has a scene of its own
        std::string level = std::to_string(task.WorkingLevel);
        // Level 30 with sublevel 2 reads "30-2", and with sublevel 0 just "30".
        if (task.WorkingSubLevel != 0) level += "-" + std::to_string(task.WorkingSubLevel);
        return Util::TextFormat("COMMON_UI_POPUP_UPGRADE_COMPLETE_01", level, NameOf<COMMON_BUILDING_INFO>(target));
    }
    if (task.Acceleration == EnumAcceleration::Destroy) {
        return Util::TextFormat("BASE_UI_RESOURCE_COMMON_DETAIL_DESC_10", NameOf<COMMON_BUILDING_INFO>(target));
    }
    if (task.AccelerationOfLearn()) {
        // The name comes from WorkingKind, the thing researched, since the target is the building
        // where it happened.
        return Util::TextFormat("COMMON_UI_POPUP_RESEARCH_COMPLETE_01", task.WorkingLevel,
                                NameOf<COMMON_LAB_INFO>(task.WorkingKind));
    }
    // For the bar, WorkingKind is looked up as a hero. Products of other buildings fall through to
    // the empty text.
    if (task.AccelerationOfProduct() && building == eBuildingKind::BAR) {
        return Util::TextFormat("BASE_UI_BAR_DETAIL_DESC_09", NameOf<COMMON_HERO_INFO>(task.WorkingKind));
    }
    return {};
}

// Times

std::int64_t UserTimedTaskManager::GetRemainedTime(const UserTimedTaskObj* task, bool applyBonusTime) {
    if (!task || task->IsOver) return 0;
    // A task that is late but not yet marked as over has 0 left, not a negative time.
    const std::int64_t left = std::max<std::int64_t>(task->EndTime - GameTimer::Now().count(), 0);
    // The bonus is in seconds and the rest in milliseconds: 20000 left and a bonus of 5 give
    // 25000. The outer limit keeps a negative bonus from taking the result below 0.
    return std::max<std::int64_t>(applyBonusTime ? left + GetBonusTime(*task) * 1000 : left, 0);
}
std::int64_t UserTimedTaskManager::GetRemainedTime(std::int64_t taskID, bool applyBonusTime) const {
    return GetRemainedTime(GetData(taskID).get(), applyBonusTime);
}
std::int64_t UserTimedTaskManager::GetRemainedTime(const ObjID& target, EnumAcceleration kind,
                                                   bool applyBonusTime) const {
    // Research kinds are merged before the comparison, so a caller has to pass Learn for them.
    // Passing Learn_Hero would match nothing.
    const Task task =
        First(target, [&](const UserTimedTaskObj& each) { return VerifyAcceleration(each.Acceleration) == kind; });
    // Here -1 stands for no task or one with no time ahead, whereas the other overloads give 0 for
    // a null task.
    if (!task) return -1;
    const std::int64_t now = GameTimer::Now().count();
    // The part of the task that still lies ahead. From 1000 to 61000 with the clock at 21000 it's
    // 40000, and once the end has passed both sides equal `now` and it's 0. For a task that hasn't
    // begun it's the full length, while the value returned also includes the wait.
    const std::int64_t ahead = std::max(task->EndTime, now) - std::max(task->BeginTime, now);
    return ahead < 2 ? -1 : GetRemainedTime(task.get(), applyBonusTime);
}
std::int64_t UserTimedTaskManager::GetBonusTime(const UserTimedTaskObj& task) {
    const bool upgrades =
        task.Acceleration == EnumAcceleration::Upgrade && task.TargetCategory() == EnumCategory::Building;
    // Only building upgrades and research have a bonus.
    if (!upgrades && !task.AccelerationOfLearn()) return 0;
    // Starts from 0, so the result is the bonus alone, in seconds, which GetRemainedTime
    // multiplies by 1000.
    return BuffContents::Building.GetBuffedTime(
        BuffContents::EffectID(EnumBuffCategory::TimeBonus, upgrades ? EnumCategory::Building : EnumCategory::Lab), 0);
}
std::int64_t UserTimedTaskManager::GetAccelTime_FromUserItem(EnumAcceleration kind) {
    return Util::Accel_Consumption::GetAccelConsumptionTotalTime(
        User::InventoryContainer().GetAllAcceleration(kind, true));
}

}  // namespace game
