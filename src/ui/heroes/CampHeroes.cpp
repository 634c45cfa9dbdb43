/*
 * Builds the hero list of the camp, picks the hero to show first, and fills the list's rows. Each
 * CampHero is a snapshot of what a row shows, taken from the model when it is built. CampHeroes
 * sorts these snapshots by urgency, then strength. WhoNeedsHim searches the hero container itself
 * and turns to that list only when no hero stands out.
 */
#include "ui/heroes/CampHeroes.h"

#include <algorithm>
#include <tuple>

#include "data/shown/FontColor.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "model/User.h"
#include "model/heroes/HeroContainer.h"
#include "model/heroes/HeroGrowth.h"
#include "model/heroes/HeroRules.h"
#include "model/player/NewMarkContainer.h"

namespace game {

using namespace EnumHeroUseStateFlag;

// CanUpgradeHero returns flags for which 0 means that nothing stands in the way. The CanCombine
// bit is masked out, so a result with that bit alone still counts as able to rise.
static bool CanGradeUp(const HeroObj& hero) {
    return (Util::CanUpgradeHero(hero.MyObjID) & ~std::int64_t{Util::UpgradeHero::CanCombine}) == 0;
}

CampHero::CampHero(const HeroObj& hero)
    : TutorialSheetItem{ObjID(hero.MyObjID.ContentID())},
      id(hero.MyObjID),
      shown(hero),
      use(Util::MakeUserHeroUseState({.HeroID = hero.MyObjID,
                                      .IsCheckHeroState = true,
                                      .IsCheckFieldTask = true,
                                      .CheckHostID = User::Instance().IsleObjID})),
      isNew(std::ranges::any_of(User::NewMarkContainer().GetCollection(EnumNewMark::Hero),
                                [&](const ObjID& mark) { return mark.KIND() == hero.MyObjID.KIND(); })),
      canGradeUp(CanGradeUp(hero)) {}

// The key sorts in ascending order, so flags are negated to put true first and numbers are negated
// to put the greatest first. A new hero of level 1 thus comes before a captured one of level 50,
// as isNew is compared before all else. The kind at the end settles ties.
std::vector<CampHero> CampHeroes() {
    using Key = std::tuple<bool, bool, bool, int, int, std::int64_t, std::int64_t>;
    std::vector<CampHero> rows;
    std::vector<std::pair<Key, std::size_t>> order;  // keys and indices, as the rows are too large to sort
    for (const auto& [id, hero] : User::HeroContainer().Repository()) {
        // This reference holds only until the next emplace_back, which may move the rows; the key
        // is therefore built in the same turn.
        const CampHero& row = rows.emplace_back(*hero);
        order.push_back({{!row.isNew, !(row.use.Flag & HeroState_Imprisoned), !(row.use.Flag & HeroState_Wounded),
                          -hero->Level, -hero->GradeLevel, -hero->GetBattlePowerRuntime(), hero->Kind()},
                         order.size()});
    }
    std::ranges::sort(order);
    std::vector<CampHero> sorted;
    sorted.reserve(rows.size());
    // Each index occurs once in order, so no row is moved from twice.
    for (const auto& [key, row] : order) sorted.push_back(std::move(rows[row]));
    return sorted;
}

// Each search runs only if those before it found nobody. Being new gives no priority here; it
// counts only in the final step, through the order of CampHeroes.
ObjID WhoNeedsHim() {
    using Consts = COMMON_CONST_INFO;
    // Rarity 5 at level 10 gives (-5, -10) and comes before rarity 4 at level 60. highFirst
    // compares the level first and would pick the other hero.
    const auto rareFirst = [](const HeroObj& hero) { return std::tuple(-hero.Rare(), -hero.Level, hero.Kind()); };
    const auto highFirst = [](const HeroObj& hero) { return std::tuple(-hero.Level, -hero.Rare(), hero.Kind()); };
    const auto firstWho = [](const auto& needsHim, const auto& order) {
        const auto heroes = User::HeroContainer().FindAll(needsHim);
        const auto first = std::ranges::min_element(heroes, {}, [&](const auto& hero) { return order(*hero); });
        // An empty ObjID says that no hero matched, and sends the caller on to the next search.
        return first == heroes.end() ? ObjID() : (*first)->MyObjID;
    };
    const auto firstWhoIs = [&](EnumHeroState state) {
        return firstWho([&](const HeroObj& hero) { return hero.HeroState == state; }, rareFirst);
    };
    ObjID id = firstWhoIs(EnumHeroState::Imprisoned);
    if (id.IsEmpty()) id = firstWhoIs(EnumHeroState::Wounded);
    if (id.IsEmpty()) id = firstWho(CanGradeUp, rareFirst);
    // Level-ups are suggested only within a range of HQ levels set in the tables; outside it this
    // search is skipped.
    if (id.IsEmpty() && Util::CanBestLvHeroLevelUp(Consts::HERO_LEVEL_UP_NUDGE_MIN_HQ_LEVEL,
                                                   Consts::HERO_LEVEL_UP_NUDGE_MAX_HQ_LEVEL)) {
        id = firstWho([](const HeroObj& hero) { return Util::CanLevelUpHero(hero.MyObjID); }, highFirst);
    }
    if (!id.IsEmpty()) return id;
    const std::vector<CampHero> heroes = CampHeroes();
    return heroes.empty() ? ObjID() : heroes.front().id;
}

// An unknown ID gives an empty squad, so the block can still be drawn.
static SquadUnits LedBy(const ObjID& id) {
    const auto hero = User::HeroContainer().GetData(id);
    if (!hero) return {};
    SquadUnits squad = UnitsOf(*hero);
    squad.most = hero->GetMaxCommandPoint();  // also for a hero who has no squad yet
    return squad;
}
void CampHeroBlock::OnUpdatedBlock(const CampHero& hero) {
    heroSlot->Show(hero.shown, {.use = hero.use});
    (*heroSlot)->ShowNudgeNew(hero.isNew);
    (*heroSlot)->ShowNudgeUpgrade(hero.canGradeUp);
    (*heroSlot)->SetSelect(hero.isSelected);
    // The row holds no squad unless the window has set one, so the hero's own is read from the
    // model at each update.
    units.Show(hero.edited ? *hero.edited : LedBy(hero.id));
    Util::LabelColorTo(units.m_lblCC, FONT_COLOR::WHITE_1);  // white, not red: here a squad may have room left
}

}  // namespace game
