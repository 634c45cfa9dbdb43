// What moves with a model whose poses were baked: such a model has no bones that other things could hang on.
#pragma once
#include <string>
#include <vector>

#include "world/UnitAnimator.h"

namespace game {

// An object below the model that goes where a bone does: so many places a second, for each clip.
class MountPoint final : public Component {
public:
    Setting<std::vector<std::string>> clips{"clips"};           // of each of these
    Setting<std::vector<std::vector<float>>> places{"places"};  // one after the other: x, y, z and three angles
    Setting<bool> ApplyRootMotion{"ApplyRootMotion"};           // on the model: it walks on by their steps
    void lateUpdate() override;

private:
    std::string m_clip;
    std::size_t m_place = 0;  // its last one
};

// On a baked model that hangs below another: it plays the same, at the same speed.
class AttachedAnimation final : public Component {
public:
    void update() override;
};

}  // namespace game
