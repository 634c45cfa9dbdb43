// What a thing does when the player uses it from his bag. Most uses are asked of the server, which answers with a
// USE_ITEM_EVENT. Others lead somewhere else, and the bag makes way:
//     Leave(UseFromBag(item, 3));
#pragma once
#include "core/ObjID.h"

namespace engine {
class SceneObject;
}
namespace game {
struct UI_PACKAGE_OPEN;

enum class BagThen { Stays, Closes, Returns };  // the last: it closes, and the way back leads to it

BagThen UseFromBag(const ObjID& thing, std::int64_t count);
void UseCustomizing(const ObjID& item, bool wearNow);
void WearEquipment(const ObjID& piece);  // or takes it off; asks first when he wears another one there

// What a use has brought. Of what has been used, Value1 tells how many.
void TellOfUse(const ObjID& used);
void ShowOpened(const ObjID& package, const UI_PACKAGE_OPEN& opened);

// What the two numbers beside a thing mean: how many he uses or it takes, and how many he has.
void ExplainNumbers(bool isMixed, const engine::SceneObject& at);

ObjID FindExchange(const ObjID& item);  // the live event that takes it; empty without one

}  // namespace game
