/*
 * Turns time spans and phone numbers into the text that labels show. The three clock formats share
 * one helper and differ only in their pattern and the precision of the fraction. The unit formats
 * both walk the same table of unit lengths, largest first, so an index into it also selects the
 * suffix. Phone numbers are first reduced to bare digits and then matched against the mobile
 * patterns.
 */
#include "ui/system/GUITools.h"

#include <algorithm>

#include "core/text/Format.h"

namespace game {

// Hours aren't shown: after 59 minutes the text begins again at 0.
static std::string Clock(std::string_view format, TimeSpan time, int fractionsOfASecond) {
    const auto minutes = std::chrono::floor<std::chrono::minutes>(time);
    const auto seconds = std::chrono::floor<std::chrono::seconds>(time);
    // Takes the ticks of a TimeSpan as milliseconds and cuts off instead of rounding: 289 ms with
    // 100 fractions gives 28, with 10 it gives 2.
    const auto fraction = (time - seconds).count() * fractionsOfASecond / 1000;
    return *Format(format, minutes.count() % 60, (seconds - minutes).count(), fraction);
}
std::string GUITools::PrintTimeFormat_xx_xx_xx(TimeSpan time) {
    return Clock("{0:D2}:{1:D2}.{2:D2}", time, 100);
}
std::string GUITools::PrintTimeFormat_x_xx_xx(TimeSpan time) {
    return Clock("{0:D1}:{1:D2}.{2:D2}", time, 100);
}
std::string GUITools::PrintTimeFormat_x_xx_x(TimeSpan time) {
    return Clock("{0:D1}:{1:D2}.{2:D1}", time, 10);
}

static constexpr std::chrono::seconds kUnits[] = {24h, 1h, 1min, 1s};

std::string GUITools::PrintTimeSpanToDHMS(TimeSpan time, int startIndex, int showCount, bool showZeroValue,
                                          std::span<const std::string_view> timeFormats) {
    constexpr std::size_t kLast = std::size(kUnits) - 1;
    const auto write = [&](std::int64_t value, std::size_t unit) {
        return std::to_string(value).append(unit < timeFormats.size() ? timeFormats[unit] : "");
    };
    // A negative span counts as zero, and parts of a second are dropped.
    auto left = std::chrono::floor<std::chrono::seconds>(std::max(time, TimeSpan()));
    std::string text;
    int shown = 0;
    // Units before the start are folded into the first one shown: 93784 seconds from index 1 with
    // a count of 2 give 26 hours and 3 minutes, not 1 day and 2 hours.
    for (auto unit = static_cast<std::size_t>(std::clamp(startIndex, 0, int{kLast})); unit <= kLast; ++unit) {
        if (shown == std::clamp(showCount, 1, 4)) break;
        // Only leading zeros are skipped. Once a unit has been written, later zeros are written
        // too and use up the count, so 1 day and 5 minutes with a count of 2 give 1 day and 0
        // hours.
        if (shown == 0 && left < kUnits[unit] && !showZeroValue) continue;
        if (shown++ > 0) text += ' ';
        text += write(left / kUnits[unit], unit);
        left %= kUnits[unit];
    }
    // Nothing was written because every unit was zero, so the text is a zero with the suffix of
    // the seconds.
    return shown > 0 ? text : write(0, kLast);
}

std::string GUITools::PrintTimeSpanFormat(TimeSpan time, int separator) {
    static constexpr std::string_view kSuffixes[] = {"일", "시간", "분", "초"};
    const auto seconds = std::chrono::floor<std::chrono::seconds>(time);
    if (separator < 0 && seconds < kUnits[0]) return {};
    // The loop stops at seconds at the latest, so a zero span gives "0초". The rest is cut off: 90
    // minutes give "1시간".
    std::size_t unit = 0;
    while (unit + 1 < std::size(kUnits) && seconds < kUnits[unit]) ++unit;
    return std::to_string(seconds / kUnits[unit]).append(kSuffixes[unit]);
}

std::string GUITools::NormalizeToNumericFrom(std::string_view text) {
    std::string digits;
    std::ranges::copy_if(text, std::back_inserter(digits), [](char letter) { return letter >= '0' && letter <= '9'; });
    return digits;
}

std::string GUITools::NormalizeToPhoneNoFrom(std::string_view phoneNo) {
    const std::string digits = NormalizeToNumericFrom(phoneNo);
    // Leading zeros are taken off so that numbers written with and without them are treated alike.
    // If there are only zeros or no digits at all, the search gives npos, and std::min turns that
    // into an empty number instead of an exception from substr.
    std::string number = digits.substr(std::min(digits.find_first_not_of('0'), digits.size()));
    for (const std::size_t middle : {3, 4}) {  // a mobile number begins with 01 and one of a few digits
        const std::size_t size = 3 + middle + 4;
        if (number.size() > size) continue;
        // Pads to the full length for this pattern, which also makes number[2] valid. 1012345678
        // already has 10 digits and fails with a middle of 3, then becomes 01012345678 and passes
        // with a middle of 4.
        number.insert(0, size - number.size(), '0');
        const bool mobile =
            number.starts_with("01") && std::string_view("016789").find(number[2]) != std::string_view::npos;
        if (mobile) return number.substr(0, 3) + "-" + number.substr(3, middle) + "-" + number.substr(3 + middle);
    }
    // The untouched digits are returned, with their leading zeros, not the padded copy.
    return digits;
}

}  // namespace game
