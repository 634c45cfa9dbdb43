// What windows and plates show of an object on the field map, or of a side of a march. `IsValid` is false when there is
// nothing to show.
#pragma once
#include "data/shown/FieldObjectInfoForUI.h"

namespace game::Util {

FieldObjectInfoForUI MakeFieldObjectUIData_FieldObject(const ObjID& object, FieldObjectInfoForUI::UIType type);
// Only for objects that are known wherever the player looks. Leaves out the guild mark and the role of the owner.
FieldObjectInfoForUI MakeFieldObjectUIData_GlobalFieldObject(const ObjID& object, FieldObjectInfoForUI::UIType type);
FieldObjectInfoForUI MakeFieldObjectUIData_FieldTask(const ObjID& task, bool defender,
                                                     FieldObjectInfoForUI::UIType type);
FieldObjectInfoForUI MakeFieldObjectUIData_PrivatePawn(const ObjID& pawn, FieldObjectInfoForUI::UIType type);

// The sprite of a hero's small picture; empty for an unknown hero.
std::string GetSpriteToHeroPortraitRoundKey(std::uint64_t heroKind);

}  // namespace game::Util
