// The machine gun of the home base. In a short match enemies walk through the base. The match is over once all have
// fallen or its time is up, and then the server rewards the score.
//     MachineGunViewManager::InitMachiGunView(gun->BuildingLevel);
#pragma once
#include <cstdint>
#include <functional>

namespace game {

class MachineGun_Drum;
class MachineGun_Unit;

class MachineGunViewManager {
public:
    static bool IsOpened();   // the player looks along the gun
    static bool IsPlaying();  // a match is running

    static void InitMachiGunView(std::int64_t kind, std::function<void()> left = {});  // `left` is called on closing
    static void ReStartMachinGunView(std::int64_t kind);                               // another match at once
    static void CloseMachinGunView();
    static void ResetMachineGunMode();  // without a fade, and without calling `left`

    struct Score {
        int bullets = 0, kills = 0, bossKills = 0, drums = 0;
        int bossPoints = 0;  // of all bosses so far; each boss adds this whole sum to `points`
        float points = 0;
        float seconds = 0;  // since the match began
    };
    static const Score& GetScore();
    static std::int64_t ModeKind();
    static float SecondsLeft();
    static void EndMachineGunMode();    // ends the match now
    static void ModeFinish(int kills);  // the same, with that many kills, at most 100

    // Weapons
    static int Bullets();
    static int ShotDamage();
    static bool IsLocked();
    static void ReloadingBullet(float delay);
    static void ZoomMode(bool isRaised);
    static bool ShotMissile();  // false: the missiles aren't ready
    struct Cooling {
        float left = 0, whole = 0;  // seconds; the missiles are ready when `left` is 0
    };
    static Cooling MissileCooling();

    // Called by the gun and its targets.
    static void ShotMachinGun();
    static void OnCheckPress(bool isPressed, bool isShooting);
    static void OnUnitKilled(MachineGun_Unit& unit, bool byBomber);
    static void OnDrumDestroyed(MachineGun_Drum& drum);
};

}  // namespace game
