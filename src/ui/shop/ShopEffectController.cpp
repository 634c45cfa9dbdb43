/*
 * Holds the static Named object for ShopEffectController, whose methods are inline.
 */
#include "ui/shop/ShopEffectController.h"

#include "engine/Named.h"

namespace game {

static const Named<ShopEffectController> s_named;

}  // namespace game
