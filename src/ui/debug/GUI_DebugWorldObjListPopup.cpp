#include "ui/debug/GUI_DebugWorldObjListPopup.h"

#include "engine/Named.h"
#include "world/field/WFieldObjContainer.h"
#include "world/field/WOViewField.h"

namespace game {

bool GUI_DebugWorldObjListPopup::IsListed(const FieldObjectData& object) const {
    return WFieldObjContainer::FindFieldObject(object.MyObjID) != nullptr;
}
void GUI_DebugWorldObjListPopup::Describe(ItemData& item) const {
    const WOViewField* const view = WFieldObjContainer::FindFieldObject(item.DebugID);
    item.Summary = view ? view->OID().ToString() : "NULL";
    if (view) item.SortPriority = view->OID().DatabaseID();
}

static const Named<GUI_DebugWorldObjListPopup> s_named;

}  // namespace game
