/*
 * Reads the device's clock, shifts a UTC time into the device's time zone, and writes a time out
 * by a pattern. FormatTime knows no zones and prints the fields as it gets them, so the shift by
 * ToLocalTime has to come first. The separate LocalTime type keeps the two kinds from being mixed
 * up.
 */
#include "core/time/Time.h"

#include <algorithm>
#include <ctime>
#include <iterator>

#include "engine/Clock.h"

namespace game {

DateTime DeviceNow() {
    return FromUnixMS(engine::wallClock());
}

LocalTime ToLocalTime(DateTime time) {
    const std::time_t seconds = std::chrono::floor<std::chrono::seconds>(time).time_since_epoch().count();
    std::tm local{};
    // The offset is the one in force at the given moment, daylight saving included. If it can't be
    // found, the time stays in UTC.
    if (!localtime_r(&seconds, &local)) return LocalTime(time.time_since_epoch());
    return LocalTime(time.time_since_epoch() + std::chrono::seconds(local.tm_gmtoff));
}

std::string FormatTime(LocalTime time, std::string_view pattern) {
    const auto day = std::chrono::floor<std::chrono::days>(time);
    const std::chrono::year_month_day date(day);
    const std::chrono::hh_mm_ss clock(time - day);
    const struct {
        char letter;
        long value;
    } parts[] = {
        {'y', int(date.year())},      {'M', unsigned(date.month())},  {'d', unsigned(date.day())},
        {'H', clock.hours().count()}, {'m', clock.minutes().count()}, {'s', clock.seconds().count()},
    };

    std::string text;
    // Each round takes a run of one repeated character: "HH:mm" is read as "HH", ":" and "mm".
    for (std::size_t at = 0, end; at < pattern.size(); at = end) {
        const char letter = pattern[at];
        end = std::min(pattern.find_first_not_of(letter, at), pattern.size());
        const std::size_t width = end - at;
        if (letter == 'f') {
            // The added 1000 keeps leading zeros: 7 ms becomes "1007", then "007", which "ff" cuts
            // to "00".
            std::string decimals = std::to_string(1000 + clock.subseconds().count()).substr(1);
            decimals.resize(width, '0');
            text += decimals;
            continue;
        }
        const auto part = std::find_if(std::begin(parts), std::end(parts), [&](auto& p) { return p.letter == letter; });
        if (part == std::end(parts)) {
            text += pattern.substr(at, width);
            continue;
        }
        const std::string digits = std::to_string(part->value);
        // Pads but never cuts: 5 under "HH" gives "05", while 2024 under "yy" stays "2024".
        text.append(width - std::min(width, digits.size()), '0') += digits;
    }
    return text;
}

}  // namespace game
