/*
 * Checks how spans and dates are written and how they are measured against two clocks. Game time
 * is counted in milliseconds and real time is a UTC date; the fixture sets both, so every expected
 * text follows from fixed moments. The words and the order of the parts come from the sample
 * texts, not from the code under test.
 */
#include "core/Enums.h"
#include "data/LocalStore.h"
#include "data/TextFiles.h"
#include "data/settings/ServiceTime.h"
#include "data/shown/TimeText.h"
#include "engine/Clock.h"
#include "engine/Test.h"

namespace game {
namespace {

struct TimeTextTest : LocalStore, TextFiles {
    TimeTextTest() {
        // The doubled braces turn into {4} in the first formatting, and a second one puts the
        // months there. The date text has day, month and year in reverse order to show that the
        // translation decides it.
        LoadTexts(
            "COMMON_UI_TIME_DISPLAY_DAY\td\nCOMMON_UI_TIME_DISPLAY_HOUR\th\nCOMMON_UI_TIME_DISPLAY_MINUTE\tm\n"
            "COMMON_UI_TIME_DISPLAY_SECOND\ts\nCOMMON_UI_TIME_DISPLAY_JUST\tjust\nCOMMON_UI_TIME_DISPLAY_SOON\tsoon\n"
            "COMMON_UTIL_FUNCTION_TIME_BEFORE\t{0} ago\nCOMMON_UTIL_FUNCTION_TIME_AFTER\tin {0} ({{4}} months)\n"
            "COMMON_UI_TIME_INFO_YEAR_MONTH_DAY_HOUR_MINUTE\t{2}.{1}.{0} {3}:{4}\n");
        GameTimer::Instance().Set(1'000'000);
        RealTimer::Instance().Set(std::chrono::sys_days(2026y / 12 / 23) + 10h);
    }
    // Both clocks are singletons, and a time set here would otherwise reach the tests that follow.
    ~TimeTextTest() override {
        engine::reset();
        GameTimer::DestroyInstance();
        RealTimer::DestroyInstance();
    }
};

TEST_F(TimeTextTest, WritesSpansInFiveWays) {
    struct Case {
        TimeSpan span;
        const char *text, *fully, *roughly, *byHour, *digital;
    };
    // Parts of a second are cut off, so 900ms is 0s. The short form stops after two units and
    // leaves out zeros: 2h 30s becomes 2h, since its minutes are 0. By hour, days are turned into
    // hours, 45 * 24 = 1080, and negative spans give nothing. The full form puts a blank after the
    // minus of -2h but not after that of -3d.
    const Case cases[] = {
        {0s, "0s", "0s", "in soon (0 months)", "", "00:00"},
        {900ms, "0s", "0s", "in soon (0 months)", "", "00:00"},
        {60s, "1m", "1m 0s", "in 1m (0 months)", "1m", "01:00"},
        {2h + 30s, "2h", "2h 0m 30s", "in 2h (0 months)", "2h30s", "02:00:30"},
        {29h, "1d 5h", "1d 5h 0m 0s", "in 1d (0 months)", "29h", "1D 05:00:00"},
        {45 * 24h, "45d", "45d 0h 0m 0s", "in 45d (1 months)", "1080h", "45D 00:00:00"},
        {-40s, "-40s", "-40s", "just ago", "", "-00:40"},
        {-2h, "-2h", "- 2h 0m 0s", "2h ago", "", "-02:00:00"},
        {-72h, "-3d", "-3d 0h 0m 0s", "3d ago", "", "-3D 00:00:00"},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.text);
        EXPECT_EQ(Util::TimeSpanToString(c.span), c.text);
        EXPECT_EQ(Util::TimeSpanToStringFully(c.span), c.fully);
        EXPECT_EQ(Util::TimeSpanToStringRoughly(c.span), c.roughly);
        EXPECT_EQ(Util::TimeSpanToStringByHour(c.span), c.byHour);
        EXPECT_EQ(Util::TimeSpanToDigitalString(c.span), c.digital);
    }
    EXPECT_EQ(Util::TimeSpanSecToString(-90, {.absolutely = true}), "1m 30s");
    EXPECT_EQ(Util::TimeSpanToDigitalString(59'000, {.showHours = true}), "00:00:59");
}

TEST_F(TimeTextTest, MeasuresFromNow) {
    // The clock stands at 1000000, so 90000 ms or 1m 30s remain.
    EXPECT_EQ(Util::GameTimeSpanToString(1'090'000), "1m 30s");
    EXPECT_EQ(Util::GameTimeSpanToDigitalStringNonMinus(1'000'000), "00:00");
    // One millisecond past the moment gives a bare 0, while the moment itself still has the
    // digital form.
    EXPECT_EQ(Util::GameTimeSpanToDigitalStringNonMinus(999'999), "0");
    EXPECT_EQ(Util::RealTimeSpanToStringRoughly(RealTimer::UtcNow() - 2h), "2h ago");
    EXPECT_EQ(Util::RealTimeSpanToDigitalString(ToUnixMS(RealTimer::UtcNow()) + 5'000), "00:05");

    EXPECT_EQ(Util::GetRemainedTime(970'000), -30s);
    EXPECT_EQ(Util::GetRemainedTime(970'000, Util::Negative::Zero), 0s);
    EXPECT_EQ(Util::GetElapsedTime(TimeSpan(970'000)), 30s);
    EXPECT_EQ(Util::GetElapsedTime(RealTimer::UtcNow() - 1h), 1h);
    // 1999 ms are left, and the rest of a started second is dropped. A time of 0 gives 0, not
    // -1000.
    EXPECT_EQ(Util::GetRemainTimeSec(1'001'999), 1);
    EXPECT_EQ(Util::GetRemainTimeSec(0), 0);
    // 970000 plus 30 s is exactly now, which doesn't count as expired yet; with 29 s it is one
    // second over.
    EXPECT_FALSE(Util::IsTimeExpired(970'000, 30s)) << "the very moment";
    EXPECT_TRUE(Util::IsTimeExpired(970'000, 29s));
    EXPECT_TRUE(Util::IsTimeExpired(RealTimer::UtcNow() - 1s));

    EXPECT_EQ(Util::GetTodayMorning(), std::chrono::sys_days(2026y / 12 / 23));
    // In December the next month lies in the next year.
    EXPECT_EQ(Util::GetNextMonthStartTime(), std::chrono::sys_days(2027y / 1 / 1));
    RealTimer::Instance().Set(std::chrono::sys_days(2026y / 12 / 23) + 23h);
    EXPECT_EQ(Util::DigitalStringRemainTimeToTomorrow(), "01:00:00");
}

TEST_F(TimeTextTest, WritesDates) {
    const DateTime time = std::chrono::sys_days(2026y / 12 / 23) + 9h + 5min;
    // The nearer the date, the finer the text: the time for today, the day for the same year, and
    // year and month for an earlier year.
    EXPECT_EQ(Util::DateTimeToString(time, {.showAsUTC = true}), "09:05");
    EXPECT_EQ(Util::DateTimeToString(time - 24h, {.showAsUTC = true}), "12월 22일");
    EXPECT_EQ(Util::DateTimeToString(time - 365 * 24h, {.showAsUTC = true}), "2025년 12월");
    EXPECT_EQ(Util::DateTimeToStringFully(ToUnixMS(time), {.showAsUTC = true}), "23.12.2026 09:05");
    EXPECT_EQ(Util::DateTimeToDigitalString(time, {.showAsUTC = true}), "12/23 09:05");
    EXPECT_EQ(Util::DateTimeToDigitalString(time, {.showAsUTC = true, .showYear = true}), "2026/12/23 09:05");

    const DateTime begin = std::chrono::sys_days(2020y / 3 / 7) + 17h, end = begin + 8h;
    // 17:00 UTC is 09:00 in PST, and the end at 01:00 UTC is 17:00 of the same day, so the date is
    // written once. Thailand is 7 hours ahead of UTC, which moves the start to midnight of 3/8. An
    // hour earlier the two ends fall on different days and both get a date.
    EXPECT_EQ(Util::DateTimeToTimeNotice(begin, end), "[PST] 3/7 09:00 - 17:00");
    LocalData::Language = "THA";
    EXPECT_EQ(Util::DateTimeToTimeNotice(begin, end), "[THA] 3/8 00:00 - 08:00");
    EXPECT_EQ(Util::DateTimeToTimeNotice(begin - 1h, end), "[THA] 3/7 23:00 - 3/8 08:00");
}

TEST_F(TimeTextTest, NoticesARestartOfTheServer) {
    // A restart is a second number that differs from the one before, so the first call has nothing
    // to compare with. The time is in seconds: 86400 is one day after the epoch.
    EXPECT_FALSE(Util::SetGameServerTime(86'400, 5)) << "the first time";
    EXPECT_FALSE(Util::SetGameServerTime(86'400, 5));
    EXPECT_TRUE(Util::SetGameServerTime(86'400, 6));
    EXPECT_EQ(Util::GetServiceStartTime(), std::chrono::sys_days(1970y / 1 / 2));
}

}  // namespace
}  // namespace game
