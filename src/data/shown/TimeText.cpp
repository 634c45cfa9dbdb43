/*
 * Turns time spans and dates into text for players. Most span functions split the span into parts,
 * choose the units to show, build a pattern with numbered placeholders and fill in the numbers
 * last. The variants for seconds and for a target time only convert their argument and pass it on
 * to these. Dates take a similar path: a time is split into calendar fields, in local time or UTC,
 * and each function joins the fields it needs.
 */
#include "data/shown/TimeText.h"

#include "core/Enums.h"
#include "core/text/Number.h"
#include "data/local/LocalData.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_CONST_INFO.h"

namespace game::Util {
namespace {

struct Parts {
    bool negative = false;
    std::int64_t days = 0, hours = 0, minutes = 0, seconds = 0;

    // The sign is kept apart, so all parts are zero or more. It comes from the unrounded span,
    // while fractions of a second are cut off.
    explicit Parts(TimeSpan span) : negative(span < TimeSpan()) {
        const std::int64_t whole = std::abs(std::chrono::duration_cast<std::chrono::seconds>(span).count());
        // For 93784 seconds: 1 day, then 26 % 24 = 2 hours, 1563 % 60 = 3 minutes and 4 seconds.
        days = whole / 86400;
        hours = whole / 3600 % 24;
        minutes = whole / 60 % 60;
        seconds = whole % 60;
    }
    // The words for the units come from texts, which may contain these placeholders too.
    std::string Fill(std::string_view format) const {
        // The order of the arguments fixes the placeholders: {0} seconds, {1} minutes, {2} hours,
        // {3} days and {4} whole months of 30 days. The days aren't reduced by those months, so 65
        // days give {3} = 65 and {4} = 2.
        const auto text = Format(format, seconds, minutes, hours, days, days / 30);
        // A pattern that can't be formatted gives an empty text.
        return text ? *text : std::string();
    }
};

// Each returns a placeholder for the number, followed by the unit's word.
std::string Days() {
    return "{3}" + Text("COMMON_UI_TIME_DISPLAY_DAY");
}
std::string Hours() {
    return "{2}" + Text("COMMON_UI_TIME_DISPLAY_HOUR");
}
std::string Minutes() {
    return "{1}" + Text("COMMON_UI_TIME_DISPLAY_MINUTE");
}
std::string Seconds() {
    return "{0}" + Text("COMMON_UI_TIME_DISPLAY_SECOND");
}

std::string Sign(const Parts& parts, const SpanLook& look) {
    return parts.negative && !look.absolutely ? "-" : "";
}

}  // namespace

// Shows the largest unit and the one right below it, without rounding: 93784 seconds give 1 day
// and 2 hours. The lower one is left out if it is zero, so 1 day and 5 minutes show as 1 day
// alone. A span of zero still shows 0 seconds.
std::string TimeSpanToString(SpanArgument timespan, const SpanLook& look) {
    const Parts parts(timespan);
    std::string format = Sign(parts, look);
    if (parts.days > 0) {
        format += Days() + (parts.hours > 0 ? " " + Hours() : "");
    } else if (parts.hours > 0) {
        format += Hours() + (parts.minutes > 0 ? " " + Minutes() : "");
    } else if (parts.minutes > 0) {
        format += Minutes() + (parts.seconds > 0 ? " " + Seconds() : "");
    } else {
        format += Seconds();
    }
    return parts.Fill(format);
}

std::string TimeSpanToStringFully(SpanArgument timespan, const SpanLook& look) {
    const Parts parts(timespan);
    std::string format = Sign(parts, look);
    const auto blank = [&] { return format.empty() ? "" : " "; };
    // Once a larger unit is shown, all smaller ones follow even if zero: 86405 seconds give 1 day,
    // 0 hours, 0 minutes and 5 seconds.
    const bool hours = parts.days > 0 || parts.hours > 0;
    if (parts.days > 0) format += Days();
    if (hours) format += blank() + Hours();
    // The space at the end separates the seconds, which are always added.
    if (hours || parts.minutes > 0) format += blank() + Minutes() + " ";
    return parts.Fill(format + Seconds());
}

std::string TimeSpanToStringRoughly(SpanArgument timespan) {
    const Parts parts(timespan);
    // Under a minute there is no number, only a word that depends on the sign.
    const std::string unit = parts.days > 0      ? Days()
                             : parts.hours > 0   ? Hours()
                             : parts.minutes > 0 ? Minutes()
                             : parts.negative    ? Text("COMMON_UI_TIME_DISPLAY_JUST")
                                                 : Text("COMMON_UI_TIME_DISPLAY_SOON");
    // The unit still contains its placeholder when it is put into the sentence, so Fill has to
    // come last. For -7200 seconds, the "before" sentence receives "{2}" with the word for hours,
    // and Fill turns that into 2.
    return parts.Fill(
        TextFormat(parts.negative ? "COMMON_UTIL_FUNCTION_TIME_BEFORE" : "COMMON_UTIL_FUNCTION_TIME_AFTER", unit));
}

std::string TimeSpanToStringByHour(SpanArgument timespan) {
    const Parts parts(timespan);
    // Days are counted as hours, so 93784 seconds give 26 hours, 3 minutes and 4 seconds. Fill
    // knows only the hours within a day, so the numbers are written directly here.
    const std::int64_t hours = parts.days * 24 + parts.hours;
    // A negative span gives an empty text, and so does zero, because zero parts are left out.
    if (parts.negative) return {};
    std::string text;
    if (hours > 0) text += std::to_string(hours) + Text("COMMON_UI_TIME_DISPLAY_HOUR");
    if (parts.minutes > 0) text += std::to_string(parts.minutes) + Text("COMMON_UI_TIME_DISPLAY_MINUTE");
    if (parts.seconds > 0) text += std::to_string(parts.seconds) + Text("COMMON_UI_TIME_DISPLAY_SECOND");
    return text;
}

std::string TimeSpanToDigitalString(SpanArgument timespan, const SpanLook& look) {
    const Parts parts(timespan);
    // 93784 seconds give "1D 02:03:04" and 184 seconds give "03:04", or "00:03:04" with showHours.
    return Sign(parts, look) + parts.Fill(parts.days > 0                      ? "{3}D {2:d2}:{1:d2}:{0:d2}"
                                          : parts.hours > 0 || look.showHours ? "{2:d2}:{1:d2}:{0:d2}"
                                                                              : "{1:d2}:{0:d2}");
}

// The same for seconds, and from now until a time

std::string TimeSpanSecToString(std::int64_t timespanSeconds, const SpanLook& look) {
    return TimeSpanToString(GameTimer::ConvertFromSecond(timespanSeconds), look);
}
std::string TimeSpanSecToStringFully(std::int64_t timespanSeconds, const SpanLook& look) {
    return TimeSpanToStringFully(GameTimer::ConvertFromSecond(timespanSeconds), look);
}
std::string TimeSpanSecToStringRoughly(std::int64_t timespanSeconds) {
    return TimeSpanToStringRoughly(GameTimer::ConvertFromSecond(timespanSeconds));
}
std::string TimeSpanSecToStringByHour(std::int64_t timespanSeconds) {
    return TimeSpanToStringByHour(GameTimer::ConvertFromSecond(timespanSeconds));
}
std::string TimeSpanSecToDigitalString(std::int64_t timespanSeconds, const SpanLook& look) {
    return TimeSpanToDigitalString(GameTimer::ConvertFromSecond(timespanSeconds), look);
}
std::string GameTimeSpanToString(SpanArgument target, const SpanLook& look) {
    return TimeSpanToString(GetRemainedTime(target), look);
}
std::string GameTimeSpanToStringFully(SpanArgument target, const SpanLook& look) {
    return TimeSpanToStringFully(GetRemainedTime(target), look);
}
std::string GameTimeSpanToStringRoughly(SpanArgument target) {
    return TimeSpanToStringRoughly(GetRemainedTime(target));
}
std::string GameTimeSpanToDigitalString(SpanArgument target, const SpanLook& look) {
    return TimeSpanToDigitalString(GetRemainedTime(target), look);
}
std::string GameTimeSpanToDigitalStringNonMinus(SpanArgument target) {
    // Once the time is over, the text is a plain "0", not "00:00".
    return IsTimeExpired(target) ? "0" : GameTimeSpanToDigitalString(target);
}
// The argument's type selects the overload of GetRemainedTime: a TimeArgument here, a SpanArgument
// in the functions for game time.
std::string RealTimeSpanToString(TimeArgument target, const SpanLook& look) {
    return TimeSpanToString(GetRemainedTime(target), look);
}
std::string RealTimeSpanToStringFully(TimeArgument target, const SpanLook& look) {
    return TimeSpanToStringFully(GetRemainedTime(target), look);
}
std::string RealTimeSpanToStringRoughly(TimeArgument target) {
    return TimeSpanToStringRoughly(GetRemainedTime(target));
}
std::string RealTimeSpanToDigitalString(TimeArgument target, const SpanLook& look) {
    return TimeSpanToDigitalString(GetRemainedTime(target), look);
}
std::string DigitalStringRemainTimeToTomorrow() {
    // The clock is read once, so the day and the time within it belong together. The day ends at
    // midnight UTC: at 21:30 the result is "02:30:00", and exactly at midnight it is a whole day,
    // "1D 00:00:00".
    const DateTime now = RealTimer::UtcNow();
    return TimeSpanToDigitalString(std::chrono::floor<std::chrono::days>(now) + std::chrono::days(1) - now);
}

// Dates

namespace {

struct Date {
    int year = 0;
    unsigned month = 0, day = 0;
    std::string clock;  // "09:05"

    explicit Date(LocalTime time) : clock(FormatTime(time, "HH:mm")) {
        // A calendar date is made from whole days, and floor also rounds times before 1970 down to
        // the start of their day.
        const std::chrono::year_month_day date(std::chrono::floor<std::chrono::days>(time));
        year = int(date.year());
        month = unsigned(date.month());
        day = unsigned(date.day());
    }
    // For UTC the same count is relabelled as local time without any shift, so the other
    // constructor can split both kinds.
    Date(DateTime time, const DateLook& look)
        : Date(look.showAsUTC ? LocalTime(time.time_since_epoch()) : ToLocalTime(time)) {}
    bool SameDay(const Date& other) const { return year == other.year && month == other.month && day == other.day; }
    // Has no leading zeros, and ends with a space for the clock that follows: "3/7 ".
    std::string MonthAndDay() const { return std::to_string(month) + "/" + std::to_string(day) + " "; }
};

}  // namespace

// Always in Korean, whatever the player's language.
std::string DateTimeToString(TimeArgument utcTime, const DateLook& look) {
    // Both dates use the same look, so whether it is today is judged in the zone that is shown.
    const Date date(utcTime, look), now(RealTimer::UtcNow(), look);
    // The nearer the date, the finer the text: year and month for another year, month and day
    // within this year, and only the clock for today.
    if (date.year != now.year) return *Format("{0}년 {1}월", date.year, date.month);
    return date.SameDay(now) ? date.clock : *Format("{0}월 {1}일", date.month, date.day);
}

std::string DateTimeToStringFully(TimeArgument utcTime, const DateLook& look) {
    const Date date(utcTime, look);
    // Splits "09:05" into "09" and "05", which keeps the leading zeros.
    return TextFormat("COMMON_UI_TIME_INFO_YEAR_MONTH_DAY_HOUR_MINUTE", date.year, date.month, date.day,
                      date.clock.substr(0, 2), date.clock.substr(3));
}

std::string DateTimeToDigitalString(TimeArgument utcTime, const DateLook& look) {
    const Date date(utcTime, look);
    return (look.showYear ? std::to_string(date.year) + "/" : "") + date.MonthAndDay() + date.clock;
}

// Shows an event's period in a zone chosen by the language, not by the device. The offsets are
// fixed, so daylight saving time doesn't count.
std::string DateTimeToTimeNotice(TimeArgument utcBeginTime, TimeArgument utcEndTime) {
    struct Zone {
        std::string_view language;
        std::chrono::hours fromUTC;
        std::string_view tag;
    };
    static constexpr Zone kZones[] = {
        {"KOR", 9h, "[KST] "}, {"ZHO", 8h, "[CST] "}, {"NAN", 8h, "[CST] "},
        {"JPN", 9h, "[JST] "}, {"THA", 7h, "[THA] "}, {"", -8h, "[PST] "},  // all others
    };
    // The entry without a language must stay last, because it ends the search.
    const Zone* zone = kZones;
    while (!zone->language.empty() && zone->language != LocalData::Language.Value()) ++zone;

    // The offset is added first and the result read as UTC, so no local conversion shifts it
    // again: 00:00 UTC becomes 09:00 for "KOR".
    const Date begin(utcBeginTime + zone->fromUTC, {.showAsUTC = true});
    const Date end(utcEndTime + zone->fromUTC, {.showAsUTC = true});
    return std::string(zone->tag) + begin.MonthAndDay() + begin.clock + " - " +
           (begin.SameDay(end) ? "" : end.MonthAndDay()) + end.clock;
}

std::string GetRallyWaitTimeText(EnumRallyWaitTimeType eTimeType) {
    using Constants = COMMON_CONST_INFO;
    // Pointers, so that the constants are read at the moment of the call. Their order must follow
    // the enumerators from Time_1 on.
    const std::int32_t* const seconds[] = {&Constants::GUILD_ASSEMBLE_TIME_1, &Constants::GUILD_ASSEMBLE_TIME_2,
                                           &Constants::GUILD_ASSEMBLE_TIME_3, &Constants::GUILD_ASSEMBLE_TIME_4};
    // A value below Time_1 wraps around to a huge number, so the single comparison below rejects
    // both ends and gives an empty text.
    const auto choice = static_cast<std::size_t>(eTimeType) - static_cast<std::size_t>(EnumRallyWaitTimeType::Time_1);
    return choice < std::size(seconds) ? TimeSpanSecToString(*seconds[choice], {.absolutely = true}) : "";
}

}  // namespace game::Util
