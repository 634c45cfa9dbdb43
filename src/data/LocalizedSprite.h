// From a sprite key to the picture that a widget shows.
#pragma once
#include <string_view>

namespace engine {
class Sprite;
}

namespace game::Util {

bool SpriteTo(engine::Sprite* target, std::string_view spriteKey);  // false, and no change, for an unknown key

}  // namespace game::Util
