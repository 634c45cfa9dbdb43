// A burst of fire at the guild's gift box: the longer it lasts, the more each shot costs and does.
//     GiftBurst burst{.bullets = me->GiftBoxBulletPoint, .room = row->MaxDamagePoint - box.DamagePoint};
//     while (burst.Shoot()) co_await seconds(0.1);
//     Send(burst.points);
#pragma once
#include <cstdint>

namespace game {

struct GiftBurst {
    enum class End { None, OutOfBullets, BoxIsFull };

    std::int64_t bullets = 0, room = 0;  // points that the player has, and points that the box still takes
    std::int64_t points = 0;             // spent so far
    int shots = 0;
    End end = End::None;

    bool Shoot();                          // false: the burst is over, and `points` equals `bullets` or `room`
    static std::int64_t CostOf(int shot);  // the first shot is 1
};

}  // namespace game
