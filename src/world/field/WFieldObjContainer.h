// The views of the field map. What is seen has one and nothing else has: in each frame it makes and ends those for
// which that has changed. Views hear of the events that name them.
//     if (WOViewField* const isle = WFieldObjContainer::FindFieldObject(id)) ...  // also outside of the field: null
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
    static WOViewField* FindFieldObject(FieldCell cell);                      // which stands exactly there
    static WOViewField* OccupiedBy(FieldCell cell);                           // or covers it
    static void HideTarget();                                                 // the mark on what the player looks for
    static void ShowArea(std::int64_t effect, SceneObject& at, float scale);  // of the object whose menu is open
    static void HideArea();
    static void RefreshAll();
    static void Forget(const ObjID& id);  // what ended long ago: nothing of it is to be seen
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
    void Remove(const ObjID& id, bool isGone = false);  // else it is only out of sight
    template <class Event, class... More>
    void Tell(std::string_view eventID, ObjID Event::*first, More... more);

    HashMap<ObjID, Ref<WOViewField>> m_views;
    KeptEffect m_target, m_area;
    Subscription m_targetEnd;
    static inline Ref<WFieldObjContainer> s_instance;
};

}  // namespace game
