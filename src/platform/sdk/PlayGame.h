// The phone's game service: achievements and leaderboards.
#pragma once
#include <cstdint>
#include <string_view>

#include "engine/Callable.h"
#include "platform/sdk/Result.h"

namespace game::Corvane {

class PlayGame {
public:
    using Callback = engine::Callable<void(const Result&)>;

    static void SignIn(Callback callback);
    static void SignOut(Callback callback);
    static bool IsAuthenticated();
    static void ShowLeaderboardByUI(std::string_view leaderboardId, Callback callback);
    static void ReportScore(std::int64_t score, std::string_view leaderBoardId, Callback callback);
    static void ShowAchievementsByUI(Callback callback);
    static void ReportProgress(std::string_view achId, double step, Callback callback);  // step: percent
    static void VideoRecording(Callback callback);
};

}  // namespace game::Corvane
