// Points that come by themselves, one after the other: tickets, searches.
//     if (const auto left = Util::TimeToNextPoint(EnumResourcePoint::GlobalPVPTicket)) …
#pragma once
#include <cstdint>
#include <optional>

#include "core/EnumsFwd.h"
#include "core/time/Time.h"

namespace game::Util {

std::optional<TimeSpan> TimeToNextPoint(EnumResourcePoint kind);  // none: he has as many as he may have
std::optional<TimeSpan> TimeToNextPoint(EnumResourcePoint kind, std::int64_t most);
TimeSpan TimeForAPoint(EnumResourcePoint kind);  // 0: they don't come by themselves

}  // namespace game::Util
