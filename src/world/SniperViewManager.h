// The view through a sniper's scope, and the marks over his targets in the home base.
#pragma once

namespace game {

class SniperViewManager {
public:
    static inline bool IS_SNIPER_VIEW = false;  // he looks through it: most plates make way

    static void Tween_OpenSniperHeadup();  // the marks come a second later
    static void Tween_CloseSinperHeadup();
    static void SniperHeadupMarkEnable(bool enable);
};

}  // namespace game
