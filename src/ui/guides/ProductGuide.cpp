/*
 * Chooses which hero recommends products of the shop and puts his portrait or effect on screen.
 * ChooseGuide takes the first guide in list order that passes Qualifies, and otherwise the first
 * default one. Conditions are tested through the caller's isMet, which is IsGuideConditionMet
 * unless he replaces it. The functions for grade and product then work on a single guide. They
 * read the player's heroes and the shop at the time of the call, so a result shouldn't be kept for
 * long.
 */
#include "ui/guides/ProductGuide.h"

#include <algorithm>

#include "core/Enums.h"
#include "core/QDebug.h"
#include "core/math/Random.h"
#include "data/shown/LocalizedSprite.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/heroes/HeroContainer.h"
#include "model/items/InventoryContainer.h"
#include "platform/shop/PaymentManager.h"
#include "ui/controls/Controls.h"
#include "ui/shop/ShopEffectController.h"

namespace game {

// The value means something different in each category. An item condition asks for a shortage:
// with value 3 it holds for 0 to 3 items and fails at 4. A building needs at least that level. A
// hero or building that the player lacks fails the condition.
bool IsGuideConditionMet(const Guide&, const ObjID& condition) {
    const std::int64_t value = condition.Value1();
    switch (condition.Category()) {
        case EnumCategory::Hero: {
            const auto hero = User::HeroContainer().FindHeroByKind(static_cast<std::int64_t>(condition.KIND()));
            return hero && value < hero->GradeLevel;
        }
        case EnumCategory::Building: {
            const auto building =
                User::BuildingContainer().GetBuildingHighest(static_cast<eBuildingKind>(condition.KIND()));
            return building && building->BuildingLevel >= value;
        }
        case EnumCategory::Item:
            return User::InventoryContainer().GetItemCount(condition.ContentID()) <= value;
        default:
            QDebug::LogError("Error!!! Not Find Condition.Category : {0}", static_cast<int>(condition.Category()));
            return false;
    }
}

static bool Qualifies(const Guide& guide, const GuideWanted& wanted) {
    // Only packages count here, so a guide that names nothing but monthly products doesn't
    // qualify.
    const auto isOffered = [](std::int32_t kind) {
        const auto package = PaymentManager::PackageShop().GetbyKind(kind);
        return package && !package->bBuyItem;
    };
    const auto isNamed = [&](const ObjID& needed) {
        return std::ranges::find(guide.conditions, needed.ContentID(), &ObjID::ContentID) != guide.conditions.end();
    };
    constexpr int kAlways = 10'000;
    // A guide without products fails, since any_of is false for an empty list, but one without
    // conditions passes. The random roll comes last, so it is made only for guides that pass all
    // the other tests.
    return !guide.isDefault && COMMON_HERO_INFO::Instance().GetDEFAULT(guide.hero) &&
           std::ranges::any_of(guide.products, isOffered) && std::ranges::all_of(wanted.needed, isNamed) &&
           std::ranges::all_of(guide.conditions, [&](const ObjID& each) { return wanted.isMet(guide, each); }) &&
           (!wanted.usesRate || static_cast<std::int32_t>(RandomBelow(kAlways)) <= guide.rate);
}
std::optional<std::size_t> ChooseGuide(const std::vector<Guide>& guides, const GuideWanted& wanted) {
    auto chosen = std::ranges::find_if(guides, [&](const Guide& guide) { return Qualifies(guide, wanted); });
    // The default guide skips the tests of Qualifies, so neither its products nor its conditions
    // matter here.
    if (chosen == guides.end()) chosen = std::ranges::find(guides, true, &Guide::isDefault);
    if (chosen == guides.end()) return std::nullopt;
    return static_cast<std::size_t>(chosen - guides.begin());
}

std::optional<std::int32_t> GradeOfGuide(const Guide& guide) {
    const auto hero = User::HeroContainer().FindHeroByKind(guide.hero);
    // Tested before ownership, so a hero without a table row gives none rather than 0.
    if (!COMMON_HERO_INFO::Instance().GetDEFAULT(guide.hero)) return std::nullopt;
    if (!hero) return 0;
    if (hero->GradeLevel >= COMMON_CONST_INFO::CONST_PRODUCT_GUIDE_MAX_HERO_GRADE) return std::nullopt;
    return hero->GradeLevel;
}
std::int64_t RecommendedProduct(const Guide& guide) {
    std::int64_t product = 0;
    for (const std::int32_t kind : guide.products) {
        // A monthly product is only remembered, while a package ends the search. Monthly 5,
        // package 7, monthly 9 gives 7; without the package it would be 9.
        if (PaymentManager::MonthlyShop().GetbyMonthlyKind(kind)) {
            product = kind;
        } else if (PaymentManager::PackageShop().GetbyKind(kind)) {
            return kind;
        }
    }
    return product;
}

void GuideSpeaker::Show(const Guide& guide, Vec3 scale) {
    const auto* const hero = COMMON_HERO_INFO::Instance().GetDEFAULT(guide.hero);
    // The portrait and the effect exclude each other: a guide with an effect key hides the
    // portrait.
    game::Show(spr_Character, guide.effect.empty());
    if (guide.effect.empty() && hero) Util::SpriteTo(spr_Character, hero->FullPortraitSpriteKey);
    SceneObject* const shown = effect.Show(guide.effect);
    if (!shown) return;
    shown->localScale = scale;
    if (auto* const controller = shown->get<ShopEffectController>()) controller->SetActiveInsideEffect(false);
}

}  // namespace game
