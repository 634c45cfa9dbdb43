/*
 * Works out what keeps a hero from being used, whether he can join a deck, and what healing him
 * costs. The state functions translate the hero's own state and his squad's march into flags with
 * the two FlagOf overloads, then cut them down with the caller's mask. The deck and healing
 * functions read hero, squad and timed tasks directly. A hero's whereabouts come from his squad,
 * and his healing from a Repair task that targets him.
 */
#include "model/heroes/HeroUse.h"

#include <algorithm>
#include <cmath>

#include "core/time/GameTimer.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "model/User.h"
#include "model/buffs/BuffContents.h"
#include "model/field/Field.h"
#include "model/field/FieldTaskContainer.h"
#include "model/heroes/HeroContainer.h"
#include "model/tasks/UserTimedTaskManager.h"
#include "model/troops/SquadContainer.h"
#include "model/troops/UnitContainer.h"

namespace game {
using namespace EnumHeroUseStateFlag;

static std::uint64_t FlagOf(EnumHeroState state) {
    switch (state) {
        case EnumHeroState::Wounded:
            return HeroState_Wounded;
        case EnumHeroState::Imprisoned:
            return HeroState_Imprisoned;
        case EnumHeroState::Processing:
            return HeroState_UnitMission_Processing;
        case EnumHeroState::Completed:
            return HeroState_UnitMission_Complete;
        case EnumHeroState::Evacuate:
            return HeroState_Evacuate;
        case EnumHeroState::Restriction:
            return HeroState_Restriction;
        default:
            // States without a flag, such as Usual, add nothing, so the hero looks free.
            return None;
    }
}
static std::uint64_t FlagOf(const FieldTaskObj& march) {
    switch (march.FieldTaskKind()) {
        case EnumFieldTaskKind::Move:
            // One task kind covers both marching and gathering, so the march itself has to tell
            // which it is.
            return march.IsResourceCollecting() ? FieldTaskKind_Resource : FieldTaskKind_Move;
        case EnumFieldTaskKind::City:
            return FieldTaskKind_Move;
        case EnumFieldTaskKind::SquadSupport:
            return FieldTaskKind_SquadSupport;
        case EnumFieldTaskKind::SquadReturn:
            return FieldTaskKind_SquadReturn;
        default:
            return None;
    }
}
static std::optional<std::int64_t> EndOfAbsence(const HeroObj& hero) {
    const bool isCaptive = hero.HeroState == EnumHeroState::Imprisoned;
    if (!isCaptive && hero.HeroState != EnumHeroState::Wounded) return {};
    // Any matching task will do here, even one that HealingOf would reject because it was finished
    // by acceleration.
    const auto task = User::UserTimedTaskManager().First(
        isCaptive ? EnumAcceleration::DefPlunder : EnumAcceleration::Repair,
        [&](const UserTimedTaskObj& running) { return running.TargetObjID.ContentID() == hero.MyObjID.ContentID(); });
    if (!task) return {};
    // For a captive the task only shows that the time is running; the end itself is taken from his
    // warder.
    return isCaptive ? hero.Warder.EndTime : task->EndTime;
}

HeroUseStateData Util::MakeHeroUseState(EnumHeroState state, std::uint64_t mask) {
    return {.Flag = FlagOf(state) & mask};
}
HeroUseStateData Util::MakeUserHeroUseState(const HeroUseStateCheckParam& param) {
    const auto hero = User::HeroContainer().GetData(param.HeroID);
    // Flag is 0 here as well, so test IsValid or IsEmpty() rather than Flag alone.
    if (!hero) return {.IsValid = false};
    HeroUseStateData use;
    if (param.IsCheckHeroState) {
        use.Flag = FlagOf(hero->HeroState) & ~std::uint64_t{HeroState_Restriction};  // only for other players' heroes
        use.TimedTaskEndTime = EndOfAbsence(*hero);
    }
    // Fetched whatever the caller asked for, because both the march check and the host check need
    // it.
    const auto squad = User::SquadContainer().GetData(hero->SquadID);
    if (param.IsCheckFieldTask && !squad) use.Flag |= HeroState_Dead;
    const auto march = squad ? Field::FieldTaskContainer().GetData(squad->FieldTaskID) : nullptr;
    if (param.IsCheckFieldTask && march) use.Flag |= FlagOf(*march);
    // A hero without a squad isn't reported as being elsewhere; only the field task check reports
    // him, as HeroState_Dead.
    if (param.CheckHostID && squad && squad->HostID != *param.CheckHostID) {
        use.Flag |= Host_Other;
        use.HostID = squad->HostID;
    }
    // The mask comes last and covers the flags from all the checks. It leaves TimedTaskEndTime and
    // HostID alone, so these can be set while Flag is 0.
    use.Flag &= param.CheckFlagMask;
    return use;
}

bool Util::CanRegistToDeck(const HeroObj& hero, const DeckRule& rule) {
    if (!rule.isVirtual && User::SquadContainer().IsUsingSquad(hero.SquadID)) return false;
    if (!hero.IsHeroUsableState(rule.isVirtual) || hero.GetMaxCommandPoint() <= 0) return false;
    const auto squad = User::SquadContainer().GetData(hero.SquadID);
    // Even a virtual deck needs a squad that has some host; only a real one needs it at rule.host.
    if (!squad || squad->HostID.IsEmpty() || (!rule.isVirtual && squad->HostID != rule.host)) return false;
    // An empty squad will do if the player has units of the hero's type to fill it with.
    return !rule.needsUnits || rule.isVirtual || squad->HasUnit() || User::UnitContainer().Contains(hero.GetUnitType());
}
std::vector<Ptr<const HeroObj>> Util::QueryRegisterableHeroes(std::span<const ObjID> excluded, const ObjID& host) {
    return User::HeroContainer().FindAll([&](const HeroObj& hero) {
        // Stricter than CanRegistToDeck alone: the hero must be in the Usual state and not be
        // excluded. These tests come first and spare the squad lookups for the others.
        return hero.HeroState == EnumHeroState::Usual && std::ranges::find(excluded, hero.MyObjID) == excluded.end() &&
               CanRegistToDeck(hero, {.host = host, .needsUnits = true});
    });
}
bool Util::CanUseSuppressionBattleHero(const HeroObj& hero) {
    const HeroGradeRow* const grade = hero.GetQDTGRADE();
    return grade && !grade->GetAssetName().empty();
}
bool Util::CanHeal(const HeroObj& hero) {
    return hero.HeroState == EnumHeroState::Wounded && !User::SquadContainer().IsUsingSquad(hero.SquadID);
}
std::int64_t Util::HealCost(const HeroObj& hero) {
    const HeroLevelRow* const row = hero.GetQDTTABLE();
    const auto task = HealingOf(hero.MyObjID);
    // 0 means that there is nothing to price: the hero isn't wounded, no healing is running, or
    // the table has no cost.
    if (hero.HeroState != EnumHeroState::Wounded || !row || row->RecoveryCost.empty() || !task) return 0;
    const auto left = static_cast<double>(GameTimer::GetTimeSpanFrom(task->EndTime).count());
    constexpr auto kRepair = BuffContents::EffectID(EnumBuffCategory::TimeRepair, EnumCategory::Hero);
    const auto price = BuffContents::Unit().GetBuffedAssetConsumption(kRepair, ContentValue(row->RecoveryCost.front()));
    // The share of time left, rounded to whole BP units. With half of the duration left and a
    // buffed price of 1000, the cost comes to about 500. The division is done in double, as whole
    // numbers would give 0 for any share below one.
    const std::int64_t part = std::llrint(left / static_cast<double>(task->Duration()) * BuffValue::BP);
    return BuffValue::REQUIREMENT(BuffValue::BPToREAL(part) * static_cast<double>(price.Value));
}
static bool IsHealing(const UserTimedTaskObj& task) {  // a task that was finished at once is kept for another moment
    return task.IsRunning() && !task.FinishedByAccel();
}
Ptr<const UserTimedTaskObj> Util::HealingOf(const ObjID& hero) {
    return User::UserTimedTaskManager().First(EnumAcceleration::Repair, [&](const UserTimedTaskObj& task) {
        return IsHealing(task) && task.TargetObjID.ContentID() == hero.ContentID();
    });
}
bool Util::HasWoundedHero() {
    // Goes through the tasks rather than the heroes, so a wounded hero without a running task
    // doesn't count.
    return User::UserTimedTaskManager().First(EnumAcceleration::Repair, [](const UserTimedTaskObj& task) {
        const auto hero = IsHealing(task) ? User::HeroContainer().GetData(task.TargetObjID) : nullptr;
        return hero && CanHeal(*hero);
    }) != nullptr;
}

}  // namespace game
