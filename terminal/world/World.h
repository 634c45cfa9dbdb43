// Reads what lies behind the main screen: the player's base or the field map, and the orders for a touched object.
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
std::string LineByBarrack(const GUIDisplayBase& window);  // what soldiers say there, or others about them

// Moves the view to `place`, and touches it. On the field map, others may cover the object that is meant: `onField`.
bool Touch(const engine::Ref<engine::SceneObject>& thing, engine::Vec3 place, const ObjID& onField = {});
// Touches a plate above the thing. Plates out of view can't be reached, so this moves the view first.
bool TouchOver(const engine::Ref<engine::SceneObject>& thing, const engine::Ref<engine::Button>& plate);

std::string NameOf(const BuildingCVTO& building);
std::string NameOf(const IWorldObjUI& object);
std::string TellPlace(const FieldCell& cell);               // its position and the nearest places
void TellWhoFights(const ObjID& place, std::string& name);  // adds that others fight there, if only one player may
bool IsHunted(const ObjID& monster);                        // a mission requires this kind of monster
const WOFViewCellCluster* TouchedGround();                  // null while the player looks elsewhere

}  // namespace game
