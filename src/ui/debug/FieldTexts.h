// What developers read of the field map's objects and marches.
#pragma once
#include <string>

#include "core/ObjID.h"

namespace game {
struct FieldObjectData;

std::string MakeDebugText(const FieldObjectData& object);  // with the lines of its kind

// Of marches; one that isn't known is "NULL".
std::string MakeFieldTaskDebug_Summary(const ObjID& id);
std::string MakeFieldTaskDebug_Detail_Default(const ObjID& id);
std::string MakeFieldTaskDebug_Detail_Rally(const ObjID& id);
std::string MakeFieldTaskDebug_Detail_UserInfo(const ObjID& id);

}  // namespace game
