// What floats above a building: its notice, its name, and the clock of an upgrade or a demolition.
#include <algorithm>

#include "data/tables/COMMON_BUILDING_INFO.h"
#include "engine/Frame.h"
#include "model/User.h"
#include "model/base/BuildingObj.h"
#include "model/base/DistrictContainer.h"
#include "model/guild/GuildMemberWorkerContainer.h"
#include "model/guild/GuildRules.h"
#include "model/guild/MyGuild.h"
#include "model/missions/UnitMissionContainer.h"
#include "model/player/Requirements.h"
#include "model/tasks/UserTimedTaskManager.h"
#include "ui/hud/GUI_HUDTimedTaskNotice.h"
#include "ui/hud/GUI_HUDTimedTaskPlate.h"
#include "world/WorldPlates.h"
#include "world/territory/BuildingCVTO.h"

namespace game {
using enum eBuildingKind;
using enum eWorldObjectOrder;
using Rank = HUDNoticePriority;

// What a building makes: the category is for the icon while work goes on, the order collects the product.
struct Product {
    eBuildingKind building;
    EnumCategory category;
    eWorldObjectOrder assign = NoneOrder;
};
// LAB, MISSILE_CENTER and HEROCAMP have no order to collect, so OfferGoods offers nothing for them
// even if goods are ready.
static constexpr Product kProducts[] = {
    {HEAD_QUARTER, EnumCategory::Item, AssignItem},
    {EMBASSY, EnumCategory::Item, AssignItem},
    {MARKET, EnumCategory::Item, AssignItem},
    {EQUIPMENT_FACTORY, EnumCategory::Item, AssignItem},
    {DEPOT, EnumCategory::Item, AssignItem},
    {LAB, EnumCategory::Lab},
    {MISSILE_CENTER, EnumCategory::Missile},
    {BAR, EnumCategory::Hero, AssignHero},
    {HEROCAMP, EnumCategory::Hero},
    {BARRACK, EnumCategory::Soldier, AssignSoldier},
    {VEHICLE_FACTORY, EnumCategory::Vehicle, AssignVehicle},
    {AIRCRAFT_FACTORY, EnumCategory::Aircraft, AssignAircraft},
};
// An unlisted kind gets an empty Product, whose NoneOrder means that there is nothing to collect.
static Product ProductOf(eBuildingKind kind) {
    const auto* const found = std::ranges::find(kProducts, kind, &Product::building);
    return found == std::end(kProducts) ? Product{} : *found;
}

// Upgrades and demolitions have a clock of their own.
static bool IsConstruction(const UserTimedTaskObj& task) {
    return task.Acceleration == EnumAcceleration::Upgrade || task.Acceleration == EnumAcceleration::Destroy;
}

// Several notices may be offered for one task, and the notice itself settles which of them counts.
// The loop ends early at a task that can be finished without paying.
void BuildingCVTO::OfferTasks(HUDNoticeInfo& notice) const {
    for (const Task& task : User::UserTimedTaskManager().Of(OID())) {
        const std::int64_t id = task->MyObjID;
        // The sign of the remaining time decides. With -1 the task is Complete, with 0 it is
        // VIPFreeComplete, and with 5 it still has to be paid for, so only then is the guild asked
        // for help.
        if (const auto left = PaidTime(*task)) {
            if (*left <= 0)
                return notice.Offer({.priority = *left < 0 ? Rank::Complete : Rank::VIPFreeComplete, .id = id});
            // Asking needs a guild, and a task whose id is already in the container isn't offered
            // for help again.
            const bool canAsk =
                MyGuild::Exists() && !MyGuild::GuildMemberWorkerContainer().Contains(static_cast<std::uint64_t>(id));
            if (canAsk) notice.Offer({.priority = Rank::GuildHelpRequest, .id = id});
        }
        // Construction is left out because ShowPlates gives it its own clock.
        if (!IsConstruction(*task)) notice.Offer({.priority = Rank::ActiveTimedTask, .id = id});
    }
}

// Needs a building object, which Notice has tested. The missions of the operation center are
// looked at only when no goods are ready.
void BuildingCVTO::OfferGoods(HUDNoticeInfo& notice) const {
    const auto building = Building();
    if (building->ReadyForAssignGoods()) {
        const eWorldObjectOrder order = ProductOf(buildingKind).assign;
        // The first of the goods picks the picture. It is 0 if the building reports ready with an
        // empty list.
        const std::uint64_t goods = building->BuildingGoods.empty() ? 0 : building->BuildingGoods.front().KIND();
        if (order != NoneOrder) notice.Offer({Rank::ReadyToAssign, order, goods});
    } else if (buildingKind == OPERATIONCENTER &&
               User::UnitMissionContainer().CheckOperationCenterState(EnumMissionState::MissionCompleted)) {
        notice.Offer({Rank::ReadyToAssign, AssignOperation});
    }
}

// Concerns only kinds with LockedRequirements, the ones that stand burning until they are freed.
// The notice remains until the building is usable and its district is open as well.
void BuildingCVTO::OfferUnlock(HUDNoticeInfo& notice) const {
    const auto building = Building();
    const auto* const row = building->GetDefaultQDT();
    if (!row || row->LockedRequirements.empty()) return;
    if (!Util::VerifyRequirements(row->RepairHUDRequirements)) return;
    if (building->BuildingStatus == eBuildingStatus::Enable && IsUnlocked()) return;
    // A stage that still has to be won leads to the battle, and its number travels along as the
    // id. With stage 0 the order is BuildingSuppressionLock.
    const std::int64_t stage = NeedOf(*row).stage;
    notice.Offer({.priority = Rank::LockRequirement,
                  .order = stage ? BuildingSuppressionEnter : BuildingSuppressionLock,
                  .id = stage});
}

// Worked out afresh from the model on each call and without side effects on the plates, so
// RefreshNotice can compare it with the last one.
HUDNoticeInfo BuildingCVTO::Notice() const {
    HUDNoticeInfo notice;
    if (Building()) {
        OfferTasks(notice);
        OfferGoods(notice);
        OfferUnlock(notice);
    }
    // An own building that doesn't exist gets no notice. One that isn't the player's own can still
    // get one here without a building object.
    if (Building() || !IsOwned()) AddNotice(notice);
    return notice;
}

// An empty result means that no icon floats there. RefreshNotice gives free finishes, harvests and
// running work plates of their own.
static std::optional<Plate::NoticeIcon> IconOf(const HUDNoticeInfo& notice) {
    switch (notice.priority) {
        case Rank::Normal:
        case Rank::ReadyToAssign:
            return Plate::NoticeIcon{
                .operation = notice.order, .productKind = notice.kind, .isAimLoop = notice.order != CommunityLink};
        case Rank::GuildHelpRequest:
            // The notice keeps its priority even if the guild can't help at present; only the icon
            // is left out.
            if (!GuildManager::IsActive(EnumGuildActivity::SupportWork)) return {};
            return Plate::NoticeIcon{.operation = GuildHelpRequest, .listIDs = {notice.id}};
        case Rank::LockRequirement:
            return Plate::NoticeIcon{.operation = notice.order, .listIDs = {notice.id}};
        default:
            return {};
    }
}

// A tutorial shows such a plate over a building, and removes it again.
template <class Plate>
static bool HasMadeUp(const WorldPlates& plates, BuildingCVTO& building) {
    const auto* const plate = plates.FindHUD<Plate>(&building);
    return plate && plate->IsMadeUp();
}

// Called with true to bring the plates up to date at once. With false, an unchanged notice is left
// alone until its icon has been missing for kPatience seconds.
void BuildingCVTO::RefreshNotice(bool anew) {
    constexpr double kPatience = 3;  // a touch closes the icon, but the server may refuse, or never hear of it
    WorldPlates* const plates = WorldPlates::Instance();
    if (!plates) return;
    const HUDNoticeInfo notice = Notice();
    const auto icon = IconOf(notice);
    // The time moves on while the icon is there or none is wanted, so it marks when a wanted icon
    // was last seen. If a touch closes it at 10.0 and the notice stays the same, it comes back at
    // 13.0.
    if (!icon || plates->Find<Plate::NoticeIcon>(this)) m_iconSeen = frame().realTime;
    if (!anew && notice == m_notice && frame().realTime < m_iconSeen + kPatience) return;
    m_notice = notice;
    plates->Keep(this, icon);
    plates->Keep(this, notice.priority == Rank::VIPFreeComplete, Plate::FreeFinish{.timedTaskID = notice.id});
    plates->Keep(this, notice.priority == Rank::Harvesting, Plate::Harvest{buildingKind, notice.harvestRate});
    // The work plate below would replace the one that a tutorial has put up.
    if (HasMadeUp<GUI_HUDTimedTaskNotice>(*plates, *this)) return;
    const bool isWorking = notice.priority == Rank::ActiveTimedTask && buildingKind != BUNKER;
    // The notice may be about another task, so the first one that isn't construction is looked up
    // for the plate. It can be null, and the plate's values are worked out even when it isn't
    // kept, hence the zeros.
    const Task work =
        User::UserTimedTaskManager().First(OID(), [](const UserTimedTaskObj& task) { return !IsConstruction(task); });
    plates->Keep(this, isWorking && work,
                 Plate::Work{.timedTaskID = work ? work->MyObjID : 0,
                             .iconCategory = ProductOf(buildingKind).category,
                             .iconKind = work ? work->WorkingKind : 0});
}

// Takes the plates from the caller, which has tested that they exist. The clock depends on a
// construction task alone, while the name depends on the building's status.
void BuildingCVTO::ShowPlates(WorldPlates& plates) {
    const Task construction = User::UserTimedTaskManager().First(OID(), &IsConstruction);
    if (!HasMadeUp<GUI_HUDTimedTaskPlate>(plates, *this)) {
        plates.Keep(this, construction != nullptr,
                    Plate::TimedTask{.timedTaskID = construction ? construction->MyObjID : 0});
    }
    const auto building = Building();
    if (!building) return plates.Close<Plate::BuildingName>(this);  // it has been torn down
    const bool hasName = building->BuildingStatus != eBuildingStatus::Locked;
    // An open name is left as it is. Opening it again on each refresh would hide a name that is
    // being shown.
    if (!hasName || plates.Find<Plate::BuildingName>(this)) return;
    plates.Open(this, Plate::BuildingName{.isShown = false});
}
void BuildingCVTO::ShowLevelPlate() {
    const auto building = Building();
    WorldPlates* const plates = WorldPlates::Instance();
    if (!building || building->BuildingStatus == eBuildingStatus::Locked || !plates) return;
    const auto* const row = building->GetDefaultQDT();
    const BuildingRow* const next = building->GetNextStepQDT();
    const bool isField = DistrictContainer::StandsOnPlot(buildingKind);
    // At the highest level there is no next row, so the answer is no. A building on a plot needs
    // only the requirements of the next level; others must also meet those of their default row
    // and stand in an open district.
    const bool canBeRaised = row && next && Util::VerifyRequirements(next->Requirements) &&
                             (isField || (Util::VerifyRequirements(row->Requirements) && IsUnlocked()));
    plates->Open(this, Plate::Level{canBeRaised});
}

}  // namespace game
