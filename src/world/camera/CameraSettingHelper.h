// A tool for laying out scenes, on the camera C1 of a view. Apply takes the camera's place over into the view's
// settings; Load places the camera as the settings say. While the game runs, both do nothing.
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
        ViewMoved,  // the view has to stand where its parent does
        StartsTooNear,
        StartsTooFar,
        NoSuchCamera,
    };
    Setup CheckHierarchySetting() const;
    bool Apply();  // false: the set-up can't be used
    bool Load();
};

}  // namespace game
