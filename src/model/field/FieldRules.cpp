/*
 * Judges field objects against requirements, picks the bonus row for a fight, and tells whether a
 * march's battle can be entered or left to run. A bonus row counts only if both of its requirement
 * lists pass, which leads from `GetFieldBonusData` through `Verify` to `VerifyRequirementFO`. The
 * two battle checks look up the march and share `WhyNoBattle`; they return flags, so 0 means yes.
 */
#include "model/field/FieldRules.h"

#include <algorithm>
#include <limits>

#include "core/content/ObjIDAnalyzer.h"
#include "data/rows/ResourcePoint.h"
#include "data/tables/COMMON_FIELD_BONUS_INFO.h"
#include "data/tables/COMMON_MONSTER_INFO.h"
#include "model/User.h"
#include "model/field/FODGuildBuilding.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "model/field/FieldTaskContainer.h"
#include "model/field/FieldTaskObj.h"
#include "model/field/GuildAreas.h"
#include "model/guild/GuildLand.h"

namespace game {

// Requirements

static bool IsInsideGuildArea(const FieldObjectData& object, std::uint64_t whose, std::int64_t guild) {
    const User& user = User::Instance();
    // Only the player's own guild can get a yes here. `whose` 0 asks about the object itself and 1
    // about the player's base; larger values are never met.
    if (guild == 0 || user.GuildID.IsEmpty() || guild != User::GuildDBID() || whose > 1) return false;
    const ObjID subject = whose == 1 ? user.IsleObjID : object.MyObjID;
    const FieldCell place = whose == 1 ? FieldCell{user.PosX, user.PosY} : object.Cell();
    if (subject.IsEmpty() || !GuildManager::IsFieldObjectInAreaFunctionOpen(subject, place)) return false;
    // Bases and outposts need no more than the check above. Other objects must also pass the area
    // test with their volume.
    if (subject.Category() == EnumCategory::IsleOutpost || subject.Category() == EnumCategory::IsleUser) return true;
    return Util::IsCoverAllyGuildArea(place.x, place.y, Util::GetVolume(subject.ContentID()), FieldArea::InForce);
}

bool Util::VerifyRequirementFO(const FieldObjectData& object, const ObjID& requirement, std::int64_t guild) {
    using enum EnumFieldConCategory;
    if (requirement.IsEmpty()) return true;
    const auto [category, value0, value1, value2] = ObjIDAnalyzer::AnalyzeRequirementFO(requirement);
    // Both ends count, and an upper end of 0 means no limit: 5 and 10 accept levels 5 to 10, while
    // 5 and 0 accept 5 and up.
    const bool isLevel = value1 <= object.Level && (value2 == 0 || object.Level <= value2);
    const ObjID& id = object.MyObjID;
    switch (category) {
        case Category_IsleUser:
            return id.Category() == EnumCategory::IsleUser && isLevel;
        case Category_IsleOutpost:
            return id.Category() == EnumCategory::IsleOutpost && isLevel;
        case Category_GuildBuilding:
            return id.Category() == EnumCategory::GuildBuilding && id.KIND() == value0 && isLevel;
        case InsideGuildArea:
            return IsInsideGuildArea(object, value0, guild);
        case SuperRewardFlag:
            return object.SuperRewards;
        // `value1` is the type of monster here, not the lowest level, so `isLevel` plays no part.
        case MonsterType:
            return id.Category() == EnumCategory::Monster &&
                   static_cast<std::int64_t>(
                       COMMON_MONSTER_INFO::Instance().GetMonsterType(static_cast<std::int64_t>(id.KIND()))) == value1;
        // A category without a case counts as met, so a new one restricts nothing until it is
        // handled here.
        default:
            return true;
    }
}

// `decides`: the result of a single requirement that settles the whole list.
static bool Verify(const FieldObjectData& object, const List<ObjID>& requirements, std::int64_t guild,
                   const Util::RequirementCall& call, bool decides) {
    bool isSettled = false, isAsked = false;
    for (const ObjID& requirement : requirements) {
        // An empty requirement would count as met and so settle an "any" list by itself.
        if (requirement.IsEmpty()) continue;
        isAsked = true;
        const bool isMet = Util::VerifyRequirementFO(object, requirement, guild);
        isSettled |= isMet == decides;
        if (call) call(requirement, isMet);
        // With a `call` the loop goes on, so that it hears of each requirement that isn't empty.
        if (isSettled && !call) break;
    }
    // For "all", `decides` is false and one unmet requirement settles the list; for "any", it is
    // true and one met requirement does. Results of met and unmet thus give false for "all" (true
    // == false) and true for "any" (true == true). A list with nothing to ask passes both ways.
    return !isAsked || isSettled == decides;
}
bool Util::VerifyRequirementsFO(const FieldObjectData& object, const List<ObjID>& requirements, std::int64_t guild,
                                const RequirementCall& call) {
    return Verify(object, requirements, guild, call, false);
}
bool Util::VerifyRequirementsORFO(const FieldObjectData& object, const List<ObjID>& requirements, std::int64_t guild,
                                  const RequirementCall& call) {
    return Verify(object, requirements, guild, call, true);
}

// Bonus

const FieldBonusRow* Util::GetFieldBonusData(const FieldObjectData* attacker, const FieldObjectData* defender,
                                             std::int64_t guild) {
    const auto& table = COMMON_FIELD_BONUS_INFO::Instance();
    // The default row, kept when an object is missing or no other row fits. It can be null.
    const FieldBonusRow* best = table.GetTABLE(0, 0, 1);
    if (!attacker || !defender) return best;
    std::uint32_t priority = std::numeric_limits<std::uint32_t>::max();
    for (const FieldBonusRow& row : table.GetCollectTABLE(static_cast<std::int64_t>(attacker->MyObjID.Category()),
                                                          static_cast<std::int64_t>(defender->MyObjID.Category()))) {
        // The lowest number wins, and on a tie the earlier row stays: of fitting rows with 5, 3
        // and 3, the second is taken. Comparing priorities first spares the requirement checks for
        // rows that can't win.
        if (row.Priority >= priority || !VerifyRequirementsFO(*attacker, row.RequirementsAttacker, guild) ||
            !VerifyRequirementsFO(*defender, row.RequirementsDefender, guild)) {
            continue;
        }
        best = &row;
        priority = row.Priority;
    }
    return best;
}
const FieldBonusRow* Util::GetFieldBonusData(const ObjID& defender) {
    const FieldObjectContainer& objects = Field::FieldObjectContainer();
    const auto base = objects.GetData(User::Instance().IsleObjID), target = objects.GetData(defender);
    // A gold mine is passed as null and so gets the default row, whatever stands in the container.
    return GetFieldBonusData(base.get(), IsGoldMine(defender) ? nullptr : target.get(), User::GuildDBID());
}

// Battles

static std::uint64_t WhyNoBattle(const FieldTaskObj& task) {
    const bool fights = task.IsTaskKind_Battle() && !task.IsRallyType() && task.IsBattleState();
    return fights ? 0 : Util::kNoBattle;
}
std::uint64_t Util::CanFieldEnterBattle(const ObjID& taskID, bool isForced) {
    const auto task = Field::FieldTaskContainer().GetData(taskID);
    if (!task) return kNoTask;
    const bool waits = task->EngageState == EnumBattleEngageState::WaitEngage;
    // Reasons add up: a running battle that isn't engageable, forced while it doesn't wait, gives
    // 8 | 32 = 40. Only a forced entry needs the waiting state.
    return WhyNoBattle(*task) | (task->MonsterInfo().IsEngageable ? 0 : kNotEngageable) |
           (isForced && !waits ? kNotWaiting : 0);
}
std::uint64_t Util::CanFieldSetAutoBattle(const ObjID& taskID) {
    const auto task = Field::FieldTaskContainer().GetData(taskID);
    return task ? WhyNoBattle(*task) : kNoTask;
}

}  // namespace game
