// Uses things from the player's bag. Most uses are requests to the server, which answers with a USE_ITEM_EVENT. Others
// lead to another window or place, and the bag may have to close:
//     Leave(UseFromBag(item, 3));
#pragma once
#include <vector>

#include "core/ObjID.h"

namespace engine {
class SceneObject;
}
namespace game {
struct UI_PACKAGE_OPEN;

enum class BagThen { Stays, Closes, Returns };  // Returns: it closes, and going back reopens it

BagThen UseFromBag(const ObjID& thing, std::int64_t count);
void UseCustomizing(const ObjID& item, bool wearNow);
void WearEquipment(const ObjID& piece);  // or takes it off; asks first if another piece is worn in its place

// Tell the player what a use has brought. Value1 of `used` is the number of used items.
void TellOfUse(const ObjID& used);
void ShowOpened(const ObjID& package, const UI_PACKAGE_OPEN& opened);
void PresentHeroes(const std::vector<ObjID>& rewards);  // whose pieces are complete now

// Explains the two numbers beside a thing: how many the player uses or a mix takes, and how many he has.
void ExplainNumbers(bool isMixed, const engine::SceneObject& at);

ObjID FindExchange(const ObjID& item);  // a running event that takes the item; empty: none

}  // namespace game
