// Calculates where a march is on its way.
#include <algorithm>
#include <numeric>

#include "core/QDebug.h"
#include "core/time/GameTimer.h"
#include "model/field/FieldTaskObj.h"

namespace game {
using engine::Vec2, engine::Vec3;

static Vec3 OnGround(Vec2 point) {
    return {point.x, 0, point.y};
}
static bool IsNearlyZero(float value) {
    return std::abs(value) < 1e-6f;
}

// Both ends are checked, so an index such as count - 1 on an empty path is logged and gives the
// origin instead of reading outside Paths.
Vec3 FieldTaskObj::GetPathPoint(int index) const {
    if (index >= 0 && static_cast<std::size_t>(index) < Paths.size()) {
        return OnGround(Paths[static_cast<std::size_t>(index)]);
    }
    QDebug::LogError("Error! FieldTaskObject.GetPathPoint() Path:{0}/{1}", index, Paths.size());
    return {0, 0, 0};
}

float FieldTaskObj::GetPathDistance() const {
    float distance = 0;
    for (std::size_t i = 1; i < Paths.size(); ++i) distance += engine::length(Paths[i] - Paths[i - 1]);
    return distance;
}

std::int64_t FieldTaskObj::AccelAmount() const {
    return std::accumulate(AccelHistories.begin(), AccelHistories.end(), std::int64_t(),
                           [](std::int64_t sum, const AccelHistoriesData& speedup) { return sum + speedup.Amount; });
}

// The time saved by speedups counts as if the march had left later. After each speedup, the rest of the way takes the
// time that was left then.
double FieldTaskObj::CalcProgressRateAtTime(std::int64_t nowTime) const {
    if (Duration() < 1) return 0;
    if (nowTime >= EndTime) return 1;
    const std::int64_t start = BeginTime + AccelAmount();
    if (start >= nowTime) return 0;

    // Example: BeginTime 0, EndTime 100000 and one speedup of 20000 at 60000. The march starts at
    // 20000, and 40000 ms later 0.4 is done. 40000 ms are left for the other 0.6, so at 80000 the
    // result is 0.7.
    double rate = 1.0 / static_cast<double>(Duration()), done = 0;  // rate: per millisecond; done: at `since`
    std::int64_t since = start, saved = 0;
    for (const AccelHistoriesData& speedup : AccelHistories) {
        // Stopping here relies on the speedups being in order of time.
        if (speedup.Time > nowTime) break;
        saved += speedup.Amount;
        // Adding all speedups to EndTime and taking off those up to this one gives the arrival
        // that was expected just after it; later ones must not count yet.
        const std::int64_t left = EndTime + AccelAmount() - speedup.Time - saved;
        done += rate * static_cast<double>(speedup.Time - since);
        since = speedup.Time;
        rate = left < 1 ? 1 : (1 - done) / static_cast<double>(left);
    }
    return std::clamp(done + rate * static_cast<double>(nowTime - since), 0.0, 1.0);
}

// Walks along the path until the covered distance is used up. With steps of 3 and 4 cells and half
// the way done, 3.5 cells are covered: the first step takes 3, and the march stands 0.5 into the
// second.
Vec3 FieldTaskObj::CalcProgressPos() const {
    if (Paths.empty()) return {-1, 0, 0};
    std::vector<Vec2> way = Paths;
    // Progress on the way home counts from the target, so the points are walked from last to
    // first.
    if (IsCombackHome()) std::ranges::reverse(way);
    float left = GetPathDistance() * static_cast<float>(CalcProgressRateAtTime(GameTimer::Now().count()));
    for (std::size_t i = 1; i < way.size(); ++i) {
        const Vec2 step = way[i] - way[i - 1];
        const float length = engine::length(step);
        if (length >= left) return OnGround(way[i - 1] + engine::normalize(step) * left);
        left -= length;
    }
    return OnGround(way.back());
}

float FieldTaskObj::CalcVelocity() const {
    constexpr float kStanding = 0.1f;
    if (!IsMovingState()) return kStanding;
    const std::int64_t now = GameTimer::Now().count();
    const float seconds = static_cast<float>(EndTime - now) * 0.001f;
    const float distance = GetPathDistance() * (1 - static_cast<float>(CalcProgressRateAtTime(now)));
    // Once EndTime has passed, a march with a positive duration has no distance left, so the
    // standing speed is returned and not a negative one.
    return IsNearlyZero(seconds) || IsNearlyZero(distance) ? kStanding : distance / seconds;
}

float FieldTaskObj::GetLineVelocity() const {
    if (Duration() < 1) return 0;
    return std::clamp(static_cast<float>(AccelAmount()) / static_cast<float>(Duration()), 0.f, 1.f);
}

FieldTaskObj::Stand FieldTaskObj::GetAttackTargetCenterPosDir() const {
    const auto count = static_cast<int>(Paths.size());
    const Vec3 last = GetPathPoint(count - 1);
    Vec3 before = GetPathPoint(count - 2);
    // With only two points there is no earlier one to turn to, so the short last step gives the
    // direction.
    if (engine::length(last - before) < 1.5f && count >= 3) before = GetPathPoint(count - 3);  // too near to tell
    return {last, engine::normalize(last - before)};
}

}  // namespace game
