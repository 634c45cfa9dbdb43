/*
 * Judges whether a piece of equipment can be crafted, with its price and materials after buffs,
 * and finds the best tier of a set to offer. LookAtCraft reads the recipe and checks resources and
 * materials in separate passes, because different buffs apply to them. FindCraftableTier calls it
 * for one piece after another and uses only part of its verdict.
 */
#include "model/items/Crafting.h"

#include <algorithm>

#include "core/Enums.h"
#include "data/tables/COMMON_ITEM_CRAFT_INFO.h"
#include "data/tables/COMMON_ITEM_EQUIP_INFO.h"
#include "data/tables/COMMON_ITEM_EQUIP_SET_INFO.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/buffs/BuffContents.h"
#include "model/events/MissionEventManager.h"
#include "model/player/Prices.h"
#include "model/player/Requirements.h"

namespace game {

static constexpr std::uint64_t kTarget = BuffContents::TargetID(EnumCategory::Craft, 0);
static constexpr std::uint64_t kPrice =
    BuffContents::EffectID(EnumBuffCategory::ConsumeResourceProduct, EnumCategory::Craft);

static std::int64_t PriceBeforeEvent(const ContentValue& price) {
    const BuffQuery query{.target = kTarget, .effect = kPrice};
    // The player's buffs are summed without those that events contribute; the guild's are fetched
    // apart and added.
    const BuffValue own = User::CUserBuffManager().GetBuffValue(
        query, [](const BuffSource& source) { return source.contributor != eBuffContributor::Event; });
    const BuffValue buffs = own + BuffContents::GetGuildBuffValue(query);
    return BuffValue::REQUIREMENT(buffs.Buff(static_cast<double>(price.Value)));
}

bool HasWorkshop() {
    const auto workshop = User::BuildingContainer().FindBuilding(eBuildingKind::EQUIPMENT_FACTORY);
    return workshop && workshop->BuildingStatus == eBuildingStatus::Enable;
}
Crafting LookAtCraft(std::int64_t kind) {
    const auto* const recipe = COMMON_ITEM_CRAFT_INFO::Instance().GetTABLE(kind);
    // The recipe and the equipment share the kind as their key, and both rows must exist.
    // Otherwise the result stays at its defaults.
    if (!recipe || !COMMON_ITEM_EQUIP_INFO::Instance().GetTABLE(kind, 0)) return {};
    // hasMaterials and canPay start as true and can only be lowered below, so a recipe without
    // such needs passes.
    Crafting craft{.isKnown = true,
                   .canBeMade = recipe->Type != EnumCraftType::CraftImpossible,
                   .isUnlocked = Util::VerifyRequirements(recipe->Requirements),
                   .hasMaterials = true,
                   .canPay = true,
                   .discount = MissionEventManager::CalcPriceDiscountEventValue(kTarget, kPrice)};
    for (const ContentValue& price : Util::ConvertConsumptions(recipe->Consumptions, 1)) {
        if (price.Category() != EnumCategory::Resource) continue;
        const ContentValue own = BuffContents::Craft.GetBuffedAssetConsumption(kPrice, price);
        // Tested against the buffed price, so a discount can make a piece affordable.
        if (!Util::VerifyConsumptionNew(own)) craft.canPay = false;
        craft.price = ObjID(own.ContentID, own.Value);
        craft.priceBeforeEvent = PriceBeforeEvent(price);
    }
    const BuffQuery ofItems{.target = kTarget,
                            .effect = BuffContents::EffectID(EnumBuffCategory::ConsumeItem, EnumCategory::Craft)};
    for (const ObjID& need : recipe->Consumptions) {
        if (need.Category() == EnumCategory::Resource) continue;
        if (need.Category() == EnumCategory::Item) {
            // The listed amount is the one after buffs, not the recipe's own.
            craft.materials.push_back(need.ModValue1(Util::CalcConsumption(ofItems, need)));
            if (Util::VerifyConsumption(ofItems, need) != 0) craft.hasMaterials = false;
        } else if (!Util::VerifyConsumptionNew(ContentValue(need))) {
            // Needs that are neither resources nor items are checked without a buff and don't
            // appear in materials.
            craft.hasMaterials = false;
        }
    }
    return craft;
}

std::optional<std::int32_t> FindCraftableTier(std::int64_t set, std::int64_t place) {
    const auto& sets = COMMON_ITEM_EQUIP_SET_INFO::Instance();
    const auto lowest = sets.TryGetMinTier(set), highest = sets.TryGetMaxTier(set);
    if (!lowest || !highest) return std::nullopt;
    // Goes from the highest tier down, so the first hit is the best: with tiers 1 to 5 and only 1
    // to 3 unlocked, the answer is 3.
    for (auto tier = static_cast<std::int32_t>(*highest); tier >= *lowest; --tier) {
        for (const auto* piece : COMMON_ITEM_EQUIP_INFO::Instance().GetCommanderEquipListBySetGroup(set, tier, false)) {
            const Crafting craft = piece->Pos == place ? LookAtCraft(piece->KIND) : Crafting();
            // Materials and price are left out on purpose of the search: a tier counts even if the
            // player can't afford it yet.
            if (craft.isKnown && craft.isUnlocked && craft.canBeMade) return tier;
        }
    }
    // With no hit the lowest tier is returned, so a value doesn't prove that the piece can be
    // crafted.
    return static_cast<std::int32_t>(*lowest);
}

}  // namespace game
