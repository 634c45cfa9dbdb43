// Plays an effect at the player's base on the field map when plundered resources have come back, but not too often.
#pragma once

namespace game::Util {

void PlayPaybackEffect();

}  // namespace game::Util
