/*
 * Connects a building in the territory with the player's data: the building and its tasks aren't
 * copied but looked up by OID on each call. Events and a timer lead to refreshes. A tap goes from
 * OnClick through TakeTap, which may use it up, and then to an order or the menu. m_orders
 * remembers what the building itself put into the menu, and RefreshMenu compares with it before it
 * changes anything. Derived classes vary this through the virtual methods and Look.
 */
#include "world/territory/BuildingCVTO.h"

#include <algorithm>

#include "core/GameFlow.h"
#include "core/Windows.h"
#include "core/content/Defines.h"
#include "core/events/Hear.h"
#include "data/tables/COMMON_BUILDING_INFO.h"
#include "engine/Broker.h"
#include "engine/Collider.h"
#include "engine/Named.h"
#include "events/ClientEvents.h"
#include "events/jobs/StoryJobs.h"
#include "events/jobs/TerritoryJobs.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/base/DistrictContainer.h"
#include "model/player/Requirements.h"
#include "model/tasks/UserTimedTaskManager.h"
#include "requests/Base.h"
#include "requests/FunnelLog.h"
#include "ui/hud/GUI_HUDWorldObjectMenu.h"
#include "world/WorldPlates.h"
#include "world/camera/GameCameraController.h"
#include "world/camera/Picking.h"
#include "world/camera/TerritoryFocus.h"
#include "world/modes/SniperViewManager.h"
#include "world/sound/SoundManager.h"
#include "world/territory/TutorialMessage.h"

namespace game {

static constexpr double kNoticeSeconds = 0.333;
static const Vec3 kSize(12);  // touch area of a building whose model has no collider

void BuildingCVTO::awake() {
    namespace ID = GameEvent::ID;
    WOViewTerritory::awake();
    Util::MakeTouchable(object(), kSize);
    Hear(this, &BuildingCVTO::OnTask);
    Hear(this, &BuildingCVTO::OnBuilding);
    // Guild help, open districts, finished tutorials and the sniper's view, among others, change what a building shows.
    const auto refresh = [this](std::string_view, const EventParam&) { Refresh(); };
    GameEventHandler::Instance().Dispatcher().AttachListener(
        {*this, refresh}, eEventPriority::Lowest,
        {ID::GUILD_HELP_REQUEST, ID::UI_SNIPERVIEW_OPEN_STATE, ID::UI_MACHINEGUN_OPEN_STATE,
         ID::DATA_BASE_INFO_BOMB_REMOVAL_PROGRESS, ID::DATA_BASE_INFO_BUILDING_ASSIGN, ID::DATA_BASE_INFO_GUILD,
         ID::UPDATE_FREE_TUTORIAL_DATA});
    Hear(this, &BuildingCVTO::Refresh,
         {ID::DATA_BASE_INFO_BUILDING, ID::DATA_BASE_INFO_DISTRICT, ID::DATA_BASE_INFO_TUTORIAL,
          ID::UPDATE_DATA_BASE_INFO_GUILD_QUIT});
    // A notice can fall due by time alone, without an event: the airstrip offers its supplies when
    // the countdown reaches 0. So the notice is worked out about three times a second, and shown
    // anew only if it has changed.
    every(kNoticeSeconds, [this] {
        if (IsEntered() && active()) RefreshNotice(false);
    });
    if (Look().burnsInTutorial) subscribe<TutorialMessage>({this, &BuildingCVTO::OnTutorial});
    if (!Look().idleState.empty()) Model->getOrAdd<Animator>().play(Look().idleState);
}

// Queries

std::int32_t BuildingCVTO::BuildingPosition() const {
    return static_cast<std::int32_t>(buildingKind.value);
}
ObjID BuildingCVTO::OID() const {
    // The building and its tasks are looked up by this ID, so a derived class that overrides
    // BuildingPosition changes all of these queries with it.
    return BuildingContainer::IDOf(buildingKind, BuildingPosition());
}
Ptr<const BuildingObj> BuildingCVTO::Building() const {
    return User::BuildingContainer().GetData(OID());
}
bool BuildingCVTO::IsUnlocked() const {
    return User::DistrictContainer().CheckUnlockBuilding(buildingKind, static_cast<std::uint64_t>(BuildingPosition()));
}
BuildingCVTO::Task BuildingCVTO::TaskOf(EnumAcceleration kind) const {
    return User::UserTimedTaskManager().First(OID(),
                                              [=](const UserTimedTaskObj& task) { return task.Acceleration == kind; });
}
BuildingCVTO::Task BuildingCVTO::TaskToSpeedUp() const {
    // The look decides which task counts: only an upgrade, whichever task comes first, or none at
    // all. Menu passes on just whether there is one.
    switch (Look().speedUp) {
        case SpeedUp::Upgrade:
            return TaskOf(EnumAcceleration::Upgrade);
        case SpeedUp::AnyTask:
            return User::UserTimedTaskManager().First(OID(), [](const UserTimedTaskObj&) { return true; });
        case SpeedUp::Nothing:
            break;
    }
    return nullptr;
}

// Changes

void BuildingCVTO::OnTask(const DATA_BASE_INFO_USER_TIMEDTASK& changed) {
    if (changed.targetObjID != OID()) return;
    // A task that begins, ends or is cancelled changes what is shown, so these two calls come
    // before the tests for a completed task.
    Refresh();
    RefreshMenu();
    if (!IsEntered() || !changed.taskRemoved || changed.taskCanceled) return;
    if (changed.accel == EnumAcceleration::Upgrade) {
        SubSequentJobManager::Push(SubSequentJob_BuildingUpgradeComplete{buildingKind, BuildingPosition()});
    } else {
        m_upgraded.Hide();
    }
}
void BuildingCVTO::OnBuilding(const DATA_BASE_INFO_BUILDING& changed) {
    const auto status = changed.updatedStatusBuildingDic.find(OID());
    // The event may list only other buildings, or this one with another status. Neither may start
    // the unlocking effect.
    if (status == changed.updatedStatusBuildingDic.end() || status->second != eBuildingStatus::Enable) return;
    if (IsEntered()) PlayUnlocked();
}

// Taps

void BuildingCVTO::OnClick() {
    if (!TakeTap()) return;
    LogTap();
    // Building() can't be null here, as TakeTap returns true only with a building. Goods that are
    // ready are collected at once, and the menu stays closed.
    if (Look().isCollected && Building()->ReadyForAssignGoods()) return OnOrder(eWorldObjectOrder::AssignProduct);
    OpenMenu();
}
std::vector<eWorldObjectOrder> BuildingCVTO::Menu() const {
    return MenuOf(Look(), TaskToSpeedUp() != nullptr);
}

// Shows the name of the tapped building at once, and hides all others.
static void ShowNameOf(eBuildingKind kind) {
    WorldPlates* const plates = WorldPlates::Instance();
    if (!plates) return;
    for (const auto& [id, building] : User::BuildingContainer().Repository()) {
        if (building->BuildingStatus != eBuildingStatus::Enable) continue;
        // Only plates that exist are opened anew, so a tap gives no building a plate it didn't
        // have. The test below is by kind: if several buildings share it, all of them show their
        // names.
        if (plates->Find<Plate::BuildingName>(id)) {
            plates->Open(id, Plate::BuildingName{.isShown = building->BuildingKind() == kind});
        }
    }
}
static void PlayTapSound(const BuildingObj& building) {
    if (building.BuildingStatus == eBuildingStatus::Locked) return SoundManager::Play_SFX(Defines::SFX_UI_BUTTON_CLICK);
    if (const auto* const row = building.GetDefaultQDT()) SoundManager::Play_SFX(row->EffectSound);
}

bool BuildingCVTO::TakeTap() {
    if (!Look().isSilent) {
        // Comes before the test for a building, so it also runs for a player who doesn't have this
        // one yet.
        UnlockOrExplain();
        const auto building = Building();
        if (!building) return false;
        PlayTapSound(*building);
        if (building->BuildingStatus != eBuildingStatus::Locked) ShowNameOf(buildingKind);
    }
    // The mission that leads the player to the vehicle factory starts with a cutscene. Until then, a tap does no more.
    const bool isWaited = buildingKind == eBuildingKind::VEHICLE_FACTORY &&
                          SubSequentJobManager::Waiting<SubSequentJob_MissionFirstCutscene>();
    // FinishForFree sends a request, so it has to come last: it must not run while the cutscene is
    // still awaited. If it finds a task to finish, the tap is used up and no menu opens.
    return Building() && !isWaited && !FinishForFree();
}

BuildingCVTO::LockNeed BuildingCVTO::NeedOf(const gen::COMMON_BUILDING_INFO_DEFAULT& row) {
    bool isBattleLeft = false;
    const auto note = [&](const ObjID& requirement, bool met) {
        if (!met && requirement.Category() == EnumCategory::ExploreBattle) isBattleLeft = true;
    };
    const bool isMet = Util::VerifyRequirements(row.LockedRequirements, {}, note);
    return {isMet, isBattleLeft ? static_cast<std::int64_t>(row.LockedRequirements.front().KIND()) : 0};
}

std::optional<std::int64_t> BuildingCVTO::PaidTime(const UserTimedTaskObj& task) const {
    const bool isUpgrade = task.Acceleration == EnumAcceleration::Upgrade;
    if (!isUpgrade && !task.AccelerationOfLearn()) return {};
    const auto kind = isUpgrade ? EnumAcceleration::Upgrade : EnumAcceleration::Learn;
    return User::UserTimedTaskManager().GetRemainedTime(OID(), kind, true);
}
bool BuildingCVTO::FinishForFree() const {
    for (const Task& task : User::UserTimedTaskManager().Of(OID())) {
        // An empty result is not equal to 0, so tasks other than upgrades and research are passed
        // over here. 0 means that the free time covers all that is left.
        if (PaidTime(*task) != 0) continue;
        SendHandle::SendGS_TIMEDTASK_FINISH_REQ(task->MyObjID);
        // One tap finishes one task; another that is free as well waits for the next tap.
        return true;
    }
    return false;
}

void BuildingCVTO::OpenMenu() {
    WorldPlates* const now = WorldPlates::Instance();
    const auto building = Building();
    GameCameraController::TroopObjID = {};
    if (!now || !building || building->BuildingStatus == eBuildingStatus::Locked) return;
    now->CloseTerritoryObjectMenu();
    const auto open = [this] {
        // Asked for again, because this may run only after the camera has moved, and the plates
        // found above may be gone by then.
        WorldPlates* const plates = WorldPlates::Instance();
        if (!plates) return;
        plates->OpenTerritoryObjectMenu(this, m_orders = Menu());
        if (!GameFlow::IsAt(StageType::StageTerritory)) return;
        plates->RefreshHUDs();
        SniperViewManager::Tween_CloseSinperHeadup();
    };
    // With the chat open, the menu appears at once, without moving the view to the building first.
    if (Windows::IsOpen("GUI_ChatPopup")) return open();
    Util::SetTargetPosTerritoryBuildingFocus(object(), {*this, open});
}

// The menu may be open when a task begins or ends, which changes its orders. A menu that a tutorial has filled stays.
void BuildingCVTO::RefreshMenu() {
    WorldPlates* const plates = WorldPlates::Instance();
    const auto* const menu = plates ? plates->FindHUD<GUI_HUDWorldObjectMenu>(this) : nullptr;
    if (!menu || menu->Orders() != m_orders) return;
    // m_orders has to change together with the menu. If the old list were kept, the next call
    // would take this menu for one filled by a tutorial and leave it alone.
    plates->OpenHUD<GUI_HUDWorldObjectMenu>(this, {.operations = m_orders = Menu()});
}

void BuildingCVTO::SendFunnelLog() const {
    const auto building = Building();
    // The entry contains the building's level, so nothing is sent for a building the player
    // doesn't have.
    if (!building) return;
    Util::SendFunnelLog(ObjID(EnumCategory::HUD, EnumCategory::Building, buildingKind.value, building->BuildingLevel));
}

static const Named<BuildingCVTO> s_named;

}  // namespace game
