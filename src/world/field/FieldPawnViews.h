// Keeps the views of what only the player or the player's guild sees on the field map: monsters of the player's own
// explorations, and places that the guild has marked.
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
