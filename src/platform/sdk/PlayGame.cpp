#include "platform/sdk/PlayGame.h"

#include "core/text/Format.h"
#include "platform/sdk/CorvaneCallbackManager.h"

namespace game::Corvane {

static constexpr std::string_view kPlugin = "PlayGamePlugin";

void PlayGame::SignIn(Callback callback) {
    Ask(kPlugin, "SignIn", ForResult(std::move(callback)));
}
void PlayGame::SignOut(Callback callback) {
    Ask(kPlugin, "SignOut", ForResult(std::move(callback)));
}
bool PlayGame::IsAuthenticated() {
    return engine::callPlugin<bool>(kPlugin, "IsAuthenticated");
}
void PlayGame::ShowLeaderboardByUI(std::string_view leaderboardId, Callback callback) {
    Ask(kPlugin, "ShowLeaderboardByUI", ForResult(std::move(callback)), leaderboardId);
}
void PlayGame::ReportScore(std::int64_t score, std::string_view leaderBoardId, Callback callback) {
    Ask(kPlugin, "ReportScore", ForResult(std::move(callback)), score, leaderBoardId);
}
void PlayGame::ShowAchievementsByUI(Callback callback) {
    Ask(kPlugin, "ShowAchievementsByUI", ForResult(std::move(callback)));
}
void PlayGame::ReportProgress(std::string_view achId, double step, Callback callback) {
    Ask(kPlugin, "ReportProgress", ForResult(std::move(callback)), achId, *Format("{0}", step));
}
void PlayGame::VideoRecording(Callback callback) {
    Ask(kPlugin, "VideoRecording", ForResult(std::move(callback)));
}

}  // namespace game::Corvane
