/*
 * Compares the commander's rank before and after a server message and queues a display when it has
 * risen. PreProcess leaves the old rank in s_before for PostProcess, so the two must run as a pair
 * for the same message.
 */
#include "model/player/RankHelper.h"

#include <string>
#include <utility>

#include "core/text/Number.h"
#include "data/local/LocalData.h"
#include "events/jobs/HeroJobs.h"
#include "model/User.h"
#include "model/player/UserBaseData.h"
#include "net/proto/GS_BASE.h"
#include "requests/Heroes.h"

namespace game {

static bool s_isKnown = false;  // whether the rank is known: the first message after a login is no promotion
static std::int32_t s_before = 0;

void RankHelper::PreProcess(const proto::GS_BASE_ASSET_UPDATE_NFY& message) {
    UserBaseData& user = User::UserBaseData();
    // The old rank must be read before the next line overwrites it. On the first message both
    // ranks are equal, so PostProcess returns early.
    s_before = std::exchange(s_isKnown, true) ? user.Rank : message.Rank();
    user.Rank = message.Rank();
    user.SetRankRewardTime(static_cast<std::int64_t>(message.RankRewardTime()));
}

void RankHelper::PostProcess(const proto::GS_BASE_ASSET_UPDATE_NFY& message) {
    const std::int32_t rank = message.Rank();
    if (rank <= 0 || rank == s_before) return;
    SendHandle::SendGS_COMMANDER_RANK_GET_REQ();
    const auto shown = ParseNumber<std::int32_t>(LocalData::CommanderRankUpFXSeen.Value()).value_or(0);
    if (rank < s_before || rank <= shown) return;
    // A display that still waits keeps its starting rank: 5 to 6, followed by 7, is shown once as
    // 5 to 7.
    if (auto* const waiting = SubSequentJobManager::Waiting<SubSequentJob_RankUp>()) {
        waiting->n_Curr = rank;
    } else {
        SubSequentJobManager::Push(SubSequentJob_RankUp{s_before, rank});
    }
    LocalData::CommanderRankUpFXSeen = std::to_string(rank);
}

void RankHelper::OnLogout() {
    s_isKnown = false;
}

}  // namespace game
