/*
 * Sends mission progress to the phone's game service as a percentage. Report works it out from the
 * mission's count and state, Process_Cheat takes it from a typed command. Both need the mission's
 * row in CLIENT_GOOGLEPLAY_MISSION for its GoogleKey and send nothing without one.
 */
#include "model/missions/UserGooglePlayMissioManager.h"

#include <algorithm>

#include "core/Enums.h"
#include "core/text/Number.h"
#include "core/text/Text.h"
#include "data/tables/CLIENT_GOOGLEPLAY_MISSION.h"
#include "platform/login/AccountCommands.h"
#include "platform/login/AuthInfo.h"
#include "platform/login/CorvaneLoginManager.h"
#include "platform/sdk/PlayGame.h"

namespace game {

void UserGooglePlayMissioManager::Report(std::int64_t missionKind, EnumMissionState state, std::int64_t count,
                                         std::int64_t maxCount) {
    const auto* const row = CLIENT_GOOGLEPLAY_MISSION::Instance().GetTABTABLE(missionKind);
    if (!row) return;
    // Clamping keeps the result within 0 to 100: 7 of 5 gives 100, and -1 of 5 gives 0. A maximum
    // of 0 would divide by zero, so it counts as 0 percent.
    double percent = maxCount > 0 ? 100.0 * std::clamp<std::int64_t>(count, 0, maxCount) / maxCount : 0;
    if (state == EnumMissionState::MissionCompleted || state == EnumMissionState::MissionFinished) percent = 100;
    CorvaneLoginManager::Execute<Corvane_PGS_ReportProgress>(row->GoogleKey, percent);
}

void UserGooglePlayMissioManager::Process_Cheat(std::string_view command) {
    const auto words = Split(command, ' ');
    if (words.size() < 3) return;
    const auto kind = ParseNumber<std::int64_t>(words[1]);
    const auto* const row = kind ? CLIENT_GOOGLEPLAY_MISSION::Instance().GetTABTABLE(*kind) : nullptr;
    auto percent = ParseNumber<double>(words[2]);
    if (!row || !percent || !Util::IsGoogleLogin()) return;
    constexpr std::int64_t kLastWithSteps = 2'000'002;
    // Kinds above the limit are reported as all or nothing, so 99.5 becomes 0 here.
    if (*kind > kLastWithSteps) percent = *percent >= 100 ? 100 : 0;
    const auto report = [&] { CorvaneLoginManager::Execute<Corvane_PGS_ReportProgress>(row->GoogleKey, *percent); };
    report();
    if (!Corvane::PlayGame::IsAuthenticated()) report();  // the first report only makes the service sign in
}

}  // namespace game
