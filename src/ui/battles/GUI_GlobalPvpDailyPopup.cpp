/*
 * Joins the reward tables of the arena with the player's own progress and shows them as two lists,
 * one of daily rewards and one of rewards for reaching a tier. ShowRewards turns table rows into
 * ItemData and gives each tier reward a state through StateOf. That state then decides how Block
 * draws the button and, when the row is clicked, what OnClickReward does with it. Progress is read
 * from GlobalPvpBattleManager on each drawing, so nothing here has to be kept in step with it.
 */
#include "ui/battles/GUI_GlobalPvpDailyPopup.h"

#include <algorithm>

#include "core/time/RealTimer.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/TimeText.h"
#include "data/tables/COMMON_GLOBAL_PVP_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/battles/GlobalPvpBattleManager.h"
#include "model/events/MissionScheduleContainer.h"
#include "model/events/ScheduleObj.h"
#include "net/proto/GS_GLOBALPVP.h"
#include "requests/Battles.h"
#include "ui/battles/GUI_GlobalPvpBattleListWindow.h"
#include "ui/battles/GUI_GlobalPvpBattleWindow.h"
#include "ui/battles/PvpResultPanels.h"
#include "ui/battles/PvpTickets.h"
#include "ui/messages/ToastMessage.h"
#include "ui/system/GUIScene.h"

namespace game {

void GUI_GlobalPvpDailyPopup::OnBuilt() {
    using Me = GUI_GlobalPvpDailyPopup;
    Draws(&Me::ShowRewards, {ID::UI_UPDATE_GLOBAL_PVP_BATTLE_MAIN});
    m_closeButtons = {btn_Close};
    tabs.Bind(this, &Me::OnTab);
    // A tap goes to OnTapTab first, which decides whether the tab may change; OnTab handles the
    // tab that was selected. The Select in OnOpened bypasses the check made for taps.
    tabs.onTap = {this, &Me::OnTapTab};
    BindSheetEvent(sheet_achieveRewardList, eSheetEvent::ItemNotify, &Me::OnClickReward);
    Every(1s, &Me::PassTime);
}
void GUI_GlobalPvpDailyPopup::OnOpened(const Param&) {
    tabs.Select(0);
}
void GUI_GlobalPvpDailyPopup::OnTapTab(int tab) {
    // A tap on the open tab does nothing at all: the list keeps its position and the arena isn't
    // checked.
    if (tab == tabs.Selected()) return;
    CheckPvpIsOn() ? tabs.Select(tab) : Close();
}
void GUI_GlobalPvpDailyPopup::OnTab(int tab) {
    (tab == 0 ? sheet_rewardList : sheet_achieveRewardList)->SetViewPositionToItemAt(0);
}

// Yields Ahead, Reached or Taken, but not Daily, which is left to rows of the daily list. A tier
// counts as reached once it has an entry in TierAcheiveInfo, whether or not its reward was taken.
static GUI_GlobalPvpDailyPopup::State StateOf(std::int64_t tier) {
    const auto& tiers = GlobalPvpBattleManager::Instance().TierAcheiveInfo;
    const auto reached = tiers.find(static_cast<std::int32_t>(tier));
    if (reached == tiers.end()) return GUI_GlobalPvpDailyPopup::State::Ahead;
    return reached->second.rewarded ? GUI_GlobalPvpDailyPopup::State::Taken : GUI_GlobalPvpDailyPopup::State::Reached;
}
// Counts rows of the tier table, not entries of TierAcheiveInfo: with one row Taken, two Reached
// and one Ahead the result is 2. Being static, it can be asked without an open popup.
std::int64_t GUI_GlobalPvpDailyPopup::CountRewards() {
    return std::ranges::count_if(COMMON_GLOBAL_PVP_INFO::Instance().GetREWARDINFO(),
                                 [](const auto& row) { return StateOf(row.MinTier) == State::Reached; });
}
void GUI_GlobalPvpDailyPopup::ShowRewards() {
    const auto& table = COMMON_GLOBAL_PVP_INFO::Instance();
    std::vector<ItemData> daily, tiers;
    for (const auto& row : table.GetDAILYREWARDINFO()) {
        // The state is left out, so it stays Daily and Block hides the button: these rows are for
        // reading only.
        daily.push_back({row.TierKIND, {row.Rewards.begin(), row.Rewards.end()}});
    }
    for (const auto& row : table.GetREWARDINFO()) {
        tiers.push_back({row.MinTier, {row.Rewards.begin(), row.Rewards.end()}, StateOf(row.MinTier)});
    }
    Show(lbl_rewardCount, CountRewards() > 0);
    lbl_rewardCount->text = std::to_string(CountRewards());
    sheet_rewardList->ShowItems<Block>(std::move(daily), &ItemData::tier);
    sheet_achieveRewardList->ShowItems<Block>(std::move(tiers), &ItemData::tier);
}
void GUI_GlobalPvpDailyPopup::PassTime() {
    const auto schedule =
        User::MissionScheduleContainer().GetServerScheduleObj(EnumEventCategory::Daily_Ranking_GlobalPvpBattle);
    // Without a schedule the span is zero. Zero and negative spans don't reach the formatter, so
    // the countdown can't run on below zero.
    const TimeSpan left = schedule ? RealTimer::GetTimeSpanFrom(schedule->EndTime * 1000) : TimeSpan();
    lbl_timer->text = left > TimeSpan() ? Util::TimeSpanToDigitalString(left) : "";
}

void GUI_GlobalPvpDailyPopup::Block::OnUpdatedBlock(const ItemData& item) {
    Util::SetTire(*spr_Icon_Tier, *spr_Icon_TierNum, lbl_Tier, item.tier);
    FillSlots(slot_items, item.rewards);
    Show(btn_Reward, item.state != State::Daily);
    // Ahead stays clickable on purpose, since the click leads on to a battle; only Taken blocks
    // it. Daily falls into the last branch of both choices below, which doesn't matter because its
    // button is hidden.
    SetUsable(btn_Reward, item.state != State::Taken);
    btn_Reward->normalSprite = item.state == State::Reached ? "Win32_Button_03"
                               : item.state == State::Taken ? "Win32_Button_07"
                                                            : "Win32_Button_02";
    btn_Reward->SetTitleText(Util::Text(item.state == State::Ahead     ? "COMMON_COMBAT_TIER_FIRST_REWARD_CHALLENGE"
                                        : item.state == State::Reached ? "COMMON_COMBAT_TIER_FIRST_REWARD_GET"
                                                                       : "COMMON_COMBAT_TIER_FIRST_REWARD_COMPLETE"));
}
// For a tier that the player hasn't reached, leads to the opponents, or first to the defence deck while that is empty.
void GUI_GlobalPvpDailyPopup::OnClickReward(ItemData& tier) {
    // The popup can stay open for long, so the check made for tabs is repeated before anything is
    // claimed or opened.
    if (!CheckPvpIsOn()) return Close();
    if (tier.state == State::Reached) {
        // The row isn't marked as taken here. It stays Reached until ShowRewards runs again and
        // reads the new progress.
        AskOnce<proto::GS_GLOBALPVP_REWARD_GET_ACK>(SendHandle::SendGS_GLOBALPVP_REWARD_GET_REQ, User::UserID(),
                                                    static_cast<std::int32_t>(tier.tier));
    } else if (tier.state == State::Ahead) {
        using Arena = GUI_GlobalPvpBattleWindow;
        Close();
        if (GlobalPvpBattleManager::Instance().myDefenceDeck.empty()) {
            Open<Arena>({.tab = Arena::ORGANIZATION});
            ToastMessage::Show(Util::Text("BASE_UI_COMBAT_DEFENSIVE_UNIT_DESC"));
        } else {
            Open<GUI_GlobalPvpBattleListWindow>();
            // Only this branch closes the arena's window; the branch above needs it, to show the
            // page of the defence deck.
            GuiScene()->CloseDisplay<Arena>();
        }
    }
}

static const Named<GUI_GlobalPvpDailyPopup> s_named;

}  // namespace game
