/*
 * Works out how long the player waits for his next point: the time of the last one plus the period
 * for its kind, minus now.
 */
#include "model/player/NextPoint.h"

#include <algorithm>

#include "core/time/GameTimer.h"
#include "data/tables/COMMON_COMMANDER_POINT.h"
#include "model/User.h"
#include "model/buffs/BuffContents.h"
#include "model/player/ResourcePointContainer.h"

namespace game {

TimeSpan Util::TimeForAPoint(EnumResourcePoint kind) {
    const auto* const row = COMMON_COMMANDER_POINT::Instance().GetTABLE(static_cast<std::int64_t>(kind));
    // A kind without a row gets 0, which TimeToNextPoint takes as not coming over time.
    const std::int64_t seconds = row ? row->RegenTime : 0;
    // Only this kind has a period that the commander's buffs change.
    if (kind != EnumResourcePoint::CommanderHaviorPoint) return std::chrono::seconds(seconds);
    using namespace BuffContents;
    return std::chrono::seconds(
        Commander.GetBuffedTime(EffectID(EnumBuffCategory::TimeProcess, EnumCategory::PointHavior), seconds));
}
std::optional<TimeSpan> Util::TimeToNextPoint(EnumResourcePoint kind) {
    return TimeToNextPoint(kind, User::GetResourcePointCapacity(kind));
}
std::optional<TimeSpan> Util::TimeToNextPoint(EnumResourcePoint kind, std::int64_t most) {
    const auto& points = User::ResourcePointContainer();
    const TimeSpan period = TimeForAPoint(kind);
    const TimeSpan last = GameTimer::ConvertFromSecond(points.GetCurEndTime(kind));  // when the last point came
    // A last time smaller than one period is treated as no usable start.
    if (points.GetAmount(kind) >= most || period == TimeSpan() || last < period) return std::nullopt;
    // With the last point at 1000 s and a period of 300 s, 200 s are left at 1100 s. At 1400 s the
    // result would be -100, so it is held at 0.
    return std::max(last + period - GameTimer::Now(), TimeSpan());
}

}  // namespace game
