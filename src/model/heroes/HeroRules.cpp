/*
 * Answers whether a hero can be recruited or raised by comparing the hero tables with the player's
 * own data, and collects the reasons against it as bit flags. Both checks start with ownership and
 * end with prices, which go through Lack. The two IsRelatedWith functions ask the other way round:
 * they start from some content and look for a hero that it still matters to.
 */
#include "model/heroes/HeroRules.h"

#include <algorithm>

#include "data/tables/COMMON_HERO_GRADE_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "model/User.h"
#include "model/base/ChronicleHelper.h"
#include "model/buffs/BuffContents.h"
#include "model/player/Prices.h"
#include "model/player/Requirements.h"

namespace game::Util {

static const COMMON_HERO_INFO& Heroes() {
    return COMMON_HERO_INFO::Instance();
}
// How much the player lacks of a hero's price. Buffs lower only its resources.
static std::int64_t Lack(const ObjID& price) {
    const bool isItem = price.Category() == EnumCategory::Item;
    const auto what = isItem ? EnumBuffCategory::ConsumeItem : EnumBuffCategory::ConsumeResource;
    return VerifyConsumption(
        {BuffContents::TargetID(EnumCategory::Hero, 0), BuffContents::EffectID(what, EnumCategory::Hero)}, price);
}

std::int64_t CanRecruitHero(std::uint64_t kind, bool checkAll) {
    using namespace RecruitHero;
    std::int64_t reasons = 0;
    if (User::HeroContainer().FindHeroByKind(static_cast<std::int64_t>(kind))) reasons |= Owned;
    if (reasons && !checkAll) return reasons;
    const auto* const row = Heroes().GetTABLE(static_cast<std::int64_t>(kind), 1);
    // Without a row there is nothing to check requirements or prices against, so this returns even
    // with checkAll.
    if (!row) return reasons | NoRow;
    if (!VerifyRequirements(row->Requirements)) reasons |= Requirements;
    if (reasons && !checkAll) return reasons;
    // A price that is neither a resource nor an item counts as unpaid here, whereas CanUpgradeHero
    // lets it pass.
    const auto isPaid = [](const ObjID& price) {
        const bool isPrice = price.Category() == EnumCategory::Resource || price.Category() == EnumCategory::Item;
        return isPrice && Lack(price) < 1;
    };
    // With checkAll the flags add up: a hero already owned whose price is short gives 2 | 16 = 18.
    // An empty price list counts as paid.
    return std::ranges::all_of(row->Consumptions, isPaid) ? reasons : reasons | Consumptions;
}

HeroStep HeroMaxGrade(std::int64_t kind) {
    const auto [grade, piece] = Heroes().GetHeroMaxGrade(kind);
    return {static_cast<std::int32_t>(grade), static_cast<std::int32_t>(piece)};
}
// Looks a single step ahead, so a hero who meets the requirements of several steps still gets the
// nearest one. A hero the player doesn't have gives {}, whose Grade of 0 callers test for.
HeroStep HeroMaxGradeByRequirement(std::int64_t kind) {
    const auto hero = User::HeroContainer().FindHeroByKind(kind);
    if (!hero) return {};
    const HeroStep now{hero->GradeLevel, hero->GradePiece}, next = GetHeroGrade(kind, now);
    const auto* const row = next == now ? nullptr : Heroes().GetGRADE(kind, next.Grade, next.Piece);
    return row && VerifyRequirements(row->Requirements, hero->MyObjID) ? next : now;
}

std::int64_t CanUpgradeHero(const ObjID& id, bool checkAll, const HeroStep& wanted) {
    using namespace UpgradeHero;
    const auto hero = User::HeroContainer().GetData(id);
    if (!hero) return NotOwned;
    const HeroStep now{hero->GradeLevel, hero->GradePiece}, most = HeroMaxGrade(hero->Kind());
    const HeroStep target = wanted.Grade != 0 ? wanted : GetHeroGrade(hero->Kind(), now);
    const bool isAtMost = now.Grade >= most.Grade && now.Piece == COMMON_HERO_GRADE_INFO::DEFAULT_GRADE_PIECE;
    const bool isAway = hero->HeroState == EnumHeroState::Imprisoned || hero->HeroState == EnumHeroState::Wounded;
    // Grade counts before piece: from grade 3 piece 2, both 3/3 and 4/0 are higher, but 3/1 isn't.
    const bool isHigher = target.Grade > now.Grade || (target.Grade == now.Grade && target.Piece > now.Piece);
    const auto* const row = Heroes().GetGRADE(hero->Kind(), target.Grade, target.Piece);

    std::int64_t reasons = 0;
    const auto refuse = [&](bool refused, Reason reason) {  // true: no need to look for more reasons
        if (refused) reasons |= reason;
        return reasons != 0 && !checkAll;
    };
    // With checkAll, refuse returns false each time, so the chain runs on and gathers flags. That
    // is why the bare !row stands before the requirements: it keeps a null row from being
    // dereferenced there.
    if (refuse(most.Grade == 0, NoMaxGrade) || refuse(isAtMost, AtMaxGrade) || refuse(isAway, Away) ||
        refuse(!isHigher, NotHigher) ||
        refuse(!ChronicleHelper::VerifyRequirement(EnumChronicleCategory::HeroLV, target.Grade).open, Chronicle) ||
        refuse(!row, NoRow) || !row || refuse(!VerifyRequirements(row->Requirements, id), Requirements)) {
        return reasons;
    }
    for (const ObjID& price : row->Consumptions) {
        const std::int64_t lack = Lack(price);  // 0 for what is neither an item nor a resource
        if (lack < 1) continue;
        // The substitute is needed one for one, and only for the shortfall: if 3 pieces are
        // missing, 3 of the substitute are asked for.
        const ObjID others = row->CombineConsumption.ModValue1(lack);
        const bool canCombine = !row->CombineConsumption.IsEmpty() && GetConsumptionState(others).IsEnough;
        if (!canCombine) return reasons | Consumptions;
        // The loop goes on, since a later price may still have no substitute; the result is then
        // 512 | 256 = 768.
        reasons |= CanCombine;
    }
    return reasons;
}
bool CanUpgradeHero(std::int64_t kind) {
    const auto hero = User::HeroContainer().FindHeroByKind(kind);
    // Only 0 counts, so a hero who could be raised with substitutes (CanCombine) gives false here.
    return hero && CanUpgradeHero(hero->MyObjID) == 0;
}

bool IsRelatedWith_RecruitHero(const ObjID& content) {
    const auto names = [&](List<ObjID> ids) {
        return std::ranges::find(ids, content.ContentID(), &ObjID::ContentID) != ids.end();
    };
    return std::ranges::any_of(Heroes().GetDEFAULT(), [&](const HeroRow& hero) {
        // Heroes the player already has are passed over by giving them no row.
        const auto* const row =
            User::HeroContainer().FindHeroByKind(hero.KIND) ? nullptr : Heroes().GetTABLE(hero.KIND, 1);
        return row && (names(row->Requirements) || names(row->Consumptions));
    });
}
bool IsRelatedWith_HeroUpgrade(const ObjID& content) {
    return std::ranges::any_of(Heroes().FindInHeroUpgradeConsume(content.ContentID()), [](std::int64_t kind) {
        const auto hero = User::HeroContainer().FindHeroByKind(kind);
        if (!hero || hero->HeroState == EnumHeroState::Imprisoned || hero->HeroState == EnumHeroState::Wounded) {
            return false;
        }
        const HeroStep most = HeroMaxGradeByRequirement(kind);
        // The step found is either the current one, which makes both comparisons false, or the
        // next one, which raises the grade or the piece.
        return most.Grade != 0 && (hero->GradeLevel < most.Grade || hero->GradePiece < most.Piece);
    });
}

}  // namespace game::Util
