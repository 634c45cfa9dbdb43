// Sets the clocks of core/time/ to the server's.
#pragma once
#include <cstdint>

namespace game {

// With the times that an answer names while it is delivered. An answer that was held up doesn't set a clock back.
void FollowServerClocks(std::int64_t gameTimeMS, std::int64_t realTimeMS);

}  // namespace game
