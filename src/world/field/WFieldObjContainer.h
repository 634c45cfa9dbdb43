// Keeps the views of the objects on the field map: in each frame it makes those that come into sight and removes those
// that leave it. Cities, and the bases that the player always knows, stay until they are far away. It also passes
// events on to the views of the objects that they name.
//     if (WOViewField* const isle = WFieldObjContainer::FindFieldObject(id)) ...  // null outside of the field, too
#pragma once
#include "core/containers/HashMap.h"
#include "engine/Component.h"
#include "engine/Timer.h"
#include "model/field/FieldObjectContainer.h"
#include "world/effects/KeptEffect.h"

namespace game {
class WOViewField;
struct DATA_BASE_INFO_FIELDTASK;
struct DATA_BASE_INFO_FIELDTASK_AFFECT_ME;
struct DATA_BASE_INFO_GUILD_BUILDING;
struct FIELD_OBJECT_TARGETING_SHOW;

class WFieldObjContainer final : public Component {
public:
    static WOViewField* FindFieldObject(const ObjID& id);
    static WOViewField* FindFieldObject(FieldCell cell);                      // the object placed exactly there
    static WOViewField* OccupiedBy(FieldCell cell);                           // the object that covers the cell
    static void HideTarget();                                                 // the mark on what the player looks for
    static void ShowArea(std::int64_t effect, SceneObject& at, float scale);  // around the object whose menu is open
    static void HideArea();
    static void RefreshAll();
    static void Forget(const ObjID& id);  // removes the view without an ending, as the object has been gone for long
    int Count() const { return static_cast<int>(m_views.size()); }

    void awake() override;
    void update() override;

private:
    class Sight;
    void OnObjects(const DATA_BASE_INFO_FIELD_OBJECT& changed);
    void OnWallChanged(const FieldObjectData& wall);
    void OnGuildBuildings(const DATA_BASE_INFO_GUILD_BUILDING& changed);
    void OnMarches(const DATA_BASE_INFO_FIELDTASK& changed);
    void OnMarchAtMe(const DATA_BASE_INFO_FIELDTASK_AFFECT_ME& changed);
    void OnTarget(const FIELD_OBJECT_TARGETING_SHOW& event);
    void OnChanged(const ObjID& id);
    void Make(const Ptr<const FieldObjectData>& record);
    void Remove(const ObjID& id, bool isGone = false);  // isGone: the object is gone, not only out of sight
    template <class Event, class... More>
    void Tell(std::string_view eventID, ObjID Event::*first, More... more);

    HashMap<ObjID, Ref<WOViewField>> m_views;
    KeptEffect m_target, m_area;
    Subscription m_targetEnd;
    static inline Ref<WFieldObjContainer> s_instance;
};

}  // namespace game
