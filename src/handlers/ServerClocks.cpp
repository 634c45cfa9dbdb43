#include "handlers/ServerClocks.h"

#include <algorithm>

#include "core/time/GameTimer.h"
#include "core/time/RealTimer.h"
#include "net/NetGame.h"

namespace game {

// The server wrote its time at most `longest` ago, so a clock that shows a time since then may be right.
template <class Clock>
static void Correct(std::int64_t serverTimeMS, TimeSpan longest) {
    const auto earliest = Clock::ConvertFrom(serverTimeMS);
    Clock::Instance().Set(std::clamp(Clock::NowExactly(), earliest, earliest + longest));
}
void FollowServerClocks(std::int64_t gameTimeMS, std::int64_t realTimeMS) {
    const std::chrono::duration<double> sinceRequest(NetGame::Instance().Requests().AnsweredAfter());
    const auto longest = std::chrono::ceil<TimeSpan>(sinceRequest);
    Correct<GameTimer>(gameTimeMS, longest);
    Correct<RealTimer>(realTimeMS, longest);
}

}  // namespace game
