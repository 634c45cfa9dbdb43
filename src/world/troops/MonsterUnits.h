// The units that stand for a monster on the field map: up to three, each at its place on the monster's model, or that
// model itself.
#pragma once
#include "data/loading/Rows.h"
#include "engine/Bound.h"
#include "world/troops/MonsterUnitFSM.h"

namespace game {

class MonsterUnits final : public Component {
public:
    BoundList<SceneObject> slots{"dummy3", 3};

    void Create(const ObjID& monster, const List<ObjID>& units);  // Value1 of each is its place
    void Tell(const std::function<void(MonsterUnitFSM&)>& what) const;

private:
    std::vector<Ref<MonsterUnitFSM>> m_units;
};

}  // namespace game
