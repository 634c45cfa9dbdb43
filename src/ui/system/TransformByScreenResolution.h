// Scales and moves its object by the shape of the screen: from the min values at 4:3 to the max values at 7:3.
#pragma once
#include "engine/Bound.h"

namespace game {

class TransformByScreenResolution final : public Component {
public:
    Setting<float> minScale{"minScale", 0.8f}, maxScale{"maxScale", 1.2f};
    Setting<float> minOffset_H{"minOffset_H"}, minOffset_V{"minOffset_V"};
    Setting<float> maxOffset_H{"maxOffset_H"}, maxOffset_V{"maxOffset_V"};
    void start() override;
};

}  // namespace game
