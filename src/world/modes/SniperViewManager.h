// The sniper of the home base. While the player is at home, targets walk through it on their ways, with a mark over
// each. Through the scope he shoots at them; the server keeps their hit points, his bullets and what he wins.
#pragma once
#include <cstdint>
#include <functional>
#include <vector>

#include "core/ObjID.h"
#include "engine/Math.h"

namespace game {

struct SniperHit {
    ObjID unit;  // as SniperModeObj has it, with the hit points that are left
    std::int64_t userID = 0;
    bool isCritical = false, isDead = false;
};

class SniperViewManager {
public:
    static inline bool IS_SNIPER_VIEW = false;  // he looks through it: most plates make way
    static inline bool BREATH_HOLDING = false;  // for trials: the scope doesn't sway

    static void Activate(bool isHome);
    static void InitSniperView();  // behind a fade, as is the way out
    static void CloseSniperView();
    static void SetCloseCallBack(std::function<void()> closed);  // once, when he has left it

    // Bullets lie in the magazine, or are items in reserve.
    struct Bullets {
        std::int64_t loaded = 0, reserve = 0, magazine = 0;
        bool AreGone() const { return loaded < 1 && reserve < 1; }
    };
    static Bullets GetBullets();
    static bool IsReloading();
    static bool CheckReloadAndPlay(float delay);  // false: there is none in reserve

    static bool IsZoomIn();  // it is narrow and near
    static bool IsLocked();
    static void ZoomMode(bool isZoomIn);
    static void SetZoomInValue(float part);
    static inline bool IsVisionMode = false;
    static float BreathBuff();        // 1: he holds it quite still
    static std::int64_t ScopeBuff();  // steps by which it shows things larger

    // From the scope and the targets.
    static void ShotSniper();  // he has fired, or tried to
    static void OnHit(const SniperHit& hit);
    static void OnShotAnswered();  // also by a refusal

    // Marks over the targets, one for each kind.
    struct Mark {
        std::int64_t kind = 0;
        std::int64_t userID = 0;  // whose it is; 0 for nobody's
        engine::Vec3 place;
    };
    static std::vector<Mark> Marks();  // none while they are hidden
    static void OnClickHeadUpIcon(std::int64_t kind);
    static void HideSniperHeadUp();  // for a window; several may
    static void ShowSniperHeadUp();
    static void Tween_OpenSniperHeadup();  // the marks come a second later
    static void Tween_CloseSinperHeadup();
    static void SniperHeadupMarkEnable(bool enable);
    static void EnableSniperUnit(bool enable);  // the targets themselves
    static bool CheckGuildMemberMonster();      // one of them is a guild member's
};

}  // namespace game
