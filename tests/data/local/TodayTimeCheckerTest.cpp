/*
 * Checks a named record of things done within the last day. Entries are added in memory, written
 * by Save and read again by building another checker with the same name. Old entries are dropped
 * at that point, so the tests move the time and then build a new checker.
 */
#include "core/time/RealTimer.h"
#include "data/LocalStore.h"
#include "data/local/PlayerPrefsX.h"
#include "data/local/TodayTimeChecker.h"
#include "engine/Clock.h"

namespace game {
namespace {

struct TodayTimeCheckerTest : LocalStore {};

TEST_F(TodayTimeCheckerTest, ForgetsAfterADay) {
    TodayTimeChecker checker("popup");
    checker.AddTodayTime(1);
    engine::passClocks(2 * 3600);
    checker.AddTodayTime(2);
    checker.AddTodayTime(3);
    checker.RemoveTimeCheck(3);
    checker.Save();
    engine::passClocks(23 * 3600);
    const TodayTimeChecker later("popup");
    // At this point entry 1 is 25 hours old and entry 2 is 23. The checker that was already open
    // still has entry 1, as only a newly built one leaves out what has expired.
    EXPECT_TRUE(checker.Contains(1));
    EXPECT_FALSE(later.Contains(1));
    EXPECT_TRUE(later.Contains(2));
    EXPECT_FALSE(later.Contains(3));
    EXPECT_FALSE(TodayTimeChecker("other").Contains(2));
}

TEST_F(TodayTimeCheckerTest, GoesByTheServersCalendar) {
    const DateTime today = RealTimer::UtcNow();
    RealTimer::Instance().Set(today + 48h);  // as stored while the phone's clock was wrong
    TodayTimeChecker checker("popup");
    checker.AddTodayTime(1);
    checker.Save();
    EXPECT_TRUE(TodayTimeChecker("popup").Contains(1));
    RealTimer::Instance().Set(today);
    // The entry is dated 48 hours ahead. Judged by age alone it would last those two days and one
    // more, so dates in the future are dropped too.
    EXPECT_FALSE(TodayTimeChecker("popup").Contains(1)) << "it would stay for three days";
    // The device clock is moved far from the server's time, and an entry stamped now must still
    // count as today's.
    engine::setWallClock(0);
    checker.AddTodayTime(2);
    checker.Save();
    EXPECT_TRUE(TodayTimeChecker("popup").Contains(2));
}

TEST_F(TodayTimeCheckerTest, StartsAnewWhenTheRecordIsUnreadable) {
    // The texts range from no JSON to JSON of the right shape with a word for the number. Each
    // must give an empty record without throwing.
    for (const char* stored : {"", "no JSON", "[1]", "{}", R"({"TodayEventDatas":[{"Idx":"x"}]})"}) {
        PlayerPrefsX::SetData("popup", stored);
        EXPECT_FALSE(TodayTimeChecker("popup").Contains(1)) << stored;
    }
}

}  // namespace
}  // namespace game
