/*
 * Works out what a departure costs and how long its march takes. CostOf visits the variant with
 * Costs, which picks a rule by the departure's type and the target's category. The rule fills a
 * DepartureCost with the usual prices in `origin` and the charged ones in `buffed`. Monster and
 * stage prices pass through Charge, which applies the player's buffs. CalcMoveInterval takes a
 * base speed from SpeedOf, lets the heroes' buffs change it and divides the distance by it.
 * Results reflect the player, buffs and field at the moment of the call, so they need a new call
 * when those change.
 */
#include "model/troops/Departures.h"

#include <algorithm>
#include <cmath>

#include "core/content/GuildBuildingKind.h"
#include "data/shown/Amount.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_EXPLOREBATTLE_INFO.h"
#include "data/tables/COMMON_FORGOTTENLABORATORY_INFO.h"
#include "data/tables/COMMON_MONSTER_INFO.h"
#include "model/User.h"
#include "model/base/ForgottenLabRules.h"
#include "model/buffs/BuffContents.h"
#include "model/field/Cities.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "model/heroes/HeroContainer.h"
#include "model/missions/SuppressionContainer.h"
#include "model/troops/DepartureMemory.h"
#include "model/troops/SquadContainer.h"

namespace game {

void SetStart(SquadDeparture& departure, const ObjID& startID) {
    std::visit(
        [&](auto& wanted) {
            // Tested at compile time for each alternative: a departure struct with a startID
            // member is covered without a change here, and the others stay untouched.
            if constexpr (requires { wanted.startID; }) wanted.startID = startID;
        },
        departure);
}

// What a departure costs

static std::int64_t AmountOf(const std::vector<ObjID>& prices, std::uint64_t content) {
    // Searches from the back, so the last entry wins when a content is listed twice, and amounts
    // aren't added up: 10 and then 30 of one content give 30.
    const auto last =
        std::find_if(prices.rbegin(), prices.rend(), [&](const ObjID& price) { return price.ContentID() == content; });
    return last == prices.rend() ? 0 : last->Value1();
}
std::int64_t DepartureCost::OriginOf(std::uint64_t content) const {
    return AmountOf(origin, content);
}
std::int64_t DepartureCost::BuffedOf(std::uint64_t content) const {
    return AmountOf(buffed, content);
}
ObjID DepartureCost::Shown() const {
    // std::ssize is signed, so the default index -1 fails the range check instead of turning into
    // a huge number.
    return shownIndex >= 0 && shownIndex < std::ssize(buffed) ? buffed[shownIndex] : ObjID();
}
DepartureCost::Look DepartureCost::ShownAs() const {
    // Compares by content and not by index, because the two lists can come from different table
    // columns. Origin 10 and buffed 8 give Discount. A content that `origin` lacks counts as 0
    // there, so a positive price for it shows as Surcharge. With no prices both are 0, which gives
    // Origin.
    const std::uint64_t content = Shown().ContentID();
    const std::int64_t before = OriginOf(content), now = BuffedOf(content);
    return now < before ? Look::Discount : now > before ? Look::Surcharge : Look::Origin;
}

static constexpr std::uint64_t kStamina =
    ObjID::MakeContentID(EnumCategory::Resource, EnumResourcePoint::CommanderHaviorPoint);

// Buffs make hunting cheaper, or free.
static void Charge(DepartureCost& cost, std::span<const ObjID> prices) {
    using namespace BuffContents;
    // `price` is a copy, so the table row behind the span keeps its values.
    for (ObjID price : prices) {
        if (price.ContentID() == kStamina) {
            constexpr auto kHunt = EffectID(EnumBuffCategory::ConsumeResource, EnumCategory::ToHuntMonster);
            const std::int64_t amount = Commander.GetBuffedQuantity(kHunt, price.Value1());
            if (amount < price.Value1()) {
                // The difference is negative: a price of 10 buffed to 8 makes the tag from -2.
                cost.discountTag = Util::MakeAmountString(amount - price.Value1(), {.fullset = true});
            }
            price = ObjID(price.ContentID(), amount, price.Value2());
        }
        cost.buffed.push_back(price);
    }
    // Runs after the loop because Shown() reads `buffed`, and needs a shownIndex that the caller
    // has set before. The waiver is looked up just when the shown price is stamina.
    if (cost.Shown().ContentID() != kStamina) return;
    cost.isFree = Commander.ExistsBuff(EffectID(EnumBuffCategory::ExistFreeCommanderHavoir));
    cost.freeContent = kStamina;
}

// Attacks on much weaker players cost more.
static std::int64_t CalcPvpConsumePoint(int attackerLevel, int defenderLevel) {
    using Const = COMMON_CONST_INFO;
    const int gap = attackerLevel - defenderLevel;
    // A defender at or above this level costs the base rate, however wide the gap is. Below it,
    // the second threshold is tested before the first, so a gap that reaches both gets the second
    // rate.
    if (defenderLevel >= Const::PVP_PENALTY_MAX_TARGET_LEVEL) return Const::PVP_BASE_USE_POINT;
    if (gap >= Const::PVP_PENALTY_LOW_LEVEL_2) return Const::PVP_PENALTY_USE_POINT_2;
    if (gap >= Const::PVP_PENALTY_LOW_LEVEL_1) return Const::PVP_PENALTY_USE_POINT_1;
    return Const::PVP_BASE_USE_POINT;
}
static DepartureCost CostOfPlayer(int level, std::int64_t guild) {
    // Bases of the player's own guild cost nothing. The IsEmpty check comes first, since a player
    // without a guild could otherwise match a base whose guild id says that it has none either.
    if (!User::Instance().GuildID.IsEmpty() && guild == User::GuildDBID()) return {};
    constexpr auto kPoint = EnumResourcePoint::CommanderPointSack;
    const std::int64_t base = COMMON_CONST_INFO::PVP_BASE_USE_POINT;
    // `origin` holds the base rate and `buffed` the rate for this level gap, so ShownAs() reports
    // a surcharge exactly when the penalty rate is the higher one.
    return {.origin = {ObjID(EnumCategory::Resource, kPoint, base)},
            .buffed = {ObjID(EnumCategory::Resource, kPoint, CalcPvpConsumePoint(User::CastleLevel(), level))},
            .shownIndex = 0,
            .surchargeText = Util::Text("COMMON_MESSAGE_PENALTY_LOWLEVEL"),
            .acceptedLack = kPoint,
            .acceptQuestion = Util::Text("E_FIELD_TASK_NOT_ENOUGH_PVPPOINT")};
}
static DepartureCost CostOfMonster(std::uint64_t kind, EnumFieldTaskRally rally) {
    const auto* const monster = COMMON_MONSTER_INFO::Instance().GetTABLE(static_cast<std::int64_t>(kind));
    if (!monster) return {};
    const auto type = static_cast<EnumMonsterType>(monster->Type);
    const bool isRaid = type == EnumMonsterType::GuildRaid, isRally = rally != EnumFieldTaskRally::Single;
    // For a raid both lists start from the join price, so just buffs can make them differ. For
    // other monsters `origin` stays the single attack's price even in a rally: with 10 alone and 5
    // to join, a rally shows 5 as a discount from 10.
    const auto& origin = isRaid ? monster->ConsumptionsJoin : monster->Consumptions;
    DepartureCost cost{.origin = {origin.begin(), origin.end()}, .shownIndex = 0};
    if (!isRaid && isRally && User::CastleLevel() <= COMMON_CONST_INFO::FIELD_RALLY_POINT_DISCOUNT_NOTICE_HQ_LV) {
        cost.discountText = Util::Text(type == EnumMonsterType::Empire ? "COMMON_MESSAGE_INFO_CORPS_RALLY_BONUS"
                                                                       : "COMMON_MESSAGE_INFO_RALLY_BONUS");
    }
    // Comes after shownIndex is set, because Charge looks at the shown price to decide on the
    // waiver.
    Charge(cost, isRaid || isRally ? monster->ConsumptionsJoin : monster->Consumptions);
    return cost;
}
// Only the first price of a stage counts. With `isFree`, the stage itself waives it.
static DepartureCost CostOfStage(const List<ObjID>& prices, bool isFree) {
    if (prices.empty()) return {};
    DepartureCost cost{.origin = {prices[0]}, .shownIndex = 0};
    // Charge reads `origin` through a span while it appends to `buffed`, so the span stays valid.
    // It must not add to `origin`.
    Charge(cost, cost.origin);
    // Either a buff or the stage is enough. The content is then set again, because Charge leaves
    // freeContent at 0 for a price that isn't stamina, and the stage can waive such a price too.
    cost.isFree = cost.isFree || isFree;
    cost.freeContent = prices[0].ContentID();
    return cost;
}

namespace {
struct Costs {
    // Takes FieldDeparture and RallyDeparture, the structs with a targetLevel. The constraint
    // makes it win over the catch-all overload below, which would call them free.
    template <class Field>
    requires requires(Field field) { field.targetLevel; }
    DepartureCost operator()(const Field& field) const {
        // Other kinds, such as Scout, City and Transport, cost nothing here, even when the target
        // is a player's base.
        if (field.kind != EnumFieldTaskKind::Move && field.kind != EnumFieldTaskKind::SquadSupport) return {};
        if (field.targetID.Category() == EnumCategory::IsleUser) {
            return CostOfPlayer(field.targetLevel, field.targetGuild);
        }
        if (field.targetID.Category() == EnumCategory::Monster) {
            return CostOfMonster(field.targetID.KIND(), RallyOf(field));
        }
        return {};
    }
    DepartureCost operator()(const ForgottenLabDeparture& lab) const {
        const auto* const stage = COMMON_FORGOTTENLABORATORY_INFO::Instance().GetTABLE(lab.stageKind);
        if (!stage) return {};
        return CostOfStage(stage->Consumptions,
                           Util::GetForgottenStageState(lab.stageKind) == ForgottenStageState::CLEAR);
    }
    DepartureCost operator()(const auto&) const { return {}; }  // other departures are free

private:
    static EnumFieldTaskRally RallyOf(const FieldDeparture& field) { return field.rally; }
    // A RallyDeparture has no `rally` field. Joining counts as RallyMember, which leads
    // CostOfMonster to the join price.
    static EnumFieldTaskRally RallyOf(const RallyDeparture&) { return EnumFieldTaskRally::RallyMember; }
};
}  // namespace
DepartureCost CostOf(const SquadDeparture& departure) {
    return std::visit(Costs(), departure);
}
DepartureCost CostOf(const gen::COMMON_EXPLOREBATTLE_INFO_STAGE& stage) {
    return CostOfStage(stage.Consumptions, User::SuppressionContainer().IsExploreTutorialBattle(stage.KIND));
}

// How long the way takes

namespace {
struct Speed {
    std::int64_t base;  // cells in 100 seconds
    EnumCategory effect;
};
}  // namespace

static Speed SpeedOf(EnumFieldTaskKind kind, const ObjID& target) {
    using Const = COMMON_CONST_INFO;
    using enum EnumCategory;
    const Speed war{Const::FIELD_PVP_SPEED, ToAttackUser}, gathering{Const::FIELD_RESOURCE_SPEED, NoneCategory};
    switch (kind) {
        case EnumFieldTaskKind::Move: {
            // The kind is read as a guild building only after the category matches, since kinds of
            // other categories would mean something else.
            const bool isOfGuild = target.Category() == GuildBuilding &&
                                   Util::IsResourceBuilding(static_cast<EnumGuildBuildingKind>(target.KIND()));
            if (isOfGuild || target.Category() == IsleResource) return gathering;
            const auto monster = static_cast<std::int64_t>(target.KIND());
            const bool isHunt = target.Category() == Monster && !COMMON_MONSTER_INFO::Instance().IsEmpire(monster);
            // Only monsters outside the Empire get the hunting speed and its buffs. Empire
            // monsters and players' bases fall under `war`.
            return isHunt ? Speed{Const::FIELD_BASE_SPEED, ToHuntMonster} : war;
        }
        case EnumFieldTaskKind::Scout:
            return {Const::FIELD_OBSERVE_SPEED, ToScoutOutTarget};
        case EnumFieldTaskKind::City:
            return {Util::IsCapital(target) ? Const::FIELD_SIEGEWAR_CAPITAL_SPEED : Const::FIELD_SIEGEWAR_SPEED,
                    ToAttackUser};
        case EnumFieldTaskKind::Transport:
            return {Const::FIELD_TRANSPORT_SPEED, NoneCategory};
        default:
            return war;
    }
}
std::optional<std::int64_t> CalcMoveInterval(EnumFieldTaskKind kind, std::span<const ObjID> heroes,
                                             const ObjID& startID, const ObjID& targetID, const ObjID& finalID) {
    using namespace BuffContents;
    const auto start = Field::FieldObjectContainer().GetData(startID);
    const auto target = Field::FieldObjectContainer().GetData(targetID);
    if (kind == EnumFieldTaskKind::None || !start || !target) return std::nullopt;
    std::vector<Ptr<const HeroObj>> troop;
    for (const ObjID& id : heroes) {
        // Heroes that the container doesn't know are left out, so they add no buffs and don't make
        // the call fail.
        if (auto hero = User::HeroContainer().GetData(id)) troop.push_back(std::move(hero));
    }
    // The speed depends on `finalID`, the distance below on `targetID`: a squad on its way to a
    // rally's meeting place moves at the speed for the rally's real target.
    const Speed usual = SpeedOf(kind, finalID);
    const auto effect = EffectID(EnumBuffCategory::FieldSpeed, usual.effect);
    const auto speed = static_cast<float>(GetTroopQuantity(troop, effect, usual.base));
    const float distance =
        std::hypot(static_cast<float>(target->PosX - start->PosX), static_cast<float>(target->PosY - start->PosY));
    constexpr float kSlowest = 0.0001f, kInstead = 40;
    // Speed is in cells per 100 seconds, hence the 100,000 milliseconds. From (0,0) to (3,4) is 5
    // cells, which at speed 50 takes 5 * 100,000 / 50 = 10,000 ms. A speed of 0 would divide by
    // zero, so 40 replaces it, giving 12,500 ms. Fractions of a millisecond are cut off.
    return static_cast<std::int64_t>(distance * 100'000 / (speed <= kSlowest ? kInstead : speed));
}

std::vector<ObjID> GetAutoRegistSquads(EnumCategory category, std::uint64_t kind) {
    std::vector<ObjID> squads;
    for (const std::int32_t heroKind : SquadAutoRegist::Get(category, kind)) {
        const auto hero = User::HeroContainer().FindHeroByKind(heroKind);
        // A remembered hero may be gone or have no squad now. Such entries are skipped, so the
        // result can be shorter than the remembered list.
        const auto squad = hero ? User::SquadContainer().GetData(hero->SquadID) : nullptr;
        if (squad) squads.push_back(squad->MyObjID);
    }
    return squads;
}

}  // namespace game
