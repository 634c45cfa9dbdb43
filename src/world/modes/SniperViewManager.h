// The sniper of the home base. While the player is at home, targets walk through the base, with a mark for each kind.
// The player shoots at them through a scope; the server keeps their hit points, the player's bullets and the rewards.
#pragma once
#include <cstdint>
#include <functional>
#include <vector>

#include "core/ObjID.h"
#include "engine/Math.h"

namespace game {

struct SniperHit {
    ObjID unit;  // like SniperModeObj::Target::unit, with the hit points that are left
    std::int64_t userID = 0;
    bool isCritical = false, isDead = false;
};

class SniperViewManager {
public:
    static inline bool IS_SNIPER_VIEW = false;  // the player looks through the scope; most plates are hidden
    static inline bool BREATH_HOLDING = false;  // for tests: the scope doesn't sway

    static void Activate(bool isHome);
    static void InitSniperView();  // behind a fade, like CloseSniperView
    static void CloseSniperView();
    static void SetCloseCallBack(std::function<void()> closed);  // called once, when the scope is closed

    // Bullets are in the magazine, or in reserve as items.
    struct Bullets {
        std::int64_t loaded = 0, reserve = 0, magazine = 0;
        bool AreGone() const { return loaded < 1 && reserve < 1; }
    };
    static Bullets GetBullets();
    static bool IsReloading();
    static bool CheckReloadAndPlay(float delay);  // false: no bullets are in reserve

    static bool IsZoomIn();
    static bool IsLocked();
    static void ZoomMode(bool isZoomIn);
    static void SetZoomInValue(float part);
    static inline bool IsVisionMode = false;
    static float BreathBuff();        // how much less the scope sways, from 0 to 1
    static std::int64_t ScopeBuff();  // additional zoom steps

    // Called by the scope and the targets.
    static void ShotSniper();  // the player has fired, or tried to
    static void OnHit(const SniperHit& hit);
    static void OnShotAnswered();  // the server has answered a shot, or refused it

    // Marks over the targets, one for each kind.
    struct Mark {
        std::int64_t kind = 0;
        std::int64_t userID = 0;  // the owner of the target; 0: nobody
        engine::Vec3 place;
    };
    static std::vector<Mark> Marks();  // none while they are hidden
    static void OnClickHeadUpIcon(std::int64_t kind);
    static void HideSniperHeadUp();  // hides the marks for a window; several windows can do so at once
    static void ShowSniperHeadUp();
    static void Tween_OpenSniperHeadup();  // shows the marks after a second
    static void Tween_CloseSinperHeadup();
    static void SniperHeadupMarkEnable(bool enable);
    static void EnableSniperUnit(bool enable);  // shows or hides the targets themselves
    static bool CheckGuildMemberMonster();      // whether any target is a guild member's
};

}  // namespace game
