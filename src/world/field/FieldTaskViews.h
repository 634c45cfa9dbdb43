// Keeps a view for each march that the player sees on the field map.
//     if (auto* const march = FieldTaskViews::Find(id)) march->OnClick();  // null outside of the field, too
#pragma once
#include "core/containers/HashMap.h"
#include "engine/Component.h"
#include "model/field/FieldTaskContainer.h"

namespace game {
using namespace engine;
class IWorldObjUI;
class WOFViewBattleTroop;

class FieldTaskViews final : public Component {
public:
    static IWorldObjUI* Find(const ObjID& march);
    static WOFViewBattleTroop* FindTroop(const ObjID& march);  // null also for a base that is moving
    static void LookAtDummy();  // moves the view to the dummy, a march that only the player sees

    void awake() override;
    void update() override;

private:
    void OnMarches(const DATA_BASE_INFO_FIELDTASK& changed);
    void Make(const Ptr<const FieldTaskObj>& march);
    void Remove(const ObjID& id);
    void RefreshAll(const FieldTaskContainer::Wanted& wanted) const;

    HashMap<ObjID, Ref<IWorldObjUI>> m_views;
    static inline Ref<FieldTaskViews> s_instance;
};

}  // namespace game
