// A building of the home base as the player sees and taps it: notice and plates, menu and orders, and effects for fire,
// work and rest. BuildingLooks.cpp has what differs between kinds, BuildingOrders.cpp what each order does.
//     class EmbassyCVTO final : public BuildingCVTO {
//         void AddNotice(HUDNoticeInfo& notice) const override {
//             if (IsRallyWaiting()) notice.Offer({HUDNoticePriority::Normal, eWorldObjectOrder::GuildMemberBattle});
//         }
//     };
#pragma once
#include <optional>

#include "core/Ptr.h"
#include "engine/Timer.h"
#include "world/effects/KeptEffect.h"
#include "world/territory/BuildingLooks.h"
#include "world/territory/HUDNoticeInfo.h"
#include "world/territory/WOViewTerritory.h"

namespace game {
struct BuildingObj;
struct DATA_BASE_INFO_BUILDING;
struct DATA_BASE_INFO_USER_TIMEDTASK;
struct TutorialMessage;
struct UserTimedTaskObj;
class WorldPlates;
namespace gen {
struct COMMON_BUILDING_INFO_DEFAULT;
}

class BuildingCVTO : public WOViewTerritory {
public:
    using Task = Ptr<const UserTimedTaskObj>;

    Setting<eBuildingKind> buildingKind{"buildingKind"};
    // How long the steps of the construction scene take, in seconds.
    Setting<float> RoboHandPopupTime{"RoboHandPopupTime"}, DummyBuildingPopupTime{"DummyBuildingPopupTime"};
    Setting<float> RoboHandOutTime{"RoboHandOutTime", 1.2f}, ScaffoldingOutTime{"ScaffoldingOutTime", 1.2f};
    Bound<SceneObject> Model{"Model"};
    Bound<SceneObject> DM_lock{"DM_lock"}, DM_FX{"DM_FX"}, DM_FX_Top{"DM_FX_Top"}, DM_FX_Bottom{"DM_FX_Bottom"};
    Bound<SceneObject> DM_FX_Fire01{"DM_FX_Fire01"}, DM_Upgrade_Scaffolding{"DM_Upgrade_Scaffolding"};
    Bound<SceneObject> DM_Upgrade_Crane{"DM_Upgrade_Crane"};
    Bound<SceneObject> DM_Upgrade_machine_arm_01{"DM_Upgrade_machine_arm_01"};
    Bound<SceneObject> DM_Upgrade_machine_arm_02{"DM_Upgrade_machine_arm_02"};

    ObjID OID() const override;
    virtual std::int32_t BuildingPosition() const;  // the kind's number, if there is only one of the kind
    Ptr<const BuildingObj> Building() const;        // the player's building; null: none yet
    Task TaskOf(EnumAcceleration kind) const;       // the building's first task of that kind, or null
    Task TaskToSpeedUp() const;                     // the task that the menu offers to speed up, or null
    const HUDNoticeInfo& ShownNotice() const { return m_notice; }

    void OnClick() override;
    void OnOrder(eWorldObjectOrder order) override;

    virtual void PlayUpgraded();  // celebrates a new level
    void PlayUnlocked();          // shows that the player can use the building from now on
    void StartFire();
    void EndFire();
    void ShowLevelPlate();   // with a mark if the building can be upgraded
    void PlaySuppression();  // shows how the fire is put out

    void awake() override;

protected:
    void OnRefresh() override;
    virtual void AddNotice(HUDNoticeInfo&) const {}       // comes after the rules that all buildings share
    virtual bool IsOwned() const { return true; }         // false: it stands there for every player
    virtual std::vector<eWorldObjectOrder> Menu() const;  // the orders that a tap opens
    virtual bool IsResting(bool isNow) const;             // whether the rest effect shows; isNow: it does so far
    virtual void EndLock();                               // begins the scene that unlocks the building
    virtual void OnTask(const DATA_BASE_INFO_USER_TIMEDTASK& changed);
    virtual void OnBuilding(const DATA_BASE_INFO_BUILDING& changed);

    virtual const BuildingLook& Look() const { return LookOf(buildingKind); }
    bool IsUnlocked() const;                                                 // its district is open
    bool IsBeingUnlocked() const { return static_cast<bool>(m_unlocking); }  // the player is shown how
    bool TakeTap();                 // what every tap does first; false: the tap does no more
    virtual void LogTap() const {}  // for statistics, if the tap does more
    void OpenMenu();
    void RefreshNotice(bool anew);  // anew: also if the notice hasn't changed
    void SendFunnelLog() const;
    void PlayLockEnd();

    KeptEffect m_unlock, m_upgraded, m_suppression;

private:
    // BuildingNotice.cpp
    HUDNoticeInfo Notice() const;
    void OfferTasks(HUDNoticeInfo& notice) const;
    void OfferGoods(HUDNoticeInfo& notice) const;
    void OfferUnlock(HUDNoticeInfo& notice) const;
    void ShowPlates(WorldPlates& plates);

    // BuildingEffects.cpp
    void ShowLock();
    void ShowUpgrade();
    void ShowFire();
    void ShowRest();
    void ShowProduct();
    void HideForSpecialViews();
    void StandLocked();  // shows only the foundation
    Routine ShowUnlock();
    Routine ShowMachineArms();
    void OnTutorial(const TutorialMessage& message);

    // Some buildings stand where the player has to win a suppression first.
    struct LockNeed {
        bool isMet = true;
        std::int64_t stage = 0;  // of the suppression that the player has yet to win; 0: none
    };
    void RefreshMenu();
    static LockNeed NeedOf(const gen::COMMON_BUILDING_INFO_DEFAULT& row);
    void UnlockOrExplain() const;
    bool FinishForFree() const;
    // Milliseconds left of an upgrade or research, minus the time that is free for the player; empty for other tasks.
    std::optional<std::int64_t> PaidTime(const UserTimedTaskObj& task) const;

    HUDNoticeInfo m_notice;
    double m_iconSeen = 0;  // when the notice's icon was last there, in real time
    KeptEffect m_fire, m_rest, m_crane, m_arm1, m_arm2;
    Subscription m_fireEnd;
    Ref<SceneObject> m_lockedBase;
    RoutineHandle m_unlocking;
    std::vector<eWorldObjectOrder> m_orders;  // the orders in the menu that the building itself has opened
    bool m_isResting = false;
    std::optional<bool> m_isProducing;
};

}  // namespace game
