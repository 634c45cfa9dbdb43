/*
 * Creates the object for a building's kind and fills it from the server's record. Each SetData
 * here lets BuildingObj take the common part first and then reads the description as the message
 * of its own kind. Some kinds keep the result in their fields; others hand it to containers of
 * User, which then hold the state, so that storing a building also updates missions, plunder or
 * attendance. A description that can't be read empties the goods of the simple kinds, while
 * castle, market and others return early and leave their own fields as they were.
 */
#include "model/base/BuildingKinds.h"

#include <algorithm>

#include "core/content/ObjIDAnalyzer.h"
#include "core/events/Raise.h"
#include "core/time/GameTimer.h"
#include "data/local/LocalData.h"
#include "data/tables/COMMON_BUILDING_CASTLE_INFO.h"
#include "data/tables/COMMON_BUILDING_INFO.h"
#include "model/User.h"
#include "model/base/AchievementContainer.h"
#include "model/base/AttendanceContainer.h"
#include "model/base/ForgottenLabContainer.h"
#include "model/base/PlunderContainer.h"
#include "model/buffs/BuffContents.h"
#include "model/missions/MachineGunModeContainer.h"
#include "model/missions/SniperModeContainer.h"
#include "model/missions/SuppressionContainer.h"
#include "model/missions/UnitMissionContainer.h"
#include "net/messages/Nested.h"
#include "net/messages/Take.h"
#include "net/proto/INFO_BUILDING.h"
#include "platform/shop/PaymentManager.h"
#include "platform/shop/ShopRules.h"

namespace game {

// Keeps only the content and the count of each good.
static std::vector<ObjID> GoodsOf(const proto::List<proto::INFO_OBJID>& records) {
    std::vector<ObjID> goods;
    for (const ObjID good : records) {
        // The count is passed on as a 32-bit number, so it has to stay within 2,147,483,647 to
        // arrive unchanged.
        goods.push_back(good.ModDatabaseID(static_cast<std::int32_t>(good.Value1())));
    }
    return goods;
}

// Kinds that keep nothing but their goods.

struct ManufacturableBuildingObj final : BuildingObj {
    using BuildingObj::BuildingObj;
    void SetData(const proto::INFO_BUILDING& record) override {
        BuildingObj::SetData(record);
        const Nested<proto::INFO_BUILDING_DESC_PRODUCT> made(record.Description());
        // Without a readable description the list becomes empty, so that goods from an earlier
        // record don't stay behind.
        BuildingGoods = made ? GoodsOf(made->Goods()) : std::vector<ObjID>();
    }
    bool PossibleProduct() const override { return true; }
};
struct EvacuateBuildingObj final : BuildingObj {
    using BuildingObj::BuildingObj;
    void SetData(const proto::INFO_BUILDING& record) override {
        BuildingObj::SetData(record);
        const Nested<proto::INFO_BUILDING_DESC_BUNKER> sheltered(record.Description());
        BuildingGoods = sheltered ? GoodsOf(sheltered->Goods()) : std::vector<ObjID>();
    }
    bool PossibleProduct() const override { return true; }
};
struct RepairableBuildingObj final : BuildingObj {
    using BuildingObj::BuildingObj;
    void SetData(const proto::INFO_BUILDING& record) override {
        BuildingObj::SetData(record);
        const Nested<proto::INFO_BUILDING_DESC_REPAIR> units(record.Description());
        BuildingGoods = units ? GoodsOf(units->Goods()) : std::vector<ObjID>();
        RepairUnits = units ? GoodsOf(units->RepairUnits()) : std::vector<ObjID>();
    }
    bool PossibleProduct() const override { return true; }
};
struct SecretSafeBuildingObj final : BuildingObj {
    using BuildingObj::BuildingObj;
    // As this never changes, BuildingContainer sees a change of readiness only when the safe
    // wasn't known before: a missing building counts as not ready. Later records don't put it into
    // changedGoodsSet.
    bool ReadyForAssignGoods() const override { return true; }
};

// Kinds whose data goes into another container.

template <class Container, class Records>
static void Replace(Container& container, const Records& records) {
    // An empty list clears the container instead of going through Refresh.
    records.empty() ? container.Clear() : container.Refresh(records);
}

struct OperationCenterExploreObj final : BuildingObj {
    using BuildingObj::BuildingObj;
    void SetData(const proto::INFO_BUILDING& record) override {
        BuildingObj::SetData(record);
        const Nested<proto::INFO_BUILDING_DESC_OPERATIONCENTER_EXPLORE> center(record.Description());
        if (!center) return;
        auto& stages = User::SuppressionContainer();
        Take(stages.FieldTaskID, center->FieldTaskID());
        // Steps are only added here; this method takes no earlier ones out.
        for (const std::int32_t step : center->ClearPointSteps()) stages.InsertClearPointStep(step);
        Replace(stages, center->SuppressionRecords());
    }
};
struct ForgottenLabBuildingObj final : BuildingObj {
    using BuildingObj::BuildingObj;
    void SetData(const proto::INFO_BUILDING& record) override {
        BuildingObj::SetData(record);
        const Nested<proto::INFO_BUILDING_DESC_FORGOTTENLAB> lab(record.Description());
        if (!lab) return;
        auto& stages = User::ForgottenLabContainer();
        stages.SetBuildingInfo(*lab);
        Replace(stages, lab->Records());
    }
};
struct SniperModeBuildingObj final : BuildingObj {
    using BuildingObj::BuildingObj;
    void SetData(const proto::INFO_BUILDING& record) override {
        BuildingObj::SetData(record);
        const Nested<proto::INFO_BUILDING_DESC_SNIPERMODE> tower(record.Description());
        if (!tower) return;
        auto& targets = User::SniperModeContainer();
        Take(targets.ComboCount, tower->ComboCnt());
        targets.Set(tower->SniperModes());
    }
};
struct MachineGunModeBuildingObj final : BuildingObj {
    using BuildingObj::BuildingObj;
    void SetData(const proto::INFO_BUILDING& record) override {
        BuildingObj::SetData(record);
        const Nested<proto::INFO_BUILDING_DESC_NANOMODE> mode(record.Description());
        if (mode) User::MachineGunModeContainer().Refresh(*mode);
    }
};

// Gives the constructors of all classes one signature, so that the table in MakeBuilding can hold
// them as plain function pointers.
template <class Kind>
static Ptr<BuildingObj> Make(const ObjID& id) {
    return std::make_shared<Kind>(id);
}
Ptr<BuildingObj> MakeBuilding(const ObjID& id) {
    struct Maker {
        eBuildingKind kind;
        Ptr<BuildingObj> (*make)(const ObjID& id);
    };
    // A kind needs an entry only if its class differs from BuildingObj: HEROCAMP and INN, for
    // example, aren't listed and get the plain class. The search stops at the first match, so a
    // second entry for a kind would have no effect.
    static constexpr Maker kMakers[] = {
        {eBuildingKind::HEAD_QUARTER, Make<CastleBuildingObj>},
        {eBuildingKind::EMBASSY, Make<ManufacturableBuildingObj>},
        {eBuildingKind::MARKET, Make<MarketBuildingObj>},
        {eBuildingKind::MISSILE_CENTER, Make<MissileCenterBuildingObj>},
        {eBuildingKind::BUNKER, Make<EvacuateBuildingObj>},
        {eBuildingKind::SECRETSAFE, Make<SecretSafeBuildingObj>},
        {eBuildingKind::FORGOTTENLAB, Make<ForgottenLabBuildingObj>},
        {eBuildingKind::OPERATIONCENTER_EXPLORE, Make<OperationCenterExploreObj>},
        {eBuildingKind::BAR, Make<ManufacturableBuildingObj>},
        {eBuildingKind::OPERATIONCENTER, Make<OperationBuildingObj>},
        {eBuildingKind::EQUIPMENT_FACTORY, Make<ManufacturableBuildingObj>},
        {eBuildingKind::POWCAMP, Make<PlunderBuildingObj>},
        {eBuildingKind::BARRACK, Make<BarrackBuildingObj>},
        {eBuildingKind::GUN_FACTORY, Make<ManufacturableBuildingObj>},
        {eBuildingKind::HOSPITAL, Make<RepairableBuildingObj>},
        {eBuildingKind::VEHICLE_FACTORY, Make<ManufacturableBuildingObj>},
        {eBuildingKind::AIRCRAFT_FACTORY, Make<ManufacturableBuildingObj>},
        {eBuildingKind::MAINTENANCE, Make<RepairableBuildingObj>},
        {eBuildingKind::FARM, Make<ResourceBuildingObj>},
        {eBuildingKind::OILREFINERY, Make<ResourceBuildingObj>},
        {eBuildingKind::IRONWORKS, Make<ResourceBuildingObj>},
        {eBuildingKind::BANK, Make<ResourceBuildingObj>},
        {eBuildingKind::DEPOT, Make<ManufacturableBuildingObj>},
        {eBuildingKind::SUPPLY_PLANE, Make<AirStripBuildingObj>},
        {eBuildingKind::SNIPERMODE, Make<SniperModeBuildingObj>},
        {eBuildingKind::GUILD_MARKET, Make<GuildMarketBuildingObj>},
        {eBuildingKind::MACHINEGUNMODE, Make<MachineGunModeBuildingObj>},
    };
    const auto* const maker = std::ranges::find(kMakers, static_cast<eBuildingKind>(id.KIND()), &Maker::kind);
    return maker == std::end(kMakers) ? std::make_shared<BuildingObj>(id) : maker->make(id);
}

void CastleBuildingObj::SetData(const proto::INFO_BUILDING& record) {
    BuildingObj::SetData(record);
    const Nested<proto::INFO_BUILDING_DESC_CASTLE> castle(record.Description());
    if (!castle) return;
    Take(LastHP, castle->HP());
    Take(HPMAX, castle->HPMAX());
    Take(LastRepairTime, castle->LastRepairTime());
    Take(FreeRepairTime, castle->FreeRepairTime());
    BuildingGoods = GoodsOf(castle->Goods());

    // The castle's record also carries data of the whole account. It is reached only when the
    // description could be read, so a record without one leaves attendance, achievements and
    // ServerCreateTime alone.
    auto& attendances = User::AttendanceContainer();
    attendances.LockGameEvent([&] { Replace(attendances, castle->Attendance()); });
    auto& achievements = User::AchievementContainer();
    achievements.LockGameEvent([&] { achievements.Upsert(castle->Achievement()); });
    User::Instance().ServerCreateTime = castle->ServerCreateTime();
}
// Works out the HP from the last known value instead of storing it: CASTLE_RECOVERY_HP points come
// back every RegenTime seconds, up to HPMAX. With LastHP 500, HPMAX 1000 and 0.5 points a second,
// 101 seconds add 50.5, cut to 50, which gives 550.
std::int64_t CastleBuildingObj::GetNowHP() const {
    if (LastHP >= HPMAX) return HPMAX;
    const auto* const row = COMMON_BUILDING_CASTLE_INFO::Instance().GetTABLE(BuildingLevel);
    // Without a usable rate the castle counts as fully repaired; this also keeps the division
    // below from dividing by zero.
    if (!row || row->RegenTime == 0) return HPMAX;
    // The clock runs in milliseconds and LastRepairTime is in seconds, hence the division by 1000.
    const auto seconds = static_cast<float>(GameTimer::NowExactly().count() / 1000 - LastRepairTime);
    const float perSecond =
        static_cast<float>(COMMON_BUILDING_CASTLE_INFO::CASTLE_RECOVERY_HP) / static_cast<float>(row->RegenTime);
    return std::min(LastHP + static_cast<std::int64_t>(perSecond * seconds), HPMAX);
}

void BarrackBuildingObj::SetData(const proto::INFO_BUILDING& record) {
    BuildingObj::SetData(record);
    const Nested<proto::INFO_BUILDING_DESC_BARRACK> barrack(record.Description());
    if (!barrack) return;
    BuildingGoods = GoodsOf(barrack->Goods());
    Take(ReceiveFlag, barrack->ReceiveFlag());
}

void MissileCenterBuildingObj::SetData(const proto::INFO_BUILDING& record) {
    BuildingObj::SetData(record);
    const Nested<proto::INFO_BUILDING_DESC_MISSILE> center(record.Description());
    if (!center) return;
    BuildingGoods = GoodsOf(center->Goods());
    Take(Enabled, center->Enable());
}
std::int64_t MissileCenterBuildingObj::HaveMissileCount() const {
    std::int64_t count = 0;
    for (const ObjID& good : BuildingGoods) {
        if (good.Category() == EnumCategory::Missile) count += good.Value1();
    }
    return count;
}
// Takes the capacity straight from the table row, without buffs, unlike
// BuildingContainer::GetBuildingProductLimitCount. If the row has several values for missiles, the
// last one counts.
std::int64_t MissileCenterBuildingObj::MaxMissileCount() const {
    const BuildingRow* const row = GetQDT();
    if (!row) return 0;
    const auto room =
        row->Properties.GetValues(ObjID::MakeContentID(EnumBuffCategory::Capacity, EnumCategory::Missile));
    return room.empty() ? 0 : ObjIDAnalyzer::GetPropertyValue(room.back());
}

void AirStripBuildingObj::SetData(const proto::INFO_BUILDING& record) {
    BuildingObj::SetData(record);
    const Nested<proto::INFO_BUILDING_DESC_SUPPLYPLANE> plane(record.Description());
    // No time from the server means that the first supply is still to come. nextSupplyTime is then
    // left alone, so a landing that SetFirstSupplyTime has started survives new records.
    isFirstSupply = !plane || plane->NextSupplyTime() == 0;
    if (!isFirstSupply) nextSupplyTime = static_cast<double>(plane->NextSupplyTime());
}
// Called at game time 100,000, it sets the landing to 127,000 and remembers in LocalData that it
// was shown. A further call finds that flag and sets the time to 0, even if the plane is still on
// its way.
void AirStripBuildingObj::SetFirstSupplyTime() {
    if (hasLeftBase || LocalData::TerritoryFirstAirSupplyLandingEffect) {
        nextSupplyTime = 0;
        return;
    }
    nextSupplyTime = static_cast<double>(GameTimer::Now().count()) + airplaneLandingTimeMS;
    LocalData::TerritoryFirstAirSupplyLandingEffect = true;
}
// When nextSupplyTime is 0, this is the current time negated, so no plane on its way looks the
// same as one that has landed.
double AirStripBuildingObj::GetSupplyRemainTime() const {
    return nextSupplyTime - static_cast<double>(GameTimer::Now().count());
}
// The monthly offer decides if there is one; otherwise packageShopData is read, so an offer must
// have one of the two. A player without the purchase still counts as having the bonus while a buff
// for collecting supplies exists.
bool AirStripBuildingObj::IsUserBoughtSupplyBonus() {
    const auto offer = Util::GetSupplyPurchasePackageInfo();
    const bool isBought = offer && (offer->monthlyShopData ? offer->monthlyShopData->PurchaseCheck == 1
                                                           : offer->packageShopData->bBuyItem);
    if (isBought) return true;
    const BuffContents::Target supplies(EnumCategory::Building, static_cast<std::uint64_t>(EnumCategory::Supplies));
    return supplies.ExistsBuff(BuffContents::EffectID(EnumBuffCategory::Collect, EnumCategory::Supplies));
}

void OperationBuildingObj::SetData(const proto::INFO_BUILDING& record) {
    BuildingObj::SetData(record);
    const Nested<proto::INFO_BUILDING_DESC_OPERATIONCENTER> center(record.Description());
    if (!center) return;
    User::UnitMissionContainer().Upsert(center->UnitMissions());
    Take(missionList, center->OperationList());
    // The server's list replaces the local one, including what JoinOperationMission and
    // EnterOperationMission have changed since the last record.
    joinHeroList.clear();
    for (const ObjID hero : center->EntryList()) joinHeroList.push_back(hero.KIND());
    Take(refreshTime, center->RefreshTime());
    Take(refreshCount, center->RefreshCount());
}
// Running operations come first, then the offered ones that aren't in the list yet: running 5 and
// 8 with offered 8 and 9 give 5, 8, 9.
std::vector<std::uint64_t> OperationBuildingObj::GetUnitMissionList() const {
    std::vector<std::uint64_t> kinds;
    for (const auto& mission : User::UnitMissionContainer().GetUnitMissions()) {
        kinds.push_back(static_cast<std::uint64_t>(mission->Kind));
    }
    for (const ObjID& mission : missionList) {
        if (std::ranges::find(kinds, mission.KIND()) == kinds.end()) kinds.push_back(mission.KIND());
    }
    return kinds;
}
int OperationBuildingObj::GetStandbyUnitmissionCount() const {
    // Takes the running operations to be part of missionList: 5 in the list with 2 running leave
    // 3.
    return static_cast<int>(missionList.size() - User::UnitMissionContainer().GetUnitMissions().size());
}
void OperationBuildingObj::JoinOperationMission(const std::vector<ObjID>& heroes) {
    for (const ObjID& hero : heroes) {
        // The check keeps a hero from being listed twice, also when the same hero occurs twice in
        // heroes.
        if (!CheckInOperationByHero(hero.KIND())) joinHeroList.push_back(hero.KIND());
    }
}
void OperationBuildingObj::EnterOperationMission(const std::vector<ObjID>& heroes) {
    for (const ObjID& hero : heroes) std::erase(joinHeroList, hero.KIND());
}
bool OperationBuildingObj::CheckInOperationByHero(std::uint64_t heroKind) const {
    return std::ranges::find(joinHeroList, heroKind) != joinHeroList.end();
}

void MarketBuildingObj::SetData(const proto::INFO_BUILDING& record) {
    BuildingObj::SetData(record);
    const Nested<proto::INFO_BUILDING_DESC_MARKETEX> market(record.Description());
    if (!market) return;
    BuildingGoods = GoodsOf(market->Goods());
    Take(itemList, market->SalesList());
    // Puts the offers in the order of their numbers, whatever order the record has. UpdateItem
    // replaces an offer by one with the same number, so the order holds.
    std::ranges::stable_sort(itemList, {}, &ObjID::KIND);
    Take(superSaleKind, market->SuperSaleKIND());
    Take(refreshCount, market->RefreshCount());
    Take(nextTime, market->NextRefreshTime());
}
void MarketBuildingObj::UpdateItem(const ObjID& slot) {
    const auto known = std::ranges::find(itemList, slot.KIND(), &ObjID::KIND);
    if (known != itemList.end()) *known = slot;
}

void GuildMarketBuildingObj::SetData(const proto::INFO_BUILDING& record) {
    BuildingObj::SetData(record);
    const Nested<proto::INFO_BUILDING_DESC_GUILD_MARKET> market(record.Description());
    if (!market) return;
    itemList.clear();
    // Purchases are given as places in this list, counted from 0, so the goods must keep the order
    // of the record and all be there before any is marked. With three goods and the places 0, 2
    // and 3, the first and third are marked and 3 is skipped.
    for (const ObjID good : market->GoodsList()) itemList.emplace_back(good, false);
    for (const std::int32_t bought : market->PurchaseIndexList()) {
        if (0 <= bought && bought < std::ssize(itemList)) itemList[bought].second = true;
    }
    Take(refreshCount, market->RefreshCount());
}

void PlunderBuildingObj::SetData(const proto::INFO_BUILDING& record) {
    BuildingObj::SetData(record);
    const Nested<proto::INFO_BUILDING_DESC_POWCAMP> camp(record.Description());
    if (!camp) return;
    auto& plunders = User::PlunderContainer();
    plunders.LockGameEvent([&] { plunders.Upsert(camp->Plunders()); });
}
// Asking has a side effect: m_shown keeps the last answer, and the event is raised only when it
// turns from false to true. The answers false, true, true, false, true raise it twice. m_shown is
// set before Raise, so a listener that asks again meanwhile doesn't raise it once more.
bool PlunderBuildingObj::CanShowHarvestIcon() const {
    const bool show = User::PlunderContainer().Exists([](const PlunderObj& plunder) { return plunder.CanCollect(); });
    const bool appeared = show && !m_shown;
    m_shown = show;
    if (appeared) Raise(GameEvent::ID::UI_CHANGE_PLUNDER_ICON_STATE);
    return show;
}

}  // namespace game
