/*
 * Fills a popup with the reward list of one ranking. ShowAll takes the title from the ranking's
 * row and lets its points decide where the rewards come from: the ranking itself or, through
 * RewardsOfEvent, a running event of the given group.
 */
#include "ui/battles/GUI_RankingRewardPopup.h"

#include <algorithm>

#include "core/Enums.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_MISSION_EVENT_INFO.h"
#include "data/tables/COMMON_RANKING_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/events/MissionScheduleContainer.h"
#include "ui/tooltips/ToolTip.h"

namespace game {

void GUI_RankingRewardPopup::OnBuilt() {
    TakeParam(m_param);
    Draws(&GUI_RankingRewardPopup::ShowAll);
    m_closeButtons = {m_btnOK};
}
void GUI_RankingRewardPopup::OnClosed(bool) {
    // Keeps a reward's tooltip from outlasting the popup.
    Util::CloseToolTip();
}

// The rewards of the group's first running event, as its first mission names them.
static std::int64_t RewardsOfEvent(EnumEventCategory group) {
    const auto& events = COMMON_MISSION_EVENT_INFO::Instance();
    const auto schedules = User::MissionScheduleContainer().OfGroup(group);
    // Empty entries are passed over. If several events run, the order of the schedules decides; if
    // none does, the result is 0.
    const auto runs = std::ranges::find_if(schedules, [](const auto& each) { return each && !each->Expired(); });
    const auto* const run = runs == schedules.end() ? nullptr : events.GetMEMBERS((*runs)->GetKIND(), (*runs)->Serial);
    const COMMON_MISSION_EVENT_INFO::tagMISSION* mission = nullptr;
    // Missions may start at a serial above 0, so serials 0 to 99 are tried until one exists. If
    // the first is 3, the fourth lookup finds it.
    for (int serial = 0; run && !mission && serial < 100; ++serial) {
        mission = events.GetMISSION(run->MissionKIND, serial);
    }
    // A mission is found only if an event runs, so runs points to a valid entry wherever it is
    // read here.
    const auto* const reward = mission ? events.GetREWARD(mission->RewardGroupID, (*runs)->RewardSequenceID) : nullptr;
    return reward ? reward->RankingRewardKIND : 0;
}
void GUI_RankingRewardPopup::ShowAll() {
    const auto* const ranking = COMMON_RANKING_INFO::Instance().GetTABLE(m_param.ranking);
    if (ranking)
        m_lblTitle->text = ranking->Text.empty() ? std::to_string(m_param.ranking) : Util::TextFormat(ranking->Text);
    using enum EnumRankingPointType;
    const auto points = ranking ? static_cast<EnumRankingPointType>(ranking->PointType) : EnumRankingPointType();
    // Rankings for these three kinds of points list rewards under their own kind. For other points
    // the ranking only gives the title, and eventGroup determines the rewards.
    const bool isOwn = points == BattlePoint || points == Season_Ranking_GlobalPvpBattle || points == ForgottenLab;
    const std::int64_t rewards = isOwn ? m_param.ranking : RewardsOfEvent(m_param.eventGroup);
    m_sheetReward->SetItems<RewardSheet::Block>(RewardSheet::Of(rewards));
    m_sheetReward->SetViewPositionToItemAt(0);
}

static const Named<GUI_RankingRewardPopup> s_named;

}  // namespace game
