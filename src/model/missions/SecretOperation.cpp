/*
 * Joins an operation's table row with the player's own mission of the same kind, and prices the
 * renewal of the offers. Either half may be missing: without a row the getters give 0 or false,
 * and without a mission State() reports the operation as offered. GetOperationRenewal reads the
 * row for the highest operation center, tests both ways to a free renewal, and only then asks
 * GoldForRenewal for a price.
 */
#include "model/missions/SecretOperation.h"

#include <algorithm>

#include "core/content/ObjIDAnalyzer.h"
#include "core/time/GameTimer.h"
#include "data/tables/COMMON_BUILDING_OPERATIONCENTER_INFO.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/base/BuildingKinds.h"
#include "model/buffs/BuffContents.h"
#include "model/player/Prices.h"

namespace game {

SecretOperation::SecretOperation(std::int64_t kind)
    : row(COMMON_UNIT_MISSION_INFO::Instance().GetTABLE(kind)),
      mission(User::UnitMissionContainer().GetUnitMissionByKind(kind)) {}
std::int64_t SecretOperation::Heroes() const {
    return row && !row->Limitations.empty() ? row->Limitations[0].Value2() : 0;
}
std::int64_t SecretOperation::Seconds() const {
    using namespace BuffContents;
    constexpr auto kTime = EffectID(EnumBuffCategory::TimeProcess, EnumCategory::UnitMission);
    return row ? Building.GetBuffedTime(kTime, row->PlayTime) : 0;
}
bool SecretOperation::IsRecommended(std::int64_t hero) const {
    const auto isHe = [&](const ObjID& recommended) { return recommended.KIND() == static_cast<std::uint64_t>(hero); };
    return row && std::ranges::any_of(row->AddLimitations, isHe);
}

static std::int64_t GoldForRenewal(const COMMON_BUILDING_OPERATIONCENTER_INFO::tagTABLE& row, std::int64_t paidOnes) {
    const ObjID gold =
        ObjIDAnalyzer::FindInConsumptions(row.UpdateConsumptions, EnumCategory::Resource, EnumResourcePoint::Gold);
    if (gold.IsEmpty()) return 0;
    // The growth counts once per paid renewal: with an ADD of 10, the third paid one hands 30 to
    // ApplyConsumption.
    const BuffValue growth = ObjIDAnalyzer::FindInElements(row.UpdateAccumulate, gold.ContentID());
    ContentValue price(gold);
    Util::ApplyConsumption(price, {growth.ADD * paidOnes, growth.MUL * paidOnes});
    return price.Value;
}
OperationRenewal GetOperationRenewal() {
    const auto& buildings = User::BuildingContainer();
    const auto center = buildings.OperationCenter();
    const auto* const row = COMMON_BUILDING_OPERATIONCENTER_INFO::Instance().GetTABLE(
        buildings.GetBuildingHighestLevel(eBuildingKind::OPERATIONCENTER));
    if (!center || !row) return {.isFree = true};
    // Both times are in milliseconds, but UpdateTime is in seconds, hence the division.
    const std::int64_t passed = (GameTimer::Now().count() - center->refreshTime) / 1000;
    const std::int64_t left = std::int64_t{row->UpdateTime} - passed;
    // With a FreeMaxCount of 3, a refreshCount of 2 gives 0, so the next renewal is free; a
    // refreshCount of 3 gives 1, the first paid one.
    const std::int64_t paidOnes = center->refreshCount - row->FreeMaxCount + 1;  // including the next renewal
    if (left < 1 || paidOnes < 1) return {.isFree = true};
    return {.gold = GoldForRenewal(*row, paidOnes), .secondsLeft = left};
}

}  // namespace game
