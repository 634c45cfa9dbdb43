/*
 * Turns the missions of one day or week of a season pass into sorted rows. SeasonMissions finds
 * the history entry for the type and number, joins each mission with its row in the pass table,
 * and copies state, progress and final rewards into plain SeasonMission values. SeasonMissionRow
 * draws such a value and goes back to the tables only for its texts. Since the values are copies,
 * a change of mission state shows up only after SeasonMissions is called again.
 */
#include "ui/shop/SeasonMissionRow.h"

#include <algorithm>

#include "core/Enums.h"
#include "core/text/Format.h"
#include "data/shown/Amount.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_MISSION_INFO.h"
#include "data/tables/COMMON_PASS_SEASON_INFO.h"
#include "model/User.h"
#include "model/events/Pass.h"
#include "model/events/SeasonPassHistoryContainer.h"
#include "model/missions/MissionContainer.h"
#include "ui/controls/Controls.h"

namespace game {
using enum EnumMissionState;

bool SeasonMission::Waits() const {
    return state == MissionCompleted && !isLocked;
}
// The category is checked too, because the range of kinds, both ends included, has this meaning
// only among resources.
static bool IsSeasonPoint(const ObjID& reward) {
    const auto kind = static_cast<EnumResourcePoint>(reward.KIND());
    return reward.Category() == EnumCategory::Resource && kind >= EnumResourcePoint::SeasonPassPoint_Start &&
           kind <= EnumResourcePoint::SeasonPassPoint_End;
}
// Only the first reward counts; points further back in the list would give 0.
std::int64_t SeasonMission::Points() const {
    return !rewards.empty() && IsSeasonPoint(rewards.front()) ? rewards.front().Value1() : 0;
}

// Gold instead of points once the player has all points of the season; more points for those who bought the pass.
static std::vector<ObjID> RewardsOf(const MissionObj& mission, const COMMON_PASS_SEASON_INFO::tagTABLE* ofPass) {
    const auto& season = User::SeasonPassHistoryContainer();
    // The amount of gold comes from the pass table, so a mission without a row there keeps its
    // usual rewards even at the maximum.
    if (season.SeasonPointisMax() && ofPass)
        return {ObjID(EnumCategory::Resource, EnumResourcePoint::Gold, ofPass->RewardGold)};
    const MissionRow* const row = mission.TblMissionInfo();
    if (!row) return {};
    std::vector<ObjID> rewards(row->Rewards.begin(), row->Rewards.end());
    if (rewards.empty() || !IsSeasonPoint(rewards.front()) || !season.BuffState()) return rewards;
    // Multiplying before dividing keeps the percentage in whole numbers, and a fraction is
    // dropped. If the bonus were 25, 30 points would become 30 * 125 / 100 = 37.
    const std::int64_t points = rewards.front().Value1();
    rewards.front() = ObjID(rewards.front().ContentID(),
                            points * (100 + COMMON_PASS_SEASON_INFO::SEASON_PASS_PREMIUM_ADD_POINT) / 100);
    return rewards;
}
// Lower ranks come first: rewards that can be taken (0 premium, 1 free), then missions in progress
// (2), completed but locked ones (3), and finished ones (4, or 5 if locked). The second test is
// reached only by locked missions, since Waits() has caught the others.
static int RankOf(const SeasonMission& mission) {
    if (mission.Waits()) return mission.isPremium ? 0 : 1;
    if (mission.state == MissionCompleted) return 3;
    if (mission.state == MissionFinished) return mission.isLocked ? 5 : 4;
    return 2;
}
std::vector<SeasonMission> SeasonMissions(EnumSeasonPassMissionType type, std::int32_t number) {
    const auto& season = User::SeasonPassHistoryContainer();
    const auto history = season.Get_SeasonPassHistoryObj(type, number);
    if (!history) return {};
    const bool isBought = FindSeasonPass().IsBought();
    std::vector<SeasonMission> missions;
    for (const std::uint64_t kind : history->Missions) {
        const auto mission = User::MissionContainer().GetMission(kind);
        // A mission that the container doesn't know is left out, so the list can be shorter than
        // the history.
        if (!mission) continue;
        const auto* const ofPass = COMMON_PASS_SEASON_INFO::Instance().SearchToMissioKIND(mission->KIND());
        const bool isPremium = ofPass && ofPass->PremiumState != 0;
        missions.push_back({mission->KIND(), type, number, mission->State, mission->CurrProgressCount,
                            mission->MaxProgressCount, isPremium, isPremium && !isBought, RewardsOf(*mission, ofPass)});
    }
    // The sort isn't stable by itself, so the kind decides between equal ranks. Without it, rows
    // could change places between two calls.
    std::ranges::sort(missions, {}, [](const SeasonMission& each) { return std::pair(RankOf(each), each.kind); });
    return missions;
}

void SeasonMissionRow::OnInitialized() {
    NotifyOnClick(btn_receive);
    NotifyOnClick(btn_move);
}
void SeasonMissionRow::OnUpdatedBlock(const SeasonMission& mission) {
    const auto* const row = COMMON_MISSION_INFO::Instance().GetTABLE(mission.kind);
    // Past the processing state the goal stands in for the count, so a mission with a goal of 5
    // reads "5/5" whatever count is stored.
    const std::int64_t progress = mission.state == MissionProcessing ? mission.progress : mission.goal;
    lbl_normalTitle->text = row ? Util::Text(row->ActionGroupTextKey) : "";
    lbl_detail->text = row ? Util::Text(row->NameTextKey) : "";
    lbl_value->text = *Format("{0:N0}/{1:N0}", progress, mission.goal);
    Show(go_sheetDimmed, mission.state == MissionFinished);
    Show(btn_complete, mission.state == MissionFinished);
    Show(btn_receive, mission.state == MissionCompleted);
    Show(btn_move, mission.state == MissionProcessing);
    Show(go_CashLock, mission.isLocked);
    Show(go_CashBg, mission.isPremium);
    Show(go_FreeBg, !mission.isPremium);
    FillSlots(itemSlots, mission.rewards);
}

}  // namespace game
