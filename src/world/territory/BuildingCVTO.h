// A building of the home base as the player sees and taps it: its notice and plates, its menu and orders, and what
// burns, works or rests there. BuildingLooks.cpp tells kinds apart, BuildingOrders.cpp what each order does.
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
    // Seconds of the show in which it is put up.
    Setting<float> RoboHandPopupTime{"RoboHandPopupTime"}, DummyBuildingPopupTime{"DummyBuildingPopupTime"};
    Setting<float> RoboHandOutTime{"RoboHandOutTime", 1.2f}, ScaffoldingOutTime{"ScaffoldingOutTime", 1.2f};
    Bound<SceneObject> Model{"Model"};
    Bound<SceneObject> DM_lock{"DM_lock"}, DM_FX{"DM_FX"}, DM_FX_Top{"DM_FX_Top"}, DM_FX_Bottom{"DM_FX_Bottom"};
    Bound<SceneObject> DM_FX_Fire01{"DM_FX_Fire01"}, DM_Upgrade_Scaffolding{"DM_Upgrade_Scaffolding"};
    Bound<SceneObject> DM_Upgrade_Crane{"DM_Upgrade_Crane"};
    Bound<SceneObject> DM_Upgrade_machine_arm_01{"DM_Upgrade_machine_arm_01"};
    Bound<SceneObject> DM_Upgrade_machine_arm_02{"DM_Upgrade_machine_arm_02"};

    ObjID OID() const override;
    virtual std::int32_t BuildingPosition() const;  // its kind's number, where only one can stand
    Ptr<const BuildingObj> Building() const;        // the player's; null while he has none
    Task TaskOf(EnumAcceleration kind) const;       // its first of that kind, or null
    Task TaskToSpeedUp() const;                     // which its menu offers
    const HUDNoticeInfo& ShownNotice() const { return m_notice; }

    void OnClick() override;
    void OnOrder(eWorldObjectOrder order) override;

    virtual void PlayUpgraded();  // its new level has been reached
    void PlayUnlocked();          // the player can use it from now on
    void StartFire();
    void EndFire();
    void ShowLevelPlate();   // with a mark when it can be raised
    void PlaySuppression();  // somebody puts the fire out

    void awake() override;

protected:
    void OnRefresh() override;
    virtual void AddNotice(HUDNoticeInfo&) const {}       // the last rule
    virtual bool IsOwned() const { return true; }         // false: it stands there for every player
    virtual std::vector<eWorldObjectOrder> Menu() const;  // that a tap opens
    virtual bool IsResting(bool isNow) const;             // whether its rest effect shows; it does now or doesn't
    virtual void EndLock();                               // with which the show of its unlocking begins
    virtual void OnTask(const DATA_BASE_INFO_USER_TIMEDTASK& changed);
    virtual void OnBuilding(const DATA_BASE_INFO_BUILDING& changed);

    virtual const BuildingLook& Look() const { return LookOf(buildingKind); }
    bool IsUnlocked() const;        // its district is open
    bool TakeTap();                 // what every tap does at first; false: nothing more
    virtual void LogTap() const {}  // one that goes on
    void OpenMenu();
    void RefreshNotice(bool anew);  // anew: also if it is the same one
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
    void StandLocked();  // as a base without its building
    Routine ShowUnlock();
    Routine ShowMachineArms();
    void OnTutorial(const TutorialMessage& message);

    // Some buildings stand where others have to be beaten first.
    struct LockNeed {
        bool isMet = true;
        std::int64_t stage = 0;  // of the suppression that he has yet to win
    };
    void RefreshMenu();
    static LockNeed NeedOf(const gen::COMMON_BUILDING_INFO_DEFAULT& row);
    void UnlockOrExplain() const;
    bool FinishForFree() const;
    // Milliseconds that upgrade or research still take after what the player gets for free; nothing for other work.
    std::optional<std::int64_t> PaidTime(const UserTimedTaskObj& task) const;

    HUDNoticeInfo m_notice;
    KeptEffect m_fire, m_rest, m_crane, m_arm1, m_arm2;
    Subscription m_fireEnd;
    Ref<SceneObject> m_lockedBase;
    RoutineHandle m_unlocking;
    std::vector<eWorldObjectOrder> m_orders;  // that its own menu offers
    bool m_isResting = false;
    std::optional<bool> m_isProducing;
};

}  // namespace game
