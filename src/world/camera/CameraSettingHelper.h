// For whoever lays out a scene: on the camera C1 of a view it takes over how that camera was placed by hand, or places
// it as the view's settings say. While the game runs it does nothing.
#pragma once
#include "engine/Bound.h"

namespace game {

class CameraSettingHelper final : public engine::Component {
public:
    engine::Setting<int> CamIdx{"CamIdx"};  // which of a battle's cameras

    enum class Setup {
        GameRuns = -1,
        Usable,
        NotC1,
        NoParent,
        OtherView,  // neither a battle's nor the territory's
        NoView,
        ViewMoved,  // it has to stand where its parent does
        StartsTooNear,
        StartsTooFar,
        NoSuchCamera,
    };
    Setup CheckHierarchySetting() const;
    bool Apply();  // false: the set-up can't be used
    bool Load();
};

}  // namespace game
