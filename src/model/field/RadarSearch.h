// Searches the field map for monsters and other targets, up to the level that the player's radar can find.
#pragma once
#include "engine/Callable.h"

namespace game::SendHandle {
struct FieldSearch;
}
namespace game::Util {

// Tells the player when the search isn't possible. Without a radar, it offers to go where one can be built;
// `gotoDistrict` is called before that.
void SendMonsterSearchRequest(const SendHandle::FieldSearch& wanted, const engine::Callable<void()>& gotoDistrict = {});
bool ShowRadarBaseNotExistDistrictPopup(const engine::Callable<void()>& gotoDistrict = {});  // false: nothing was shown

}  // namespace game::Util
