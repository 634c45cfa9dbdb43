// Times as players read them.
//     lblLeft->text = Util::GameTimeSpanToDigitalString(task.EndTime);    "01:02:03"
//     lblCost->text = Util::TimeSpanSecToString(row->NeedTime);           "1h 2m"
//     lblSeen->text = Util::RealTimeSpanToStringRoughly(mail.SendTime);   "5m ago"
#pragma once
#include <string>

#include "core/EnumsFwd.h"
#include "core/time/TimeCheck.h"

namespace game {

struct TimeArgument : DateTime {  // a date; the server's milliseconds convert to it
    TimeArgument(DateTime time) : DateTime(time) {}
    TimeArgument(std::int64_t serverRealTime) : DateTime(RealTimer::ToUtcTimeFrom(serverRealTime)) {}
};

namespace Util {

struct SpanLook {
    bool absolutely = false;  // negative spans have no minus sign
    bool showHours = false;   // only for digital ones: 00:05:09, not 05:09
};

// The largest unit and the next: "1h 2m".
std::string TimeSpanToString(SpanArgument timespan, const SpanLook& look = {});
std::string TimeSpanSecToString(std::int64_t timespanSeconds, const SpanLook& look = {});
std::string GameTimeSpanToString(SpanArgument target, const SpanLook& look = {});  // from now until `target`
std::string RealTimeSpanToString(TimeArgument target, const SpanLook& look = {});

// All units down to seconds: "1h 2m 0s".
std::string TimeSpanToStringFully(SpanArgument timespan, const SpanLook& look = {});
std::string TimeSpanSecToStringFully(std::int64_t timespanSeconds, const SpanLook& look = {});
std::string GameTimeSpanToStringFully(SpanArgument target, const SpanLook& look = {});
std::string RealTimeSpanToStringFully(TimeArgument target, const SpanLook& look = {});

// "in 1h", or "1h ago" for a negative one.
std::string TimeSpanToStringRoughly(SpanArgument timespan);
std::string TimeSpanSecToStringRoughly(std::int64_t timespanSeconds);
std::string GameTimeSpanToStringRoughly(SpanArgument target);
std::string RealTimeSpanToStringRoughly(TimeArgument target);

// "49h1m", never with days.
std::string TimeSpanToStringByHour(SpanArgument timespan);
std::string TimeSpanSecToStringByHour(std::int64_t timespanSeconds);

// "3D 01:02:03", "01:02:03" or "02:03".
std::string TimeSpanToDigitalString(SpanArgument timespan, const SpanLook& look = {});
std::string TimeSpanSecToDigitalString(std::int64_t timespanSeconds, const SpanLook& look = {});
std::string GameTimeSpanToDigitalString(SpanArgument target, const SpanLook& look = {});
std::string GameTimeSpanToDigitalStringNonMinus(SpanArgument target);  // "0" once `target` has passed
std::string RealTimeSpanToDigitalString(TimeArgument target, const SpanLook& look = {});
std::string DigitalStringRemainTimeToTomorrow();  // until midnight, UTC

struct DateLook {
    bool showAsUTC = false;  // false: in the player's own time zone
    bool showYear = false;   // only for DateTimeToDigitalString
};
std::string DateTimeToString(TimeArgument utcTime, const DateLook& look = {});  // the time if it is today, else the day
std::string DateTimeToStringFully(TimeArgument utcTime, const DateLook& look = {});
std::string DateTimeToDigitalString(TimeArgument utcTime, const DateLook& look = {});  // "3/7 09:05"

// "[KST] 3/7 09:00 - 18:00", in the time zone where most players of the language live.
std::string DateTimeToTimeNotice(TimeArgument utcBeginTime, TimeArgument utcEndTime);

std::string GetRallyWaitTimeText(EnumRallyWaitTimeType eTimeType);  // empty for types without a time

}  // namespace Util
}  // namespace game
