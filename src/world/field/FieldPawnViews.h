// What stands on the field map for the player alone, or for his guild: monsters of his own explorations, and the places
// that the guild has marked. Each has a view as long as it is known.
#pragma once
#include "core/ObjID.h"
#include "core/containers/HashMap.h"
#include "engine/Component.h"

namespace game {
using namespace engine;
class IWorldObjUI;

class FieldPawnViews final : public Component {
public:
    static IWorldObjUI* Find(const ObjID& id);  // null outside of the field

    void awake() override;
    void update() override;

private:
    void MoveBookmarks();
    void MoveMonsters();
    void MakeWay();
    void Remove(const ObjID& id);
    template <class View, class Records>
    void Keep(const Records& records, std::string_view (*asset)(const ObjID&));

    HashMap<ObjID, Ref<IWorldObjUI>> m_views;
    static inline Ref<FieldPawnViews> s_instance;
};

}  // namespace game
