// On effects of the shop's shortcut and its guide characters: hides the inner effect and sets the panel's depth.
#pragma once
#include "engine/Bound.h"
#include "engine/Widgets.h"

namespace game {

class ShopEffectController final : public Component {
public:
    Link<SceneObject> InsideEffect{"InsideEffect"};
    Link<Panel> RootPanel{"RootPanel"};

    void SetActiveInsideEffect(bool active) {
        if (InsideEffect) InsideEffect->setActive(active);
    }
    void SetRootDepth(int depth) {
        if (RootPanel) RootPanel->depth = depth;
    }
};

}  // namespace game
