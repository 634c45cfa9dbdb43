// Notes for those who design the field map, in its scene: squares on the ground, and the colours of a region. The game
// ignores them.
#pragma once
#include "core/ObjID.h"
#include "engine/Bound.h"

namespace game {
using namespace engine;

class FieldMapRectShow final : public Component {
public:
    Setting<std::vector<Vec3>> Pos{"Pos"};
    Setting<std::vector<int>> Size{"Size"};  // of the square at the same index of Pos
    Setting<bool> drawShowRect{"drawShowRect"};
};

class RegionProjectorData final : public Component {
public:
    ObjID OID;
    Setting<std::vector<Color>> Color1{"Color1"}, Color2{"Color2"};
    Setting<std::vector<float>> Father1{"Father1"}, Father2{"Father2"};
};

}  // namespace game
