#include "model/player/CShieldHelper.h"

#include "pending/NotBuilt.h"

namespace game {

std::int32_t CShieldHelper::CanKeepShield() {
    NotBuilt("CShieldHelper::CanKeepShield");
    return 0;
}
std::int32_t CShieldHelper::CanApplyShieldInRegion() {
    NotBuilt("CShieldHelper::CanApplyShieldInRegion");
    return 0;
}
std::int32_t CShieldHelper::CanApplyShield() {
    NotBuilt("CShieldHelper::CanApplyShield");
    return 0;
}

}  // namespace game
