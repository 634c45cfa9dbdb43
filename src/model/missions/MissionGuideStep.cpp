/*
 * Finds out what a guide step is about and whether the player has already acted on it. kind and
 * index lead through Row() to a table row; Key() and the checks read that row, while TypeOf() only
 * maps a name from the data to a Type. A Start step has no row, so its Key() is empty and both
 * checks answer false. The checks compare the row's TimeTaskJump with the player's timed tasks or
 * with the field tasks, and change nothing.
 */
#include "model/missions/MissionGuideStep.h"

#include <algorithm>
#include <utility>

#include "core/QDebug.h"
#include "data/tables/CLIENT_MISSION_GUIDE.h"
#include "model/User.h"
#include "model/field/Field.h"
#include "model/field/FieldTaskContainer.h"
#include "model/field/FieldTaskOwner.h"
#include "model/tasks/UserTimedTaskManager.h"

namespace game {

using Type = MissionGuideStep::Type;

Type MissionGuideStep::TypeOf(std::string_view name) {
    static constexpr std::pair<std::string_view, Type> kTypes[] = {{"BUTTON", Type::Button},
                                                                   {"SHEET", Type::Sheet},
                                                                   {"WORLDMENU", Type::WorldMenu},
                                                                   {"HUD", Type::HUD},
                                                                   {"UTIL", Type::Util},
                                                                   {"TERRITORY_OBJECT", Type::TerritoryObject},
                                                                   {"HIDE_GUIDE", Type::HideGuide},
                                                                   {"BACKBUTTON", Type::BackButton}};
    const auto* const found = std::ranges::find(kTypes, name, &std::pair<std::string_view, Type>::first);
    if (found != std::end(kTypes)) return found->second;
    // FIELD_OBJECT and DEFAULT also end up as Unknown, but they are expected in the data and so
    // leave no error in the log.
    if (name != "FIELD_OBJECT" && name != "DEFAULT") QDebug::LogError("Mission Guide Cant Create");
    return Type::Unknown;
}
const gen::CLIENT_MISSION_GUIDE_TABLE* MissionGuideStep::Row() const {
    return index == kStart ? nullptr : CLIENT_MISSION_GUIDE::Instance().GetTABLE(kind, index);
}
ObjID MissionGuideStep::Key() const {
    const auto* const row = Row();
    return row && !row->OBJID.empty() ? row->OBJID[0] : ObjID();
}

// What the player has already done

bool MissionGuideStep::ConfirmTimedTaskJumping() const {
    const auto* const row = Row();
    // The three entries are target, acceleration and work, in that order. A shorter list or one
    // empty entry counts as not begun.
    if (!row || row->TimeTaskJump.size() < 3 || std::ranges::any_of(row->TimeTaskJump, &ObjID::IsEmpty)) return false;
    return ConfirmTimedTaskJumping(row->TimeTaskJump[0], row->TimeTaskJump[1], row->TimeTaskJump[2]);
}
bool MissionGuideStep::ConfirmTimedTaskJumping(const ObjID& target, const ObjID& acceleration, const ObjID& work) {
    // Only timed tasks of the acceleration's kind are searched. A building matches by its
    // ContentID alone; for another target the task's WorkingKind must match too, so different work
    // on it doesn't count.
    return User::UserTimedTaskManager().First(static_cast<EnumAcceleration>(acceleration.KIND()),
                                              [&](const UserTimedTaskObj& task) {
                                                  return task.TargetObjID.ContentID() == target.ContentID() &&
                                                         (target.Category() == EnumCategory::Building ||
                                                          static_cast<std::uint64_t>(task.WorkingKind) == work.KIND());
                                              }) != nullptr;
}
bool MissionGuideStep::IsHidingGuide() const {
    const auto* const row = Row();
    // Here only the first TimeTaskJump entry matters: the result is true while a field task of the
    // player has it as defender.
    if (!row || Key().Category() != EnumCategory::FieldTask || row->TimeTaskJump.empty()) return false;
    const std::uint64_t target = row->TimeTaskJump[0].ContentID();
    return Field::FieldTaskContainer().Exists(
        [&](const FieldTaskObj& task) { return task.DefenderID.ContentID() == target && Util::IsMyFieldTask(task); });
}

}  // namespace game
