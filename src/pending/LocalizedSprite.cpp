/*
 * Notes the request by name and reports false, leaving both arguments unused.
 */
#include "data/LocalizedSprite.h"

#include "pending/NotBuilt.h"

namespace game::Util {

bool SpriteTo(engine::Sprite*, std::string_view) {
    NotBuilt("Util::SpriteTo");
    return false;
}

}  // namespace game::Util
