// Describes objects and marches of the field map for developers.
#pragma once
#include <string>

#include "core/ObjID.h"

namespace game {
struct FieldObjectData;

std::string MakeDebugText(const FieldObjectData& object);  // includes what only its kind has

// These describe marches. The text is "NULL" for a march that the client doesn't know.
std::string MakeFieldTaskDebug_Summary(const ObjID& id);
std::string MakeFieldTaskDebug_Detail_Default(const ObjID& id);
std::string MakeFieldTaskDebug_Detail_Rally(const ObjID& id);
std::string MakeFieldTaskDebug_Detail_UserInfo(const ObjID& id);

}  // namespace game
