/*
 * Gives default display data for field objects and field tasks, whatever the id and the UI type.
 */
#include "model/field/FieldObjectUIData.h"

#include "pending/NotBuilt.h"

namespace game {

Util::FieldObjectInfoForUI Util::MakeFieldObjectUIData_FieldObject(const ObjID&, FieldObjectInfoForUI::UIType) {
    NotBuilt("Util::MakeFieldObjectUIData_FieldObject");
    // A value rather than a pointer, so callers can't tell from null that nothing was filled in.
    return {};
}
Util::FieldObjectInfoForUI Util::MakeFieldObjectUIData_FieldTask(const ObjID&, bool, FieldObjectInfoForUI::UIType) {
    NotBuilt("Util::MakeFieldObjectUIData_FieldTask");
    return {};
}

}  // namespace game
