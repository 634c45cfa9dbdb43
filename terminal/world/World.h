// What lies behind the main screen: his base or the field map, and what can be done with what he has touched there.
#pragma once
#include <string>
#include <vector>

#include "core/ObjID.h"
#include "engine/Math.h"
#include "engine/Object.h"
#include "terminal/Screen.h"

namespace engine {
class Button;
}

namespace game {

class BuildingCVTO;
class GUI_HUDObjectMenu;
class GUIDisplayBase;
class IWorldObjUI;
class WOFViewCellCluster;
struct FieldCell;

void AddWorld(Seen& seen);
SeenPart ReadBase();
SeenPart ReadField();
SeenPart ReadOrders(const GUI_HUDObjectMenu& menu);
std::string LineByBarrack(const GUIDisplayBase& window);  // what soldiers say there, or somebody of them

// The view goes there, then a finger touches it. On the field map others may stand over what is meant.
bool Touch(const engine::Ref<engine::SceneObject>& thing, engine::Vec3 place, const ObjID& onField = {});
// A plate that is out of reach elsewhere.
bool TouchOver(const engine::Ref<engine::SceneObject>& thing, const engine::Ref<engine::Button>& plate);

std::string NameOf(const BuildingCVTO& building);
std::string NameOf(const IWorldObjUI& object);
std::string TellPlace(const FieldCell& cell);               // with its neighbours, for who moves there
void TellWhoFights(const ObjID& place, std::string& name);  // where only one may
bool IsHunted(const ObjID& monster);                        // for a mission that takes it and no other
const WOFViewCellCluster* TouchedGround();                  // null while he looks elsewhere

}  // namespace game
