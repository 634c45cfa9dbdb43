// Makes things move along with a model whose poses were baked. Such a model has no bones to attach them to.
#pragma once
#include <string>
#include <vector>

#include "world/UnitAnimator.h"

namespace game {

// Moves an object below the model as a bone would. Its places were recorded for each clip at a fixed rate.
class MountPoint final : public Component {
public:
    Setting<std::vector<std::string>> clips{"clips"};           // names of the clips
    Setting<std::vector<std::vector<float>>> places{"places"};  // per clip, in turn: x, y, z and three angles
    Setting<bool> ApplyRootMotion{"ApplyRootMotion"};  // for a point on the model itself: its steps move the model on
    void lateUpdate() override;

private:
    std::string m_clip;
    std::size_t m_place = 0;  // the last one reached
};

// For a baked model below another one: plays the same clip as that one, at the same speed.
class AttachedAnimation final : public Component {
public:
    void update() override;
};

}  // namespace game
