/*
 * Answers success without looking at the region, so callers see no error and go on.
 */
#include "model/player/CShieldHelper.h"

#include "pending/NotBuilt.h"

namespace game {

proto::Error CShieldHelper::CanApplyShieldInRegion() {
    NotBuilt("CShieldHelper::CanApplyShieldInRegion");
    return proto::Error::E_SUCCCEED;
}

}  // namespace game
