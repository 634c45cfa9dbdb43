/*
 * Checks how text is built from numbered places, how a time is written by a pattern, and which log
 * lines reach the engine. The formatting cases are built as results up front and compared in a
 * loop. The log tests share a fixture that drains the engine's log and restores the switches and
 * the time pattern, since both would outlive a test.
 */
#include <gtest/gtest.h>

#include "core/Enums.h"
#include "core/QDebug.h"
#include "core/time/Time.h"
#include "engine/Log.h"

namespace {
using namespace game;

TEST(Format, FillsPlacesOrRefuses) {
    struct Case {
        Result<std::string> text;
        const char* expected;  // null: refused
    };
    // Width counts characters, not bytes, so 성, three bytes in UTF-8, gets two blanks to fill 3.
    // The minus sign isn't one of the digits D3 asks for: -7 gives -007. Halves round away from
    // zero, 2.5 to 3%. The refused width -2147483648 has no positive int counterpart.
    const Case cases[] = {
        {Format("{1} of {0}, {{{0}}}", 5, "three"), "three of 5, {5}"},
        {Format("{0,4}|{0,-4}|{1,3}", 12, "성"), "  12|12  |  성"},
        {Format("{0:D3} {1:X} {2:d2}:{3:00}", -7, 255, 5, 7), "-007 FF 05:07"},
        {Format("{0} {1} {2}", EnumCategory::Mission, static_cast<EnumCategory>(9999), true), "Mission 9999 True"},
        {Format("{0} {1} {2}", 0.1f, 1.5, UINT64_MAX), "0.1 1.5 18446744073709551615"},
        {Format("{0:N0} {0:F1} {1:N}", 1234567.891, -0.001), "1,234,568 1234567.9 0.00"},
        {Format("{0:#,0.##} {1:#,0} {2:#,0.00}", 1234.5, 999.5, 2), "1,234.5 1,000 2.00"},
        {Format("{0:#,###}|{1:0}%", 0, 2.5), "|3%"},
        {Format("{0} {2}", 1, 2), nullptr},
        {Format("{0", 1), nullptr},
        {Format("0}", 1), nullptr},
        {Format("{x}", 1), nullptr},
        {Format("{0,99999999}", 1), nullptr},
        {Format("{0,-2147483648}", 1), nullptr},
        {Format("{0:D2}", 1.5), nullptr},
    };
    for (const Case& c : cases) {
        EXPECT_EQ(c.text.Ok(), c.expected != nullptr) << (c.text ? *c.text : c.text.Why());
        if (c.text && c.expected) EXPECT_EQ(*c.text, c.expected);
    }
}

TEST(Time, IsShownByAPattern) {
    const LocalTime time(FromUnixMS(1'700'000'003'042).time_since_epoch());
    EXPECT_EQ(FormatTime(time, "[HH:mm:ss.fff] "), "[22:13:23.042] ");
    // A single f keeps the first digit of the fraction, so 042 ms shows as 0.
    EXPECT_EQ(FormatTime(time, "yyyy-MM-dd H:m:s.f"), "2023-11-14 22:13:23.0");
}

struct Log : testing::Test {
    void SetUp() override { engine::takeLog(); }
    void TearDown() override {
        QDebug::EnableAllLogType(true, true, true, true, true, true, true);
        QDebug::SetTimeFormat("HH:mm:ss.fff");
    }
    static std::string Written() {
        std::string all;
        for (const std::string& line : engine::takeLog()) all += line + "\n";
        return all;
    }
};

TEST_F(Log, WritesWhatItIsGivenAndNeverFailsItsCaller) {
    QDebug::SetTimeFormat("-");
    QDebug::LogError("as it is {0}");
    QDebug::LogError("kind {0}", 7);
    // Place 1 has no argument here, so the formatting is refused and the pattern is written as it
    // stands instead of losing the message.
    QDebug::LogError("too few {1}", 7);
    QDebug::LogErrorFormat("plain");
    QDebug::LogForce("forced {0}", "line");
    EXPECT_EQ(Written(), "- as it is {0}\n- kind 7\n- too few {1}\n- plain\n- forced line\n");
}

TEST_F(Log, ListensToTheSwitchesOfItsDefaultGroup) {
    QDebug::SetTimeFormat("-");
    QDebug::EnableAllLogType(true, false, false, false, false, false, false);
    EXPECT_TRUE(QDebug::LogGroup().EnableNormal);
    EXPECT_FALSE(QDebug::LogGroup("[Default:]").EnableWarning);
    EXPECT_TRUE(QDebug::LogGroup("other").EnableError);
    EXPECT_EQ(&QDebug::LogGroup("other"), &QDebug::LogGroup("other"));
    QDebug::LogError("silent");
    QDebug::LogError("silent {0}", 1);
    QDebug::LogForce("forced");
    EXPECT_EQ(Written(), "- forced\n");
}

}  // namespace
