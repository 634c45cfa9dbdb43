// Points that the player gets over time, one after the other, such as tickets and searches.
//     if (const auto left = Util::TimeToNextPoint(EnumResourcePoint::GlobalPVPTicket)) …
#pragma once
#include <cstdint>
#include <optional>

#include "core/EnumsFwd.h"
#include "core/time/Time.h"

namespace game::Util {

// None: the player has as many as he may have, or such points don't come over time.
std::optional<TimeSpan> TimeToNextPoint(EnumResourcePoint kind);
std::optional<TimeSpan> TimeToNextPoint(EnumResourcePoint kind, std::int64_t most);
TimeSpan TimeForAPoint(EnumResourcePoint kind);  // 0: such points don't come over time

}  // namespace game::Util
