/*
 * Tests requirements from the game's tables against the player's present state. VerifyRequirement
 * decides a single one by its category; the list functions run it through Verify, and the monster
 * and capacity functions first take their requirements from table rows. VerifyRequirementsBuff
 * stands apart: except for scheduled events, it compares requirements with a given condition
 * instead of the player.
 */
#include "model/player/Requirements.h"

#include <algorithm>

#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "data/tables/COMMON_MONSTER_INFO.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/base/DistrictContainer.h"
#include "model/base/FirstContentsContainer.h"
#include "model/base/ForgottenLabContainer.h"
#include "model/base/LabContainer.h"
#include "model/buffs/BuffContents.h"
#include "model/events/MissionScheduleContainer.h"
#include "model/guild/GuildResearchContainer.h"
#include "model/heroes/HeroContainer.h"
#include "model/missions/MissionContainer.h"
#include "model/missions/SuppressionContainer.h"
#include "model/player/ExLV.h"
#include "model/player/ResourcePointContainer.h"

namespace game {

// The levels from KIND to Value1 (0: no limit) fit, or those from Value1 to Value2 if KIND is 0.
static bool FitsUserLevel(const ObjID& requirement) {
    const std::int64_t level = User::UserLevel(), value = requirement.Value1();
    const auto lowest = static_cast<std::int64_t>(requirement.KIND());
    // KIND 10 with Value1 20 accepts levels 10 to 20, and with Value1 0 every level from 10 up.
    if (lowest != 0) return level >= lowest && (value == 0 || level <= value);
    return value <= level && level <= requirement.Value2();
}

// Whether a level with its step is between Value1 and Value2; Value2 0: no limit.
static bool IsInRange(const ExLV& step, const ObjID& requirement) {
    // Both bounds are compared with the number that UniteLV makes of level and step, so they have
    // to be in that form, not plain levels.
    return step.UniteLV() >= requirement.Value1() &&
           (requirement.Value2() == 0 || step.UniteLV() <= requirement.Value2());
}
static bool HasBuildingStep(const ObjID& target, const ObjID& requirement) {
    const auto building = User::BuildingContainer().GetData(target);
    return building && IsInRange(ExLV(building->BuildingLevel, building->BuildingSubLevel), requirement);
}
template <class Stages>
static bool HasCleared(const Stages& stages, const ObjID& requirement) {
    const auto stage = stages.GetData(requirement.KIND());
    return stage && stage->ClearGrade > 0;
}

// Either one skill must be enhanced to the required level, or all skills of the hero's grade.
static bool HasSkill(const HeroObj& hero, const ObjID& requirement) {
    // For one skill the required level is in Value2, as the whole requirement is passed on to pick
    // the skill; for all skills it is in Value1.
    if (requirement.KIND() != 0) return hero.GetSkillEnhance(requirement) >= requirement.Value2();
    const HeroGradeRow* const grade = hero.GetQDTGRADE();
    // With Value1 5, skills at 5, 6 and 4 fail because of the last. A grade without skills passes,
    // a missing grade doesn't.
    return grade && std::ranges::all_of(grade->Skills, [&](const ObjID& skill) {
               return hero.GetSkillEnhance(skill) >= requirement.Value1();
           });
}

// `target` matters only to BuildingEx and the hero categories; the others ask about the player or
// his guild. Where level 0 is tested first, it demands nothing and passes even if the target isn't
// found.
bool Util::VerifyRequirement(const ObjID& requirement, const ObjID& target) {
    const std::int64_t level = requirement.Value1();
    const auto hero = User::HeroContainer().GetData(target);
    switch (requirement.Category()) {
        case EnumCategory::Building:
            return level == 0 || User::BuildingContainer().GetBuildingHighestLevel(
                                     static_cast<eBuildingKind>(requirement.KIND())) >= level;
        case EnumCategory::Commander:
            return FitsUserLevel(requirement);
        case EnumCategory::Resource: {
            const auto kind = static_cast<EnumResourcePoint>(requirement.KIND());
            const bool counts = kind == EnumResourcePoint::PassPoint || kind == EnumResourcePoint::PassPoint2;
            // Other resources are met whatever the player holds, so this can't stand in for a
            // price check.
            return !counts || User::ResourcePointContainer().GetAmount(kind) >= level;
        }
        case EnumCategory::Monster:
            return User::FirstContentsContainer().DidFirstKill(requirement);
        case EnumCategory::BuildingEx:
            return level == 0 || HasBuildingStep(target, requirement);
        case EnumCategory::Mission:
            return User::MissionContainer().IsCompleted(requirement.KIND());
        case EnumCategory::Lab:
            return User::LabContainer().IsLearned(static_cast<std::int32_t>(requirement.KIND()),
                                                  static_cast<int>(level));
        case EnumCategory::Awaken:
            return level == 0 || (hero && hero->GradeLevel >= level);
        case EnumCategory::AwakenEx:
            return level == 0 || (hero && IsInRange(ExLV(hero->GradeLevel, hero->GradePiece), requirement));
        case EnumCategory::Hero:
            return level == 0 || (hero && hero->Level >= level);
        case EnumCategory::HeroSkill:
            return hero && HasSkill(*hero, requirement);
        case EnumCategory::GuildLab:
            return MyGuild::GuildResearchContainer().HasLearned(static_cast<std::int64_t>(requirement.KIND()),
                                                                static_cast<std::int32_t>(level));
        case EnumCategory::ForgottenLab:
            return HasCleared(User::ForgottenLabContainer(), requirement);
        case EnumCategory::ExploreBattle:
            return HasCleared(User::SuppressionContainer(), requirement);
        case EnumCategory::District:
            return User::DistrictContainer().IsComplete(requirement.KIND());
        default:
            // An empty requirement ends up here, and so does a category without a case, such as
            // Schedule: a new category counts as met until it gets its own case.
            return true;
    }
}

// Without `feedback`, the loop ends at the first requirement that decides the result.
static bool Verify(std::span<const ObjID> requirements, const ObjID& target, const Util::RequirementFeedback& feedback,
                   bool oneIsEnough) {
    // `oneIsEnough` is also the outcome that decides: the first unmet requirement when all are
    // needed, the first met one when one is enough. The result starts as the opposite and can
    // change only once.
    bool result = !oneIsEnough, tested = false;
    for (const ObjID& requirement : requirements) {
        if (requirement.IsEmpty()) continue;
        const bool met = Util::VerifyRequirement(requirement, target);
        if (feedback) feedback(requirement, met);
        tested = true;
        if (met != oneIsEnough) continue;
        result = met;
        // With feedback the loop runs on to report the rest, but later requirements can't undo the
        // result: unmet, met, unmet with one enough stays true.
        if (!feedback) return result;
    }
    // A list without any real requirement is met; when one is enough, `result` alone would be
    // false.
    return result || !tested;
}
bool Util::VerifyRequirements(std::span<const ObjID> requirements, const ObjID& target,
                              const RequirementFeedback& feedback) {
    return Verify(requirements, target, feedback, false);
}
bool Util::VerifyRequirementsOR(std::span<const ObjID> requirements, const ObjID& target,
                                const RequirementFeedback& feedback) {
    return Verify(requirements, target, feedback, true);
}

bool Util::VerifyRequirementsBuff(std::span<const ObjID> requirements, const ObjID& condition) {
    // A buff without requirements applies to everything, since all_of is true for an empty list.
    return std::ranges::all_of(requirements, [&](const ObjID& requirement) {
        if (requirement.Category() == EnumCategory::Schedule) {
            return User::MissionScheduleContainer().ExistEvent(static_cast<EnumEventCategory>(requirement.KIND()),
                                                               requirement.DatabaseID());
        }
        if (requirement.Category() != condition.Category()) return false;
        // KIND 0 accepts each kind of the category.
        if (requirement.KIND() != 0 && requirement.KIND() != condition.KIND()) return false;
        const std::int64_t lowest = requirement.Value1(), level = condition.Value1(), highest = requirement.Value2();
        if (highest <= 0 && level != lowest) return false;
        // Value1 3 and Value2 8 accept level 5 but not 9. With both at 0, only level 0 passes.
        return lowest <= level && level <= highest;  // so a single exact level is never met: tables rely on it
    });
}

Util::MonsterRequirements Util::CheckVerifyMonsterRequirements(const ObjID& monster,
                                                               const RequirementFeedback& feedback) {
    MonsterRequirements result;
    // Something that isn't a monster, or has no row, keeps the defaults and counts as met.
    if (monster.Category() != EnumCategory::Monster) return result;
    const auto* const row = COMMON_MONSTER_INFO::Instance().GetTABLE(static_cast<std::int64_t>(monster.KIND()));
    if (!row) return result;
    // Passing a function in any case keeps Verify from stopping early; otherwise a monster lack
    // behind another unmet requirement would go unnoticed.
    result.areMet = VerifyRequirements(row->Requirements, {}, [&](const ObjID& requirement, bool met) {
        if (feedback) feedback(requirement, met);
        if (!met && requirement.Category() == EnumCategory::Monster) result.existMonsterLack = true;
    });
    return result;
}

const CLIENT_REQUIREMENT_CONDITIONS_INFO::tagTABLE* Util::GetClientRequirementConditionsQDT(
    std::uint64_t buffContentID) {
    using namespace BuffContents;
    std::int64_t step = 0;
    if (buffContentID == EffectID(EnumBuffCategory::CapacityStructure, EnumCategory::IsleOutpost)) {
        const std::int64_t base = COMMON_CONST_INFO::OUTPOST_DEFAULT_COUNT;
        // A base of 2 and a buffed quantity of 4 give step 2. Other capacities are looked up with
        // step 0.
        step = Building.GetBuffedQuantity(buffContentID, base) - base;  // outposts that the player's buffs add
    }
    return CLIENT_REQUIREMENT_CONDITIONS_INFO::Instance().GetLookupTABLE(ObjID(buffContentID), step);
}
ObjID Util::GetUnVerifyClientRequirementCondition(std::uint64_t buffContentID) {
    auto steps = CLIENT_REQUIREMENT_CONDITIONS_INFO::Instance().GetCollectLookupTABLE(ObjID(buffContentID));
    std::vector<const CLIENT_REQUIREMENT_CONDITIONS_INFO::tagTABLE*> sorted(steps.begin(), steps.end());
    // Going from the lowest LV up makes the result the earliest obstacle, and stable sorting keeps
    // the given order among equal levels. Only the copied pointers move, not the table's rows.
    std::ranges::stable_sort(sorted, {}, &CLIENT_REQUIREMENT_CONDITIONS_INFO::tagTABLE::LV);
    for (const auto* const step : sorted) {
        for (const ObjID& requirement : step->Requirements) {
            // Empty requirements are met, so the empty ID returned at the end can only mean that
            // nothing is lacking.
            if (!VerifyRequirement(requirement)) return requirement;
        }
    }
    return {};
}

std::int64_t Util::GetRequirementCommanderLevel(std::span<const ObjID> requirements) {
    const auto level =
        std::ranges::find(requirements, EnumCategory::Commander, [](const ObjID& id) { return id.Category(); });
    // Only the first commander requirement counts. KIND 12 gives 12, whatever Value1 holds.
    return level == requirements.end() ? 0 : static_cast<std::int64_t>(level->KIND());
}

}  // namespace game
