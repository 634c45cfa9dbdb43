// What windows and plates show of an object on the field map, or of a side of a march.
#pragma once
#include "data/shown/FieldObjectInfoForUI.h"

namespace game::Util {

FieldObjectInfoForUI MakeFieldObjectUIData_FieldObject(const ObjID& object, FieldObjectInfoForUI::UIType type);
FieldObjectInfoForUI MakeFieldObjectUIData_FieldTask(const ObjID& task, bool defender,
                                                     FieldObjectInfoForUI::UIType type);

}  // namespace game::Util
