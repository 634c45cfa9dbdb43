/*
 * Adds up the cost of a burst shot by shot until the player's points or the room in the box run
 * out. The price rises in steps by a constant factor.
 */
#include "model/guild/GiftBurst.h"

#include <cmath>

#include "data/tables/COMMON_GUILD_GIFT_INFO.h"

namespace game {

std::int64_t GiftBurst::CostOf(int shot) {
    using Table = COMMON_GUILD_GIFT_INFO;
    // With a step of 10, shots 1 to 9 cost the base price, 10 to 19 the price times the factor,
    // and 20 to 29 times its square. A step of 0 or less keeps the base price and avoids dividing
    // by zero.
    const int step = Table::GIFT_DAMAGE_INCREASE_COUNT > 0 ? shot / Table::GIFT_DAMAGE_INCREASE_COUNT : 0;
    if (step < 1) return Table::GIFT_DAMAGE;
    // The weight is in ten-thousandths: 12,000 means a factor of 1.2.
    const float growth = static_cast<float>(Table::GIFT_DAMAGE_INCREASE_WEIGHT) * 0.0001f;
    // The server calculates in single precision and rounds halves to even.
    return std::llrint(static_cast<float>(Table::GIFT_DAMAGE) * std::pow(growth, static_cast<float>(step)));
}

bool GiftBurst::Shoot() {
    const std::int64_t total = points + CostOf(shots + 1);
    // Reaching a limit exactly also ends the burst. The smaller limit decides, and if both are
    // equal, the box counts as full. With 100 bullets, room for 60 and a total of 110, this test
    // fails and the next one sets the points to 60.
    if (bullets - total < 1 && bullets < room) {
        end = End::OutOfBullets;
        points = bullets;
    } else if (room - total < 1) {
        end = End::BoxIsFull;
        points = room;
    } else {
        points = total;
        ++shots;
    }
    return end == End::None;
}

}  // namespace game
