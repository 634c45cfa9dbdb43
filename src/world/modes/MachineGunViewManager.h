// The machine gun of the home base. A match is short: enemies come through the base on their ways, and it is over once
// all have fallen or its time is up. Then the server rewards the score.
//     MachineGunViewManager::InitMachiGunView(gun->BuildingLevel);
#pragma once
#include <cstdint>
#include <functional>

namespace game {

class MachineGun_Drum;
class MachineGun_Unit;

class MachineGunViewManager {
public:
    static bool IsOpened();   // he looks along the gun
    static bool IsPlaying();  // and the match isn't over

    static void InitMachiGunView(std::int64_t kind, std::function<void()> left = {});  // called once he has left
    static void ReStartMachinGunView(std::int64_t kind);                               // another match at once
    static void CloseMachinGunView();
    static void ResetMachineGunMode();  // without a fade, and nobody is called

    struct Score {
        int bullets = 0, kills = 0, bossKills = 0, drums = 0;
        int bossPoints = 0;  // of all bosses so far, which each further one brings again
        float points = 0;
        float seconds = 0;  // that he has played
    };
    static const Score& GetScore();
    static std::int64_t ModeKind();
    static float SecondsLeft();
    static void EndMachineGunMode();    // now
    static void ModeFinish(int kills);  // with so many of a hundred

    // Weapons
    static int Bullets();
    static int ShotDamage();
    static bool IsLocked();
    static void ReloadingBullet(float delay);
    static void ZoomMode(bool isRaised);
    static bool ShotMissile();  // false: not ready
    struct Cooling {
        float left = 0, whole = 0;  // seconds; it is ready at 0
    };
    static Cooling MissileCooling();

    // From the gun and its targets.
    static void ShotMachinGun();
    static void OnCheckPress(bool isPressed, bool isShooting);
    static void OnUnitKilled(MachineGun_Unit& unit, bool byBomber);
    static void OnDrumDestroyed(MachineGun_Drum& drum);
};

}  // namespace game
