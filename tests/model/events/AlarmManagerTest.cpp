/*
 * Moves the clock by hand to check that alarms ring in order, each with how late it is, and that a
 * due one waits until the player is in the game.
 */
#include "core/time/RealTimer.h"
#include "model/events/AlarmManager.h"
#include "net/SessionFixture.h"

namespace game {
namespace {

struct Alarms : SessionFixture {
    Alarms() {
        AlarmManager::DestroyInstance();
        Pass(0);
    }
    // The source given to Add refers to variables of the test, so the manager mustn't outlive it.
    ~Alarms() override { AlarmManager::DestroyInstance(); }
    void Pass(int seconds) {
        m_now += seconds;
        // The clock is set first, because Update measures the alarms against it.
        RealTimer::Instance().Set(FromUnixMS(m_now * 1000));
        AlarmManager::Instance().Update();
    }
    static DateTime At(int seconds) { return FromUnixMS((kStart + seconds) * 1000); }

    std::string rung;

private:
    static constexpr std::int64_t kStart = 1'700'000'000;
    std::int64_t m_now = kStart;
};

TEST_F(Alarms, RingOneAfterTheOtherWhileThePlayerIsInTheGame) {
    std::vector<int> times{40, 20};  // the next one stands last
    AlarmManager::Instance().Add("siege", [&]() -> std::optional<Alarm> {
        if (times.empty()) return {};
        const int time = times.back();
        times.pop_back();
        return Alarm{At(time), [this, time](TimeSpan late) {
                         rung += std::to_string(time) + "+" + std::to_string(late / 1s) + " ";
                     }};
    });
    Pass(21);
    EXPECT_EQ(rung, "") << "he is not in the game";
    EnterGame();
    ASSERT_TRUE(Until([] { return StageManager::IsInGame(); }));
    Pass(4);
    EXPECT_EQ(rung, "20+5 ");
    Pass(16);
    EXPECT_EQ(rung, "20+5 40+1 ");
    times = {60};
    Pass(9);
    Pass(2);
    // The clock now stands at 62, hence 60+2. The source had returned nothing before, yet it was
    // asked again.
    Pass(10);
    EXPECT_EQ(rung, "20+5 40+1 60+2 ") << "a siege that was announced later rings, too";
}

}  // namespace
}  // namespace game
