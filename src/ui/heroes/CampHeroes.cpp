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
      canGradeUp((Util::CanUpgradeHero(hero.MyObjID) & ~std::int64_t{Util::UpgradeHero::CanCombine}) == 0) {}

std::vector<CampHero> CampHeroes() {
    struct Keyed {
        std::tuple<bool, bool, bool, int, int, std::int64_t, std::int64_t> key;
        CampHero row;
    };
    std::vector<Keyed> keyed;
    for (const auto& [id, hero] : User::HeroContainer().Repository()) {
        CampHero row(*hero);
        keyed.push_back({{!row.isNew, !(row.use.Flag & HeroState_Imprisoned), !(row.use.Flag & HeroState_Wounded),
                          -hero->Level, -hero->GradeLevel, -hero->GetBattlePowerRuntime(), hero->Kind()},
                         std::move(row)});
    }
    std::ranges::sort(keyed, {}, &Keyed::key);
    std::vector<CampHero> rows;
    for (Keyed& each : keyed) rows.push_back(std::move(each.row));
    return rows;
}

ObjID WhoNeedsHim(const std::vector<CampHero>& heroes) {
    using Consts = COMMON_CONST_INFO;
    const bool mayRise =
        Util::CanBestLvHeroLevelUp(Consts::HERO_LEVEL_UP_NUDGE_MIN_HQ_LEVEL, Consts::HERO_LEVEL_UP_NUDGE_MAX_HQ_LEVEL);
    using Key = std::tuple<int, std::int64_t, std::int64_t, std::int64_t>;  // the least of them is the one
    const auto keyOf = [&](const CampHero& hero) -> Key {
        const auto object = User::HeroContainer().GetData(hero.id);
        const std::int64_t rare = object ? object->Rare() : 0, level = hero.shown.level, kind = hero.shown.kind;
        if (hero.use.Flag & HeroState_Imprisoned) return {0, -rare, -level, kind};
        if (hero.use.Flag & HeroState_Wounded) return {1, -rare, -level, kind};
        if (hero.canGradeUp) return {2, -rare, -level, kind};
        if (mayRise && Util::CanLevelUpHero(hero.id)) return {3, -level, -rare, kind};
        return {4, 0, 0, 0};  // the first in the list
    };
    const auto first = std::ranges::min_element(heroes, {}, keyOf);
    return first == heroes.end() ? ObjID() : first->id;
}

void CampHeroBlock::OnUpdatedBlock(const CampHero& hero) {
    heroSlot->Show(hero.shown, {.use = hero.use});
    (*heroSlot)->ShowNudgeNew(hero.isNew);
    (*heroSlot)->ShowNudgeUpgrade(hero.canGradeUp);
    (*heroSlot)->SetSelect(hero.isSelected);
    units.Show(hero.squad);
    Util::LabelColorTo(units.m_lblCC, FONT_COLOR::WHITE_1);  // here a squad may well have room
}

}  // namespace game
