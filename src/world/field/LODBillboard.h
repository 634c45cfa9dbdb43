// What lies flat on the screen in the field map's view, however its parent is turned. It turns once, at its start.
#pragma once
#include "engine/Bound.h"
#include "engine/Camera.h"

namespace game {
using namespace engine;

class LODBillboard final : public Component {
public:
    Link<Camera> cam{"cam"};  // none: that of the field
    void start() override;
};

}  // namespace game
