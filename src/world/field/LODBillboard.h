// Makes its object lie flat on the screen in the field's view, however the parent is turned. It turns the object only
// once, at the start.
#pragma once
#include "engine/Bound.h"
#include "engine/Camera.h"

namespace game {
using namespace engine;

class LODBillboard final : public Component {
public:
    Link<Camera> cam{"cam"};  // none: the field's camera
    void start() override;
};

}  // namespace game
