// Shows the player on the field map that his base got back what was plundered, not too often.
#pragma once

namespace game::Util {

void PlayPaybackEffect();

}  // namespace game::Util
