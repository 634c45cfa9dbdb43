// Looks for monsters and other targets on the field map, as far as the player's radar can.
#pragma once
#include "engine/Callable.h"

namespace game::SendHandle {
struct FieldSearch;
}
namespace game::Util {

// Tells the player why it doesn't leave. `gotoDistrict` is called first when he wants to go where a radar can be built.
void SendMonsterSearchRequest(const SendHandle::FieldSearch& wanted, const engine::Callable<void()>& gotoDistrict = {});
bool ShowRadarBaseNotExistDistrictPopup(const engine::Callable<void()>& gotoDistrict = {});  // false: nothing to tell

}  // namespace game::Util
